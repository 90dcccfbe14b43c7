// Every sound of the game by key, and how it sits in the mix. The forge makes one file per variant.
import { ELEMENT_IDS } from '../../../game/rules/creatures';

/**
 * Builds the table that tells the player, for each sound key, how many files it has, which bus it
 * plays on, how loud it is and how it competes for voices. Fixed sounds are written out by hand,
 * while cries are generated from elements and kinds; both go through sound(), which fills in the
 * optional parts. The two sets are merged once, when the module loads, and the number of files per
 * key is then derived from the result. samplePath() turns a key and a variant into the address of
 * a file.
 */
export type Bus = 'combat' | 'ui' | 'stinger';
/**
 * Derived from the list below, so the union is 'select', 'super' or 'ko' and grows with the list.
 */
export type CryKind = (typeof CRY_KINDS)[number];

/** Lends a key another key's sound. */
export interface SoundAlias {
  /**
   * The key whose sound is lent. It is a plain string, so the compiler does not catch a misspelt
   * one. Each alias in the table below names a key that has files of its own, so a single step
   * leads to a recording; keep it so when adding one.
   */
  key: string;
  /**
   * As a playback rate, 0.5 sounds an octave lower and lasts twice as long. The table below goes
   * from 0.5 for forge_hum to 1.35 for heist_speed and egg_burst.
   */
  rate?: number;
  /**
   * Like the rate and the cut-offs, it may be absent. sound() stores the alias as given and adds
   * no defaults, so whoever reads an alias has to expect undefined here.
   */
  gain?: number;
  /** Low-pass and high-pass cut-offs in Hz. */
  lp?: number;
  hp?: number;
  /** Silence is better than a synthesized stand-in. */
  noSynth?: boolean;
}

/**
 * An entry made by sound() is complete: a missing jitter is stored as 0 and a missing alias as
 * null, so readers need no defaults of their own.
 */
export interface SoundEntry {
  /** Number of files; 0 when the key only has its alias. */
  n: number;
  /**
   * For cries this is not what cry() goes by: it names the combat bus itself, so another bus here
   * would not move them.
   */
  bus: Bus;
  /**
   * A factor, not decibels. cry() multiplies it with the asked volume and the closeness: a
   * knock-out cry of 0.5 at volume 0.8 and, for one's own creature, an attenuation of 0.5 plays at
   * 0.2.
   */
  gain: number;
  /** From 1 to 6: who gives way when every voice is taken. */
  prio: number;
  /** Voices of this key at once. */
  max: number;
  /** Least milliseconds between two starts. */
  gap: number;
  /** Pitch jitter, as a share of the playback rate. */
  jit: number;
  /**
   * Null when the key lends nothing. A key may have both files and an alias, as forge_bond does
   * with one file and a lent pickup. In the table below, each key with 0 files has an alias, since
   * it would otherwise have no recording at all.
   */
  alias: SoundAlias | null;
}

/**
 * Keep the closing slash, because samplePath() puts the key directly behind it. The path is
 * relative, so a browser resolves it against the address of the page.
 */
export const BASE_PATH = 'assets/audio/sfx/';
/**
 * One more kind here means one more key per element, three files for each of those keys and a gain
 * in CRY_GAINS. 'select' has to stay, as cryVoice() falls back to it for an unknown kind. The
 * const assertion keeps the exact words, from which CryKind is made.
 */
export const CRY_KINDS = ['select', 'super', 'ko'] as const;

/**
 * Looked up by CryKind in crySounds(), so a kind without a gain here does not compile.
 */
const CRY_GAINS = { select: 0.42, super: 0.5, ko: 0.5 };

