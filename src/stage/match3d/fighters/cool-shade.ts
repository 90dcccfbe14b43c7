// The side of a fighter that the sun doesn't reach, painted in one clear, cool tone. The soft light of a match would
// leave white fur white all round, and a white creature on snow would be a flat patch. Its sunny side is a warm white, which
// snow never is.
import { type Material, MeshStandardMaterial } from 'three';
import { after, patchMaterial } from '../../kit3d/shading/patch';

/**
 * The first light of a match is its sun. Here it stands nearer to the viewer than it does, so that faces stay bright.
 * Dark skins get less of the tone, or they would melt into dark ground. They get more of the sky's light instead, so
 * that a face still shows from above, and a light edge on the sunny side.
 * Yellow and other bright colours get a warmer tone, for blue would turn them to mud.
 * All colours are purer than they were painted, and blue ones deeper too, since the ground of a cold arena is a pale
 * blue.
 */
const SHADE = /* glsl */ `{
  const vec3 TONE = vec3(0.26, 0.32, 0.64), ON_COLOR = vec3(0.66, 0.56, 0.66), SUNLIT = vec3(1.08, 0.97, 0.82);
  const float LIT = 0.65, DARK = 0.58, TO_VIEWER = 0.52, ON_DARK_SKIN = 0.2;
  const vec3 EDGE = vec3(0.62, 0.7, 0.85);
  const float DEEP = 0.05, MIDDLE = 0.42, LIFT = 0.75;
  const float PURER = 0.3, DEEPER = 0.1, LEAST = 0.01;
  vec3 skin = diffuseColor.rgb;
  float luma = dot(skin, vec3(0.2126, 0.7152, 0.0722));
  float pale = smoothstep(0.25, 0.7, luma);
  vec3 sun = directionalLights[0].direction;
  float shaded = 1.0 - smoothstep(DARK, LIT, dot(normal, normalize(sun + vec3(0.0, 0.0, TO_VIEWER))));
  float purity = 1.0 - min(skin.r, min(skin.g, skin.b)) / max(max(skin.r, max(skin.g, skin.b)), LEAST);
  vec3 cool = mix(TONE, ON_COLOR, smoothstep(0.25, 0.6, purity));
  vec3 tone = mix(mix(vec3(1.0), SUNLIT, pale), cool, shaded * mix(ON_DARK_SKIN, 1.0, pale));

  float colored = 1.0 - smoothstep(0.45, 0.8, luma);
  vec3 pure = max(vec3(0.0), mix(vec3(luma), skin, 1.0 + PURER * colored));
  float blue = clamp(2.0 * (skin.b - skin.r) / max(skin.b, LEAST), 0.0, 1.0);
  tone *= (pure + LEAST) / (skin + LEAST) * (1.0 - DEEPER * blue * colored * smoothstep(0.1, 0.3, luma));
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
 * A blow lights up the whole skin in white, which would bleach it into the snow. Here it glows like an ember for a moment
 * instead: deep red where it is dark, coral where it is light, with an amber rim and a breath of its own hue. No ground
 * has those tones, and shape and face stay. Only a blow glows this much in all three
 * channels.
 */
const BLOW = /* glsl */ `
#ifndef USE_EMISSIVEMAP
{
  const vec3 DEEP = vec3(0.16, 0.004, 0.03), CORAL = vec3(0.95, 0.1, 0.05), LIGHT = vec3(1.0, 0.28, 0.13);
  const vec3 AMBER = vec3(1.0, 0.55, 0.06);
  const float OWN_HUE = 0.22, HEAT = 0.88;
  float blow = min(emissive.r, min(emissive.g, emissive.b));
  float struck = smoothstep(0.12, 0.28, blow), heat = HEAT * struck;
  vec3 lit = reflectedLight.directDiffuse + reflectedLight.indirectDiffuse;
  float luma = dot(lit, vec3(0.2126, 0.7152, 0.0722));
  vec3 ember = mix(mix(DEEP, CORAL, smoothstep(0.0, 0.25, luma)), LIGHT, smoothstep(0.35, 0.9, luma));
  float rim = smoothstep(0.68, 0.76, 1.0 - abs(dot(normal, normalize(vViewPosition))));
  vec3 glowing = mix(max(vec3(0.0), ember + OWN_HUE * (lit - luma)), AMBER, rim);
  reflectedLight.directDiffuse = mix(reflectedLight.directDiffuse, glowing, heat);
  reflectedLight.indirectDiffuse *= 1.0 - heat;
  totalEmissiveRadiance -= struck * blow;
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
