// Flower beds in the open grass: low leaves in bloom, painted flat, so that the walker may run through them.
import { lerp, TAU, times } from '../../../game/core/numbers';
import type { Round, Spot } from '../../../game/meta/world/field';
import { fillDisc, type Pen } from '../../fx2d/canvas';
import { growClump } from './explore-bank';
import type { MarkedLand } from './explore-cliff';
import { paintGlow } from './explore-soft';

/** World units. */
const BEDS = { draws: 400, apart: 165, clear: 46, border: 60 };
const LEAVES = {
  fewest: 8,
  more: 6,
  across: 62,
  down: 34,
  shortest: 17,
  tallest: 29,
  paints: ['#1f7040', '#49a044', '#8fd056'],
};
const SHADOW = { colour: '#0c4a3a', strongest: 0.42, across: 92, down: 52 };
/** `smallest` and `largest` are the sizes of a petal. */
const BLOSSOMS = {
  share: 0.8,
  petals: 5,
  smallest: 3.8,
  largest: 5.6,
  heart: '#ffc93c',
  shade: 'rgba(16,70,52,.4)',
  colours: ['#ffffff', '#ff9fc2', '#ffe984', '#c9a6ff'],
};

/** `taken` places stay free, and so does all that `isOpen` refuses. `size` is a share of the usual one. */
export function plantBeds(
  pen: Pen,
  { W, H }: MarkedLand,
  taken: readonly Round[],
  isOpen: (spot: Spot) => boolean,
  chance: () => number,
  size = 1,
): void {
  const { draws, apart, clear, border } = BEDS;
  const beds: Spot[] = [];
  // Spots are tried and refused rather than computed, so a crowded land simply ends up with fewer
  // beds.
  for (let draw = 0; draw < draws; draw++) {
    const bed = { x: lerp(border, W - border, chance()), y: lerp(border, H - border, chance()) };
    const isNear = ({ x, y }: Spot, reach: number) => Math.hypot(x - bed.x, y - bed.y) < reach;
    // Both distances shrink with `size`, but the radius of a taken place doesn't: at size 0.5,
    // beds keep 82.5 apart, and a place of radius 30 keeps them 53 from its middle.
    const isCrowded =
      beds.some((other) => isNear(other, size * apart)) ||
      taken.some((it) => isNear(it, it.r + size * clear));
    if (!isCrowded && isOpen(bed)) beds.push(bed);
  }
  for (const bed of beds) plantBed(pen, bed, chance, size);
}

/**
 * `size` scales the shadow, the spread and the number of leaves, but not their height or the
 * petals. Half a bed has about half the leaves on a quarter of the ground, so it looks denser.
 */
function plantBed(pen: Pen, { x, y }: Spot, chance: () => number, size: number): void {
  const { fewest, more, across, down, shortest, tallest, paints } = LEAVES;
  // Drawn once, so that all blossoms of a bed share one colour.
  const colour = BLOSSOMS.colours[Math.floor(BLOSSOMS.colours.length * chance())];
  paintGlow(pen, SHADOW, { x: x + 6, y }, size * SHADOW.across, size * SHADOW.down);
  const roots = times(Math.round(size * (fewest + more * chance())), () => {
    // The root spreads the leaves evenly over the ellipse; without it they would crowd at the
    // middle. A draw of 0.25 lands halfway out.
    const [angle, away] = [TAU * chance(), size * Math.sqrt(chance())];
    return { x: x + across * away * Math.cos(angle), y: y + down * away * Math.sin(angle) };
  });
  // From north to south, so that leaves in front overlap those behind.
  for (const root of roots.sort((one, other) => one.y - other.y)) {
    const height = lerp(shortest, tallest, chance());
    growClump(pen, root, height, paints);
    // The blossom sits within the upper part of its leaves: for a height of 20, it is 12 to 18
    // above the root and up to 6 aside.
    const tip = {
      x: root.x + 0.3 * height * lerp(-1, 1, chance()),
      y: root.y - lerp(0.6, 0.9, chance()) * height,
    };
    if (chance() < BLOSSOMS.share)
      openBlossom(pen, tip, lerp(BLOSSOMS.smallest, BLOSSOMS.largest, chance()), colour);
  }
}

function openBlossom(pen: Pen, { x, y }: Spot, petal: number, colour: string): void {
  const { petals, heart, shade } = BLOSSOMS;
  fillDisc(pen, shade, x + 1.5, y + 2.5, 1.9 * petal);
  times(petals, (index) => {
    // The quarter turn back points the first petal up, since y grows downwards.
    const angle = (index / petals) * TAU - TAU / 4;
    fillDisc(pen, colour, x + petal * Math.cos(angle), y + petal * Math.sin(angle), 0.8 * petal);
  });
  // Last, because the petals leave a gap of 0.2 of their size at the middle.
  fillDisc(pen, heart, x, y, 0.6 * petal);
}
