// A crest for the great moments: a framed field, what spreads behind it, and the sign that it bears.
import { deep, INK, lit } from '../../icons/palette';
import { flat, gem, inset, mirrored, moved, outlined, rim, ring, type Shape, shape } from './facets';

export interface Crest {
  frame: keyof typeof FRAMES;
  behind: keyof typeof BEHIND;
  metal: string;
  /**
   * Also names the gradient in `crestSvg`, which cuts off the first character: write it as `#` and
   * hex digits.
   */
  field: string;
  /** The colour of the stone on top. */
  stone?: string;
  /** Drawn around 0,0, some 45 to each side. */
  sign: string;
  /** Stars on the ribbon. */
  stars?: number;
}

/**
 * Units are those of the 200 by 200 box with 0,0 in the middle and y growing downwards. The
 * mirrored forms list their right half, from the top point at x = 0 to the bottom one. `crown`
 * needs that top point to place the stone.
 */
const FRAMES = {
  round: ring(28, 66),
  heater: mirrored('0,-74 28,-68 60,-70 64,-30 58,8 40,42 0,72'),
  hexagon: ring(6, 74),
  scalloped: ring(32, 67, 67, 70, 70),
  peaked: mirrored('0,-80 20,-62 62,-60 58,-20 66,14 36,48 0,74'),
  lozenge: mirrored('0,-84 30,-56 64,-20 64,16 30,54 0,78'),
  horned: mirrored('0,-66 26,-60 50,-84 66,-46 56,-8 62,22 32,54 0,74'),
} as const satisfies Record<string, Shape>;

const LEAF = shape('0,-17 8,-6 6,9 0,17 -6,9 -8,-6');
/**
 * Unlike the other pieces, which point up, it lies to the right with its root at 0,0, so that
 * turning it swings it about the root.
 */
const FEATHER = shape('0,0 10,-12 44,-15 60,-6 46,6 12,10');
const SPIKE = shape('0,-100 9,-62 -9,-62');
const SHARD = shape('0,-34 9,-22 8,12 -8,12 -9,-22');
const FLAME = shape('0,8 -16,-8 -14,-28 -6,-22 -4,-46 12,-24 14,-4');

/**
 * Each entry returns SVG text that is drawn before the frame, which covers the inner ends.
 */
const BEHIND = {
  nothing: () => '',
  laurel: (metal: string) =>
    bothSides((side) =>
      [62, 84, 106, 128, 150]
        .map((turn) => {
          // Degrees count clockwise from the top, hence sine for x and minus cosine for y: 62 puts
          // a leaf at about 71,-38 and 150 at 40,69.
          const angle = (turn * Math.PI) / 180;
          const [x, y] = [Math.sin(angle) * 80, -Math.cos(angle) * 80];
          return gem(side(moved(LEAF, x, y, 1.25, turn + 22)), metal);
        })
        .join(''),
    ),
  wings: (metal: string) => feathers(metal, 3, 0.94),
  greatWings: (metal: string) => feathers(metal, 5, 1.06),
  // Every second spike is a tenth shorter. The long ones reach 100, the edge of the box.
  sun: (metal: string) =>
    Array.from({ length: 12 }, (_, at) => gem(moved(SPIKE, 0, 0, at % 2 ? 0.9 : 1, at * 30), metal)).join(''),
  // Drawn from the lowest to the highest, so that the upper shards overlap the lower. The one at
  // the top stands outside `bothSides`, which would draw it twice in the same place.
  shards: (_metal: string, field: string) =>
    bothSides((side) =>
      [96, 72, 48, 24].map((turn) => gem(side(outward(SHARD, turn, 70)), lit(field, 0.35))).join(''),
    ) + gem(outward(SHARD, 0, 74), lit(field, 0.35)),
  flames: () =>
    bothSides((side) =>
      [100, 74, 50, 26].map((turn) => gem(side(outward(FLAME, turn, 62)), '#ff8a1e')).join(''),
    ) + gem(outward(FLAME, 0, 66), '#ffb52a'),
} as const satisfies Record<string, (metal: string, field: string) => string>;

