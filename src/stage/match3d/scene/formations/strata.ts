// The canyon style: a terraced mesa in banded red rock, with buttes, boulders and saguaros.
import { CylinderGeometry, SphereGeometry } from 'three';
import { smoothstep, TAU } from '../../../../game/core/numbers';
import {
  type ColorRule,
  colorMix,
  deform,
  fbmNoise3,
  type GroundPoint,
  type HeightRule,
  noiseAt,
  type Outline,
  polyArea,
  ridgedNoise3,
  scalePoly,
  vnoise3,
} from '../../../kit3d/geometry';
import type { Finish, ShapeBuilder, Workbench } from './workbench';

export const STRATA_BANDS = [0xb8482b, 0xd2693a, 0xe39a55, 0xa63f28, 0xeab878, 0xc25a34, 0x8f3a24];
const BOULDER = { detail: 3, amp: 0.34, squash: 0.7, floorY: -0.2, cuts: 3 };

export const RED_ROCK: Finish = {
  color: (x, y, z, ny) =>
    colorMix(colorMix(0xa9452a, 0xd9733d, noiseAt(0.1, x, y, z)), 0xf0c58a, ny > 0.7 ? 0.3 : 0),
  crease: 32,
};

export const strataShape: ShapeBuilder = (bench, obstacle) => {
  const outline = bench.wobble(obstacle, 20);
  const offset = bench.between(0, 100);
  const peak = Math.min(185, 85 + 0.62 * Math.sqrt(polyArea(outline) / Math.PI));
  const terrace = bench.between(19, 28);
  const bandPhase = bench.between(0, 1);
  const butteHeight = buttes(bench, outline);
  const mesaHeight = mesa(offset, peak, terrace);
  const mound = bench.mound(outline, {
    step: bench.byDetail(6.5, 9),
    maxVerts: bench.byDetail(9500, 4500),
    fn: (x, z, depth) => mesaHeight(x, z, depth) + butteHeight(x, z),
    col: bands(terrace, bandPhase),
  });

  for (const site of bench.scatter(outline, 12, 26, 12)) {
    if (!bench.chance(0.45)) bench.stone(BOULDER, site, 1, 0.6 * site.r, 0.8, RED_ROCK);
  }
  const cactusSites = bench.scatter(scalePoly(outline, 0.78), 22, 36, 6);
  for (const site of cactusSites.slice(0, 2 + Math.floor(bench.between(0, 3)))) {
    buildCactus(bench, site, mound.surface(site) - 1, bench.between(36, 70), bench.between(6.5, 9.5));
  }
  return Math.max(mound.top, 80) + 30;
};

function mesa(offset: number, peak: number, terrace: number): HeightRule {
  return (x, z, depth) => {
    const edge = smoothstep(0, 18, depth);
    const warp = 46 * fbmNoise3(0.009 * x + offset, 1, 0.009 * z, 2);
    const bulk = peak * (0.46 + 0.54 * fbmNoise3(0.011 * (x + warp), offset, 0.011 * (z + warp), 4));
    const gullies = 16 * ridgedNoise3(0.03 * x, offset, 0.03 * z, 3);
    const grit = 9 * (fbmNoise3(0.09 * x, offset, 0.09 * z, 3) - 0.5);
    const steps = Math.max(0, edge * (bulk - gullies + grit)) / terrace;
    return (Math.floor(steps) + smoothstep(0.9, 1, steps % 1)) * terrace * edge;
  };
}

function buttes(bench: Workbench, outline: Outline): (x: number, z: number) => number {
  const standing = bench
    .scatter(scalePoly(outline, 0.7), 14, 30, 6)
    .slice(0, 4)
    .flatMap((site) =>
      bench.chance(0.8) ? [{ site, radius: 0.85 * site.r, height: bench.between(40, 110) }] : [],
    );
  return (x, z) => {
    let sum = 0;
    for (const { site, radius, height } of standing) {
      const distance = Math.hypot(x - site.x, z - site.y);
      if (distance < radius) sum += height * smoothstep(radius, 0.3 * radius, distance);
    }
    return sum && sum * (0.85 + 0.3 * vnoise3(0.3 * x, 2, 0.3 * z));
  };
}

function bands(terrace: number, phase: number): ColorRule {
  const count = STRATA_BANDS.length;
  return (x, y, z, ny) => {
    const band = Math.floor(
      (y + 9 * (vnoise3(0.04 * x, 3, 0.04 * z) - 0.5)) / (0.5 * terrace) + count * phase,
    );
    const grain = vnoise3(0.16 * x, 0.06 * y, 0.16 * z);
    const sanded = colorMix(
      STRATA_BANDS[((band % count) + count) % count],
      0xf1c78e,
      ny > 0.72 ? 0.42 + 0.25 * grain : 0,
    );
    return colorMix(sanded, 0x5e2418, ny < 0.55 ? 0.22 : 0).multiplyScalar(0.8 + 0.32 * grain);
  };
}

function buildCactus(bench: Workbench, at: GroundPoint, base: number, height: number, radius: number): void {
  const color: ColorRule = (_x, y) => colorMix(0x3a6e34, 0x8cbc5a, (y - base) / (height + 1));
  const limb = (
    foot: GroundPoint,
    lift: number,
    length: number,
    bottom: number,
    top: number,
    domeSides: number,
  ) => {
    bench.bake(
      ribbedColumn(bench, bottom, top, length),
      { at: foot, lift: lift + length / 2 },
      { color, crease: 50 },
    );
    const dome = new SphereGeometry(top, domeSides, domeSides / 2, 0, TAU, 0, Math.PI / 2);
    bench.bake(dome, { at: foot, lift: lift + length }, { color, crease: 60 });
  };
  limb(at, base, height, radius, 0.82 * radius, 14);
  for (const side of [-1, 1]) {
    if (bench.chance(0.28)) continue;
    const length = height * bench.between(0.3, 0.55);
    const lift = base + height * bench.between(0.28, 0.53);
    const armRadius = 0.62 * radius;
    const connector = new CylinderGeometry(armRadius, armRadius, 3.4 * radius, 10, 3).rotateZ(Math.PI / 2);
    bench.bake(connector, { at: { x: at.x + 2 * side * radius, y: at.y }, lift }, { color, crease: 50 });
    limb({ x: at.x + 3.5 * side * radius, y: at.y }, lift, length, armRadius, 0.8 * armRadius, 10);
  }
}

function ribbedColumn(bench: Workbench, bottom: number, top: number, length: number) {
  return deform(
    new CylinderGeometry(top, bottom, length, bench.byDetail(16, 10), bench.byDetail(9, 5)),
    (p) => {
      const rib =
        1 +
        0.16 * Math.cos(8 * Math.atan2(p.z, p.x)) +
        0.05 * (vnoise3(0.4 * p.x, 0.2 * p.y, 0.4 * p.z) - 0.5);
      p.x *= rib;
      p.z *= rib;
    },
  );
}
