// The notes of an evolution: a build-up that quickens, a held breath, an impact, a bright reveal.
import { glide, toneInto } from '../layers';
import { filterInto, gainInto, NEAR_SILENCE } from '../web-audio';
import type { Band, Sweep, Tone } from './band';
import { arpeggio, type EvolveTimeline, heartbeats, RISER_AT, TL } from './timeline';

/** Music and sound effects have separate switches, so every passage plays on two buses. */
export interface Buses {
  music: GainNode;
  sound: GainNode;
}

interface Performance {
  band: Band;
  times: EvolveTimeline;
  /** A final form or a prismatic creature gets a fuller score. */
  big: boolean;
  calm: boolean;
}

/**
 * The build-up is measured on the `wow` table alone; `calm` leaves `playBuildUp` before this
 * length matters.
 */
const BUILD_SECONDS = TL.wow.hitstop / 1000;
/**
 * Half the width of the cut: the fade runs from 4.48 s to 4.52 s, centred on the hitstop.
 */
const CUT_SECONDS = 0.02;
/**
 * The swell reaches a voice's level at 0.85 of the build-up, 3.825 s in, then pushes on to 1.1
 * times that level by 4.5 s.
 */
const DRONE = { fromHz: 140, toHz: 2200, q: 3, swellShare: 0.85, lastPush: 1.1, tail: 0.1 };
/**
 * The second sawtooth is 0.4 % sharp, 55.22 Hz against 55, so the pair beats slowly, about once in
 * 4.5 s. The triangle lies a fifth higher, near 82.4 Hz.
 */
const DRONE_VOICES = [
  { wave: 'sawtooth', hertz: 55, level: 0.2 },
  { wave: 'sawtooth', hertz: 55 * 1.004, level: 0.16 },
  { wave: 'triangle', hertz: pitch(7), level: 0.18 },
] as const;
const BIG_DRONE_VOICE = { wave: 'sawtooth', hertz: 110, level: 0.1 } as const;
/**
 * Starting at `RISER_AT`, 1.8 s, its 2.7 s end exactly on the hitstop at 4.5 s. A change to one of
 * the three needs the others checked.
 */
const RISER: Sweep = { filter: 'bandpass', from: 300, to: 7000, q: 2.5, length: 2.7, peak: 0.32 };
const CALM_SWELL: Tone = { wave: 'sine', from: 220, to: pitch(31), decay: 0.9, peak: 0.18, attack: 0.72 };

const BOOM: Tone = { wave: 'sine', from: 130, to: 30, decay: 1.1, peak: 1, attack: 0.002 };
const KNOCK: Tone = { wave: 'triangle', from: 260, to: 60, decay: 0.5, peak: 0.45, attack: 0.002 };
const CRASH: Sweep = { filter: 'highpass', from: 1800, to: 500, q: 0.7, length: 1.5, peak: 0.7, rise: 0.003 };
const BLAST: Sweep = { filter: 'lowpass', from: 6000, to: 400, q: 0.7, length: 0.6, peak: 0.5, rise: 0.002 };

/** Semitones above the reveal's A. */
const REVEAL = { root: 36, run: [0, 4, 7, 12, 16, 19, 24], chord: [0, 7, 12, 16], top: 19, bigTop: 24 };
/**
 * With seven notes in the run, the chord follows after 0.525 s in `wow` and 0.77 s in `calm`.
 */
const RUN_STEP_SECONDS = { wow: 0.075, calm: 0.11 };
const BIG_BASS: Tone = { wave: 'sawtooth', from: 220, decay: 2.8, peak: 0.1, attack: 0.05 };
const SPARKLES = { usual: 7, big: 11, first: 0.1, gap: 0.17, scatter: 0.06, lowestHz: 2000, rangeHz: 2600 };
const WHOOSH: Sweep = {
  filter: 'bandpass',
  from: 4200,
  to: 500,
  q: 1.2,
  length: 0.55,
  peak: 0.22,
  rise: 0.05,
};
const TICKS = { semitones: [48, 50, 52, 54], gap: 0.11 };

