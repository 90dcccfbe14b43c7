// Paths in units of a shot's radius, around its middle.
import { TAU } from '../../../game/core/numbers';
import type { Pen } from '../canvas';
import { traceLine } from '../strokes';

/** Puts a path on the pen. */
export type Trace = (pen: Pen) => void;

export function disc(radius: number, x = 0, y = 0): Trace {
  return oval(radius, radius, x, y);
}

export function oval(radiusX: number, radiusY: number, x = 0, y = 0, turn = 0): Trace {
  return (pen) => {
    pen.beginPath();
    pen.ellipse(x, y, radiusX, radiusY, turn, 0, TAU);
  };
}

/** The half that lies ahead. */
export function halfOval(radiusX: number, radiusY: number, x: number): Trace {
  return (pen) => {
    pen.beginPath();
    pen.ellipse(x, 0, radiusX, radiusY, 0, -Math.PI / 2, Math.PI / 2);
  };
}

export function arc(radius: number, from: number, to: number, x = 0, y = 0): Trace {
  return (pen) => {
    pen.beginPath();
    pen.arc(x, y, radius, from, to);
  };
}

/** Through x, y, x, y, … */
export function line(...numbers: number[]): Trace {
  return (pen) => traceLine(pen, ...numbers);
}

export function polygon(...numbers: number[]): Trace {
  return (pen) => {
    traceLine(pen, ...numbers);
    pen.closePath();
  };
}

/** Starts at a point and bends once. */
export function curve(
  ...[x, y, bendX, bendY, toX, toY]: [number, number, number, number, number, number]
): Trace {
  return (pen) => {
    pen.beginPath();
    pen.moveTo(x, y);
    pen.quadraticCurveTo(bendX, bendY, toX, toY);
  };
}

/** The corners stand at two distances in turn; the first lies to the right, at the distance of the even ones. */
export function jagged(corners: number, odd: number, even: number, turn = 0): Trace {
  const points = Array.from({ length: corners }, (_, corner) => {
    const angle = turn + (corner / corners) * TAU;
    const distance = corner % 2 ? odd : even;
    return [distance * Math.cos(angle), distance * Math.sin(angle)];
  });
  return polygon(...points.flat());
}

export const ROCK = jagged(7, 1.25 * 1.22, 1.25 * 0.86);
export const NUGGET = jagged(6, 1.18, 0.88);
