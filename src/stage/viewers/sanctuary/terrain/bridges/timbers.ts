// Everything of a bridge that is a piece of wood: planks, beams, posts, gates and landings.
import { Euler, Quaternion, Vector3 } from 'three';
import type { DeckLine, Span } from './deck-line';
import { BROKEN_LOOK, type BridgeLook, WHOLE_LOOK } from './looks';

export interface Timber {
  at: Vector3;
  turn: Quaternion;
  /** Across the bridge, up and along it. */
  size: Vector3;
  color: number;
}

/**
 * The ropes use it too, so that the handrails run along the tops of the posts.
 */
export const RAIL_OFFSET = 26;
const PLANK = { width: 56, splinter: 34, thickness: 7, length: 18 };
const BEAM = { every: 4, size: [64, 5, 7] } as const;
/**
 * Centred at 14, a post ends at 27.5, inside the handrail at 28 with its radius of 2.6.
 */
const RAIL_POST = { every: 2, size: [4, 27, 4] } as const;
/** Planks this near to the break hang loose, or have gone. */
const DAMAGED = 4;
const LOOSE_PLANKS = 3;
/**
 * One object for all rail posts, so nobody may turn it in place.
 */
const UPRIGHT = new Quaternion();
const ENDS = [0, 1] as const;
const SIDES = [-1, 1] as const;

export function bridgeTimbers(line: DeckLine): Timber[] {
  const look = line.isWhole ? WHOLE_LOOK : BROKEN_LOOK;
  return [
    ...line.spans.flatMap((span) => planks(line, span, look)),
    ...line.spans.flatMap((span) => (span.breaks === 0 ? [] : brokenEnd(line, span, look))),
    ...ENDS.flatMap((end) => gate(line, end, look)),
  ];
}

function planks(line: DeckLine, span: Span, look: BridgeLook): Timber[] {
  // The tiny margin catches rounding: 0.07 * 100 comes out just above 7, and without it plank 7
  // would be skipped.
  const first = Math.ceil(span.from * line.slots - 1e-6);
  const last = Math.floor(span.to * line.slots + 1e-6);
  const timbers: Timber[] = [];
  for (let slot = first; slot <= last; slot++) {
    // Slots between the plank and the break. A whole span counts as far enough away everywhere,
    // which gives no damage.
    const fromBreak = span.breaks === 0 ? DAMAGED : span.breaks === 1 ? last - slot : slot - first;
    // 1 at the break, then 0.75, 0.5 and 0.25, and 0 from the fourth slot on.
    const damage = Math.max(0, (DAMAGED - fromBreak) / DAMAGED);
    // The plank at the break itself always stays. The next one goes if its number is below about
    // 0.41, the one after below 0.275. The slot is scrambled so that this number is not the one
    // that shapes the plank.
    if (fromBreak > 0 && line.chance(7 * slot + 3) < 0.55 * damage) continue;
    timbers.push(plank(line, slot, span, damage, look));
    // Beams and rail posts stop where the damage starts; `brokenEnd` puts its snapped posts there
    // instead.
    if (damage === 0) timbers.push(...supports(line, slot, slot - first, look));
  }
  return timbers;
}

function plank(line: DeckLine, slot: number, { breaks }: Span, damage: number, look: BridgeLook): Timber {
  const share = slot / line.slots;
  const chance = line.chance(slot);
  // `breaks` gives the sign, so that planks on both sides tip towards the gap. At the break a
  // chance of 0.5 makes 0.43 radians.
  const droop = damage * (0.18 + 0.5 * chance) * breaks;
  const yaw = line.isWhole ? 0.03 * (chance - 0.5) : (chance - 0.5) * (0.14 + 0.5 * damage);
  const width = damage > 0 && chance > 0.6 ? PLANK.splinter : PLANK.width + 5 * (chance - 0.5);
  return {
    at: line.point(share, 0, -12 * damage ** 2),
    turn: line.frame(share).multiply(new Quaternion().setFromEuler(new Euler(droop, yaw, 0, 'YXZ'))),
    size: new Vector3(width, PLANK.thickness, PLANK.length + 4 * chance),
    color: look.planks[Math.floor(look.planks.length * chance)],
  };
}

