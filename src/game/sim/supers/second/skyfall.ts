// Sky markers: blasts that announce themselves on the ground and land in a pattern.
import { TAU } from '../../../core/numbers';
import { hashText, makeRng, type RngState, rng } from '../../../core/rng';
import type { DuelState, FallLook, Fighter, Point, ZoneEffect, ZoneOptions } from '../../types';
import { clampPoint } from '../../world/bounds';
import { pointAt } from '../../world/geometry';
import { ahead } from '../aiming';
import { CAPS } from './caps';
import { addZone2 } from './zones';

const ORIGIN = { x: 0, y: 0 };

/** Unit offsets: x runs along the pattern's angle, y across it. */
export const PATTERNS = {
  ring5: unitRing(5, -Math.PI / 2),
  triangle3: unitRing(3, 0),
  cross3: [0, -1, 1].map((y) => ({ x: 0, y })),
  line5: [0, 1, 2, 3, 4].map((x) => ({ x, y: 0 })),
};

interface SkyfallPlan extends Pick<ZoneOptions, 'status' | 'vt' | 'leave'> {
  pattern: keyof typeof PATTERNS | 'scatter';
  center?: Point;
  /** The pattern's angle; the caster's aim when absent. */
  a?: number;
  size: number;
  /** How many of the pattern's points, or of the scatter. */
  n?: number;
  r: number;
  dmg: number;
  /** Seconds to the first impact, and from one to the next. */
  delay: number;
  stagger?: number;
  fall?: FallLook;
}

/** A marker outlasts its impact by this much. */
export const MARKER_LINGER = 0.5;

const DEFAULT_DISTANCE = 250;
const DEFAULT_SCATTER = 12;

/** Places as many markers as the match's budget still allows. */
export function skyfall(state: DuelState, caster: Fighter, plan: SkyfallPlan): ZoneEffect[] {
  const { r, dmg, status, vt, leave, stagger = 0, fall = 'rock' } = plan;
  const pending = state.effects.filter((effect) => effect.kind === 'zone' && effect.ex?.sk && !effect.fired);
  const points = patternPoints(state, caster, plan).slice(0, Math.max(0, CAPS.markers - pending.length));
  return points.map((point, index) =>
    skyMarker(state, caster, fall, index, {
      ...clampPoint(state, point),
      r,
      delay: plan.delay + index * stagger,
      dmg,
      status,
      vt,
      leave,
    }),
  );
}

/** One marker, whatever the budget. */
export function skyMarker(
  state: DuelState,
  caster: Fighter,
  fall: FallLook,
  index: number,
  blast: ZoneOptions & { delay: number },
): ZoneEffect {
  return addZone2(state, caster, 'blast', {
    ...blast,
    t: blast.delay + MARKER_LINGER,
    ex: { sk: 1, fl: fall, i: index },
  });
}

/** A stream for one cast alone, so that a scatter leaves the match's own stream untouched. */
export function rngFor(state: Pick<DuelState, 'seed'>, index: number, tag: string, tick: number): RngState {
  return makeRng(
    state.seed ^ hashText(tag) ^ Math.imul(index + 1, 0x9e3779b1) ^ Math.imul(tick + 1, 0x85ebca6b),
  );
}

function patternPoints(state: DuelState, caster: Fighter, plan: SkyfallPlan): Point[] {
  const { pattern, size, center = ahead(caster, DEFAULT_DISTANCE), a = caster.aim } = plan;
  if (pattern !== 'scatter')
    return PATTERNS[pattern].slice(0, plan.n).map(({ x, y }) => pointAt(center, a, x * size, y * size));
  const stream = rngFor(state, caster.idx, 'super', state.tick);
  return Array.from({ length: plan.n ?? DEFAULT_SCATTER }, () => {
    const angle = rng(stream) * TAU;
    return pointAt(center, angle, Math.sqrt(rng(stream)) * size);
  });
}

function unitRing(count: number, firstAngle: number): Point[] {
  return Array.from({ length: count }, (_, index) => pointAt(ORIGIN, firstAngle + (index * TAU) / count, 1));
}
