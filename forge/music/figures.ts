// The language of the scores: what a part can play over a section's chords.
import { lerp } from '../../src/game/core/numbers';
import { midi } from '../audio/signal';
import { type Chord, chordAt, firstFrom, ladder, leadVoices } from './harmony';

/** Times and lengths are beats, levels run from 0 to 1. A drum has a `hit` in place of a pitch. */
export interface Note {
  at: number;
  length: number;
  pitch: number;
  level: number;
  hit?: string;
}

export interface Passage {
  /** The length of the section and of one of its bars, in beats. */
  length: number;
  bar: number;
  chords: readonly Chord[];
}

export type Figure = (passage: Passage) => Note[];

const SIXTEENTH = 0.25;
const EIGHTH = 0.5;
const LEVELS = { tune: 0.8, arpeggio: 0.58, pad: 0.6, stab: 0.7, bass: 0.75, accent: 0.15 };

/** "D5:1.5 E5:.5 A5:2 | G5 - D5:2": a colon gives the beats (else 1), "-" rests, "|" checks the bar. */
export function tune(text: string, octaves = 0): Figure {
  return ({ bar }) =>
    text.split('|').flatMap((written, barIndex) => {
      let at = barIndex * bar;
      const notes = written
        .trim()
        .split(/\s+/)
        .flatMap((word) => {
          const [name, beats = '1'] = word.split(':');
          const note = { at, length: Number(beats), level: LEVELS.tune };
          at += note.length;
          return name === '-' ? [] : [{ ...note, pitch: midi(name) + 12 * octaves }];
        });
      if (at !== (barIndex + 1) * bar) throw new Error(`This bar is not ${bar} beats long: ${written}`);
      return notes;
    });
}

/** A second voice below a melody: the chord tone nearest to a sixth down. */
export function under(melody: Figure): Figure {
  return (passage) =>
    melody(passage).map((note) => {
      const pitch = ladder(chordAt(passage.chords, note.at), note.pitch - 9)[0];
      return { ...note, pitch, level: note.level * 0.85 };
    });
}

/** The theme's call, a step and a leap, on the root of every other bar. */
export function call(lowest: string): Figure {
  return ({ length, bar, chords }) =>
    Array.from({ length: length / bar / 2 }, (_, pair) => pair * 2 * bar).flatMap((at) => {
      const root = firstFrom(midi(lowest), chordAt(chords, at).tones[0]);
      return [
        { at, length: 1.5, pitch: root, level: LEVELS.tune },
        { at: at + 1.5, length: 0.5, pitch: root + 2, level: LEVELS.tune },
        { at: at + 2, length: bar - 2, pitch: root + 7, level: LEVELS.tune + 0.05 },
      ];
    });
}

/** "1 3 5-": steps through the chord, counted up from `lowest`; "-" rests. Notes last `ring` steps. */
export function arpeggio(pattern: string, lowest: string, step = EIGHTH, ring = 0.85): Figure {
  return (passage) =>
    steps(pattern, step, passage).flatMap(({ sign, at }) => {
      if (sign === '-') return [];
      const pitch = ladder(chordAt(passage.chords, at), midi(lowest))[Number(sign) - 1];
      return [{ at, length: step * ring, pitch, level: LEVELS.arpeggio + stress(at, passage) }];
    });
}

/** Held chords. */
export function pad(lowest: string): Figure {
  return ({ chords }) =>
    leadVoices(chords, midi(lowest)).flatMap((voices, index) =>
      voices.map((pitch) => ({
        at: chords[index].at,
        length: chords[index].length,
        pitch,
        level: LEVELS.pad,
      })),
    );
}

/** Struck chords in sixteenths: "x" strikes, "X" harder. */
export function stabs(pattern: string, lowest: string, length = 0.4): Figure {
  return (passage) => {
    const voicings = leadVoices(passage.chords, midi(lowest));
    const strikes = steps(pattern, SIXTEENTH, passage).filter(({ sign }) => sign !== '.');
    return strikes.flatMap(({ sign, at }) => {
      const level = LEVELS.stab + (sign === 'X' ? LEVELS.accent : 0);
      const voices = voicings[passage.chords.indexOf(chordAt(passage.chords, at))];
      return voices.map((pitch) => ({ at, length, pitch, level }));
    });
  };
}

/** Eighths: "1" the bass note, "5" the chord's fifth, "8" the octave, "." holds, "-" rests. */
export function bass(pattern: string, lowest = 'E1'): Figure {
  return (passage) => {
    const notes: Note[] = [];
    for (const { sign, at } of steps(pattern, EIGHTH, passage)) {
      const chord = chordAt(passage.chords, at);
      const held = notes.at(-1);
      if (sign === '.' && held && chord.at !== at) held.length += EIGHTH;
      else if (sign !== '-') {
        const root = firstFrom(midi(lowest), sign === '5' ? chord.tones[2] : chord.bass);
        notes.push({
          at,
          length: EIGHTH * 0.9,
          pitch: sign === '8' ? root + 12 : root,
          level: LEVELS.bass + stress(at, passage),
        });
      }
    }
    return notes;
  };
}

/** Drums in sixteenths, from 1 (soft) to 9 (hard). */
export function beat(rows: Readonly<Record<string, string>>): Figure {
  return (passage) =>
    Object.entries(rows).flatMap(([hit, pattern]) =>
      steps(pattern, SIXTEENTH, passage)
        .filter(({ sign }) => sign !== '.')
        .map(({ sign, at }) => ({ at, length: SIXTEENTH, pitch: 0, hit, level: Number(sign) / 9 })),
    );
}

/** One stroke that opens the section. */
export function opening(hit: string): Figure {
  return () => [{ at: 0, length: 4, pitch: 0, hit, level: 0.85 }];
}

/** A roll that grows through the section's last bar. */
export function closingRoll(hit: string): Figure {
  return ({ length, bar }) =>
    Array.from({ length: bar / SIXTEENTH }, (_, stroke) => stroke * SIXTEENTH).map((offset) => ({
      at: length - bar + offset,
      length: SIXTEENTH,
      pitch: 0,
      hit,
      level: lerp(0.25, 0.9, (offset / bar) ** 1.5),
    }));
}

export function together(...figures: readonly Figure[]): Figure {
  return (passage) => figures.flatMap((figure) => figure(passage));
}

export function secondHalf(figure: Figure): Figure {
  return (passage) => figure(passage).filter((note) => note.at >= passage.length / 2);
}

/** The pattern's signs, repeated through the section. Spaces and bar lines are for the eye. */
function steps(pattern: string, step: number, { length }: Passage): { sign: string; at: number }[] {
  const signs = pattern.replace(/[|\s]/g, '');
  return Array.from({ length: length / step }, (_, index) => ({
    sign: signs[index % signs.length],
    at: index * step,
  }));
}

function stress(at: number, { bar }: Passage): number {
  if (at % bar === 0) return LEVELS.accent;
  return Number.isInteger(at) ? LEVELS.accent / 2 : 0;
}
