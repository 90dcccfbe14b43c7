// The shape that a contour is drawn with, and that casts a shadow: the outline of a mesh in far fewer triangles, with the
// gaps between small tufts and fingers filled, so that a line round it follows the large form. Its normals say in which
// direction each corner sticks out. The mesh's own would not do: they part at hard edges, and on a thin blade they point
// along the line of sight.
import { BufferAttribute, type BufferGeometry, InterleavedBufferAttribute, type TypedArray } from 'three';
import { firstEquals } from '../geometry/equal-corners';
import { cornersOf, partOf, simplified } from './simplify';

const KEPT_ATTRIBUTES = ['position', 'skinIndex', 'skinWeight'];
/** How far the outline may move, as a share of the mesh's size: less than a pixel of a fight. */
const LEEWAY = 0.008;
/**
 * Corners nearer than `reach` even each other out, the more the nearer they are, and a gap is filled up to `depth`.
 * Both are shares of the mesh's size. `own` is how much a corner itself weighs against its neighbours.
 */
const EVEN = { reach: 0.14, depth: 0.03, own: 0.4 };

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
  const hullPlaces = placesOf(hull);
  const outward = outwardDirections(hullPlaces, cornersOf(hull));
  evenOut(hullPlaces, outward, cornersOf(hull));
  movePlaces(hull, hullPlaces);
  return hull.setAttribute('normal', new BufferAttribute(outward, 3));
}

/**
 * Lifts corners that lie deeper than those around them, and turns all directions toward their neighbours'. The ones that
 * stick out make up for what the fewer triangles cut off a curve or a tip.
 */
function evenOut(places: Float32Array, outward: Float32Array, corners: TypedArray): void {
  const { least, most } = extentOf(places);
  const size = Math.max(0, ...most.map((end, axis) => end - least[axis]));
  const sums = neighbourSums(places, outward, corners, EVEN.reach * size);
  for (let at = 0, from = 0; at < places.length; at += 3, from += NEAR_SUMS) {
    const share = 1 / (EVEN.own + sums[from + NEARNESS]);
    const x = outward[at];
    const y = outward[at + 1];
    const z = outward[at + 2];
    const depth = share * (sums[from] * x + sums[from + 1] * y + sums[from + 2] * z);
    const lift = depth > 0 ? Math.min(depth, EVEN.depth * size) : Math.min(-depth / 2, LEEWAY * size);
    places[at] = Math.min(Math.max(places[at] + lift * x, least[0]), most[0]);
    places[at + 1] = Math.min(Math.max(places[at + 1] + lift * y, least[1]), most[1]);
    places[at + 2] = Math.min(Math.max(places[at + 2] + lift * z, least[2]), most[2]);
    outward[at] = x + share * sums[from + TURNS];
    outward[at + 1] = y + share * sums[from + TURNS + 1];
    outward[at + 2] = z + share * sums[from + TURNS + 2];
    normalizeAt(outward, at);
  }
}

function movePlaces(hull: BufferGeometry, places: Float32Array): void {
  const { array, itemSize } = hull.getAttribute('position');
  for (let at = 0, to = 0; at < places.length; at += 3, to += itemSize)
    for (let axis = 0; axis < 3; axis++) array[to + axis] = places[at + axis];
}

// Sums over a corner's neighbours: the ways to them, their directions, and how near they are.
const TURNS = 3;
const NEARNESS = 6;
const NEAR_SUMS = 7;

function neighbourSums(
  places: Float32Array,
  outward: Float32Array,
  corners: TypedArray,
  reach: number,
): Float32Array {
  const sums = new Float32Array((NEAR_SUMS * places.length) / 3);
  // Neighbours share two triangles, which name them in opposite orders.
  for (let slot = 0; slot < corners.length; slot++) {
    const corner = corners[slot];
    const next = corners[slot % 3 === 2 ? slot - 2 : slot + 1];
    const from = 3 * corner;
    const to = 3 * next;
    const at = NEAR_SUMS * corner;
    const x = places[to] - places[from];
    const y = places[to + 1] - places[from + 1];
    const z = places[to + 2] - places[from + 2];
    const nearness = 1 - (x * x + y * y + z * z) / (reach * reach);
    if (nearness <= 0) continue;
    sums[at] += nearness * x;
    sums[at + 1] += nearness * y;
    sums[at + 2] += nearness * z;
    sums[at + TURNS] += nearness * outward[to];
    sums[at + TURNS + 1] += nearness * outward[to + 1];
    sums[at + TURNS + 2] += nearness * outward[to + 2];
    sums[at + NEARNESS] += nearness;
  }
  return sums;
}

