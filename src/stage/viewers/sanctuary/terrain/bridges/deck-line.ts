// The line a bridge hangs along: from inside one coast to inside the other, sagging between them.
import { Matrix4, Quaternion, Vector3 } from 'three';
import { sineHash } from '../../../../../game/core/noise';
import { clamp01 } from '../../../../../game/core/numbers';
import { type Outline, pointInPoly } from '../../../../kit3d/geometry';
import type { SceneBridge } from '../../../protocol/sanctuary';
import { DEPTH_SCALE, type IslandRing } from '../../shared';
import { ringOutline } from '../ring';
import { type Tie, tieTo } from '../shading/tied';

/** A stretch of the deck that is still there, in shares of its length. */
export interface Span {
  from: number;
  to: number;
  /** The end at which a broken bridge stops: 1 the later, -1 the earlier, 0 none. */
  breaks: -1 | 0 | 1;
}

/** Where a bridge leads on the map, how long it is, and how far aside of its middle a part of it hangs. */
type Course = readonly [alongX: number, alongZ: number, length: number, aside: number];

const UP = new Vector3(0, 1, 0);
/** Above the turf that hangs over the coast. */
const END_HEIGHT = 6;
const OVERHANG = 26;
const SAG = { share: 0.08, most: 110 };
const PLANK_SPACING = 28;
const FEWEST_PLANKS = 6;
const WHOLE: readonly Span[] = [{ from: 0, to: 1, breaks: 0 }];
const BROKEN: readonly Span[] = [
  { from: 0, to: 0.5, breaks: 1 },
  { from: 0.86, to: 1, breaks: -1 },
];
const SEARCH_STEPS = 25;
const BISECTIONS = 12;

export class DeckLine {
  readonly isWhole: boolean;
  readonly spans: readonly Span[];
  /** Level directions, along the bridge and across it. */
  readonly along: Vector3;
  readonly across: Vector3;
  /** Places for planks, from 0 to this number. */
  readonly slots: number;
  private readonly ends: readonly [from: number, to: number];
  private readonly start: Vector3;
  private readonly end: Vector3;
  private readonly sag: number;

  constructor(
    { a, b, ax, ay, bx, by, open }: SceneBridge,
    rings: ReadonlyMap<string, IslandRing>,
    private readonly seed: number,
  ) {
    const from = new Vector3(ax, END_HEIGHT, ay * DEPTH_SCALE);
    const to = new Vector3(bx, END_HEIGHT, by * DEPTH_SCALE);
    const inland = OVERHANG / Math.max(1, from.distanceTo(to));
    this.start = from.clone().lerp(to, coastCrossing(rings.get(a), from, to) - inland);
    this.end = to.clone().lerp(from, coastCrossing(rings.get(b), to, from) - inland);
    this.ends = [tieTo(a)[0], tieTo(b)[0]];
    const length = this.start.distanceTo(this.end);
    this.along = this.end.clone().sub(this.start).normalize();
    this.across = new Vector3(-this.along.z, 0, this.along.x);
    this.sag = Math.min(SAG.most, SAG.share * length);
    this.slots = Math.max(FEWEST_PLANKS, Math.round(length / PLANK_SPACING));
    this.isWhole = open;
    this.spans = open ? WHOLE : BROKEN;
  }

  /** A point of the deck, moved `aside` across it and `up`. */
  point(share: number, aside = 0, up = 0): Vector3 {
    // The power keeps the ends level where they lie on the ground.
    const drop = this.sag * Math.max(0, Math.sin(Math.PI * share)) ** 1.5;
    return this.start
      .clone()
      .lerp(this.end, share)
      .addScaledVector(this.across, aside)
      .addScaledVector(UP, up - drop);
  }

  /** How a thing near the bridge hangs on the two islands. */
  tieAt = ({ x, z }: Vector3): Tie => {
    const { start, end, along } = this;
    const way = (x - start.x) * along.x + (z - start.z) * along.z;
    return [...this.ends, clamp01(way / start.distanceTo(end))];
  };

  courseAt = ({ x, z }: Vector3): Course => {
    const { start, end, along, across } = this;
    return [along.x, along.z, start.distanceTo(end), (x - start.x) * across.x + (z - start.z) * across.z];
  };

  tangent(share: number): Vector3 {
    return this.point(Math.min(1, share + 0.01))
      .sub(this.point(Math.max(0, share - 0.01)))
      .normalize();
  }

  /** Turns a box so that its x runs across the bridge, its y up from the deck and its z along it. */
  frame(share: number): Quaternion {
    const along = this.tangent(share);
    const across = UP.clone().cross(along).normalize();
    return new Quaternion().setFromRotationMatrix(
      new Matrix4().makeBasis(across, along.clone().cross(across), along),
    );
  }

  /** From 0 to 1, the same at every build. */
  chance(part: number): number {
    return sineHash(31 * this.seed + part);
  }
}

/**
 * The share of the way at which the line leaves the island that it starts on. The map's coast can lie outside the one
 * drawn here, so the search begins behind the start.
 */
function coastCrossing(ring: IslandRing | undefined, from: Vector3, to: Vector3): number {
  if (!ring) return 0;
  const outline = ringOutline(ring);
  let crossing = 0;
  for (let step = -SEARCH_STEPS; step < SEARCH_STEPS; step++) {
    const [near, far] = [step / (2 * SEARCH_STEPS), (step + 1) / (2 * SEARCH_STEPS)];
    if (isInside(outline, from, to, near) && !isInside(outline, from, to, far))
      crossing = bisect(outline, from, to, near, far);
  }
  return crossing;
}

function bisect(outline: Outline, from: Vector3, to: Vector3, near: number, far: number): number {
  let [low, high] = [near, far];
  for (let round = 0; round < BISECTIONS; round++) {
    const middle = (low + high) / 2;
    if (isInside(outline, from, to, middle)) low = middle;
    else high = middle;
  }
  return (low + high) / 2;
}

function isInside(outline: Outline, from: Vector3, to: Vector3, share: number): boolean {
  return pointInPoly(from.x + (to.x - from.x) * share, from.z + (to.z - from.z) * share, outline);
}
