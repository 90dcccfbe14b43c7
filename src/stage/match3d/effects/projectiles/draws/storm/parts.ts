// What the shots of several storm species share.
import { between, random } from '../../../chance';
import { type Tone, WHITE } from '../../../kits';
import type { SpriteName } from '../../../particles/sprites';
import type { Shot, ShotDraw } from '../../shot';

export const PALE_YELLOW = 0xfff0a0;
export const GOLD = 0xffc93a;
export const SPARK = 0xffe45a;
export const LILAC = 0xc4a0ff;
export const VIOLET = 0x9a6bff;

interface BoltTrail {
  /** It never reaches back past where the shot was fired. */
  length: number;
  /**
   * The fork gets 0.6 of this, while the main bolt is drawn at 1.8 times it.
   */
  width: number;
  jitter: number;
  /**
   * Left out means no fork. When set, each call places a new one at random, so it jumps about.
   */
  forks?: boolean;
}

export function boltTrail(
  shot: Shot,
  color: Tone,
  { length: fullLength, width, jitter, forks }: BoltTrail,
): void {
  const { vfx, x, y, height, dx, dy } = shot;
  // Age zero gives 30, and flight adds to it until the full length caps it.
  const length = Math.min(fullLength, 30 + shot.age * shot.speed);
  shot.bolt(length, 1.8 * width, jitter, color);
  if (!forks) return;
  const joint = length * between(0.35, 0.65);
  const back = joint + 0.1 * length;
  // Kept to 40 percent of the bolt so that a short one gets no oversized branch: at length 30 the
  // fork reaches at most 12 aside.
  const aside = Math.min(0.4 * length, 24 + 3 * shot.radius) * (random() < 0.5 ? -1 : 1);
  vfx.boltsAdd
    .span(
      x - dx * joint,
      y - dy * joint,
      height,
      x - dx * back - dy * aside,
      y - dy * back + dx * aside,
      height - 4,
    )
    .bolt(0.6 * width, 0.8 * jitter, color);
}

/**
 * radii sizes all three layers together, at 1.5, 1 and 0.6 times, so the white core stays inside
 * the sprite.
 */
export function stormGlow(shot: Shot, color: Tone, radii: number, sprite: SpriteName = 'spark_01'): void {
  shot.glow(1.5 * radii * shot.radius, color, 0.5);
  shot
    .sprite(sprite)
    .size(radii * shot.radius)
    .tint(color)
    .tumble()
    .go();
  shot.glow(0.6 * radii * shot.radius, WHITE);
}

/**
 * Called while the draw tables are built; the function it returns runs later, once per ending
 * shot, and keeps no state between shots.
 */
export function stormDie(color: Tone, rings = 1, scale = 1): ShotDraw {
  return (shot) => {
    const { radius } = shot;
    shot
      .at('spark_01', 30)
      .life(0.14)
      .size(7 * radius * scale, 4 * radius * scale)
      .tint(WHITE, color)
      .alpha(0.95)
      .go();
    // With two rings at scale 1.2 the ends are 9.6 and 14.4 radii, while the starts stay at 2 and
    // 4.
    for (let ring = 0; ring < rings; ring++)
      shot.ring(radius * (2 + 2 * ring), radius * (8 + 4 * ring) * scale, 0.3 + 0.1 * ring, color, 0.6);
  };
}
