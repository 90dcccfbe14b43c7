// One giant against everyone else.
import { finiteOr } from '../../core/numbers';
import { hashSeed, hashText, makeRng, rng } from '../../core/rng';
import { applyShardPickup } from '../../rules/combat';
import type { SimRule } from '../hooks/rule-types';
import { placeAt } from '../nav/clear-spot';
import type { Fighter, RuleConfigs, SantaSettings } from '../types';
import { angleTo } from '../world/geometry';
import { fromCenter, positiveOr, setFullHealth } from './settings';

/**
 * Turns one fighter into a giant and puts the others together on the team against it. The setting
 * may name the giant; otherwise a draw decides, and pickSanta repeats that draw outside a match,
 * so both must turn it into an index in the same way.
 */
const SANTA_DEFAULTS = { rMult: 1.55, hpMult: 4.5, speedMult: 0.92, dmgMult: 1.9, shards: 3 } as const;

export const santa: SimRule<RuleConfigs['santa']> = {
  init(state, config, api) {
    const drawn = indexOf(api.rng(config), state.fighters.length);
    // A missing setting becomes -1, and neither that nor an index out of range finds a fighter, so
    // the drawn one steps in.
    const giant = state.fighters[finiteOr(config.santa, -1)] ?? state.fighters[drawn];
    config.idx = giant.idx;
    state.teamMode = true;
    for (const fighter of state.fighters) fighter.team = fighter === giant ? 1 : 0;
    grow(giant, config);
    // The search needs the grown radius, so it comes after grow.
    placeAt(giant, api.findClearSpot(state, giant.x, giant.y, giant.r, giant.type));
    giant.aim = angleTo(giant, fromCenter(state));
  },

  snapshot(_state, config, _api, snapshot) {
    snapshot.ss = { i: config.idx };
  },
};

/** Tells the menus beforehand whom a match of that seed will make the giant; -1 without fighters. */
export function pickSanta(seed: number | string | null | undefined, count: number): number {
  if (!(count > 0)) return -1;
  const matchSeed = typeof seed === 'number' ? seed : hashSeed(seed ?? 'duel');
  return indexOf(rng(makeRng(matchSeed ^ hashText('santa'))), count);
}

function indexOf(draw: number, count: number): number {
  // A draw of 0.7 among 5 gives index 3; the minimum keeps a draw of 1 inside the list.
  return Math.min(count - 1, Math.floor(draw * count));
}

function grow(giant: Fighter, settings: SantaSettings): void {
  const factor = (name: keyof typeof SANTA_DEFAULTS) => positiveOr(settings[name], SANTA_DEFAULTS[name]);
  giant.r = Math.round(giant.r * factor('rMult'));
  giant.speed *= factor('speedMult');
  giant.projDmg = Math.max(1, Math.round(giant.projDmg * factor('dmgMult')));
  setFullHealth(giant, giant.max * factor('hpMult'));
  // Zero is asked for separately, since positiveOr would replace it with the default of 3.
  const shards = settings.shards === 0 ? 0 : Math.floor(factor('shards'));
  for (let shard = 0; shard < shards; shard++) applyShardPickup(giant);
  // The pickups change the health after setFullHealth, so the lowest mark is set anew.
  giant.minHp = giant.hp;
}
