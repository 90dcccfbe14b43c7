// A nest of twigs in two layers, so that an egg sits between them. The front rim begins 56 % of the way down.

import { line, mark, piece } from '../../../src/base/ui/icons/clay';
import { GREEN, INK } from '../../../src/base/ui/icons/palette';
import { ellipse } from '../../../src/base/ui/icons/shapes';
import { between, pickOne, type Random } from '../../../src/game/core/chance';
import { randomStream } from '../../../src/game/core/rng';
import { at, type Painter, shaded, sheet, times } from './sheet';

/**
 * Ordered from dark to light; twig() picks by position, so the order must stay.
 */
const TWIGS = ['#7a4a24', '#9a6230', '#bd8442', '#dba95c', '#f2cf84'];
const BOWL = 'M7 53C9 60 28 62 50 62S91 60 93 53C94 76 74 88 50 88S6 76 7 53z';
const LEAF = 'M0 0C3 -6 10 -7 15 -5C13 1 6 4 0 0z';

/**
 * Back and front use the same 100 by 100 coordinates, which is why they line up around an egg. The
 * empty nest paints both on one sheet, back first, raised by 14.
 */
export const NEST_PICTURES: Record<string, Painter> = {
  'assets/ui/nursery/nest-back.webp': sheet(100, 100, 3.6, back),
  'assets/ui/nursery/nest-front.webp': sheet(100, 100, 3.6, front),
  'assets/ui/nursery/nest-empty.webp': sheet(100, 100, 1.6, () => at(0, -14, back() + front())),
};

/**
 * The start angles lie in the upper half of the ellipse, so these twigs form the far rim, in the
 * three darkest colours. The fixed seed makes the result repeatable.
 */
function back(): string {
  const chance = randomStream(3);
  return (
    shaded(ellipse(50, 84, 46, 12), ['#091e2c99', '#091e2c55', '#091e2c00'], 'radial') +
    piece(ellipse(50, 53, 42, 14), '#8a5428', { line: 1.8, lift: 2, rim: 0 }) +
    shaded(ellipse(50, 56, 34, 11), ['#2a1710', '#5c3518']) +
    times(46, () =>
      twig(chance, between(chance, 3.1, 5.7), between(chance, 35, 43), 53, between(chance, 10, 14.5), 3),
    )
  );
}

function front(): string {
  const chance = randomStream(8);
  // Depth 1 is the bottom of the nest and 0.06 the rim. Going down, the ellipse narrows from about
  // 44 to 31 and the tones drop from 5 to 2, so the low twigs are darker.
  const layer = (depth: number) =>
    times(20, () => {
      const sunk = depth + between(chance, -0.08, 0.08);
      return twig(
        chance,
        between(chance, -0.15, 2.55),
        44 - 13 * sunk ** 2,
        53 + 15 * sunk,
        9 + 10 * sunk,
        5 - Math.round(depth * 2.6),
      );
    });
  // The layers run from the bottom up, so the bright rim covers the ends below it. Leaves and
  // flower come last, on top.
  return (
    piece(BOWL, '#7a4a24', { line: 1.8, lift: 3, rim: 0 }) +
    [1, 0.8, 0.6, 0.4, 0.2, 0.06].map(layer).join('') +
    at(80, 62, piece(LEAF, GREEN, { line: 1, lift: 1.4 }), 1, -12) +
    at(80, 62, piece(LEAF, '#8fdc5a', { line: 1, lift: 1.4 }), 0.8, 48) +
    at(
      21,
      68,
      times(5, (petal) =>
        at(0, 0, piece(ellipse(0, -3, 2.3), '#ffb3d1', { line: 0.7, lift: 0.8, rim: 0 }), 1, petal * 72),
      ) + mark(ellipse(0, 0, 1.7), '#ffd84d'),
    )
  );
}

/** Along an ellipse from the angle `from`, a little askew, in one of the `tones` darkest colours. */
function twig(chance: Random, from: number, across: number, y: number, down: number, tones: number): string {
  const span = between(chance, 0.5, 0.8);
  // Each call draws a fresh vertical stray from the stream, so the order of the three calls below
  // matters.
  const point = (angle: number, stray: number) =>
    `${50 + Math.cos(angle) * (across + stray)} ${y + Math.sin(angle) * down + between(chance, -2.4, 2.4)}`;
  const path = `M${point(from, 0)}Q${point(from + span / 2, 2)} ${point(from + span, between(chance, 0, 3))}`;
  const width = between(chance, 1.3, 2.3);
  // The ink stroke is 1 wider and shows as a border. The slice offers three colours at most: tones
  // 5 gives the three lightest, tones 2 the two darkest.
  return (
    line(path, INK, width + 1, 0.75) +
    line(path, pickOne(chance, TWIGS.slice(Math.max(0, tones - 3), tones)), width)
  );
}
