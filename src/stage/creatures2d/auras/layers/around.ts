// The layers that keep to one side: a halo and an aurora behind the creature, lightning and a spider before it.

import { withOpacity } from '../../../../game/core/colour';
import { sineHash } from '../../../../game/core/noise';
import { fract, lerp, TAU } from '../../../../game/core/numbers';
import { fillDisc, radialSprite, spriteCache } from '../../../fx2d/canvas';
import { layerCount, setOpacity, stroke, WHITE } from '../strokes';
import type { AuraFrame, LayerKinds } from '../types';

/** An arc shows for this share of its cycle. */
const ARC = { shown: 0.24, points: 6, jittersASecond: 18 };
/**
 * `legs` counts pairs: the loop in `spider` draws each one to the left and to the right, so 4
 * gives eight legs.
 */
const SPIDER = { colour: '#2a2238', legs: 4 };

/**
 * The painting behind a colour must depend on that colour alone. Whatever varies by layer or by
 * time, such as the opacity, is applied when the halo is drawn.
 */
const halos = spriteCache();

export function rim(frame: AuraFrame, { col, a = 0.22 }: LayerKinds['rim']): void {
  if (frame.front || frame.low) return;
  const { side } = frame;
  // The gradient is clear at the middle and at the edge and strongest at 0.55 of the way out, so
  // the light gathers in a band and not behind the middle of the body.
  const halo = halos(col, 96, (pen) =>
    radialSprite(pen, 20, [
      [0, withOpacity(col, 0)],
      [0.55, withOpacity(col, 0.55)],
      [1, withOpacity(col, 0)],
    ]),
  );
  // Pulses between 0.7 and 1 times `a`: the default 0.22 swings from 0.154 to 0.22.
  setOpacity(frame, a * (0.85 + 0.15 * Math.sin(2.2 * frame.t)));
  if (halo) frame.pen.drawImage(halo, frame.cx - 0.46 * side, frame.cy - 0.5 * side, 0.92 * side, side);
}

export function aurora(frame: AuraFrame, { cols }: LayerKinds['aurora']): void {
  if (frame.front) return;
  const { pen, side } = frame;
  const steps = frame.low ? 12 : 22;
  pen.lineCap = 'round';
  cols.forEach((colour, band) => {
    pen.beginPath();
    for (let step = 0; step <= steps; step++) {
      // Canvas y points down, so angles from 1.12π to 1.88π have a negative sine and trace an arch
      // over the creature, with its top at 1.5π.
      const angle = Math.PI * lerp(1.12, 1.88, step / steps);
      const ripple = 0.022 * Math.sin(5 * angle + 1.4 * frame.t + 1.7 * band);
      const [across, down] = [0.36 + 0.04 * band + ripple, 0.41 + 0.035 * band + ripple];
      pen.lineTo(
        frame.cx + side * across * Math.cos(angle),
        frame.cy + side * (0.04 + down * Math.sin(angle)),
      );
    }
    // Later bands lie further out, thinner and fainter: three colours get opacities of 0.8, 0.68
    // and 0.56. The opacity stays above zero for up to seven colours.
    stroke(frame, colour, (0.05 - 0.006 * band) * side, 0.8 - 0.12 * band);
  });
}

export function arcs(frame: AuraFrame, { col, n, r = 0.4, rate = 1.1 }: LayerKinds['arcs']): void {
  if (!frame.front) return;
  const { pen, side, lineWidth } = frame;
  // Whole steps hold one jagged outline for 1/18 second before the next. With reduced motion the
  // seed stays 0, so an arc keeps its outline while it fades.
  const jitterSeed = frame.reducedMotion ? 0 : Math.floor(ARC.jittersASecond * frame.t);
  const last = ARC.points - 1;
  pen.lineCap = 'round';
  pen.lineJoin = 'round';
  for (let index = 0; index < layerCount(frame, n); index++) {
    const cycles = rate * frame.t + sineHash(index, 6);
    // Falls from 1 to 0 over the shown share, then goes negative, which skips the arc. At 0.12 of
    // a cycle it is 0.5; at the default rate a flash lasts about 0.22 seconds.
    const strength = 1 - fract(cycles) / ARC.shown;
    if (strength < 0) continue;
    // Hashing the whole number of the cycle keeps an arc in place while it shows and moves it for
    // the next flash.
    const from = TAU * sineHash(index, Math.floor(cycles) + 21);
    const span = 0.45 + 0.6 * sineHash(index, Math.floor(cycles) + 22);
    pen.beginPath();
    for (let step = 0; step <= last; step++) {
      // Both ends stay on the plain radius. The factor 7 exceeds the six points, so no two arcs
      // hash the same number.
      const jitter = step % last === 0 ? 0 : 0.12 * (sineHash(step + 7 * index, jitterSeed) - 0.5);
      const [angle, radius] = [from + (span * step) / last, (r + jitter) * side];
      pen.lineTo(frame.cx + Math.cos(angle) * radius, frame.cy + Math.sin(angle) * radius * 1.05);
    }
    stroke(frame, col, 2.4 * lineWidth, 0.55 * strength);
    // Strokes the path that is still current a second time, as a thin bright core over the wide
    // coloured line.
    stroke(frame, WHITE, Math.max(0.7, 0.8 * lineWidth), strength);
  }
}

export function spider(frame: AuraFrame, { col }: LayerKinds['spider']): void {
  if (!frame.front) return;
  const { pen, side, t } = frame;
  const x = frame.cx + side * (0.36 + 0.012 * Math.sin(0.9 * t));
  const top = frame.headY - 0.02 * side;
  const y = top + side * (0.24 + 0.07 * Math.sin((frame.reducedMotion ? 0.6 : 1.5) * t));
  const unit = 0.026 * side;
  pen.beginPath();
  pen.moveTo(x, top);
  pen.lineTo(x, y);
  stroke(frame, '#f1f5f9', Math.max(0.6, 0.5 * frame.lineWidth), 0.7);

  pen.beginPath();
  for (let leg = 0; leg < SPIDER.legs; leg++) {
    // Odd and even legs swing in opposite directions, so neighbours seem to step in turn.
    const bend = 0.35 + 0.32 * leg + 0.2 * Math.sin(8 * t) * (leg % 2 ? 1 : -1);
    for (const outward of [-unit, unit]) {
      pen.moveTo(x, y);
      const [footX, footY] = [x + 1.6 * outward * Math.cos(bend - 0.5), y + 0.7 * unit * (leg - 1.2)];
      pen.quadraticCurveTo(x + 1.2 * outward, y + unit * (0.4 * leg - 0.6), footX, footY);
    }
  }
  stroke(frame, SPIDER.colour, Math.max(0.7, 0.22 * unit), 1);
  // The body comes after the legs because they all start at its middle, and the disc covers where
  // they meet.
  fillDisc(pen, SPIDER.colour, x, y, 0.75 * unit);
  fillDisc(pen, col, x, y + 0.15 * unit, 0.28 * unit);
  for (const outward of [-unit, unit]) fillDisc(pen, WHITE, x + 0.25 * outward, y - 0.35 * unit, 0.14 * unit);
}
