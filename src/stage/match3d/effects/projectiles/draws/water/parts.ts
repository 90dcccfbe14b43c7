// What the shots of several water species share.
import { between, plusMinus } from '../../../chance';
import type { DecalKind } from '../../../kit-tables';
import { clearColor, type Tone, WHITE } from '../../../kits';
import type { ProjectileFx, Shot, ShotDraw } from '../../shot';

export const FOAM = 0xa9dcff;
export const DEEP_INK = 0x0d0a26;
/** Waves begin as a drop and grow. */
const SMALLEST_WAVE = 14;
/** Drops grow with the shot only so far, or a great wave would rain pears. */
const LARGEST_DROP = 12;
/** In radii, before the fitting narrows it to what it hits. */
export const WAVE_WIDTH = 10;

/** `spread` and `size` are in radii of the shot. */
export function dripping(interval: number, color: Tone, spread: number, size: number): ShotDraw {
  return (shot) => {
    const { radius } = shot;
    if (shot.every(interval))
      shot
        .sprite('trace_04')
        .solid()
        .jitter((spread * radius) / 2)
        .life(0.32)
        .size(1.3 * size * Math.min(radius, LARGEST_DROP), 2)
        .stretch(1.7)
        .tint(clearColor(FOAM), clearColor(color))
        .alpha(1, 1)
        .toward(shot.heading, -60)
        .drift(25)
        .rise(between(50, 130), 700)
        .go();
  };
}

export function waterSplash(
  shot: Shot,
  color: Tone,
  radius: number,
  count: number,
  stain: DecalKind = 'wet',
): void {
  const { vfx } = shot;
  // Clear water is all drops: a pale ring would stay behind on snow and sand.
  if (stain !== 'wet') shot.ring(0.3 * radius, radius, 0.3, color, 0.75);
  for (let left = vfx.emitter.grant(count); left > 0; left--)
    shot
      .at('trace_04', 20)
      .solid()
      .life(0.4)
      .size(17, 2)
      .stretch(1.7)
      .tint(clearColor(FOAM), clearColor(color))
      .alpha(1, 1)
      .outward(150)
      .rise(between(110, 230), 800)
      .go();
  vfx.decal(stain, shot.x, shot.y, 0.8 * radius, 2);
}

export function wave(color: Tone, bow: number, trail?: ShotDraw): ProjectileFx {
  return {
    replace: true,
    body: waveWidth,
    draw: (shot) => waveCrest(shot, color, bow),
    trail,
    impact: (shot) => waterSplash(shot, color, 2.4 * shot.radius, 6),
  };
}

export function waveWidth({ radius }: Shot): number {
  return 0.8 * WAVE_WIDTH * radius;
}

/** A curling wave with a crest of foam, on the shade that it throws. */
function waveCrest(shot: Shot, color: Tone, bow: number): void {
  const radius = Math.max(SMALLEST_WAVE, shot.radius);
  const width = WAVE_WIDTH * radius * (0.94 + 0.06 * shot.wave(13)) * (0.5 + 0.5 * shot.grown(0.15));
  shot
    .sprite('circle_05', -0.4 * radius)
    .height(2)
    .flat()
    .solid()
    .size(0.95 * width)
    .tint(shot.backing)
    .alpha(0.6)
    .go();
  curl(shot, width, WHITE, 0.3 * bow * radius);
  if (shot.every(0.06)) spray(shot, color, 0.4 * width);
}

/** The wave as it rolls towards its heading. */
export function curl(shot: Shot, width: number, tint: Tone, ahead = 0): void {
  shot.sprite('water_curl', ahead).height(12).solid().size(width).tint(tint).point(shot.heading).go();
}

/** Drops that the crest throws ahead. */
function spray(shot: Shot, color: Tone, reach: number): void {
  shot
    .sprite('trace_04', 0, plusMinus(reach))
    .height(16)
    .solid()
    .life(0.3)
    .size(1.1 * Math.min(shot.radius, LARGEST_DROP), 2)
    .tint(clearColor(FOAM), clearColor(color))
    .alpha(1, 1)
    .toward(shot.heading, between(60, 160))
    .rise(between(60, 140), 700)
    .stretch(1.8)
    .go();
}
