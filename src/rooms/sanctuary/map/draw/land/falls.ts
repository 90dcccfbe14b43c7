// Water that runs off the home island's edge: the picture has it already, and this makes it fall.
import { EARTH_FALLS } from '../../../../../game/meta/sanctuary/islands';
import type { Rect } from '../../../../../game/meta/sanctuary/shapes';
import { type Pen, withStops } from '../../../../../stage/fx2d/canvas';
import type { Scene } from '../scene';
import { islandPicture } from './island-art';

/**
 * Lays white streaks over the waterfalls of the home island and moves them down, each fall clipped
 * to a rounded column narrower than its rectangle. Positions follow from the time alone, so no
 * state is kept.
 */
const SPEED = 140;

export function drawFalls({ pen, time }: Scene): void {
  // Without the picture there is no water for the streaks to lie on.
  if (!islandPicture('earth')) return;
  for (const { x, y: top, w, h } of EARTH_FALLS) {
    const half = (0.55 * w) / 2;
    pen.save();
    pen.beginPath();
    pen.roundRect(x - half, top, 2 * half, h, Math.min(half, h / 2));
    pen.clip();
    drawStreaks(pen, { x0: x - half, x1: x + half, y0: top, y1: top + h }, time);
    pen.restore();
  }
}

function drawStreaks(pen: Pen, { x0, x1, y0, y1 }: Rect, time: number): void {
  const [width, height] = [x1 - x0, y1 - y0];
  const [length, period] = [0.4 * height, 0.9 * height];
  // Begins up to one period above the top, so streaks slide in through the clip. For a height of
  // 100 the period is 90: after 1 s they start at -40 and 50.
  for (let start = ((time * SPEED) % period) - period; start < height; start += period) {
    const top = y0 + start;
    pen.fillStyle = withStops(pen.createLinearGradient(0, top, 0, top + length), [
      [0, 'rgba(255,255,255,0)'],
      [0.5, 'rgba(255,255,255,0.55)'],
      [1, 'rgba(255,255,255,0)'],
    ]);
    pen.fillRect(x0 + 0.2 * width, top, 0.6 * width, length);
  }
}
