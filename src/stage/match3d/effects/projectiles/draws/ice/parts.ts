// What the shots of several ice species share.
import { clamp01 } from '../../../../../../game/core/numbers';
import { between, plusMinus } from '../../../chance';
import { type Tone, WHITE } from '../../../kits';
import { crescentReach } from '../../plain-bodies';
import type { Shot, ShotDraw } from '../../shot';

export const FROST = 0x7fc4ff;
export const DEEP_ICE = 0x3d8fe8;
const PALE_ICE = 0xd6f2ff;
export const PALE_LILAC = 0xeae6ff;
export const SPARK = 0xffe45a;
/** Ice flowers stand in groups, so each has one of these sizes. The plate under them tells how far they hit. */
const FLOWERS = { sizes: [3.9, 3, 3.5], petals: 0x68c6ff, heart: 0xd8f4ff, heartSize: 0.5 } as const;
/** An orb flickers for so many seconds before it bursts. */
const WARNS_FOR = 0.4;

export function frostGlint(shot: Shot, color: Tone, spread: number, scale: number): void {
  shot
    .at('star_04', shot.height + between(0, 14))
    .jitter(spread / 2)
    .life(between(0.55, 0.85))
    .size(Math.max(18, shot.radius * scale), 1)
    .tint(color, DEEP_ICE)
    .rise(between(8, 26))
    .drag(1.5)
    .tumble(2)
    .go();
}

export function glinting(interval: number, color: Tone, spread: number, scale: number): ShotDraw {
  return (shot) => {
    if (shot.every(interval)) frostGlint(shot, color, spread, scale);
  };
}

export function iceOrbBody(shot: Shot, color: Tone, length: number, width: number): void {
  shot.streak(length, 1.9 * width, color);
  shot.glow(6 * shot.radius, color, 0.5);
  shot
    .sprite('star_06')
    .size(5.5 * shot.radius)
    .tint(PALE_LILAC)
    .point(shot.heading)
    .go();
}

/** One large splinter with a light and a shaded face. */
export function iceShard(shot: Shot, size: number): void {
  shot
    .sprite('star_06', -0.1 * size)
    .solid()
    .size(size)
    .tint(DEEP_ICE)
    .point(shot.heading)
    .go();
  shot
    .sprite('star_06', 0.04 * size)
    .size(0.62 * size)
    .tint(PALE_ICE)
    .unlined()
    .point(shot.heading)
    .go();
}

export function iceFan(shot: Shot, count: number, spread: number, color: Tone): void {
  const reach = crescentReach(shot);
  for (let index = 0; index < count; index++) {
    const heading = shot.heading + ((2 * index) / (count - 1) - 1) * spread;
    shot
      .at('circle_05', shot.height - 6)
      .away(heading, 0.8 * reach)
      .size(5 * shot.radius)
      .tint(DEEP_ICE)
      .alpha(0.5)
      .go();
    shot
      .at('star_06', shot.height - 4)
      .away(heading, 0.98 * reach)
      .size(5.2 * shot.radius)
      .tint(color)
      .alpha(0.95)
      .point(heading)
      .go();
  }
}

/** Calm until just before it bursts; then it flickers, cracks the ground and sends up a beam. */
export function chargingIceOrb(shot: Shot, size: number, chargeTime: number): void {
  const { vfx, x, y, height, projectile, age } = shot;
  const left = projectile.life > 0 ? projectile.life : chargeTime - age;
  const charge = clamp01(1 - left / WARNS_FOR);
  const flicker = charge > 0 ? 0.5 + 0.5 * Math.sin(age * (20 + 60 * charge)) : 0;
  const swollen = size * (1 + 0.15 * charge * flicker);
  const bright = flicker > 0.5;
  shot.hazard(size, bright ? WHITE : DEEP_ICE);
  const flower = FLOWERS.sizes[shot.id % FLOWERS.sizes.length] * swollen;
  const turn = age * (1.2 + 6 * charge) + shot.id;
  shot
    .at('ice_burst', height + 6)
    .solid()
    .size(flower)
    .tint(bright ? WHITE : FLOWERS.petals)
    .turn(turn)
    .go();
  shot
    .at('ice_burst', height + 8)
    .solid()
    .size(FLOWERS.heartSize * flower)
    .tint(FLOWERS.heart)
    .unlined()
    .turn(turn + 0.2)
    .go();
  if (charge > 0) shot.glow((1.8 + 1.6 * charge) * swollen, bright ? SPARK : WHITE, 1, 'star_04');
  if (charge > 0) {
    const beam = 30 + 50 * charge;
    shot
      .at('ice_crack', 2.8)
      .flat()
      .size(2 * size * (1 + charge))
      .alpha(0.9 * charge)
      .turn(1.3 * shot.id)
      .go();
    shot.streaks.push(x, height + beam, y, 0, beam, 0, 4 + 6 * flicker, bright ? WHITE : FROST);
  }
  if (shot.every(0.12 - 0.08 * charge))
    vfx.boltsAdd
      .span(x, y, height, x + plusMinus(0.8 * size), y + plusMinus(0.8 * size), height + 6)
      .bolt(2, 4, SPARK, 0.08);
}

interface Shatter {
  count: number;
  scale: number;
  leavesFrost?: boolean;
}

export function iceShatter(shot: Shot, color: Tone, { count, scale, leavesFrost }: Shatter): void {
  const { vfx } = shot;
  const size = shot.radius * scale;
  shot
    .at('flare_01', 28)
    .life(0.16)
    .size(5 * size, 2 * size)
    .tint(WHITE, color)
    .alpha(0.9)
    .go();
  for (let left = vfx.emitter.grant(count); left > 0; left--)
    shot
      .at('star_06', 24)
      .solid()
      .life(0.4)
      .size(4 * size, 1.6 * size)
      .tint(color, DEEP_ICE)
      .outward(150)
      .rise(70)
      .stretch(1.3)
      .drag(2.2)
      .go();
  if (leavesFrost) vfx.decal('frost', shot.x, shot.y, 3 * size, 1.6);
}
