// Lets single instances of a prop duck out of a fighter's way. They stay whole and opaque, so nothing is sorted.
import { after, type Shader } from '../shading/patch';

/** What is left of a prop that ducks as far as it can. It stays nearly as wide, so a bush still shows its cover. */
const DUCKED = 'vec3(0.9, 0.1, 0.9)';

/** The geometry stands on y = 0 and needs the instanced attribute `aFade`: 1 is upright, 0 lies flat. */
export function addDucking(shader: Shader): void {
  const duck = `transformed *= mix(${DUCKED}, vec3(1.0), aFade * aFade);`;
  shader.vertexShader = `attribute float aFade;\n${after(shader.vertexShader, 'begin_vertex', duck)}`;
}
