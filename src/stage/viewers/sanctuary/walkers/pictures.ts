// The flat picture of a creature, which stands in for its model, with a dark outline round it.
import { MeshBasicMaterial, type Texture } from 'three';
import { assetUrl } from '../../../../base/platform/assets';
import type { SpeciesId } from '../../../../game/rules/creatures';
import { paintedArtPath, stillUrls } from '../../../kit3d/models/stills';
import { FLIPPED_ART } from '../../../kit3d/models/tuning';
import { loadFirstTexture } from '../../../kit3d/page/textures';
import { after, patchMaterial } from '../../../kit3d/shading/patch';

export interface Picture {
  map: Texture;
  facesLeft: boolean;
}

const SMALL = 256;
const INK = /* glsl */ `
#ifdef USE_MAP
if (diffuseColor.a < 0.5) {
  float near = 0.0;
  for (int step = 0; step < 8; step++) {
    float turn = 0.7853982 * float(step);
    near = max(near, texture2D(map, vMapUv + 0.012 * vec2(cos(turn), sin(turn))).a);
  }
  if (near > 0.5) diffuseColor = vec4(0.012, 0.008, 0.006, 1.0);
}
#endif`;

const pictures = new Map<string, Promise<Picture | undefined>>();

/** Nothing when no picture of the creature can be loaded. */
export function creaturePicture(species: SpeciesId, stage: number): Promise<Picture | undefined> {
  const key = `${species}-${stage}`;
  const loading = pictures.get(key) ?? loadPicture(species, stage);
  pictures.set(key, loading);
  return loading;
}

function loadPicture(species: SpeciesId, stage: number): Promise<Picture | undefined> {
  const painted = assetUrl(paintedArtPath(species, stage));
  const urls = [...stillUrls(species, stage, SMALL).map(assetUrl), painted];
  return new Promise((resolve) => {
    loadFirstTexture(
      urls,
      (map, url) => resolve({ map, facesLeft: url === painted && FLIPPED_ART.has(species) }),
      () => resolve(undefined),
    );
  });
}

export function outlinedMaterial(map: Texture): MeshBasicMaterial {
  const material = new MeshBasicMaterial({ map, transparent: true, alphaTest: 0.05, toneMapped: false });
  patchMaterial(material, 'ink-ring', (shader) => {
    shader.fragmentShader = after(shader.fragmentShader, 'map_fragment', INK);
  });
  return material;
}
