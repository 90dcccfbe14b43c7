// A shower of confetti on a canvas of its own, with fireworks if wanted. Speeds are pixels for each drawn frame.

import { TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { Z } from '../overlays/layers';

interface ConfettiOptions {
  colors: readonly string[];
  /**
   * One flake is made for each, and they take the colours in turn.
   */
  count?: number;
  fireworks?: boolean;
  ms?: number;
}

interface Particle {
  x: number;
  y: number;
  vx: number;
  vy: number;
}

interface Flake extends Particle {
  size: number;
  angle: number;
  spin: number;
  colour: string;
  isStrip: boolean;
}

interface Burst {
  /**
   * Milliseconds since the shower began, on the same scale as the age that is passed to drawBurst,
   * not a clock time.
   */
  bornAt: number;
  colour: string;
  sparks: Particle[];
}

export const PARTY_COLOURS = ['#ffd700', '#ffce4d', '#ff7a3c', '#c084fc', '#4ade80', '#38bdf8', '#ffffff'];

const FLAKE = { gravity: 0.035, drag: 0.995, stripShare: 0.55, stripHeight: 0.62, fadesBy: 0.6 };
const FIREWORKS = {
  untilMs: 1800,
  chance: 0.08,
  sparks: 26,
  lifeMs: 900,
  gravity: 0.05,
  drag: 0.97,
  radius: 2.6,
};
const SAFETY_MS = 500;
const HIGHEST_RATIO = 2;

/** Returns what ends it early. */
export function confetti({ colors, count = 150, fireworks = false, ms = 2900 }: ConfettiOptions): () => void {
  const canvas = document.createElement('canvas');
  const pen = canvas.getContext('2d');
  // Without a 2D context nothing has been started yet, so the caller gets an end that does nothing
  // and needs no check of its own.
  if (!pen) return () => {};
  // Frames stop while the page is hidden.
  const safetyTimer = setTimeout(end, ms + SAFETY_MS);
  // Runs from the timer, from the last frame or from the caller, and may run more than once: each
  // step does nothing the second time. A frame already requested is not cancelled, but finds the
  // canvas gone and stops there.
  function end(): void {
    clearTimeout(safetyTimer);
    removeEventListener('resize', resize);
    canvas.remove();
  }
  const resize = () => fitToPage(canvas, pen);
  resize();
  addEventListener('resize', resize);
  canvas.className = 'mv-confetti';
  canvas.style.cssText = `position:fixed;inset:0;width:100%;height:100%;pointer-events:none;z-index:${Z.toast - 1}`;
  document.body.append(canvas);

  const flakes = Array.from({ length: count }, (_, index) => newFlake(colors[index % colors.length]));
  const bursts: Burst[] = [];
  const startedAt = performance.now();
  const frame = () => {
    const age = performance.now() - startedAt;
    if (age >= ms || !canvas.isConnected) return end();
    pen.clearRect(0, 0, innerWidth, innerHeight);
    // Fades over the whole run but not to nothing: with 2900 ms, opacity is 0.7 at 1450 ms and
    // close to 0.4 when the canvas goes. Setting it here also undoes the opacity that the bursts
    // left behind in the frame before.
    pen.globalAlpha = 1 - (FLAKE.fadesBy * age) / ms;
    for (const flake of flakes) drawFlake(pen, flake);
    // The chance is taken anew for each frame: at 60 frames a second, 0.08 makes about five bursts
    // a second until 1800 ms.
    if (fireworks && age < FIREWORKS.untilMs && Math.random() < FIREWORKS.chance)
      bursts.push(newBurst(colors, age));
    for (const burst of bursts) drawBurst(pen, burst, age);
    requestAnimationFrame(frame);
  };
  requestAnimationFrame(frame);
  return end;
}

function fitToPage(canvas: HTMLCanvasElement, pen: CanvasRenderingContext2D): void {
  const ratio = Math.min(HIGHEST_RATIO, devicePixelRatio || 1);
  // Setting a canvas's size clears it and resets its transform, so the scale below starts from 1
  // at every resize instead of piling up. With a ratio of 3, capped at 2, a page 400 pixels wide
  // gets a canvas of 800, while drawing still counts in page pixels.
  setFields(canvas, { width: innerWidth * ratio, height: innerHeight * ratio });
  pen.scale(ratio, ratio);
}

function between(low: number, high: number): number {
  return low + Math.random() * (high - low);
}

/**
 * Starts above the top edge, between 20 pixels and a further 0.6 of the page's height up, so the
 * flakes drift in one after another rather than all at once.
 */
function newFlake(colour: string): Flake {
  return {
    x: between(0, innerWidth),
    y: -20 - between(0, 0.6 * innerHeight),
    vx: between(-1.2, 1.2),
    vy: between(2, 5.4),
    size: between(5, 12),
    angle: between(0, TAU),
    spin: between(-0.17, 0.17),
    colour,
    isStrip: Math.random() < FLAKE.stripShare,
  };
}

function newBurst(colours: readonly string[], bornAt: number): Burst {
  const [x, y] = [innerWidth * between(0.2, 0.8), innerHeight * between(0.15, 0.5)];
  const sparks = Array.from({ length: FIREWORKS.sparks }, (_, index) => {
    // Directions are spread evenly, about 14 degrees apart for 26 sparks; only the speeds are
    // random, which makes the ring ragged.
    const [direction, speed] = [(index / FIREWORKS.sparks) * TAU, between(2.6, 5)];
    return { x, y, vx: Math.cos(direction) * speed, vy: Math.sin(direction) * speed };
  });
  return { bornAt, sparks, colour: colours[Math.floor(between(0, colours.length))] };
}

/**
 * Moves by one frame. Drag slows only the sideways speed, while the fall gets faster: a flake that
 * starts at 2 falls at 5.5 after 100 frames.
 */
function move(particle: Particle, { gravity, drag }: { gravity: number; drag: number }): void {
  particle.x += particle.vx;
  particle.y += particle.vy;
  particle.vy += gravity;
  particle.vx *= drag;
}

function drawFlake(pen: CanvasRenderingContext2D, flake: Flake): void {
  move(flake, FLAKE);
  flake.angle += flake.spin;
  pen.fillStyle = flake.colour;
  if (!flake.isStrip) {
    disc(pen, flake, flake.size / 2);
    return;
  }
  const height = flake.size * FLAKE.stripHeight;
  // Saved and restored around each strip, so its shift and turn don't reach the next shape while
  // the scale set by fitToPage stays.
  pen.save();
  pen.translate(flake.x, flake.y);
  pen.rotate(flake.angle);
  pen.fillRect(-flake.size / 2, -height / 2, flake.size, height);
  pen.restore();
}

function drawBurst(pen: CanvasRenderingContext2D, { bornAt, colour, sparks }: Burst, age: number): void {
  // Linear over the burst's life: born at 500, it is at half opacity at 950 and is skipped from
  // 1400 on, though it stays in the list.
  const opacity = 1 - (age - bornAt) / FIREWORKS.lifeMs;
  if (opacity <= 0) return;
  pen.globalAlpha = opacity;
  pen.fillStyle = colour;
  for (const spark of sparks) {
    move(spark, FIREWORKS);
    disc(pen, spark, FIREWORKS.radius);
  }
}

function disc(pen: CanvasRenderingContext2D, { x, y }: Particle, radius: number): void {
  pen.beginPath();
  pen.arc(x, y, radius, 0, TAU);
  pen.fill();
}
