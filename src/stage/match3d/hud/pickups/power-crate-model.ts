// The power crate at radius 30: a violet strongbox whose seams glow, with prongs that hold a crystal over its lid.
import { BoxGeometry, type BufferGeometry, type Color, CylinderGeometry } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { between, type Random } from '../../../kit3d/geometry';
import { CORNERS, FACES, PaintedModel, SIDES } from './crate-kit';
import type { Fragment } from './debris';

export const POWER_CRATE = { radius: 30, halfWidth: 28, height: 54, crystalHeight: 78 } as const;

const PAINT = {
  core: 0x1b1730,
  pillar: 0x5a4f9c,
  foot: 0x3f3670,
  topRim: 0x6f64b4,
  bottomRim: 0x40397a,
  plate: 0x2a2348,
  stud: 0x9a8fd0,
  prong: 0xa094e0,
  groove: 0x150f26,
  gold: 0xd9a520,
  wall: 0x4f4688,
} as const;
/** Glowing parts take each crate's own colour. */
const GLOW = 0xffffff;
const EIGHTH_TURN = Math.PI / 4;

export function powerCrateFrameGeometry(): BufferGeometry {
  const model = new PaintedModel()
    .box([49.84, 42, 49.84], [0, 27, 0], PAINT.core)
    .box([56, 6, 56], [0, 51, 0], PAINT.topRim, 1.6)
    .box([56, 6, 56], [0, 3, 0], PAINT.bottomRim, 1.4)
    .box([30.8, 4, 30.8], [0, 55, 0], PAINT.plate, 1.2)
    .box([36.4, 1.2, 1.6], [0, 57.6, 0], PAINT.groove)
    .box([1.6, 1.2, 36.4], [0, 57.6, 0], PAINT.groove);
  for (const [x, z] of CORNERS) {
    const prong = new BoxGeometry(2, 22, 2)
      .translate(0, 11, 0)
      .rotateZ(0.2 * x)
      .rotateX(-0.2 * z);
    model
      .box([9, 53.6, 9], [23.5 * x, 27, 23.5 * z], PAINT.pillar, 1.6)
      .box([11, 4, 11], [22.5 * x, 2, 22.5 * z], PAINT.foot)
      .box([10, 10, 10], [23.2 * x, 46, 23.2 * z], PAINT.foot, 2)
      .part(new CylinderGeometry(2.2, 2.2, 1.6, 8), [23 * x, 54.4, 23 * z], PAINT.stud)
      .part(new BoxGeometry(9, 1, 2.6).rotateY(EIGHTH_TURN), [17 * x, 54.2, 17 * z], PAINT.gold)
      .part(prong, [14 * x, 57, 14 * z], PAINT.prong)
      .box([3.4, 2.4, 3.4], [9.6 * x, 78.5, 9.6 * z], PAINT.stud);
  }
  return model.aroundFour((face, quarter) => buildSide(face, quarter % 2 === 0)).merged();
}

export function powerCrateGlowGeometry(): BufferGeometry {
  const buildGlow = (face: PaintedModel, quarter: number) => {
    face
      .box([56.56, 1.6, 2.2], [0, 53.8, 26.8], GLOW)
      .box([28, 1, 1], [0, 57.3, 14], GLOW)
      .box([7, 0.8, 1.4], [0, 54.5, 19], GLOW);
    if (quarter % 2 === 1) {
      face.box([24, 17, 0.8], [0, 23, 27.12], GLOW);
      return;
    }
    face.part(new BoxGeometry(12.5, 12.5, 1).rotateZ(EIGHTH_TURN), [0, 27, 27.52], GLOW);
    for (const side of SIDES)
      face
        .box([8, 1.2, 0.8], [11.5 * side, 27, 27.32], GLOW)
        .box([1.2, 8, 0.8], [13.5 * side, 32, 27.32], GLOW);
  };
  return new PaintedModel().aroundFour(buildGlow).merged();
}

export function powerCrateFragments(): Fragment[] {
  const { halfWidth: half, height } = POWER_CRATE;
  return [
    ...FACES.map(
      ([x, z]): Fragment => ({
        at: [0.6 * half * x, height / 2, 0.6 * half * z],
        size: [x ? 6 : 1.6 * half, height / 2, z ? 6 : 1.6 * half],
        force: 1,
        colour: PAINT.wall,
        life: 1.7,
      }),
    ),
    { at: [0, height, 0], size: [1.8 * half, 6, 1.8 * half], force: 0.7, colour: PAINT.topRim, life: 1.8 },
    { at: [0, 6, 0], size: [1.6 * half, 6, 1.6 * half], force: 0.5, colour: PAINT.bottomRim, life: 1.6 },
    ...CORNERS.flatMap(([x, z]): Fragment[] => [
      {
        at: [0.8 * half * x, 0.6 * height, 0.8 * half * z],
        size: [9, height / 2, 9],
        force: 1.15,
        colour: PAINT.pillar,
        life: 1.6,
      },
      {
        at: [0.5 * half * x, height + 6, 0.5 * half * z],
        size: [2.2, 20, 2.2],
        force: 1.3,
        colour: PAINT.prong,
        life: 1.5,
      },
    ]),
  ];
}

export function crystalChips(chance: Random, colour: Color): Fragment[] {
  return Array.from({ length: 9 }, () => {
    const angle = TAU * chance();
    const edge = between(chance, 4, 8);
    return {
      at: [8 * Math.cos(angle), POWER_CRATE.height / 2, 8 * Math.sin(angle)],
      size: [edge, edge, edge],
      force: 1.5,
      colour,
      life: 0.9,
    };
  });
}

/** Two sides carry an emblem, the other two a vent. */
function buildSide(face: PaintedModel, emblem: boolean): void {
  face.box([30, 30, 2.4], [0, 27, 25.92], PAINT.plate);
  for (const [x, y] of CORNERS)
    face.part(
      new CylinderGeometry(1.3, 1.5, 1.4, 6).rotateX(Math.PI / 2),
      [12.5 * x, 27 + 12.5 * y, 27.32],
      PAINT.stud,
    );
  for (let stripe = 0; stripe < 6; stripe++)
    face.box([6.2, 5, 1.6], [6.2 * stripe - 15.5, 9.5, 25.62], stripe % 2 ? PAINT.groove : PAINT.gold);
  if (!emblem) {
    for (let slat = 0; slat < 5; slat++) face.box([24, 1.7, 1.6], [0, 19 + 4 * slat, 28.02], PAINT.core);
    return;
  }
  face
    .part(new BoxGeometry(9, 9, 1.6).rotateZ(EIGHTH_TURN), [0, 27, 28.22], PAINT.groove)
    .box([16, 2.6, 3], [0, 44.28, 27.52], PAINT.pillar);
  for (const side of SIDES) face.box([2.6, 3.2, 3.4], [7 * side, 44.28, 26.52], PAINT.wall);
}
