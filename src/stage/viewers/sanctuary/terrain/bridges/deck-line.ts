// The line a bridge hangs along: from inside one coast to inside the other, sagging between them.
import { Matrix4, Quaternion, Vector3 } from 'three';
import { sineHash } from '../../../../../game/core/noise';
import { ISLAND_IDS, ISLANDS, type IslandId, islandCenter } from '../../../../../game/meta/sanctuary/islands';
import { crossingsOf, type Point } from '../../../../../game/meta/sanctuary/shapes';
import type { Outline } from '../../../../kit3d/geometry';
import type { SceneBridge } from '../../../protocol/sanctuary';
import { DEPTH_SCALE, type IslandRing } from '../../shared';
import { ringOutline } from '../ring';

/** A stretch of the deck that is still there, in shares of its length. */
export interface Span {
  from: number;
  to: number;
  /** The end at which a broken bridge stops: 1 the later, -1 the earlier, 0 none. */
  breaks: -1 | 0 | 1;
}

/** The island at one end: its place in the list of islands, its middle and its coast. */
interface Bank {
  island: number;
  middle: Vector3;
  coast: Outline;
}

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
/** The islands stand where the map has them. */
const UNMOVED = ISLAND_IDS.map(() => new Vector3());

export class DeckLine {
  readonly isWhole: boolean;
  readonly spans: readonly Span[];
  /** Level directions, along the bridge and across it. */
  readonly along: Vector3;
  readonly across: Vector3;
  /** Places for planks, from 0 to this number. */
  readonly slots: number;
  private readonly banks: readonly [Bank, Bank];
  private readonly start: Vector3;
  private readonly end: Vector3;
  private readonly sag: number;

  constructor(
    { a, b, open }: SceneBridge,
    rings: ReadonlyMap<string, IslandRing>,
    readonly index: number,
  ) {
    this.banks = [bankOf(a, rings.get(a)), bankOf(b, rings.get(b))];
    [this.start, this.end] = this.endsWhere(UNMOVED);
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

  /** Along the world's x and z. */
  get endsOnMap(): readonly number[] {
    const { start, end } = this;
    return [start.x, start.z, end.x, end.z];
  }

  /** The ends on both coasts, while the islands stand as the view's uniform says. */
  endsWhere(stands: readonly Vector3[]): [Vector3, Vector3] {
    const [near, far] = this.banks;
    const way = stood(far.middle, stands[far.island]).sub(stood(near.middle, stands[near.island]));
    const start = stood(bridgehead(near, way), stands[near.island]);
    const end = stood(bridgehead(far, way.negate()), stands[far.island]);
    return [start.setY(END_HEIGHT), end.setY(END_HEIGHT)];
  }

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
    return sineHash(31 * this.index + part);
  }
}

function bankOf(id: IslandId, ring: IslandRing | undefined): Bank {
  const onGround = ({ x, y }: Point) => ({ x, y: y * DEPTH_SCALE });
  const { x, y } = onGround(islandCenter(id));
  return {
    island: ISLAND_IDS.indexOf(id),
    middle: new Vector3(x, 0, y),
    coast: ring ? ringOutline(ring) : ISLANDS[id].outline.map(onGround),
  };
}

/** Where a bridge along `way` ends: a little inside the coast. */
function bridgehead({ middle, coast }: Bank, way: Vector3): Vector3 {
  const share = Math.max(0, ...crossingsOf(coast, { x: middle.x, y: middle.z }, { x: way.x, y: way.z }));
  return middle.clone().addScaledVector(way, share - OVERHANG / Math.max(1, way.length()));
}

/** Where a point of the island is that stands so: one of the view's `uStands`. */
function stood(at: Vector3, { x, y, z: growth }: Vector3): Vector3 {
  return at
    .clone()
    .multiplyScalar(1 + growth)
    .add({ x, y: 0, z: y });
}
