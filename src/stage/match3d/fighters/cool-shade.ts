// The side of a fighter that the sun doesn't reach, painted in one clear, cool tone. The soft light of a match would
// leave white fur white all round, and a white creature on snow would be a flat patch. Its sunny side is a warm white, which
// snow never is.
import { type Material, MeshStandardMaterial } from 'three';
import { after, patchMaterial } from '../../kit3d/shading/patch';

/**
 * The first light of a match is its sun. Here it stands much nearer to the viewer than it does, so that faces stay bright.
 * Dark skins get less of the tone, or they would melt into dark ground. They get more of the sky's light instead, so
 * that a face still shows from above, and a light edge on the sunny side.
 * Yellow, cream and other bright or warm colours get a warmer tone, for blue would turn them to mud, and creams and yellows shade to orange. Creams get more of it,
 * by their own small shapes: a head and a body of one pale colour would run into one.
 * All colours are purer than they were painted, and blue ones deeper too, since the ground of a cold arena is a pale
 * blue.
 */
const SHADE = /* glsl */ `{
  const vec3 TONE = vec3(0.34, 0.41, 0.73), ON_COLOR = vec3(0.66, 0.56, 0.66), ON_YELLOW = vec3(1.0, 0.78, 0.6), SUNLIT = vec3(1.08, 0.97, 0.82);
  const float ROUND = 0.8, LIT = 0.26, DARK = 0.05, TO_VIEWER = 1.2, ON_DARK_SKIN = 0.2;
  const vec3 YELLOW_SKY = vec3(1.75, 1.2, 0.8);
  const vec3 EDGE = vec3(0.62, 0.7, 0.85);
  const float DEEP = 0.05, MIDDLE = 0.42, LIFT = 0.75;
  const float ON_CREAM = 0.25, FURTHER = 0.4;
  const float PURER = 0.3, DEEPER = 0.1, LEAST = 0.01;
  vec3 skin = diffuseColor.rgb;
  float luma = dot(skin, vec3(0.2126, 0.7152, 0.0722));
  float pale = smoothstep(0.25, 0.7, luma);
  vec3 sun = directionalLights[0].direction;
  float purity = 1.0 - min(skin.r, min(skin.g, skin.b)) / max(max(skin.r, max(skin.g, skin.b)), LEAST);
  float cream = pale * smoothstep(0.2, 0.45, purity);
  vec3 form = normalize(mix(nonPerturbedNormal, normalize(vFromMiddle), mix(ROUND, ON_CREAM, cream)));
  float toSun = dot(form, normalize(sun + vec3(0.0, 0.0, TO_VIEWER))) - FURTHER * cream;
  float shaded = 1.0 - smoothstep(DARK, LIT, toSun);
  float warm = smoothstep(0.03, 0.12, skin.r - skin.b);
  vec3 cool = mix(TONE, ON_COLOR, max(warm, smoothstep(0.25, 0.6, purity)));
  cool = mix(cool, ON_YELLOW, cream * warm);
  vec3 tone = mix(mix(vec3(1.0), SUNLIT, pale), cool, shaded * mix(ON_DARK_SKIN, 1.0, pale));

  float colored = max(1.0 - smoothstep(0.45, 0.8, luma), cream);
  vec3 pure = max(vec3(0.0), mix(vec3(luma), skin, 1.0 + PURER * colored));
  float blue = clamp(2.0 * (skin.b - skin.r) / max(skin.b, LEAST), 0.0, 1.0);
  tone *= (pure + LEAST) / (skin + LEAST) * (1.0 - DEEPER * blue * colored * smoothstep(0.1, 0.3, luma));
  reflectedLight.directDiffuse *= tone;
  reflectedLight.indirectDiffuse *= tone * mix(vec3(1.0), YELLOW_SKY, cream * warm);

  float deep = 1.0 - smoothstep(DEEP, MIDDLE, luma);
  reflectedLight.directDiffuse *= 1.0 + LIFT * deep;
  reflectedLight.indirectDiffuse *= 1.0 + LIFT * deep;
  float grazing = 1.0 - abs(dot(normal, normalize(vViewPosition)));
  float sunny = smoothstep(0.3, 0.5, dot(normal, sun));
  reflectedLight.directDiffuse += deep * sunny * smoothstep(0.5, 0.62, grazing) * (EDGE * 0.3 + skin);
}`;

/**
 * A blow would light up the whole skin in white, and bleach it into the snow. Here it shines for a moment in its own colours;
 * the line round it says the rest. Only a blow glows this much in all three channels.
 */
const BLOW = /* glsl */ `
#ifndef USE_EMISSIVEMAP
{
  const float BRIGHTER = 0.35, PALE_BRIGHTER = 0.06;
  float blow = min(emissive.r, min(emissive.g, emissive.b));
  float struck = smoothstep(0.12, 0.28, blow);
  float pale = smoothstep(0.2, 0.6, dot(diffuseColor.rgb, vec3(0.2126, 0.7152, 0.0722)));
  float gain = 1.0 + struck * mix(BRIGHTER, PALE_BRIGHTER, pale);
  reflectedLight.directDiffuse *= gain;
  reflectedLight.indirectDiffuse *= gain;
  totalEmissiveRadiance -= struck * blow;
}
#endif`;

/**
 * From the middle of the body, as the camera sees it. Light and shade mostly follow this one large round shape: by the skin's
 * own faces they would cut every leg and cheek in two, and a white creature would be spotted like a cow.
 */
const FROM_MIDDLE = /* glsl */ `{
  const float MIDDLE = 34.0; // Above the ground, in arena units.
  vec3 world = (modelMatrix * vec4(transformed, 1.0)).xyz;
  vFromMiddle = mat3(viewMatrix) * (world - vec3(modelMatrix[3].x, MIDDLE, modelMatrix[3].z));
}`;

const shaded = new WeakSet<Material>();

export function coolShade(material: Material): void {
  if (shaded.has(material) || !(material instanceof MeshStandardMaterial)) return;
  shaded.add(material);
  patchMaterial(material, 'cool shade', (shader) => {
    shader.vertexShader = after(
      after(shader.vertexShader, 'common', 'varying vec3 vFromMiddle;'),
      'project_vertex',
      FROM_MIDDLE,
    );
    shader.fragmentShader = after(shader.fragmentShader, 'common', 'varying vec3 vFromMiddle;');
    shader.fragmentShader = after(shader.fragmentShader, 'aomap_fragment', SHADE + BLOW);
  });
}
