// The theme itself: a flute sets out over a harp, and the orchestra joins it on the far side.
import { arpeggio, bass, beat, call, pad, secondHalf, tune, under } from '../figures';
import { track } from '../score';
import { HOME, HOMECOMING, strain } from './theme';

/**
 * Arranges the shared theme for a lobby, beginning with a four-bar introduction and passing the
 * melody from flute to violins to horns before flute and violins join in the last section. Only
 * this contrasting strain is written here; the home melodies are imported. Its final A is the
 * dominant of D and prepares the homecoming.
 */
const FAR_SIDE = strain(
  'Bm | G | D/F# | A | Bm | Em7 | G | A',
  'F#4:2 B4:1.5 A4:.5 | G4:1.5 F#4:.5 D4:2 | A3 D4 F#4 A4 | E4:3 -',
  'F#4:2 B4:1.5 C#5:.5 | D5:1.5 B4:.5 G4:2 | B4 A4 G4 D4 | E4:3 -',
);

const walking = { harp: arpeggio('1 2 3 4 5 4 3 2', 'A2', 0.5, 3), bass: bass('1...5...') };
/**
 * The shaker fills the steps halfway between beats, and one extra stroke leads into the next bar.
 */
const striding = {
  ...walking,
  strings: pad('F#3'),
  drums: beat({ frame: '7..4..5.6...4.3.', shaker: '..3...3...3...34' }),
};

/**
 * The pace is a tempo here, where the battle loops give a length in samples: at 96 a beat lasts
 * 0.625 s, so the introduction takes 10 s. The bass has a room of -22, 10 dB under the usual send,
 * which keeps low notes from clouding the hall.
 */
export const crossingTheChasm = track({
  name: 'lobby-crossing-the-chasm',
  pace: { tempo: 96 },
  hall: 2.3,
  parts: {
    flute: { sound: 'flute', level: -20, pan: -0.15 },
    violins: { sound: 'violins', level: -20.5, pan: -0.3, room: -9 },
    horns: { sound: 'horns', level: -20.5, pan: 0.2, room: -9 },
    harp: { sound: 'harp', level: -24, pan: 0.35 },
    strings: { sound: 'strings', level: -26, room: -9 },
    bass: { sound: 'acousticBass', level: -25, room: -22 },
    drums: { sound: 'drums', level: -29, room: -15 },
    bells: { sound: 'glockenspiel', level: -31, pan: 0.4, room: -7 },
  },
  sections: [
    {
      chords: 'Dadd9 | G/D | Dadd9 | Asus4',
      energy: [0.6, 0.65],
      play: { ...walking, horns: call('C4'), strings: pad('F#3') },
    },
    {
      chords: HOME.chords,
      energy: [0.65, 0.7],
      play: { ...walking, flute: tune(HOME.tune), strings: secondHalf(pad('F#3')) },
    },
    {
      chords: HOME.chords,
      energy: [0.7, 0.8],
      play: { ...striding, violins: tune(HOME.tune), flute: secondHalf(under(tune(HOME.tune))) },
    },
    {
      chords: FAR_SIDE.chords,
      energy: [0.65, 0.85],
      play: { ...striding, horns: tune(FAR_SIDE.tune), bells: arpeggio('- - - 3 - 4 - -', 'D5') },
    },
    {
      chords: HOMECOMING.chords,
      energy: [0.9, 0.75],
      play: {
        ...striding,
        violins: tune(HOMECOMING.tune),
        flute: tune(HOMECOMING.tune),
        horns: under(tune(HOMECOMING.tune, -1)),
        bells: secondHalf(tune(HOMECOMING.tune)),
      },
    },
  ],
});
