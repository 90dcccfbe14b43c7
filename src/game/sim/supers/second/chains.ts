// A chain shot hops from the fighter it strikes to the next one near by.
import { nearestFoe } from '../../combat/foes';
import { showLine } from '../../effects/attack-fx';
import { spawn, startingAt, superSpawn } from '../../shots/spawn';
import type { ChainState, DuelState, Fighter, Point, Projectile } from '../../types';
import { angleTo, distance, pointAt } from '../../world/geometry';

/**
 * `hops` counts the jumps after the first strike, so 3 hops can reach 4 fighters.
 */
interface ChainShotPlan {
  type?: string;
  r?: number;
  spd?: number;
  dmg: number;
  hops: number;
  hopR?: number;
  /** Damage factor of each hop. */
  falloff?: number;
}

interface Hop {
  from: Point;
  angle: number;
  spd: number;
  dmg: number;
  chain: ChainState;
}

const FIRST = { r: 9, spd: 600, life: 1.2, hopR: 240 };
/**
 * A hop should take `seconds` whatever its length, but never flies slower than `leastSpeed`.
 */
const HOP = { seconds: 0.12, leastSpeed: 400, life: 0.9, clearance: 2 };
const RETURN_BOLT = { spd: 500, share: 0.6 };

export function chainShot(state: DuelState, owner: Fighter, plan: ChainShotPlan): Projectile {
  const { r = FIRST.r, spd = FIRST.spd, hopR = FIRST.hopR, falloff = 1, type, dmg } = plan;
  // `back` permits one return bolt, for the case that the first fighter struck has no one to pass
  // the chain on to.
  const chain = { left: plan.hops, hopR, hopT: HOP.seconds, back: true, hit: [], fall: falloff };
  return superSpawn(state, owner, owner.aim, { shape: 'super', type, r, spd, life: FIRST.life, dmg, chain });
}

export function continueChain(
  state: DuelState,
  shot: Projectile,
  chain: ChainState,
  struck: Fighter,
  owner: Fighter,
): void {
  // A new list instead of a push, because each hop gets its chain by a shallow copy and would
  // otherwise share the list with its parent.
  const hit = [...chain.hit, struck.idx];
  chain.hit = hit;
  // The search starts at the struck fighter and has no range of its own; the filter limits it to
  // `hopR` and leaves out everyone already hit.
  const next = nearestFoe(
    state,
    owner,
    struck,
    undefined,
    (foe, gap) => gap <= chain.hopR && !hit.includes(foe.idx),
  );
  if (next && chain.left > 0) {
    const angle = angleTo(struck, next);
    // With a gap of 120 the hop flies at 120 / 0.12 = 1000; with one of 30 it would be 250 and is
    // raised to 400. A shot of 100 damage with a falloff of 0.8 deals 80, then 64.
    launchHop(state, shot, owner, {
      from: pointAt(struck, angle, struck.r + shot.r + HOP.clearance),
      angle,
      spd: Math.max(HOP.leastSpeed, distance(struck, next) / chain.hopT),
      dmg: Math.round(shot.dmg * chain.fall),
      chain: { ...chain, left: chain.left - 1 },
    });
    showLine(state, 'chain', struck, next, { idx: owner.idx, by: owner.idx, zt: shot.type });
  } else if (chain.back && hit.length === 1 && owner.alive) {
    // It starts inside the lone fighter and so strikes it again at once.
    launchHop(state, shot, owner, {
      from: struck,
      angle: angleTo(struck, owner),
      spd: RETURN_BOLT.spd,
      dmg: Math.round(shot.dmg * RETURN_BOLT.share),
      chain: { ...chain, left: 0, back: false, hit: [], fall: 1 },
    });
  }
}

/** It passes those already struck and ends in the first new fighter. Its damage was scaled with the first shot. */
function launchHop(
  state: DuelState,
  parent: Projectile,
  owner: Fighter,
  { from, angle, spd, dmg, chain }: Hop,
): void {
  const { type, r, burnOnHit, slowOnHit, stunOnHit, poison } = parent;
  const inherited = { type, r, burnOnHit, slowOnHit, stunOnHit, poison };
  const hop = spawn(state, owner, angle, {
    ...startingAt(from),
    ...inherited,
    shape: 'super',
    spd,
    life: HOP.life,
    dmg,
    pierce: true,
    noCharge: true,
    chain,
  });
  // A copy, so that marking fighters as pierced does not alter the chain's own list.
  hop.pierced = [...chain.hit];
  // Leaves room for exactly one new fighter: after 2 strikes the cap is 3. The return bolt starts
  // with an empty list and a cap of 1.
  hop.pierceCap = chain.hit.length + 1;
}
