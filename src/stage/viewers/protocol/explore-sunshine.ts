// Sunshine that falls through a roof of leaves: warm patches on the ground, in groups.
import { lerp, TAU, times } from '../../../game/core/numbers';
import type { Pen } from '../../fx2d/canvas';
import type { MarkedLand } from './explore-cliff';
import { paintGlow } from './explore-soft';

/** World units: so much land has one group of patches. */
const AREA = 72_000;
const PATCHES = { fewest: 4, more: 4, spread: 115, smallest: 42, largest: 105, flat: 0.68 };
const LIGHT = { colour: '#fbf25e', strongest: 0.36 };
/** The clearing in which the walker arrives: away from the middle of the field, towards the sun. */
const CLEARING = { aside: -40, down: -50, across: 300, deep: 210 };

export function dappleLand(pen: Pen, { W, H }: MarkedLand, chance: () => number): void {
  const { fewest, more, spread, smallest, largest, flat } = PATCHES;
  const { aside, down, across, deep } = CLEARING;
  paintGlow(pen, LIGHT, { x: W / 2 + aside, y: H / 2 + down }, across, deep);
  times(Math.round((W * H) / AREA), () => {
    const [x, y] = [W * chance(), H * chance()];
    times(fewest + Math.round(more * chance()), () => {
      const [angle, away] = [TAU * chance(), spread * Math.sqrt(chance())];
      const size = lerp(smallest, largest, chance());
      const spot = { x: x + away * Math.cos(angle), y: y + away * Math.sin(angle) };
      paintGlow(pen, LIGHT, spot, size, flat * size);
    });
  });
}
