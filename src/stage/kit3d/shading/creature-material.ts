// What turns a plain standard material into a creature's skin: painted light, rim light, stage glow and gloss mask.
import { Color, type IUniform, type MeshStandardMaterial, ShaderChunk, Vector3, Vector4 } from 'three';
import { finiteOr } from '../../../game/core/numbers';
import { isRecord, setFields } from '../../../game/core/records';
import { paintShadeOn } from '../switches';
import { after, patchMaterial, type Shader } from './patch';

/** Colour in xyz, strength in w. */
export type GlowUniform = IUniform<Vector4>;

const PAINT_UNIFORMS = {
  /** Amount of ramp, of warm and cool, of ink; softness of the ramp. */
  uPaint: { value: new Vector4(1, 1, 0.35, 0.16) },
  uPaintWarm: { value: new Vector3(1.22, 1.04, 0.8) },
  uPaintCool: { value: new Vector3(0.68, 0.82, 1.35) },
  uPaintBounce: { value: new Color(0xffa860) },
};

/**
 * 0 where the surface faces the viewer, 1 where it is seen edge-on.
 */
const GRAZING = '(1.0 - saturate(dot(normal, normalize(vViewPosition))))';
/** A dark rim takes away the skin's own colour, so that thin fins and dark fur deepen and do not turn black. */
const RIM_GLSL = `totalEmissiveRadiance += uRim.rgb * uRim.a * pow(${GRAZING}, 2.2) * (uRim.a < 0.0 ? 1.5 * diffuseColor.rgb : vec3(1.0));`;
/**
 * The 0.07 lets even faces turned to the viewer glow a little; at the outline the factor reaches
 * 0.67.
 */
export const STAGE_GLOW_GLSL = `totalEmissiveRadiance += uStg.rgb * uStg.a * (0.6 * pow(${GRAZING}, 1.5) + 0.07);`;

/**
 * Must match the library's shader text to the letter. `replace` changes nothing when it finds no
 * match, and the light would stay unramped without an error.
 */
const PLAIN_IRRADIANCE = 'vec3 irradiance = dotNL * directLight.color;';

/**
 * Two soft steps make three tones. With a softness of 0.16 they run from 0.04 to 0.20 and from
 * 0.42 to 0.58, so an `x` of 0.3 becomes 0.5. `uPaint.x` blends between the plain value and this
 * one.
 */
const PAINT_HEAD = /* glsl */ `
uniform vec4 uPaint;
uniform vec3 uPaintWarm, uPaintCool, uPaintBounce;
float paintRamp(float x) {
  float tones = 0.5 * smoothstep(0.04, 0.04 + uPaint.w, x) + 0.5 * smoothstep(0.42, 0.42 + uPaint.w, x);
  return mix(x, tones, uPaint.x);
}`;

/**
 * Works on the finished light sums, in braces so that its names cannot clash with the shader's
 * own. `viewMatrix[1]` is the world's up direction as the camera sees it, so the bounce falls on
 * undersides only. Ink darkens toward the outline, down to 0.65 at a `uPaint.z` of 0.35. The lower
 * bound of `skin` keeps the divisions for `snowlit` finite. The last line may add a negative
 * amount: only the sum of direct and indirect light has to come out right.
 */
const PAINT_LIGHT = /* glsl */ `{
  float facingUp = dot(nonPerturbedNormal, viewMatrix[1].xyz);
  float ink = 1.0 - uPaint.z * smoothstep(0.5, 0.78, 1.0 - saturate(dot(nonPerturbedNormal, geometryViewDir)));
  vec3 bounce = diffuseColor.rgb * uPaintBounce * (1.0 - smoothstep(-0.75, 0.15, facingUp)) * 0.45 * uPaint.y;
  vec3 direct = reflectedLight.directDiffuse * mix(vec3(1.0), uPaintWarm, uPaint.y) * ink;
  float luma = dot(direct, vec3(0.2126, 0.7152, 0.0722));
  reflectedLight.directDiffuse = max(mix(vec3(luma), direct, 1.0 + 0.3 * uPaint.y), 0.0);
  reflectedLight.indirectDiffuse = (reflectedLight.indirectDiffuse * mix(vec3(1.0), uPaintCool, uPaint.y) + bounce) * ink;
  // The sun stands behind the fighters, so the side that the player sees gets some light of its own.
  reflectedLight.indirectDiffuse += diffuseColor.rgb * 0.16 * ink;
  reflectedLight.directSpecular *= ink * 0.6;
  // On white and grey fur the warm and the cool light would add up to pink, so there both count as one pale light.
  vec3 skin = max(diffuseColor.rgb, 1e-3);
  float white = smoothstep(0.5, 0.8, min(skin.r, min(skin.g, skin.b)) / max3(skin));
  vec3 whole = reflectedLight.directDiffuse + reflectedLight.indirectDiffuse;
  vec3 snowlit = skin * vec3(0.97, 1.0, 1.05) * 0.5 * (whole.r / skin.r + whole.b / skin.b);
  reflectedLight.indirectDiffuse += 0.85 * white * (snowlit - whole);
}`;

