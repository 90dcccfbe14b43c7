// The layers of loose particles: rising, falling, wandering and twinkling.

import { sineHash } from '../../../../game/core/noise';
import { fract, TAU } from '../../../../game/core/numbers';
import { drawParticle } from '../particles';
import { layerCount, particleColour } from '../strokes';
import type { AuraFrame, LayerKinds } from '../types';
import { WIDENED } from './circling';

/**
 * Compared with the cubed sine, this skips roughly the first and last 12 per cent of a star's
 * cycle.
 */
const FAINTEST_TWINKLE = 0.05;

export function rise(frame: AuraFrame, layer: LayerKinds['rise']): void {
  const {
    shape = 'dot',
    size = 0.016,
    speed = 0.4,
    h = 0.7,
    spread = 0.28,
    y0 = 0,
    back = 0.35,
    wob = 0.02,
    a = 1,
  } = layer;
  const { side, t } = frame;
  const count = layerCount(frame, layer.n);
  for (let index = 0; index < count; index++) {
    // A particle whose hash is below `back` belongs behind the creature, any other before it.
    // Comparing with `front` therefore draws each one in exactly one of the two passes, and `back`
    // is roughly the share that goes behind.
    if (sineHash(index, 9) < back === frame.front) continue;
    // Own speeds, from 0.75 to 1.25 times the given one, and own starting points keep the
    // particles from climbing in rows.
    const risen = fract(speed * (0.75 + 0.5 * sineHash(index, 1)) * t + sineHash(index, 2));
    const wobble = wob * Math.sin((1.2 + sineHash(index, 4)) * t + index);
    const x = frame.cx + side * ((2 * sineHash(index, 3) - 1) * spread * (1 - 0.3 * risen) + wobble);
    const y = frame.feetY + side * (y0 - risen * h);
    // The sine fades a particle out before it jumps back to the bottom. A popping one fades in
    // over the first fifth and then stays full, because its burst provides the ending.
    const opacity = a * (layer.pop ? Math.min(1, 5 * risen) : Math.sin(Math.PI * risen));
    const shown = size * side * (layer.shrink ? 1 - 0.5 * risen : 1);
    drawParticle(
      frame,
      shape,
      x,
      y,
      shown,
      particleColour(frame, layer.cols, index, count),
      opacity,
      index,
      layer.pop ? risen : 0,
    );
  }
}

/**
 * The counterpart of `rise`, measured down from the head. Its hashes use other salts, so an aura
 * with both layers doesn't repeat one pattern in the other.
 */
export function fall(frame: AuraFrame, layer: LayerKinds['fall']): void {
  const {
    shape = 'dot',
    size = 0.02,
    speed = 0.22,
    h = 0.85,
    spread = 0.34,
    y0 = 0,
    back = 0.3,
    sway = 0.04,
    a = 1,
  } = layer;
  const { side, t } = frame;
  const count = layerCount(frame, layer.n);
  for (let index = 0; index < count; index++) {
    if (sineHash(index, 19) < back === frame.front) continue;
    const fallen = fract(speed * (0.8 + 0.4 * sineHash(index, 11)) * t + sineHash(index, 12));
    const swing = sway * Math.sin((0.9 + sineHash(index, 14)) * t + 2 * index);
    const x = frame.cx + side * ((2 * sineHash(index, 13) - 1) * spread + swing);
    const y = frame.headY + side * (y0 + fallen * h);
    const colour = particleColour(frame, layer.cols, index, count);
    drawParticle(frame, shape, x, y, size * side, colour, a * Math.sin(Math.PI * fallen), index);
  }
}

/** Like fireflies. */
export function drift(
  frame: AuraFrame,
  { shape = 'dot', cols, n, size = 0.014, rx = 0.42, ry = 0.38 }: LayerKinds['drift'],
): void {
  const { side, t } = frame;
  const count = layerCount(frame, n);
  for (let index = 0; index < count; index++) {
    // A slow sine whose phase is fixed by particle and salt; the place, the pass and the
    // brightness each use their own salts.
    const wave = (rate: number, salt: number) => Math.sin(rate * t + TAU * sineHash(index, salt));
    // The comparison with -0.3 is evaluated first. A particle spends about 60 per cent of its time
    // in front and changes sides as it wanders, with a period of about 21 seconds.
    if (wave(0.3, 31) > -0.3 !== frame.front) continue;
    const x = frame.cx + rx * WIDENED * side * wave(0.35 + 0.25 * sineHash(index, 32), 33);
    const y = frame.cy + ry * side * wave(0.27 + 0.2 * sineHash(index, 34), 35);
    // Rests at 0.2 for half of the wave and flares up to 1 in the other half; squaring makes the
    // flare short. Reduced motion replaces it with a steady light.
    const brightness = frame.reducedMotion
      ? 0.75
      : 0.2 + 0.8 * Math.max(0, wave(1.4 + sineHash(index, 36), 37)) ** 2;
    drawParticle(
      frame,
      shape,
      x,
      y,
      size * side,
      particleColour(frame, cols, index, count),
      brightness,
      index,
    );
  }
}

/** Stars that flare up, each time in a new place. */
export function twinkle(
  frame: AuraFrame,
  { cols, n, size = 0.022, r = 0.4, rate = 0.7 }: LayerKinds['twinkle'],
): void {
  if (!frame.front) return;
  const count = layerCount(frame, n);
  for (let index = 0; index < count; index++) {
    const cycles = rate * frame.t * (frame.reducedMotion ? 0.5 : 1) + sineHash(index, 5);
    const cycle = Math.floor(cycles);
    // Zero at both ends of the cycle, which is when the hashes below pick a new place, so the jump
    // isn't seen. The cube narrows the flare: a quarter of the way in it is only about 0.35.
    const brightness = Math.sin(Math.PI * fract(cycles)) ** 3;
    if (brightness < FAINTEST_TWINKLE) continue;
    const angle = TAU * sineHash(index, cycle + 11);
    const distance = r * WIDENED * frame.side * (0.75 + 0.3 * sineHash(index, cycle + 13));
    const [x, y] = [frame.cx + Math.cos(angle) * distance, frame.cy + Math.sin(angle) * distance * 1.08];
    const shown = size * frame.side * (0.5 + 0.5 * brightness);
    drawParticle(frame, 'star', x, y, shown, particleColour(frame, cols, index, count), brightness, index);
  }
}
