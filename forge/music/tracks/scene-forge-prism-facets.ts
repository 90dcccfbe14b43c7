// Light through a crystal: the call in Lydian, slow, among bells that never quite stop.
import { arpeggio, bass, pad, tune, under } from '../figures';
import { track } from '../score';
import { strain } from './theme';

/**
 * E/D puts a G# over D, the raised fourth that gives the Lydian colour, and the tune lands on it
 * in bar 2. By bar 7 the chord is Gmaj7 and the tune has G natural, so the two must not be
 * swapped.
 */
const FACETS = strain(
  'Dmaj7 | E/D | Dmaj7 | E/D | F#m7 | Bm7 | Gmaj7 | Asus4',
  'D5:1.5 E5:.5 A5:2 | G#5:2 B5:2 | C#6:1.5 A5:.5 F#5:2 | E5:3 -',
  'F#5 A5 C#6 E6 | D6:2 A5:2 | B5 F#5 G5 B5 | A5:3 -',
);
/**
 * F natural goes with Bbmaj7, F# with Dadd9. The strain closes on Asus4 as FACETS does, ready for
 * a return to D.
 */
const SPECTRUM = strain(
  'Bbmaj7 | C | Dadd9 | Dadd9 | Bbmaj7 | C | Em7 | Asus4',
  'F5:2 A5:2 | G5:1.5 E5:.5 C6:2 | A5:2 F#5 E5 | D5:3 -',
  'D6:2 A5 F5 | E6:2 C6 G5 | B5:2 G5 D6 | E6:3 -',
);

/**
 * Eight harp steps of 0.5 fill a bar of four beats.
 */
const glinting = {
  harp: arpeggio('1 4 6 3 5 7 4 6', 'D3', 0.5, 4),
  strings: pad('F#3'),
  basses: bass('1.......'),
};
/**
 * The glints take sixteen steps of 0.25, also 4 beats, and the dashes count as steps. Removing one
 * would shorten the figure and let it drift against the harp.
 */
const dazzling = { ...glinting, glints: arpeggio('1-3-2-4- --5-3---', 'A5', 0.25, 4), voices: pad('D4') };

/**
 * No bar is given, and the tunes count four beats. Energy climbs to 0.85 in the middle and comes
 * down to 0.62, the level at which the track starts.
 */
export const forgePrismFacets = track({
  name: 'scene-forge-prism-facets',
  pace: { tempo: 80 },
  hall: 3.4,
  parts: {
    vibes: { sound: 'vibraphone', level: -20, pan: -0.15, room: -7 },
    flute: { sound: 'flute', level: -21, pan: 0.1, room: -6 },
    glints: { sound: 'celesta', level: -27, pan: 0.4, room: -4 },
    harp: { sound: 'harp', level: -24.5, pan: -0.35, room: -8 },
    strings: { sound: 'strings', level: -27, room: -7 },
    voices: { sound: 'oohs', level: -28, room: -4 },
    basses: { sound: 'basses', level: -28, room: -18 },
  },
  sections: [
    { chords: FACETS.chords, energy: [0.62, 0.7], play: { ...glinting, vibes: tune(FACETS.tune) } },
    { chords: SPECTRUM.chords, energy: [0.7, 0.85], play: { ...dazzling, flute: tune(SPECTRUM.tune) } },
    {
      chords: FACETS.chords,
      energy: [0.82, 0.62],
      play: { ...dazzling, flute: tune(FACETS.tune), vibes: under(tune(FACETS.tune)) },
    },
  ],
});
