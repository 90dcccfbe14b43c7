// Uploads textures ahead of their first use, so that the frame that first shows them does not wait.
import type { Object3D, Texture } from 'three';
import { materialsIn, texturesOf } from './resources';

export function warmTextures(
  renderer: { initTexture(texture: Texture): void },
  objects: Object3D | readonly Object3D[],
): void {
  const materials = new Set([objects].flat().flatMap((object) => [...materialsIn(object)]));
  for (const texture of new Set([...materials].flatMap(texturesOf))) {
    if (texture.image) renderer.initTexture(texture);
  }
}

/** Runs the task in idle time, or after `fallbackMs` where the browser tells of none. Returns what calls it off. */
export function whenIdle(task: () => void, timeoutMs: number, fallbackMs: number): () => void {
  if (typeof requestIdleCallback === 'function') {
    const request = requestIdleCallback(task, { timeout: timeoutMs });
    return () => cancelIdleCallback(request);
  }
  const timer = setTimeout(task, fallbackMs);
  return () => clearTimeout(timer);
}
