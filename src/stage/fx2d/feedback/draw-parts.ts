// The thirteen looks of a particle. Each painter is told the canvas point, the share of life left and the scale.
import { clamp01 } from '../../../game/core/numbers';
import { fillDisc, type Pen, stamp } from '../canvas';
import { fillPolygon, strokeArc, strokeWith, traceLine } from '../strokes';
import { glowDisc } from './sprites';
import type { ParticleShape, Projector, VfxParticle } from './types';

/**
 * A painter may leave its opacity and colours on the pen, but it must undo its own transform and
 * not touch the blend mode, which drawParts tracks by itself.
 */
type Painter = (pen: Pen, part: VfxParticle, x: number, y: number, life: number, scale: number) => void;

/**
 * The record type demands a painter for every ParticleShape, so a new shape without one does not
 * compile.
 */
const SHAPES: Record<ParticleShape, Painter> = {
  flame,
  bubble,
  star,
  ember,
  droplet,
  leaf,
  wisp,
  shard,
  zigzag,
};

export function drawParts(pen: Pen, parts: readonly VfxParticle[], project: Projector, scale = 1): void {
  if (parts.length === 0) return;
  // With both functions at hand each axis is projected by itself, without a point object for every
  // particle.
  const { sx, sy } = project;
  let isAdding = false;
  pen.globalCompositeOperation = 'source-over';
  for (const part of parts) {
    // The blend mode is changed only where neighbours differ. The particles keep their order in
    // the list, as that decides what covers what.
    if (Boolean(part.add) !== isAdding) {
      isAdding = !isAdding;
      pen.globalCompositeOperation = isAdding ? 'lighter' : 'source-over';
    }
    const paint = painterOf(part);
    const life = part.t / part.maxT;
    if (sx && sy) paint(pen, part, sx(part.x), sy(part.y), life, scale);
    else {
      const { x, y } = project(part.x, part.y);
      paint(pen, part, x, y, life, scale);
    }
  }
  // No save surrounds the loop, so the opacity and the blend mode are put back by hand for
  // whatever is drawn next.
  pen.globalAlpha = 1;
  if (isAdding) pen.globalCompositeOperation = 'source-over';
}

/**
 * The order is the precedence: a spark is a streak even if it has a shape, and a picture counts
 * only when no shape is set.
 */
function painterOf(part: VfxParticle): Painter {
  if (part.spark) return streak;
  if (part.koPop) return ring;
  if (part.shape) return SHAPES[part.shape];
  return part.img ? picture : disc;
}

/** A canvas ignores an opacity above 1, and would keep the last particle's. */
function fade(pen: Pen, opacity: number): void {
  pen.globalAlpha = clamp01(opacity);
}

/**
 * The floor of 0.5 keeps a dying particle from reaching a zero or negative radius.
 */
function shrunk({ r }: VfxParticle, life: number, scale: number): number {
  return Math.max(0.5, r * scale * life);
}

/** Until the caller restores the pen. */
function turnAbout(pen: Pen, x: number, y: number, angle = 0): void {
  pen.save();
  pen.translate(x, y);
  pen.rotate(angle);
}

function streak(pen: Pen, part: VfxParticle, x: number, y: number, life: number, scale: number): void {
  // Turns the velocity into a line of the wanted length: at speed 165, length 14, full life and
  // scale 1 the factor is about 0.085, so the line ends 14 away. A particle at rest divides by 1
  // and gets a line without length.
  const perSpeed = ((part.sparkLen ?? 12) * life * scale) / (Math.hypot(part.vx, part.vy) || 1);
  fade(pen, 0.9 * life);
  traceLine(pen, x, y, x + part.vx * perSpeed, y + part.vy * perSpeed);
  strokeWith(pen, part.col ?? '#fff', 2.5 * scale);
}

function ring(pen: Pen, part: VfxParticle, x: number, y: number, life: number, scale: number): void {
  fade(pen, 0.78 * life);
  // The ring widens from its radius to 3.2 times that while its line thins to nothing: 30 grows to
  // 96 at scale 1.
  strokeArc(pen, part.col ?? '#fff', 4.5 * life * scale, x, y, part.r * scale * (1 + 2.2 * (1 - life)));
}

