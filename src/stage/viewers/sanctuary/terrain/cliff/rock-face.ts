// The wall round an island as one surface: a place is how far along the coast, how far out and how high. Towards the
// clouds it grows smoother and draws in, so an island tapers.
import { Vector3 } from 'three';
import { lerp, smoothstep } from '../../../../../game/core/numbers';
import { centroid } from '../../../../kit3d/geometry';
import type { IslandRing, RingPoint } from '../../shared';
import { outwardNormals, ringLength, ringOutline } from '../ring';

/** Below, the wall draws in until only `size` of the island's width is left at the foot. */
const TAPER = { from: -130, foot: -540, size: 0.6, softness: 0.8 };
const SMOOTHING_PASSES = 24;

export class RockFace {
  readonly length: number;
  private readonly spacing: number;
  private readonly outward: RingPoint[];
  private readonly soft: IslandRing;
  private readonly centre: { x: number; y: number };

  constructor(private readonly ring: IslandRing) {
    this.length = ringLength(ring);
    this.spacing = this.length / ring.length;
    this.outward = outwardNormals(ring);
    this.soft = smoothed(ring, SMOOTHING_PASSES);
    this.centre = centroid(ringOutline(ring));
  }

  /** `along` may run past the end, which is the start. */
  spot(along: number, reach: number, y: number): Vector3 {
    const { ring, soft, centre } = this;
    const { index, next, share } = this.between(along);
    const softness = TAPER.softness * smoothstep(TAPER.from / 2, TAPER.foot, y);
    const drawn = Math.max(0, (y - TAPER.from) / (TAPER.foot - TAPER.from));
    const size = lerp(1, TAPER.size, drawn ** 1.3);
    const out = this.outwardAt(along);
    const edge = (axis: 'x' | 'z') =>
      lerp(
        lerp(ring[index][axis], ring[next][axis], share),
        lerp(soft[index][axis], soft[next][axis], share),
        softness,
      );
    return new Vector3(
      lerp(centre.x, edge('x'), size) + out.x * reach,
      y,
      lerp(centre.y, edge('z'), size) + out.z * reach,
    );
  }

  outwardAt(along: number): RingPoint {
    const { index, next, share } = this.between(along);
    const x = lerp(this.outward[index].x, this.outward[next].x, share);
    const z = lerp(this.outward[index].z, this.outward[next].z, share);
    const size = Math.hypot(x, z) || 1;
    return { x: x / size, z: z / size };
  }

  /** Whether the wall can face the fixed camera there. */
  isSeen(along: number): boolean {
    return this.outwardAt(along).z > -0.25;
  }

  /** Cuts the whole way round into pieces of chance lengths: where each begins, and at last where the first ends. */
  cuts([shortest, longest]: readonly [number, number], random: () => number): number[] {
    const cuts = [0];
    while (cuts[cuts.length - 1] < this.length)
      cuts.push(cuts[cuts.length - 1] + lerp(shortest, longest, random()));
    const fit = this.length / cuts[cuts.length - 1];
    return cuts.map((cut) => cut * fit);
  }

  private between(along: number): { index: number; next: number; share: number } {
    const { length } = this.ring;
    const place = (((along / this.spacing) % length) + length) % length;
    const index = Math.floor(place) % length;
    return { index, next: (index + 1) % length, share: place - Math.floor(place) };
  }
}

function smoothed(ring: IslandRing, passes: number): IslandRing {
  if (passes === 0) return ring;
  const mean = (axis: 'x' | 'z', index: number) => {
    const before = ring[(index + ring.length - 1) % ring.length][axis];
    return (before + 2 * ring[index][axis] + ring[(index + 1) % ring.length][axis]) / 4;
  };
  const next = ring.map((_, index) => ({ x: mean('x', index), z: mean('z', index) }));
  return smoothed(next, passes - 1);
}
