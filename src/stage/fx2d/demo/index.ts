// The small looping scene that shows a creature's basic shot where it can't show it itself.
import type { Lifetime } from '../../../base/platform/lifetime';
import { reducedMotion } from '../../../base/ui/feel/motion';
import { warmShot } from '../shots';
import { drawDemo } from './draw';
import { type DemoLook, DemoScene, SCENE_SECONDS } from './scene';

export { type DemoLook, DemoScene, drawDemo };

const LOOP_SECONDS = SCENE_SECONDS + 0.8;
const SHORTEST_GAP_MS = 30;
const MOST_DENSITY = 2;
/** The shot has just hit. */
const STILL_AT = 1.38;

/** Plays on the canvas until the lifetime ends, and rests while nobody sees it. */
export function playDemo(canvas: HTMLCanvasElement, look: DemoLook, lifetime: Lifetime): void {
  const pen = canvas.getContext('2d');
  if (!pen) return;
  warmShot(look.shape, look.element);
  let scene = newScene(pen, look);
  if (reducedMotion()) {
    scene.advanceTo(STILL_AT);
    drawDemo(pen, scene);
    return;
  }
  let isSeen = true;
  lifetime
    .keep(new IntersectionObserver((entries) => (isSeen = entries.some((entry) => entry.isIntersecting))))
    .observe(canvas);
  let startedAt: number | undefined;
  let paintedAt = -SHORTEST_GAP_MS;
  lifetime.frames((now) => {
    startedAt ??= now;
    if (!isSeen || document.hidden || now - paintedAt < SHORTEST_GAP_MS) return;
    paintedAt = now;
    const time = ((now - startedAt) / 1000) % LOOP_SECONDS;
    if (time < scene.time || scene.width !== canvas.clientWidth) scene = newScene(pen, look);
    scene.advanceTo(time);
    drawDemo(pen, scene);
  });
}

/** Fits the canvas to its place on the page. */
function newScene(pen: CanvasRenderingContext2D, look: DemoLook): DemoScene {
  const { canvas } = pen;
  const width = canvas.clientWidth || 300;
  const height = canvas.clientHeight || Math.round(width * 0.3125);
  const density = Math.min(MOST_DENSITY, window.devicePixelRatio || 1);
  canvas.width = Math.round(width * density);
  canvas.height = Math.round(height * density);
  pen.setTransform(density, 0, 0, density, 0, 0);
  return new DemoScene(look, width, height);
}
