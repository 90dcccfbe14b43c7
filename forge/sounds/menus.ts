// The sounds around a fight: small and warm in the menus, brass and drums at its start and end.
import { both, type Stereo, samplesIn } from '../audio/signal';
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

/**
 * Pitches in hertz for the `intro_card` variants 0 to 2. `knock` uses a number as it is and looks
 * up only note names, so a further variant needs its pitch here first.
 */
const CARD_PITCHES = [330, 370, 294];
/**
 * Whole lengths by `intro_swell` variant, tail included: the swells peak at 1.9, 2.9 and 4.1
 * seconds.
 */
const SWELL_SECONDS = [2.4, 3.4, 4.6];
/** How long the hall rings after a swell; the swell peaks that much before its file ends. */
const SWELL_TAIL_SECONDS = 0.5;
/**
 * Rising notes for the `intro_twinkle` variants 0 to 10, so a higher variant sounds higher.
 */
const TWINKLE_SCALE = 'D5 E5 G5 A5 B5 D6 E6 G6 A6 B6 D7'.split(' ');

const TAPS: Recipes = {
  /** A fingertip on a polished pebble. */
  ui_tap: () =>
    heardIn(
      'close',
      knock('wood', 'A5', { hard: 0.35, ring: 0.6 }),
      bend(420, 210, 0.05, { level: -1 }, 0),
      snap(3200, { level: -18 }),
    ),
  // The second knock drops a tritone, from A4 to Eb4. The thump shares its `at` of 0.1, which puts
  // the weight on the lower note.
  ui_deny: () =>
    heardIn(
      'close',
      knock('wood', 'A4', { hard: 0.5 }),
      knock('wood', 'Eb4', { at: 0.1, hard: 0.5, ring: 1.2 }),
      thump(170, 110, 0.1, { at: 0.1, level: -9 }),
    ),
  // A `ring` of 0.5 halves the 0.2 seconds that `knock` gives wood, so ticks stay distinct when
  // they follow quickly.
  wheel_tick: () =>
    heardIn(
      'close',
      knock('wood', 'E6', { hard: 0.6, ring: 0.5 }),
      knock('wood', 'A4', { ring: 0.5, level: -5 }),
    ),
  // `chimes` counts its gaps from `at`: the bars sound at 0 and 0.075, the faint glass at 0.1,
  // 0.135 and 0.17.
  pickup: () =>
    heardIn(
      'field',
      ...chimes('bar', 'A5 D6', 0.075),
      ...chimes('glass', 'E7 A7 D8', 0.035, { at: 0.1, ring: 0.2, level: -20 }),
      bend(300, 150, 0.07, { level: -10 }),
    ),
  // The thump slides upward here, from 220 to 330, to go along with the rising glass.
  shard: () =>
    heardIn(
      'field',
      ...chimes('glass', 'D6 A6 D7', 0.05, { hard: 0.6, ring: 0.35 }),
      thump(220, 330, 0.1, { level: -7 }),
    ),
  // The last argument of `horns` caps its filter: 350 + 1500 keeps it under 1850 Hz, where the
  // default would allow 3150, so the brass stays behind the bells.
  ability_unlock: () =>
    heardIn(
      'hall',
      knock('wood', 'D4', { level: -3 }),
      ...chimes('bell', 'D5 A5 D6 E6 A6', 0.07, { at: 0.05 }),
      horns('D4 A4', 0.4, { at: 0.2, level: -8 }, 1500),
    ),
  /** A log drum, dry and certain. */
  countdown_tick: () =>
    heardIn(
      'field',
      knock('wood', 'D5', { ring: 1.5 }),
      knock('bar', 'D4', { hard: 0.2, ring: 0.3, level: -5 }),
      drum(73, { level: -7 }),
    ),
};

