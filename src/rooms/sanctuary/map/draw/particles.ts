// The little sparks and bubbles that rise from buildings and creatures. They have no state: the clock places them.
import { TAU } from '../../../../game/core/numbers';
import type { Point } from '../../../../game/meta/sanctuary/shapes';
import type { Pen } from '../../../../stage/fx2d/canvas';

interface Rising {
  count: number;
  /** Rounds a second, and how far the next one is ahead. */
  speed: number;
  stagger: number;
  /** Where one is at a moment of its life, from 0 to 1. */
  at(index: number, age: number): Point;
  radius(index: number, age: number): number;
  /** "red,green,blue", and how strong at its best. */
  colour: string;
  opacity: number;
  /** In shares of its life. */
  fadeIn: number;
  fadeOut: number;
}

export function drawRising(pen: Pen, time: number, rising: Rising): void {
  const { count, speed, stagger, colour, opacity, fadeIn, fadeOut } = rising;
  for (let index = 0; index < count; index++) {
    const age = (speed * time + stagger * index) % 1;
    const strength = Math.min(1, age / fadeIn, (1 - age) / fadeOut);
    const { x, y } = rising.at(index, age);
    pen.fillStyle = `rgba(${colour},${opacity * strength})`;
    pen.beginPath();
    pen.arc(x, y, Math.max(0.1, rising.radius(index, age)), 0, TAU);
    pen.fill();
  }
}
