// Measures a basic attack by firing it in a private duel. That takes some milliseconds, so the forge does it for all.
import { setFields } from '../../../../game/core/records';
import { blankInput, createDuel, type DuelState, type Fighter, type Point, step } from '../../../../game/sim';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import { angleTo } from '../../input/aim-helpers';

export interface AttackReach {
  /** From the firing point. */
  len: number;
  /** Half the width of the widest shot. */
  hw: number;
  /** Radians between the outermost shots. */
  spread: number;
}

type Attacker = Pick<Fighter, 'sp' | 'stage'>;

interface ShotRecord {
  extent: number;
  angle: number;
  size: number;
  shape: string;
}

interface Flight {
  range: number;
  shots: ShotRecord[];
  zoneExtent: number;
}

/**
 * Used when neither duel showed a projectile of the attacker's; zones alone don't replace it.
 */
const UNMEASURED: AttackReach = { len: 400, hw: 11, spread: 0 };
/**
 * Steps 1 to 40 pass idle, the attack is pressed on step 41, and from step 45 on the loop may stop
 * early.
 */
const STEPS = { fire: 41, least: 44, most: 192 } as const;
const TARGET = { far: 3000, nearShare: 0.92, health: 1e9 } as const;
const LOBBED_SHAPES = ['drop', 'lob', 'meteor', 'magma'];
const LIMITS = { leastLength: 60, leastHalfWidth: 5, longestLob: 600, followsTargetBy: 15 } as const;

export function probeAttack(attacker: Attacker): AttackReach {
  const far = probeDuel(attacker, TARGET.far);
  const near = probeDuel(attacker);
  const shots = [...far.shots, ...near.shots];
  if (shots.length === 0) return UNMEASURED;

  // The aim is the same in both duels, so a nearer target that lengthens the reach by more than 15
  // means that its distance decides where the shot lands.
  const landsOnTarget =
    farthest(near) > farthest(far) + LIMITS.followsTargetBy ||
    far.shots.some(({ shape }) => LOBBED_SHAPES.includes(shape));
  // A lob counts for the attacker's range but no more than 600: a range of 700 gives 600, a range
  // of 450 stays 450.
  const lob = landsOnTarget ? Math.min(far.range, LIMITS.longestLob) : 0;
  // Plain highest minus lowest of the first-seen angles. Six shots all round span -2.094 to 3.142
  // and so give 5.236, not a full turn.
  const angles = far.shots.map(({ angle }) => angle);
  return {
    len: Math.max(LIMITS.leastLength, lob, farthest(far), farthest(near), far.zoneExtent, near.zoneExtent),
    hw: Math.max(LIMITS.leastHalfWidth, ...shots.map(({ size }) => size)),
    spread: angles.length > 1 ? Math.max(...angles) - Math.min(...angles) : 0,
  };
}

/** Without a distance the target stands just inside the attack's range. */
function probeDuel({ sp, stage }: Attacker, targetDistance?: number): Flight {
  // The attacker must stay first: shots and zones are matched to it by owner index 0.
  const players: Pick<Fighter, 'sp' | 'lvl' | 'stage'>[] = [
    { sp, lvl: 1, stage },
    { sp: 'blazelion', lvl: 1, stage: 0 },
  ];
  const state = createDuel({ seed: 'probe', mapId: 'coliseum', players });
  const [attacker, target] = state.fighters;
  setFields(attacker, { x: state.W / 2 - 300, y: state.H / 2 });
  const distance = targetDistance ?? attacker.range * TARGET.nearShare;
  setFields(target, { x: attacker.x + distance, y: attacker.y, hp: TARGET.health, max: TARGET.health });

  const inputs = [{ ...blankInput(), aim: 0, manualAim: true }, blankInput()];
  for (let count = 1; count < STEPS.fire; count++) step(state, inputs);
  // Copied before the shot, so that an attacker who moves while attacking is still measured from
  // where it stood.
  const origin = { x: attacker.x, y: attacker.y };
  const shots = new Map<number, ShotRecord>();
  let zoneExtent = 0;
  for (let count: number = STEPS.fire; count <= STEPS.most; count++) {
    // Held for a single step, so one press is measured.
    inputs[0].fire = count === STEPS.fire;
    step(state, inputs);
    recordShots(state, origin, shots);
    for (const zone of state.effects)
      if (zone.kind === 'zone' && zone.o === 0)
        zoneExtent = Math.max(zoneExtent, distanceBetween(origin, zone) + zone.r);
    if (count > STEPS.least && !state.projectiles.some(({ ownerIdx }) => ownerIdx === 0)) break;
  }
  return { range: attacker.range, shots: [...shots.values()], zoneExtent };
}

function recordShots({ projectiles }: DuelState, origin: Point, records: Map<number, ShotRecord>): void {
  for (const shot of projectiles) {
    if (shot.ownerIdx !== 0) continue;
    const size = Math.max(shot.r, shot.hitR);
    // A shot that hardly moves has no usable heading, so its bearing from the origin stands in.
    const moving = Math.hypot(shot.vx, shot.vy) > 1;
    const angle = moving ? Math.atan2(shot.vy, shot.vx) : angleTo(origin.x, origin.y, shot.x, shot.y);
    // Angle, size and shape stay as first seen; later steps only push the extent outwards.
    const record = records.get(shot.id) ?? { extent: 0, angle, size, shape: shot.shape };
    record.extent = Math.max(record.extent, distanceBetween(origin, shot) + size);
    records.set(shot.id, record);
  }
}

function farthest({ shots }: Flight): number {
  // The 0 keeps a flight without shots from yielding -Infinity.
  return Math.max(0, ...shots.map(({ extent }) => extent));
}
