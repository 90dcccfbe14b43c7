// The bramble style: a mound with lying logs, stacked leaf blobs, red berries and thorny vines.
import {
  CatmullRomCurve3,
  ConeGeometry,
  CylinderGeometry,
  IcosahedronGeometry,
  Quaternion,
  SphereGeometry,
  Vector3,
} from 'three';
import { clamp01, smoothstep } from '../../../../game/core/numbers';
import {
  boundsOf,
  type ColorRule,
  centroid,
  colorMix,
  deform,
  fbmNoise3,
  type GroundPoint,
  noiseAt,
  noisyTube,
  type Outline,
  pointAround,
  ridgedNoise3,
  type ScatterSite,
  signedDistance,
  vnoise3,
} from '../../../kit3d/geometry';
import type { ShapeBuilder, Workbench } from './workbench';

const UP = new Vector3(0, 1, 0);
const VINE_BARK = 0x4a3820;

export const thornShape: ShapeBuilder = (bench, obstacle) => {
  const outline = bench.wobble(obstacle, 14);
  const offset = bench.between(0, 70);
  const mound = bench.mound(outline, {
    step: 8,
    faceted: 50,
    maxVerts: 3000,
    fn: (x, z, depth) =>
      smoothstep(0, 26, depth) *
      (9 +
        12 * fbmNoise3(0.04 * x + offset, 3, 0.04 * z, 3) +
        18 * ridgedNoise3(0.13 * x, offset, 0.13 * z, 3)),
    col: undergrowthColor,
  });

  const tops = [28];
  const logs = 2 + Math.floor(bench.between(0, 2));
  for (let log = 0; log < logs; log++) tops.push(buildLog(bench, outline, 16 + 12 * log));
  const sites = bench.scatter(outline, 12, 26, bench.byDetail(18, 13), 0.5);
  for (const site of sites) {
    if (site.d >= 8) tops.push(buildBush(bench, site, mound.surface(site)));
  }
  for (let vine = 0; vine < bench.byDetail(8, 4); vine++) {
    const site = sites[(3 * vine + 1) % sites.length];
    if (site.d >= 14)
      tops.push(buildVine(bench, site, mound.surface(site) + 6 + 24 * smoothstep(8, 70, site.d)));
  }
  return Math.max(...tops);
};

/** Foliage that lightens by `sunlit` of its height. */
export function leafColor(sunlit: (y: number) => number): ColorRule {
  return (x, y) => colorMix(colorMix(0x23501e, 0x3f7a2a, vnoise3(0.2 * x, 0.2 * y, 3)), 0x8ab53c, sunlit(y));
}

const undergrowthColor: ColorRule = (x, y, z, ny) => {
  const grain = noiseAt(0.2, x, y, z);
  const moss = smoothstep(10, 26, y) * 0.55 * grain;
  return colorMix(colorMix(0x1e2a12, 0x3a4a1e, grain), 0x6a8a34, moss).multiplyScalar(0.8 + 0.3 * ny);
};

const logColor: ColorRule = (x, y, z) =>
  colorMix(
    colorMix(0x7a6a46, 0xa89466, noiseAt(0.2, x, y, z)),
    0x6a9a38,
    0.35 + 0.5 * vnoise3(0.06 * x + 4, 0.06 * y, 0.06 * z),
  );

function buildLog(bench: Workbench, outline: Outline, lift: number): number {
  const { width, depth } = boundsOf(outline);
  const span = Math.max(width, depth);
  const yaw = bench.between(0, Math.PI);
  const radius = bench.between(9, 15);
  const at = bench.near(centroid(outline), 0.15 * span);
  const sticksOut = (reach: number) => {
    const end = pointAround(at, -yaw, reach);
    return signedDistance(end.x, end.y, outline) < radius;
  };
  let length = span * bench.between(0.5, 0.8);
  while (length > 24 && (sticksOut(length / 2) || sticksOut(-length / 2))) length *= 0.9;

  const log = deform(
    new CylinderGeometry(0.78 * radius, radius, length, bench.byDetail(12, 8), bench.byDetail(10, 5)),
    (p) => {
      const knot =
        1 + 0.44 * (fbmNoise3(0.1 * p.x, 0.06 * p.y, 0.1 * p.z, 3) - 0.5) + 0.1 * Math.sin(0.4 * p.y + p.x);
      p.x *= knot;
      p.z *= knot;
    },
  );
  bench.bake(
    log,
    { at, lift: lift + 0.3 * radius, rot: [0, yaw, Math.PI / 2] },
    { color: logColor, crease: 50 },
  );
  return lift + 1.7 * radius;
}