/** What is stored in short numbers has none for a place outside. */
function extentOf(places: Float32Array): { least: number[]; most: number[] } {
  const least = [0, 0, 0];
  const most = [0, 0, 0];
  for (let axis = 0; axis < 3; axis++) {
    let low = Infinity;
    let high = -Infinity;
    for (let at = axis; at < places.length; at += 3) {
      const place = places[at];
      if (place < low) low = place;
      if (place > high) high = place;
    }
    least[axis] = low;
    most[axis] = high;
  }
  return { least, most };
}

function normalizeAt(directions: Float32Array | Float64Array, at: number): void {
  const length = lengthAt(directions, at) || 1;
  directions[at] /= length;
  directions[at + 1] /= length;
  directions[at + 2] /= length;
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
function outwardDirections(places: Float32Array, corners: TypedArray): Float32Array {
  const sums = new Float64Array((SUMS * places.length) / 3);
  for (let slot = 0; slot < corners.length; slot += 3) {
    const a = corners[slot];
    const b = corners[slot + 1];
    const c = corners[slot + 2];
    writeWay(places, a, b, AB);
    writeWay(places, b, c, BC);
    writeWay(places, c, a, CA);
    writeFace();
    addAngle(sums, a, AB, CA);
    addAngle(sums, b, BC, AB);
    addAngle(sums, c, CA, BC);
  }
  const outward = new Float32Array(places.length);
  for (let at = 0, corner = 0; at < outward.length; at += 3, corner += SUMS)
    writeDirection(sums, corner, outward, at);
  return outward;
}

// The triangle at hand: the directions of its sides and the one that it faces.
const AB = 0;
const BC = 3;
const CA = 6;
const FACE = 9;
const ways = new Float64Array(12);

function writeWay(places: Float32Array, corner: number, next: number, way: number): void {
  const from = 3 * corner;
  const to = 3 * next;
  ways[way] = places[to] - places[from];
  ways[way + 1] = places[to + 1] - places[from + 1];
  ways[way + 2] = places[to + 2] - places[from + 2];
  normalizeAt(ways, way);
}

function writeFace(): void {
  ways[FACE] = ways[AB + 1] * ways[BC + 2] - ways[AB + 2] * ways[BC + 1];
  ways[FACE + 1] = ways[AB + 2] * ways[BC] - ways[AB] * ways[BC + 2];
  ways[FACE + 2] = ways[AB] * ways[BC + 1] - ways[AB + 1] * ways[BC];
  normalizeAt(ways, FACE);
}

/** Of a corner between the side that leads to it and the one that goes on. */
function addAngle(sums: Float64Array, corner: number, on: number, here: number): void {
  const x = ways[on] - ways[here];
  const y = ways[on + 1] - ways[here + 1];
  const z = ways[on + 2] - ways[here + 2];
  const cosine = -(ways[on] * ways[here] + ways[on + 1] * ways[here + 1] + ways[on + 2] * ways[here + 2]);
  const angle = Math.acos(Math.max(-1, Math.min(1, cosine)));
  const away = -angle / (Math.sqrt(x * x + y * y + z * z) || 1);
  const at = SUMS * corner;
  sums[at + FACING] += angle * ways[FACE];
  sums[at + FACING + 1] += angle * ways[FACE + 1];
  sums[at + FACING + 2] += angle * ways[FACE + 2];
  sums[at + AWAY] += away * x;
  sums[at + AWAY + 1] += away * y;
  sums[at + AWAY + 2] += away * z;
  sums[at + ANGLES] += angle;
}

function writeDirection(sums: Float64Array, corner: number, outward: Float32Array, at: number): void {
  const facing = corner + FACING;
  const away = corner + AWAY;
  const angles = sums[corner + ANGLES] || 1;
  const agreement = lengthAt(sums, facing) / angles;
  const awayShare = (1 - agreement) / (lengthAt(sums, away) || 1);
  for (let axis = 0; axis < 3; axis++)
    outward[at + axis] = sums[away + axis] * awayShare + sums[facing + axis] / angles;
  normalizeAt(outward, at);
}

function lengthAt(numbers: Float32Array | Float64Array, at: number): number {
  const x = numbers[at];
  const y = numbers[at + 1];
  const z = numbers[at + 2];
  return Math.sqrt(x * x + y * y + z * z);
}
