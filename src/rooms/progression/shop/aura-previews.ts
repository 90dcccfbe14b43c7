// Paints the aura canvases. Only those in sight are painted, and of those only as many in a frame as its budget allows.

import type { Lifetime } from '../../../base/platform/lifetime';
import { cachedImage } from '../../../base/ui/art/image-cache';
import { isLowQuality, reducedMotion } from '../../../base/ui/feel';
import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { auraFx } from '../../../stage/creatures2d/auras';
import { isLoaded, type Pen, withStops } from '../../../stage/fx2d/canvas';

interface Preview {
  canvas: HTMLCanvasElement;
  isStage: boolean;
  /** In CSS pixels. */
  width: number;
  height: number;
  isInSight: boolean;
  paintedAt: number;
  /** What its still shows; a still is painted once. */
  shows?: string;
}

const PAINT_EVERY_MS = { stage: 30, card: 30, cardOnLowQuality: 120 };
const FRAME_BUDGET_MS = 2;
const HIGHEST_RATIO = 2;
const STILL_SECONDS = 2.4;
const BURST_MS = 1100;
/** The art square: its share of the width, and the scale of the particles around it. */
const FRAMING = { stage: { share: 0.8, k: 1.1 }, card: { share: 0.9, k: 1.5 } };

let running: { lifetime: Lifetime; canvases: HTMLCanvasElement[] } | undefined;
let burstAt = Number.NEGATIVE_INFINITY;

export function burstOnStage(): void {
  burstAt = performance.now();
}

/** Call it after every drawing: it starts, keeps or ends the painting, by the canvases that it finds. */
export function paintAuras(root: HTMLElement, visit: Lifetime): void {
  const canvases = [...root.querySelectorAll<HTMLCanvasElement>('canvas[data-aura-cv]')];
  const before = running?.lifetime.ended ? [] : (running?.canvases ?? []);
  if (canvases.length === before.length && canvases.every((canvas, index) => canvas === before[index]))
    return;
  running?.lifetime.end();
  running = canvases.length ? { lifetime: visit.child('auras'), canvases } : undefined;
  if (running) start(canvases, running.lifetime);
}

function start(canvases: HTMLCanvasElement[], lifetime: Lifetime): void {
  const previews = canvases.map((canvas): Preview => {
    return {
      canvas,
      isStage: canvas.dataset.auraCv === 'stage',
      width: 0,
      height: 0,
      isInSight: false,
      paintedAt: 0,
    };
  });
  const note = (target: Element, facts: Partial<Preview>) => {
    setFields(previews.find(({ canvas }) => canvas === target) ?? {}, facts);
  };
  const sight = new IntersectionObserver((entries) => {
    for (const { target, isIntersecting } of entries) note(target, { isInSight: isIntersecting });
  });
  const sizes = new ResizeObserver((entries) => {
    for (const {
      target,
      contentRect: { width, height },
    } of entries)
      note(target, { width, height, shows: undefined });
  });
  for (const canvas of canvases) {
    sight.observe(canvas);
    sizes.observe(canvas);
  }
  lifetime.keep(sight);
  lifetime.keep(sizes);
  lifetime.frames((now) => paintFrame(previews, now));
}

/** The stage first, then the cards that have waited longest. */
function paintFrame(previews: Preview[], now: number): void {
  const deadline = performance.now() + FRAME_BUDGET_MS;
  const art = cachedImage(previews[0].canvas.dataset.auraArt ?? '');
  const cardsEveryMs = PAINT_EVERY_MS[isLowQuality() ? 'cardOnLowQuality' : 'card'];
  const due = previews
    .filter(({ isInSight, width, isStage, paintedAt }) => {
      return isInSight && width > 0 && now - paintedAt >= (isStage ? PAINT_EVERY_MS.stage : cardsEveryMs);
    })
    .sort((one, other) => Number(other.isStage) - Number(one.isStage) || one.paintedAt - other.paintedAt);
  for (const [index, preview] of due.entries()) {
    if (index > 0 && performance.now() > deadline) return;
    preview.paintedAt = now;
    paint(preview, art, now);
  }
}

function paint(preview: Preview, art: HTMLImageElement, now: number): void {
  const { canvas, isStage, width, height } = preview;
  const { auraId: id = '', auraCol: colour = '' } = canvas.dataset;
  const rm = reducedMotion();
  const moves = funFlags.on('auraFx') && (isStage || !rm);
  const shows = `${id} ${isLoaded(art)}`;
  const pen = (moves || preview.shows !== shows) && clearedPen(preview);
  if (!pen) return;
  preview.shows = shows;
  // The length of the id keeps the cards out of step.
  const seconds = moves ? now / 1000 + (isStage ? 0 : id.length) : STILL_SECONDS;
  const { share, k } = FRAMING[isStage ? 'stage' : 'card'];
  const side = Math.min(height / 1.12, width * share);
  const bob = isStage && moves && !rm ? Math.sin(1.6 * seconds) * 0.012 * side : 0;
  const [x, y] = [width / 2, height / 2 + 0.06 * side + bob];
  const options = { low: isLowQuality(), reducedMotion: rm, scale: k };
  if (isStage) paintGlow(pen, x, y + 0.36 * side, 0.6 * side, colour);
  auraFx.draw(pen, id, x, y, side, seconds, options);
  if (isLoaded(art)) pen.drawImage(art, x - side / 2, y - 0.56 * side, side, side);
  auraFx.draw(pen, id, x, y, side, seconds, { ...options, front: true });
  if (isStage && !rm) auraFx.burst(pen, id, x, y, side, (now - burstAt) / BURST_MS, colour);
}

/** Draws in CSS pixels. */
function clearedPen({ canvas, width, height }: Preview): Pen | null {
  const ratio = Math.min(HIGHEST_RATIO, devicePixelRatio);
  const pixels = { width: Math.round(width * ratio), height: Math.round(height * ratio) };
  if (canvas.width !== pixels.width || canvas.height !== pixels.height) setFields(canvas, pixels);
  const pen = canvas.getContext('2d');
  pen?.setTransform(ratio, 0, 0, ratio, 0, 0);
  pen?.clearRect(0, 0, width, height);
  return pen;
}

/** A pool of light on the ground, flattened so that the canvas does not cut it off. */
function paintGlow(pen: Pen, x: number, y: number, radius: number, colour: string): void {
  pen.save();
  pen.transform(1, 0, 0, 0.25, x, y);
  pen.fillStyle = withStops(pen.createRadialGradient(0, 0, 2, 0, 0, radius), [
    [0, `${colour}66`],
    [1, `${colour}00`],
  ]);
  pen.fillRect(-radius, -radius, 2 * radius, 2 * radius);
  pen.restore();
}
