// The flat picture of a creature, which stands in for its model, with a dark outline round it.
import { MeshBasicMaterial, type Texture } from 'three';
import { assetUrl } from '../../../../base/platform/assets';
import type { SpeciesId } from '../../../../game/rules/creatures';
import { paintedArtPath, stillUrls } from '../../../kit3d/models/stills';
import { FLIPPED_ART } from '../../../kit3d/models/tuning';
import { loadFirstTexture } from '../../../kit3d/page/textures';
import { after, patchMaterial } from '../../../kit3d/shading/patch';

interface Picture {
  map: Texture;
  facesLeft: boolean;
}

const SMALL = 256;
/** At least a pixel and a half wide, or a small creature's outline would fall apart into dots. */
const INK = /* glsl */ `
#ifdef USE_MAP
float reach = max(0.012, 1.5 * max(fwidth(vMapUv.x), fwidth(vMapUv.y)));
float near = 0.0;
for (int step = 0; step < 12; step++) {
  float turn = 0.5235988 * float(step);
  near = max(near, texture2D(map, vMapUv + reach * vec2(cos(turn), sin(turn))).a);
}
vec3 ink = vec3(0.022, 0.014, 0.011);
diffuseColor.rgb = mix(ink, diffuseColor.rgb, smoothstep(0.3, 0.8, diffuseColor.a));
diffuseColor.a = max(diffuseColor.a, smoothstep(0.2, 0.7, near));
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
  const material = new MeshBasicMaterial({ map, transparent: true, alphaTest: 0.3, toneMapped: false });
  patchMaterial(material, 'ink-ring', (shader) => {
    shader.fragmentShader = after(shader.fragmentShader, 'map_fragment', INK);
  });
  return material;
}
