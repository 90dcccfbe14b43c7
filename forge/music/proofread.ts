// Reads a score for slips that would be heard, before any time goes into playing it.
import { midi } from '../audio/signal';
import type { Note } from './figures';
import { type Chord, chordAt } from './harmony';
import { INSTRUMENTS } from './instruments';
import { type Part, passageOf, type Track } from './score';

/** A shorter note is in passing and may lie outside the chord. */
const LONG_NOTE_BEATS = 1.5;

export function slipsIn(score: Track): string[] {
  return score.sections.flatMap((section, index) => {
    const passage = passageOf(score, section);
    return Object.entries(section.play).flatMap(([name, figure]) =>
      (figure?.(passage) ?? []).flatMap((note) => {
        const slip = slipOf(note, chordAt(passage.chords, note.at), score.parts[name]);
        return slip ? [`${score.name}, section ${index + 1}, ${name}, beat ${note.at}: ${slip}`] : [];
      }),
    );
  });
}

function slipOf({ hit, pitch, length }: Note, chord: Chord, { sound }: Part): string | undefined {
  if (hit || sound === 'drums') return undefined;
  const [lowest, highest] = INSTRUMENTS[sound].range.map(midi);
  if (!(pitch >= lowest && pitch <= highest)) return `note ${pitch} is out of range`;
  const isChordTone = chord.tones.includes(pitch % 12) || pitch % 12 === chord.bass;
  const rubs = !isChordTone && chord.tones.includes((pitch - 1) % 12);
  return rubs && length >= LONG_NOTE_BEATS ? `note ${pitch} rubs against ${chord.name}` : undefined;
}