function buildBush(bench: Workbench, site: ScatterSite, ground: number): number {
  const inward = smoothstep(8, 70, site.d);
  let top = 0;
  for (let layer = 0; layer < bench.byDetail(3, 2); layer++) {
    const at = bench.near(site, 7 * Math.min(1, site.d / 24));
    const base = ground + 3 + inward * (12 + 16 * layer);
    const size = Math.min(bench.between(15, 25) * (1 - 0.16 * layer), site.d + 4);
    buildLeafCluster(bench, at, base, size);
    top = Math.max(top, base + 0.9 * size);
  }
  const berries = !bench.lite && inward > 0.25 ? 3 : 0;
  for (let berry = 0; berry < berries; berry++) {
    bench.bake(
      new IcosahedronGeometry(3.2),
      { at: bench.near(site, 17), lift: ground + 8 + inward * bench.between(14, 40), scale: [1, 1.1, 1] },
      { color: () => colorMix(0xd6283a, 0xff6a3c, bench.rng()), crease: 80, glow: 0.5 },
    );
  }
  return top;
}

function buildLeafCluster(bench: Workbench, centre: GroundPoint, base: number, size: number): void {
  for (let blob = 0; blob < bench.byDetail(3, 2); blob++) {
    const at = bench.near(centre, 0.45 * size);
    const radius = size * bench.between(0.6, 1.05);
    const lift = base + 0.3 * radius + 2 * blob;
    bench.bake(
      new SphereGeometry(1, bench.byDetail(8, 7), 5),
      { at, lift, yaw: bench.between(0, 6), scale: [radius, 0.62 * radius, radius] },
      { color: leafColor((y) => 0.55 * clamp01((y - lift) / (0.7 * radius) + 0.3)), crease: 60 },
    );
  }
}

function buildVine(bench: Workbench, site: GroundPoint, base: number): number {
  const rise = bench.between(22, 38);
  const direction = bench.angle();
  const reach = bench.between(6, 16);
  const through = (out: number, up: number) => {
    const point = pointAround(site, direction, out * reach);
    return new Vector3(point.x, base + up * rise, point.y);
  };
  const curve = new CatmullRomCurve3([through(0, 0), through(0.4, 0.5), through(1, 1)]);
  const vine = noisyTube(curve, 6, 5, (t) => 4.2 * (1 - 0.6 * t), bench.rng);
  bench.bake(vine, {}, { color: (_x, y) => colorMix(VINE_BARK, 0x8a7440, (y - base) / rise), crease: 70 });
  for (let thorn = 1; thorn <= bench.byDetail(4, 2); thorn++) buildThorn(bench, curve.getPoint(0.2 * thorn));
  return base + rise;
}

function buildThorn(bench: Workbench, root: Vector3): void {
  const direction = new Vector3(
    bench.plusMinus(0.5),
    bench.between(0.3, 0.8),
    bench.plusMinus(0.5),
  ).normalize();
  const length = bench.between(8, 14);
  const cone = new ConeGeometry(2.4, length, 5, 1).applyQuaternion(
    new Quaternion().setFromUnitVectors(UP, direction),
  );
  const centre = root.clone().addScaledVector(direction, 0.3 * length);
  bench.bake(
    cone,
    { at: { x: centre.x, y: centre.z }, lift: centre.y },
    {
      color: (_x, y) => colorMix(VINE_BARK, 0xb86a3c, 0.5 * clamp01((y - root.y) / length + 0.3)),
      crease: 40,
    },
  );
}
