// The sounds of a fight.
import { keysOf } from '../../src/game/core/records';
import type { ElementId } from '../../src/game/rules/creatures';
import { type Layer, wide } from '../audio/mixing';
import { hz } from '../audio/signal';
import { bubbles } from '../audio/sources';
import {
  bend,
  charge,
  chimes,
  crunch,
  drum,
  gather,
  heardIn,
  horns,
  knock,
  type Recipes,
  scatter,
  snap,
  thump,
  whoosh,
} from './parts';

/** A shot says how it flies; the cast played with it says what it is made of. */
const SHOTS: Recipes = {
  // The sound maker looks up each key as `RECIPES[key]` and calls what it finds. A Recipes table
  // takes any string, so a misspelt key fails only when the bank is made. The recipes in this file
  // take no argument and so pass over the variant number they are called with.
  shot_streak: () =>
    heardIn(
      'close',
      whoosh(3600, 900, 0.02, 0.16),
      bend(1100, 380, 0.09, { level: -7 }),
      thump(300, 150, 0.06, { level: -8 }),
    ),
  // The empty options only hold the place in front of the fifth argument, 1.1.
  shot_pulse: () =>
    heardIn(
      'close',
      bend(330, 620, 0.13, {}, 1.1),
      whoosh(700, 1500, 0.03, 0.17, { level: -4 }),
      thump(200, 110, 0.09, { level: -6 }),
    ),
  // Two sweeps trade sides. The first climbs from 900 to 2200, the second starts 0.07 later and
  // falls from 2200 to 1000 with the opposite pan. Turn one pan and the other must turn too.
  shot_orbit: () =>
    heardIn(
      'close',
      whoosh(900, 2200, 0.04, 0.13, { pan: -0.3 }),
      whoosh(2200, 1000, 0.03, 0.13, { at: 0.07, level: -3, pan: 0.3 }),
      bend(hz('E5'), hz('D5'), 0.16, { level: -9 }),
    ),
  // `chimes` gives a list of layers and has to be spread; the parts beside it give one layer each.
  shot_spokes: () =>
    heardIn(
      'close',
      ...chimes('wood', 'A5 E5 D6', 0.022, { ring: 0.5, level: -3 }),
      whoosh(4200, 1500, 0.015, 0.14),
    ),
  shot_static: () => heardIn('close', thump(260, 120, 0.11), whoosh(1300, 420, 0.02, 0.16, { level: -1 })),
};

/**
 * These are bare layers without a place, since `elementSounds` puts them in 'close'. The Record
 * type demands an entry for each element, and the keys of this table decide which cast and hit
 * recipes exist.
 */
const CASTS: Record<ElementId, () => Layer[]> = {
  fire: () => [whoosh(380, 1900, 0.07, 0.3), gather('fire', 0.08, 0.34, { level: -2 })],
  water: () => [gather('water', 0.07, 0.32), bend(260, 720, 0.12, { level: -5, at: 0.02 }, 0)],
  nature: () => [
    gather('nature', 0.06, 0.3),
    knock('wood', 'D5', { at: 0.05, level: -4 }),
    bend(hz('A3'), hz('D4'), 0.14, { level: -11 }),
  ],
  // The snap waits until 0.065, just past the 0.06 given to `gather`, while the tone climbs two
  // octaves, from about 294 to 1175 Hz.
  storm: () => [
    gather('storm', 0.06, 0.26),
    bend(hz('D4'), hz('D6'), 0.1, { level: -8 }, 2),
    snap(3800, { at: 0.065, level: -5 }),
  ],
  earth: () => [gather('earth', 0.06, 0.32), crunch(620, 0.16, { at: 0.03, level: -4 })],
  shadow: () => [gather('shadow', 0.13, 0.36), whoosh(2400, 420, 0.12, 0.3, { level: -6 })],
  ice: () => [
    gather('ice', 0.05, 0.3),
    knock('glass', 'D6', { ring: 0.25, at: 0.04, level: -4 }),
    whoosh(1500, 5200, 0.06, 0.2, { level: -6 }),
  ],
};

