// What the hats are made of, as SVG: the clay of the game's icons at a larger size, fur, holly and sweets.
import { glint, line, type PieceOptions, piece } from '../../../src/base/ui/icons/clay';
import { ellipse } from '../../../src/base/ui/icons/shapes';
import { TAU } from '../../../src/game/core/numbers';

export type Point = readonly [x: number, y: number];

/** A lock of fur, and how it is turned. */
type Curl = readonly [x: number, y: number, degrees?: number];

export const COLOURS = {
  red: '#ee3540',
  green: '#3cb650',
  gold: '#ffc62e',
  snow: '#fff6ea',
  ice: '#8fdcff',
  wood: '#b9793f',
};

const SNOW_SHADE = '#b9b4dc';

/**
 * Shared by the whole process, so clip ids stay unique even when many pieces end up in one SVG.
 * The number a piece gets depends on how many clips were made before it.
 */
let clipsMade = 0;

/**
 * Caller options are spread last and win over the larger line and lift set here.
 */
export function clay(path: string, colour: string, options: PieceOptions = {}): string {
  return piece(path, colour, { line: 6.5, lift: 12, rim: 0.55, ...options });
}

export function small(path: string, colour: string, transform?: string): string {
  return clay(path, colour, { line: 4.5, lift: 5, transform });
}

/**
 * Clips the content to the path. Each call makes its own clipPath under a fresh id, because a
 * repeated id in one SVG would let a piece be cut by another piece's outline.
 */
export function inside(path: string, ...content: string[]): string {
  const id = `inside${++clipsMade}`;
  return `<clipPath id="${id}"><path d="${path}"/></clipPath><g clip-path="url(#${id})">${content.join('')}</g>`;
}

/** The shadow that a piece throws on what lies under it. */
export function softShadow(path: string, opacity = 0.3, colour = '#2a0c1c'): string {
  return `<path d="${path}" fill="${colour}" opacity="${opacity}" filter="url(#soft)"/>`;
}

/** A band across the forehead, arched by `arch` over the hat's opening. */
export function band(halfWidth: number, bottom: number, height: number, arch: number): string {
  // A quadratic curve passes halfway to its control point, so the control points lie 2 * arch
  // above the ends to lift the middle by exactly `arch`. The same halving makes the sides swell
  // about 5 units past halfWidth, not 13.
  const [top, bulge, inset] = [bottom - height, halfWidth + 13, halfWidth - 5];
  return (
    `M${-halfWidth} ${bottom}Q${-bulge} ${bottom - height / 2} ${-inset} ${top}Q0 ${top - 2 * arch} ${inset} ${top}` +
    `Q${bulge} ${bottom - height / 2} ${halfWidth} ${bottom}Q0 ${bottom - 2 * arch} ${-halfWidth} ${bottom}Z`
  );
}

/** Evenly spaced points along an arch whose ends lie at `y`. */
export function alongArch(count: number, halfWidth: number, y: number, arch: number): Point[] {
  return Array.from({ length: count }, (_, index) => {
    // Runs from -1 to 1, so the lift is nothing at the ends and full in the middle: five points
    // give -1, -0.5, 0, 0.5, 1 and lifts of 0, 0.75, 1, 0.75, 0 times `arch`. Needs a count of at
    // least two, as one would divide 0 by 0.
    const across = (2 * index) / (count - 1) - 1;
    return [across * halfWidth, y - arch * (1 - across * across)];
  });
}

/** Fur with a scalloped edge through these points, given clockwise. */
export function fur(
  edge: readonly Point[],
  curls: readonly Curl[],
  colour = COLOURS.snow,
  shade = SNOW_SHADE,
): string {
  const scallops = edge.map(([x, y], index) => {
    const [nextX, nextY] = edge[(index + 1) % edge.length];
    // An arc needs at least half the chord as its radius; 0.62 gives scallops a little flatter
    // than half circles. With the sweep flag at 1 they bulge outwards only if the points run
    // clockwise.
    const radius = 0.62 * Math.hypot(nextX - x, nextY - y);
    return `A${radius} ${radius} 0 0 1 ${nextX} ${nextY}`;
  });
  const path = `M${edge[0].join(' ')}${scallops.join('')}Z`;
  // The lit copy is moved up and left over a fill of the shade colour, which leaves shade showing
  // along the lower right. The SVG that holds it must define the filter `soft`.
  const lit = `<path d="${path}" fill="${colour}" transform="translate(-6 -13)" filter="url(#soft)"/>`;
  const strands = curls.map(
    ([x, y, degrees = 0]) =>
      `<g transform="translate(${x} ${y}) rotate(${degrees})">${line('M-8 0q8 9 16 0', shade, 3.5, 0.7)}</g>`,
  );
  return clay(path, colour) + inside(path, `<path d="${path}" fill="${shade}"/>`, lit, ...strands);
}

export function pom(x: number, y: number, radius: number, colour?: string, shade?: string, tall = 1): string {
  const ring = (count: number, reach: number, turn: number) =>
    Array.from({ length: count }, (_, index): Point => {
      // SVG's y axis points down, so growing angles run clockwise on screen, as `fur` requires.
      const angle = (TAU * index) / count + turn;
      return [x + reach * Math.cos(angle), y + tall * reach * Math.sin(angle)];
    });
  // Five strands stand 72 degrees apart. The offset of -78 turns each sagging strand so that its
  // bow points away from the middle: 0.2 radians is about 11.5 degrees, and -78 + 90 is 12.
  const curls = ring(5, 0.5 * radius, 0.2).map((at, index): Curl => [...at, 72 * index - 78]);
  return fur(ring(Math.round(6 + radius / 9), radius, 0.3), curls, colour, shade);
}

export function bead(x: number, y: number, radius: number, colour: string): string {
  return (
    small(ellipse(x, y, radius), colour) +
    glint(x - 0.32 * radius, y - 0.38 * radius, 0.34 * radius, 0.2 * radius)
  );
}

export function holly(x: number, y: number, size: number): string {
  const blade =
    'M0 0Q10 -6 13 -19Q26 -11 36 -22Q43 -9 55 -13Q56 -3 67 0Q56 3 55 13Q43 9 36 22Q26 11 13 19Q10 6 0 0Z';
  const leaf = (degrees: number) =>
    `<g transform="rotate(${degrees})">${small(blade, COLOURS.green)}${line('M8 0H54', '#d4ffc4', 3, 0.7)}</g>`;
  const berries =
    bead(-11, -3, 12, COLOURS.red) + bead(11, -5, 12, COLOURS.red) + bead(1, 12, 12, COLOURS.red);
  // Both leaves grow from the origin, so the berries come last to cover where they meet.
  return `<g transform="translate(${x} ${y}) scale(${size})">${leaf(-152)}${leaf(-38)}${berries}</g>`;
}

export function sparkle(x: number, y: number, reach: number): string {
  const tips = `M${x} ${y - reach}Q${x} ${y} ${x + reach} ${y}Q${x} ${y} ${x} ${y + reach}Q${x} ${y} ${x - reach} ${y}Q${x} ${y} ${x} ${y - reach}Z`;
  return `<path d="${tips}" fill="#fff"/>`;
}
