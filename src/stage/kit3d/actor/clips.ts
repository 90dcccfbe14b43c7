// The fifteen animation states, and how a model's freely named clips are matched to them.

export const ANIM_STATES = [
  'idle',
  'walk',
  'run',
  'attack',
  'hit',
  'happy',
  'sad',
  'die',
  'dash',
  'windup',
  'special',
  'spawn',
  'stun',
  'idle2',
  'hitHeavy',
] as const;
export type AnimStateName = (typeof ANIM_STATES)[number];
export type ByState<Value> = Partial<Record<AnimStateName, Value>>;

/** Played once and held at their last frame; the others loop. */
export const ONE_SHOT_STATES: readonly AnimStateName[] = [
  'attack',
  'hit',
  'die',
  'windup',
  'special',
  'spawn',
  'idle2',
  'hitHeavy',
];

/**
 * Lower case throughout, because names are lowered before the comparison. The order is a
 * preference: given both 'Death' and 'Die', `die` takes 'Death'.
 */
const CLIP_ALIASES: Readonly<Record<AnimStateName, readonly string[]>> = {
  idle: ['idle', 'survey', 'stand'],
  walk: ['walk'],
  run: ['run'],
  attack: ['attack', 'punch', 'bite', 'strike'],
  hit: ['hit', 'hurt', 'flinch'],
  happy: ['happy', 'victory', 'cheer'],
  sad: ['sad'],
  die: ['defeat', 'death', 'die', 'dead'],
  dash: ['dash', 'sprint'],
  windup: ['windup', 'wind_up', 'charge'],
  special: ['special', 'super', 'cast'],
  spawn: ['spawn', 'intro', 'entrance'],
  stun: ['stun', 'dizzy'],
  idle2: ['idle2', 'idle_look', 'idle_alt'],
  hitHeavy: ['hit_heavy', 'heavy_hit', 'stagger'],
};

/** Names that contain a state's alias and yet belong to another state. */
const FALSE_FRIENDS: ByState<RegExp> = { hit: /heavy/i, idle: /idle[2_]/i };

/**
 * Answers names in the model's own spelling, since the player finds clips by strict equality. An
 * override replaces a state's aliases outright, and one name may serve several states.
 */
export function resolveClips(
  names: readonly string[],
  overrides: ByState<readonly string[]> = {},
): ByState<string> {
  const found: ByState<string> = {};
  for (const state of ANIM_STATES) {
    const aliases = (overrides[state] ?? CLIP_ALIASES[state]).map((alias) => alias.toLowerCase());
    // Only the partial search skips false friends: 'Hit_Heavy' alone leaves `hit` empty, while an
    // exact alias, such as an override of 'idle2' for `idle`, still matches.
    const loose = names.filter((name) => !FALSE_FRIENDS[state]?.test(name));
    const exactly = aliases.flatMap((alias) => names.filter((name) => name.toLowerCase() === alias));
    const containing = aliases.flatMap((alias) => loose.filter((name) => name.toLowerCase().includes(alias)));
    // An exact match on a late alias beats a partial one on an early alias: of 'attack_01' and
    // 'Bite', `attack` takes 'Bite'.
    found[state] = exactly.at(0) ?? containing.at(0);
  }
  // Walk comes first, so that a model with only 'Run' gets it for `idle` as well.
  found.walk ??= found.run;
  found.idle ??= found.walk;
  return found;
}
