// A dark storm in C minor: the call sinks a half step, thunder rolls, and the rain is tremolo.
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
 * Builds a battle loop in C minor from two strains, a shared thunder pattern and three
 * accompaniment sets that grow by object spread. Six eight-bar sections draw on them: the main
 * strain twice, the second strain in a thin setting, a climb over bare chords, then both strains
 * at full strength. The Db chord a half step above the tonic gives the main strain its dark
 * colour.
 */
const HOLLOW = strain(
  'Cm | Cm | Db | Cm | Fm | Ab | Db | G',
  'C4:1.5 D4:.5 G4:2 | Eb4:1.5 D4:.5 C4:2 | Db4:1.5 F4:.5 Ab4:2 | G4:3 -',
  'Ab4:1.5 G4:.5 F4 C5 | Eb5:2 C5 Ab4 | F4 Ab4 Db5:2 | B4:2 G4 -',
);
/**
 * The B4 over Abm is that chord's minor third, spelled B instead of Cb. The closing G leads back
 * to C minor.
 */
const EYE = strain(
  'Abm | Eb | Fm | Cm | Abm | Eb | Ddim | G',
  'Eb5:2 B4:2 | Bb4:3 G4 | Ab4:2 C5:2 | G4:3 -',
  'Ab4 B4 Eb5:2 | G5:2 Eb5:2 | F5:2 Ab4 D5 | D5:2 B4 -',
);

/**
 * War strokes fall on steps 1, 3, 11 and 13; the tom answers in the gaps, on 7, 8 and 15.
 */
const thunder = together(
  opening('boom'),
  beat({ war: '9.6.......8.6...|9.6.......8.6.56', tom: '......55......4.' }),
);
const gathering = {
  celli: arpeggio('1121 1131 1121 1321', 'C2', 0.25),
  basses: bass('11---11-'),
  drums: thunder,
  rain: pad('G3'),
  hands: beat({ rim: '..5..5..5..5.5..' }),
};
/**
 * Brass and low taiko double the war drum's four main strokes, so a change to that rhythm belongs
 * in all three.
 */
const breaking = {
  ...gathering,
  taiko: beat({ low: '8.6.......8.6...', high: '....7..4....7.44' }),
  brass: stabs('X.x.......X.x...', 'C3'),
  violas: arpeggio('6543 5432', 'G3', 0.25),
  kit: opening('crash'),
};
/**
 * The timpani keep the basses' rhythm and swap only the last 1 for a 5.
 */
const raging = { ...breaking, choir: pad('C4'), timpani: bass('11---15-', 'D2') };

/**
 * The wail is a second part on the choir sound, which lets it sing the tune while the choir part
 * holds its pad. The fourth section climbs by minor thirds, Cm, Ebm, F#m, before Ab and G turn it
 * home.
 */
export const hollowstorm = track({
  name: 'battle-hollowstorm',
  pace: { samples: BATTLE_LOOPS.hollowstorm },
  hall: 2.6,
  parts: {
    ...BATTLE_ORCHESTRA,
    rain: { sound: 'tremolo', level: -27, pan: -0.2, room: -8 },
    wail: { sound: 'choir', level: -20.5, room: -6 },
  },
  sections: [
    { chords: HOLLOW.chords, energy: [0.7, 0.78], play: { ...gathering, horns: tune(HOLLOW.tune) } },
    {
      chords: HOLLOW.chords,
      energy: [0.8, 0.88],
      play: { ...breaking, violins: tune(HOLLOW.tune, 1), horns: under(tune(HOLLOW.tune)) },
    },
    {
      chords: EYE.chords,
      energy: [0.62, 0.72],
      play: {
        wail: tune(EYE.tune),
        rain: pad('G3'),
        basses: bass('1.......'),
        drums: beat({ war: '7.5.............' }),
        hands: gathering.hands,
      },
    },
    {
      chords: 'Cm | Cm | Ebm | Ebm | F#m | F#m | Ab | G',
      energy: [0.72, 0.98],
      play: { ...breaking, horns: call('C4'), kit: closingRoll('snare') },
    },
    {
      chords: HOLLOW.chords,
      energy: [1, 1],
      play: { ...raging, horns: tune(HOLLOW.tune), violins: tune(HOLLOW.tune, 1) },
    },
    {
      chords: EYE.chords,
      energy: [1, 0.78],
      play: { ...raging, wail: tune(EYE.tune), violins: tune(EYE.tune, 1) },
    },
  ],
});
