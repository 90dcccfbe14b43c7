// The layers around the feet: the ring on the ground, a string of lights, a ring of flames.
import { TAU } from '../../../../game/core/numbers';
import { fillDisc, fillOval, INK } from '../../../fx2d/canvas';
import { rainbowColour } from '../colours';
import { drawParticle } from '../particles';
import {
  drawGlow,
  glowSprite,
  inThisPass,
  layerCount,
  setOpacity,
  stroke,
  traceOval,
  WHITE,
} from '../strokes';
import type { AuraFrame, LayerKinds } from '../types';

/**
 * The measured ring that `ground` hands to its helpers, already scaled by `side`: the height of
 * its middle, then half its width and half its depth.
 */
interface Ring {
  y: number;
  across: number;
  deep: number;
}

/** Half the width of a flame's foot, in art squares. */
const FLAME_WIDTH = 0.034;
/**
 * Also sets the steps in hue: sixteen dashes lie 22.5 degrees apart both on the ring and on the
 * colour wheel.
 */
const RAINBOW_DASHES = 16;
const WEB_SPOKES = 8;

/**
 * Draws everything in the back pass, the near edge of the ring included, so the creature stands on
 * top of it.
 */
export function ground(frame: AuraFrame, layer: LayerKinds['ground']): void {
  if (frame.front) return;
  const { pen, cx, side, t, lineWidth } = frame;
  const {
    col,
    rx = 0.32,
    oy = 0,
    a = 0.9,
    glowCol = col,
    glowA = 0.35,
    glint = true,
    glintCol = WHITE,
  } = layer;
  const ring = { y: frame.feetY + oy * side, across: rx * side, deep: frame.flat * rx * side };
  const { y, across, deep } = ring;
  // Becomes false in low quality, and the same test below also covers a sprite that could not be
  // made.
  const glow = !frame.low && glowSprite(glowCol);
  setOpacity(frame, glowA);
  if (glow) pen.drawImage(glow, cx - 1.25 * across, y - 1.6 * deep, 2.5 * across, 3.2 * deep);
  // A rainbow ring ignores `a` and `dash`, but `col` still colours the glow unless `glowCol` is
  // given.
  if (layer.rainbow) rainbowRing(frame, ring);
  else plainRing(frame, ring, col, a, layer.dash);
  if (layer.web) web(frame, ring);
  if (glint)
    drawParticle(
      frame,
      'dot',
      cx + Math.cos(1.1 * t) * across,
      y + Math.sin(1.1 * t) * deep,
      0.25 * lineWidth,
      glintCol,
      0.9,
    );
}

export function lights(frame: AuraFrame, { cols, n, rx = 0.34, oy = 0 }: LayerKinds['lights']): void {
  const { pen, cx, side, t } = frame;
  const [y, across, deep] = [frame.feetY + oy * side, rx * side, frame.flat * rx * side];
  // The front pass draws angles 0 to π, the near half of the wire since y points down; the back
  // pass draws the other half.
  const wireFrom = frame.front ? 0 : Math.PI;
  traceOval(frame, cx, y, across, deep, wireFrom, wireFrom + Math.PI);
  stroke(frame, '#1d3b22', Math.max(0.7, 0.7 * frame.lineWidth), 0.8);

  const count = layerCount(frame, n);
  const blink = Math.floor(t * (frame.reducedMotion ? 0.8 : 3));
  for (let index = 0; index < count; index++) {
    const angle = (TAU * index) / count + 0.15 * t;
    if (!inThisPass(frame, angle)) continue;
    const [bulbX, bulbY] = [cx + across * Math.cos(angle), y + deep * Math.sin(angle) + 0.012 * side];
    const size = 0.028 * side * (0.85 + 0.15 * Math.sin(angle));
    const colour = cols[index % cols.length];
    // One bulb in three is dark, and the gap moves one place back with each blink: first bulbs 0,
    // 3 and 6, then 2, 5 and 8.
    const lit = (blink + index) % 3 !== 0;
    if (lit) drawGlow(frame, colour, bulbX, bulbY, 3.4 * size, 0.7);
    // Set after the glow, so that the bulb gets its own opacity; a dark bulb stays faintly visible
    // at 0.4.
    setOpacity(frame, lit ? 1 : 0.4);
    fillOval(pen, colour, bulbX, bulbY, 0.75 * size, 1.05 * size);
    if (lit) fillDisc(pen, 'rgba(255,255,255,.8)', bulbX - 0.2 * size, bulbY - 0.3 * size, 0.25 * size);
  }
}

