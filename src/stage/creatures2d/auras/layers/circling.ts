// The layers that go round the body, and so lie half behind and half before it.
import { TAU } from '../../../../game/core/numbers';
import { INK, stamp } from '../../../fx2d/canvas';
import { rainbowColour } from '../colours';
import { glyphSprite } from '../glyphs';
import { drawParticle } from '../particles';
import {
  BACKING,
  drawGlow,
  inThisPass,
  layerCount,
  particleColour,
  setOpacity,
  stroke,
  WHITE,
} from '../strokes';
import type { AuraFrame, LayerKinds } from '../types';

/** Courses are drawn so much wider than their recipes say, to clear a broad creature. */
export const WIDENED = 1.18;
/** The recipes' courses are as flat as this view shows them. */
const DRAWN_FLAT = 0.3;

/** Reused for every point of a course. */
const point = { x: 0, y: 0 };

/**
 * Spreads the particles evenly round one tilted oval. It runs in both passes, and a particle is
 * drawn in the pass that its angle belongs to.
 */
export function orbit(frame: AuraFrame, layer: LayerKinds['orbit']): void {
  const {
    shape = 'dot',
    size = 0.025,
    speed = 0.35,
    dir = 1,
    rx = 0.4,
    ry = 0.1,
    tilt = 0,
    oy = 0,
    bob = 0,
    a = 1,
  } = layer;
  const { side, t } = frame;
  const count = layerCount(frame, layer.n);
  for (let index = 0; index < count; index++) {
    // `speed` is in turns a second, and a negative one reverses the course just as a negative
    // `dir` does. A count of zero is harmless, as the loop then never divides by it.
    const angle = TAU * (speed * dir * t + index / count);
    if (!inThisPass(frame, angle)) continue;
    const { x, y } = onCourse(frame, angle, rx, ry, tilt, bob * Math.sin(2.1 * t + 1.7 * index));
    // Runs from 0.6 at the far side to 1 at the near side. The size follows it fully, the opacity
    // more gently, from 0.84 to 1.
    const nearness = 0.8 + 0.2 * Math.sin(angle);
    const colour = particleColour(frame, layer.cols, index, count);
    // `oy` is added after the tilt and so moves the course straight down the screen, whereas the
    // bobbing went through `onCourse` and is tilted with it.
    drawParticle(
      frame,
      shape,
      x,
      y + oy * side,
      size * side * nearness,
      colour,
      a * (0.6 + 0.4 * nearness),
      index,
    );
  }
}

/** Little ghosts with fading tails. */
export function wisp(
  frame: AuraFrame,
  { col, n, size = 0.04, speed = 0.45, rx = 0.4, ry = 0.14, oy = 0, a = 1 }: LayerKinds['wisp'],
): void {
  const { side, t } = frame;
  // The undulation depends on the angle, so pieces of the tail lie on the same wavy path as the
  // head, a little behind it.
  const at = (angle: number) => onCourse(frame, angle, rx, ry, 0, oy + 0.03 * Math.sin(2 * t + 3 * angle));
  const [count, tail, head] = [layerCount(frame, n), layerCount(frame, 8), size * side];
  for (let index = 0; index < count; index++) {
    const angle = TAU * (speed * t + index / count);
    // The head's angle decides for the whole ghost, so its tail is not split between the two
    // passes.
    if (!inThisPass(frame, angle)) continue;
    const strength = a * (0.55 + 0.45 * Math.sin(1.3 * t + 2.4 * index));
    for (let behind = tail; behind > 0; behind--) {
      // Dividing by `tail + 1` keeps the last piece visible: with a tail of 8 the weights run from
      // 1/9 to 8/9. The loop starts at the far end, so stronger pieces cover weaker ones.
      const weight = 1 - behind / (tail + 1);
      const { x, y } = at(angle - 0.11 * behind);
      drawParticle(frame, 'soft', x, y, 0.5 * head * weight, col, 0.8 * strength * weight);
    }
    // Has to be worked out after the tail, since each call of `at` overwrites the shared point.
    const { x, y } = at(angle);
    drawGlow(frame, BACKING, x, y, 1.4 * head, 0.4 * strength);
    drawGlow(frame, col, x, y, 2.2 * head, 0.5 * strength);
    setOpacity(frame, strength);
    stamp(frame.pen, glyphSprite('ghost', col), x, y, head);
  }
}

