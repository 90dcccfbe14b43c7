// Plays an attack once, unseen, to find a distance at which it lands and to learn how far and how long it reaches.
import { attempt } from '../../../../game/core/report';
import { type DuelState, FIXED_DT } from '../../../../game/sim';
import { bodySize } from '../../../kit3d/models/body-size';
import { whenIdle } from '../../../kit3d/models/warm-textures';
import {
  type Attack,
  BOUNCE,
  BOUNCE_DUMMY_Y,
  buildPreviewDuel,
  type Offset,
  type Setup,
  stepPreview,
  ticksOf,
} from './duel';

/** Lengths are the simulation's. */
interface Cast {
  readonly range: number;
  readonly mechanic: string;
  /**
   * Radius of the attacker; dummyR is that of the target. Together they set the nearest distance
   * worth trying.
   */
  readonly r: number;
  readonly dummyR: number;
  /** How tall the attacker's model is in a match. */
  readonly matchH: number;
}

export interface PreviewPlan extends Setup, Cast {
  /** The attack fired or was cast. */
  ok: boolean;
  /** How far it reaches ahead of the attacker and to the side. */
  fwd: number;
  /**
   * Measured without sign, so a reach to the left and one to the right count alike.
   */
  lat: number;
  /** Seconds from the press to the last thing that happens. */
  life: number;
  hitDummy: boolean;
  /**
   * Counts hit events, not dummies: one extra dummy hit twice adds 2.
   */
  hitExtra: number;
  /** The name of the super. */
  title: string;
}

export const PRESS_AT = 0.38;
/**
 * Counted from the first tick, not from the press, and ends a rehearsal that never falls quiet.
 */
export const MAX_PREVIEW_SECONDS = 7;

/**
 * Decides where extra dummies stand for a basic attack. A mechanic in none of these lists gets no
 * extras.
 */
const MECHANICS = {
  chain: ['chain', 'talonbounce', 'tetherlash', 'venomlink', 'tidepair', 'featherfield'],
  bounce: ['sparkbounce', 'ricochetclaw'],
  line: ['sawboomerang', 'boomerang', 'crosslance', 'rearlance', 'pounce', 'gallop', 'clawlunge', 'markshot'],
  spread: [
    ...['shotgun', 'gustfan', 'swoop', 'quillring', 'starcluster', 'split', 'orbitburst', 'halo', 'puddle'],
    ...['thornmine', 'sporemine', 'foxmine', 'crystalmine'],
  ],
};
/** Shares of the range, in the order in which they are tried. */
const TRIED = { near: [0.8, 0.66, 0.52, 0.4, 0.3, 0.2], far: [1, 1.25, 1.5] };
/** In heights of the attacker. */
const HEIGHTS = { gap: 0.35, farthest: 3.6, fwd: 9, lat: 5 };
/**
 * Serves only to build the duel from which the cast is read; a tried distance replaces it before
 * anything is rehearsed.
 */
const PROBE_DISTANCE = 300;
const SHORTEST_LIFE = 0.8;
/**
 * Both must have passed before a rehearsal ends early: this many ticks since the press, and a
 * quarter of a second without activity.
 */
const QUIET = { notBefore: 12, ticks: ticksOf(0.25) };
const IDLE = { limitMs: 2000, fallbackMs: 50 };

/** Of one creature only. */
let kept = { creature: '', plans: new Map<string, PreviewPlan>() };

/**
 * Asking for another creature or stage drops all kept plans. Callers share the kept object, so
 * changing a returned plan changes it for the next caller too. If planning throws, nothing is
 * stored and the next call tries again.
 */
export function planFor(attack: Attack): PreviewPlan {
  const creature = `${attack.sp}:${attack.stage}`;
  if (kept.creature !== creature) kept = { creature, plans: new Map() };
  const plan = kept.plans.get(attack.kind) ?? planPreview(attack);
  kept.plans.set(attack.kind, plan);
  return plan;
}

/**
 * Each kind waits for its own idle moment, so the two simulations need not run in one go.
 */
