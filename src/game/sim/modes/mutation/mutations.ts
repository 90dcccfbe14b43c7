// The ten mutations: the wave that deals them out, and what each does to its bearer.

import { clearModifier, setModifier } from '../../combat/modifiers';
import { heal } from '../../combat/statuses';
import { FIXED_DT } from '../../constants';
import type { RuleApi } from '../../hooks/rule-types';
import type { DuelState, Fighter, Mutated, MutationId, Point, RuleConfigs } from '../../types';
import { distance, length, moveTowards } from '../../world/geometry';
import { deployClone, retireClone } from './clones';

/**
 * Shuffles the mutations over the entrants, puts their lasting effects on the fighters and carries
 * out those that work step by step. A wave goes through mutate, which replaces the fighter's entry
 * in config.st. The two act functions then work from that entry: one before the simulation moves,
 * for pulls, wards and burning shots, and one after it, for things that depend on the new shots
 * and velocities. Both rely on a wave having filled config.st for the entrants.
 */
type Config = RuleConfigs['mutation'];

export const MUTATIONS: readonly MutationId[] = [
  'tiny',
  'giant',
  'fireball',
  'clone',
  'ghost',
  'bouncy',
  'hyper',
  'shield',
  'gravity',
  'magnet',
];

const TINY = { speed: 1.9, r: 0.55, rMin: 12 };
const GIANT = { factors: { speed: 0.55, r: 1.6, rMax: 52 }, heal: 40 };
const HYPER = { reload: 0.5, damage: 0.5, leastDamage: 3 };
const SHIELD = { every: 3, hits: 1 };
const GRAVITY = { reach: 280, speed: 60 };
const MAGNET = { reach: 320, speed: 260 };
const GHOST_SPEED = 12;
const BOUNCES = 2;

export function entrantsOf(state: DuelState, config: Config): Fighter[] {
  return state.fighters.slice(0, config.n0);
}

/** Everyone gets a new mutation, the fallen too; among ten entrants no two get the same. */
export function dealWave(state: DuelState, config: Config, api: RuleApi): void {
  const deck = [...MUTATIONS];
  // Swaps from the end downwards, each place with itself or one before it, so that each order of
  // the deck is equally likely. Ten cards take nine draws.
  for (let last = deck.length - 1; last > 0; last--) {
    const other = Math.floor(api.rng(config) * (last + 1));
    [deck[last], deck[other]] = [deck[other], deck[last]];
  }
  config.round++;
  // Entrants beyond the tenth start the deck again: index 12 gets the card at 2.
  for (const fighter of entrantsOf(state, config))
    mutate(state, config, fighter, deck[fighter.idx % deck.length]);
  state.events.push({ type: 'mutWave', round: config.round });
}

/** Takes the old mutation away first: they never stack. */
export function mutate(state: DuelState, config: Config, fighter: Fighter, id: MutationId): void {
  const active = config.st[fighter.idx]?.active ?? null;
  if (active !== null) retireClone(config, state.fighters[active]);
  // This must come before the hyper branch reads projDmg, or the new factor would be worked out
  // from damage that the old mutation had changed.
  clearModifier(fighter, 'mutation');
  config.st[fighter.idx] = { id, shCd: 0, ready: id === 'clone', shots: 0, active: null };

  if (id === 'tiny') setModifier(fighter, 'mutation', TINY);
  if (id === 'giant') {
    setModifier(fighter, 'mutation', GIANT.factors);
    heal(fighter, GIANT.heal);
  }
  if (id === 'hyper') {
    // Halves the damage, but not to less than 3: a shot of 20 gets the factor 0.5, a shot of 4
    // gets 3 / 4 = 0.75.
    const projDmg = Math.max(HYPER.damage, HYPER.leastDamage / fighter.projDmg);
    setModifier(fighter, 'mutation', { reload: HYPER.reload, projDmg });
  }
}

export function actBeforeStep(state: DuelState, fighter: Fighter, mutated: Mutated): void {
  switch (mutated.id) {
    case 'shield':
      renewShield(fighter, mutated);
      break;
    case 'fireball':
      fighter.nextShotBurn = true;
      break;
    case 'gravity':
      for (const other of state.fighters)
        if (other.alive && other.team !== fighter.team) attract(other, fighter, GRAVITY);
      break;
    case 'magnet':
      for (const shard of state.shards) attract(shard, fighter, MAGNET);
      break;
  }
}

export function actAfterStep(state: DuelState, config: Config, api: RuleApi): void {
  for (const shot of state.projectiles) {
    // Ids from config.pid upwards were given out since the last call, so a shot is looked at once
    // and does not regain bounces it has spent.
    if (shot.id >= config.pid && config.st[shot.ownerIdx]?.id === 'bouncy') shot.bounces ||= BOUNCES;
  }
  config.pid = state.nextPid;
  for (const fighter of entrantsOf(state, config)) {
    if (!fighter.alive) continue;
    if (config.st[fighter.idx].id === 'ghost' && length(fighter.vx, fighter.vy) < GHOST_SPEED)
      fighter.hidden = true;
    if (fighter.isBot) deployClone(state, config, api, fighter);
  }
}

function renewShield(fighter: Fighter, mutated: Mutated): void {
  mutated.shCd -= FIXED_DT;
  if (mutated.shCd > 0) return;
  // The maximum keeps unspent wards from piling up. The countdown starts at 0, so the first ward
  // comes at once.
  fighter.shield = Math.max(fighter.shield, SHIELD.hits);
  mutated.shCd = SHIELD.every;
}

function attract(body: Point, center: Point, { reach, speed }: typeof GRAVITY): void {
  const gap = distance(body, center);
  // At a gap of 0 there is no direction to pull in.
  if (gap > 0 && gap < reach) moveTowards(body, center, gap, speed * FIXED_DT);
}
