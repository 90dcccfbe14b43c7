// Medieval war drums under a Dorian reed tune; the horns answer from the other hill.
import { BATTLE_LOOPS } from '../../../src/base/audio/music/tracks';
import {
  arpeggio,
  bass,
  beat,
  call,
  closingRoll,
  opening,
  pad,
  secondHalf,
  stabs,
  together,
  tune,
  under,
} from '../figures';
import { track } from '../score';
import { BATTLE_ORCHESTRA, strain } from './theme';

/**
 * Describes a battle loop in D minor as plain data: strains hold chords and melody, pattern sets
 * hold the accompaniment, and the track lays them out in five eight-bar sections. The sets build
 * on one another by object spread, where a later key replaces an earlier one whole, so the order
 * inside each literal matters. This strain opens the loop, returns in fuller scoring and closes
 * it.
 */
const MUSTER = strain(
  'Dm | C | Dm | Am | F | G | C Am | Dm',
  'D5 D5:.5 E5:.5 A5 F5 | G5:.5 F5:.5 E5 C5 E5 | D5:.5 E5:.5 F5 A5:1.5 G5:.5 | E5:2 A4 -',
  'F5 F5:.5 G5:.5 A5 C6 | B5:1.5 A5:.5 G5 D5 | E5 G5 E5 C5 | D5:3 -',
);
/**
 * Each tune bar must fill four beats, and a note without a length counts one: 2 + 1.5 + .5 in the
 * first. The last chord, A, pulls back to the Dm that follows.
 */
const ASHES = strain(
  'Gm | Dm | Bb | F | Gm | Dm | Eb | A',
  'G4:2 Bb4:1.5 A4:.5 | A4:2 D4:2 | F4:2 Bb4 D5 | C5:3 -',
  'D5:1.5 C5:.5 Bb4 G4 | A4:1.5 G4:.5 F4 D4 | G4:2 Bb4:2 | A4:3 -',
);

/**
 * Sixteen characters make a bar. The two war bars agree up to the tenth step and part ways after
 * it.
 */
const warDrums = beat({ war: '9..6..8.9...6...|9..6..8.9.6.7.77', tom: '..5..5....5..55.' });
const column = {
  drums: warDrums,
  dulcimer: arpeggio('1 - 3 1 4 - 3 1 1 - 3 1 4 3 2 3', 'D3', 0.25, 2),
  basses: bass('1..11.1.'),
  taiko: beat({ low: '8.......8..5....', middle: '....6.......6.5.' }),
  hands: beat({ frame: '6.34.35.6.34.354' }),
};
/**
 * The drums key replaces the one from column, so warDrums has to be named again or only the anvil
 * would be left.
 */
const clash = {
  ...column,
  celli: arpeggio('1 1 2 1 3 1 2 1', 'D2'),
  brass: stabs('X.....x.X.......', 'D3'),
  kit: beat({ tambourine: '..5...6...5...66' }),
  drums: together(warDrums, opening('anvil')),
};

/**
 * Parts without notes are skipped when recording, so the shared orchestra may hold more than this
 * track plays.
 */
export const bannersOfAsh = track({
  name: 'battle-banners-of-ash',
  pace: { samples: BATTLE_LOOPS['banners-of-ash'] },
  hall: 1.7,
  parts: {
    ...BATTLE_ORCHESTRA,
    reed: { sound: 'oboe', level: -20, pan: 0.1 },
    fiddle: { sound: 'fiddle', level: -21, pan: -0.25 },
    dulcimer: { sound: 'dulcimer', level: -25, pan: 0.35, room: -14 },
  },
  sections: [
    { chords: MUSTER.chords, energy: [0.72, 0.78], play: { ...column, reed: tune(MUSTER.tune) } },
    {
      chords: MUSTER.chords,
      energy: [0.8, 0.86],
      play: { ...clash, fiddle: tune(MUSTER.tune), reed: under(tune(MUSTER.tune)) },
    },
    {
      chords: ASHES.chords,
      energy: [0.8, 0.92],
      play: { ...clash, horns: tune(ASHES.tune), choir: pad('A3') },
    },
    {
      chords: 'Dm | Dm | F | C | Gm | Gm | Bb | A',
      energy: [0.62, 0.9],
      play: {
        ...column,
        dulcimer: secondHalf(column.dulcimer),
        horns: call('C4'),
        choir: pad('A3'),
        drums: together(warDrums, opening('boom'), closingRoll('tom')),
      },
    },
    {
      chords: MUSTER.chords,
      energy: [1, 0.85],
      play: {
        ...clash,
        fiddle: tune(MUSTER.tune),
        reed: tune(MUSTER.tune),
        horns: tune(MUSTER.tune, -1),
        choir: pad('A3'),
        timpani: bass('1---5---', 'D2'),
      },
    },
  ],
});
