// The one transparent canvas that effects are drawn on. Phones allow few WebGL contexts, so it is made at
// the first use, moves to wherever it is needed next, and sleeps in between.
import 'pixi.js/unsafe-eval';
import { Container, TexturePool, WebGLRenderer } from 'pixi.js';
import type { End, Lifetime } from '../../../base/platform/lifetime';
import { clearDecals, tickDecals } from '../engine';
import { type EffectHost, endEffects } from '../player/host';

/** A page that was asleep goes on where it was. */
const LONGEST_STEP = 0.05;
/** The creature is seen from the front, and its ground at a low angle. */
const GROUND_SLANT = 0.35;

export interface EffectCanvas extends EffectHost {
  readonly element: HTMLCanvasElement;
  /** Takes the marks on the ground, beneath all effects. */
  readonly ground: Container;
  readonly effects: Container;
  /** Goes on by so many seconds and shows it. The canvas does so by itself for every frame. */
  draw(dt: number): void;
}

let renderer: Promise<WebGLRenderer<HTMLCanvasElement>> | undefined;

/**
 * Lays the canvas over `place` until the lifetime ends; what is drawn until then ends with it. Fails on a
 * device without WebGL.
 */
export async function openCanvas(place: HTMLElement, lifetime: Lifetime): Promise<EffectCanvas> {
  renderer ??= newRenderer();
  const shared = await renderer.catch((error) => {
    renderer = undefined;
    throw error;
  });
  const { width, height } = sizeOf(place);
  shared.resize(width, height, Math.min(2, window.devicePixelRatio || 1));
  const stage = new Container();
  const ground = stage.addChild(new Container());
  const effects = stage.addChild(new Container());
  const work = new Set<(dt: number) => void>();

  place.append(shared.canvas);
  const draw = (dt: number) => {
    for (const advance of [...work]) advance(dt);
    tickDecals(dt);
    shared.render(stage);
  };
  let drawnAt: number | undefined;
  lifetime.frames((now) => {
    draw(Math.min(LONGEST_STEP, (now - (drawnAt ?? now)) / 1000));
    drawnAt = now;
  });
  lifetime.add(() => {
    endEffects();
    clearDecals();
    shared.render(stage);
    shared.canvas.remove();
    stage.destroy({ children: true });
    // Masks and trembling air are drawn on spare textures, of a new size now and then, that nothing else frees.
    TexturePool.clear();
  });
  return {
    element: shared.canvas,
    stage,
    ground,
    effects,
    width,
    height,
    draw,
    onFrame(advance): End {
      work.add(advance);
      return () => work.delete(advance);
    },
  };
}

/** Lays the marks on the ground flat under the creature's feet, so that they don't hide it. */
export function layGround({ ground }: EffectCanvas, caster: number, feet: number): void {
  ground.scale.y = GROUND_SLANT;
  ground.y = feet - GROUND_SLANT * caster;
}

async function newRenderer(): Promise<WebGLRenderer<HTMLCanvasElement>> {
  const made = new WebGLRenderer<HTMLCanvasElement>();
  await made.init({ width: 1, height: 1, backgroundAlpha: 0, antialias: false, autoDensity: true });
  return made;
}

function sizeOf(place: HTMLElement): { width: number; height: number } {
  const width = place.clientWidth || 300;
  return { width, height: place.clientHeight || Math.round(width * 0.8) };
}
