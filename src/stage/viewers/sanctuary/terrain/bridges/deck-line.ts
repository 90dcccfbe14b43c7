// The line a bridge hangs along: from inside one coast to inside the other, sagging between them.
import { Vector3 } from 'three';
import { sineHash } from '../../../../../game/core/noise';
import { ISLAND_IDS, ISLANDS, type IslandId, islandCenter } from '../../../../../game/meta/sanctuary/islands';
import { crossingsOf, type Point } from '../../../../../game/meta/sanctuary/shapes';
import type { Outline } from '../../../../kit3d/geometry';
import type { SceneBridge } from '../../../protocol/sanctuary';
import { DEPTH_SCALE, type IslandRing, stoodAt } from '../../shared';
import { ringOutline } from '../ring';
import { Course } from './course';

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
type Banks = readonly [Bank, Bank];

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

export class DeckLine extends Course {
  readonly isWhole: boolean;
  readonly spans: readonly Span[];
  /** Places for planks, from 0 to this number. */
  readonly slots: number;
  private readonly banks: Banks;
  private readonly home: Bank;

  constructor(
    { a, b, open }: SceneBridge,
    rings: ReadonlyMap<string, IslandRing>,
    readonly index: number,
  ) {
    const banks: Banks = [bankOf(a, rings.get(a)), bankOf(b, rings.get(b))];
    const [start, end] = endsBetween(banks, UNMOVED);
    super(start, end, new Vector3(0, -Math.min(SAG.most, SAG.share * start.distanceTo(end)), 0));
    this.banks = banks;
    this.home = bankOf('earth', rings.get('earth'));
    this.slots = Math.max(FEWEST_PLANKS, Math.round(this.length / PLANK_SPACING));
    this.isWhole = open;
    this.spans = open ? WHOLE : BROKEN;
  }

  /** Along the world's x and z. */
  get endsOnMap(): readonly number[] {
    const { start, end } = this;
    return [start.x, start.z, end.x, end.z];
  }

  /** The ends on both coasts, while the islands stand as the view's uniform says. */
  endsWhere(stands: readonly Vector3[]): [Vector3, Vector3] {
    return endsBetween(this.banks, stands);
  }

  /** Home's, for a bridge between two other islands. */
  coastToPass(stands: readonly Vector3[]): Vector3[] {
    const { island, coast } = this.home;
    if (this.banks.some((bank) => bank.island === island)) return [];
    return coast.map(({ x, y }) => stoodAt(stands[island], new Vector3(x, 0, y)));
  }

  /** How large the smaller of both islands is drawn then. */
  growthWhere(stands: readonly Vector3[]): number {
    return 1 + Math.min(...this.banks.map(({ island }) => stands[island].z));
  }

  /** From 0 to 1, the same at every build. */
  chance(part: number): number {
    return sineHash(31 * this.index + part);
  }
}

function endsBetween([near, far]: Banks, stands: readonly Vector3[]): [Vector3, Vector3] {
  const way = stoodAt(stands[far.island], far.middle).sub(stoodAt(stands[near.island], near.middle));
  const start = stoodAt(stands[near.island], bridgehead(near, way));
  const end = stoodAt(stands[far.island], bridgehead(far, way.negate()));
  return [start.setY(END_HEIGHT), end.setY(END_HEIGHT)];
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
