// The small pictures of the winter effects, each painted once, and the strokes that they are painted with.

import { shadeColour } from '../../../game/core/colour';
import { TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import {
  fillDisc,
  fillOval,
  INK,
  type Paint,
  type Pen,
  type Sprite,
  spriteCache,
  withStops,
} from '../../../stage/fx2d/canvas';

/**
 * One large star among small ones, so that each is seen for itself. `reach` is the share of the picture that it fills;
 * of a twig: where it leaves the arm, by what angle, and how far it goes.
 */
const CRYSTALS = [
  { reach: 1, twigs: [[0.58, 0.95, 5]] },
  { reach: 0.58, twigs: [[0.8, 1.57, 2.8]] },
  { reach: 0.74, twigs: [[0.62, 0.95, 4.4]] },
] as const;
const ARM = 15;
/** Its arms reach almost to the picture's edge. */
const CRYSTAL_SCALE = 2.6;
/** From the back to the front. Nothing is seen through a crystal, and its dark edge parts it from snow and from others. */
const ICE = {
  edge: { colour: '#1c3a9e', width: 6.4 },
  back: { colour: '#3f74e0', radius: 0.5 * ARM },
  rim: { fresh: '#9fd0ff', old: '#5d92ee', width: 4 },
  core: { fresh: '#fff', old: '#b9d8ff', width: 2.6 },
} as const;
// biome-ignore format: places in one line
const PUFF_DOTS = [[-10, -1, 1.4], [-2, -4, 1], [6, 1, 1.6], [11, -2, 0.9], [-5, 3, 1.1], [3, 4, 0.8], [-13, 1, 0.8]];

const cached = spriteCache();

export function lowQuality(): boolean {
  return Boolean(MV.render?.quality?.low);
}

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

export function crystalFlake(kind: number, age: 'fresh' | 'old'): Sprite {
  return sprite(`crystal${kind}${age}`, 96, (pen) => {
    const { reach, twigs } = CRYSTALS[kind];
    const branches = twigs.map(([along, angle, length]) => {
      const [x, y] = [Math.cos(angle) * length, Math.sin(angle) * length];
      return `M${along * ARM + x} ${y}l${-x} ${-y}l${x} ${-y}`;
    });
    const arm = `M0 0H${ARM}${branches.join('')}`;
    const { edge, back, rim, core } = ICE;
    pen.scale(CRYSTAL_SCALE * reach, CRYSTAL_SCALE * reach);
    around(pen, 6, () => stroke(pen, arm, edge.colour, edge.width));
    around(pen, 6, () =>
      fill(pen, `M0 0H${back.radius}L${back.radius / 2} ${back.radius * Math.sin(TAU / 6)}z`, back.colour),
    );
    around(pen, 6, () => stroke(pen, arm, rim[age], rim.width));
    around(pen, 6, () => stroke(pen, arm, core[age], core.width));
  });
}

/** A low heap of powder, white above its own blue shade, with grains that glitter. */
export function snowPuff(): Sprite {
  return sprite('puff', 96, (pen) => {
    pen.scale(2, 2);
    fillOval(pen, radial(pen, 0, 0, 1, '#3a55bcaa', '#3a55bc66', '#3a55bc00'), 0, 2, 23, 9);
    fillOval(pen, radial(pen, 0, -0.2, 1, '#fff', '#f4f9ffe0', '#dcebff00'), 0, -0.5, 20, 8);
    for (const [x, y, radius] of PUFF_DOTS) fillDisc(pen, '#fff', x, y, radius);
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
