// Water that runs off the home island's edge.
import { EARTH_COAST, EARTH_FALLS } from '../../../../../game/meta/sanctuary/islands';
import { cheapest, distance, type Rect } from '../../../../../game/meta/sanctuary/shapes';
import { type Pen, withStops } from '../../../../../stage/fx2d/canvas';
import { HOME_PICTURE, pictureAt } from '../pictures';
import type { Scene } from '../scene';

const LIP = 8;
const SPEED = 140;
/** On an island that is drawn by hand the water leaves at its nearest shore. */
const DRAWN_FALLS = EARTH_FALLS.map((fall) => {
  const shore = cheapest(EARTH_COAST, (point) => distance(point, fall)) ?? fall;
  return { ...fall, x: shore.x, y: shore.y - LIP };
});

export function drawFalls({ pen, time }: Scene): void {
  const isPainted = pictureAt(HOME_PICTURE) !== null;
  for (const { x, y: top, w, h } of isPainted ? EARTH_FALLS : DRAWN_FALLS) {
    const half = (0.55 * w) / 2;
    pen.save();
    pen.beginPath();
    pen.roundRect(x - half, top, 2 * half, h, Math.min(half, h / 2));
    pen.clip();
    if (!isPainted) drawBed(pen, x, top, top + h);
    drawStreaks(pen, { x0: x - half, x1: x + half, y0: top, y1: top + h }, time);
    pen.restore();
  }
}

/** The picture of the island has water there already. */
function drawBed(pen: Pen, x: number, top: number, bottom: number): void {
  pen.fillStyle = withStops(pen.createLinearGradient(0, top, 0, bottom), [
    [0, '#e6f7ff'],
    [0.15, '#7fcdf2'],
    [1, 'rgba(150,214,246,0)'],
  ]);
  pen.fillRect(x - 100, top, 200, bottom - top);
}

function drawStreaks(pen: Pen, { x0, x1, y0, y1 }: Rect, time: number): void {
  const [width, height] = [x1 - x0, y1 - y0];
  const [length, period] = [0.4 * height, 0.9 * height];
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