function flame(pen: Pen, part: VfxParticle, x: number, y: number, life: number, scale: number): void {
  const size = Math.max(0.8, part.r * scale * (0.4 + 0.6 * life));
  // The position shifts the phase, so that neighbouring flames do not sway in step.
  const sway = Math.sin((part.age ?? 0) * 15 + part.x * 0.3) * size * 0.3;
  fade(pen, Math.min(1, 1.3 * life) * 0.95);
  // Runs twice, with 1 for the coloured body and 0.5 for the pale core on top. Both values are
  // exact, so the comparison with 1 below holds.
  for (let share = 1; share >= 0.5; share -= 0.5) {
    const [tipX, tipY, belly] = [x + sway * share, y - 2 * size * share, 1.15 * size * share];
    traceLine(pen, tipX, tipY);
    pen.quadraticCurveTo(x + belly, y - 0.1 * size, x, y + 0.85 * size * share);
    pen.quadraticCurveTo(x - belly, y - 0.1 * size, tipX, tipY);
    pen.fillStyle = share === 1 ? (part.col ?? '#ff8a2a') : '#fff3b0';
    pen.fill();
  }
}

function bubble(pen: Pen, part: VfxParticle, x: number, y: number, life: number, scale: number): void {
  const size = Math.max(0.8, part.r * scale * (0.7 + 0.3 * life));
  const middle = x + Math.sin((part.age ?? 0) * 4 + part.y * 0.03) * size * 0.6;
  // Stays at 0.9 until life drops below about 0.71, and then falls with it.
  const opacity = Math.min(1, 1.4 * life) * 0.9;
  const colour = part.col ?? '#86efac';
  fade(pen, 0.28 * opacity);
  fillDisc(pen, colour, middle, y, size);
  fade(pen, opacity);
  // Strokes the outline of the disc just filled, so no other path may be started between the two.
  strokeWith(pen, colour, Math.max(1, 0.22 * size));
  fillDisc(pen, '#fff', middle - 0.35 * size, y - 0.35 * size, 0.22 * size);
}

function star(pen: Pen, part: VfxParticle, x: number, y: number, life: number, scale: number): void {
  // Swings between 0.3 and 1, which makes the size swing between 0.92 and 1.2 times its base.
  const twinkle = 0.65 + 0.35 * Math.sin((part.age ?? 0) * 18 + part.x);
  const size = Math.max(0.8, part.r * scale * (0.5 + 0.5 * life)) * (0.8 + 0.4 * twinkle);
  // The inner corners lie on the diagonals, so their distance of 0.38 sizes is multiplied by the
  // root of one half to give both x and y.
  const [tip, waist] = [1.7 * size, 0.38 * size * Math.SQRT1_2];
  fade(pen, Math.min(1, 1.5 * life) * 0.95);
  turnAbout(pen, x, y, part.rot);
  // biome-ignore format: the corners in pairs
  fillPolygon(pen, part.col ?? '#fde68a', tip, 0, waist, waist, 0, tip, -waist, waist, -tip, 0, -waist, -waist, 0, -tip, waist, -waist);
  fillDisc(pen, '#fff', 0, 0, 0.42 * size);
  pen.restore();
}

function ember(pen: Pen, part: VfxParticle, x: number, y: number, life: number, scale: number): void {
  const size = shrunk(part, life, scale);
  // Reads the clock and not the particle's age, so it flickers even while the particles are not
  // ticked.
  const flicker = 0.6 + 0.4 * Math.sin((performance.now() / 1000) * 14 + part.x * 0.05);
  fade(pen, 0.55 * life);
  fillDisc(pen, part.col ?? '#f97316', x, y, 1.6 * size);
  fade(pen, life * (0.75 + 0.25 * flicker));
  fillDisc(pen, flicker > 0.85 ? '#fff7d6' : '#ffce54', x, y, 0.55 * size);
}