/** The forge makes all files of a bus equally loud, so a gain says only how much a sound matters. */
const FIXED_SOUNDS = {
  // key: files, bus, gain, what it gives way to, alias
  shot_streak: sound(1, 'combat', 0.32, { prio: 1, max: 4, gap: 28, jit: 0.06 }),
  shot_pulse: sound(1, 'combat', 0.32, { prio: 1, max: 4, gap: 28, jit: 0.06 }),
  shot_orbit: sound(1, 'combat', 0.32, { prio: 1, max: 4, gap: 28, jit: 0.06 }),
  shot_spokes: sound(1, 'combat', 0.32, { prio: 1, max: 4, gap: 28, jit: 0.06 }),
  shot_static: sound(1, 'combat', 0.32, { prio: 1, max: 4, gap: 28, jit: 0.06 }),
  cast_fire: sound(1, 'combat', 0.21, { prio: 1, max: 3, gap: 40, jit: 0.05 }),
  cast_water: sound(1, 'combat', 0.21, { prio: 1, max: 3, gap: 40, jit: 0.05 }),
  cast_nature: sound(1, 'combat', 0.21, { prio: 1, max: 3, gap: 40, jit: 0.05 }),
  cast_storm: sound(1, 'combat', 0.21, { prio: 1, max: 3, gap: 40, jit: 0.05 }),
  cast_earth: sound(1, 'combat', 0.21, { prio: 1, max: 3, gap: 40, jit: 0.05 }),
  cast_shadow: sound(1, 'combat', 0.21, { prio: 1, max: 3, gap: 40, jit: 0.05 }),
  cast_ice: sound(1, 'combat', 0.21, { prio: 1, max: 3, gap: 40, jit: 0.05 }),
  hit_fire: sound(1, 'combat', 0.6, { prio: 2, max: 4, gap: 35, jit: 0.07 }),
  hit_water: sound(1, 'combat', 0.6, { prio: 2, max: 4, gap: 35, jit: 0.07 }),
  hit_nature: sound(1, 'combat', 0.6, { prio: 2, max: 4, gap: 35, jit: 0.07 }),
  hit_storm: sound(1, 'combat', 0.6, { prio: 2, max: 4, gap: 35, jit: 0.07 }),
  hit_earth: sound(1, 'combat', 0.6, { prio: 2, max: 4, gap: 35, jit: 0.07 }),
  hit_shadow: sound(1, 'combat', 0.6, { prio: 2, max: 4, gap: 35, jit: 0.07 }),
  hit_ice: sound(1, 'combat', 0.6, { prio: 2, max: 4, gap: 35, jit: 0.07 }),
  hit_crit: sound(1, 'combat', 0.76, { prio: 3, max: 2, gap: 60, jit: 0.04 }),
  hit_resist: sound(1, 'combat', 0.45, { prio: 2, max: 2, gap: 60, jit: 0.05 }),
  heavy_hit: sound(1, 'combat', 0.72, { prio: 3, max: 2, gap: 60, jit: 0.05 }),
  shield_block: sound(1, 'combat', 0.5, { prio: 3, max: 2, gap: 70, jit: 0.05 }),
  shield_break: sound(1, 'combat', 0.6, { prio: 3, max: 1, gap: 200, jit: 0.03 }),
  dash: sound(1, 'combat', 0.42, { prio: 3, max: 2, gap: 80, jit: 0.06 }),
  whoosh: sound(0, 'combat', 0.42, { prio: 3, max: 2, gap: 80, jit: 0.06 }, { key: 'dash' }),
  special: sound(1, 'combat', 0.55, { prio: 4, max: 2, gap: 120, jit: 0.04 }),
  super_charge: sound(1, 'combat', 0.6, { prio: 5, max: 2, gap: 150, jit: 0.02 }),
  super: sound(1, 'combat', 0.78, { prio: 5, max: 2, gap: 120, jit: 0.03 }),
  super_impact: sound(1, 'combat', 0.7, { prio: 5, max: 2, gap: 150, jit: 0.03 }),
  ko: sound(1, 'combat', 0.78, { prio: 5, max: 3, gap: 90, jit: 0.04 }),
  my_death: sound(1, 'stinger', 0.9, { prio: 6, max: 1, gap: 400 }),
  respawn: sound(1, 'combat', 0.5, { prio: 4, max: 1, gap: 400 }),
  crate: sound(1, 'combat', 0.5, { prio: 2, max: 2, gap: 60, jit: 0.06 }),
  rubble: sound(1, 'combat', 0.55, { prio: 2, max: 2, gap: 80, jit: 0.06 }),
  shard: sound(1, 'ui', 0.5, { prio: 4, max: 2, gap: 70, jit: 0.03 }),
  pickup: sound(1, 'ui', 0.45, { prio: 4, max: 2, gap: 70, jit: 0.03 }),
  ability_unlock: sound(1, 'ui', 0.62, { prio: 5, max: 1, gap: 400 }),
  heal: sound(1, 'ui', 0.42, { prio: 4, max: 1, gap: 900, jit: 0.03 }),
  shield_up: sound(1, 'ui', 0.45, { prio: 4, max: 1, gap: 400, jit: 0.03 }),
  super_ready: sound(1, 'ui', 0.5, { prio: 5, max: 1, gap: 800 }),
  lowhp_beat: sound(1, 'ui', 0.32, { prio: 4, max: 1, gap: 250 }),
  status_burn: sound(1, 'ui', 0.35, { prio: 3, max: 1, gap: 250, jit: 0.04 }),
  status_poison: sound(1, 'ui', 0.35, { prio: 3, max: 1, gap: 250, jit: 0.04 }),
  status_freeze: sound(1, 'ui', 0.35, { prio: 3, max: 1, gap: 250, jit: 0.04 }),
  status_wet: sound(1, 'ui', 0.35, { prio: 3, max: 1, gap: 250, jit: 0.04 }),
  status_slow: sound(1, 'ui', 0.35, { prio: 3, max: 1, gap: 250, jit: 0.04 }),
  status_blind: sound(1, 'ui', 0.35, { prio: 3, max: 1, gap: 250, jit: 0.04 }),
  status_dizzy: sound(1, 'ui', 0.35, { prio: 3, max: 1, gap: 250, jit: 0.04 }),
  status_shrink: sound(1, 'ui', 0.35, { prio: 3, max: 1, gap: 250, jit: 0.04 }),
  ui_tap: sound(1, 'ui', 0.4, { prio: 6, max: 2, gap: 50, jit: 0.02 }),
  ui_deny: sound(1, 'ui', 0.42, { prio: 6, max: 1, gap: 150 }),
  countdown_tick: sound(1, 'ui', 0.5, { prio: 6, max: 1, gap: 300 }),
  fight_start: sound(1, 'stinger', 0.7, { prio: 6, max: 1, gap: 1500 }),
  callout: sound(1, 'stinger', 0.5, { prio: 6, max: 1, gap: 600 }),
  ko_banner: sound(0, 'ui', 0.4, { prio: 5, max: 1, gap: 250 }, { key: 'dash', rate: 0.78 }),
  win_sting: sound(1, 'stinger', 0.85, { prio: 6, max: 1, gap: 1500 }),
  defeat_sting: sound(1, 'stinger', 0.8, { prio: 6, max: 1, gap: 1500 }),
  win_short: sound(1, 'stinger', 0.85, { prio: 6, max: 1, gap: 1200 }),
  result_reveal_title: sound(1, 'ui', 0.5, { prio: 6, max: 1, gap: 200 }),
  result_reveal_stat: sound(1, 'ui', 0.5, { prio: 6, max: 1, gap: 120 }),
  result_reveal_unlock: sound(1, 'ui', 0.6, { prio: 6, max: 1, gap: 200 }),
  result_reveal_action: sound(1, 'ui', 0.45, { prio: 6, max: 1, gap: 120 }),
  result_consequence: sound(1, 'ui', 0.42, { prio: 6, max: 1, gap: 200 }),
  intro_card: sound(3, 'ui', 0.55, { prio: 5, max: 4, gap: 40 }),
  intro_swell: sound(3, 'ui', 0.45, { prio: 5, max: 1, gap: 1000 }),
  intro_twinkle: sound(11, 'ui', 0.35, { prio: 4, max: 3, gap: 30 }),
  wheel_tick: sound(1, 'ui', 0.4, { prio: 3, max: 3, gap: 20, jit: 0.04 }),
  forge_place: sound(1, 'ui', 0.5, { prio: 5, max: 2, gap: 90, jit: 0.03 }, { key: 'shard', rate: 0.85 }),
  forge_platform: sound(0, 'ui', 0.42, { prio: 5, max: 2, gap: 90, jit: 0.02 }, { key: 'forge_bond' }),
  forge_bond: sound(
    1,
    'ui',
    0.46,
    { prio: 5, max: 2, gap: 90, jit: 0.02 },
    { key: 'pickup', rate: 0.7, lp: 2400 },
  ),
  forge_unbond: sound(1, 'ui', 0.4, { prio: 5, max: 2, gap: 90, jit: 0.02 }, { key: 'ui_tap', rate: 0.8 }),
  forge_hum: sound(
    1,
    'ui',
    0.2,
    { prio: 3, max: 2, gap: 1500 },
    { key: 'super_charge', rate: 0.5, lp: 1200 },
  ),
  forge_charge: sound(
    1,
    'ui',
    0.5,
    { prio: 5, max: 1, gap: 250 },
    { key: 'super_charge', rate: 0.72, lp: 1800 },
  ),
  forge_ready: sound(1, 'ui', 0.62, { prio: 6, max: 1, gap: 600 }, { key: 'super_ready', rate: 0.9 }),
  forge_merge: sound(1, 'ui', 0.6, { prio: 6, max: 1, gap: 400 }, { key: 'ability_unlock', rate: 0.8 }),
  forge_transfer: sound(
    1,
    'stinger',
    0.55,
    { prio: 6, max: 1, gap: 400 },
    { key: 'super_charge', rate: 1.15 },
  ),
  forge_whoosh: sound(2, 'stinger', 0.5, { prio: 5, max: 4, gap: 60, jit: 0.05 }, { key: 'dash', rate: 0.8 }),
  forge_crack: sound(
    1,
    'stinger',
    0.7,
    { prio: 6, max: 2, gap: 150, jit: 0.04 },
    { key: 'shield_break', rate: 1.2 },
  ),
  forge_implode: sound(1, 'stinger', 0.75, { prio: 6, max: 1, gap: 400 }, { key: 'super_charge', rate: 0.6 }),
  forge_fusion: sound(1, 'stinger', 0.9, { prio: 6, max: 1, gap: 800 }, { key: 'super_impact', rate: 0.75 }),
  forge_reveal: sound(1, 'stinger', 0.85, { prio: 6, max: 1, gap: 1500 }, { key: 'win_short' }),
  wild_prism: sound(0, 'ui', 0.5, { prio: 5, max: 1, gap: 4000 }, { key: 'forge_ready', rate: 1.12 }),
  heist_vault_hit: sound(
    0,
    'combat',
    0.42,
    { prio: 3, max: 3, gap: 70, jit: 0.06 },
    { key: 'shield_block', rate: 1.1 },
  ),
  heist_vault_break: sound(
    0,
    'stinger',
    0.9,
    { prio: 6, max: 1, gap: 600 },
    { key: 'shield_break', rate: 0.7 },
  ),
  heist_pickup: sound(0, 'ui', 0.7, { prio: 6, max: 1, gap: 300 }, { key: 'ability_unlock', rate: 1.1 }),
  heist_catch: sound(0, 'ui', 0.55, { prio: 5, max: 1, gap: 200 }, { key: 'pickup', rate: 1.2 }),
  heist_pass: sound(0, 'combat', 0.55, { prio: 5, max: 1, gap: 200, jit: 0.03 }, { key: 'dash', rate: 0.8 }),
  heist_drop: sound(0, 'combat', 0.65, { prio: 5, max: 1, gap: 300 }, { key: 'rubble', rate: 1.2 }),
  heist_return_tick: sound(0, 'ui', 0.3, { prio: 4, max: 1, gap: 400 }, { key: 'countdown_tick', rate: 1.3 }),
  heist_return: sound(0, 'ui', 0.62, { prio: 6, max: 1, gap: 500 }, { key: 'shield_up', rate: 0.9 }),
  heist_capture: sound(0, 'stinger', 0.95, { prio: 6, max: 1, gap: 1500 }, { key: 'win_short' }),
  heist_overtime: sound(0, 'stinger', 0.8, { prio: 6, max: 1, gap: 1500 }, { key: 'callout', rate: 0.85 }),
  heist_danger: sound(0, 'ui', 0.5, { prio: 5, max: 1, gap: 1500 }, { key: 'lowhp_beat', rate: 1.25 }),
  heist_speed: sound(
    0,
    'combat',
    0.45,
    { prio: 3, max: 2, gap: 150, jit: 0.04 },
    { key: 'dash', rate: 1.35 },
  ),
  terrain_ignite: sound(
    0,
    'combat',
    0.55,
    { prio: 3, max: 2, gap: 120, jit: 0.05 },
    { key: 'cast_fire', rate: 0.82, noSynth: true },
  ),
  terrain_douse: sound(
    0,
    'combat',
    0.6,
    { prio: 3, max: 2, gap: 120, jit: 0.04 },
    { key: 'status_burn', noSynth: true },
  ),
  terrain_puddle: sound(
    0,
    'combat',
    0.42,
    { prio: 2, max: 2, gap: 150, jit: 0.08 },
    { key: 'status_wet', rate: 0.88, noSynth: true },
  ),
  terrain_regrow: sound(
    0,
    'combat',
    0.55,
    { prio: 3, max: 2, gap: 120, jit: 0.05 },
    {
      key: 'cast_nature',
      rate: 0.92,
      noSynth: true,
    },
  ),
  egg_crack: sound(0, 'ui', 0.6, { prio: 5, max: 3, gap: 45, jit: 0.04 }, { key: 'forge_crack', rate: 1.3 }),
  egg_burst: sound(0, 'stinger', 0.85, { prio: 6, max: 1, gap: 600 }, { key: 'forge_fusion', rate: 1.35 }),
  egg_reveal: sound(0, 'stinger', 0.8, { prio: 6, max: 1, gap: 1200 }, { key: 'win_short', rate: 1.12 }),
  train_spend: sound(0, 'ui', 0.42, { prio: 5, max: 2, gap: 80, jit: 0.02 }, { key: 'ui_tap', rate: 0.85 }),
  train_coin: sound(0, 'ui', 0.3, { prio: 4, max: 4, gap: 35, jit: 0.04 }, { key: 'pickup', rate: 1.2 }),
  train_power: sound(0, 'ui', 0.55, { prio: 5, max: 1, gap: 150, jit: 0.02 }, { key: 'shard', rate: 0.9 }),
  train_xp: sound(0, 'ui', 0.32, { prio: 4, max: 1, gap: 60 }, { key: 'result_reveal_stat', rate: 1.15 }),
  train_levelup: sound(0, 'stinger', 0.8, { prio: 6, max: 1, gap: 600 }, { key: 'ability_unlock' }),
  train_max: sound(0, 'stinger', 0.85, { prio: 6, max: 1, gap: 1200 }, { key: 'win_short' }),
};

