// Lets single instances of a prop dissolve, without the sorting that real transparency would need.
import { after, type Shader } from '../shading/patch';

/** The geometry needs the instanced attribute `aFade`: 1 is whole, 0 is gone. */
export function addDitherFade(shader: Shader): void {
  shader.vertexShader = `attribute float aFade;\nvarying float vFade;\n${after(shader.vertexShader, 'begin_vertex', 'vFade = aFade;')}`;
  const dissolve =
    'if (vFade < fract(sin(dot(gl_FragCoord.xy, vec2(12.9898, 78.233))) * 43758.5453)) discard;';
  shader.fragmentShader = `varying float vFade;\n${after(shader.fragmentShader, 'clipping_planes_fragment', dissolve)}`;
}
