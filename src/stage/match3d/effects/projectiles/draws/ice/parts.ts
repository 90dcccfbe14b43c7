// What the shots of several ice species share.
import { clamp01, lerp } from '../../../../../../game/core/numbers';
import { between } from '../../../chance';
import { besideFighters, groundForIce } from '../../../ice-pillars';
import { clearColor, type Tone, WHITE } from '../../../kits';
import { standing } from '../../../solids/clusters';
import { crescentReach } from '../../plain-bodies';
import type { Shot, ShotDraw } from '../../shot';

export const FROST = 0x7fc4ff;
export const DEEP_ICE = 0x3d8fe8;
const CLEAR_ICE = clearColor(0x1f86ff);
/** Splinters leave one place together, so they start small. */
const SPLINTERS_FROM = { size: 0.25, seconds: 0.18 } as const;
const PALE_ICE = 0xd6fbff;
export const PALE_LILAC = 0xeae6ff;
export const SPARK = 0xffe45a;
/** Of a cluster of ice, in radii of what it hits. */
const CLUSTER_WIDTH = 1.05;
/** Nobody has to keep clear of their own ice, so it makes room for whoever stands at it. */
const SMALLEST_PILLAR = 0.55;
/** Ice flickers for so many seconds before it bursts. */
const WARNS_FOR = 0.4;

export function frostGlint(shot: Shot, color: Tone, spread: number, scale: number): void {
  shot
    .at('star_04', shot.height + between(0, 14))
    .jitter(spread / 2)
    .life(between(0.35, 0.55))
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
export function iceShard(shot: Shot, fullSize: number): void {
  const size = fullSize * lerp(SPLINTERS_FROM.size, 1, shot.grown(SPLINTERS_FROM.seconds));
  shot
    .sprite('star_06', -0.1 * size)
    .solid()
    .size(size)
    .tint(CLEAR_ICE)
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

/** Breaks out of the ground and stands calm until just before it bursts; then it trembles and glares. */
export function icePillar(shot: Shot, fullSize: number, chargeTime: number): void {
  const size = fullSize * (shot.own ? lerp(SMALLEST_PILLAR, 1, besideFighters(shot.vfx.state, shot)) : 1);
  const ground = groundForIce(shot.vfx.state, shot.x, shot.y, shot.radius);
  if (shot.own && ground !== 'open') return;
  // Under a wall a foe's plate still warns those beside it: the wall covers the rest.
  shot.hazard(size);
  if (ground === 'none') return;
  const { projectile, age, id } = shot;
  const left = projectile.life > 0 ? projectile.life : chargeTime - age;
  const charge = clamp01(1 - left / WARNS_FOR);
  const flicker = charge > 0 ? 0.5 + 0.5 * Math.sin(age * (20 + 60 * charge)) : 0;
  const glares = flicker > 0.5;
  shot.vfx.ice.add({
    x: shot.x,
    y: shot.y,
    size: CLUSTER_WIDTH * size * (1 + 0.08 * charge * flicker),
    growth: standing(age),
    glare: glares ? 0.5 : 0,
    seed: id,
  });
  if (shot.fresh) breakGround(shot, size);
}

function breakGround(shot: Shot, size: number): void {
  for (let left = shot.vfx.emitter.grant(3); left > 0; left--)
    shot
      .at('star_06', 8)
      .solid()
      .life(between(0.25, 0.4))
      .size(0.7 * size, 0.1 * size)
      .tint(CLEAR_ICE)
      .alpha(1, 1)
      .outward(between(220, 380))
      .rise(between(120, 220), 700)
      .stretch(1.3)
      .go();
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
      .life(0.28)
      .size(2 * size, 0.3 * size)
      .tint(clearColor(color), CLEAR_ICE)
      .alpha(1, 1)
      .outward(150)
      .rise(70)
      .stretch(1.3)
      .drag(2.2)
      .go();
  if (leavesFrost) vfx.decal('frost', shot.x, shot.y, 3 * size, 1.6);
}
