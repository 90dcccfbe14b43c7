// What is painted on the unrolled shell: patterns, cracks and grain. The egg's front is the middle column.

import { between, type Random } from '../../../game/core/chance';
import { clamp, TAU, times } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { setFields } from '../../../game/core/records';
import { congruentialStream } from '../../../game/core/rng';
import { blankPen } from '../runtime/canvas-texture';
import type { CrackBorder } from './fragments';

type Pen = CanvasRenderingContext2D;
type Point = readonly [x: number, y: number];

export const SHEET = { width: 1024, height: 584 };

const GRAIN = { seed: 5, specks: 5200 };
/** A border begins to crack this long before its fragments loosen, and is through after `grows`. */
const CRACK = { ahead: 0.2, grows: 0.3, leastShown: 0.06, litFrom: 0.35 };

/** `fade` scales the opacity of the shapes that follow. */
const PAINTERS = {
  spots(pen, chance, fade) {
    times(46, () => {
      fade(between(chance, 0.45, 0.95));
      const [x, y] = anywhere(chance, 30, 534);
      fill(pen, () => pen.arc(x, y, between(chance, 5, 18), 0, TAU));
    });
  },
  zig(pen) {
    times(4, (row) => {
      // 33 points 32 apart reach from 0 to 1024, and the first and last have the same height, so
      // that the line closes where the sheet's edges meet.
      const points = Array.from(
        { length: 33 },
        (_, step): Point => [step * 32, 52 + 46 * row + (step % 2 ? 16 : -16)],
      );
      stroke(pen, 9, () => trace(pen, points));
    });
  },
  scales(pen) {
    times(8, (row) => {
      // Odd rows start half a scale further on; the overshoot of 32 covers the right edge.
      for (let x = 16 * (row % 2); x < SHEET.width + 32; x += 32)
        stroke(pen, 3, () => pen.arc(x, 24 + 26 * row, 16, 0.1 * Math.PI, 0.9 * Math.PI));
    });
  },
  leaves(pen, chance, fade) {
    times(34, () => {
      fade(between(chance, 0.5, 0.9));
      const [x, y] = anywhere(chance, 30, 534);
      const turn = between(chance, -1.2, 1.2);
      fill(pen, () => pen.ellipse(x, y, between(chance, 7, 14), between(chance, 19, 30), turn, 0, TAU));
    });
  },
  swirl(pen) {
    times(6, (spiral) => {
      const points = Array.from({ length: 48 }, (_, step): Point => {
        // The radius grows from 5 to about 57 in nearly two turns, and each spiral starts one
        // radian further round than the last.
        const [radius, angle] = [5 + 1.1 * step, step / 4 + spiral];
        const x = ((spiral + 0.5) * SHEET.width) / 6 + radius * Math.cos(angle);
        return [x, SHEET.height / 2 + 0.9 * radius * Math.sin(angle)];
      });
      stroke(pen, 7, () => trace(pen, points));
    });
  },
  crystal(pen, chance, fade) {
    times(30, () => {
      fade(between(chance, 0.35, 0.85));
      const [x, y] = anywhere(chance, 28, 528);
      const half = between(chance, 9, 25);
      fill(pen, () =>
        trace(pen, [
          [x, y - half],
          [x + 0.6 * half, y],
          [x, y + half],
          [x - 0.6 * half, y],
        ]),
      );
    });
  },
} satisfies Record<string, (pen: Pen, chance: Random, fade: (share: number) => void) => void>;

/** Every other pattern is painted as spots. */
const PATTERN_FAMILIES: Record<string, keyof typeof PAINTERS> = {
  electric: 'zig',
  lionfire: 'zig',
  dragonclaw: 'zig',
  icy: 'crystal',
  snakescale: 'scales',
  drakescale: 'scales',
  wolfscale: 'scales',
  feathered: 'scales',
  leafy: 'leaves',
  thorny: 'leaves',
  shadowswirl: 'swirl',
  void: 'swirl',
};

/**
 * Round ends close the joints between cracks, which are drawn as separate segments.
 */
export function blankSheet(): Pen {
  return setFields(blankPen(SHEET.width, SHEET.height), { lineCap: 'round', lineJoin: 'round' });
}

/**
 * Fine specks, darker and lighter than the middle grey beneath, placed the same each time because
 * the stream's seed is fixed.
 */
