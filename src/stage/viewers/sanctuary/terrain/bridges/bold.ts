// From far the planks and ropes of a bridge would be a grey thread. The overview draws each bridge anew from few bold
// parts, between the coasts where the islands stand there.
import { Euler, Quaternion, Vector3 } from 'three';
import { times } from '../../../../../game/core/numbers';
import { type Course, turnAlong } from './course';
import type { DeckLine, Span } from './deck-line';
import { BOLD_LOOKS, type BoldLook } from './looks';
import { courseInOverview } from './overview-hang';
import type { Timber } from './timbers';

/** In map pixels, where an island has its size on the map: across the bridge, up and along it. */
const PLANK = { every: 78, size: [150, 18, 60], fewest: 3 } as const;
/** Dark, and a little wider than the planks: it shows between them and round them. */
const BED = { down: 14, size: [178, 12, 84] } as const;
const RAIL = { bay: 3, aside: 82, post: [22, 92, 22], rope: 15, up: 84, hangs: 22 } as const;
/** Its landings face the deck as it runs this share of its length further on. */
const LANDING = { size: [212, 30, 120], inland: 36, faces: 0.08 } as const;
const GATE = { aside: 94, post: [38, 118, 38], cap: [56, 26, 56] } as const;
/** Of the whole deck, or the turf that hangs over the coasts would show between its planks. */
const LIFT = 18;
/** How the last plank before a gap hangs. */
const LOOSE = { down: 16, droop: 0.5, askew: 0.4 };
/** What still stands of a broken one. Between them only its ropes lead on. */
const STUMPS: readonly Span[] = [
  { from: 0, to: 0.3, breaks: 1 },
  { from: 0.82, to: 1, breaks: -1 },
];
const MISSING_COLOUR = 0xfff6d8;
const UPRIGHT = new Quaternion();
const SIDES = [-1, 1] as const;

interface BoldBridge {
  line: DeckLine;
  course: Course;
  look: BoldLook;
  /** Of all its parts. */
  grown: number;
  planks: number;
}

type Size = readonly [across: number, up: number, along: number];

export function boldBridge(line: DeckLine, stands: readonly Vector3[], overview: number): BoldBridge {
  const ends = line.endsWhere(stands);
  for (const end of ends) end.y += LIFT * overview;
  const grown = overview * line.growthWhere(stands);
  const course = courseInOverview(line, ends, stands, overview);
  return {
    line,
    course,
    look: BOLD_LOOKS[line.isWhole ? 'whole' : 'broken'],
    grown,
    planks: Math.max(PLANK.fewest, Math.round(course.length / (PLANK.every * grown))),
  };
}

export function boldTimbers(bridge: BoldBridge): Timber[] {
  const spans = bridge.line.isWhole ? bridge.line.spans : STUMPS;
  return [
    ...spans.flatMap((span) => deck(bridge, span)),
    ...rails(bridge, spans),
    ...landing(bridge, 0),
    ...landing(bridge, 1),
  ];
}

/** The planks that a broken bridge lacks: from far they show that one can be built there, and to which island. */
export function missingPlanks(bridge: BoldBridge): Timber[] {
  if (bridge.line.isWhole) return [];
  const [near, far] = STUMPS;
  return slotsOf(bridge, { from: near.to, to: far.from }).map((slot) => {
    const share = shareOf(bridge, slot);
    return part(bridge, place(bridge, share), bridge.course.frame(share), PLANK.size, MISSING_COLOUR);
  });
}

function deck(bridge: BoldBridge, span: Span): Timber[] {
  const { line, course, look } = bridge;
  const slots = slotsOf(bridge, span);
  const loose = span.breaks === 1 ? slots.at(-1) : span.breaks === -1 ? slots[0] : undefined;
  return slots.flatMap((slot): Timber[] => {
    const share = shareOf(bridge, slot);
    const turn = course.frame(share);
    const color = look.planks[slot % look.planks.length];
    if (slot !== loose)
      return [
        part(bridge, place(bridge, share, 0, -BED.down), turn, BED.size, look.bed),
        part(bridge, place(bridge, share), turn, PLANK.size, color),
      ];
    const droop = new Euler(LOOSE.droop * span.breaks, LOOSE.askew * (line.chance(slot) - 0.5), 0);
    turn.multiply(new Quaternion().setFromEuler(droop));
    return [part(bridge, place(bridge, share, 0, -LOOSE.down), turn, PLANK.size, color)];
  });
}

/** Ropes from coast to coast on both sides, and posts that hold them wherever there is a deck. */
function rails(bridge: BoldBridge, spans: readonly Span[]): Timber[] {
  const bays = times(bridge.planks, (slot) => slot).filter((slot) => slot % RAIL.bay === 1);
  const shares = bays.map((slot) => shareOf(bridge, slot));
  const posts = shares.filter((share) => spans.some(({ from, to }) => share > from && share < to));
  // The gates hold the ropes' ends.
  const holds = [0, ...shares, 1];
  return SIDES.flatMap((side) => {
    const at = (share: number, up: number) => place(bridge, share, side * RAIL.aside, up);
    const ropes = holds.slice(1).flatMap((share, index) => {
      const middle = at((holds[index] + share) / 2, RAIL.up - RAIL.hangs);
      return [rope(bridge, at(holds[index], RAIL.up), middle), rope(bridge, middle, at(share, RAIL.up))];
    });
    const { post } = bridge.look;
    return [
      ...ropes,
      ...posts.map((share) => part(bridge, at(share, RAIL.post[1] / 2), UPRIGHT, RAIL.post, post)),
    ];
  });
}

function rope({ look, grown }: BoldBridge, from: Vector3, to: Vector3): Timber {
  const way = to.clone().sub(from);
  const length = way.length();
  return {
    at: from.clone().lerp(to, 0.5),
    turn: turnAlong(way.normalize()),
    size: new Vector3(RAIL.rope * grown, RAIL.rope * grown, length),
    color: look.rope,
  };
}

/** A broad threshold on the coast between two capped posts, in line with the deck that begins there. */
function landing(bridge: BoldBridge, end: 0 | 1): Timber[] {
  const { course, look, grown } = bridge;
  const beside = end === 0 ? LANDING.faces : 1 - LANDING.faces;
  const along = course.tangent(beside).setY(0).normalize();
  const across = course.across(beside);
  const turn = turnAlong(along);
  const inland = (end === 0 ? -1 : 1) * LANDING.inland * grown;
  const threshold = place(bridge, end).addScaledVector(along, inland);
  return [
    part(bridge, threshold, turn, LANDING.size, look.landing),
    ...SIDES.flatMap((side) => {
      const at = (up: number) => place(bridge, end, 0, up).addScaledVector(across, side * GATE.aside * grown);
      return [
        part(bridge, at(GATE.post[1] / 2), turn, GATE.post, look.post),
        part(bridge, at(GATE.post[1]), turn, GATE.cap, look.cap),
      ];
    }),
  ];
}

function slotsOf({ planks }: BoldBridge, { from, to }: Pick<Span, 'from' | 'to'>): number[] {
  return times(planks, (slot) => slot).filter((slot) => slot / planks >= from && (slot + 1) / planks <= to);
}

function shareOf({ planks }: BoldBridge, slot: number): number {
  return (slot + 0.5) / planks;
}

function place({ course, grown }: BoldBridge, share: number, aside = 0, up = 0): Vector3 {
  return course.point(share, aside * grown, up * grown);
}

function part({ grown }: BoldBridge, at: Vector3, turn: Quaternion, size: Size, color: number): Timber {
  return { at, turn, size: new Vector3(...size).multiplyScalar(grown), color };
}
