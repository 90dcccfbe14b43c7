// The hats with an opening. They are painted around its middle, upright; the brim arches over it.
import { glint, line, mark } from '../../../src/base/ui/icons/clay';
import { ellipse, poly } from '../../../src/base/ui/icons/shapes';
import {
  alongArch,
  band,
  bead,
  COLOURS,
  clay,
  fur,
  holly,
  inside,
  pom,
  small,
  softShadow,
} from './materials';

/**
 * Paints five hats as strings of SVG, with y growing downwards and the opening's middle at the
 * origin. Each painter works out its outlines, often from points along an arch, and joins the
 * painted parts in order from back to front. That order matters, because later parts cover the raw
 * edges of earlier ones: a brim or cuff comes after the crown it hides.
 */
export function santa(): string {
  const cone =
    'M-98 -40C-104 -78 -104 -108 -118 -128C-140 -132 -160 -116 -176 -92L-204 -110C-186 -184 -124 -216 -60 -208C26 -198 84 -130 100 -40Z';
  // The upper edge runs left to right and the lower one is reversed, so the points go once around
  // the brim. Without the reversal the outline would cross itself.
  const brim = [
    ...alongArch(7, 104, -50, 22),
    [116, -24] as const,
    ...alongArch(7, 102, 2, 26).reverse(),
    [-118, -24] as const,
  ];
  const folds =
    line('M-118 -128Q-104 -150 -74 -152', '#8e1026', 6, 0.7) +
    line('M-96 -104Q-78 -116 -58 -114', '#8e1026', 5, 0.45);
  return (
    clay(cone, COLOURS.red, { lift: 16 }) +
    inside(
      cone,
      softShadow(band(110, -40, 26, 22)),
      folds,
      line('M-150 -166Q-110 -194 -56 -188', '#fff', 9, 0.4),
    ) +
    pom(-192, -82, 34) +
    fur(brim, alongArch(5, 78, -34, 16))
  );
}

export function beanie(): string {
  const dome = 'M-120 -40C-124 -140 -70 -190 0 -190C70 -190 124 -140 120 -40Z';
  const cuff = band(124, 6, 54, 22);
  // A curve reaches half way to its control point, so a stripe at -82 peaks at -107. Its ends at
  // 130 lie beyond the dome's sides.
  const stripe = (y: number, colour: string, width: number) =>
    line(`M-130 ${y}Q0 ${y - 50} 130 ${y}`, colour, width);
  // Each stitch is a V 14 wide whose tip lies 4 below its point on the arch.
  const stitches = alongArch(9, 96, -92, 14).map(([x, y]) =>
    line(`M${x - 7} ${y - 6}l7 10l7 -10`, COLOURS.red, 5),
  );
  // The upper ends are drawn in by 2%, so the outer ribs lean with the cuff: 110 becomes 107.8.
  const ribs = alongArch(11, 110, -2, 18).map(([x, y]) =>
    line(`M${x} ${y - 3}L${x * 0.98} ${y - 38}`, '#14508f', 5, 0.55),
  );
  const shade = softShadow('M130 -30V-170H50Q112 -120 92 -62H-130V-30Z', 0.3, '#10204a');
  return (
    clay(dome, '#36a3ee', { lift: 14 }) +
    inside(dome, stripe(-82, COLOURS.snow, 32), stripe(-132, COLOURS.snow, 12), ...stitches, shade) +
    pom(-4, -216, 42) +
    clay(cuff, '#2b86dc', { lift: 9 }) +
    inside(cuff, ...ribs)
  );
}

export function elf(): string {
  const cone =
    'M-94 -40C-82 -92 -56 -132 -58 -170C-60 -196 -88 -196 -98 -172L-116 -180C-108 -246 -26 -262 12 -206C48 -154 82 -100 96 -40Z';
  // Odd points are raised by 36. With eleven points both ends stay low, and five teeth stand
  // between them.
  const teeth = alongArch(11, 108, -44, 28).map(([x, y], index) => [x, y - (index % 2 ? 36 : 0)]);
  const cuff = poly(
    [
      ...teeth,
      ...alongArch(9, 108, 2, 26)
        .reverse()
        .map(([x, y]) => [x, y]),
    ],
    5,
  );
  const rings = [-118, -164].map((y) => line(`M-90 ${y + 14}Q0 ${y - 18} 90 ${y + 4}`, '#b9f07a', 13, 0.8));
  // The slit lies on the bell and must be painted after it.
  const slit = line('M-118 -140l-3 12M-132 -148q14 10 30 6', '#7a4a08', 4.5);
  return (
    clay(cone, COLOURS.green, { lift: 15 }) +
    inside(cone, ...rings, softShadow(band(110, -40, 40, 28), 0.25)) +
    bead(-113, -152, 26, COLOURS.gold) +
    slit +
    clay(cuff, COLOURS.red, { lift: 8 }) +
    alongArch(5, 84, -30, 18)
      .map(([x, y]) => mark(ellipse(x, y - 3, 6.5), '#ffe9a0'))
      .join('')
  );
}