/** A white head with a rainbow tail. */
export function comet(
  frame: AuraFrame,
  { size = 0.03, speed = 0.6, rx = 0.42, ry = 0.16, tilt = 0 }: LayerKinds['comet'],
): void {
  const [tail, head] = [layerCount(frame, 14), size * frame.side];
  // Counts down to 0, the head, so that it is painted over its tail.
  for (let behind = tail; behind >= 0; behind--) {
    const angle = TAU * speed * frame.t - 0.1 * behind;
    // Tested point by point, unlike in `wisp`, so a comet rounding the side has its tail partly
    // behind the creature and partly before it.
    if (!inThisPass(frame, angle)) continue;
    const { x, y } = onCourse(frame, angle, rx, ry, tilt, 0);
    const weight = 1 - behind / (tail + 1);
    if (behind > 0) {
      drawParticle(
        frame,
        'dot',
        x,
        y,
        0.42 * head * weight,
        rainbowColour(26 * behind + 90 * frame.t),
        0.9 * weight,
      );
    } else {
      drawGlow(frame, WHITE, x, y, 2.2 * head, 0.7);
      drawParticle(frame, 'dot', x, y, 0.5 * head, WHITE, 1);
    }
  }
}

/** A striped ribbon that winds upwards. */
export function helix(
  frame: AuraFrame,
  { cols, speed = 0.4, rx = 0.36, h = 0.72, turns = 1.6, stripes = 10, w = 1.7 }: LayerKinds['helix'],
): void {
  const { pen, side, lineWidth } = frame;
  const segments = frame.low ? 16 : 30;
  // `risen` runs from 0 at the feet to 1 at the top. The angle grows with it, which winds the
  // ribbon, and with time, which turns it.
  const angleAt = (risen: number) => TAU * (turns * risen + speed * frame.t);
  const traceTo = (risen: number) =>
    pen.lineTo(
      frame.cx + rx * side * (1 - 0.25 * risen) * Math.cos(angleAt(risen)),
      frame.feetY - side * (risen * h - 0.06 * Math.sin(angleAt(risen))),
    );
  const strokeSegments = (width: number, colourAt: (risen: number) => string) => {
    for (let segment = 1; segment <= segments; segment++) {
      // The middle of a segment decides its pass, so a segment that crosses from back to front is
      // still drawn once and whole.
      if (!inThisPass(frame, angleAt((segment - 0.5) / segments))) continue;
      const risen = segment / segments;
      pen.beginPath();
      traceTo((segment - 1) / segments);
      traceTo(risen);
      // Fades the ribbon out at both ends, so it has no hard cut at the feet or at the top.
      stroke(frame, colourAt(risen), width, 0.95 * Math.sin(Math.PI * risen));
    }
  };
  pen.lineCap = 'round';
  // All outlines first: drawn segment by segment, each would cut into the stripe before it.
  strokeSegments(lineWidth * (w + 0.9), () => INK);
  // With 14 stripes and two colours, halfway up gives stripe 7 and so the second colour. At the
  // very top the number reaches `stripes` itself, and the remainder keeps it inside the list.
  strokeSegments(lineWidth * w, (risen) => cols[Math.floor(risen * stripes) % cols.length]);
}

/**
 * Returns the one shared point, so callers must take x and y out of it before they call again; all
 * do so by destructuring.
 */
function onCourse(
  { cx, cy, side, flat }: AuraFrame,
  angle: number,
  rx: number,
  ry: number,
  tilt: number,
  lowered: number,
): Readonly<typeof point> {
  const along = side * WIDENED * rx * Math.cos(angle);
  // A flatness of 0.3 leaves `ry` as written. Seen from above, with `flat` at 1, an `ry` of 0.12
  // becomes 0.4 and the course is nearly a circle. `lowered` is a shift and not part of the oval,
  // so it isn't stretched.
  const down = side * ((WIDENED * ry * flat * Math.sin(angle)) / DRAWN_FLAT + lowered);
  point.x = cx + along * Math.cos(tilt) - down * Math.sin(tilt);
  point.y = cy + along * Math.sin(tilt) + down * Math.cos(tilt);
  return point;
}
