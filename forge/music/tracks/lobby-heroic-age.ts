// A slow parade for horns, with a middle that steps out of the key and into the sun.
import { arpeggio, bass, beat, closingRoll, pad, secondHalf, tune, under } from '../figures';
import { track } from '../score';
import { strain } from './theme';

/**
 * Eight chord bars over eight tune bars, and each tune bar must add up to four beats. A note
 * without a number counts one, so "A4:2 F#4 D4" is 2 + 1 + 1. Bar 7 holds two chords: E4 and A4
 * fall on Am7, the F#4 that follows on D.
 */
const PARADE = strain(
  'G | C/G | G | D | Em | C | Am7 D | G',
  'G3:1.5 A3:.5 D4:2 | E4:1.5 D4:.5 C4 E4 | D4 G4 B4:1.5 A4:.5 | A4:2 F#4 D4',
  'E4:1.5 F#4:.5 G4 B4 | C5:1.5 B4:.5 G4:2 | E4 A4 F#4:1.5 A4:.5 | G4:3 -',
);
/**
 * The flat chords Eb and F pull away from the parade's G. The last two bars lead back: G4 hangs
 * over Dsus4, sinks to F#4 over D, and D wants the G that opens PARADE.
 */
const LEGEND = strain(
  'Eb | F | G | G | Eb | F | Dsus4 | D',
  'Bb4:2 G4 Bb4 | C5:2 A4 C5 | D5:3 B4 | G4:3 -',
  'Eb5:1.5 D5:.5 Bb4:2 | C5:1.5 Bb4:.5 A4 F4 | G4:2 A4:2 | F#4:2 A4:2',
);

/**
 * Spread into a section's play, these keys must match names in parts. The snare string has sixteen
 * steps, four to a beat, while the bass string has eight, two to a beat.
 */
const marching = {
  celli: arpeggio('1 - 1 2 3 - 2 -', 'G2'),
  basses: bass('1...1...'),
  kit: beat({ snare: '5...3.335...3...' }),
};
/**
 * Adds two voices and leaves the three marching ones as they are, so a change to marching is heard
 * here too.
 */
const inFullDress = { ...marching, strings: pad('G3'), timpani: bass('1-----5-', 'E2') };

/**
 * A later key in play replaces an earlier one whole. In the fourth section closingRoll therefore
 * takes the place of the marching snare, and works only because it stands after the spread. The
 * third section leaves marching out altogether, so the celli and kit rest while the oboe brings in
 * LEGEND.
 */
export const heroicAge = track({
  name: 'lobby-heroic-age',
  pace: { tempo: 104 },
  hall: 2.2,
  parts: {
    horns: { sound: 'horns', level: -19.5, pan: -0.15, room: -9 },
    trumpet: { sound: 'trumpet', level: -21, pan: 0.2, room: -8 },
    oboe: { sound: 'oboe', level: -21, pan: 0.1 },
    violins: { sound: 'violins', level: -21.5, pan: -0.35, room: -9 },
    strings: { sound: 'strings', level: -26.5, room: -9 },
    harp: { sound: 'harp', level: -24.5, pan: 0.35 },
    celli: { sound: 'celli', level: -25, pan: 0.3, room: -15 },
    basses: { sound: 'basses', level: -26, room: -20 },
    timpani: { sound: 'timpani', level: -28 },
    kit: { sound: 'orchestraKit', level: -31, pan: 0.1 },
  },
  sections: [
    { chords: PARADE.chords, energy: [0.65, 0.7], play: { ...marching, horns: tune(PARADE.tune) } },
    {
      chords: PARADE.chords,
      energy: [0.72, 0.8],
      play: { ...inFullDress, violins: tune(PARADE.tune, 1), horns: under(tune(PARADE.tune)) },
    },
    {
      chords: LEGEND.chords,
      energy: [0.6, 0.7],
      play: {
        oboe: tune(LEGEND.tune),
        harp: arpeggio('1 2 3 4 5 6 4 3', 'G2', 0.5, 3),
        strings: pad('G3'),
        basses: bass('1.......'),
      },
    },
    {
      chords: LEGEND.chords,
      energy: [0.72, 0.9],
      play: {
        ...inFullDress,
        trumpet: tune(LEGEND.tune),
        violins: tune(LEGEND.tune, 1),
        kit: closingRoll('snare'),
      },
    },
    {
      chords: PARADE.chords,
      energy: [0.92, 0.72],
      play: {
        ...inFullDress,
        horns: tune(PARADE.tune),
        violins: tune(PARADE.tune, 1),
        trumpet: secondHalf(tune(PARADE.tune)),
      },
    },
  ],
});
