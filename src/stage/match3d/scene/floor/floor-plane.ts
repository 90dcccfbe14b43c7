// What both floors share: the plane, and what its shader knows of the arena.
import { type Material, Mesh, PlaneGeometry, Vector2 } from 'three';
import type { ArenaSite } from '../site';

/** The floor reaches this far under the border, whose edge bulges outward in places. */
const APRON = 140;

export const FLOOR_DECLARATIONS = /* glsl */ `
uniform vec2 uSize;
uniform float uTime;

float toFloorEdge() {
  vec2 inset = min(vWorld.xz, uSize - vWorld.xz);
  return min(inset.x, inset.y);
}`;

export function floorUniforms({ state, uniforms }: ArenaSite) {
  return {
    uSize: { value: new Vector2(state.W, state.H) },
    uTime: uniforms.uTime,
  };
}

export function addFloor(
  { state, group }: ArenaSite,
  material: Material,
  segments: readonly [number, number] = [1, 1],
): void {
  const plane = new PlaneGeometry(state.W + 2 * APRON, state.H + 2 * APRON, ...segments)
    .rotateX(-Math.PI / 2)
    .translate(state.W / 2, 0, state.H / 2);
  const floor = new Mesh(plane, material);
  floor.name = 'floor';
  floor.receiveShadow = true;
  group.add(floor);
}
