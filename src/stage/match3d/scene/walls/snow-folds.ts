// The snow on a wall lies in a few layers, as it does on the ground: each throws a thin shade away from the sun.
import { glslFloat } from '../../../kit3d/shading/world-patch';

/** `along` and `across` the wind: how much of the noise a unit takes. */
const FOLDS = { layers: 3, along: 0.009, across: 0.02, shade: 7, left: 'vec3(0.8, 0.85, 0.98)' } as const;
/** Only what is white and flat. */
const SNOW = { white: 0.4, flat: 0.9 } as const;

/** For a material that knows `flatNoise`. */
export const SNOW_FOLDS = {
  key: '|folds',
  head: /* glsl */ `
float snowLayer(vec2 at) {
  vec2 windward = mat2(0.93, 0.37, -0.37, 0.93) * at;
  float height = ${glslFloat(FOLDS.layers)} * flatNoise(vec2(${glslFloat(FOLDS.along)}, ${glslFloat(FOLDS.across)}) * windward);
  return floor(height) + smoothstep(0.0, 0.06, fract(height));
}`,
  after: {
    color_fragment: /* glsl */ `
if (min(diffuseColor.r, diffuseColor.g) > ${glslFloat(SNOW.white)} && vWorldNormal.y > ${glslFloat(SNOW.flat)}) {
  float above = snowLayer(vWorld.xz - ${glslFloat(FOLDS.shade)} * vec2(0.55, 0.83)) - snowLayer(vWorld.xz);
  diffuseColor.rgb *= mix(vec3(1.0), ${FOLDS.left}, clamp(above, 0.0, 1.0));
}`,
  },
};
