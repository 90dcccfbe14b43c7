// The side of a fighter that the sun doesn't reach, painted in one clear, cool tone. The soft light of a match would
// leave white fur white all round, and a white creature on snow would be a flat patch.
import { type Material, MeshStandardMaterial } from 'three';
import { after, patchMaterial } from '../../kit3d/shading/patch';

/**
 * The first light of a match is its sun. Here it stands nearer to the viewer than it does, so that faces stay bright.
 * Dark skins get less of the tone, or they would melt into dark ground.
 */
const SHADE = /* glsl */ `{
  const vec3 TONE = vec3(0.27, 0.42, 0.86);
  const float LIT = 0.6, DARK = 0.4, TO_VIEWER = 0.6, ON_DARK_SKIN = 0.25;
  vec3 skin = diffuseColor.rgb;
  float pale = smoothstep(0.25, 0.7, dot(skin, vec3(0.2126, 0.7152, 0.0722)));
  vec3 light = normalize(directionalLights[0].direction + vec3(0.0, 0.0, TO_VIEWER));
  float shaded = 1.0 - smoothstep(DARK, LIT, dot(normal, light));
  vec3 tone = mix(vec3(1.0), TONE, shaded * mix(ON_DARK_SKIN, 1.0, pale));
  reflectedLight.directDiffuse *= tone;
  reflectedLight.indirectDiffuse *= tone;
}`;

const shaded = new WeakSet<Material>();

export function coolShade(material: Material): void {
  if (shaded.has(material) || !(material instanceof MeshStandardMaterial)) return;
  shaded.add(material);
  patchMaterial(material, 'cool shade', (shader) => {
    shader.fragmentShader = after(shader.fragmentShader, 'aomap_fragment', SHADE);
  });
}
