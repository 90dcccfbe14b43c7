// A bush of the forest around a snowy arena: of the same leaves and snow as those that fighters hide in, but in the dusk.
import { Color } from 'three';
import { smoothstep } from '../../../../game/core/numbers';
import { type GroundPoint, hexColor, placeGeometry } from '../../../kit3d/geometry';
import { Sheet } from '../../scenery/stonework/sheet';
import type { Workbench } from '../../scenery/stonework/workbench';
import { BushForm } from './bush-form';
import { bakeLowSun } from './low-sun';
import { growSnowyBush } from './snowy-bush';

interface Stand {
  at: GroundPoint;
  base: number;
  scale: number;
  /** Against its width. */
  height: number;
}

interface Dusk {
  leaves: number;
  snow: number;
  /** How far a bush takes these tones. */
  depth: number;
}

/** As every model on a sheet, about 100 units wide. */
const HALF_WIDTH = 50;
/** How white something is to take the tone of the snow. */
const SNOWY = [0.2, 0.4] as const;

export function plantForestBush(bench: Workbench, { at, base, scale, height }: Stand, dusk: Dusk): void {
  const sheet = new Sheet();
  const form = new BushForm(HALF_WIDTH, 2 * HALF_WIDTH * height);
  growSnowyBush(sheet, form, bench.growth.leaves, bench.lite ? 'afar' : 'forest');
  const part = placeGeometry(sheet.part(), [at.x, base, at.y], [0, bench.angle(), 0], scale);
  const colors = part.getAttribute('color');
  bakeLowSun(part);
  const [leaves, snow, color] = [hexColor(dusk.leaves), hexColor(dusk.snow), new Color()];
  for (let corner = 0; corner < colors.count; corner++) {
    color.fromBufferAttribute(colors, corner);
    const snowy = smoothstep(...SNOWY, Math.min(color.r, color.g, color.b));
    color.lerp(leaves.clone().lerp(snow, snowy), dusk.depth);
    colors.setXYZ(corner, color.r, color.g, color.b);
  }
  bench.parts.push(part);
}
