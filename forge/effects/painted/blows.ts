// Painted sprites of what is thrown and struck: ice that stands, a wave that rolls, the flash of a hit.
import { dice, lens, Paint, type Point, polar, shape, shifted, TAU, wobble } from '../paint';

/** From the line round it to its light. */
const ICE = {
  line: '#0a1f6e',
  shade: '#1a55d8',
  side: '#3f9bff',
  face: '#a6e2ff',
  light: '#ffffff',
} as const;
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
/** In front of every pillar, where the ground has burst. */
const SPLINTERS: Spire[] = [
  [-0.3, 0.34, 0.11, -0.7],
  [0.34, 0.3, 0.11, 0.75],
  [0.05, 0.38, 0.13, 0.12],
];
const NEEDLES = 12;

const FOOT = 0.74;
const LINE = 0.035;

export const BLOWS = {
  ice_pillar_tall: () =>
    pillar([
      [-0.3, 0.86, 0.15, -0.34],
      [0.32, 1.06, 0.16, 0.3],
      [0, 1.58, 0.25, -0.05],
      [-0.4, 0.44, 0.12, -0.62],
      [0.24, 0.56, 0.14, 0.2],
    ]),
  ice_pillar_leaning: () =>
    pillar([
      [-0.34, 0.7, 0.14, -0.5],
      [-0.08, 1.2, 0.19, -0.22],
      [0.14, 1.52, 0.24, 0.26],
      [0.44, 0.58, 0.13, 0.66],
      [-0.16, 0.5, 0.14, -0.1],
    ]),
  ice_pillar_broad: () =>
    pillar([
      [0.02, 1.24, 0.19, 0.04],
      [-0.26, 1.36, 0.23, -0.26],
      [0.32, 1.14, 0.21, 0.34],
      [-0.46, 0.46, 0.13, -0.7],
      [0.06, 0.7, 0.17, 0.06],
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
function pillar(spires: Spire[]): Paint {
  const paint = new Paint();
  for (const spire of spires) standing(paint, spire);
  for (const spire of SPLINTERS) standing(paint, spire);
  return paint;
}

/** A six-sided crystal lit from the upper left: a white face, a bright one, and one in the shade. */
function standing(paint: Paint, [x, height, width, lean]: Spire): void {
  const at = (side: number, up: number): Point => [side * width, -up * height];
  const draw = (color: string, corners: Point[]) =>
    paint.draw(color, (brush) => brush.poly(corners, x, FOOT + 0.06, lean));
  const grown = 1 + LINE / width;
  draw(ICE.line, [
    [0.1 * width, -height - 2.4 * LINE],
    [grown * width, -0.72 * height],
    at(0.8 * grown, 0),
    at(-0.8 * grown, 0),
    [-grown * width, -0.66 * height - LINE],
  ]);
  draw(ICE.side, [at(0.1, 1), at(1, 0.7), at(0.8, 0), at(-0.8, 0), at(-1, 0.64)]);
  draw(ICE.shade, [at(0.1, 1), at(1, 0.7), at(0.8, 0), at(0.3, 0), at(0.42, 0.6)]);
  draw(ICE.face, [at(0.1, 1), at(-0.24, 0.56), at(-0.24, 0), at(-0.8, 0), at(-1, 0.64)]);
  draw(ICE.light, [at(0.1, 1), at(-0.24, 0.56), at(-0.3, 0.3), at(-0.9, 0.42), at(-1, 0.64)]);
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