function droplet(pen: Pen, part: VfxParticle, x: number, y: number, life: number, scale: number): void {
  fade(pen, 0.85 * life);
  turnAbout(pen, x, y, Math.atan2(part.vy, part.vx || 0.001));
  // The x axis now points along the flight, so the drop stretches that way only: double at a speed
  // of 260, and at most 2.6 times from 416 on.
  pen.scale(1 + Math.min(1.6, Math.hypot(part.vx, part.vy) / 260), 1);
  fillDisc(pen, part.col ?? '#38bdf8', 0, 0, shrunk(part, life, scale));
  pen.restore();
}

function leaf(pen: Pen, part: VfxParticle, x: number, y: number, life: number, scale: number): void {
  const size = shrunk(part, life, scale);
  turnAbout(pen, x, y, part.rot);
  // Flattens the disc into a leaf. The vein is drawn under the same scale and so reaches from end
  // to end.
  pen.scale(1.7, 0.85);
  fade(pen, 0.88 * life);
  fillDisc(pen, part.col ?? '#4ade80', 0, 0, size);
  fade(pen, 0.5 * life);
  traceLine(pen, -size, 0, size, 0);
  strokeWith(pen, '#14532d', 0.5);
  pen.restore();
}

function wisp(pen: Pen, part: VfxParticle, x: number, y: number, life: number, scale: number): void {
  const { age = 0, col = '#a855f7' } = part;
  const drift = Math.sin(age * 3.2 + part.y * 0.02) * 12 * scale;
  // Shrinks only to 70 per cent, so a wisp goes by fading: with radius 5 at scale 1 its size runs
  // from 9 to 6.3.
  const size = shrunk(part, 0.7 + 0.3 * life, scale) * 1.8;
  fade(pen, 0.6 * life);
  // The rise with age is added here, on the canvas, on top of whatever the particle's own position
  // does.
  stamp(pen, glowDisc(col, 5 * size), x + drift, y - age * 14 * scale, size);
}

function shard(pen: Pen, part: VfxParticle, x: number, y: number, life: number, scale: number): void {
  const size = shrunk(part, life, scale);
  fade(pen, 0.9 * life);
  turnAbout(pen, x, y, part.rot);
  fillPolygon(pen, part.col ?? '#a8a29e', -size, -0.6 * size, size, -0.2 * size, 0.3 * size, size);
  pen.restore();
}

function zigzag(pen: Pen, part: VfxParticle, x: number, y: number, life: number, scale: number): void {
  // A missing or zero radius counts as 6, which gives a bolt of 13.2 at full life and scale 1.
  const length = (part.r || 6) * 2.2 * life * scale;
  fade(pen, 0.95 * life);
  turnAbout(pen, x, y, Math.atan2(part.vy, part.vx));
  // The middle point is set off sideways by an amount taken from x: for 3 it is 21 % 5 - 2 = -1.
  // It jumps about as the particle moves.
  traceLine(pen, 0, 0, length / 2, (((part.x * 7) % 5) - 2) * scale, length, 0);
  strokeWith(pen, part.col ?? '#facc15', 2 * scale);
  pen.restore();
}

function picture(pen: Pen, part: VfxParticle, x: number, y: number, life: number, scale: number): void {
  // `imgSize` is a whole side but `r` a radius, hence the doubling. A side of 36 shrinks no
  // further than 10.8, and `noShrink` keeps it whole.
  const side = (part.imgSize ?? 2 * part.r) * scale * (part.noShrink ? 1 : Math.max(0.3, life));
  fade(pen, (part.alpha ?? 1) * life * 0.92);
  stamp(pen, part.img ?? null, x, y, side / 2);
}

function disc(pen: Pen, part: VfxParticle, x: number, y: number, life: number, scale: number): void {
  // A popping disc swells from 1.2 to 2.4 times its radius, where the others shrink.
  const radius = part.pop ? part.r * scale * (1.2 + 1.2 * (1 - life)) : shrunk(part, life, scale);
  fade(pen, (part.alpha ?? 1) * life * 0.92);
  fillDisc(pen, part.col ?? '#fff', x, y, radius);
}
