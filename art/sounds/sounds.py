#!/usr/bin/python3
"""Makes the sounds beside it: sounds.py [NAME...]. Needs python3-numpy and lame.

Everything is mono or stereo at 44.1 kHz. Filters and echoes run around the end into the start, so that the loops have no seam."""
import subprocess, sys
from pathlib import Path
import numpy as np

HERE = Path(__file__).parent
RATE = 44100
random = np.random.default_rng()


def time(seconds):
    return np.arange(round(seconds * RATE)) / RATE


def noise(seconds):
    return random.standard_normal(round(seconds * RATE))


def shape(sound, response):
    """Filters by a curve over the frequencies."""
    return np.fft.irfft(np.fft.rfft(sound) * response(np.fft.rfftfreq(len(sound), 1 / RATE) + 1e-9), len(sound))


def band(sound, low, high, steep=2):
    return shape(sound, lambda f: 1 / np.sqrt((1 + (low / f) ** (2 * steep)) * (1 + (f / high) ** (2 * steep))))


def swell(seconds, rise, fall):
    """A volume that rises in `rise` seconds, then dies away by a factor e every `fall`."""
    t = time(seconds)
    return np.minimum(t / rise, 1) * np.exp(-np.maximum(t - rise, 0) / fall) * np.minimum((seconds - t) / .02, 1)


def wander(seconds, depth, pace):
    """A slow random curve around 1 that ends where it began."""
    curve = shape(noise(seconds), lambda f: f < pace)
    return np.maximum(1 + depth * curve / curve.std(), 0)


def tone(pitch, seconds=None):
    """A sine wave. Its pitch may be a curve."""
    return np.sin(2 * np.pi * np.cumsum(np.broadcast_to(pitch, round(seconds * RATE) if seconds else len(pitch))) / RATE)


def echo(sound, seconds, share, low=200, high=5000):
    """Adds the echo of a room, which rings on for `seconds`. A one-shot needs silence behind it."""
    room = band(random.standard_normal(len(sound)) * np.exp(-time(len(sound) / RATE) * 6.9 / seconds), low, high)
    room /= np.sqrt((room ** 2).sum())
    return sound + share * np.fft.irfft(np.fft.rfft(sound) * np.fft.rfft(room), len(sound))


class Track:
    """A length of time on which sounds are put, left and right. What runs over the end goes on at the start."""

    def __init__(self, seconds):
        self.sides = np.zeros((2, round(seconds * RATE)))

    def put(self, sound, at, gain=1, pan=0):
        places = (round(at * RATE) + np.arange(len(sound))) % self.sides.shape[1]
        for side, share in zip(self.sides, (np.sqrt((1 - pan) / 2), np.sqrt((1 + pan) / 2))):
            side[places] += gain * share * sound
        return self


VOWELS = {"ah": (730, 1090, 2440), "eh": (530, 1840, 2480), "oh": (450, 800, 2600), "oo": (320, 800, 2240), "ee": (290, 2290, 3010)}


def voice(pitch, vowel, breath=.06):
    """A call: a buzzing throat through the mouth's resonances."""
    phase = np.cumsum(pitch * (1 + .012 * tone(5.5, len(pitch) / RATE))) / RATE
    buzz = 2 * (phase % 1) - 1 + breath * random.standard_normal(len(pitch))
    mouth = lambda f: sum(share / (1 + ((f - at) / wide) ** 2) for at, share, wide in zip(VOWELS[vowel], (1, .55, .25), (90, 120, 180)))
    return shape(buzz, mouth)


def glide(seconds, *pitches):
    return np.interp(time(seconds), np.linspace(0, seconds, len(pitches)), pitches)


def babble(track, people, loud=1):
    """A crowd that talks: everybody says syllables, with pauses."""
    length = track.sides.shape[1] / RATE
    for _ in range(people):
        at, pan, base, near = random.uniform(0, length), random.uniform(-.9, .9), random.choice([115, 130, 190, 220]) * random.uniform(.85, 1.2), random.uniform(.3, 1)
        end = at + length - .3
        while at < end:
            long = random.uniform(.1, .32)
            pitch = base * random.uniform(.85, 1.25)
            track.put(voice(glide(long, pitch, pitch * random.uniform(.85, 1.1)), random.choice(list(VOWELS))) * np.hanning(round(long * RATE)), at, loud * near, pan)
            at += long * random.uniform(.7, 1) + (random.uniform(.3, 2) if random.random() < .18 else 0)


def claps(track, count, start, end, loud=1):
    for _ in range(count):
        clap = band(noise(.05), random.uniform(700, 1100), random.uniform(1800, 3200)) * swell(.05, .001, .008)
        track.put(clap, random.triangular(start, start + .35 * (end - start), end), loud * random.uniform(.3, 1), random.uniform(-.9, .9))


