// What follows the super of a prismatic creature, where it went off.
import { TAU } from '../../core/numbers';
import { aoe, directDamage, shardScaledDamage } from '../combat/damage';
import { opponentsWithin } from '../combat/foes';
import { heal, setStatus } from '../combat/statuses';
import { startingAt, superSpawn } from '../shots/spawn';
import type { DuelState, EchoStep, Fighter, Point } from '../types';
import { crackCratesInCircle } from '../world/breakables';
import { pointAt } from '../world/geometry';
import { SHARD_RING_RADIUS } from './lasting-effects';

/**
 * Picks the member of the union with this `op`, so a handler sees just the fields of its own step.
 */
type StepOf<Op> = Extract<EchoStep, { op: Op }>;

const LIFE = { wave: 8, shard: 0.85 };

/**
 * `at` is handed in because the super may have moved the caster. Steps run in the order of
 * `prismEcho`, and the event is pushed once after them, even when the list is empty.
 */
export function castEcho(state: DuelState, caster: Fighter, at: Point): void {
  for (const step of caster.prismEcho) perform(state, caster, at, step);
  state.events.push({ type: 'prism', idx: caster.idx, x: at.x, y: at.y, dtype: caster.type });
}

/**
 * Field, ring, shards and drain work around `at`. The wave is given no start point, just the
 * caster and its aim, and the remaining steps act on the caster alone.
 */
function perform(state: DuelState, caster: Fighter, at: Point, step: EchoStep): void {
  switch (step.op) {
    case 'field': {
      const { r, t, dps, status = null } = step;
      state.effects.push({
        kind: 'prismfield',
        o: caster.idx,
        x: at.x,
        y: at.y,
        r,
        t,
        maxT: t,
        dps,
        status,
        type: caster.type,
      });
      break;
    }
    case 'ring':
      aoe(state, caster, at, step);
      break;
    case 'wave':
      superSpawn(state, caster, caster.aim, {
        wave: true,
        r: step.r,
        spd: step.spd,
        life: LIFE.wave,
        waveBase: step.base,
        wet: step.wet,
      });
      break;
    case 'self':
      setStatus(caster, step.status);
      break;
    case 'shards':
      throwShards(state, caster, at, step);
      break;
    case 'heal':
      heal(caster, caster.max * step.frac);
      break;
    case 'drain':
      drain(state, caster, at, step);
      break;
    case 'overdrive':
      caster.pzOverT = step.t;
  }
}

function throwShards(
  state: DuelState,
  caster: Fighter,
  at: Point,
  { n, spd, r, dmg, burnOnHit, slowOnHit }: StepOf<'shards'>,
): void {
  // The first shard flies along the aim and the rest are spread evenly; eight are 45 degrees
  // apart. They start on a ring around `at` and fly outward.
  for (let k = 0; k < n; k++) {
    const angle = caster.aim + (k / n) * TAU;
    const start = startingAt(pointAt(at, angle, SHARD_RING_RADIUS));
    superSpawn(state, caster, angle, {
      ...start,
      spd,
      life: LIFE.shard,
      shape: 'super',
      r,
      dmg,
      burnOnHit,
      slowOnHit,
    });
  }
}

function drain(state: DuelState, caster: Fighter, at: Point, step: StepOf<'drain'>): void {
  let drained = 0;
  for (const foe of opponentsWithin(state, caster, at, step.r)) {
    // The drain is measured as hp really lost, so damage that never reached the foe's hp heals
    // nothing, and a gain in hp counts as 0.
    const before = foe.hp;
    directDamage(state, caster, foe, step.dmg, step.status);
    drained += Math.max(0, before - foe.hp);
  }
  // Crates are hit apart from the foes, with the scaling worked out here, and add nothing to the
  // heal.
  crackCratesInCircle(state, at.x, at.y, step.r, shardScaledDamage(caster, step.dmg));
  heal(caster, drained * step.heal);
}