export function paintGrain(): HTMLCanvasElement {
  const pen = blankSheet();
  const chance = congruentialStream(GRAIN.seed);
  pen.fillStyle = '#808080';
  pen.fillRect(0, 0, SHEET.width, SHEET.height);
  times(GRAIN.specks, () => {
    const grey = Math.floor(between(chance, 90, 180));
    pen.fillStyle = `rgb(${grey},${grey},${grey})`;
    pen.fillRect(...anywhere(chance, 0, SHEET.height), between(chance, 1, 3), between(chance, 1, 3));
  });
  return pen.canvas;
}

export function paintPattern(pen: Pen, pattern: string, colour: string, opacity: number): void {
  const family = own(PATTERN_FAMILIES, pattern) ?? 'spots';
  setFields(pen, { fillStyle: colour, strokeStyle: colour, globalAlpha: opacity });
  // The stream restarts from a number made of the family's name, such as 3 * 977 + 13 = 2944 for
  // 'zig', so a family is laid out the same way on each call, whatever the colour.
  PAINTERS[family](pen, congruentialStream(family.length * 977 + 13), (share) => {
    // Worked out from `opacity` anew, so that shares do not pile up from shape to shape.
    pen.globalAlpha = opacity * share;
  });
  pen.globalAlpha = 1;
}

/** A dark groove with a light lip in the bump map, lit from inside once it is wide. */
export function paintCracks(
  colours: Pen,
  bumps: Pen,
  borders: readonly CrackBorder[],
  progress: number,
  light: string,
): void {
  if (progress === 0) return;
  // One path serves all passes, so groove and colour lie exactly over each other, and a single
  // stroke keeps overlapping segments from darkening.
  const cracks = new Path2D();
  for (const [from, to] of borders.flatMap((border) => crackedSegments(border, progress))) {
    // Texture height runs up, canvas rows run down: 0.66 lands at 0.34 * 584, about row 199.
    cracks.moveTo(from.x * SHEET.width, (1 - from.y) * SHEET.height);
    cracks.lineTo(to.x * SHEET.width, (1 - to.y) * SHEET.height);
  }
  const pass = (pen: Pen, colour: string, widths: number, globalAlpha: number, shadowBlur: number) => {
    // At full progress the factor is 5.2, which makes the lip 17.7 pixels wide and the groove 8.8.
    const lineWidth = widths * (2 + 3.2 * progress);
    setFields(pen, { strokeStyle: colour, shadowColor: colour, lineWidth, globalAlpha, shadowBlur });
    pen.stroke(cracks);
  };
  // The wide pale lip goes first, so that the narrower black groove cuts through its middle.
  pass(bumps, '#ffffff', 3.4, 0.35, 4);
  pass(bumps, '#000000', 1.7, 1, 3);
  pass(colours, '#1a0d0a', 1.5, 0.9, 2);
  // Drawn last and a third as wide as the dark line, so a dark edge stays on both sides.
  if (progress > CRACK.litFrom) pass(colours, light, 0.5, Math.min(0.85, progress), 4);
}

/**
 * A border released at 0.5 starts at 0.3 and is through at 0.6; at 0.45 it shows the first half of
 * its segments, rounded up. Once begun, it shows at least one.
 */
export function crackedSegments(
  { release, segments }: CrackBorder,
  progress: number,
): CrackBorder['segments'] {
  const grown = (progress - (release - CRACK.ahead)) / CRACK.grows;
  return grown < 0 ? [] : segments.slice(0, Math.ceil(segments.length * clamp(grown, CRACK.leastShown, 1)));
}

function anywhere(chance: Random, top: number, depth: number): Point {
  return [SHEET.width * chance(), top + depth * chance()];
}

/**
 * On an empty path the first lineTo only sets the starting point, so `fill` and `stroke` must
 * begin a new path before this.
 */
function trace(pen: Pen, points: readonly Point[]): void {
  for (const [x, y] of points) pen.lineTo(x, y);
}

/**
 * Filling closes an open outline, so the crystals need no last side.
 */
function fill(pen: Pen, outline: () => void): void {
  pen.beginPath();
  outline();
  pen.fill();
}

function stroke(pen: Pen, width: number, outline: () => void): void {
  pen.lineWidth = width;
  pen.beginPath();
  outline();
  pen.stroke();
}
