// Adds a shot's glitter on top of its body.
import { TAU } from '../../../game/core/numbers';
import { type Pen, type Sprite, stamp } from '../canvas';
import { tintedSprite } from '../feedback/sprites';
import type { Shot } from './shot';
import type { Sparkle } from './sparkle-table';

/** The bodies are bright enough to need only so much of the table's sizes, and so many sprites. */
const TEMPERED = { size: 0.72, count: 4 };
const GROWTH_PER_STAGE = 0.35;
const STAR_MASKS = { 1: 'star_02', 2: 'star_04' } as const;

/** Nothing while the mask is on its way. */
export function drawSparkle(pen: Pen, sparkle: Sparkle, shot: Shot, hasStars = true): void {
  const { x, y, radius, colour = '#fff', time = 0, stage = 0 } = shot;
  const sprite = tintedSprite(sparkle.mask, colour || '#fff');
  if (!sprite) return;
  pen.save();
  pen.globalCompositeOperation = 'lighter';
  pen.translate(x, y);
  layOut(pen, sprite, sparkle, radius, time, 1 + GROWTH_PER_STAGE * stage);
  if (hasStars && sparkle.stars) drawStars(pen, sparkle.stars, shot);
  pen.restore();
}

function layOut(
  pen: Pen,
  sprite: Sprite,
  { form, size, count = 1, speed = 0 }: Sparkle,
  radius: number,
  time: number,
  growth: number,
): void {
  const half = radius * size * TEMPERED.size * growth;
  if (form === 'pulse') {
    const pulse = 0.65 + 0.35 * Math.sin(time * speed);
    pen.globalAlpha = 0.55 + 0.35 * pulse;
    stamp(pen, sprite, 0, 0, half * pulse);
  } else if (form === 'streak') {
    pen.globalAlpha = 0.7;
    if (sprite) pen.drawImage(sprite, -0.7 * half, -1.5 * half, 1.4 * half, 3 * half);
  } else if (form === 'static') {
    pen.globalAlpha = 0.75;
    stamp(pen, sprite, 0, 0, half);
  } else {
    pen.globalAlpha = 0.72;
    const distance = radius * growth * (form === 'spokes' ? 1.35 : 1.05);
    ring(pen, sprite, Math.min(count, TEMPERED.count), distance, 0.8 * half, time * speed);
  }
}

/** They turn against the spokes, and stay at their distance while the rest grows. */
function drawStars(pen: Pen, count: 1 | 2, { radius, colour, time = 0, stage = 0 }: Shot): void {
  pen.globalAlpha = 0.8;
  const half = 0.45 * radius * (1 + GROWTH_PER_STAGE * stage);
  ring(pen, tintedSprite(STAR_MASKS[count], colour || '#fff'), count, 1.7 * radius, half, -2.2 * time);
}

function ring(pen: Pen, sprite: Sprite, count: number, distance: number, half: number, turn: number): void {
  for (let index = 0; index < count; index++) {
    const angle = turn + (index * TAU) / count;
    stamp(pen, sprite, distance * Math.cos(angle), distance * Math.sin(angle), half);
  }
}
