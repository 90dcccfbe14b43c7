// What both floors share: the plane, the storm's tint outside the ring, and the ring's glowing line.
import { Color, type Material, Mesh, PlaneGeometry, Vector2 } from 'three';
import type { ArenaSite } from '../site';

/**
 * Needs vWorld from the shader that it is put into. uRing holds the centre in xy and the radius in
 * z; a radius above 9e8 counts as no ring, and the distance of -1000 then puts out tint, haze and
 * line alike. The line fades on both sides, to about 0.37 of its strength 7 units away.
 */
export const STORM_DECLARATIONS = /* glsl */ `
uniform vec3 uGas, uRing;
uniform vec2 uSize;
uniform float uTime;

float toFloorEdge() {
  vec2 inset = min(vWorld.xz, uSize - vWorld.xz);
  return min(inset.x, inset.y);
}
float beyondRing() {
  return uRing.z > 9e8 ? -1e3 : distance(vWorld.xz, uRing.xy) - uRing.z;
}
vec3 stormTinted(vec3 ground) {
  return mix(ground, ground * uGas * 1.16, 0.9 * smoothstep(0.0, 50.0, beyondRing()));
}
vec3 stormLight() {
  float beyond = beyondRing();
  float line = exp(-beyond * beyond / 49.0) * (1.6 + 0.6 * sin(4.0 * uTime));
  float haze = 0.38 * smoothstep(0.0, 50.0, beyond) * (0.7 + 0.3 * sin(2.2 * uTime));
  return uGas * (line + haze);
}`;

/**
 * The ring and the time are handed over as the site's own uniform objects, so a new value set
 * there reaches this material too.
 */
export function stormUniforms({ look, state, uniforms }: ArenaSite) {
  return {
    uGas: { value: new Color(look.gasTint) },
    uSize: { value: new Vector2(state.W, state.H) },
    uRing: uniforms.uRing,
    uTime: uniforms.uTime,
  };
}

export function addFloor(
  { state, group }: ArenaSite,
  material: Material,
  segments: readonly [number, number] = [1, 1],
): void {
  // Turned flat first and moved afterwards, so that the floor runs from 0 to W and 0 to H, as
  // toFloorEdge expects.
  const plane = new PlaneGeometry(state.W, state.H, ...segments)
    .rotateX(-Math.PI / 2)
    .translate(state.W / 2, 0, state.H / 2);
  const floor = new Mesh(plane, material);
  floor.name = 'floor';
  floor.receiveShadow = true;
  group.add(floor);
}
