// Winter in the lobby: a music box, far voices, and sleigh bells once the road is found.
import { arpeggio, bass, beat, call, pad, secondHalf, tune, under } from '../figures';
import { track } from '../score';
import { strain } from './theme';

/**
 * Bars of three beats, mostly built on the notes of their chord: F#5 A5 D6 is a plain D. The
 * second line starts like the first, then reaches F#6, the highest note of the strain.
 */
const SNOWFALL = strain(
  'A | F#m | D | E | A/C# | Bm7 | E | A',
  'A5:1.5 B5:.5 E6 | C#6:2 A5 | F#5 A5 D6 | B5:2 G#5',
  'A5:1.5 B5:.5 E6 | F#6:1.5 E6:.5 D6 | B5 G#5 B5 | A5:2 -',
);
/**
 * In bar 7 the tune drops from F#4 to F4, because the chord is Dm and an F# would clash with it. E
 * then closes the strain and points to A, where SNOWFALL begins.
 */
const HEARTH = strain(
  'F#m | C#m | D | A | Bm | F#m | Dm | E',
  'C#5:2 F#4 | G#4:1.5 A4:.5 E4 | F#4 A4 B4 | C#5:2 -',
  'D5:1.5 C#5:.5 B4 | A4:2 F#4 | F4 A4 D5 | B4:2 -',
);

/**
 * Here plucks takes a bass figure, so the low line is played by the pizzicato sound. Six harp
 * steps of 0.5 make the three beats.
 */
const drifting = {
  harp: arpeggio('1 3 5 4 3 2', 'E3', 0.5, 3),
  strings: pad('E3'),
  plucks: bass('1.----', 'A1'),
};
/**
 * Twelve places, four to a beat: the bells ring on 0, 4, 6 and 8, that is on all three beats and
 * once between the second and third.
 */
const sledding = { ...drifting, kit: beat({ sleighBells: '6...4.3.4...' }), voices: pad('C#4') };

/**
 * Sections built on drifting have no sleigh bells, so choosing between it and sledding is what
 * brings the bells in or sends them away. The last section goes back to drifting but asks for the
 * voices itself. It ends on an unresolved Esus4 at energy 0.6, close to the 0.62 and the A chord
 * of the opening.
 */
export const whereTheSnowKeepsWatch = track({
  name: 'lobby-where-the-snow-keeps-watch',
  pace: { tempo: 100 },
  bar: 3,
  hall: 2.9,
  parts: {
    musicBox: { sound: 'musicBox', level: -21, pan: 0.15, room: -7 },
    flute: { sound: 'flute', level: -21.5, pan: -0.2, room: -8 },
    horns: { sound: 'horns', level: -21, pan: -0.1, room: -8 },
    violins: { sound: 'violins', level: -21.5, pan: -0.3, room: -8 },
    harp: { sound: 'harp', level: -25, pan: 0.35, room: -9 },
    strings: { sound: 'strings', level: -27, room: -8 },
    voices: { sound: 'oohs', level: -28, room: -5 },
    plucks: { sound: 'pizzicato', level: -27, room: -14 },
    kit: { sound: 'orchestraKit', level: -33, pan: 0.3 },
  },
  sections: [
    { chords: SNOWFALL.chords, energy: [0.62, 0.66], play: { ...drifting, musicBox: tune(SNOWFALL.tune) } },
    {
      chords: SNOWFALL.chords,
      energy: [0.68, 0.74],
      play: { ...sledding, flute: tune(SNOWFALL.tune), musicBox: secondHalf(under(tune(SNOWFALL.tune))) },
    },
    { chords: HEARTH.chords, energy: [0.64, 0.72], play: { ...drifting, horns: tune(HEARTH.tune) } },
    {
      chords: HEARTH.chords,
      energy: [0.74, 0.86],
      play: { ...sledding, violins: tune(HEARTH.tune, 1), horns: under(tune(HEARTH.tune)) },
    },
    {
      chords: SNOWFALL.chords,
      energy: [0.86, 0.78],
      play: { ...sledding, violins: tune(SNOWFALL.tune), musicBox: tune(SNOWFALL.tune) },
    },
    {
      chords: 'D | A/C# | Bm | F#m | D | A/C# | Bm7 | Esus4',
      energy: [0.7, 0.6],
      play: { ...drifting, flute: call('A4'), voices: pad('C#4') },
    },
  ],
});