/** Two bands of light across the field: where each begins and ends along the slant, and how bright it is. */
const SHINE = `<linearGradient id="crest-shine" x2="1" y2=".8">${[
  [0.14, 0.36, 0.26],
  [0.41, 0.46, 0.18],
]
  .map(([from, to, light]) =>
    [
      [from, 0],
      [from, light],
      [to, light / 2],
      [to, 0],
    ]
      .map(([at, opacity]) => `<stop offset="${at}" stop-color="#fff" stop-opacity="${opacity}"/>`)
      .join(''),
  )
  .join('')}</linearGradient>`;

/** SVG text, as large as its box. */
export function crestSvg({ frame, behind, metal, field, sign, stone = '#ff5d5d', stars = 0 }: Crest): string {
  const form = FRAMES[frame];
  const face = inset(form, 13);
  // Ids are shared by the whole page. Crests with the same field get the same id, but also the
  // same gradient, since it depends on nothing else.
  const id = `crest-${field.slice(1)}`;
  // What comes later covers what came before: ribbon, ornament, rim, field, shine, sign, and last
  // the stone and the stars. `sign` goes in as raw SVG.
  return `<svg viewBox="-100 -100 200 200" aria-hidden="true">
    <radialGradient id="${id}" cx=".5" cy=".32" r=".75"><stop stop-color="${lit(field, 0.22)}"/><stop offset=".55" stop-color="${field}"/><stop offset="1" stop-color="${deep(field, 2.1)}"/></radialGradient>
    ${SHINE}
    ${ribbon(field)}${BEHIND[behind](metal, field)}
    ${rim(form, 9, metal)}${flat(inset(form, 9), deep(metal, 2.2))}
    ${flat(face, `url(#${id})`, `stroke="${INK}" stroke-width="1.6"`)}
    ${flat(face, 'url(#crest-shine)')}
    <g transform="translate(0 -1)">${sign}</g>
    ${crown(form, stone)}${starRow(stars, metal)}
  </svg>`;
}

/**
 * Turns the piece by the same angle at which it is placed, so its tip points away from the middle:
 * 90 degrees with reach 70 gives 70,0 and a quarter turn.
 */
function outward(form: Shape, degrees: number, reach: number): Shape {
  const angle = (degrees * Math.PI) / 180;
  return moved(form, Math.sin(angle) * reach, -Math.cos(angle) * reach, 1, degrees);
}

/**
 * Draws once as given and once with x negated. Apply `side` after `moved`, so that the place and
 * the turn are mirrored too.
 */
function bothSides(draw: (side: (form: Shape) => Shape) => string): string {
  return draw((form) => form) + draw((form) => form.map(([x, y]) => [-x, y]));
}

/** The lowest feather is the shortest, and lies below the others. */
function feathers(metal: string, count: number, scale: number): string {
  // `count` must be at least 2, as the steps divide by `count - 1`. With 3, the feathers sit at
  // heights 30, -1 and -32, turned by 16, -13 and -42 degrees.
  return bothSides((side) =>
    Array.from({ length: count }, (_, at) => {
      // Grows from 62% of `scale` to all of it: for three feathers 0.62, 0.81 and 1 times.
      const size = scale * (0.62 + (0.38 * at) / (count - 1));
      return gem(
        side(moved(FEATHER, 36, 30 - (at * 62) / (count - 1), size, 16 - (at * 58) / (count - 1))),
        metal,
      );
    }).join(''),
  );
}

function ribbon(field: string): string {
  const colour = lit(field, 0.12);
  return bothSides((side) => {
    const tail = side(shape('4,58 30,52 38,96 25,86 14,99'));
    return outlined(tail) + flat(tail, colour) + flat(side(shape('4,58 13,56 21,91 14,99')), deep(colour));
  });
}

function crown(form: Shape, stone: string): string {
  // Looks near the centre line only, not for the highest point: the horned frame reaches -84 at
  // its horns but -66 in the middle, so its stone sits at -61, in the dip. The tolerance of 1
  // admits computed points that miss zero slightly.
  const top = Math.min(...form.map(([x, y]) => (Math.abs(x) < 1 ? y : 0)));
  return gem(moved(ring(8, 9), 0, top + 5), stone);
}

function starRow(count: number, metal: string): string {
  return Array.from({ length: count }, (_, at) =>
    gem(
      moved(ring(10, 13, 6), (at - (count - 1) / 2) * 25, 76 - (at === 1 && count === 3 ? -5 : 0)),
      lit(metal, 0.3),
    ),
  ).join('');
}
