// Keeps the first frames of a match from stopping the page: the app's intro cards move in the same thread.
import { type Material, Texture } from 'three';
import { isRecord } from '../../../../game/core/records';
import type { Steps } from '../../../../game/core/steps';
import { isDrawn } from '../../../kit3d/models/resources';
import type { StageRenderer } from '../../../kit3d/renderer/renderer';
import type { Stage } from '../../../kit3d/stage';

/** For a driver that never tells. */
const CARD_LIMIT_MS = 10_000;
const CARD_POLL_MS = 8;

/** Gives the graphics card the pictures of all that shows, one at a time. */
export function* uploadSteps({ renderer, scene }: Pick<Stage, 'renderer' | 'scene'>): Steps<void> {
  const textures = new Set<Texture>();
  scene.traverseVisible((object) => {
    if (!isDrawn(object)) return;
    for (const material of [object.material].flat())
      for (const texture of drawnTextures(material, renderer.properties.get(material))) textures.add(texture);
  });
  for (const texture of textures) {
    renderer.initTexture(texture);
    yield;
  }
}

/** Settles when the graphics card has drawn all it was given. Asking it outright would stop the page until then. */
export async function cardDone({ getContext }: StageRenderer): Promise<void> {
  const gl = getContext?.();
  if (!gl || !('fenceSync' in gl)) return;
  const fence = gl.fenceSync(gl.SYNC_GPU_COMMANDS_COMPLETE, 0);
  if (!fence) return;
  gl.flush();
  const giveUpAt = performance.now() + CARD_LIMIT_MS;
  do await new Promise((resolve) => setTimeout(resolve, CARD_POLL_MS));
  while (gl.getSyncParameter(fence, gl.SYNC_STATUS) === gl.UNSIGNALED && performance.now() < giveUpAt);
  gl.deleteSync(fence);
}

/** Also those that were added to a material's shader, of which the material itself knows nothing. */
function drawnTextures(material: Material, compiled: unknown): Texture[] {
  if (!isRecord(compiled) || !isRecord(compiled.uniforms)) return [];
  const values = Object.entries(compiled.uniforms).map(([name, uniform]) =>
    // The shader's own value can be of an earlier drawing.
    name in material ? Reflect.get(material, name) : isRecord(uniform) && uniform.value,
  );
  return values.filter((value) => value instanceof Texture);
}
