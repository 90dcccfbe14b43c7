// What stands for a fighter of which neither model nor picture can be had: a plain body in its element's colour.
import { cssHex } from '../../../game/core/colour';
import { setFields } from '../../../game/core/records';

const SIDE = 128;
const INK = '#1c1430';

export function plainPicture(color: number): HTMLCanvasElement {
  const canvas = setFields(document.createElement('canvas'), { width: SIDE, height: SIDE });
  const brush = canvas.getContext('2d');
  if (!brush) return canvas;
  const ball = (x: number, y: number, wide: number, tall: number, fill: string | CanvasGradient) => {
    brush.beginPath();
    brush.ellipse(x, y, wide, tall, 0, 0, 2 * Math.PI);
    brush.fillStyle = fill;
    brush.fill();
  };
  const skin = cssHex(color);
  const light = brush.createRadialGradient(50, 44, 6, 64, 66, 58);
  light.addColorStop(0, 'rgb(255 255 255 / 0.55)');
  light.addColorStop(0.55, 'rgb(255 255 255 / 0)');
  light.addColorStop(1, 'rgb(28 20 48 / 0.4)');
  for (const [grown, fill] of [
    [5, INK],
    [0, skin],
  ] as const) {
    for (const side of [-1, 1]) {
      ball(64 + 30 * side, 30, 12 + grown, 17 + grown, fill);
      ball(64 + 22 * side, 108, 15 + grown, 10 + grown, fill);
    }
    ball(64, 68, 46 + grown, 43 + grown, fill);
  }
  ball(64, 68, 46, 43, light);
  for (const side of [-1, 1]) {
    ball(64 + 17 * side, 64, 9, 11, '#fff');
    ball(64 + 15 * side, 66, 5, 7, INK);
  }
  return canvas;
}