export function prePlan({ sp, stage }: Omit<Attack, 'kind'>): void {
  for (const kind of ['basic', 'super'] as const)
    whenIdle(
      () => attempt('viewer.prePlan', () => planFor({ sp, stage, kind })),
      IDLE.limitMs,
      IDLE.fallbackMs,
    );
}

/**
 * A bouncing basic attack is rehearsed once, at the fixed distance with the wall. Other basic
 * attacks take the first distance that hits the dummy, or the first one tried if none does. A
 * super takes the first distance whether it hits or not.
 */
export function planPreview(attack: Attack, pressAt = PRESS_AT): PreviewPlan {
  const probe = { ...attack, dist: PROBE_DISTANCE, extras: [], bounce: false, pressTick: ticksOf(pressAt) };
  const cast = castOf(probe);
  const trialAt = (dist: number) => trial({ ...probe, dist }, cast);
  if (attack.kind === 'basic' && MECHANICS.bounce.includes(cast.mechanic))
    return rehearse({ ...probe, dist: BOUNCE.dist, bounce: true }, cast);

  // A Set keeps the order of insertion, so the preferred distance comes first and equal ones are
  // simulated once.
  const [first, ...others] = distancesFor(cast);
  const fallback = trialAt(first);
  if (attack.kind !== 'basic' || fallback.hitDummy) return fallback;
  for (const dist of others) {
    const plan = trialAt(dist);
    if (plan.hitDummy) return plan;
  }
  return fallback;
}

function castOf(probe: Setup): Cast {
  const { sp, stage } = probe;
  const [{ r, range, mechanic }, dummy] = buildPreviewDuel(probe).fighters;
  const matchH = bodySize(sp, stage).height;
  return { r, range, mechanic: mechanic ?? '', dummyR: dummy.r, matchH };
}

/**
 * With range 1000, height 100 and both radii 30, the nearest is 95 and the near shares are capped
 * at 360. 800, 660, 520 and 400 all become 360, which leaves 360, 300, 200, 1000, 1250 and 1500.
 * The far shares are not capped, so they may leave the view, but they come last.
 */
function distancesFor({ r, dummyR, matchH, range }: Cast): Set<number> {
  const nearest = r + dummyR + HEIGHTS.gap * matchH;
  const inView = TRIED.near.map((share) => Math.min(range * share, HEIGHTS.farthest * matchH));
  return new Set(
    [...inView, ...TRIED.far.map((share) => range * share)].map((dist) => Math.max(nearest, dist)),
  );
}

/** More dummies stand by only if the attack hits one of them. */
function trial(setup: Setup, cast: Cast): PreviewPlan {
  const extras = extraDummies(setup, cast);
  const plan = rehearse({ ...setup, extras }, cast);
  // The second rehearsal uses the setup without extras, so the reach is no longer widened by
  // dummies that are not shown.
  return extras.length > 0 && plan.hitExtra === 0 ? rehearse(setup, cast) : plan;
}

/**
 * Offsets count from the attacker, in steps of 3.2 dummy radii. With dist 360 and radius 30 a step
 * is 96, so at(0.6, 1.1) gives dx 417.6 and dy 105.6.
 */
function extraDummies({ kind, dist }: Setup, { mechanic, dummyR }: Cast): Offset[] {
  const at = (behind: number, aside: number) => ({
    dx: dist + 3.2 * dummyR * behind,
    dy: 3.2 * dummyR * aside,
  });
  if (kind !== 'basic') return [at(0.9, 1), at(0.9, -1)];
  if (MECHANICS.chain.includes(mechanic)) return [at(0.6, 1.1), at(0.2, -1.3)];
  if (MECHANICS.line.includes(mechanic)) return [at(1.1, 0)];
  return MECHANICS.spread.includes(mechanic) ? [at(0, 1.1), at(0, -1.1)] : [];
}

