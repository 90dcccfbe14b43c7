// The string of lights on the lobby's stone. Lengths are pixels of the painting.

import { withOpacity } from '../../../game/core/colour';
import { setFields } from '../../../game/core/records';
import { INK, type Pen, stamp } from '../../../stage/fx2d/canvas';
import { fill, glow, radial, sprite, stroke } from '../effects/sprites';

/**
 * The size to which the pixel measures below refer; the style turns them into shares of it.
 */
const PAINTING = { width: 1672, height: 941 };
/** What the canvas covers of it. */
const BOX = { left: 742, top: 640, width: 440, height: 160 };
/** The stone's front edge. */
const EDGE = { x: 962, y: 664, across: 188, down: 58 };
const BULBS = 13;
const BULB_SIZE = 46;
const COLOURS = ['#ffd27a', '#ff6b6b', '#7ee08a', '#8ecbff'];

/**
 * Percentages keep the canvas on the stone at any size of the painting: left is 742 / 1672, about
 * 44.4%. No height is given, as a canvas keeps the proportions of its own width and height.
 */
export const LIGHTS_STYLE = [
  `left:${(100 * BOX.left) / PAINTING.width}%`,
  `top:${(100 * BOX.top) / PAINTING.height}%`,
  `width:${(100 * BOX.width) / PAINTING.width}%`,
].join(';');

/**
 * Sets the bulbs along the front half of an ellipse. `across` runs from -1 to 1, so at least two
 * bulbs are needed. Bulb 6 has across 0 and bulge 1 and lies at (220, 82) in the box; bulb 0 has a
 * bulge of about 0.24 and lies near (38, 38). The factor 0.97 stops short of the ellipse's tips.
 */
const SOCKETS = Array.from({ length: BULBS }, (_, index) => {
  const across = (2 * index) / (BULBS - 1) - 1;
  const bulge = Math.sqrt(1 - (0.97 * across) ** 2);
  return { x: EDGE.x + 0.97 * across * EDGE.across - BOX.left, y: EDGE.y + bulge * EDGE.down - BOX.top };
});
/**
 * The first socket has none before it and starts the path. Each later piece bends through a point
 * 9 pixels below the middle, which makes the wire hang 4.5 pixels there.
 */
const WIRE = SOCKETS.map(({ x, y }, index) => {
  const before = SOCKETS[index - 1];
  return before ? `Q${(before.x + x) / 2} ${(before.y + y) / 2 + 9} ${x} ${y}` : `M${x} ${y}`;
}).join('');

export function drawLights(canvas: HTMLCanvasElement, seconds: number, isSteady: boolean): void {
  const pen = canvas.getContext('2d');
  if (!pen) return;
  if (canvas.width !== BOX.width) setFields(canvas, { width: BOX.width, height: BOX.height });
  pen.clearRect(0, 0, BOX.width, BOX.height);
  pen.globalAlpha = 0.9;
  stroke(pen, WIRE, '#17281a', 3);
  for (const [index, { x, y }] of SOCKETS.entries()) {
    const colour = COLOURS[index % COLOURS.length];
    const bulb = sprite(`bulb${colour}`, 48, (sheet) => paintBulb(sheet, colour));
    // A bulb swings between 0.6 and 1 and rests at 0.6 for half of each wave, which lasts about
    // 2.9 seconds. The index shifts the wave, so neighbours do not blink together.
    pen.globalAlpha = isSteady ? 0.95 : 0.6 + 0.4 * Math.max(0, Math.sin(2.2 * seconds + 1.7 * index));
    // The bulb's socket begins 12 units above the middle of a 48-unit sheet, which is 11.5 pixels
    // at this size. Moving the bulb down by 46 / 4 = 11.5 hangs that top edge on the wire.
    stamp(pen, bulb, x, y + BULB_SIZE / 4, BULB_SIZE / 2);
  }
}

function paintBulb(pen: Pen, colour: string): void {
  const glass = 'M0-6C9-4 8 10 0 14C-8 10-9-4 0-6z';
  const socket = 'M-4-12h8v7h-8z';
  // The glow goes under the glass, and the socket comes last because it overlaps the glass's top
  // by one unit.
  glow(pen, 0, 4, 20, withOpacity(colour, 0.85), withOpacity(colour, 0.35), withOpacity(colour, 0));
  fill(pen, glass, radial(pen, -2, 1, 11, '#fff', colour, colour, colour));
  stroke(pen, glass, INK, 1.6);
  fill(pen, socket, '#2f6b45');
  stroke(pen, socket, INK, 1.3);
}
