// Painted sprites of what is thrown and struck: ice that stands, a wave that rolls, the flash of a hit.
import { both, dice, lens, Paint, type Point, polar, shape, shifted, TAU, wobble } from '../paint';

/**
 * The sun stands in the upper left, so a crystal has a white side, a deep blue front and a side in the shade. The
 * ice that merely adorns a place is pale and cyan: nobody may take one for the other.
 */
const ICE = {
  line: '#0a0f52',
  litTip: '#ffffff',
  lit: '#e6efff',
  frontTip: '#6fa6ff',
  front: '#2a68ff',
  shadedTip: '#2249e0',
  shaded: '#1a2cae',
} as const;
const SNOW = { line: '#3d4aa6', shade: '#8f9ae2', body: '#d5ddfc', light: '#ffffff' } as const;
const SEA = { line: '#0a2c86', deep: '#1463d8', body: '#2f9dff', shine: '#8fe6ff' } as const;
const FOAM = { shade: '#9cd0ff', light: '#ffffff' } as const;

/** Where it stands, how high and half how wide it is, and how far it leans. */
type Spire = [x: number, height: number, width: number, lean: number];

/** Where the crest of a wave breaks into claws of foam: place along it, reach and half the width. */
const CLAWS = [
  [-0.68, 0.08, 0.09],
  [-0.36, 0.18, 0.13],
  [0.02, 0.21, 0.16],
  [0.36, 0.17, 0.13],
  [0.68, 0.07, 0.09],
] as const;
/** They all lean the same way, as a breaker does. */
const CLAW_LEANS = 0.2;
/** Snow that was pushed up all round: it hides where the ice ends. Place and radius of its lumps. */
const LUMPS = [
  [-0.6, 0.75, 0.11],
  [-0.36, 0.71, 0.17],
  [-0.04, 0.75, 0.13],
  [0.26, 0.7, 0.18],
  [0.6, 0.74, 0.12],
] as const;
/** How far the sun reaches down on it, from the outer tone to the inner one. */
const SUN_ON_SNOW = { body: 0.05, light: 0.11 } as const;
const NEEDLES = 12;

const FOOT = 0.68;
/** Thin towards the sun, bold on the other side. */
const LINE = { width: 0.026, aside: 0.014, down: 0.012 } as const;

export const BLOWS = {
  ice_pillar_tall: () =>
    pillar(1, [
      [-0.3, 0.8, 0.15, -0.34],
      [0.32, 0.98, 0.16, 0.3],
      [0, 1.46, 0.25, -0.05],
      [-0.42, 0.46, 0.13, -0.6],
      [0.24, 0.58, 0.15, 0.2],
    ]),
  ice_pillar_leaning: () =>
    pillar(-1, [
      [-0.34, 0.68, 0.14, -0.5],
      [-0.08, 1.12, 0.19, -0.22],
      [0.14, 1.4, 0.24, 0.22],
      [0.46, 0.58, 0.14, 0.62],
      [-0.16, 0.52, 0.15, -0.1],
    ]),
  ice_pillar_broad: () =>
    pillar(1, [
      [0.02, 1.16, 0.19, 0.04],
      [-0.26, 1.28, 0.23, -0.26],
      [0.32, 1.06, 0.21, 0.34],
      [-0.48, 0.48, 0.14, -0.68],
      [0.06, 0.7, 0.18, 0.06],
    ]),
  /** It rolls upwards: a crest of foam, the curl under it, and the water that it draws along. */
  water_curl: () => {
    const body = wobble(bow(0.78, 0.29, 0.34, 0.95), 0.02, 6, 3);
    return new Paint()
      .cel(body, [SEA.line, SEA.deep, SEA.body], { cuts: [0.17, 0.5], wander: 0.05 })
      .fill(bow(0.7, 0.2, 0.04), SEA.shine)
      .fill(bow(0.58, 0.13, 0.03), SEA.shine)
      .fill(crest(0.03), SEA.line)
      .fill(crest(0), FOAM.shade)
      .fill(crest(-0.04), FOAM.light);
  },
  /** A core with needles of light. */
  hit_burst: () => {
    const chance = dice(12);
    const body = shape((brush) => {
      brush.disc(0, 0, 0.24);
      for (let ray = 0; ray < NEEDLES; ray++) {
        const angle = ((ray + 0.34 * chance.signed()) / NEEDLES) * TAU;
        const length = ray % 3 === 0 ? chance.between(0.82, 0.92) : chance.between(0.4, 0.62);
        brush.stroke([polar(angle, 0.08), polar(angle, length)], (along) => 0.13 * (1 - along) ** 1.5);
      }
    });
    return new Paint().fill(body, '#ffffff');
  },
};

