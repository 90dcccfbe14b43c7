// The side of a fighter that the sun doesn't reach, painted in one clear, cool tone. The soft light of a match would
// leave white fur white all round, and a white creature on snow would be a flat patch. Its sunny side is a warm white, which
// snow never is.
import { type Material, MeshStandardMaterial } from 'three';
import { after, patchMaterial } from '../../kit3d/shading/patch';

/**
 * The first light of a match is its sun. Here it stands nearer to the viewer than it does, so that faces stay bright.
 * Dark skins get less of the tone, or they would melt into dark ground. They get more of the sky's light instead, so
 * that a face still shows from above, and a light edge on the sunny side.
 */
const SHADE = /* glsl */ `{
  const vec3 TONE = vec3(0.27, 0.41, 0.86), SUNLIT = vec3(1.02, 0.93, 0.75);
  const float LIT = 0.61, DARK = 0.49, TO_VIEWER = 0.52, ON_DARK_SKIN = 0.2;
  const vec3 EDGE = vec3(0.62, 0.7, 0.85);
  const float DEEP = 0.05, MIDDLE = 0.3, LIFT = 0.45;
  vec3 skin = diffuseColor.rgb;
  float luma = dot(skin, vec3(0.2126, 0.7152, 0.0722));
  float pale = smoothstep(0.25, 0.7, luma);
  vec3 sun = directionalLights[0].direction;
  float shaded = 1.0 - smoothstep(DARK, LIT, dot(normal, normalize(sun + vec3(0.0, 0.0, TO_VIEWER))));
  vec3 tone = mix(mix(vec3(1.0), SUNLIT, pale), TONE, shaded * mix(ON_DARK_SKIN, 1.0, pale));
  reflectedLight.directDiffuse *= tone;
  reflectedLight.indirectDiffuse *= tone;

  float deep = 1.0 - smoothstep(DEEP, MIDDLE, luma);
  reflectedLight.directDiffuse *= 1.0 + LIFT * deep;
  reflectedLight.indirectDiffuse *= 1.0 + LIFT * deep;
  float grazing = 1.0 - abs(dot(normal, normalize(vViewPosition)));
  float sunny = smoothstep(0.3, 0.5, dot(normal, sun));
  reflectedLight.directDiffuse += deep * sunny * smoothstep(0.5, 0.62, grazing) * (EDGE * 0.3 + skin);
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