/**
 * Schedules the whole passage at once, relative to `start`. Calm gets one swell on the music bus
 * and returns early; otherwise drone and arpeggio go to the music bus, riser and heartbeats to the
 * sound bus.
 */
export function playBuildUp(performance: Performance, buses: Buses, start: number): void {
  const { band, big, calm } = performance;
  if (calm) {
    band.tone(buses.music, start, CALM_SWELL);
    return;
  }
  for (const voice of big ? [...DRONE_VOICES, BIG_DRONE_VOICE] : DRONE_VOICES)
    playDrone(band, buses.music, start, voice);
  playArpeggio(band, buses.music, start);
  band.sweep(buses.sound, start + RISER_AT / 1000, RISER);
  for (const time of heartbeats('wow')) {
    // Beats grow louder as they close in on the hitstop: the first, at 400 ms, peaks at about
    // 0.48, and one at 4500 ms would reach 0.8.
    const peak = 0.45 + (0.35 * time) / TL.wow.hitstop;
    band.tone(buses.sound, start + time / 1000, {
      wave: 'sine',
      from: 95,
      to: 38,
      decay: 0.22,
      peak,
      attack: 0.004,
    });
  }
  for (const { gain } of [buses.music, buses.sound]) {
    // A linear ramp starts from the event before it. Without this anchor the fade would not be
    // confined to the last moments but would stretch back over the build-up.
    gain.setValueAtTime(gain.value, start + BUILD_SECONDS - CUT_SECONDS);
    gain.linearRampToValueAtTime(NEAR_SILENCE, start + BUILD_SECONDS + CUT_SECONDS);
  }
}

export function playImpact(band: Band, bus: AudioNode, at: number): void {
  for (const tone of [BOOM, KNOCK]) band.tone(bus, at, tone);
  for (const sweep of [CRASH, BLAST]) band.sweep(bus, at, sweep);
}

/**
 * The impact for a skipped build-up: the same boom and crash, shortened and softened, without
 * knock and blast.
 */
export function playShortImpact(band: Band, bus: AudioNode, at: number): void {
  band.tone(bus, at, { ...BOOM, decay: 0.8, peak: 0.8 });
  band.sweep(bus, at, { ...CRASH, length: 0.9, peak: 0.45 });
}

/**
 * `start` is the moment of the swap, wherever it falls. Later cues are placed by their distance
 * from `times.swap`, so the whole passage can be moved forward by a skip and keep its inner
 * timing.
 */
export function playReveal(performance: Performance, buses: Buses, start: number): void {
  const { band, times, calm } = performance;
  const step = calm ? RUN_STEP_SECONDS.calm : RUN_STEP_SECONDS.wow;
  // Each note of the run is a sawtooth with a sine an octave above. The first is semitone 36, 440
  // Hz, and the last is semitone 60, 1760 Hz.
  REVEAL.run.forEach((semitones, note) => {
    const from = pitch(REVEAL.root + semitones);
    band.tone(buses.music, start + note * step, {
      wave: 'sawtooth',
      from,
      decay: 0.5,
      peak: 0.08,
      attack: 0.006,
    });
    band.tone(buses.music, start + note * step, {
      wave: 'sine',
      from: from * 2,
      decay: 0.7,
      peak: 0.07,
      attack: 0.006,
    });
  });
  const chordAt = start + REVEAL.run.length * step;
  playChord(performance, buses.music, chordAt);
  playSparkles(performance, buses.sound, chordAt);
  // In `wow` the title comes 5300 - 4800 = 500 ms after the swap, so the whoosh starts half a
  // second into the reveal.
  band.sweep(buses.sound, start + (times.title - times.swap) / 1000, WHOOSH);
  TICKS.semitones.forEach((semitone, tick) => {
    // In `wow` the ticks fall 1.6, 1.71, 1.82 and 1.93 s after the swap.
    const at = start + (times.info - times.swap) / 1000 + TICKS.gap * tick;
    band.tone(buses.sound, at, {
      wave: 'square',
      from: pitch(semitone),
      decay: 0.07,
      peak: 0.06,
      attack: 0.002,
    });
  });
}

