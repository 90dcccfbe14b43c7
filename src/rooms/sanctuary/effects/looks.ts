// What the effects share: the colours of the goods, and a pen that works in screen pixels round a point of the map.
import type { GOODS } from '../../../game/meta/sanctuary/records';
import type { Point } from '../../../game/meta/sanctuary/shapes';
import type { Pen } from '../../../stage/fx2d/canvas';
import { screenUnit } from '../map/camera';
import type { MapState } from '../map/state';

export type Good = (typeof GOODS)[number];

/** "red,green,blue", so that a glow can fade. */
export const GOOD_COLOURS: Record<Good, string> = {
  coins: '251,191,36',
  dna: '56,189,248',
  gems: '232,121,249',
};
export const GOLD = '253,224,71';

export function currencyPicture(good: Good): string {
  return `assets/icons/currencies/${good}.webp`;
}

/** The pen must be in map units. Inside, 1 is a screen pixel on a phone, and the origin is the point. */
export function atMapPoint(map: MapState, pen: Pen, { x, y }: Point, draw: () => void): void {
  const size = screenUnit(map) / map.scale;
  pen.save();
  pen.translate(x, y);
  pen.scale(size, size);
  draw();
  pen.restore();
}

/** Leaves the closed path of a star with four long points on the pen. */
export function traceStar(pen: Pen, outer: number, inner: number, turn = 0): void {
  pen.beginPath();
  for (let corner = 0; corner < 8; corner++) {
    const angle = turn + (corner * Math.PI) / 4;
    const radius = corner % 2 === 0 ? outer : inner;
    pen.lineTo(radius * Math.cos(angle), radius * Math.sin(angle));
  }
  pen.closePath();
}
