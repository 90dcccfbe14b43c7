// Evening in the village: a guitar, a clarinet, and small lights coming on one by one.
import { arpeggio, bass, beat, call, pad, secondHalf, stabs, tune, under } from '../figures';
import { track } from '../score';
import { strain } from './theme';

/**
 * Bar 7 changes chord halfway, and the tune follows: D4 F4 belong to Bb, E4 G4 to C. Reorder one
 * and the other must move with it.
 */
const DUSK = strain(
  'F | Am | Bb | C | Dm | Gm7 | Bb C | F',
  'F4:.5 G4:.5 C5 A4 F4 | E4:1.5 A4:.5 C4:2 | D4:.5 F4:.5 Bb4 A4:.5 G4:.5 F4 | G4:2 E4 -',
  'F4:.5 A4:.5 D5 C5 A4 | Bb4:1.5 G4:.5 D4:2 | D4 F4 E4 G4 | F4:3 -',
);
/**
 * The tune spells the borrowed chords. C#5 E5 A5 G5 are the four notes of A7, and in bar 7 F5 A5
 * fit Dm before B5 G5 turn to G. A Bb there would fight the major chord.
 */
const LIGHTS = strain(
  'Bb | F/A | Gm7 | F | Bb | A7 | Dm G | C',
  'D5:1.5 F5:.5 Bb5:2 | A5 G5:.5 F5:.5 C5:2 | Bb4 D5 F5 G5 | A5:3 -',
  'Bb5:1.5 A5:.5 F5 D5 | C#5 E5 A5 G5 | F5 A5 B5 G5 | C6:2 G5 -',
);

/**
 * Eight guitar steps of 0.5 make 4 beats, one full bar. The bass string also has eight places, so
 * both figures turn over together.
 */
const strolling = { guitar: arpeggio('1 3 2 4 1 3 2 4', 'A2', 0.5, 2), bass: bass('1..5--1-') };
/**
 * Keeps the guitar and bass of strolling and lays two parts on top. The stabs sit at places 4 and
 * 12 of sixteen, counting from 0, which are beats 2 and 4.
 */
const dancing = {
  ...strolling,
  plucks: stabs('....x.......x...', 'A3'),
  drums: beat({ frame: '6.....4.5.......', shaker: '4.2.4.2.4.2.4.23' }),
};

/**
 * The fourth section has no strain of its own: it writes its chords in place and gives the lights
 * a call instead of a tune. Its closing Csus4 C leans towards F, the first chord of DUSK, so that
 * section is best kept just before the return. Energy rises to 0.84 and then settles to 0.68.
 */
export const whenTheLanternsWake = track({
  name: 'lobby-when-the-lanterns-wake',
  pace: { tempo: 104 },
  hall: 1.6,
  parts: {
    clarinet: { sound: 'clarinet', level: -20, pan: -0.15 },
    ocarina: { sound: 'ocarina', level: -21.5, pan: 0.15, room: -9 },
    lights: { sound: 'celesta', level: -23.5, pan: 0.3, room: -7 },
    guitar: { sound: 'guitar', level: -23.5, pan: 0.25, room: -15 },
    plucks: { sound: 'pizzicato', level: -28, pan: -0.35 },
    strings: { sound: 'strings', level: -28, room: -9 },
    bass: { sound: 'acousticBass', level: -25, room: -24 },
    drums: { sound: 'drums', level: -30, room: -16 },
  },
  sections: [
    { chords: DUSK.chords, energy: [0.62, 0.68], play: { ...strolling, clarinet: tune(DUSK.tune) } },
    {
      chords: DUSK.chords,
      energy: [0.7, 0.76],
      play: { ...dancing, lights: tune(DUSK.tune, 1), clarinet: secondHalf(under(tune(DUSK.tune))) },
    },
    {
      chords: LIGHTS.chords,
      energy: [0.72, 0.84],
      play: { ...dancing, ocarina: tune(LIGHTS.tune), strings: pad('F3') },
    },
    {
      chords: 'Dm | Bb | F | C | Gm | Dm | Bb | Csus4 C',
      energy: [0.6, 0.72],
      play: { ...strolling, lights: call('F5'), strings: pad('F3') },
    },
    {
      chords: DUSK.chords,
      energy: [0.84, 0.68],
      play: { ...dancing, ocarina: tune(DUSK.tune, 1), clarinet: under(tune(DUSK.tune)), strings: pad('F3') },
    },
  ],
});
