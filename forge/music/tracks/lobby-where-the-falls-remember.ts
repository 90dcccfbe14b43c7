// A waltz in B minor. The harp is the water; the oboe remembers the call.
import { arpeggio, bass, pad, tune, under } from '../figures';
import { track } from '../score';
import { strain } from './theme';

/**
 * Three beats to a bar here: 1.5 + .5 + 1. Both lines open with the same bar and part in the
 * second, where G5 falls back the first time and B5 climbs higher the next.
 */
const MEMORY = strain(
  'Bm | G | D | A/C# | Bm | Em | F# | Bm',
  'B4:1.5 C#5:.5 F#5 | G5:2 D5 | F#5:1.5 E5:.5 D5 | E5:2 -',
  'B4:1.5 C#5:.5 F#5 | B5:1.5 A5:.5 G5 | F#5:1.5 E5:.5 C#5 | B4:2 -',
);
/**
 * The last two bars turn the tune homeward. A5 over Dmaj7 rises to A#5 over F#, the note just
 * below B, which prepares the Bm that opens MEMORY.
 */
const RAINBOW = strain(
  'G | A | F#m | Bm | Em7 | A | Dmaj7 | F#',
  'D5 G5 B5 | C#6:2 A5 | A5:1.5 F#5:.5 C#5 | D5:2 F#5',
  'G5 B5 D6 | C#6:1.5 B5:.5 A5 | F#5:2 A5 | A#5:2 -',
);

/**
 * Six harp steps of 0.5 fill the three beats, and the bass string has six places to match.
 */
const trickling = { harp: arpeggio('1 3 4 5 4 3', 'A2', 0.5, 3), basses: bass('1.....') };
/**
 * The second harp figure replaces the first, while the basses carry over. Twelve steps of 0.25
 * still make 3 beats, at twice the speed. Each group of four runs downwards and starts one step
 * below the last: 8, 7, 6.
 */
const falling = {
  ...trickling,
  harp: arpeggio('8 7 6 5 7 6 5 4 6 5 4 3', 'A2', 0.25, 4),
  strings: pad('F#3'),
};

/**
 * The bar of 3 has to agree with the tunes and with the length of the figures above. Since
 * trickling has no strings, the last section adds its own pad, where falling already brings one.
 * Its energy ends at 0.6, just where the first section begins.
 */
export const whereTheFallsRemember = track({
  name: 'lobby-where-the-falls-remember',
  pace: { tempo: 84 },
  bar: 3,
  hall: 2.8,
  parts: {
    oboe: { sound: 'oboe', level: -20.5, pan: -0.1, room: -9 },
    flute: { sound: 'flute', level: -21, pan: -0.25, room: -8 },
    celli: { sound: 'celli', level: -21, pan: 0.25, room: -10 },
    harp: { sound: 'harp', level: -23, pan: 0.3, room: -9 },
    strings: { sound: 'strings', level: -27, room: -8 },
    voices: { sound: 'oohs', level: -28, room: -5 },
    basses: { sound: 'basses', level: -27.5, room: -18 },
  },
  sections: [
    { chords: MEMORY.chords, energy: [0.6, 0.66], play: { ...trickling, oboe: tune(MEMORY.tune) } },
    {
      chords: MEMORY.chords,
      energy: [0.66, 0.72],
      play: { ...trickling, celli: tune(MEMORY.tune, -1), voices: pad('D4') },
    },
    { chords: RAINBOW.chords, energy: [0.68, 0.85], play: { ...falling, flute: tune(RAINBOW.tune) } },
    {
      chords: RAINBOW.chords,
      energy: [0.85, 0.8],
      play: {
        ...falling,
        celli: tune(RAINBOW.tune, -1),
        flute: under(tune(RAINBOW.tune)),
        voices: pad('D4'),
      },
    },
    {
      chords: MEMORY.chords,
      energy: [0.78, 0.6],
      play: {
        ...trickling,
        oboe: tune(MEMORY.tune),
        celli: under(tune(MEMORY.tune, -1)),
        strings: pad('F#3'),
      },
    },
  ],
});
