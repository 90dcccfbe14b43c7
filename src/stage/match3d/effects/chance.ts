// The chance of all effects. It never touches the simulation's: looks need not repeat.

import { TAU } from '../../../game/core/numbers';

let source: (() => number) | undefined;

/** Draws come from `stream` until the next call; without one, from the page's own source. */
export function drawChanceFrom(stream?: () => number): void {
  source = stream;
}

export function random(): number {
  return source ? source() : Math.random();
}

export function between(low: number, high: number): number {
  return low + (high - low) * random();
}

export function plusMinus(reach: number): number {
  return (2 * random() - 1) * reach;
}

export function anyAngle(): number {
  return random() * TAU;
}

/** A distance that spreads points evenly over a disc. */
export function withinDisc(radius: number): number {
  return radius * Math.sqrt(random());
}

/** A whole number whose mean is `expected`. */
export function roundByChance(expected: number): number {
  return Math.floor(expected + random());
}