/**
 * Only the blow itself belongs here. `elementSounds` puts it in the 'field' and adds a scatter of
 * the same element, so a scatter written here would sound twice.
 */
const HITS: Record<ElementId, () => Layer[]> = {
  fire: () => [snap(2600, { level: -7 }), thump(230, 68, 0.18), crunch(2100, 0.3, { level: -2 })],
  water: () => [
    snap(1500, { level: -4 }),
    thump(260, 95, 0.12, { level: -2 }),
    bend(240, 760, 0.14, { at: 0.028, level: -4 }, 0),
  ],
  nature: () => [
    knock('wood', 390, { hard: 0.8 }),
    thump(240, 110, 0.12, { level: -3 }),
    knock('wood', 830, { at: 0.035, level: -6 }),
  ],
  storm: () => [
    snap(4200, { level: -2 }),
    thump(340, 100, 0.1, { level: -3 }),
    bend(1900, 240, 0.1, { level: -6 }, 3),
  ],
  earth: () => [
    knock('stone', 290, { hard: 0.9, ring: 1.3 }),
    thump(150, 55, 0.22, { level: -2 }),
    crunch(900, 0.14, { level: -2 }),
  ],
  shadow: () => [
    thump(200, 60, 0.2, { level: -2 }),
    bend(620, 140, 0.22, { level: -3 }, 2),
    whoosh(1800, 420, 0.01, 0.24, { level: -2 }),
  ],
  ice: () => [
    snap(5200, { level: -5 }),
    thump(300, 130, 0.09, { level: -3 }),
    knock('glass', 'E6', { hard: 0.9, ring: 0.2, level: -2 }),
  ],
};

const BLOWS: Recipes = {
  hit_crit: () =>
    heardIn(
      'field',
      snap(4200, { level: -3 }),
      knock('metal', 'A5', { hard: 0.8, ring: 0.25 }),
      bend(hz('D6'), hz('D7'), 0.08, { level: -10 }),
    ),
  hit_resist: () =>
    heardIn(
      'close',
      knock('wood', 310, { hard: 0.45 }),
      thump(190, 130, 0.07, { level: -5 }),
      crunch(800, 0.06, { level: -5 }),
    ),
  heavy_hit: () =>
    heardIn(
      'field',
      thump(170, 44, 0.34, { level: -3 }),
      crunch(1000, 0.2),
      drum(98, { level: -5 }),
      knock('stone', 260, { hard: 0.8, level: -4 }),
    ),
  shield_block: () =>
    heardIn(
      'field',
      thump(300, 130, 0.1, { level: -3 }),
      knock('metal', 'D4', { ring: 0.35 }),
      knock('glass', 'A5', { ring: 0.4, level: -9 }),
    ),
  // The glass notes fall an octave, from A6 to A5. With 0.045 between them, the fourth enters
  // 0.135 after the first.
  shield_break: () =>
    heardIn(
      'hall',
      snap(3600),
      crunch(2600, 0.16, { level: -3 }),
      ...chimes('glass', 'A6 E6 D6 A5', 0.045, { level: -5 }),
      scatter('ice', 0.7, { level: -3 }),
    ),
  crate: () =>
    heardIn(
      'field',
      crunch(1700, 0.12),
      thump(240, 110, 0.1, { level: -4 }),
      ...chimes('wood', 'E4 A4 G4 D5 G5', 0.042, { hard: 0.8, ring: 0.7, level: -3 }),
    ),
  rubble: () =>
    heardIn(
      'field',
      crunch(800, 0.25, { level: -2 }),
      thump(140, 55, 0.25, { level: -6 }),
      scatter('earth', 0.8),
    ),
  // One sweep out and one back: 450 to 2400, then 2200 to 450. The second starts at 0.09, near the
  // 0.1 of the first, so that they join into one movement.
  dash: () =>
    heardIn(
      'close',
      whoosh(450, 2400, 0.1, 0.22),
      whoosh(2200, 450, 0.02, 0.28, { at: 0.09, level: -3 }),
      bend(90, 160, 0.18, { level: -13 }),
    ),
};

