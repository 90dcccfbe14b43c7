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

/**
 * A blow lights up the whole skin in white, which on snow would leave nothing of a creature. Here a dark skin shines in
 * its own colour instead, and a pale one blushes, so that shade and lines stay. Only a blow glows in all three channels.
 */
const BLOW = /* glsl */ `
#ifndef USE_EMISSIVEMAP
{
  const vec3 BLUSH = vec3(1.0, 0.62, 0.54), WARMTH = vec3(0.42, 0.14, 0.08);
  const float SHINE = 1.7;
  vec3 skin = diffuseColor.rgb;
  float blow = min(emissive.r, min(emissive.g, emissive.b));
  float pale = smoothstep(0.2, 0.6, dot(skin, vec3(0.2126, 0.7152, 0.0722)));
  vec3 takes = mix(vec3(1.0), BLUSH, pale * min(1.0, 2.0 * blow));
  reflectedLight.directDiffuse *= takes;
  reflectedLight.indirectDiffuse *= takes;
  totalEmissiveRadiance += blow * ((1.0 - pale) * SHINE * skin + WARMTH - 1.0);
}
#endif`;

const shaded = new WeakSet<Material>();

export function coolShade(material: Material): void {
  if (shaded.has(material) || !(material instanceof MeshStandardMaterial)) return;
  shaded.add(material);
  patchMaterial(material, 'cool shade', (shader) => {
    shader.fragmentShader = after(shader.fragmentShader, 'aomap_fragment', SHADE + BLOW);
  });
}