const STINGERS: Recipes = {
  fight_start: () =>
    heardIn(
      'valley',
      drum(73),
      crunch(1500, 0.25, { level: -4 }),
      knock('metal', 'D4', { hard: 0.8, level: -3 }),
      whoosh(7200, 3600, 0.01, 1, { level: -10 }),
    ),
  // `horns` sounds 0.2 seconds beyond its length. The first chord therefore lasts 0.28 seconds and
  // still has about a third of its breath when the second enters at 0.14, which joins the two
  // without a hole.
  callout: () =>
    heardIn('hall', drum(110, { level: -3 }), horns('A3 E4', 0.08), horns('D4 A4 D5', 0.32, { at: 0.14 })),
  /** The theme's call, and its answer on the major chord. */
  win_sting: () =>
    heardIn(
      'valley',
      horns('D4 A3', 0.28, { level: -3 }),
      horns('E4 A3', 0.08, { at: 0.33, level: -3 }),
      horns('A4 E4 C#4', 0.36, { at: 0.46, level: -2 }),
      horns('D5 A4 F#4 D4 D3', 1, { at: 0.92 }),
      drum(110, { at: 0.46, level: -7 }),
      drum(73, { at: 0.92, level: -3 }),
      ...chimes('bell', 'D6 F#6 A6 D7', 0.08, { at: 0.95, level: -11 }),
    ),
  win_short: () =>
    heardIn(
      'hall',
      horns('D4', 0.07, { level: -4 }),
      horns('E4', 0.07, { at: 0.11, level: -4 }),
      horns('A4 F#4 D4 D5', 0.55, { at: 0.22 }),
      drum(73, { at: 0.22, level: -5 }),
      ...chimes('bell', 'A6 D7', 0.08, { at: 0.25, level: -11 }),
    ),
  /** The call backwards, softly: a loss should not be rubbed in. */
  defeat_sting: () =>
    heardIn(
      'valley',
      horns('A4 F4', 0.34, { level: -2 }, 1300),
      horns('G4 E4', 0.26, { at: 0.42, level: -2 }, 1200),
      horns('F4 D4 A3 D3', 0.9, { at: 0.8 }, 1100),
      drum(73, { at: 0.8, level: -8 }),
    ),
};

const REVEALS: Recipes = {
  // The whoosh peaks at 0.1, just where the drum and the bell strike. These three numbers have to
  // move together, or the air no longer leads into the blow.
  result_reveal_title: () =>
    heardIn(
      'hall',
      whoosh(600, 3600, 0.1, 0.16, { level: -5 }),
      drum(110, { at: 0.1, level: -2 }),
      knock('bell', 'D5', { at: 0.1, ring: 0.5 }),
    ),
  result_reveal_stat: () =>
    heardIn('close', knock('bar', 'A5', { ring: 0.2 }), knock('wood', 'A4', { level: -4 })),
  result_reveal_unlock: () =>
    heardIn(
      'hall',
      thump(280, 140, 0.1, { level: -5 }),
      ...chimes('bell', 'G5 D6 G6 A6', 0.06),
      scatter('ice', 0.7, { at: 0.15, level: -13 }),
    ),
  result_reveal_action: () =>
    heardIn(
      'close',
      whoosh(900, 2600, 0.06, 0.12, { level: -6 }),
      knock('wood', 'D5', { at: 0.06, ring: 1.2 }),
    ),
  // The gap of the chimes is also the `at` of the drum, so the drum lands under the second, lower
  // note.
  result_consequence: () =>
    heardIn('field', ...chimes('bar', 'A4 E4', 0.12, { hard: 0.3 }), drum(82, { at: 0.12, level: -9 })),
  intro_card: (variant) =>
    heardIn(
      'close',
      whoosh(1200, 4200, 0.05, 0.09, { level: -4 }),
      knock('wood', CARD_PITCHES[variant], { at: 0.05, hard: 0.75 }),
      thump(210, 100, 0.08, { at: 0.05, level: -5 }),
    ),
  intro_swell: (variant) => introSwell(SWELL_SECONDS[variant]),
  intro_twinkle: (variant) =>
    heardIn(
      'field',
      knock('bar', TWINKLE_SCALE[variant], { hard: 0.4, ring: 0.3 }),
      knock('glass', TWINKLE_SCALE[variant], { ring: 0.4, level: -9 }),
    ),
};

