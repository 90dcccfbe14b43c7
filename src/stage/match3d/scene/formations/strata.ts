// The canyon style: terraced slabs of banded red rock with sandy tops, and saguaros.
import { CylinderGeometry, SphereGeometry } from 'three';
import { TAU } from '../../../../game/core/numbers';
import {
  type ColorRule,
  colorMix,
  deform,
  type GroundPoint,
  noiseAt,
  vnoise3,
} from '../../../kit3d/geometry';
import { laySlabs, type Slab, type SlabLook, stepUp } from './slabs';
import type { Finish, ShapeBuilder, Workbench } from './workbench';

export const STRATA_BANDS = [0xb8482b, 0xd2693a, 0xe39a55, 0xa63f28, 0xeab878, 0xc25a34, 0x8f3a24];

export const RED_ROCK: Finish = {
  color: (x, y, z, normalY) =>
    colorMix(colorMix(0xa9452a, 0xd9733d, noiseAt(0.1, x, y, z)), 0xf0c58a, normalY > 0.7 ? 0.3 : 0),
  crease: 32,
};

const MESA: SlabLook = {
  tops: [0xd88e50, 0xe6aa68],
  edge: 0xf6cc94,
  courses: [0x6e2420, 0xb0502c, 0x8c3024],
  foot: 0x3a1216,
  bevel: 9,
  corner: 15,
  area: 22000,
  heights: [66, 98],
};

export const strataShape: ShapeBuilder = (bench, outline) =>
  Math.max(...laySlabs(bench, outline, MESA).map((slab) => crown(bench, slab)));

/** Terraces or a saguaro; returns the height reached. */
function crown(bench: Workbench, slab: Slab): number {
  if (slab.room > 24 && bench.chance(0.22)) {
    const height = bench.between(36, 56);
    buildCactus(bench, slab.centre, slab.top - 1, height, bench.between(7.5, 9.5));
    return slab.top + height;
  }
  let terrace = slab;
  for (let step = 0; step < 2 && bench.chance(0.7); step++)
    terrace = stepUp(bench, terrace, bench.between(20, 30), MESA);
  return terrace.top;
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
  return deform(new CylinderGeometry(top, bottom, length, bench.byDetail(16, 10), 1), (point) => {
    const rib =
      1 +
      0.16 * Math.cos(8 * Math.atan2(point.z, point.x)) +
      0.05 * (vnoise3(0.4 * point.x, 0.2 * point.y, 0.4 * point.z) - 0.5);
    point.x *= rib;
    point.z *= rib;
  });
}
