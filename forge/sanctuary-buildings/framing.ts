// How large a facility is photographed, measured on its model as the sanctuary's camera sees it.
import type { BufferGeometry } from 'three';
import { buildFacility } from '../../src/stage/viewers/sanctuary/buildings';
import { CAMERA_TILT } from '../../src/stage/viewers/sanctuary/shared';

/** In model units, on the picture's plane. The ground's middle lies at height 0. */
export interface Outline {
  /** Half the width of what stands there, without the greenery around it. */
  half: number;
  /** How far its front edge lies below the ground's middle. */
  front: number;
  /** The top's height, if the building is stretched by a factor. */
  top(stretch: number): number;
}

const [UP, DEPTH] = [Math.sin(CAMERA_TILT), Math.cos(CAMERA_TILT)];
const SEED = 7;

export function outlineOf(type: string, level: number): Outline {
  const { geo, ink } = buildFacility(type, level, SEED, 1);
  const structure = [...placesOf(ink)];
  const all = [...placesOf(geo)];
  return {
    half: structure.reduce((most, [x]) => Math.max(most, Math.abs(x)), 0),
    front: structure.reduce((most, [, , z]) => Math.max(most, z), 0) * DEPTH,
    top: (stretch) => all.reduce((most, [, y, z]) => Math.max(most, y * stretch * UP - z * DEPTH), 0),
  };
}

function* placesOf(geometry: BufferGeometry): Generator<[x: number, y: number, z: number]> {
  const position = geometry.getAttribute('position');
  for (let vertex = 0; vertex < position.count; vertex++)
    yield [position.getX(vertex), position.getY(vertex), position.getZ(vertex)];
}
