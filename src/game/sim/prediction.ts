// A guest moves its own fighter at once and lets the host's snapshots correct it. Only movement is replayed.

import { type GroundOrder, genArena } from './arena/generate';
import { FIXED_DT } from './constants';
import {
  move,
  rescueFromPocket,
  runDown,
  slowForAttack,
  steer,
  tickCharge,
  tickDash,
  tickHindrances,
  tryDash,
} from './fighters/motion';
import { sanitizeInput } from './input';
import { navLayoutOf } from './nav/cache';
import { nudgeOut } from './nav/clear-spot';
import type {
  ArenaLayout,
  AttackPhase,
  Circle,
  DuelInput,
  Fighter,
  FighterKinematics,
  PredictionView,
} from './types';
import { ATK_SHAPE_CODES, KINEMATIC_KEYS } from './types/prediction';
import { halfDiagonal } from './world/bounds';
import { distance, moveTowards } from './world/geometry';

/**
 * `atkPhase` is an index into this list. The order must match the list of durations in
 * `tickAttackPhase`, which moves to the next phase by adding one.
 */
const PHASES: readonly AttackPhase[] = ['windup', 'active', 'recovery'];
const SHAPES: readonly string[] = ATK_SHAPE_CODES;

/** Without an `arena` it is generated as the host did. */
export function predictionView(ground: GroundOrder, arena?: ArenaLayout | null): PredictionView {
  // An `arenaKind` outranks the map when the arena is generated: the generator then gets a null
  // `mapId`, while the view keeps the id it was given.
  const { seed, W, H, mapId, arenaKind } = ground;
  const startR = halfDiagonal(W, H);
  const view: PredictionView = {
    seed,
    W,
    H,
    mapId: mapId || null,
    ring: { cx: W / 2, cy: H / 2, r: startR, startR },
    arena: arena ?? genArena({ ...ground, mapId: arenaKind ? null : mapId }),
  };
  if (arenaKind) view.arenaKind = arenaKind;
  return view;
}

/**
 * Flattens a fighter and its nested attack into plain fields. The attack fields are written even
 * when there is no attack, so a reused `out` keeps nothing of an earlier one.
 */
export function kinematicsOf(
  fighter: Fighter,
  out: FighterKinematics = blankKinematics(),
): FighterKinematics {
  for (const key of KINEMATIC_KEYS) out[key] = fighter[key];
  const attack = fighter._atk;
  out.type = fighter.type;
  out.alive = fighter.alive;
  out.pocketT = fighter._pocketT;
  // -1 stands for no attack. A shape that is not in the list would also give -1, so it is raised
  // to 0 and the attack still counts as running.
  out.atkShape = attack ? Math.max(0, SHAPES.indexOf(attack.shape)) : -1;
  out.atkPhase = attack ? PHASES.indexOf(attack.phase) : 0;
  out.atkT = attack?.t ?? 0;
  out.atkWindup = attack?.windupDur ?? 0;
  out.atkActive = attack?.activeDur ?? 0;
  out.atkRecovery = attack?.recoveryDur ?? 0;
  return out;
}

// biome-ignore format: grouped like KINEMATIC_KEYS
export function blankKinematics(): FighterKinematics {
  return {
    x: 0, y: 0, aim: 0, vx: 0, vy: 0, kvx: 0, kvy: 0, speed: 0, r: 0,
    dashT: 0, dashCd: 0, dashDirX: 0, dashDirY: 0,
    frozenT: 0, slowT: 0, shrunkT: 0, dizzyT: 0, phaseT: 0, flyT: 0, superWindupT: 0,
    chargeT: 0, chargeRecT: 0, chargeDirX: 0, chargeDirY: 0,
    type: '', alive: false, pocketT: 0,
    atkShape: -1, atkPhase: 0, atkT: 0, atkWindup: 0, atkActive: 0, atkRecovery: 0,
  };
}

/** Advances `body` in place. `others` are the other fighters as last seen; they push but are not pushed. */
export function predictMove(
  view: PredictionView,
  body: FighterKinematics,
  rawInput: Partial<DuelInput> | null | undefined,
  dt = FIXED_DT,
  others: readonly (Circle & { alive: boolean | number })[] = [],
): FighterKinematics {
  // A dead body comes back untouched, timers included.
  if (!body.alive) return body;
  const input = sanitizeInput(rawInput);
  tryDash(body, input);
  steer(body, input);
  tickDash(body, dt);
  body.superWindupT = runDown(body.superWindupT, dt);
  tickCharge(body, dt);
  tickHindrances(body, dt);
  if (body.atkShape >= 0) tickAttackPhase(body, dt);
  move(view, body, dt);
  // Runs after the move, so overlaps are measured at the new place. A push shifts the body before
  // the next fighter in the list is tested.
  for (const other of others) {
    if (other.alive) giveWay(view, body, other);
  }
  // With a `dt` other than the fixed step the rescue is skipped and `pocketT` stays as it was.
  if (dt === FIXED_DT) body.pocketT = rescueFromPocket(view, navLayoutOf(view), body, body.pocketT);
  return body;
}

function tickAttackPhase(body: FighterKinematics, dt: number): void {
  body.atkT += dt;
  // With a windup of 0.1 and steps of 0.04, the third step brings `atkT` to 0.12: the phase
  // becomes 1 and the clock restarts at 0, so the surplus 0.02 is dropped.
  if (body.atkT >= [body.atkWindup, body.atkActive, body.atkRecovery][body.atkPhase]) {
    if (body.atkPhase === PHASES.length - 1) {
      // The end of the recovery clears the attack, and the return skips the slowing for this step.
      body.atkShape = -1;
      return;
    }
    body.atkPhase++;
    body.atkT = 0;
  }
  slowForAttack(body, SHAPES[body.atkShape], PHASES[body.atkPhase]);
}

/**
 * Backs the body off by half the overlap. With radii of 20 and 20 and a gap of 30 the overlap is
 * 10, so it moves 5 away. At a gap of 0 there is no direction to move in, so nothing happens. The
 * push may end inside an obstacle, hence the nudge afterwards.
 */
function giveWay(view: PredictionView, body: FighterKinematics, other: Circle): void {
  const gap = distance(body, other);
  if (gap === 0 || gap >= body.r + other.r) return;
  moveTowards(body, other, gap, -(body.r + other.r - gap) / 2);
  nudgeOut(view, body);
}
