// Frees what a match's objects hold on the graphics card, and weighs the textures of a scene.
import { type Object3D, type Scene, Texture } from 'three';
import { isRecord } from '../../../game/core/records';
import { disposeTree, isPinnedResource, materialsIn, texturesOf } from '../models/resources';

const MIPMAP_OVERHEAD = 1.34;

/** Disposes every geometry, material and texture under `root`. What the model cache pins is left alone. */
export function releaseSceneTree(root: Object3D): void {
  for (const texture of texturesIn(root)) {
    if (!isPinnedResource(texture)) texture.dispose();
  }
  disposeTree(root);
}

/** Textures that share their pixels count once. */
export function sceneTextureBytes(scene: Scene): { count: number; bytes: number } {
  const textures = texturesIn(scene);
  if (scene.background instanceof Texture) textures.add(scene.background);
  const bySource = new Map([...textures].map((texture) => [texture.source, texture]));
  let bytes = 0;
  for (const { image, generateMipmaps } of bySource.values()) {
    if (isRecord(image))
      bytes += imageBytes(Number(image.width) || 0, Number(image.height) || 0, generateMipmaps);
  }
  return { count: bySource.size, bytes };
}

export function imageBytes(width: number, height: number, mipmapped = true): number {
  return width * height * 4 * (mipmapped ? MIPMAP_OVERHEAD : 1);
}

function texturesIn(root: Object3D): Set<Texture> {
  return new Set([...materialsIn(root)].flatMap(texturesOf));
}