function supports(line: DeckLine, slot: number, place: number, look: BridgeLook): Timber[] {
  const share = slot / line.slots;
  const beam = {
    at: line.point(share, 0, -7),
    turn: line.frame(share),
    size: new Vector3(...BEAM.size),
    color: look.beam,
  };
  const posts = SIDES.map((side) => ({
    at: line.point(share, side * RAIL_OFFSET, 14),
    turn: UPRIGHT,
    size: new Vector3(...RAIL_POST.size),
    color: look.post,
  }));
  // Beams are counted from the start of the span, so each one begins with a beam if its first
  // plank is sound. Posts go by the slot's number on the whole bridge.
  return [...(place % BEAM.every === 0 ? [beam] : []), ...(slot % RAIL_POST.every === 0 ? posts : [])];
}

/** Planks that dangle from the break, and the snapped posts beside it. */
function brokenEnd(line: DeckLine, { from, to, breaks }: Span, look: BridgeLook): Timber[] {
  const share = breaks === 1 ? to : from;
  const outward = line.tangent(share).multiplyScalar(breaks);
  // Each plank hangs lower, further out and narrower than the one before: 24, 44 and 64 down, 17,
  // 20 and 23 out, and 47, 44 and 41 wide.
  const loose = Array.from({ length: LOOSE_PLANKS }, (_, index): Timber => {
    const step = index + 1;
    const roll = 0.7 * (line.chance(11 * step + 5 * breaks) - 0.5);
    return {
      at: line.point(share, 0, -20 * step - 4).addScaledVector(outward, 14 + 3 * step),
      turn: line.frame(share).multiply(new Quaternion().setFromEuler(new Euler(0.9 * breaks, 0, roll))),
      size: new Vector3(50 - 3 * step, 6, 13),
      color: look.planks[step % look.planks.length],
    };
  });
  // Two and a half slots back from the gap. With 40 slots and a break at 0.4 the posts stand at
  // 0.3375.
  const postShare = share - (2.5 / line.slots) * breaks;
  const posts = SIDES.flatMap((side): Timber[] => [
    {
      at: line.point(postShare, side * RAIL_OFFSET, 8),
      turn: UPRIGHT,
      size: new Vector3(6, 18, 6),
      color: look.gate,
    },
    {
      at: line.point(postShare, side * (RAIL_OFFSET + 6), 23),
      turn: new Quaternion().setFromAxisAngle(line.along, 0.9 * side),
      size: new Vector3(4.5, 17, 4.5),
      color: look.snapped,
    },
  ]);
  return [...loose, ...posts];
}

/** Two capped posts on a broad threshold. */
function gate(line: DeckLine, end: 0 | 1, look: BridgeLook): Timber[] {
  const turn = line.frame(end);
  const posts = SIDES.flatMap((side): Timber[] => {
    const part = (up: number, width: number, height: number, color: number): Timber => ({
      at: line.point(end, side * (RAIL_OFFSET + 3), up),
      turn,
      color,
      size: new Vector3(width, height, width),
    });
    // Stacked with a little overlap, so no gap shows: the post ends at 41, the broad cap reaches
    // from 39.5 to 46.5, and the small one starts at 46.
    return [part(16, 12, 50, look.gate), part(43, 17, 7, look.cap), part(50, 9, 8, look.cap)];
  });
  // The sign is turned round again below, so the slab moves by -10 along the line at end 0 and by
  // 10 at end 1. If `along` leads from end 0 to end 1, 27 of its 34 lie beyond the deck and 7
  // under it.
  const inward = end === 0 ? 10 : -10;
  const landing: Timber = {
    at: line.point(end, 0, -3).addScaledVector(line.along, -inward),
    turn,
    size: new Vector3(78, 9, 34),
    color: look.landing,
  };
  return [...posts, landing];
}
