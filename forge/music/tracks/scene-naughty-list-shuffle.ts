// Santa is cross and the band knows it: tuba, bar piano and sleigh bells, all swinging.
import { arpeggio, bass, beat, call, closingRoll, secondHalf, stabs, tune, under } from '../figures';
import { track } from '../score';
import { strain } from './theme';

/**
 * The lines hold three, three and two bars, but strain joins them, so only the total of eight
 * matters. Bar 5, where the second half starts, lies in the middle of the second line. F#4 over D7
 * leads up to G4, and B4 in bar 6 slides from Bb to C.
 */
const NAUGHTY = strain(
  'F | D7 | Gm7 | C7 | F | Bb | C7 | F',
  'F4:.5 G4:.5 C5 A4:.5 C5:.5 -:.5 A4:.5 | D5:.5 C5:.5 A4 F#4 - | G4:.5 Bb4:.5 D5 F5:.5 D5:.5 -:.5 Bb4:.5',
  'C5:1.5 Bb4:.5 G4 - | F4:.5 G4:.5 C5 F5:.5 E5:.5 F5 | D5:.5 F5:.5 D5 Bb4:.5 B4:.5 -',
  'C5:.5 E5:.5 G5 E5:.5 C5:.5 E5 | F5 C5:.5 A4:.5 F4 -',
);
/**
 * Two bars for each root, falling by fifths: A, D, G, C. In the last bar Bb4 turns C into C7,
 * which asks for F next.
 */
const COAL = strain(
  'A7 | A7 | Dm | Dm | G7 | G7 | C | C7',
  'C#5:1.5 E5:.5 -:.5 A4:1.5 | G5:.5 E5:.5 C#5 A4 - | D5:1.5 F5:.5 -:.5 A4:1.5 | A5:.5 F5:.5 D5 A4 -',
  'B4:1.5 D5:.5 -:.5 G4:1.5 | F5:.5 D5:.5 B4 G4 - | C5 E5 G5 E5 | Bb4:.5 -:.5 C5:.5 -:.5 E5 -',
);

/**
 * Bells and snare are two voices of one kit part, so replacing kit silences both.
 */
const strutting = {
  tuba: bass('1.--5.--', 'F1'),
  piano: stabs('....x.......x...', 'A3'),
  kit: beat({ sleighBells: '7.4.7.4.7.4.7.4.', snare: '....5.......5...' }),
};
/**
 * Tuba and piano are replaced, the kit stays. The war drum falls on places 0 and 8, beats 1 and 3,
 * and the clap answers on 2 and 4.
 */
const stomping = {
  ...strutting,
  tuba: bass('1-5-8-5-', 'F1'),
  piano: stabs('....x.x.....x...', 'A3'),
  drums: beat({ war: '8.......7.......', clap: '....7.......7...' }),
};

/**
 * In the fourth section closingRoll takes over kit, dropping the sleigh bells and backbeat snare,
 * while the war drum and clap go on under drums. The bells wait four steps there, then come down 4
 * 3 2 1. Energy reaches 1 at the start of the last section, the top of the track, so the earlier
 * ones stay below it.
 */
export const naughtyListShuffle = track({
  name: 'scene-naughty-list-shuffle',
  pace: { tempo: 144 },
  swings: true,
  hall: 1.2,
  parts: {
    clarinet: { sound: 'clarinet', level: -20, pan: -0.2 },
    trumpet: { sound: 'trumpet', level: -21, pan: 0.2 },
    trombone: { sound: 'trombone', level: -21, pan: 0.3 },
    bells: { sound: 'glockenspiel', level: -24.5, pan: -0.3, room: -8 },
    piano: { sound: 'piano', level: -25, pan: -0.1 },
    tuba: { sound: 'tuba', level: -23.5, room: -20 },
    kit: { sound: 'orchestraKit', level: -28, pan: 0.15 },
    drums: { sound: 'drums', level: -26, room: -16 },
  },
  sections: [
    { chords: NAUGHTY.chords, energy: [0.72, 0.76], play: { ...strutting, clarinet: tune(NAUGHTY.tune) } },
    {
      chords: NAUGHTY.chords,
      energy: [0.78, 0.84],
      play: { ...stomping, trumpet: tune(NAUGHTY.tune), bells: secondHalf(tune(NAUGHTY.tune, 1)) },
    },
    { chords: COAL.chords, energy: [0.8, 0.86], play: { ...strutting, trombone: tune(COAL.tune, -1) } },
    {
      chords: 'Fm | Fm | Db | Db | Bbm | Bbm | C7 | C7',
      energy: [0.65, 0.88],
      play: {
        ...stomping,
        trombone: call('D3'),
        bells: arpeggio('- - - - 4 3 2 1', 'C5'),
        kit: closingRoll('snare'),
      },
    },
    {
      chords: COAL.chords,
      energy: [0.88, 0.94],
      play: { ...stomping, trumpet: tune(COAL.tune), clarinet: under(tune(COAL.tune)) },
    },
    {
      chords: NAUGHTY.chords,
      energy: [1, 0.8],
      play: {
        ...stomping,
        trumpet: tune(NAUGHTY.tune),
        clarinet: under(tune(NAUGHTY.tune)),
        bells: tune(NAUGHTY.tune, 1),
      },
    },
  ],
});
