// Chords as they are written ("Dm | Gm/Bb | Asus4 A"), and how to spread them over voices.
import { midi } from '../audio/signal';

/** Times and lengths are beats; tones are pitch classes, root first. */
export interface Chord {
  name: string;
  at: number;
  length: number;
  tones: readonly number[];
  bass: number;
}

const QUALITIES: Record<string, readonly number[]> = {
  '': [0, 4, 7],
  m: [0, 3, 7],
  7: [0, 4, 7, 10],
  m7: [0, 3, 7, 10],
  maj7: [0, 4, 7, 11],
  sus4: [0, 5, 7],
  add9: [0, 4, 7, 2],
  dim: [0, 3, 6],
};
const HIGHEST_NOTE = 108;

export function readChords(text: string, beatsPerBar: number): Chord[] {
  return text.split('|').flatMap((bar, barIndex) => {
    const names = bar.trim().split(/\s+/);
    const length = beatsPerBar / names.length;
    return names.map((name, place) => ({
      ...readChord(name),
      at: barIndex * beatsPerBar + place * length,
      length,
    }));
  });
}

export function chordAt(chords: readonly Chord[], beat: number): Chord {
  return chords.findLast((chord) => chord.at <= beat) ?? chords[0];
}

/** The chord's tones from `lowest` up. */
export function ladder(chord: Chord, lowest: number): number[] {
  const notes = Array.from({ length: HIGHEST_NOTE - lowest }, (_, step) => lowest + step);
  return notes.filter((note) => chord.tones.includes(note % 12));
}

export function firstFrom(lowest: number, pitchClass: number): number {
  return lowest + ((pitchClass - (lowest % 12) + 12) % 12);
}

/** Three voices for each chord, each moving as little as it can and staying near `lowest`. */
export function leadVoices(chords: readonly Chord[], lowest: number): number[][] {
  let before: number[] | undefined;
  return chords.map((chord) => {
    const tones = ladder(chord, lowest);
    const inversions = [0, 1, 2].map((first) => tones.slice(first, first + 3));
    const movement = (voices: number[]) =>
      voices.reduce((total, note, voice) => total + Math.abs(note - (before?.[voice] ?? lowest)), 0);
    before = inversions.reduce((best, voices) => (movement(voices) < movement(best) ? voices : best));
    return before;
  });
}

function readChord(name: string): Pick<Chord, 'name' | 'tones' | 'bass'> {
  const [, root, quality, bass] = /^([A-G][#b]?)([^/]*)(?:\/(.+))?$/.exec(name) ?? [];
  if (!QUALITIES[quality]) throw new Error(`Not a chord: ${name}`);
  const pitchClass = (letter: string) => midi(`${letter}4`) % 12;
  const tones = QUALITIES[quality].map((step) => (pitchClass(root) + step) % 12);
  return { name, tones, bass: pitchClass(bass ?? root) };
}
