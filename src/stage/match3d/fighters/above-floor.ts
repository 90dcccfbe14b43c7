// A fallen creature's tail, wings and horns can reach below the floor. They keep their place on the screen and only
// come nearer to the eye, so that the floor hides nothing of it.
import type { Material } from 'three';
import { after, patchMaterial } from '../../kit3d/shading/patch';

/** Heights: from the first downward the skin is squeezed together, and ends above the second, where the ink line lies. */
const SHALLOWS = /* glsl */ `
const float FROM = 6.0, DOWN_TO = 3.2, HALFWAY = 20.0;`;

const LIFT = /* glsl */ `{
  vec3 world = (modelMatrix * vec4(transformed, 1.0)).xyz;
  if (world.y < FROM) {
    float height = DOWN_TO + (FROM - DOWN_TO) / (1.0 + (FROM - world.y) / HALFWAY);
    vec3 sight = (world - cameraPosition) * (cameraPosition.y - height) / (cameraPosition.y - world.y);
    mvPosition = viewMatrix * vec4(cameraPosition + sight, 1.0);
    gl_Position = projectionMatrix * mvPosition;
  }
}`;

const lifted = new WeakSet<Material>();

export function keepAboveFloor(material: Material): void {
  if (lifted.has(material)) return;
  lifted.add(material);
  patchMaterial(material, 'above floor', (shader) => {
    const declared = after(shader.vertexShader, 'common', SHALLOWS);
    shader.vertexShader = after(declared, 'project_vertex', LIFT);
  });
}
