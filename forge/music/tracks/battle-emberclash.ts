// The whole orchestra in E minor: long brass lines over strings that strike in threes.
import { BATTLE_LOOPS } from '../../../src/base/audio/music/tracks';
import {
  arpeggio,
  bass,
  beat,
  call,
  closingRoll,
  opening,
  pad,
  stabs,
  together,
  tune,
  under,
} from '../figures';
import { track } from '../score';
import { BATTLE_ORCHESTRA, strain } from './theme';

/**
 * Lays out a battle loop in E minor over seven eight-bar sections, from two written strains and
 * two bare chord progressions. The accompaniment grows in three steps, smouldering, burning and
 * blazing, each spreading the one before and adding or replacing keys. Sections then spread one of
 * these sets and put melodies on top, or name their few parts outright where the music thins out.
 */
const EMBER = strain(
  'Em | C | G | D | Em | Am | C | B',
  'E4:3 F#4:.5 B4:.5 | C5:2 G4:2 | B4:1.5 A4:.5 G4 D4 | F#4:2 A4:2',
  'B4:3 G4:.5 B4:.5 | E5:2 C5:1.5 B4:.5 | G4 C5 E5:1.5 D5:.5 | B4:2 D#5:2',
);
/**
 * Ends on two bars of B, the dominant of E minor, so the last section leads straight round to the
 * opening Em.
 */
const BLAZE = strain(
  'C | D | Em | Em | C | D | B | B',
  'G5:2 E5 G5 | A5:2 F#5 A5 | B5:3 A5:.5 G5:.5 | E5:3 -',
  'C6:1.5 B5:.5 G5 E5 | D6:1.5 C6:.5 A5 F#5 | B5:2 F#5 B5 | D#6:3 -',
);

/**
 * The war drum strikes steps 1, 7 and 13 of sixteen, which groups the eight quavers of a bar as 3
 * + 3 + 2.
 */
const hammering = beat({ war: '9.....8.....8...|9.....8.....8.77', tom: '...5.....5....5.' });
/**
 * Celli, basses and low taiko share that grouping: the celli's 3 returns on quavers 1, 4 and 7.
 * Moving one of these accents alone would blur the pulse.
 */
const smouldering = {
  celli: arpeggio('3 1 1 3 1 1 3 1', 'E2'),
  basses: bass('1..1..1.'),
  drums: hammering,
  hands: beat({ shaker: '7343734373437343' }),
  taiko: beat({ low: '8.....7.....7...', high: '..3.4...3.4...44' }),
};
/**
 * The brass hits fall on the same three accents, at steps 1, 7 and 13.
 */
const burning = {
  ...smouldering,
  violas: arpeggio('4 3 2 4 3 2 4 3', 'G3', 0.25),
  brass: stabs('X.....X.....x...', 'D3', 0.8),
  kit: together(opening('crash'), beat({ snare: '....7.......7.35' })),
};
/**
 * Restates hammering because this key replaces the inherited drums; the kit with its crash comes
 * through untouched.
 */
const blazing = {
  ...burning,
  choir: pad('E4'),
  timpani: bass('1--1--5-', 'E2'),
  drums: together(hammering, opening('boom')),
};

/**
 * In the fifth section closingRoll takes the place of burning's whole kit, crash and snare pattern
 * included. The trumpet's room of -9 sends 3 dB more to the hall than the usual -12.
 */
export const emberclash = track({
  name: 'battle-emberclash',
  pace: { samples: BATTLE_LOOPS.emberclash },
  hall: 2.1,
  parts: { ...BATTLE_ORCHESTRA, trumpet: { sound: 'trumpet', level: -21, pan: 0.2, room: -9 } },
  sections: [
    { chords: EMBER.chords, energy: [0.7, 0.78], play: { ...smouldering, horns: tune(EMBER.tune) } },
    {
      chords: EMBER.chords,
      energy: [0.8, 0.86],
      play: { ...burning, violins: tune(EMBER.tune, 1), horns: under(tune(EMBER.tune)) },
    },
    {
      chords: BLAZE.chords,
      energy: [0.86, 0.95],
      play: { ...blazing, violins: tune(BLAZE.tune), horns: tune(BLAZE.tune, -1) },
    },
    {
      chords: 'Am | Am | Em | Em | F | F | B | B',
      energy: [0.58, 0.72],
      play: {
        basses: bass('1.......'),
        celli: smouldering.celli,
        choir: pad('B3'),
        trumpet: call('E4'),
        drums: beat({ war: '8...........5...', rim: '..4...5...4..45.' }),
      },
    },
    {
      chords: 'C | C | D | D | Em | G | Am | B',
      energy: [0.72, 0.98],
      play: {
        ...burning,
        horns: call('C4'),
        violins: arpeggio('1 2 3 4', 'B4', 1),
        kit: closingRoll('snare'),
      },
    },
    {
      chords: EMBER.chords,
      energy: [1, 1],
      play: {
        ...blazing,
        trumpet: tune(EMBER.tune),
        horns: tune(EMBER.tune),
        violins: under(tune(EMBER.tune, 1)),
      },
    },
    {
      chords: BLAZE.chords,
      energy: [1, 0.8],
      play: { ...blazing, trumpet: tune(BLAZE.tune, -1), violins: tune(BLAZE.tune) },
    },
  ],
});
