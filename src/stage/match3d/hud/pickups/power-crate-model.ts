// The power crate at radius 30: a chunky violet chest in golden bands, with one large shard standing in its lid.
import { type BufferGeometry, type Color, CylinderGeometry } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { between, type Random } from '../../../kit3d/geometry';
import { PaintedModel, SIDES } from '../../crates/crate-kit';
import type { Fragment } from '../../crates/debris';

export const POWER_CRATE = { radius: 30, halfWidth: 29, height: 52, crystalHeight: 72 } as const;
/** Where the cracks lie: width, height and middle of those on the sides, their distance, and the height of the lid's. */
export const POWER_CRATE_CRACKS = [52, 44, 26, 31.4, 52.6] as const;

const PAINT = { dark: 0x34205c, lid: 0x7040c8, band: 0xffd070 } as const;
const SPLINTERS = { count: 10, colours: [0xc8a8ff, 0xffe8b0], life: 0.42 };
const CHIP_LIFE = 0.4;

export function powerCrateFrameGeometry(): BufferGeometry {
  const model = new PaintedModel()
    .box([55, 34, 55], [0, 17, 0], PAINT.dark, 5)
    .box([62, 22, 62], [0, 40, 0], PAINT.lid, 7)
    .part(new CylinderGeometry(15, 18, 5, 6), [0, 52.5, 0], PAINT.dark);
  for (const side of SIDES) {
    model
      .box([10, 25, 65], [21 * side, 40.5, 0], PAINT.band, 4)
      .box([10, 30, 58], [21 * side, 15, 0], PAINT.band, 3);
  }
  return model.merged();
}

/** White, so that each crate gives it its own colour: the gap under the lid, and a lock at the front and the back. */
export function powerCrateGlowGeometry(): BufferGeometry {
  const model = new PaintedModel().box([57, 4, 57], [0, 28, 0], 0xffffff);
  for (const side of SIDES)
    model.part(new CylinderGeometry(9, 9, 4, 4).rotateX(Math.PI / 2), [0, 31, 31 * side], 0xffffff);
  return model.merged();
}

export function powerCrateFragments(): Fragment[] {
  const { halfWidth, height } = POWER_CRATE;
  return Array.from({ length: SPLINTERS.count }, (_, index): Fragment => {
    const angle = (TAU * index) / SPLINTERS.count;
    return {
      at: [
        0.7 * halfWidth * Math.cos(angle),
        (index % 2 ? 0.9 : 0.5) * height,
        0.7 * halfWidth * Math.sin(angle),
      ],
      size: [16 - 2 * (index % 3), 5, 9],
      force: 1,
      colour: SPLINTERS.colours[index % 2],
      life: SPLINTERS.life,
    };
  });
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
      life: CHIP_LIFE,
    };
  });
}
