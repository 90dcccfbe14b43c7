// What a track is, and the whole of it as notes.
import { lerp } from '../../src/game/core/numbers';
import { RATE } from '../audio/signal';
import type { Figure, Note, Passage } from './figures';
import { readChords } from './harmony';
import type { InstrumentName } from './instruments';

export interface Part {
  sound: InstrumentName | 'drums';
  /** How loud it is while it plays, in LUFS: the mix is balanced by this. */
  level: number;
  pan?: number;
  /** Its send to the hall, in dB. */
  room?: number;
  /** It belongs to a battle track's second stem. */
  drive?: boolean;
}

export interface Section<PartName extends string = string> {
  chords: string;
  /** Dynamics at its start and its end, from 0 to 1. */
  energy: readonly [number, number];
  play: Partial<Record<PartName, Figure>>;
}

export interface Track<PartName extends string = string> {
  /** The file's name under assets/audio. */
  name: string;
  /** Beats a minute, or for a battle track the exact length of its loop, from which the tempo follows. */
  pace: { tempo: number } | { samples: number };
  bar?: 3 | 4;
  /** Off-beat eighths come late, as in a shuffle. */
  swings?: boolean;
  /** Seconds until the hall is silent. */
  hall: number;
  parts: Record<PartName, Part>;
  sections: readonly Section<NoInfer<PartName>>[];
}

const SWING_DELAY = 1 / 6;
const SOFTEST_ENERGY = 0.45;

/** Lets the sections name only the track's own parts. */
export function track<PartName extends string>(score: Track<PartName>): Track<PartName> {
  return score;
}

export function passageOf({ bar = 4 }: Track, { chords }: Section): Passage {
  return { bar, length: chords.split('|').length * bar, chords: readChords(chords, bar) };
}

export function timingOf(score: Track): { samples: number; beatSeconds: number } {
  const beats = score.sections.reduce((total, section) => total + passageOf(score, section).length, 0);
  const samples =
    'samples' in score.pace ? score.pace.samples : Math.round((beats * 60 * RATE) / score.pace.tempo);
  return { samples, beatSeconds: samples / RATE / beats };
}

/** Everything one part plays, in beats from the start of the track. */
export function notesOf(score: Track, partName: string): Note[] {
  let start = 0;
  return score.sections.flatMap((section) => {
    const passage = passageOf(score, section);
    const notes = (section.play[partName]?.(passage) ?? []).map((note) => {
      const energy = lerp(...section.energy, note.at / passage.length);
      const late = score.swings && note.at % 1 === 0.5 ? SWING_DELAY : 0;
      const level = Math.min(1, note.level * lerp(SOFTEST_ENERGY, 1.1, energy));
      return { ...note, at: start + note.at + late, length: Math.max(0.1, note.length - late), level };
    });
    start += passage.length;
    return notes;
  });
}
