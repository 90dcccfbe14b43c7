// A bright chase through the woods: recorder and fiddle, marimba, clapping hands.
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
 * Describes a bright battle loop in G major: two strains, a light accompaniment called running,
 * and leaping, which spreads it and adds strings and taiko. Six eight-bar sections pass the
 * melodies between recorder, fiddle, violins and horns. The strain written here opens the loop and
 * closes it, ending on G both times, so the repeat starts from rest.
 */
const CHASE = strain(
  'G | F | C | G | G | F | C D | G',
  'G5:.5 A5:.5 D6 B5:.5 A5:.5 G5 | A5:.5 C6:.5 A5 F5 A5 | G5:.5 E5:.5 C5 E5:.5 G5:.5 C6 | B5:1.5 G5:.5 D5 -',
  'G5:.5 A5:.5 D6 B5:.5 D6:.5 G6 | F6:1.5 C6:.5 A5 C6 | E6 C6 D6:.5 A5:.5 F#5 | G5:3 -',
);
/**
 * Starts on Em, the relative minor, and ends on D. That D is the dominant of G, which sets up the
 * return of the chase in the last section.
 */
const CLEARING = strain(
  'Em | C | G | D | Em | C | Am | D',
  'B4:2 E5:1.5 F#5:.5 | G5:2 E5 C5 | D5:1.5 G5:.5 B5:2 | A5:3 -',
  'B5:1.5 A5:.5 G5 E5 | C6:2 G5:2 | A5 E5 A5 C6 | D6:3 -',
);

/**
 * Tambourine strokes on steps 5 and 13 mark the second and fourth beats, with a lighter one on the
 * last step.
 */
const running = {
  marimba: arpeggio('1 3 4 1 3 4 2 3', 'G3'),
  basses: bass('1--15-1-'),
  drums: beat({ war: '8.....6.8.......', frame: '..46..4...46.5.5' }),
  hands: beat({ shaker: '6353635363536353' }),
  kit: beat({ tambourine: '....6.......6..4' }),
};
/**
 * The hands key is replaced whole, so the shaker line is written out again beside the new claps.
 * The violas strike steps 3, 7, 11 and 15, halfway between the beats.
 */
const leaping = {
  ...running,
  celli: arpeggio('1 - 3 2 1 - 3 2', 'G2'),
  violas: stabs('..x...x...x...x.', 'G3', 0.3),
  hands: beat({ clap: '....8..6....8...', shaker: '6353635363536353' }),
  taiko: beat({ middle: '7..5..7...7.5.5.' }),
};

/**
 * Fiddle, recorder and marimba are added to the shared orchestra under the names the sections use,
 * since recording goes by the names in parts. The last section layers the crash onto running.kit
 * to keep the tambourine, while the fourth lets the roll replace it. In that fourth section the
 * bass walks down C, B, A and later F, E, D.
 */
export const whereTheWildrootRuns = track({
  name: 'battle-where-the-wildroot-runs',
  pace: { samples: BATTLE_LOOPS['where-the-wildroot-runs'] },
  hall: 1.4,
  parts: {
    ...BATTLE_ORCHESTRA,
    recorder: { sound: 'recorder', level: -20.5, pan: 0.1 },
    fiddle: { sound: 'fiddle', level: -20.5, pan: -0.25 },
    marimba: { sound: 'marimba', level: -23.5, pan: 0.35, room: -15 },
  },
  sections: [
    { chords: CHASE.chords, energy: [0.72, 0.78], play: { ...running, recorder: tune(CHASE.tune) } },
    {
      chords: CHASE.chords,
      energy: [0.8, 0.86],
      play: { ...leaping, fiddle: tune(CHASE.tune, -1), recorder: secondHalf(tune(CHASE.tune)) },
    },
    {
      chords: CLEARING.chords,
      energy: [0.8, 0.9],
      play: { ...leaping, violins: tune(CLEARING.tune), horns: under(tune(CLEARING.tune, -1)) },
    },
    {
      chords: 'C | G/B | Am | Em | F | C/E | Dsus4 | D',
      energy: [0.62, 0.85],
      play: {
        ...running,
        marimba: arpeggio('1234 5432', 'G3', 0.25),
        recorder: call('C5'),
        kit: closingRoll('snare'),
      },
    },
    {
      chords: CLEARING.chords,
      energy: [0.9, 0.96],
      play: {
        ...leaping,
        horns: tune(CLEARING.tune, -1),
        fiddle: tune(CLEARING.tune),
        choir: pad('D4'),
        brass: stabs('X.....x.........', 'D3', 0.8),
      },
    },
    {
      chords: CHASE.chords,
      energy: [1, 0.82],
      play: {
        ...leaping,
        recorder: tune(CHASE.tune),
        fiddle: tune(CHASE.tune, -1),
        brass: stabs('X.....x.X.......', 'D3'),
        timpani: bass('1---5---', 'E2'),
        kit: together(running.kit, opening('crash')),
      },
    },
  ],
});