def cheer(track, people, at, seconds, vowels, pitches, loud=1):
    """Many people shout the same, nobody at the same moment."""
    for _ in range(people):
        long, base = seconds * random.uniform(.6, 1), random.uniform(.72, 1.5)
        shout = voice(glide(long, *(base * p * random.uniform(.94, 1.06) for p in pitches)), random.choice(vowels), .2)
        track.put(shout * np.minimum(time(long) / .12, 1) * np.minimum((long - time(long)) / (long * .6), 1), at + random.exponential(.12), loud * random.uniform(.4, 1), random.uniform(-.9, .9))


def ring(pitch, seconds, partials, fall):
    """A struck body. Each partial has its strength; the higher partials are shorter."""
    t = time(seconds)
    return sum(share * np.sin(2 * np.pi * pitch * ratio * t) * np.exp(-t / (fall / ratio ** .7)) for ratio, share in partials) * np.minimum(t / .002, 1) * np.minimum((seconds - t) / .01, 1)


WOOD, BELL, COIN = [(1, 1), (3.93, .28), (9.2, .07)], [(1, 1), (2, .5), (3, .2), (4.2, .18), (5.4, .08)], [(1, 1), (1.51, .8), (2.29, .6), (3.13, .35), (4.4, .2)]


def whistle(seconds):
    """A referee's whistle: two close tones, and a pea that flutters."""
    flutter = tone(34, seconds)
    blow = np.minimum(time(seconds) / .02, 1) * np.minimum((seconds - time(seconds)) / .05, 1)
    pitch = 2480 + 60 * flutter - 180 * np.exp(-time(seconds) / .03)
    return (tone(pitch) + .6 * tone(pitch * 1.12) + .12 * band(noise(seconds), 2000, 5000)) * (1 + .45 * flutter) * blow


def horn(pitch, seconds, rise=.03):
    """Brass instruments, which sound the brighter the louder they are."""
    t = time(seconds)
    blow = np.minimum(t / rise, 1) * np.minimum((seconds - t) / .09, 1) * (.75 + .25 * np.exp(-t / .15))
    wobble = 1 + .004 * np.sin(2 * np.pi * 5.2 * t) * np.minimum(t / .3, 1)
    phase = 2 * np.pi * np.cumsum(pitch * wobble) / RATE
    return sum(np.sin(n * phase) * blow ** (1 + n * .3) / n ** 1.25 for n in range(1, 12))


def click():
    return band(tone(glide(.07, 1150, 700, 620)) * swell(.07, .0015, .011) + .25 * noise(.07) * swell(.07, .0005, .002), 200, 6000)


def notification():
    track = Track(.9)
    for at, pitch in ((0, 659.3), (.11, 987.8)):
        track.put(ring(pitch, .7, WOOD, .22) + .35 * ring(pitch * 2, .7, BELL, .12), at)
    return echo(track.sides[0], .5, .25)


def money():
    track = Track(1)
    for i, at in enumerate((0, .055, .1, .165, .215, .3)):
        track.put(ring((2350, 2790, 3130, 2640, 3520, 3950)[i], .45, COIN, .09 + .02 * i), at, .55 + .08 * i)
    track.put(ring(1318.5, .6, BELL, .16), .3, .5)
    return echo(track.sides[0], .4, .2, 800, 9000)


def whoosh():
    seconds = .5
    t, sound = time(seconds), noise(seconds)
    layers = [band(sound, center * .6, center * 1.5) for center in np.geomspace(250, 3200, 12)]
    where = 11 * np.sin(np.pi * np.minimum(t / seconds, 1) ** .8) ** 1.3
    return sum(layer * np.exp(-(where - i) ** 2 / 3) for i, layer in enumerate(layers)) * np.sin(np.pi * t / seconds) ** 1.6


def achievement():
    track = Track(3)
    for at, long, pitches in ((0, .15, (392,)), (.15, .15, (523.3,)), (.3, .15, (659.3,)), (.45, 1.15, (784, 523.3, 659.3, 261.6))):
        for pitch in pitches:
            track.put(horn(pitch, long), at, .8 / len(pitches) ** .6)
    for i, pitch in enumerate((1568, 2093, 2637, 3136, 4186)):
        track.put(ring(pitch, .8, BELL, .25), .5 + .07 * i, .16)
    return echo(track.sides[0], 1.1, .35)


def stadium(track, loud=.5):
    """Adds the echo of the stands to all that happens in a stadium."""
    track.sides = np.array([band(echo(side, 1.8, loud, 150, 3000), 90, 5500) for side in track.sides])
    return track.sides


def match_start():
    track = Track(3.4).put(whistle(.75), .05, 1.6)
    cheer(track, 60, .55, 1.7, ["eh", "ah"], (240, 320, 300), .16)
    claps(track, 160, .6, 2.3, .8)
    return stadium(track, .4)


def match_kick():
    thud = tone(55 + 130 * np.exp(-time(.3) / .025)) * swell(.3, .002, .06)
    return thud + .5 * band(noise(.3), 500, 2600) * swell(.3, .001, .012)


