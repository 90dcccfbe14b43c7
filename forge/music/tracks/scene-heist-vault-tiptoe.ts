// On tiptoe: plucked strings, a sly clarinet, and a muted trumpet that nearly gives it all away.
import { bass, beat, call, pad, secondHalf, stabs, tune } from '../figures';
import { track } from '../score';
import { strain } from './theme';

/**
 * Four lines of two bars join into the same eight bars as the chords. A dash takes time like a
 * note: "E4:.5 -:.5" fills one beat and gives the tiptoe its gaps. The final bar is .5 + .5 + .5 +
 * 2.5, still four beats.
 */
const TIPTOE = strain(
  'Em | Em | Am | B7 | Em | C7 | B7 | Em',
  'E4:.5 -:.5 F#4:.5 -:.5 B4:.5 -:.5 Bb4:.5 A4:.5 | G4:.5 -:.5 E4:.5 -:.5 B3 -',
  'A4:.5 -:.5 B4:.5 -:.5 E5:.5 -:.5 C5:.5 A4:.5 | B4:.5 A4:.5 F#4:.5 D#4:.5 B3 -',
  'E4:.5 -:.5 G4:.5 -:.5 B4:.5 -:.5 E5 | E5:.5 C5:.5 Bb4:.5 -:.5 G4 -',
  'F#4:.5 A4:.5 B4:.5 -:.5 D#5:.5 -:.5 F#5 | E5:.5 -:.5 E4:.5 -:2.5',
);
/**
 * The last two bars walk through F#7 and B7 towards Em, and the tune spells the first of them as
 * A#4 C#5 E5 F#5.
 */
const GETAWAY = strain(
  'Am | Em | F | Em | Am | Em | F#7 | B7',
  'C5:1.5 B4:.5 A4 E4 | G4:1.5 F#4:.5 E4:2 | F4:.5 A4:.5 C5:.5 F5:.5 E5 C5 | B4:3 -',
  'A4:.5 C5:.5 E5 A5:1.5 G5:.5 | G5 E5 B4:2 | A#4 C#5 E5 F#5 | D#5:2 B4 -',
);

/**
 * Plucks and rim share places 4 and 12 of sixteen, so they strike together on beats 2 and 4.
 */
const sneaking = {
  bass: bass('1-5-8-5-'),
  plucks: stabs('....x.......x...', 'G3'),
  drums: beat({ rim: '....6.......6...', shaker: '5.3.5.3.5.3.5.3.' }),
};
/**
 * The stabs move to places 2, 6, 10 and 14, halfway between the beats. As drums is a single key,
 * the new beat replaces the old one entirely, which is why rim and shaker are written out again
 * beside the frame drum.
 */
const hurrying = {
  ...sneaking,
  bass: bass('1-558-51'),
  plucks: stabs('..x...x...x...x.', 'G3'),
  drums: beat({ frame: '7.4...5.7.4.5.5.', rim: '....7.......7...', shaker: '6.4.6.4.6.4.6.4.' }),
};

/**
 * Both the getaway and the fourth section end on B7, which pulls to the Em of whatever follows:
 * first the creeping Em and F chords, then TIPTOE itself. The closing section keeps the hurrying
 * figures under the first tune and starts at 0.92, the energy that the getaway had reached.
 */
export const heistVaultTiptoe = track({
  name: 'scene-heist-vault-tiptoe',
  pace: { tempo: 124 },
  swings: true,
  hall: 1.2,
  parts: {
    clarinet: { sound: 'clarinet', level: -20, pan: -0.15 },
    bassoon: { sound: 'bassoon', level: -21.5, pan: 0.2 },
    trumpet: { sound: 'mutedTrumpet', level: -21.5, pan: 0.15 },
    vibes: { sound: 'vibraphone', level: -23, pan: 0.3, room: -8 },
    nerves: { sound: 'tremolo', level: -29, room: -9 },
    plucks: { sound: 'pizzicato', level: -26, pan: -0.3 },
    bass: { sound: 'acousticBass', level: -22.5, room: -24 },
    drums: { sound: 'drums', level: -27, room: -16 },
  },
  sections: [
    { chords: TIPTOE.chords, energy: [0.68, 0.72], play: { ...sneaking, clarinet: tune(TIPTOE.tune) } },
    {
      chords: TIPTOE.chords,
      energy: [0.72, 0.8],
      play: { ...sneaking, bassoon: tune(TIPTOE.tune, -1), vibes: secondHalf(tune(TIPTOE.tune)) },
    },
    {
      chords: GETAWAY.chords,
      energy: [0.8, 0.92],
      play: { ...hurrying, trumpet: tune(GETAWAY.tune), nerves: pad('G3') },
    },
    {
      chords: 'Em | F | Em | F | Gm | Ab | Am | B7',
      energy: [0.62, 0.85],
      play: { ...sneaking, vibes: call('E4'), nerves: pad('B3') },
    },
    {
      chords: TIPTOE.chords,
      energy: [0.92, 0.75],
      play: {
        ...hurrying,
        clarinet: tune(TIPTOE.tune),
        bassoon: tune(TIPTOE.tune, -1),
        trumpet: secondHalf(tune(TIPTOE.tune)),
      },
    },
  ],
});
