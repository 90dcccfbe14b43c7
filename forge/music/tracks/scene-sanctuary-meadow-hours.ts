// Nothing to do and all day to do it: a recorder and a guitar in three.
import { arpeggio, bass, beat, call, pad, stabs, tune, under } from '../figures';
import { track } from '../score';
import { strain } from './theme';

/**
 * Three beats to the bar. In bar 7 D5 G5 B4 are the notes of G, and B4 steps up to the closing C5.
 */
const MEADOW = strain(
  'C | F | C/E | G | Am | F | G | C',
  'C5:1.5 D5:.5 G5 | A5:2 F5 | G5:1.5 E5:.5 C5 | D5:2 -',
  'E5:1.5 A5:.5 C6 | A5:1.5 G5:.5 F5 | D5 G5 B4 | C5:2 -',
);
/**
 * Under the second line the bass notes climb D, E, F, G, thanks to the C/E in the middle. The G at
 * the end leads equally to the Am of the fourth section and the C of MEADOW.
 */
const CLOUDS = strain(
  'F | G | Em | Am | Dm7 | C/E | F | G',
  'A5 C6 A5 | B5:2 G5 | G5 E5 B5 | A5:2 -',
  'F5:1.5 A5:.5 D6 | C6:2 G5 | A5:1.5 G5:.5 F5 | G5:2 -',
);

/**
 * Six steps of 0.5 for the guitar and six places for the bass, one bar of three each.
 */
const dozing = { guitar: arpeggio('1 2 3 4 3 2', 'G2', 0.5, 3), bass: bass('1...--') };
/**
 * Twelve places make this bar. The plucks leave the first beat to the bass and answer at 4 and 8,
 * beats 2 and 3, and the shaker adds a lighter touch at 6.
 */
const ambling = { ...dozing, plucks: stabs('....x...x...', 'G3'), drums: beat({ shaker: '....4.2.4...' }) };

/**
 * Plucks and shaker come and go with the choice between dozing and ambling. The clarinet has the
 * melody alone in the second section, shifted by -1, and later plays through under beneath another
 * lead. Energy returns to 0.62 at the end, where it began.
 */
export const sanctuaryMeadowHours = track({
  name: 'scene-sanctuary-meadow-hours',
  pace: { tempo: 100 },
  bar: 3,
  hall: 1.8,
  parts: {
    recorder: { sound: 'recorder', level: -21, pan: -0.1, room: -10 },
    clarinet: { sound: 'clarinet', level: -21.5, pan: 0.2 },
    marimba: { sound: 'marimba', level: -22, pan: -0.25 },
    guitar: { sound: 'guitar', level: -23, pan: 0.25, room: -14 },
    plucks: { sound: 'pizzicato', level: -29, pan: -0.35 },
    strings: { sound: 'strings', level: -28, room: -9 },
    bass: { sound: 'acousticBass', level: -26, room: -24 },
    drums: { sound: 'drums', level: -35 },
  },
  sections: [
    { chords: MEADOW.chords, energy: [0.62, 0.66], play: { ...dozing, recorder: tune(MEADOW.tune) } },
    { chords: MEADOW.chords, energy: [0.68, 0.72], play: { ...ambling, clarinet: tune(MEADOW.tune, -1) } },
    {
      chords: CLOUDS.chords,
      energy: [0.7, 0.8],
      play: { ...ambling, recorder: tune(CLOUDS.tune), strings: pad('G3') },
    },
    {
      chords: 'Am | Em | F | C | Dm | Am | F | G',
      energy: [0.6, 0.66],
      play: { ...dozing, marimba: call('A4'), strings: pad('E3') },
    },
    {
      chords: CLOUDS.chords,
      energy: [0.68, 0.76],
      play: { ...ambling, marimba: tune(CLOUDS.tune), clarinet: under(tune(CLOUDS.tune, -1)) },
    },
    {
      chords: MEADOW.chords,
      energy: [0.78, 0.62],
      play: {
        ...ambling,
        recorder: tune(MEADOW.tune),
        clarinet: under(tune(MEADOW.tune)),
        strings: pad('G3'),
      },
    },
  ],
});
