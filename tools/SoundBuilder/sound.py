"""What effects and music share."""
import subprocess
from array import array
from collections import namedtuple
from operator import mul

RATE = 48000

# A sound to make: its path, where it is written down, all text that it is made from, how it is played, and a function
# that renders it into a file.
Sound = namedtuple("Sound", "path place text variant render")


def run(*command, samples=None):
    done = subprocess.run([str(word) for word in command], input=samples, capture_output=True)
    if done.returncode or done.stderr:  # Warnings too: they tell of clipping.
        raise ValueError(done.stderr.decode() or f"{command[0]} failed")
    return done.stdout


def sox(*arguments, samples=None):
    """Always makes the same of the same."""
    return run("sox", "-R", "-D", *arguments, samples=samples)


def loop(samples, end):
    """What sounds beyond the end goes on at the beginning."""
    for index, sample in enumerate(samples[end:]):
        samples[index % end] += sample
    del samples[end:]


def energy(samples):
    return sum(map(mul, samples, samples))


def write(samples, channels, gain, file, *options):
    sox("-v", 10 ** (gain / 20), "-t", "f32", "-r", RATE, "-c", channels, "-", *options, file,
        samples=array("f", samples).tobytes())