/**
 * Built while the module loads, so it has to stand below CRY_KINDS, CRY_GAINS and FIXED_SOUNDS:
 * functions are hoisted, but reading a const before its line throws. Cries are spread last and
 * would replace a fixed sound of the same key. The type accepts any string, yet an unknown key
 * gives undefined at run time, so a key from outside needs a check before its entry is read.
 */
export const MANIFEST: Readonly<Record<string, SoundEntry>> = { ...FIXED_SOUNDS, ...crySounds() };

/** Key -> number of files, for every key that has some. */
export const SAMPLE_VARIANTS: Readonly<Record<string, number>> = Object.fromEntries(
  Object.entries(MANIFEST)
    .filter(([, entry]) => entry.n > 0)
    .map(([key, entry]) => [key, entry.n]),
);

/**
 * Neither argument is checked: a key that only has an alias gets a path too, although its entry
 * counts no files. SAMPLE_VARIANTS tells which keys have some.
 */
export function samplePath(key: string, variant: number): string {
  // For 'intro_card' and variant 2 this gives 'assets/audio/sfx/intro_card_2.m4a'. The pattern has
  // to match the names of the files on disk, so a change here means renaming them all.
  return `${BASE_PATH}${key}_${variant}.m4a`;
}

/**
 * Makes a key for each pair of element and kind, such as 'cry_fire_ko'. cryVoice() puts its key
 * together from the same pattern, and cry() reads the entry's gain without a check, so the two
 * patterns must change together.
 */
