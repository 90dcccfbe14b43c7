// A whole boulder with an ink line round it, drawn anew in every frame by whoever lets it fall or roll.
import { Color, Quaternion, Vector3 } from 'three';
import { times } from '../../../../game/core/numbers';
import type { Point } from '../../../../game/sim';
import { colorOf } from '../kits';
import type { SpikeField } from './spike-field';

interface StoneLook {
  readonly side: Color;
  readonly top: Color;
  /** How brightly its cracks glow. */
  readonly glow: number;
  /** Whether it is dark but for its cracks. */
  readonly isCrusted?: boolean;
}

/** Colder than any ground of earth, with the sun on its top. */
export const GRANITE: StoneLook = { side: colorOf(0x94808a), top: new Color(1.5, 1.36, 1.06), glow: 0 };
const MAGMA = { side: colorOf(0x4a2a24), top: new Color(1.9, 0.66, 0.1), isCrusted: true };
/** Its cracks from dull to bright. */
export const MAGMA_GLOWS: readonly StoneLook[] = times(9, (step) => ({ ...MAGMA, glow: 0.35 + 0.2 * step }));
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
  { side, top, glow, isCrusted = false }: StoneLook = GRANITE,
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
    stone.crust = isCrusted && !inked ? 1 : 0;
    stone.grain = 0;
    stone.alpha = 1;
  }
}