function rehearse(setup: Setup, cast: Cast): PreviewPlan {
  const { pressTick } = setup;
  const outcome = { ok: false, life: 0, hitDummy: false, hitExtra: 0, title: '' };
  // The reach starts at the dummies and can only grow while the duel runs, so they are in view
  // even if the attack falls short.
  const plan: PreviewPlan = { ...setup, ...cast, ...outcome, ...reachOfDummies(setup, cast.dummyR) };
  const state = buildPreviewDuel(setup);
  let lastActive = pressTick;
  for (let tick = 0; tick < ticksOf(MAX_PREVIEW_SECONDS); tick++) {
    stepPreview(state, setup, tick);
    noteEvents(plan, state);
    const isInPlay = noteReach(plan, state);
    // Events count as activity whoever caused them, while isInPlay looks at the attacker's things
    // alone. What happens before the press is ignored.
    if (tick >= pressTick && (isInPlay || state.events.length > 0)) lastActive = tick;
    if (tick > pressTick + QUIET.notBefore && tick - lastActive >= QUIET.ticks) break;
  }
  plan.life = Math.max(SHORTEST_LIFE, (lastActive - pressTick) * FIXED_DT);
  // The caps come last and apply to the dummies' reach too: at height 100, at most 900 ahead and
  // 500 aside.
  plan.fwd = Math.min(plan.fwd, HEIGHTS.fwd * cast.matchH);
  plan.lat = Math.min(plan.lat, HEIGHTS.lat * cast.matchH);
  return plan;
}

function reachOfDummies({ dist, extras, bounce }: Setup, dummyR: number) {
  if (bounce)
    return {
      fwd: BOUNCE.wall + 24,
      lat: Math.max(BOUNCE_DUMMY_Y + dummyR + 10, BOUNCE.half * (1 + BOUNCE.aside)),
    };
  return {
    fwd: Math.max(dist, ...extras.map(({ dx }) => dx)) + dummyR,
    lat: Math.max(0, ...extras.map(({ dy }) => Math.abs(dy))) + dummyR,
  };
}

function noteEvents(plan: PreviewPlan, { events }: DuelState): void {
  for (const event of events) {
    if (event.type === 'hit') {
      // Fighter 0 is the attacker, 1 the dummy and those above 1 the extras. Later events never
      // undo a hit.
      plan.hitDummy ||= event.idx === 1;
      plan.hitExtra += Number(event.idx > 1);
    } else if (
      (event.type === 'fire' || event.type === 'magic' || event.type === 'super') &&
      event.idx === 0
    ) {
      plan.ok = true;
      if (event.type === 'super') plan.title ||= event.name;
    }
  }
}

/** Widens the plan to what the attacker has in play. False when that is nothing. */
function noteReach(
  plan: PreviewPlan,
  { fighters: [attacker], projectiles, effects, minions }: DuelState,
): boolean {
  const reach = (x: number, y: number, radius = 0): void => {
    // What lies behind the attacker gives a negative distance and widens nothing.
    plan.fwd = Math.max(plan.fwd, x - attacker.x + radius);
    plan.lat = Math.max(plan.lat, Math.abs(y - attacker.y) + radius);
  };
  const shots = projectiles.filter(({ ownerIdx }) => ownerIdx === 0);
  // Zones count even when their time is not above zero; other effects only while time is left.
  const lasting = effects.filter(({ o, t, kind }) => o === 0 && (t > 0 || kind === 'zone'));
  for (const { x, y, r } of shots) reach(x, y, r);
  for (const effect of lasting) {
    if (effect.kind === 'prismfield') reach(effect.x, effect.y, effect.r);
    if (effect.kind !== 'zone') continue;
    // A growing zone is measured at its full size from the start. Its second point, if it has one,
    // adds no radius; without one the next line changes nothing.
    reach(effect.x, effect.y, Math.max(effect.r, effect.growTo ?? 0));
    reach(effect.x2 ?? effect.x, effect.y2 ?? effect.y);
  }
  // Minions prolong the preview but do not widen it, and posts do not even prolong it.
  return (
    shots.length + lasting.length > 0 || minions.some(({ o, kind, t }) => o === 0 && kind !== 'post' && t > 0)
  );
}