const POWERS: Recipes = {
  // Thump and bars share the start 0.13, a touch before the 0.14 in the whoosh, so the sweep runs
  // straight into the blow. Move these numbers together.
  special: () =>
    heardIn(
      'hall',
      whoosh(500, 3600, 0.14, 0.26, { level: -2 }),
      thump(260, 90, 0.2, { at: 0.13, level: -2 }),
      ...chimes('bar', 'A5 D6', 0.06, { at: 0.13, level: -2 }),
    ),
  // All three parts are built on the same 0.55, and the last two also share 0.64. Change them in
  // step, or the parts no longer swell as one.
  super_charge: () =>
    heardIn(
      'hall',
      charge('D3', 'A4', 0.55),
      whoosh(300, 5200, 0.55, 0.64, { level: -4 }),
      gather('storm', 0.55, 0.64, { level: -14 }),
    ),
  // The horns hold only D and A, fifths and fourths without a third, so the chord is neither major
  // nor minor.
  super: () =>
    heardIn(
      'hall',
      snap(2800, { level: -5 }),
      whoosh(5200, 500, 0.03, 0.6, { level: -1 }),
      horns('D3 A3 D4 A4', 0.35),
      thump(220, 70, 0.25, { level: -4 }),
    ),
  /** The game's largest blow: a crack, a floor that drops away, rubble. All weight and no tune. */
  super_impact: () =>
    heardIn(
      'valley',
      snap(2400, { level: -3 }),
      thump(190, 36, 0.8, { level: -2 }),
      crunch(1400, 0.45),
      crunch(700, 0.35, { at: 0.09, level: -3 }),
      scatter('earth', 1, { at: 0.06, level: -6 }),
    ),
  /** A rival is beaten: a bright pop and its spirit flying up. All tune and little weight. */
  ko: () =>
    heardIn(
      'hall',
      snap(2000, { level: -3 }),
      thump(320, 110, 0.14, { level: -2 }),
      knock('metal', 'D5', { ring: 0.5, level: -2 }),
      bend(hz('D5'), hz('D7'), 0.3, { at: 0.05, level: -9 }),
      ...chimes('bell', 'A5 D6 A6', 0.08, { at: 0.1, ring: 0.3, level: -6 }),
    ),
  // The tone falls two octaves, from 440 to 110 Hz, over 0.9. The bells step down above it: the
  // fourth comes at 0.12 + 3 × 0.17 = 0.63, while the fall still lasts.
  my_death: () =>
    heardIn(
      'valley',
      thump(150, 34, 0.7, { level: -3 }),
      crunch(800, 0.3, { level: -3 }),
      bend(hz('A4'), hz('A2'), 0.9, { level: -3 }, 1.5),
      ...chimes('bell', 'A4 G4 E4 D4', 0.17, { at: 0.12, level: -3 }),
    ),
  // The thump lands with the last bar: 0.08 + 3 × 0.08 = 0.32. If the notes or their spacing
  // change, its `at` has to follow.
  respawn: () =>
    heardIn(
      'hall',
      whoosh(400, 4200, 0.3, 0.5, { level: -4 }),
      ...chimes('bar', 'D5 E5 A5 D6', 0.08, { at: 0.08 }),
      thump(200, 110, 0.12, { at: 0.32, level: -7 }),
    ),
};

