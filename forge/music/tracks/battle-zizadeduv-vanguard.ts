// An icy march in B minor: dotted trumpets, snare and sleigh bells, frost on the glockenspiel.
import { BATTLE_LOOPS } from '../../../src/base/audio/music/tracks';
import { arpeggio, bass, beat, call, closingRoll, opening, pad, stabs, together, tune } from '../figures';
import { track } from '../score';
import { BATTLE_ORCHESTRA, strain } from './theme';

/**
 * Lays out a battle march in B minor as six eight-bar sections, alternating this strain with a
 * broader one around a quiet passage on bare chords. Its mark is the dotted beat, .75 + .25, which
 * the tune shares with snare and brass. The set inStep carries the plain march, and advancing
 * spreads it and adds brass, timpani and glockenspiel.
 */
const MARCH = strain(
  'Bm | F#/A# | Bm | A | G | D | Em F# | Bm',
  'B4:.75 C#5:.25 F#5 F#5:.75 E5:.25 D5 | C#5:.75 D5:.25 C#5 F#4:2 | B4:.75 C#5:.25 D5 F#5 B5 | A5:2 E5 -',
  'G5:.75 F#5:.25 G5 B5 G5 | F#5:.75 E5:.25 F#5 A5 F#5 | E5 G5 F#5 C#5 | B4:3 -',
);
/**
 * Begins in D, the relative major, and closes on F#, the dominant of B minor, so the end of the
 * loop falls naturally into its first chord.
 */
const AURORA = strain(
  'D | A | Bm | F#m | G | D | C#dim | F#',
  'A4:2 D5:1.5 E5:.5 | E5:2 C#5 A4 | B4:2 D5:1.5 F#5:.5 | F#5:2 C#5:2',
  'D5 G5 B5:2 | A5:1.5 F#5:.5 D5:2 | E5:2 G5:2 | F#5:3 -',
);

/**
 * Snare strokes on steps 1, 4 and 5 trace the dotted figure: step 4 comes .75 of a beat in, right
 * with the tune's short note.
 */
const snareAndBells = beat({ snare: '7..47.337..47333', sleighBells: '7.5.7.5.7.5.7.5.' });
/**
 * Basses take the beats and celli the steps halfway between them.
 */
const inStep = {
  basses: bass('1-5-1-5-'),
  celli: stabs('..x...x...x...xx', 'B2', 0.25),
  drums: beat({ war: '9.......8.......|9.......8...6.7.' }),
  kit: snareAndBells,
};
/**
 * The brass repeats the dotted figure twice a bar, on steps 1, 4, 5 and 9, 12, 13.
 */
const advancing = {
  ...inStep,
  brass: stabs('X..xX...X..xX...', 'D3'),
  frost: arpeggio('- 4 3 - 5 - 3 2', 'B4'),
  timpani: bass('1---5---', 'E2'),
};

/**
 * Sections that change the kit name snareAndBells again where the march should go on. In the
 * fourth only bells and the roll are wanted, so it is left out.
 */
export const zizadeduvVanguard = track({
  name: 'battle-zizadeduv-vanguard',
  pace: { samples: BATTLE_LOOPS['zizadeduv-vanguard'] },
  hall: 2.3,
  parts: {
    ...BATTLE_ORCHESTRA,
    trumpet: { sound: 'trumpet', level: -20.5, pan: 0.2, room: -8 },
    frost: { sound: 'glockenspiel', level: -25, pan: 0.35, room: -7 },
  },
  sections: [
    {
      chords: MARCH.chords,
      energy: [0.72, 0.78],
      play: { ...inStep, horns: tune(MARCH.tune, -1), frost: tune(MARCH.tune) },
    },
    { chords: MARCH.chords, energy: [0.8, 0.86], play: { ...advancing, trumpet: tune(MARCH.tune) } },
    {
      chords: AURORA.chords,
      energy: [0.76, 0.88],
      play: { ...advancing, violins: tune(AURORA.tune), choir: pad('D4') },
    },
    {
      chords: 'Bm | Bm | G | G | Em | Em | C | F#',
      energy: [0.6, 0.88],
      play: {
        basses: bass('1.......'),
        horns: call('B3'),
        frost: arpeggio('6543 5432', 'B4'),
        choir: pad('B3'),
        drums: together(inStep.drums, opening('boom')),
        kit: together(beat({ sleighBells: '6...5...6...5...' }), closingRoll('snare')),
      },
    },
    {
      chords: MARCH.chords,
      energy: [1, 1],
      play: {
        ...advancing,
        trumpet: tune(MARCH.tune),
        horns: tune(MARCH.tune, -1),
        violas: arpeggio('3234', 'F#3', 0.25),
        kit: together(snareAndBells, opening('crash')),
      },
    },
    {
      chords: AURORA.chords,
      energy: [1, 0.8],
      play: { ...advancing, violins: tune(AURORA.tune, 1), horns: tune(AURORA.tune, -1), choir: pad('D4') },
    },
  ],
});
