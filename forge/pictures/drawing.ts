// Small helpers for pictures on the 64 grid of the icons.
import { mark } from '../../src/base/ui/icons/clay';
import { starPath } from '../../src/base/ui/icons/shapes';

export function transformed(transform: string, shapes: string): string {
  return `<g transform="${transform}">${shapes}</g>`;
}

/** Shapes drawn on the left, and their mirror image on the right. */
export function bothSides(shapes: string): string {
  return shapes + transformed('matrix(-1 0 0 1 64 0)', shapes);
}

/** Larger or smaller about a point. */
export function scaled(by: number, x: number, y: number, shapes: string): string {
  return transformed(`translate(${x} ${y}) scale(${by}) translate(${-x} ${-y})`, shapes);
}

/** `count` drawings, turned evenly about the middle. */
export function around(count: number, draw: (index: number) => string): string {
  const turned = (index: number) => transformed(`rotate(${(index * 360) / count} 32 32)`, draw(index));
  return Array.from({ length: count }, (_, index) => turned(index)).join('');
}

export function sparkle(x: number, y: number, size: number, colour = '#fffbe0'): string {
  return mark(starPath(x, y, size, size * 0.28, 4, 0.2), colour);
}

/** Fills a path with light that is full out to `core` (0 to 1) and gone at `radius` from the middle. */
export function glow(path: string, colour: string, core = 0.3, radius = 32): string {
  const id = `glow-${colour.slice(1)}-${Math.round(core * 100)}-${radius}`;
  return (
    `<radialGradient id="${id}" gradientUnits="userSpaceOnUse" cx="32" cy="32" r="${radius}">` +
    `<stop offset="${core}" stop-color="${colour}"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/>` +
    `</radialGradient>${mark(path, `url(#${id})`)}`
  );
}
