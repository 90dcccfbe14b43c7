// The painted flashes, frame by frame. Sizes and anchors are those of the game's own table.
import { line, mark } from '../../../src/base/ui/icons/clay';
import { ellipse, starPath } from '../../../src/base/ui/icons/shapes';
import { easeOut } from '../../../src/game/core/easing';
import { TAU } from '../../../src/game/core/numbers';
import { entriesOf } from '../../../src/game/core/records';
import { FLASHES, type FlashName, framePaths } from '../../../src/stage/fx2d/flash-table';
import { sparkle } from '../drawing';
import { at, faded, type Painter, shaded, sheet, times } from './sheet';

/**
 * The order counts: burst() takes the first colour for the ring and the rim of the glow, the
 * second for the heart and the glow's centre. Both get alpha digits appended and must be six-digit
 * hex.
 */
const GOLDS = ['#ffb01c', '#ffe066'];
const SPECTRUM = ['#67e8f9', '#a78bfa', '#f9a8d4', '#fde68a'];

/** Drawn about the anchor; `progress` runs from just above 0 to just below 1. */
const DRAWINGS: Record<FlashName, (progress: number) => string> = {
  levelup: risingLight,
  'evolve-gold': (progress) => burst(progress, GOLDS),
  'evolve-prism': (progress) => burst(progress, SPECTRUM),
};

/**
 * The 0.6 keeps progress off both ends: ten frames, for instance, would run from 0.06 to 0.96.
 * Moving by ox and oy lets the drawings use the anchor as their origin.
 */
export const FLASH_PICTURES: Record<string, Painter> = Object.fromEntries(
  entriesOf(FLASHES).flatMap(([name, { w, h, ox, oy, frames }]) =>
    framePaths(name).map((path, frame) => [
      path,
      sheet(w, h, 3, () => at(ox, oy, DRAWINGS[name]((frame + 0.6) / frames))),
    ]),
  ),
);

function risingLight(progress: number): string {
  const spread = easeOut(progress);
  const chevron = 'M0 -8L10 2V8L0 -1L-10 8V2z';
  const arrow = line(chevron, '#b85a0c', 2.4) + shaded(chevron, ['#fffbe0', '#ffc62e']);
  const beams = times(7, (index) => {
    // The middle beam grows to 108 and the outermost to 60. All reach full height at a progress of
    // about 0.42.
    const height = (108 - Math.abs(index - 3) * 16) * Math.min(1, progress * 2.4);
    return shaded(`M${(index - 3) * 14 - 4} 4v${-height}h8v${height}z`, ['#ffe06600', '#fff3b099']);
  });
  // The two inner arrows are smaller and climb further, by up to 84 and 95 against 62 and 73.
  const arrows = [-44, 44, -20, 24].map((x, index) =>
    at(x, -8 - progress * (62 + index * 11), arrow, index < 2 ? 0.9 : 0.6),
  );
  const stars = times(8, (index) =>
    sparkle(Math.sin(index * 2.4) * 64 * spread, -progress * (30 + index * 10), 3 + (index % 3)),
  );
  return faded(
    lateFade(progress),
    groundRing(24 + 50 * spread, 0.22, progress, GOLDS[0]) + beams + arrows.join('') + stars,
  );
}

function burst(progress: number, colours: readonly string[]): string {
  const spread = easeOut(progress);
  // Thirteen rays at 15.5 degrees fan from -93 to 93, so the outermost dip just below the
  // horizontal.
  const rays = times(13, (index) => {
    // The tips shoot out early while the tails start slowly: halfway through, a tail is only 17.5
    // from the centre. The ray thus empties from the inside as it thins.
    const [from, to] = [70 * progress ** 2, (index % 2 ? 58 : 78) * spread];
    const ray = `M0 ${-from}L${-4.5 * (1 - progress)} ${-(from + to * 2) / 3}L0 ${-to}L${4.5 * (1 - progress)} ${-(from + to * 2) / 3}z`;
    return at(
      0,
      0,
      line(ray, colours[index % colours.length], 2) + mark(ray, '#fffdf0'),
      1,
      (index - 6) * 15.5,
    );
  });
  const heart = mark(starPath(0, -6, 46, 15, 8, 1), colours[1]) + mark(starPath(0, -6, 32, 11, 8, 1), '#fff');
  const stars = times(14, (index) => {
    const [angle, reach] = [(index / 14) * TAU + 0.2, (50 + (index % 3) * 11) * spread];
    return sparkle(
      Math.cos(angle) * reach,
      Math.sin(angle) * reach * 0.72 - 22 * spread,
      2.5 + (index % 3) * 1.5,
      colours[index % colours.length],
    );
  });
  const light = shaded(ellipse(0, -14, 74, 68), [`${colours[1]}bb`, `${colours[0]}00`], 'radial');
  // The heart shrinks away by a progress of about 0.59. From then on the fallback of 0.001 below
  // keeps its scale above zero.
  const early = Math.max(0, 1 - progress * 1.7);
  return faded(
    lateFade(progress),
    faded(1 - progress, light) +
      groundRing(20 + 55 * spread, 0.3, progress, colours[0]) +
      rays +
      at(0, 0, heart, early ** 0.5 || 0.001) +
      stars,
  );
}

function groundRing(radius: number, ratio: number, progress: number, colour: string): string {
  const ring = ellipse(0, 0, radius, radius * ratio);
  // The pale core thins towards nothing, while 0.6 of the coloured stroke remains until the end.
  return line(ring, colour, 6 * (1 - progress) + 0.6) + line(ring, '#fffdf0', 2.6 * (1 - progress));
}

function lateFade(progress: number): number {
  // Full strength lasts until about 0.7. At 0.96 some 31 % is left, so a flash ends while still
  // faintly visible.
  return Math.min(1, (1.08 - progress) * 2.6);
}
