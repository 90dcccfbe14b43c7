// A whole boulder with an ink line round it, drawn anew in every frame by whoever lets it fall or roll.
import { Color, Quaternion, Vector3 } from 'three';
import type { Point } from '../../../../game/sim';
import { colorOf } from '../kits';
import type { SpikeField } from './spike-field';

interface StoneLook {
  readonly side: Color;
  readonly top: Color;
  /** How brightly its cracks glow. */
  readonly glow: number;
}

/** Colder than any ground of earth, with the sun on its top. */
export const GRANITE: StoneLook = { side: colorOf(0x94808a), top: new Color(1.5, 1.36, 1.06), glow: 0 };
export const MAGMA: StoneLook = { side: colorOf(0x8a2410), top: new Color(1.7, 0.72, 0.12), glow: 1 };
const INK = colorOf(0x0a0610);
/** In radii. */
const SHAPE = { height: 1.4, middle: 0.8 } as const;
/** The same stone once more, larger by this much, and so many radii farther from the eye. */
const LINE = { width: 4, setBack: 0.5 } as const;
const LINE_AND_BODY = [true, false] as const;

const axis = new Vector3(0.8, 0.3, 0.52).normalize();
const turned = new Quaternion();

/** `height` is the gap under it, `turn` how far it has rolled. */
export function putBoulder(
  { chunks }: SpikeField,
  { x, y }: Point,
  radius: number,
  height: number,
  turn: number,
  { side, top, glow }: StoneLook = GRANITE,
): void {
  turned.setFromAxisAngle(axis, turn);
  for (const inked of LINE_AND_BODY) {
    const stone = chunks.once();
    if (!stone) return;
    const size = radius + (inked ? LINE.width : 0);
    stone.turn.copy(turned);
    stone.place.set(0, -SHAPE.middle * size, 0).applyQuaternion(turned);
    stone.place.x += x;
    stone.place.y += height + SHAPE.middle * radius;
    stone.place.z += y;
    stone.width = size;
    stone.height = SHAPE.height * size;
    stone.setBack = inked ? LINE.setBack * radius : 0;
    stone.base = inked ? INK : side;
    stone.tip = inked ? INK : top;
    stone.glow = inked ? 0 : glow;
    stone.grain = 0;
    stone.alpha = 1;
  }
}