/**
 * Hue is in degrees: orange (1, 0.5, 0) has a `lead.x` of 0.5 and so a hue of 30. A range whose
 * start is above its end wraps round red, so 340 to 20 takes in both 350 and 10. Greys have no
 * saturation and stay unmasked. Outside the mask the roughness is `uSurfA.x` and the metalness 0.
 */
const GLOSS_MASK = /* glsl */ `{
  vec3 c = diffuseColor.rgb;
  float value = max3(c);
  float spread = value - min(c.r, min(c.g, c.b));
  float saturation = value < 1e-4 ? 0.0 : spread / value;
  vec3 lead = (c.gbr - c.brg) / max(spread, 1e-6);
  float hue = 60.0 * (value == c.r ? mod(lead.x, 6.0) : value == c.g ? lead.y + 2.0 : lead.z + 4.0);
  bool inRange = uSurfB.x <= uSurfB.y ? hue >= uSurfB.x && hue <= uSurfB.y : hue >= uSurfB.x || hue <= uSurfB.y;
  float mask = float(inRange) * smoothstep(uSurfB.z, uSurfB.z + 0.15, saturation) * smoothstep(uSurfB.w, uSurfB.w + 0.1, value);
  roughnessFactor = mix(uSurfA.x, uSurfA.y, mask);
  metalnessFactor *= mask;
}`;

/** `surface` comes with the model's material and makes only some of its colours shiny. */
export function creatureMaterialPatch(
  material: MeshStandardMaterial,
  rim: GlowUniform,
  stage: GlowUniform,
  surface?: unknown,
): void {
  if (paintShadeOn()) patchMaterial(material, 'paint', paintLight);
  patchMaterial(material, 'creature', (shader) => {
    setFields(shader.uniforms, { uRim: rim, uStg: stage });
    const declared = after(shader.fragmentShader, 'common', 'uniform vec4 uRim, uStg;');
    // Added after the emissive map has been multiplied in, so that the map does not dim the rim or
    // the stage glow.
    const glowing = after(declared, 'emissivemap_fragment', `${RIM_GLSL}\n${STAGE_GLOW_GLSL}`);
    // A dark rim is negative light; below zero it would turn bright again in the tone curve.
    shader.fragmentShader = after(
      glowing,
      'opaque_fragment',
      'gl_FragColor.rgb = max(gl_FragColor.rgb, 0.0);',
    );
  });
  // Anything but a record leaves the material's roughness and metalness as they are.
  if (isRecord(surface)) patchMaterial(material, 'gloss', (shader) => glossMask(shader, surface));
}

/**
 * The includes are still unexpanded here, so the chunk is written out by hand with its one line
 * changed. Changing it in `ShaderChunk` would reach other materials too.
 */
function paintLight(shader: Shader): void {
  setFields(shader.uniforms, PAINT_UNIFORMS);
  const ramped = ShaderChunk.lights_physical_pars_fragment.replace(
    PLAIN_IRRADIANCE,
    'vec3 irradiance = paintRamp(dotNL) * directLight.color;',
  );
  // The head goes first, since the chunk's functions call `paintRamp`.
  const lit = shader.fragmentShader.replace(
    '#include <lights_physical_pars_fragment>',
    `${PAINT_HEAD}\n${ramped}`,
  );
  shader.fragmentShader = after(lit, 'lights_fragment_end', PAINT_LIGHT);
}

function glossMask(shader: Shader, surface: Record<string, unknown>): void {
  // Without a list both ends are undefined, and the fallbacks below span the whole circle, 0 to
  // 360.
  const [from, to]: unknown[] = Array.isArray(surface.hue) ? surface.hue : [];
  shader.uniforms.uSurfA = { value: new Vector4(finiteOr(surface.fur, 1), finiteOr(surface.gloss, 1), 0, 0) };
  // Hue from and to, then the saturation and the value at which the mask begins to rise.
  shader.uniforms.uSurfB = {
    value: new Vector4(
      finiteOr(from, 0),
      finiteOr(to, 360),
      finiteOr(surface.sat, 0),
      finiteOr(surface.val, 0),
    ),
  };
  const declared = after(shader.fragmentShader, 'common', 'uniform vec4 uSurfA, uSurfB;');
  // Both factors exist only from this point on. The roughness is overwritten, whatever a roughness
  // map gave.
  shader.fragmentShader = after(declared, 'metalnessmap_fragment', GLOSS_MASK);
}