function crySounds(): Record<string, SoundEntry> {
  const sounds: Record<string, SoundEntry> = {};
  // The elements come from the game's rules, so a new one gets its cry keys without a change here.
  // Its entries then promise nine recordings, three for each kind, which SAMPLE_VARIANTS passes
  // on.
  for (const element of ELEMENT_IDS) {
    for (const kind of CRY_KINDS) {
      // The three files match the three species families in cry-voice.ts. cry() takes only the
      // gain from this entry; priority 4, the gap of 250 ms and the limit of one voice are written
      // again in cries.ts, and a change has to be made in both places.
      sounds[`cry_${element}_${kind}`] = sound(3, 'combat', CRY_GAINS[kind], { prio: 4, max: 1, gap: 250 });
    }
  }
  return sounds;
}

/**
 * Keeps a row of the table to one short call: files, bus and gain by position, the rules for
 * sharing voices by name. Being a hoisted function, it can be used by the table above it. Values
 * are stored unchecked, so a priority outside 1 to 6 or a file count that does not match the disk
 * passes unnoticed.
 */
function sound(
  n: number,
  bus: Bus,
  gain: number,
  { prio, max, gap, jit = 0 }: Pick<SoundEntry, 'prio' | 'max' | 'gap'> & { jit?: number },
  alias: SoundAlias | null = null,
): SoundEntry {
  // With { prio: 6, max: 1, gap: 400 } and no alias, as for my_death, the entry gets jit 0 and
  // alias null.
  return { n, bus, gain, prio, max, gap, jit, alias };
}
