// The theme on horseback: galloping strings first, and brass to carry it over them.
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
import { BATTLE_ORCHESTRA, CHARGE, LAST_CHARGE, strain } from './theme';

/**
 * Sets a battle loop around a galloping rhythm, in seven sections. Two melodies come from the
 * shared theme file and two are written here, this one for the broad third section. Cantering,
 * galloping and breakingThrough are accompaniment sets that grow by object spread, and a section
 * may still swap out a single part by naming it after the spread.
 */
const SUNRISE = strain(
  'F | C/E | Dm | Bb | F/A | Gm | Bb | C',
  'A4:3 C5 | G4:2 C5:2 | F4:1.5 G4:.5 D5:2 | Bb4:2 F4:2',
  'A4:3 C5 | Bb4:2 D5:2 | D5:2 F5:2 | E5:3 -',
);
/**
 * D and A are major here, hence the F#4 and C#5 in the tune. The final A also ends the whole loop
 * and leans towards D.
 */
const STANDARD = strain(
  'Bb | C | D | D | Bb | C | Dm | A',
  'D5:3 F5 | E5:3 C5 | F#4:1.5 G4:.5 D5:2 | A4:3 -',
  'D5:2 F5:2 | E5:2 C5 E5 | F5:2 D5:2 | E5:2 C#5:2',
);

/**
 * The tom keeps to steps 5, 13 and 15, which the first war bar leaves free; the second bar adds
 * two strokes at its end.
 */
const hooves = beat({ war: '9.....6.8..6....|9.....6.8..6..77', tom: '....5.......6.5.' });
/**
 * The gallop is in the celli: a note, a gap and two quick notes, four times a bar. Sixteen steps
 * of 0.25 fill the four beats.
 */
const cantering = {
  celli: arpeggio('1-11 2-22 3-33 2-22', 'D3', 0.25, 0.7),
  basses: bass('1-111-11'),
  drums: hooves,
  taiko: beat({ low: '8..5..8...8.5...', middle: '..4..4..6..4..46' }),
  hands: beat({ clap: '....8.......8...', shaker: '7363736373637363' }),
};
/**
 * The snare has the same gap on the second step of each group of four, so it rides with the celli.
 */
const galloping = {
  ...cantering,
  violas: arpeggio('4323 4323 5434 5434', 'A3', 0.25),
  brass: stabs('X..x..x...x.....', 'D3'),
  kit: together(opening('crash'), beat({ snare: '6.337.336.337.35' })),
};
/**
 * Both openings are layered onto hooves; on their own they would replace the groove instead of
 * adding to it.
 */
const breakingThrough = {
  ...galloping,
  choir: pad('D4'),
  timpani: bass('1---1---', 'D2'),
  drums: together(hooves, opening('boom'), opening('anvil')),
};

/**
 * The third section overrides the celli with a slower figure, leaving the gallop to violas and
 * snare. The fourth spreads no set, so it names every part it plays and borrows the celli figure
 * from cantering directly.
 */
export const sunspearCharge = track({
  name: 'battle-sunspear-charge',
  pace: { samples: BATTLE_LOOPS['sunspear-charge'] },
  hall: 1.7,
  parts: { ...BATTLE_ORCHESTRA, trumpet: { sound: 'trumpet', level: -21, pan: 0.2, room: -9 } },
  sections: [
    { chords: CHARGE.chords, energy: [0.7, 0.78], play: { ...cantering, horns: tune(CHARGE.tune) } },
    {
      chords: LAST_CHARGE.chords,
      energy: [0.78, 0.88],
      play: { ...galloping, trumpet: tune(LAST_CHARGE.tune), violins: tune(LAST_CHARGE.tune, 1) },
    },
    {
      chords: SUNRISE.chords,
      energy: [0.8, 0.92],
      play: {
        ...breakingThrough,
        celli: arpeggio('1 2 3 2 4 3 2 3', 'C3'),
        horns: tune(SUNRISE.tune),
        violins: tune(SUNRISE.tune, 1),
      },
    },
    {
      chords: 'Dm | Dm | Eb/G | Dm | Bb/D | C/E | Eb/G | A',
      energy: [0.55, 0.78],
      play: {
        horns: call('C4'),
        choir: pad('A3'),
        basses: bass('1.......'),
        celli: secondHalf(cantering.celli),
        drums: together(beat({ war: '8.........5.....', rim: '..3...4...3..43.' }), closingRoll('tom')),
      },
    },
    {
      chords: CHARGE.chords,
      energy: [0.8, 0.96],
      play: {
        ...galloping,
        violins: tune(CHARGE.tune, 1),
        horns: under(tune(CHARGE.tune)),
        kit: closingRoll('snare'),
      },
    },
    {
      chords: LAST_CHARGE.chords,
      energy: [1, 1],
      play: {
        ...breakingThrough,
        trumpet: tune(LAST_CHARGE.tune),
        horns: tune(LAST_CHARGE.tune),
        violins: under(tune(LAST_CHARGE.tune, 1)),
      },
    },
    {
      chords: STANDARD.chords,
      energy: [1, 0.75],
      play: { ...breakingThrough, horns: tune(STANDARD.tune), violins: tune(STANDARD.tune, 1) },
    },
  ],
});
