// Whatever of a creature would reach into something else keeps its place on the screen and only comes nearer to the eye:
// a fallen one's tail, wings and horns below the floor, and a leaning one's back in the wall behind it.
import type { Material } from 'three';
import { after, patchMaterial } from '../../kit3d/shading/patch';
import { LEAN } from './lean';

/** Heights: from the first downward the skin is squeezed together, and ends above the second, where the ink line lies. */
const SHALLOWS = /* glsl */ `
const float FROM = 6.0, DOWN_TO = 3.2, HALFWAY = 20.0;`;

/** Along the line of sight, the depth of an upright creature. */
export const UPRIGHT_DEPTH = /* glsl */ `
vec3 asDeepAsUpright(vec3 world) {
  vec3 sight = world - cameraPosition;
  return world - sight * ${LEAN} * max(0.0, world.y) / length(sight.xz);
}`;

const LIFT = /* glsl */ `{
  vec3 world = (modelMatrix * vec4(transformed, 1.0)).xyz;
  if (world.y < FROM) {
    float height = DOWN_TO + (FROM - DOWN_TO) / (1.0 + (FROM - world.y) / HALFWAY);
    world = cameraPosition + (world - cameraPosition) * (cameraPosition.y - height) / (cameraPosition.y - world.y);
  }
  mvPosition = viewMatrix * vec4(asDeepAsUpright(world), 1.0);
  gl_Position = projectionMatrix * mvPosition;
}`;

const kept = new WeakSet<Material>();

export function keepInSight(material: Material): void {
  if (kept.has(material)) return;
  kept.add(material);
  patchMaterial(material, 'in sight', (shader) => {
    const declared = after(shader.vertexShader, 'common', SHALLOWS + UPRIGHT_DEPTH);
    shader.vertexShader = after(declared, 'project_vertex', LIFT);
  });
}
