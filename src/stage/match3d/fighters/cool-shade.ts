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
  const vec3 TONE = vec3(0.3, 0.45, 0.8), ON_COLOR = vec3(0.66, 0.56, 0.66), SUNLIT = vec3(1.08, 0.97, 0.82);
  const float LIT = 0.61, DARK = 0.51, TO_VIEWER = 0.52, ON_DARK_SKIN = 0.2;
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
 * A blow lights up the whole skin in white, which would leave a flat, grey shape. Here it glows in its own colours instead,
 * as if lit from within, with white heat along its edges: who was hit keeps hue and face. Only a blow glows in all three
 * channels.
 */
const BLOW = /* glsl */ `
#ifndef USE_EMISSIVEMAP
{
  const vec3 WHITE_HOT = vec3(1.0, 0.97, 0.9);
  const float BRIGHTER = 0.9, PALE_BRIGHTER = 0.25, GLOW = 0.3, HOT_EDGE = 0.9;
  vec3 skin = diffuseColor.rgb;
  float blow = min(emissive.r, min(emissive.g, emissive.b));
  float heat = min(1.0, 2.0 * blow);
  float pale = smoothstep(0.2, 0.6, dot(skin, vec3(0.2126, 0.7152, 0.0722)));
  float gain = 1.0 + heat * mix(BRIGHTER, PALE_BRIGHTER, pale);
  reflectedLight.directDiffuse *= gain;
  reflectedLight.indirectDiffuse *= gain;
  float edge = smoothstep(0.35, 0.75, 1.0 - abs(dot(normal, normalize(vViewPosition))));
  totalEmissiveRadiance += heat * (GLOW * skin + HOT_EDGE * edge * WHITE_HOT) - blow;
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
