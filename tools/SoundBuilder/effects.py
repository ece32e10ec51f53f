"""Renders sound effects with sox, from the lists that content/README.md explains."""
import re
from array import array
from collections import namedtuple
from functools import partial
from math import log10
from pathlib import Path
from tempfile import TemporaryDirectory

from sound import RATE, Sound, energy, loop, sox, write

HEADROOM = -12  # Room for the sum of the tones; in the end every effect gets the loudness of its group.
HIGHEST_PEAK = -1.5
WAVES = ("sine", "triangle", "sawtooth", "pluck", "noise")
OPTIONS = {"at": 0, "every": 0, "in": 2, "hold": 0, "gain": 0, "shake": 0, "lowpass": 0, "highpass": 0}
SETTINGS = {"room": 0, "loop": 0, "gain": 0, "vary": 0, "delay": 0}
SEMITONES = {"C": -9, "D": -7, "E": -5, "F": -4, "G": -2, "A": 0, "B": 2}

# A single wave or noise; times in seconds, pitches in hertz.
Tone = namedtuple("Tone", "wave first last start length attack hold soft gain shake filters")


def read_sounds(folder):
    return [sound for file in sorted(folder.glob("*.sounds")) for sound in read_list(file)]


def read_list(file):
    instruments, sounds, group, loudness = {}, {}, None, None
    for place, line in entries(file):
        heading = re.fullmatch(r"\[(\S+) (-\d+)\]", line)
        words = re.fullmatch(r"(\S+) *=([^|]*)\|?(.*)", line)
        if heading:
            group, loudness = heading[1], float(heading[2])
        elif not words:
            raise ValueError(f"{place}: neither a group nor a sound: {line}")
        elif not group:
            instruments[words[1]] = words[2]
        elif (path := f"{group}/{words[1]}") in sounds:
            raise ValueError(f"{place}: {path} is there already")
        else:
            try:
                sounds[path] = read_sound(path, place, words[2], words[3], instruments, loudness)
            except ValueError as error:
                raise ValueError(f"{place}: {error}") from None
    return sounds.values()


def read_sound(path, place, layers, settings, instruments, loudness):
    tones = list(take_apart(layers, instruments))
    settings = {name: float(value) for name, value in read_words(settings.split(), SETTINGS).items()}
    # What is not rendered is done anew each time that the sound is played.
    variant = f"SfxVariant clip=sounds/{path}"
    if vary := settings["vary"] / 100:
        variant += f" pitchVariation={-vary:g},{vary:g}"
    if settings["delay"]:
        variant += f" delay=0,{settings['delay'] / 1000:g}"
    if settings["loop"]:
        variant += " fadeIn=0.03 fadeOut=0.1"
    return Sound(path, place, f"{tones} {settings} {loudness}", variant, partial(render, tones, settings, loudness))


def entries(file):
    """Each entry with its place. What is indented belongs to the line above."""
    found = []
    for number, line in enumerate(file.read_text().splitlines(), 1):
        if line[:1].isspace() and line.strip() and found:
            found[-1][1] += " " + line.strip()
        elif line.strip() and not line.startswith("#"):
            found.append([f"{file.name} line {number}", line.strip()])
    return found


def read_words(words, known):
    """'at 40 gain -6' as a dictionary, with the usual value for what is not said."""
    if len(words) % 2 or set(words[::2]) - set(known):
        raise ValueError(f"'{' '.join(words)}' is not made of {', '.join(known)}, each with a number")
    return known | dict(zip(words[::2], words[1::2]))


def hertz(text, played):
    """880, a note like G5, or x1.5: a multiple of the pitch that an instrument plays."""
    if not re.fullmatch(r"[A-G]\d|x?\d+(\.\d+)?", text):
        raise ValueError(f"'{text}' is no pitch")
    if text[0] in SEMITONES:
        return 440 * 2 ** (SEMITONES[text[0]] / 12 + int(text[1:]) - 4)
    return played * float(text[1:]) if text[0] == "x" else float(text)


