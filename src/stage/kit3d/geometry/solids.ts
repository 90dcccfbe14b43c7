// Meshes raised from ground outlines, and small operations on any geometry.
import {
  BufferGeometry,
  Euler,
  ExtrudeGeometry,
  Matrix4,
  Path,
  Quaternion,
  Shape,
  ShapeGeometry,
  Vector2,
  Vector3,
} from 'three';
import { mergeGeometries, toCreasedNormals } from 'three/addons/utils/BufferGeometryUtils.js';
import type { Outline } from './polygons';

type Triple = readonly [x: number, y: number, z: number];

const EXTRUSION_CREASE = 40;

/** A bevelled solid from `y0` to `y0 + height`; its sides stand on the outline. */
export function extrudePoly(poly: Outline, height: number, bevel = 7, y0 = 0): BufferGeometry {
  const solid = extrude(new Shape(toVectors(poly)), height, bevel, 2).translate(0, y0, 0);
  return bevel > 0 ? creaseNormals(solid, EXTRUSION_CREASE) : solid;
}

export function extrudeRing(outer: Outline, inner: Outline, height: number, bevel = 3): BufferGeometry {
  const shape = new Shape(toVectors(outer));
  shape.holes.push(new Path(toVectors(inner).reverse()));
  return creaseNormals(extrude(shape, height, bevel, 1), EXTRUSION_CREASE);
}

/** The outline filled, lying face up at `height`. */
export function flatPoly(poly: Outline, height = 0): BufferGeometry {
  const mirrored = poly.map((point) => new Vector2(point.x, -point.y));
  return new ShapeGeometry(new Shape(mirrored)).rotateX(-Math.PI / 2).translate(0, height, 0);
}

/** Faces that meet at less than `degrees` share smooth normals; sharper edges stay hard. */
export function creaseNormals(geometry: BufferGeometry, degrees = 38): BufferGeometry {
  return toCreasedNormals(geometry, (degrees * Math.PI) / 180);
}

export function triangleCount(geometry: BufferGeometry): number {
  return (geometry.index?.count ?? geometry.getAttribute('position')?.count ?? 0) / 3;
}

/** One geometry from pieces with the same attributes; empty without pieces. */
export function mergeAll(pieces: BufferGeometry[]): BufferGeometry {
  return pieces.length > 0 ? mergeGeometries(pieces) : new BufferGeometry();
}

/** Scales, turns (Euler X-Y-Z) and moves the geometry in place. */
export function placeGeometry(
  geometry: BufferGeometry,
  at: Triple,
  turn: Triple = [0, 0, 0],
  size: Triple | number = 1,
): BufferGeometry {
  const scale = typeof size === 'number' ? new Vector3(size, size, size) : new Vector3(...size);
  const rotation = new Quaternion().setFromEuler(new Euler(...turn));
  return geometry.applyMatrix4(new Matrix4().compose(new Vector3(...at), rotation, scale));
}

/** Lets `move` change every vertex in place. */
export function deform(geometry: BufferGeometry, move: (vertex: Vector3) => void): BufferGeometry {
  const position = geometry.getAttribute('position');
  const vertex = new Vector3();
  for (let index = 0; index < position.count; index++) {
    move(vertex.fromBufferAttribute(position, index));
    position.setXYZ(index, vertex.x, vertex.y, vertex.z);
  }
  return geometry;
}

/** A geometry on the same vertex data, which can take attributes of its own without touching the source. */
export function shareGeometry(source: BufferGeometry): BufferGeometry {
  const shared = new BufferGeometry();
  for (const [name, attribute] of Object.entries(source.attributes)) shared.setAttribute(name, attribute);
  shared.setIndex(source.index);
  shared.boundingBox = source.boundingBox;
  shared.boundingSphere = source.boundingSphere;
  return shared;
}

function toVectors(poly: Outline): Vector2[] {
  return poly.map((point) => new Vector2(point.x, point.y));
}

function extrude(shape: Shape, height: number, bevel: number, bevelSegments: number): BufferGeometry {
  const solid = new ExtrudeGeometry(shape, {
    depth: Math.max(1, height - 2 * bevel),
    bevelEnabled: bevel > 0,
    bevelThickness: bevel,
    bevelSize: bevel,
    bevelOffset: -bevel,
    bevelSegments,
    curveSegments: 1,
  });
  return solid.rotateX(Math.PI / 2).translate(0, height - bevel, 0);
}
