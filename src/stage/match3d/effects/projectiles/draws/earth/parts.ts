// What the shots of several earth species share.
import { Color } from 'three';
import { between } from '../../../chance';
import type { Brush } from '../../../particles/brush';
import type { Shot } from '../../shot';

export const SHADOW = 0x120a06;
/** A rock that hurts is pale and trails amber, or it is lost on sand. Above 1, since it multiplies a brown picture. */
export const PALE_ROCK = new Color(2.3, 3, 4);
export const AMBER = 0xffa62b;

export function groundShadow(shot: Shot, size: number, alpha: number): void {
  shot.at('circle_05', 1.5).flat().solid().size(size).tint(SHADOW).alpha(alpha).go();
}

/** Dresses an "ear_rocks" sprite as a flying chip. */
export function rockChunk(brush: Brush, size: number): Brush {
  return brush
    .solid()
    .life(between(0.7, 1))
    .size(2.2 * size, 1.6 * size)
    .tumble(7);
}

export function rockImpact(shot: Shot, count: number, size: number, ring = 3.4 * size): void {
  const { vfx } = shot;
  shot.groundFlash(4, ring, 0.3, shot.kit.smoke, 0.5);
  vfx.dust(shot.x, shot.y, vfx.count(3), 0, 0, 3 * size);
  for (let left = vfx.count(count); left > 0; left--)
    rockChunk(shot.at('ear_rocks', 12), size * between(0.5, 1.1))
      .outward(between(80, 210))
      .rise(between(140, 290), 750)
      .go();
}