def take_apart(layers, instruments, first=1, last=1, length=None, start=0, gain=0):
    """The single tones of a sound. An instrument is given how it is played."""
    stretch = None
    for layer in layers.split("+"):
        wave, *words = layer.split() or [""]
        pitches = words.pop(0) if words and re.match(r"[A-Gx]?\d[^m]*$", words[0]) else "0"
        own = next((float(word[:-2]) for word in words if word.endswith("ms")), None)
        said = read_words([word for word in words if word != "soft" and not word.endswith("ms")], OPTIONS)
        at, every, attack, hold, loudness, shake = (float(said[name]) for name in list(OPTIONS)[:6])
        stretch = stretch or (length / own if length and own else 1)  # Its first layer becomes as long as the note.
        for number, pitch in enumerate(pitches.split(",")):
            ends = hertz(pitch.split(">")[0], first), hertz(pitch.split(">")[-1], last)
            begin = start + at + number * every
            if wave in instruments:
                yield from take_apart(instruments[wave], instruments, *ends, own, begin, gain + loudness)
            elif wave in WAVES and own:
                filters = [(name, hertz(said[name], first)) for name in ("lowpass", "highpass") if said[name]]
                yield Tone(wave, *ends, begin / 1000, max(own * stretch, 3) / 1000, attack * stretch / 1000,
                           hold * stretch / 1000, "soft" in words, gain + loudness, shake, filters)
            else:
                raise ValueError(f"no wave, no instrument or no length: '{layer.strip()}'")


def chain(tone):
    """Sox's effects that make one tone."""
    held = max(tone.attack, tone.hold)
    fall = (tone.length - held) / (1 if tone.soft else 0.6)  # A tone ends at -60 dB, sox's logarithmic fade at -100.
    whole = held + fall
    beyond = tone.first and tone.first * (tone.last / tone.first) ** (whole / tone.length)
    pitch = f"{tone.first:.3f}-{beyond:.3f}" if tone.first != tone.last else f"{tone.first:.3f}"
    if tone.wave != "noise":
        made = f"synth {whole:.5f} {tone.wave} {pitch} gain -6"
    else:
        made = f"synth {whole:.5f} noise gain -6"
        if tone.first:  # Slow noise, carried by a sine, is a breath around the sine's pitch.
            slow = 0.35 * (tone.first * tone.last) ** 0.5
            made += f" lowpass -1 {slow:.1f} gain {10 * log10(RATE / slow) - 11:.1f}"
            made += f" synth {whole:.5f} sine fmod {pitch} highpass {0.7 * min(tone.first, tone.last):.1f}"
    made += "".join(f" {name} {min(edge, 0.45 * RATE):.1f}" for name, edge in tone.filters)
    made += f" synth {whole:.5f} sine amod {tone.shake} 0 75" if tone.shake else ""
    made += f" fade h {tone.attack:.5f} fade {'h' if tone.soft else 'l'} 0 {whole:.5f} {fall:.5f}"
    return f"{made} trim 0 {tone.length:.5f} pad {tone.start:.5f}"


def mix(tones, channels, finish):
    """All tones together. One process makes them, each into a file of its own."""
    mono = "-t", "f32", "-r", RATE, "-c", 1
    with TemporaryDirectory() as folder:
        sox("-n", *mono, f"{folder}/tone", *" : newfile : ".join(map(chain, tones)).split())
        inputs = ["-m"] if len(tones) > 1 else []
        for tone, file in zip(tones, sorted(Path(folder).iterdir())):
            inputs += "-v", 10 ** ((tone.gain + HEADROOM) / 20), *mono, file
        return array("f", sox(*inputs, "-t", "f32", "-c", channels, "-", *finish.split()))


def render(tones, settings, loudness, file):
    room, end, gain = (settings[name] for name in ("room", "loop", "gain"))
    length = max(tone.start + tone.length for tone in tones)
    finish, channels = "highpass 60", 2 if room else 1
    if room:
        tail = 0.05 + room ** 2 / 8000
        length += tail
        finish += f" pad 0 {tail} reverb {room} 50 {room} 100 0 {room / 10}"
    if not end:
        finish += f" fade t 0.001 {length} {min(0.02, length / 4)}"
    samples = mix(tones, channels, finish)
    if end:
        loop(samples, round(end * RATE / 1000) * channels)
    block = RATE // 200 * channels
    energies = [energy(samples[at:at + block]) for at in range(0, len(samples), block)]
    loudest = max(sum(energies[at:at + 10]) for at in range(len(energies))) / (10 * block)  # Over 50 ms.
    change = loudness + gain - 10 * log10(loudest)
    if 20 * log10(max(map(abs, samples))) + change > HIGHEST_PEAK:
        raise ValueError("its peaks are too high for its loudness")
    write(samples, channels, change, file)
