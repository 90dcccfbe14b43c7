// The shape that a contour is drawn with, and that casts a shadow: the outline of a mesh in far fewer triangles. Its normals
// say in which direction each corner sticks out. The mesh's own would not do: they part at hard edges, and on a thin blade
// they point along the line of sight.
import { BufferAttribute, type BufferGeometry, InterleavedBufferAttribute } from 'three';
import { firstEquals } from '../geometry/equal-corners';
import { cornersOf, partOf, simplified } from './simplify';

const KEPT_ATTRIBUTES = ['position', 'skinIndex', 'skinWeight'];
/** How far the outline may move, as a share of the mesh's size: less than a pixel of a fight. */
const LEEWAY = 0.008;

/** By the mesh that a hull is made for, which all matches share. */
const hulls = new WeakMap<BufferGeometry, BufferGeometry>();

/** Shared by all who ask for the same mesh. Disposing it frees the graphics card, and it can still be drawn again. */
export function hullGeometry(source: BufferGeometry): BufferGeometry {
  const hull = hulls.get(source) ?? makeHull(source);
  hulls.set(source, hull);
  return hull;
}

function makeHull(source: BufferGeometry): BufferGeometry {
  const places = placesOf(source);
  const welds = firstEquals(places, 3);
  const shipped = cornersOf(source);
  const corners = new Uint32Array(shipped.length);
  for (let slot = 0; slot < corners.length; slot++) corners[slot] = welds[shipped[slot]];
  const hull = partOf(source, simplified(corners, places, LEEWAY), KEPT_ATTRIBUTES);
  return hull.setAttribute('normal', new BufferAttribute(outwardDirections(hull), 3));
}

/** In whatever units they are stored: a direction is the same in all. */
function placesOf(geometry: BufferGeometry): Float32Array {
  const position = geometry.getAttribute('position');
  const isWoven = position instanceof InterleavedBufferAttribute;
  const stride = isWoven ? position.data.stride : position.itemSize;
  const { array, count } = position;
  const places = new Float32Array(3 * count);
  for (let at = 0, from = isWoven ? position.offset : 0; at < places.length; from += stride) {
    places[at++] = array[from];
    places[at++] = array[from + 1];
    places[at++] = array[from + 2];
  }
  return places;
}

// Sums over the triangles that meet in a corner, each weighed by its angle there.
const FACING = 0;
const AWAY = 3;
const ANGLES = 6;
const SUMS = 7;

/**
 * Where the faces round a corner agree, their normal; where they cancel out, away from them, as on a blade's edge.
 * The triangles of a hull share their corners. A start makes these for every creature, so they are worked out without
 * an object or a text for each corner.
 */
function outwardDirections(hull: BufferGeometry): Float32Array {
  const places = placesOf(hull);
  const corners = cornersOf(hull);
  const sums = new Float64Array((SUMS * places.length) / 3);
  for (let slot = 0; slot < corners.length; slot += 3) {
    const a = corners[slot];
    const b = corners[slot + 1];
    const c = corners[slot + 2];
    addAngle(sums, places, a, b, c);
    addAngle(sums, places, b, c, a);
    addAngle(sums, places, c, a, b);
  }
  const outward = new Float32Array(places.length);
  for (let at = 0, corner = 0; at < outward.length; at += 3, corner += SUMS)
    writeDirection(sums, corner, outward, at);
  return outward;
}

function addAngle(
  sums: Float64Array,
  places: Float32Array,
  corner: number,
  next: number,
  last: number,
): void {
  const from = 3 * corner;
  const toNext = 3 * next;
  const toLast = 3 * last;
  let ax = places[toNext] - places[from];
  let ay = places[toNext + 1] - places[from + 1];
  let az = places[toNext + 2] - places[from + 2];
  let bx = places[toLast] - places[from];
  let by = places[toLast + 1] - places[from + 1];
  let bz = places[toLast + 2] - places[from + 2];
  const aLength = Math.sqrt(ax * ax + ay * ay + az * az) || 1;
  const bLength = Math.sqrt(bx * bx + by * by + bz * bz) || 1;
  ax /= aLength;
  ay /= aLength;
  az /= aLength;
  bx /= bLength;
  by /= bLength;
  bz /= bLength;
  const angle = Math.acos(Math.max(-1, Math.min(1, ax * bx + ay * by + az * bz)));
  const at = SUMS * corner;
  addAlong(sums, at + FACING, ay * bz - az * by, az * bx - ax * bz, ax * by - ay * bx, angle);
  addAlong(sums, at + AWAY, ax + bx, ay + by, az + bz, -angle);
  sums[at + ANGLES] += angle;
}

function addAlong(sums: Float64Array, at: number, x: number, y: number, z: number, amount: number): void {
  const share = amount / (Math.sqrt(x * x + y * y + z * z) || 1);
  sums[at] += x * share;
  sums[at + 1] += y * share;
  sums[at + 2] += z * share;
}

function writeDirection(sums: Float64Array, corner: number, outward: Float32Array, at: number): void {
  const facing = corner + FACING;
  const away = corner + AWAY;
  const angles = sums[corner + ANGLES] || 1;
  const agreement = lengthAt(sums, facing) / angles;
  const awayShare = (1 - agreement) / (lengthAt(sums, away) || 1);
  let length = 0;
  for (let axis = 0; axis < 3; axis++) {
    const part = sums[away + axis] * awayShare + sums[facing + axis] / angles;
    outward[at + axis] = part;
    length += part * part;
  }
  for (let axis = 0; axis < 3; axis++) outward[at + axis] /= Math.sqrt(length) || 1;
}

function lengthAt(sums: Float64Array, at: number): number {
  return Math.sqrt(sums[at] ** 2 + sums[at + 1] ** 2 + sums[at + 2] ** 2);
}
