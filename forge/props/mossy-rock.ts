// The boulder of the meadows and the ridge: plain stone with soft facets, under one cap of moss.
import { type BufferGeometry, Vector3 } from 'three';
import { smoothstep, TAU, times } from '../../src/game/core/numbers';
import { hexColor } from '../../src/stage/kit3d/geometry/colors';
import type { Colourer } from '../../src/stage/kit3d/props/mesh/mesh-builder';
import { lathe, sculpt } from '../../src/stage/kit3d/props/mesh/shapes';
import { around, unit } from '../../src/stage/kit3d/props/mesh/space';
import { footShade } from '../../src/stage/kit3d/props/paint/stone';
import type { PropBuildContext } from '../../src/stage/kit3d/props/recipes/context';

interface Cut {
  normal: Vector3;
  offset: number;
}

/** The angle from the top, in radians, and how far the surface stands off the stone. */
interface RingPoint {
  polar: number;
  standOff: number;
}

const STONE = { low: hexColor(0x665c88), high: hexColor(0xc8bcc4), footShade: 0.5, footHeight: 0.42 };
const SEGMENTS = 28;
/** Angles from the top, in radians: it begins beneath the moss. */
const STONE_SPAN = { from: 0.5, to: 2.3, rings: 10 };
const FLANKS = { count: 5, jitter: 0.2, offset: [0.68, 0.82], rise: [0, 0.5] } as const;
const TOP = { offset: 0.86, lean: 0.3 };
const GROUND = { cut: -0.6, lift: 0.56 };
const SIZE = new Vector3(0.5, 0.62, 0.5);
/** How near a vertex must be to a cut to lie on it. */
const ON_CUT = 0.001;
/** From the hem to the top: the share of the way, and how far the moss stands off the stone. The first tucks it in. */
const CAP = [
  [0.97, -0.03],
  [1, 0.04],
  [0.9, 0.065],
  [0.65, 0.06],
  [0.35, 0.06],
  [0, 0.06],
] as const;
/** For each of these rings: dark beneath the hem, then the light rim and the greens that the meadows have. */
const MOSS = [0x4a743e, 0x649447, 0xb4da74, 0x88b85a, 0x8fbe5f, 0x96c464].map(hexColor);
/** How far down the moss reaches, in radians, and the number and depth of the waves along its hem. */
const HEM = {
  reach: 0.98,
  waves: [
    [2, 0.06],
    [3, 0.1],
    [5, 0.12],
  ],
} as const;

export function mossyRock({ builder, rng }: PropBuildContext): void {
  const cuts: Cut[] = times(FLANKS.count, (flank) => {
    const angle = ((flank + rng.off(FLANKS.jitter)) / FLANKS.count) * TAU;
    const normal = around(angle, 1, rng.r(...FLANKS.rise)).normalize();
    return { normal, offset: rng.r(...FLANKS.offset) };
  });
  cuts.push({ normal: unit(rng.off(TOP.lean), 1, rng.off(TOP.lean)), offset: TOP.offset });
  const waves = HEM.waves.map(([count, depth]) => ({ count, depth, start: rng.angle() }));
  const hemAt = (angle: number) =>
    waves.reduce<number>(
      (sum, { count, depth, start }) => sum + depth * Math.sin(count * angle + start),
      HEM.reach,
    );

  const { from, to, rings } = STONE_SPAN;
  const stone = cutShell(cuts, rings, (ring) => ({
    polar: to + (from - to) * (ring / (rings - 1)),
    standOff: 0,
  }));
  const moss = cutShell(cuts, CAP.length, (ring, angle) => {
    const [share, standOff] = CAP[ring];
    return { polar: share * hemAt(angle), standOff };
  });
  builder.add(withFacets(stone, cuts), undefined, stoneColour);
  builder.add(moss, undefined, mossColour);
}

/** Rings from the foot up on a ball with flat cuts; `disp` is the share of the way up. */
function cutShell(
  cuts: readonly Cut[],
  rings: number,
  pointAt: (ring: number, angle: number) => RingPoint,
): BufferGeometry {
  const isPole = (ring: number) => pointAt(ring, 0).polar === 0;
  const profile = times(rings, (ring) => [isPole(ring) ? 0 : 1, ring] as const);
  return sculpt(lathe(profile, SEGMENTS), (vertex) => {
    const ring = Math.round(vertex.y);
    const angle = Math.atan2(vertex.z, vertex.x);
    const { polar, standOff } = pointAt(ring, angle);
    vertex.copy(around(angle, Math.sin(polar), Math.cos(polar)));
    for (const { normal, offset } of cuts)
      vertex.addScaledVector(normal, -Math.max(0, vertex.dot(normal) - offset));
    vertex.multiplyScalar(1 + standOff);
    vertex.y = Math.max(vertex.y, GROUND.cut) + GROUND.lift;
    vertex.multiply(SIZE);
    return ring / (rings - 1);
  });
}

/** Each cut is lit as one plane, so that only the narrow strips between the cuts are round. */
function withFacets(shape: BufferGeometry, cuts: readonly Cut[]): BufferGeometry {
  shape.computeVertexNormals();
  const { position, normal } = shape.attributes;
  const [at, facing] = [new Vector3(), new Vector3()];
  for (let vertex = 0; vertex < position.count; vertex++) {
    at.fromBufferAttribute(position, vertex).divide(SIZE);
    at.y -= GROUND.lift;
    const cut = cuts.find(({ normal, offset }) => Math.abs(at.dot(normal) - offset) < ON_CUT);
    if (!cut) continue;
    facing.copy(cut.normal).divide(SIZE).normalize();
    normal.setXYZ(vertex, facing.x, facing.y, facing.z);
  }
  return shape;
}

const stoneColour: Colourer = ({ p, n }, colour) => {
  colour
    .lerpColors(STONE.low, STONE.high, smoothstep(-0.4, 0.8, n.y))
    .multiplyScalar(footShade(p, STONE.footShade, STONE.footHeight));
  return 0;
};

const mossColour: Colourer = ({ disp }, colour) => {
  colour.copy(MOSS[Math.round(disp * (CAP.length - 1))]);
  return 0;
};
