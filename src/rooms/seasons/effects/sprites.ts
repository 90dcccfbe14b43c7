// The small pictures of the winter effects, each painted once, and the strokes that they are painted with.

import { shadeColour } from '../../../game/core/colour';
import { TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import {
  fillDisc,
  INK,
  type Paint,
  type Pen,
  type Sprite,
  spriteCache,
  withStops,
} from '../../../stage/fx2d/canvas';

/** The twigs of an arm: where they leave it, by what angle, and how far they go. */
const CRYSTALS = [
  [
    [0.42, 1.05, 5.1],
    [0.7, 1.05, 3.6],
  ],
  [[0.72, 1.2, 3.6]],
  [
    [0.55, 0.7, 3.4],
    [0.88, 0.55, 2.4],
  ],
] as const;
const ARM = 15;
/** It covers what lies behind it with the colour of evening air, so that no two flakes run into one. */
const AIR = ['#8d9cf2e0', '#97a9f6c0', '#a9c0fc58', '#c4dcff00'];
/** The light that lies over its middle. */
const SHINE = ['#f4f9ff90', '#e6f2ff50', '#dcecff00'];
/** From the light around the ice to its core. */
const ICE = [
  ['#e4f1ff30', 8],
  ['#e4f1ff50', 5.6],
  ['#eef6ffa0', 3.6],
  ['#fff', 2],
] as const;

const cached = spriteCache();

/** A square picture whose painter has the origin in its middle. */
export function sprite(key: string, side: number, paint: (pen: Pen) => void): Sprite {
  return cached(key, side, (pen) => {
    pen.translate(side / 2, side / 2);
    paint(pen);
  });
}

export function fill(pen: Pen, path: string, paint: Paint): void {
  pen.fillStyle = paint;
  pen.fill(new Path2D(path));
}

export function stroke(pen: Pen, path: string, paint: Paint, lineWidth: number): void {
  setFields(pen, { strokeStyle: paint, lineWidth, lineCap: 'round', lineJoin: 'round' });
  pen.stroke(new Path2D(path));
}

/** The colours lie at even distances. */
export function blend(gradient: CanvasGradient, ...colours: string[]): CanvasGradient {
  return withStops(
    gradient,
    colours.map((colour, index) => [index / (colours.length - 1), colour]),
  );
}

export function radial(pen: Pen, x: number, y: number, radius: number, ...colours: string[]): CanvasGradient {
  return blend(pen.createRadialGradient(x, y, 0, x, y, radius), ...colours);
}

export function glow(pen: Pen, x: number, y: number, radius: number, ...colours: string[]): void {
  fillDisc(pen, radial(pen, x, y, radius, ...colours), x, y, radius);
}

export function flakeDot(): Sprite {
  return sprite('dot', 32, (pen) => glow(pen, 0, 0, 16, '#fff', '#f0f8ffd9', '#e6f2ff6b', '#dcebff00'));
}

export function sparkleStar(): Sprite {
  return sprite('sparkle', 32, (pen) => {
    glow(pen, 0, 0, 12, '#fff', '#bee6ff00');
    fill(pen, 'M0-14L2-2L14 0L2 2L0 14L-2 2L-14 0L-2-2z', '#fff');
  });
}

/** A star of ice in a soft light of its own. */
export function crystalFlake(kind: number): Sprite {
  return sprite(`crystal${kind}`, 96, (pen) => {
    const twigs = CRYSTALS[kind].map(([along, angle, length]) => {
      const [x, y] = [Math.cos(angle) * length, Math.sin(angle) * length];
      return `M${along * ARM + x} ${y}l${-x} ${-y}l${x} ${-y}`;
    });
    const arm = `M0 0H${ARM}${twigs.join('')}`;
    pen.scale(2, 2);
    glow(pen, 0, 0, 24, ...AIR);
    glow(pen, 0, 0, 20, ...SHINE);
    for (const [colour, width] of ICE) around(pen, 6, () => stroke(pen, arm, colour, width));
  });
}

export function burst(): Sprite {
  return sprite('burst', 128, (pen) => {
    glow(pen, 0, 0, 64, '#fffceb', '#ffd678bf', '#ffa96460', '#ff8c5620', '#ff785000');
    around(pen, 8, (ray) => fill(pen, `M0-3.5L${ray % 2 ? 40 : 60} 0L0 3.5z`, '#fff0c8d9'));
  });
}

export function ribbonCurl(kind: number): Sprite {
  return sprite(`curl${kind}`, 64, (pen) => {
    const colour = kind === 1 ? '#ffd166' : '#e63946';
    const points = Array.from({ length: 19 }, (_, turn) => {
      const reach = 4 + 1.15 * turn;
      return `${Math.cos(0.85 * turn) * reach} ${Math.sin(0.85 * turn) * reach * 0.55 + 0.9 * turn - 2}`;
    });
    const curl = `M${points.join('L')}`;
    stroke(pen, curl, INK, 4.6);
    stroke(pen, curl, shadeColour(colour, -0.15), 2.6);
    pen.translate(-0.5, -0.6);
    stroke(pen, curl, shadeColour(colour, 0.5), 0.9);
  });
}

function around(pen: Pen, times: number, paint: (index: number) => void): void {
  for (let index = 0; index < times; index++) {
    paint(index);
    pen.rotate(TAU / times);
  }
}