def match_success():
    track = Track(4.6)
    cheer(track, 130, .05, 3.2, ["eh", "ah", "ah"], (230, 370, 350, 290), .3)
    claps(track, 900, .5, 3.5, 1.3)
    for at, pitch in ((.9, 1500), (1.7, 1750)):                # somebody whistles with two fingers
        track.put(tone(glide(.5, pitch, pitch * 1.7, pitch * 1.1)) * np.hanning(round(.5 * RATE)), at, .5, random.uniform(-.7, .7))
    return stadium(track)


def match_fail():
    track = Track(3.2)
    cheer(track, 120, .03, 1.9, ["oh", "oh", "oo"], (215, 195, 150, 125), .4)
    return stadium(track)


def match_end():
    track = Track(2.6)
    for at, long in ((.02, .16), (.23, .16), (.44, .38)):      # the page ends all sounds of the match after .9 s
        track.put(whistle(long), at, 1.6)
    return stadium(track, .4)


def match_crowd():
    seconds = 20
    track = Track(seconds)
    babble(track, 70)
    for at in (3.1, 9.4, 15.8):                                # a play that some like
        cheer(track, 25, at, 1.6, ["eh", "ah", "oh"], (190, 260, 230), .5)
        claps(track, 160, at + .4, at + 2.4, 1.5)
    for at in (6.2, 12.7, 18.6):                               # a drum behind the goal
        for beat in (0, .32, .64, .8, 1.12):
            track.put(tone(70 + 50 * np.exp(-time(.35) / .03)) * swell(.35, .003, .09), at + beat, 2.2, -.4)
    sides = stadium(track, .9)
    hush = np.array([band(noise(seconds), 250, 1100) * wander(seconds, .18, .5) for _ in range(2)])
    return sides / sides.std() + .35 * hush / hush.std()


def neighborhood():
    seconds = 28
    track = Track(seconds)
    for at, pan, kind in zip(np.cumsum(random.uniform(.7, 2.1, 20)), random.uniform(-.9, .9, 20), random.integers(0, 4, 20)):
        notes = [[(4200, 5200, .07)] * 4, [(3600, 3000, .16), (2900, 3300, .2)], [(5200, 4300, .05), (4600, 5600, .06)] * 3, [(3100, 3900, .1), (3900, 3500, .12), (4300, 3700, .14)]][kind]
        for low, high, long in notes:
            track.put(tone(glide(long, low, high)) * np.hanning(round(long * RATE)) ** .8, at, random.uniform(.10, .16), pan)
            at += long * 1.35
    babble(track, 5, .05)
    track.sides = np.array([echo(side, 1.4, .45, 300, 6000) for side in track.sides])
    for at, way in ((4, 1), (17, -1)):                         # a car passes behind the houses
        car = band(noise(7), 70, 420) * np.hanning(7 * RATE) ** 2
        for i, side in enumerate(track.sides):
            side[(round(at * RATE) + np.arange(len(car))) % side.size] += .22 * car * np.linspace(*((1, .3), (.3, 1))[(way > 0) ^ i], len(car))
    breeze = np.array([band(noise(seconds), 160, 650) * wander(seconds, .35, .25) for _ in range(2)])
    return track.sides + .02 * breeze / breeze.std()


# name in the game; loudness of the sound's body, in dB below full scale
SOUNDS = {click: ("click_050148855", -17), notification: ("notification_034968799", -19), money: ("money_008729240", -18), neighborhood: ("neighborhood_042956163", -24),
          whoosh: ("whoosh_006225252", -20), achievement: ("achievement_063464915", -16), match_start: ("match_start_008902846", -17), match_kick: ("match_kick_042234227", -14),
          match_success: ("match_success_049590628", -16), match_fail: ("match_fail_011758137", -16), match_crowd: ("match_crowd_008730351", -19), match_end: ("match_end_008902769", -17)}


def write(make):
    global random
    name, level = SOUNDS[make]
    random = np.random.default_rng(sum(map(ord, name)))        # the same sound every time
    sound = np.atleast_2d(make())
    power = np.sqrt((sound ** 2).mean(0))
    body = np.sqrt((power[power > power.max() * .1] ** 2).mean())
    sound = np.tanh(sound * 10 ** (level / 20) / body * 1.05) * .94      # rounds what would clip
    if make in (match_crowd, neighborhood):                    # a loop that begins in a loud place ticks at its seam
        sound = np.roll(sound, -np.abs(sound).max(0).argmin(), 1)
    data = (sound.T * 32767).astype("<i2").tobytes()
    head = ["lame", "--silent", "-r", "--little-endian", "-s", "44.1", "--bitwidth", "16", "-m", "j" if len(sound) > 1 else "m", "-V", "5", "-q", "0", "-", str(HERE / f"{name}.mp3")]
    subprocess.run(head, input=data, check=True, stderr=subprocess.DEVNULL)


if __name__ == "__main__":
    for make in SOUNDS:
        if not sys.argv[1:] or make.__name__ in sys.argv[1:]:
            write(make)