/** What happens to the player's own fighter. */
const STATUSES: Recipes = {
  heal: () =>
    heardIn(
      'hall',
      ...chimes('bell', 'G5 A5 D6 G6', 0.07, { hard: 0.2, ring: 0.3 }),
      whoosh(1200, 5200, 0.2, 0.5, { level: -12 }),
    ),
  shield_up: () =>
    heardIn(
      'hall',
      whoosh(500, 2600, 0.14, 0.22, { level: -5 }),
      knock('glass', 'D5', { at: 0.13, ring: 0.6 }),
      knock('glass', 'A5', { at: 0.14, ring: 0.6, level: -3 }),
    ),
  // The glass A6 and the drum join the third bell, which comes at 2 × 0.085 = 0.17. The glass
  // doubles that bell's A5 an octave higher.
  super_ready: () =>
    heardIn(
      'hall',
      ...chimes('bell', 'D5 E5 A5', 0.085, { hard: 0.6 }),
      knock('glass', 'A6', { at: 0.17, level: -9, ring: 0.7 }),
      drum(147, { at: 0.17, level: -10 }),
    ),
  // Two beats, the second softer and at 0.17. Each thump has a wooden knock with the same start,
  // so move them in pairs. The knocks lie above the thumps, whose low range small speakers mostly
  // lose; the maker faults a sound that loses over 12 dB on a phone.
  lowhp_beat: () =>
    heardIn(
      'close',
      thump(130, 62, 0.14),
      knock('wood', 420, { hard: 0.1, level: -9 }),
      thump(150, 70, 0.12, { at: 0.17, level: -4 }),
      knock('wood', 470, { hard: 0.1, at: 0.17, level: -12 }),
    ),
  status_burn: () => heardIn('close', scatter('fire', 0.55), whoosh(6200, 3400, 0.03, 0.45, { level: -5 })),
  // `bubbles` is a raw source and no layer, so it is widened and wrapped by hand. Its closing 4 is
  // the seed. The tone below falls by a tritone, from Eb4 to A3.
  status_poison: () =>
    heardIn(
      'close',
      { of: wide(bubbles(0.5, 11, 240, 760, 4)) },
      bend(hz('Eb4'), hz('A3'), 0.35, { level: -12 }, 2),
    ),
  // Snap and glass strike together at 0.23, right after the 0.22 given to `gather`: the ice closes
  // first and then cracks.
  status_freeze: () =>
    heardIn(
      'field',
      gather('ice', 0.22, 0.4, { level: -2 }),
      snap(4600, { at: 0.23, level: -3 }),
      knock('glass', 'A5', { at: 0.23, hard: 0.9, ring: 0.4 }),
    ),
  status_wet: () => heardIn('close', whoosh(2800, 900, 0.015, 0.25, { level: -2 }), scatter('water', 0.5)),
  status_slow: () =>
    heardIn('field', bend(hz('A4'), hz('D3'), 0.55, {}, 1.6), whoosh(1400, 300, 0.05, 0.55, { level: -6 })),
  status_blind: () => heardIn('field', whoosh(5200, 260, 0.04, 0.4), scatter('shadow', 0.45, { level: -3 })),
  status_dizzy: () =>
    heardIn(
      'field',
      ...chimes('bar', 'A6 E6 G6 D6 A6 E6', 0.075, { ring: 0.18 }),
      knock('wood', 'D4', { level: -1 }),
    ),
  // Each note bends up to 1.4 times its pitch, and each starts 0.07 later and 2 lower in level
  // than the one before. Step 0 goes from about 294 to 411 Hz at once; step 3 goes from 880 to
  // 1232 Hz at 0.21 with level -6.
  status_shrink: () =>
    heardIn(
      'close',
      ...['D4', 'A4', 'D5', 'A5'].map((note, step) =>
        bend(hz(note), hz(note) * 1.4, 0.08, { at: step * 0.07, level: -step * 2 }, 1),
      ),
    ),
};

/**
 * On equal keys the later table wins, so an entry in BLOWS would replace an element's `hit_`
 * recipe of the same name. This line has to stay below the five tables, because it reads them as
 * the module loads.
 */
export const COMBAT: Recipes = { ...SHOTS, ...elementSounds(), ...BLOWS, ...POWERS, ...STATUSES };

function elementSounds(): Recipes {
  const recipes: Recipes = {};
  for (const element of keysOf(CASTS)) {
    // The layers are built inside the recipe, so loading the module makes no sound. For `fire` the
    // loop adds `cast_fire` and `hit_fire`.
    recipes[`cast_${element}`] = () => heardIn('close', ...CASTS[element]());
    // The scatter starts 0.015 late and at level -6, which leaves the very front of the blow to
    // the layers from HITS.
    recipes[`hit_${element}`] = () =>
      heardIn('field', ...HITS[element](), scatter(element, 0.38, { at: 0.015, level: -6 }));
  }
  return recipes;
}