/** Crystals that have broken out of the snow, those in front last. */
function pillar(mirrored: 1 | -1, spires: Spire[]): Paint {
  const paint = new Paint();
  for (const spire of spires) standing(paint, spire);
  const heap = (grown: number, aside: number, down: number) =>
    shape((brush) => {
      for (const [x, y, radius] of LUMPS) brush.disc(mirrored * x + aside, y + down, radius + grown);
      const level = 0.76 + down;
      brush.stroke(
        [
          [aside - 0.56, level],
          [aside + 0.56, level],
        ],
        () => 0.1 + grown,
      );
    });
  const body = heap(0, 0, 0);
  const sunny = (reach: number) => both(body, heap(0, -0.4 * reach, -reach));
  return paint
    .fill(heap(LINE.width, LINE.aside, LINE.down), SNOW.line)
    .fill(body, SNOW.shade)
    .fill(sunny(SUN_ON_SNOW.body), SNOW.body)
    .fill(sunny(SUN_ON_SNOW.light), SNOW.light);
}

/** A six-sided crystal of which three sides show, each with its slope to the tip. */
function standing(paint: Paint, [x, height, width, lean]: Spire): void {
  const at = (side: number, up: number): Point => [side * width, -up * height];
  const draw = (color: string, corners: Point[], aside = 0, down = 0) =>
    paint.draw(color, (brush) => brush.poly(corners, x + aside, FOOT + down, lean));
  const [tip, left, right] = [at(0.1, 1), at(-1, 0.7), at(1, 0.74)];
  const edges = [at(-0.34, 0.6), at(0.46, 0.6)];
  const feet = [at(-0.8, 0), at(-0.3, 0), at(0.4, 0), at(0.8, 0)];
  const grown = 1 + LINE.width / width;
  const outline = [at(0.1, 1 + (2.4 * LINE.width) / height), at(grown, 0.75), at(0.8 * grown, 0)];
  draw(ICE.line, [...outline, at(-0.8 * grown, 0), at(-grown, 0.71)], LINE.aside, LINE.down);
  draw(ICE.lit, [left, edges[0], feet[1], feet[0]]);
  draw(ICE.front, [edges[0], edges[1], feet[2], feet[1]]);
  draw(ICE.shaded, [edges[1], right, feet[3], feet[2]]);
  draw(ICE.litTip, [tip, left, edges[0]]);
  draw(ICE.frontTip, [tip, edges[0], edges[1]]);
  draw(ICE.shadedTip, [tip, edges[1], right]);
}

/** A bow round a centre below, which reaches so far round it to both sides. */
function bow(radius: number, reach: number, width: number, fullness = 0.6) {
  const [from, to] = [TAU * (0.75 - reach), TAU * (0.75 + reach)];
  return shape((brush) =>
    brush.arcStroke({ from, to, fromRadius: radius, toRadius: radius }, lens(width, fullness), 0, 0.4),
  );
}

/** A band of foam that breaks forward. */
function crest(grown: number) {
  return shape((brush) => {
    for (const [across, reach, width] of CLAWS) {
      const angle = TAU * (0.75 + 0.2 * across);
      const at = (turn: number, radius: number) => shifted(polar(angle + turn, radius), 0, 0.4);
      brush.stroke(
        [at(-0.1, 0.95), at(-0.02, 0.95 + 0.5 * reach), at(0.08, 0.94 + reach), at(CLAW_LEANS, 0.9 + reach)],
        (along) => Math.max(0, width * Math.sin(Math.PI * (0.35 + 0.65 * along)) + grown),
      );
    }
    brush.arcStroke(
      { from: TAU * 0.55, to: TAU * 0.95, fromRadius: 0.9, toRadius: 0.9 },
      (along) => Math.max(0, 0.13 * Math.sin(Math.PI * along) ** 0.6 + grown),
      0,
      0.4,
    );
  });
}
