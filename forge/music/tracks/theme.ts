// The theme of Morvalo. It grows from the call, D E A: a step, then a leap that looks over the ridge.
import type { Part } from '../score';

export interface Strain {
  chords: string;
  tune: string;
}

/** At home: the call, its answer, both a step higher, then the climb to the high D. */
export const HOME = strain(
  'D | G/B | Em7/G | A | Bm7 | G | C | Asus4 A',
  'D5:1.5 E5:.5 A5:2 | G5:1.5 F#5:.5 D5:2 | E5:1.5 F#5:.5 B5:2 | A5:1.5 G5:.5 E5:1.5 C#5:.5',
  'D5 A5 D6:1.5 C#6:.5 | B5:1.5 A5:.5 G5 F#5 | E5:1.5 F#5:.5 G5 B5 | A5:3 -',
);

/** The same road, walked to its end. */
export const HOMECOMING = strain(
  'D | G/B | Em7 | A7/C# | Bm7 | G | Em7 A7 | D',
  'D5:1.5 E5:.5 A5:1.5 B5:.5 | A5:.5 G5 F#5:.5 D5:2 | E5:1.5 F#5:.5 B5:1.5 C#6:.5 | B5:.5 A5 G5:.5 E5 C#5',
  'D5 A5 F#6:1.5 E6:.5 | D6:1.5 B5:.5 G5 B5 | E5:1.5 G5:.5 C#6:1.5 B5:.5 | D6:3 -',
);

/** In battle each answer lands a third higher, as if charging uphill. */
export const CHARGE = strain(
  'Dm | Gm/Bb | F/A | Bb | Gm | F/A | Edim | A',
  'D4:1.5 E4:.5 A4:2 | G4:1.5 F4:.5 D4:2 | F4:1.5 G4:.5 C5:2 | Bb4:1.5 A4:.5 F4:2',
  'D5:1.5 C5:.5 Bb4 A4 | C5:1.5 Bb4:.5 A4 G4 | Bb4:1.5 A4:.5 G4 E4 | A4:3 -',
);

export const LAST_CHARGE = strain(
  'Dm | Gm/Bb | F/A | Bb | Gm | F/A | Gm A/C# | Dm',
  'D4:1.5 E4:.5 A4:1.5 A4:.5 | G4:.75 F4:.75 E4:.5 D4:2 | F4:1.5 G4:.5 C5:1.5 C5:.5 | Bb4:.75 A4:.75 G4:.5 F4:2',
  'D5:1.5 C5:.5 Bb4 D5 | C5:1.5 Bb4:.5 A4 C5 | Bb4 G4 A4 C#5 | D5:3 -',
);

/** Who plays in every battle. A track adds its own soloists. */
export const BATTLE_ORCHESTRA = {
  horns: { sound: 'horns', level: -19.5, pan: -0.2, room: -10 },
  violins: { sound: 'violins', level: -21, pan: -0.35, room: -10 },
  celli: { sound: 'celli', level: -23, pan: 0.3, room: -16 },
  basses: { sound: 'basses', level: -24.5, room: -22 },
  drums: { sound: 'drums', level: -21.5, room: -15 },
  violas: { sound: 'violas', level: -26, pan: -0.45, room: -14, drive: true },
  brass: { sound: 'trombone', level: -24.5, pan: 0.35, room: -11, drive: true },
  choir: { sound: 'choir', level: -25.5, room: -7, drive: true },
  timpani: { sound: 'timpani', level: -26, pan: -0.1, drive: true },
  taiko: { sound: 'taiko', level: -24.5, pan: 0.15, room: -13, drive: true },
  kit: { sound: 'orchestraKit', level: -26.5, pan: 0.1, room: -14, drive: true },
  hands: { sound: 'drums', level: -29, room: -15, drive: true },
} satisfies Record<string, Part>;

/** A melody in lines of four bars, over its chords. */
export function strain(chords: string, ...lines: string[]): Strain {
  return { chords, tune: lines.join(' | ') };
}