/** The Prism Forge: stone for the anvil, glass for what is made on it. */
const FORGE: Recipes = {
  forge_place: () =>
    heardIn(
      'hall',
      knock('stone', 330, { ring: 1.4 }),
      thump(200, 100, 0.1, { level: -5 }),
      knock('glass', 'D6', { at: 0.03, ring: 0.4, level: -6 }),
    ),
  // The bend climbs from 294 to 440 Hz, the same fifth as the two glass notes but an octave below
  // them. `forge_unbond` plays those notes in reverse.
  forge_bond: () =>
    heardIn(
      'hall',
      ...chimes('glass', 'D5 A5', 0.09, { hard: 0.25, ring: 0.6 }),
      bend(294, 440, 0.2, { level: -9 }),
    ),
  forge_unbond: () =>
    heardIn(
      'field',
      ...chimes('glass', 'A5 D5', 0.07, { hard: 0.25, ring: 0.25 }),
      knock('stone', 280, { at: 0.09, level: -6 }),
    ),
  // The horns last 2.1 + 0.2 seconds, which matches the 2.3 of the gathering ice. The empty
  // placing is there only to reach the last argument, whose 550 keeps the filter below 900 Hz.
  forge_hum: () => heardIn('hall', horns('D3 A3 D4', 2.1, {}, 550), gather('ice', 1.1, 2.3, { level: -17 })),
  forge_charge: () => heardIn('hall', charge('D3', 'D4', 0.8), gather('ice', 0.75, 0.95, { level: -7 })),
  forge_ready: () => heardIn('hall', ...chimes('glass', 'D5 A5 E6 A6', 0.1, { ring: 0.9 })),
  forge_merge: () =>
    heardIn(
      'hall',
      knock('metal', 'D4', { hard: 0.9 }),
      drum(73, { level: -3 }),
      ...chimes('glass', 'A5 D6', 0.1, { at: 0.12, level: -6 }),
    ),
  // Eight notes 0.11 apart put the last one at 0.77, inside the 0.9 seconds that the charge takes
  // to climb two octaves. More notes or a wider gap would outlast the climb.
  forge_transfer: () =>
    heardIn(
      'hall',
      charge('A3', 'A5', 0.9, { level: -3 }),
      ...chimes('glass', 'D5 E5 G5 A5 D6 E6 G6 A6', 0.11, { ring: 0.3, level: -3 }),
    ),
  // Each step of the variant shifts the sweep up: variant 0 runs from 500 to 3400 Hz, variant 2
  // from 1100 to 5200. No table limits the number of variants.
  forge_whoosh: (variant) =>
    heardIn(
      'field',
      whoosh(500 + 300 * variant, 3400 + 900 * variant, 0.2, 0.42),
      gather('ice', 0.2, 0.45, { level: -10 }),
    ),
  forge_crack: () =>
    heardIn(
      'hall',
      snap(3400),
      crunch(3000, 0.1, { level: -2 }),
      knock('glass', 'Eb6', { hard: 1, ring: 0.3, level: -3 }),
      snap(2200, { at: 0.07, level: -4 }),
    ),
  // Everything falls towards 0.6 seconds: the whoosh peaks there, the charge reaches its low D2,
  // and the thump lands.
  forge_implode: () =>
    heardIn(
      'field',
      whoosh(5200, 260, 0.6, 0.66),
      charge('A4', 'D2', 0.6, { level: -3 }),
      thump(120, 50, 0.2, { at: 0.6, level: -4 }),
    ),
  forge_fusion: () =>
    heardIn(
      'valley',
      thump(200, 40, 0.7, { level: -2 }),
      crunch(2200, 0.4, { level: -1 }),
      knock('bell', 'D4', { hard: 0.9 }),
      scatter('ice', 1.4, { level: -5 }),
    ),
  forge_reveal: () =>
    heardIn(
      'valley',
      horns('D4 A4 E5 F#5', 1.2, { level: -2 }, 2000),
      ...chimes('glass', 'D5 F#5 A5 D6 E6 A6 D7', 0.09, { ring: 0.9, level: -3 }),
    ),
};

/**
 * Names must differ across the four groups. In a spread the later group replaces an equal name,
 * and the `Recipes` type does not report it.
 */
export const MENUS: Recipes = { ...TAPS, ...STINGERS, ...REVEALS, ...FORGE };

/** Heard outside the bank, by their paths. */
export const CLIPS: Record<string, () => Stereo> = {
  /** A war horn and a drum call the fight: a synthesized word does not pass for an announcer. */
  'assets/audio/fight-voice.mp3': () =>
    heardIn(
      'hall',
      drum(98, { level: -5 }),
      horns('A3 A2', 0.1, { level: -3 }, 3400),
      drum(73, { at: 0.16, level: -2 }),
      horns('D4 A3 D3', 0.6, { at: 0.16 }, 3800),
    ),
  'assets/audio/evolve-braam.mp3': () =>
    heardIn(
      'valley',
      horns('A1 A2 E3 A3', 1.5, {}, 2200),
      thump(150, 32, 1, { level: -3 }),
      crunch(900, 0.4, { level: -6 }),
    ),
};

/**
 * Builds a swell that fills exactly the time before the tail. The charge, the whoosh and the drum
 * roll all take their timing from `peak`, so a new length needs no other change.
 */
function introSwell(seconds: number): Stereo {
  const peak = seconds - SWELL_TAIL_SECONDS;
  // Seven strokes a second on two alternating pitches, growing from level -28 towards -7. With a
  // peak of 1.9 seconds, 13.3 rounds down to 13 strokes, the last at 1.71 seconds with a level of
  // about -9.
  const roll = Array.from({ length: Math.floor(peak * 7) }, (_, stroke) =>
    drum(stroke % 2 ? 110 : 104, { at: stroke / 7, level: -28 + (21 * stroke) / (peak * 7) }),
  );
  const sound = heardIn(
    'valley',
    charge('A2', 'A3', peak),
    whoosh(400, 6200, peak, peak + 0.2, { level: -3 }),
    ...roll,
  );
  // The room's decay is longer than the tail, so both sides are cut at the same sample to give the
  // file its stated length. `slice` only shortens: it would not pad a sound that ended sooner.
  return both(sound, (side) => side.slice(0, samplesIn(seconds)));
}
