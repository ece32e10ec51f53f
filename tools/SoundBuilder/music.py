"""Plays music written in ABC notation into files that go round without a seam. content/README.md explains it."""
import re
from array import array
from functools import partial
from math import log10
from pathlib import Path
from random import Random
from subprocess import run as start
from tempfile import TemporaryDirectory

from sound import RATE, Sound, energy, loop, run, sox, write

LOUDNESS = -34  # RMS of a whole piece in dB.
TAIL = 5  # Seconds until the last notes and their reverb have died away.
FONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2"
ROOM = "-o synth.reverb.room-size=0.55 -o synth.reverb.damp=0.35 -o synth.reverb.level=0.7 -o synth.chorus.active=0"
FINISH = "highpass 45 equalizer 210 0.9q -3 treble 3 4000"


def read_sounds(folder):
    for file in sorted(folder.glob("*.abc")):
        path = f"music/{file.stem}"
        yield Sound(path, file.name, file.read_text(), f"MusicVariant clip=sounds/{path}", partial(render, file))


def write_notes(source, notes):
    said = start(["abc2midi", source, "-o", notes], capture_output=True, text=True).stdout
    if wrong := re.search(r"(?:Warning|Error) in line-char (\d+)-\d+ : (.*)", said):
        raise ValueError(f"line {wrong[1]}: {wrong[2]}")


def events(track):
    """Each event of a MIDI track, after its ticks from the beginning."""
    at, ticks, wait = 4, 0, 0
    while at < len(track):
        at, wait = at + 1, wait << 7 | track[at] & 127
        if track[at - 1] < 128:
            size = 3 + track[at + 2] if track[at] == 0xFF else 2 if 0xC0 <= track[at] < 0xE0 else 3
            ticks, wait = ticks + wait, 0
            yield ticks, track[at:at + size]
            at += size


def perform(notes):
    """Plays a little unevenly, as people do, and lets the end fade. Returns the seconds until that end."""
    chance, (midi, *tracks) = Random(1), notes.read_bytes().split(b"MTrk")
    tempo = next(event[3:] for _, event in events(tracks[0]) if event[1] == 0x51)
    quarter, second = int.from_bytes(midi[12:14], "big"), 1e6 / int.from_bytes(tempo, "big")
    for track in tracks:
        played, data, last = [], b"", 0
        for ticks, event in events(track):
            if event[0] >> 4 == 9 and event[2]:
                ticks += chance.randrange(quarter // 40)
                event = event[:2] + bytes([min(max(event[2] + chance.randint(-6, 6), 1), 127)])
            played.append((ticks + (event[:2] == b"\xff\x2f") * round(TAIL * second * quarter), event))
        for ticks, event in sorted(played, key=lambda one: one[0]):
            data += bytes([128 | ticks - last >> 14, 128 | ticks - last >> 7 & 127, ticks - last & 127]) + event
            last = ticks
        midi += b"MTrk" + len(data).to_bytes(4, "big") + data
    notes.write_bytes(midi)
    return min([*events(track)][-1][0] for track in tracks[1:]) // quarter / second


def render(source, file):
    with TemporaryDirectory() as folder:
        notes, played = Path(folder, "notes.mid"), Path(folder, "played.raw")
        write_notes(source, notes)
        end = round(perform(notes) * RATE) * 2
        run(*f"fluidsynth -niq -g 0.4 -r {RATE} {ROOM} -T raw -F".split(), played, FONT, notes)
        samples = array("f", sox(*f"-t s16 -r {RATE} -c 2 {played} -t f32 - gain -6 {FINISH}".split()))
    loop(samples, end)
    write(samples, 2, LOUDNESS - 10 * log10(energy(samples) / end), file, "-C", 4)