/**
 * Flames stand evenly round the ring and circle slowly. Each is a glow, a full outer tongue and an
 * inner one at 0.55 of its size, painted in that order so the inner colour stays on top.
 */
export function flames(
  frame: AuraFrame,
  { cols: [outer, inner], n, rx = 0.3, h = 0.15 }: LayerKinds['flames'],
): void {
  const { pen, side, t } = frame;
  const count = layerCount(frame, n);
  for (let index = 0; index < count; index++) {
    const angle = (TAU * index) / count + 0.25 * t;
    if (!inThisPass(frame, angle)) continue;
    // Two sines of different speed multiplied together give an uneven flicker between 0.55 and 1,
    // shifted for each flame by its index.
    const flicker = frame.reducedMotion
      ? 0.7
      : 0.55 + 0.45 * Math.abs(Math.sin(7 * t + 2.3 * index) * Math.sin(4.1 * t + index));
    const [x, y] = [
      frame.cx + rx * side * Math.cos(angle),
      frame.feetY + frame.flat * rx * side * Math.sin(angle),
    ];
    const height = h * side * flicker;
    const tongue = (share: number, colour: string, opacity: number) => {
      const [tall, wide] = [share * height, share * FLAME_WIDTH * side];
      setOpacity(frame, opacity);
      pen.fillStyle = colour;
      pen.beginPath();
      // Two curves run from the left of the foot to the tip and back down to the right. Only the
      // tip sways, so the foot keeps its place on the ring.
      pen.moveTo(x - wide, y);
      pen.quadraticCurveTo(
        x - 0.8 * wide,
        y - 0.6 * tall,
        x + 0.6 * wide * Math.sin(5 * t + index),
        y - tall,
      );
      pen.quadraticCurveTo(x + 0.8 * wide, y - 0.6 * tall, x + wide, y);
      pen.fill();
    };
    drawGlow(frame, outer, x, y - 0.4 * height, 0.9 * height, 0.45);
    tongue(1, outer, 0.8);
    tongue(0.55, inner, 0.95);
  }
}

/**
 * Layers three strokes: a dark one slightly lower as a shadow, the coloured ring, and a thin
 * highlight along the far edge.
 */
function plainRing(
  frame: AuraFrame,
  { y, across, deep }: Ring,
  colour: string,
  opacity: number,
  dashed = false,
): void {
  const { pen, cx, lineWidth } = frame;
  traceOval(frame, cx, y + 0.6 * lineWidth, across, deep);
  stroke(frame, INK, lineWidth, 0.45 * opacity);
  // Set after the shadow, which therefore stays solid under a dashed ring.
  if (dashed) pen.setLineDash([3 * lineWidth, 2.5 * lineWidth]);
  pen.lineDashOffset = -0.12 * frame.side * frame.t;
  traceOval(frame, cx, y, across, deep);
  stroke(frame, colour, lineWidth, opacity);
  // The pen is shared, so without this reset the highlight and the strokes of later layers would
  // be dashed as well.
  pen.setLineDash([]);
  traceOval(frame, cx, y - 0.25 * lineWidth, across, deep, 1.1 * Math.PI, 1.9 * Math.PI);
  stroke(frame, WHITE, 0.35 * lineWidth, 0.6 * opacity);
}

function rainbowRing(frame: AuraFrame, { y, across, deep }: Ring): void {
  const step = TAU / RAINBOW_DASHES;
  for (let dash = 0; dash < RAINBOW_DASHES; dash++) {
    const from = 0.6 * frame.t + dash * step;
    // Covers 0.8 of its step, 18 of 22.5 degrees, which leaves a gap before the next dash.
    traceOval(frame, frame.cx, y, across, deep, from, from + 0.8 * step);
    stroke(frame, rainbowColour(70 * frame.t + (360 * dash) / RAINBOW_DASHES), frame.lineWidth, 0.85);
  }
}

function web(frame: AuraFrame, { y, across, deep }: Ring): void {
  const { pen, cx } = frame;
  traceOval(frame, cx, y, 0.6 * across, 0.6 * deep);
  for (let spoke = 0; spoke < WEB_SPOKES; spoke++) {
    const angle = (TAU * spoke) / WEB_SPOKES;
    // The spokes join the path begun by the inner oval, and a single stroke then draws both. A
    // `beginPath` here would lose the oval.
    pen.moveTo(cx, y);
    pen.lineTo(cx + across * Math.cos(angle), y + deep * Math.sin(angle));
  }
  stroke(frame, '#e5e7eb', Math.max(0.6, 0.6 * frame.lineWidth), 0.5);
}