export function tophat(): string {
  const felt = '#4a4566';
  const crown = 'M-80 -30C-78 -100 -84 -160 -98 -212Q0 -250 98 -212C84 -160 78 -100 80 -30Z';
  // A crescent: at the middle its upper edge is at -52 and its lower one at -19, so it covers the
  // foot of the crown at -30.
  const brim = 'M-134 8Q-150 -14 -126 -30Q0 -74 126 -30Q150 -14 134 8Q0 -46 -134 8Z';
  const ribbon = 'M-83 -36L-84 -92Q0 -116 84 -92L83 -36Z';
  const snow =
    'M-102 -212Q-96 -236 -60 -238Q-10 -256 40 -242Q96 -240 102 -212Q100 -194 78 -200Q68 -176 48 -200Q20 -208 -4 -202Q-20 -168 -40 -200Q-62 -206 -76 -196Q-102 -190 -102 -212Z';
  return (
    clay(crown, felt, { lift: 16, rim: 0.3 }) +
    inside(
      crown,
      line('M-58 -180Q-50 -150 -50 -124', '#fff', 15, 0.22),
      softShadow('M50 -230H110V-30H52Q60 -130 50 -230Z', 0.35),
    ) +
    small(ribbon, COLOURS.red) +
    small(snow, '#f4f8ff') +
    clay(brim, felt, { lift: 9, rim: 0.45 }) +
    holly(44, -88, 0.95)
  );
}

export function ginger(): string {
  const tips = [
    [-124, -122],
    [-66, -160],
    [0, -182],
    [66, -160],
    [124, -122],
  ];
  const dips = [
    [-86, -84],
    [-32, -108],
    [32, -108],
    [86, -84],
  ];
  // Tips and dips alternate, and the last tip has no dip after it, so five and four make nine
  // points.
  const edge = tips.flatMap((tip, index) => (index < dips.length ? [tip, dips[index]] : [tip]));
  const biscuit = poly(
    [
      ...edge,
      ...alongArch(9, 118, 4, 28)
        .reverse()
        .map(([x, y]) => [x, y]),
    ],
    12,
  );
  // The same path twice: the white line is shifted up and left, which leaves the brown one showing
  // as a shadow below it.
  const icing = (path: string) =>
    `${line(path, '#7a3c14', 10, 0.35)}<g transform="translate(-1 -3)">${line(path, COLOURS.snow, 9)}</g>`;
  // The piping is the biscuit's edge drawn inwards: the top tip at -182 comes down to about -143.
  const piped = `M${edge.map(([x, y]) => `${x * 0.88} ${y * 0.84 + 10}`).join('L')}`;
  const wave = alongArch(13, 104, -12, 23).map(([x, y], index) => `${x} ${y - (index % 2) * 9}`);
  // One colour for each tip, matched by index; a further tip needs a further colour.
  const sweets = ['#ff5c9f', COLOURS.green, COLOURS.red, COLOURS.gold, '#a77bff'];
  // Sweets tilt outwards with their distance from the middle: upright at x = 0, about 21 degrees
  // at 124.
  const gumdrop = ([x, y]: readonly number[], index: number) =>
    small(
      'M-19 12Q-20 -24 0 -24Q20 -24 19 12Q0 19 -19 12Z',
      sweets[index],
      `translate(${x} ${y - 2}) rotate(${x / 6})`,
    ) + glint(x - 6, y - 13, 5, 3);
  return (
    clay(biscuit, '#d48a3e', { lift: 11 }) +
    icing(piped) +
    icing(`M${wave.join('L')}`) +
    bead(-62, -58, 11, COLOURS.green) +
    bead(0, -68, 15, COLOURS.red) +
    bead(62, -58, 11, COLOURS.green) +
    tips.map(gumdrop).join('')
  );
}
