// The tone curve for painted arenas. The filmic curve would bleach their colours and turn oranges yellow.
import { ACESFilmicToneMapping, CustomToneMapping, ShaderChunk, type ToneMapping } from 'three';

const PLACEHOLDER = 'vec3 CustomToneMapping( vec3 color ) { return color; }';

/** Each channel stays as painted up to .6, and approaches 1 from there. */
const SOFT_SHOULDER = /* glsl */ `
vec3 CustomToneMapping(vec3 color) {
  color *= toneMappingExposure;
  return mix(color, 0.6 + 0.4 * (1.0 - exp(-(color - 0.6) / 0.4)), step(0.6, color));
}`;

/** Makes the curve known to all shaders, as `CustomToneMapping`. */
export function installSoftShoulder(): void {
  ShaderChunk.tonemapping_pars_fragment = ShaderChunk.tonemapping_pars_fragment.replace(
    PLACEHOLDER,
    SOFT_SHOULDER,
  );
}

/** Without the post pipeline the two curves cannot be mixed, so the grade's stronger one is used alone. */
export function toneMappingFor(shoulderShare = 0): ToneMapping {
  return shoulderShare > 0.5 ? CustomToneMapping : ACESFilmicToneMapping;
}