/**
 * Wires one voice from the bus backwards: oscillator, low-pass filter, swell, bus. The filter
 * opens from 140 to 2200 Hz over the build-up while the swell raises the level, so the drone grows
 * brighter as well as louder.
 */
function playDrone(
  band: Band,
  bus: AudioNode,
  start: number,
  voice: { wave: OscillatorType; hertz: number; level: number },
): void {
  const end = start + BUILD_SECONDS;
  const swell = gainInto(bus, NEAR_SILENCE);
  swell.gain.setValueAtTime(NEAR_SILENCE, start);
  swell.gain.linearRampToValueAtTime(voice.level, start + DRONE.swellShare * BUILD_SECONDS);
  swell.gain.linearRampToValueAtTime(voice.level * DRONE.lastPush, end);
  const filter = filterInto(swell, 'lowpass', DRONE.fromHz, DRONE.q);
  glide(filter.frequency, DRONE.fromHz, DRONE.toHz, start, end);
  const { source, frequency } = toneInto(filter, voice.wave);
  frequency.value = voice.hertz;
  // The swell never comes down by itself; the bus fade silences it at 4.52 s. The tail of 0.1 s
  // keeps the oscillator going past that point, so its end is not heard as a click.
  band.run(source, start, end + DRONE.tail);
}

function playArpeggio(band: Band, bus: AudioNode, start: number): void {
  for (const { t, semitone } of arpeggio()) {
    // The peak climbs with time, from about 0.063 for the first note at 600 ms towards 0.15 at the
    // hitstop. The octave above follows at half of it.
    const peak = 0.05 + (0.1 * t) / TL.wow.hitstop;
    const from = pitch(semitone);
    band.tone(bus, start + t / 1000, { wave: 'triangle', from, decay: 0.22, peak, attack: 0.004 });
    band.tone(bus, start + t / 1000, {
      wave: 'sine',
      from: from * 2,
      decay: 0.16,
      peak: peak / 2,
      attack: 0.004,
    });
  }
}

/**
 * Five notes, each a triangle with a softer sine an octave up. A big reveal puts the top note at
 * 24 semitones instead of 19, rings longer and adds a bass.
 */
function playChord({ band, big }: Performance, bus: AudioNode, at: number): void {
  for (const semitones of [...REVEAL.chord, big ? REVEAL.bigTop : REVEAL.top]) {
    const from = pitch(REVEAL.root + semitones);
    band.tone(bus, at, { wave: 'triangle', from, decay: big ? 3.2 : 2.4, peak: 0.11, attack: 0.04 });
    band.tone(bus, at, { wave: 'sine', from: from * 2, decay: big ? 3.6 : 2.6, peak: 0.05, attack: 0.05 });
  }
  if (big) band.tone(bus, at, BIG_BASS);
}

function playSparkles({ band, big }: Performance, bus: AudioNode, chordAt: number): void {
  for (let sparkle = 0; sparkle < (big ? SPARKLES.big : SPARKLES.usual); sparkle++) {
    // The random shift stays below 0.06 s and the gap is 0.17 s, so sparkles sound uneven but
    // never overtake one another.
    const at = chordAt + SPARKLES.first + SPARKLES.gap * sparkle + Math.random() * SPARKLES.scatter;
    const from = SPARKLES.lowestHz + Math.random() * SPARKLES.rangeHz;
    band.tone(bus, at, { wave: 'sine', from, decay: 0.5, peak: 0.05, attack: 0.002 });
  }
}

/** Semitone 0 is the A at 55 Hz. */
function pitch(semitone: number): number {
  return 55 * 2 ** (semitone / 12);
}
