// Shapes that masks and painted sprites share.
import {
  type Brush,
  clamp01,
  dice,
  drop,
  type Field,
  formula,
  type Lobe,
  lens,
  lerp,
  type Paint,
  type Point,
  polar,
  type Ramp,
  shape,
  shifted,
  TAU,
  wobble,
} from './paint';

export type Tongue = [x: number, height: number, width: number, bend: number];
export type Glyph = (brush: Brush, angle: number, index: number) => void;

export const WHITE = '#ffffff';
/** Tones of light: the core is far brighter than the rim. */
export const LIGHT = ['#6e6e6e', '#b8b8b8', WHITE];
/** Tones of matter lie close together, so that leaves, dirt and smoke stay opaque. */
export const MATTER = ['#b0b0b0', '#d8d8d8', WHITE];

export function softDisc(core: number, edge: number, falloff = 2): Field {
  return formula((x, y) => clamp01(1 - (Math.hypot(x, y) - core) / (edge - core)) ** falloff);
}

/** A chipped stone whose upper left faces catch the light. */
export function stone(paint: Paint, x: number, y: number, radius: number, seed: number, ramp: Ramp): Paint {
  const chance = dice(seed);
  const count = 6 + Math.floor(3 * chance.unit());
  const turn = chance.between(0, TAU);
  const rim = Array.from(
    { length: count },
    (_, index): Point => [
      x +
        Math.cos(turn + ((index + 0.28 * chance.signed()) / count) * TAU) *
          radius *
          chance.between(0.82, 1.05),
      y +
        Math.sin(turn + ((index + 0.2 * chance.signed()) / count) * TAU) *
          radius *
          chance.between(0.72, 0.98),
    ],
  );
  const hub: Point = [x - radius * chance.between(0.08, 0.3), y - radius * chance.between(0.12, 0.3)];
  const drawnIn = (corners: Point[], share: number) =>
    corners.map(([u, v]): Point => [lerp(hub[0], u, share), lerp(hub[1], v, 0.5)]);
  const top = drawnIn(rim, 0.52);
  paint.draw(ramp[0], (brush) => brush.poly(rim));
  for (const [index, corner] of rim.entries()) {
    const next = (index + 1) % count;
    const lit =
      (0.5 * (2 * x - corner[0] - rim[next][0]) + 0.86 * (2 * y - corner[1] - rim[next][1])) / (2 * radius);
    if (lit > -0.15)
      paint.draw(ramp[lit > 0.45 ? 2 : 1], (brush) => brush.poly([corner, rim[next], top[next], top[index]]));
  }
  paint.draw(ramp[1], (brush) => brush.poly(top));
  return paint.draw(ramp[2], (brush) => brush.poly(drawnIn(top, 0.6), -0.05 * radius, -0.09 * radius));
}

/** Tongues that stand on one bed at the height `base`. */
export function fireShape(tongues: Tongue[], base: number, bed: number, sparks: Point[] = []): Field {
  const flames = shape((brush) => {
    if (bed > 0) brush.disc(0, base - 0.35 * bed, bed, 0.5 * bed);
    for (const [x, height, width, bend] of tongues) brush.tongue(x, base, height, width, bend);
    for (const spark of sparks)
      brush.stroke(
        [shifted(spark, 0, 0.09), shifted(spark, 0.02, 0), shifted(spark, -0.02, -0.1)],
        lens(0.035),
      );
  });
  return wobble(flames, 0.022, 9, 5);
}

/** Hooked licks round a full middle; it may be turned freely. */
export function fireball(licks: number, seed: number, radius = 0.46, reach = 0.88): Field {
  const chance = dice(seed);
  const ball = shape((brush) => {
    brush.disc(0, 0, 1.08 * radius);
    for (let index = 0; index < licks; index++) {
      const angle = (index / licks) * TAU + 0.16 * chance.signed();
      const tip = lerp(radius, reach, chance.between(0.55, 1));
      const spine = [
        polar(angle - 0.42, 0.45 * radius),
        polar(angle - 0.13, 0.95 * radius),
        polar(angle + 0.15, lerp(radius, tip, 0.62)),
        polar(angle + 0.48, tip),
      ];
      brush.stroke(spine, drop(radius * chance.between(0.34, 0.48), 0.6));
    }
  });
  return wobble(ball, 0.02, 8, seed);
}

/** Pointed rays, of which one in `every` is long. */
export function starShape(
  rays: number,
  long: number,
  short: number,
  width: number,
  turn = 0,
  every = 2,
): Field {
  return shape((brush) => {
    for (let index = 0; index < rays; index++) {
      const [length, foot] = index % every === 0 ? [long, width] : [short, 0.8 * width];
      brush.poly(
        [
          [length, 0],
          [0, foot],
          [0, -foot],
        ],
        0,
        0,
        turn + (index / rays) * TAU,
      );
    }
  });
}

/** Round lobes about a large one, those below in front. */
export function cloud(seed: number, count: number, spread: number, radius: number, height = 1): Lobe[] {
  const chance = dice(seed);
  const lobes = Array.from({ length: count }, (_, index): Lobe => {
    const [x, y] = polar(
      (index / count) * TAU + 0.25 * chance.signed() - 0.6,
      spread * chance.between(0.85, 1.1),
    );
    return [x, y * height, radius * chance.between(0.62, 1)];
  });
  backToFront(lobes).splice(Math.floor(count / 2), 0, [0.02, 0.02, 1.18 * radius]);
  return lobes;
}

export function backToFront(lobes: Lobe[]): Lobe[] {
  return lobes.sort((first, second) => first[1] - second[1]);
}

/** Two rings, glyphs between them, a figure inside. */
export function sigil(
  brush: Brush,
  glyphs: number,
  figure: (brush: Brush) => void,
  glyph: Glyph,
  radius = 0.86,
): void {
  brush.ring(0, 0, radius, 0.042);
  brush.ring(0, 0, 0.74 * radius, 0.026);
  for (let index = 0; index < glyphs; index++) glyph(brush, (index / glyphs) * TAU - Math.PI / 2, index);
  figure(brush);
}

/** A line that joins every `skip`-th of `corners` points; the two numbers must share no factor. */
export function polygram(brush: Brush, corners: number, skip: number, radius: number, width: number): void {
  brush.line(
    Array.from({ length: corners }, (_, index) =>
      polar(((index * skip) / corners) * TAU - Math.PI / 2, radius),
    ),
    width,
    true,
  );
}
