// What grows and clings round an island's edge: boulders on the turf, vines and icicles below it, crystals in the rock.
import {
  type BufferGeometry,
  type Color,
  ConeGeometry,
  CylinderGeometry,
  Euler,
  Matrix4,
  Quaternion,
  Vector3,
} from 'three';
import { between, plusMinus, type Random } from '../../../../../game/core/chance';
import { smoothstep, TAU } from '../../../../../game/core/numbers';
import { colorMix, creaseNormals, mergeAll, rockGeometry, shaded } from '../../../../kit3d/geometry';
import { smoothSphere } from '../../../../kit3d/props/mesh/shapes';
import type { Detail, RingPoint } from '../../shared';
import type { IslandLook } from '../looks';
import type { CliffMesh } from './cliff-mesh';
import type { RockFace } from './rock-face';

/** On average one in so many world units of coast; looks multiply some of them. */
const APART = { boulders: 210, vines: 170, icicles: 46, crystals: 620 };
/**
 * The axis along which crystalShape stands, so turning UP onto a direction points a shard's tip
 * that way.
 */
const UP = new Vector3(0, 1, 0);

/**
 * All the parts draw from one random stream, so their order is part of the result: an extra draw
 * in one moves everything placed after it.
 */
export function addDressing(
  mesh: CliffMesh,
  face: RockFace,
  look: IslandLook,
  detail: Detail,
  isFree: (place: RingPoint) => boolean,
  random: Random,
): void {
  addBoulders(mesh, face, look, isFree, random);
  if (look.moss > 0) addVines(mesh, face, look, detail, random);
  if (look.hasIcicles) addIcicles(mesh, face, look, random);
  addCrystals(mesh, face, look, random);
}

const BOULDER = { detail: 1, amplitude: 0.25, squash: 0.85, floorY: -0.35, cuts: 5 };

/** In twos and threes, the largest first. */
function addBoulders(
  mesh: CliffMesh,
  face: RockFace,
  look: IslandLook,
  isFree: (place: RingPoint) => boolean,
  random: Random,
): void {
  // One boulder shape serves the whole island; only turn and scale tell its copies apart.
  const shape = creaseNormals(rockGeometry(random, BOULDER), 30);
  const colorOf = (normal: Vector3): Color =>
    colorMix(shaded(look.cliffMid, 0.9), shaded(look.cliffHi, 1.15), smoothstep(-0.1, 0.75, normal.y));
  forEachSpot(face, APART.boulders, random, (along) => {
    // One test on the coast line decides for the whole cluster, and a refused spot draws no more
    // random numbers.
    if (!isFree(face.spot(along, 0, 0))) return;
    let aside = 0;
    // The size shrinks until it is 7 or less. From 22 with 0.7 each time come 22, 15.4, 10.8 and
    // 7.5; from 12 with 0.45 the first stands alone.
    for (let size = between(random, 12, 22); size > 7; size *= between(random, 0.45, 0.7)) {
      const at = face.spot(along + aside, between(random, -20, -8), 0.1 * size);
      const scale = new Vector3(between(random, 0.9, 1.3), between(random, 0.7, 1), 1).multiplyScalar(size);
      mesh.add(shape, placement(at, new Euler(0, TAU * random(), 0), scale), colorOf);
      // Measured by the boulder just placed, before the loop shrinks the size: after one of 22 the
      // next lies 33 further along.
      aside += 1.5 * size;
    }
  });
  // The mesh has copied every vertex by now, so the shape is no longer needed.
  shape.dispose();
}

/** Strings of leaves, smaller towards the end. */
function addVines(mesh: CliffMesh, face: RockFace, look: IslandLook, detail: Detail, random: Random): void {
  const leaf = smoothSphere(0);
  // CliffMesh.add reads the normals of any shape that is not faceted, so they must exist before
  // the first leaf is added.
  leaf.computeVertexNormals();
  const colorOf = (normal: Vector3) =>
    colorMix(shaded(look.grassLo, 0.8), look.grassHi, smoothstep(-0.2, 0.8, normal.y));
  // Detail 2 doubles the mean distance to 340 and so halves the number of vines.
  forEachSpot(face, APART.vines * detail, random, (along) => {
    if (!face.isSeen(along)) return;
    const count = Math.round(between(random, 5, 12));
    const sway = plusMinus(random, 5);
    for (let index = 0; index < count; index++) {
      const size = 10 * (1 - (0.6 * index) / count);
      // The leaves alternate 3 to either side of a swaying line, each 8.5 below the last, so a
      // string of 12 ends at -113.5. A reach of 25 keeps them in front of the turf lip, which
      // comes out 19 at most.
      const at = face.spot(along + sway * Math.sin(index) + (index % 2 ? 3 : -3), 25, -20 - 8.5 * index);
      const turn = new Euler(0.5, 0, index % 2 ? 0.7 : -0.7);
      mesh.add(leaf, placement(at, turn, new Vector3(0.8 * size, 1.1 * size, 0.45 * size)), colorOf);
    }
  });
  leaf.dispose();
}

function addIcicles(mesh: CliffMesh, face: RockFace, look: IslandLook, random: Random): void {
  // Turned over and moved down, the cone has its open base at height 0 and its tip at -1. An
  // icicle thus hangs from the point where it is placed, and its vertical scale is its length.
  const cone = new ConeGeometry(1, 1, 6, 1, true).rotateX(Math.PI).translate(0, -0.5, 0);
  const colorOf = (normal: Vector3) =>
    colorMix(look.cliffHi, 0xffffff, 0.35 + 0.5 * smoothstep(-0.4, 0.6, -normal.x));
  forEachSpot(face, APART.icicles, random, (along) => {
    if (!face.isSeen(along)) return;
    const at = face.spot(along, between(random, 16, 24), between(random, -20, -8));
    const [width, length] = [between(random, 3.5, 7), between(random, 22, 70)];
    mesh.add(cone, placement(at, new Euler(), new Vector3(width, length, width)), colorOf, { shine: 0.35 });
  });
  cone.dispose();
}

/** Clusters that stick out of the rock and shine by themselves. */
function addCrystals(mesh: CliffMesh, face: RockFace, look: IslandLook, random: Random): void {
  const shard = crystalShape();
  // Looks without any glow colour their crystals like their water.
  const tint = look.glowAmount > 0 ? look.glow : look.water;
  const colorOf = (normal: Vector3): Color => {
    const light = smoothstep(-0.7, 0.9, normal.y - 0.6 * normal.x);
    return colorMix(shaded(tint, 0.35), colorMix(tint, 0xffffff, 0.2), light);
  };
  // A look with crystals at 2 gets a cluster about every 310 units. The value must be above zero,
  // or the division leaves no finite length to cut the coast by.
  forEachSpot(face, APART.crystals / look.crystals, random, (along) => {
    if (!face.isSeen(along)) return;
    const y = -between(random, 60, 210);
    const size = between(random, 24, 44);
    const { x, z } = face.outwardAt(along);
    for (let count = 3 + Math.floor(3 * random()); count > 0; count--) {
      const lean = plusMinus(random, 0.7);
      // The pair (-z, x) is the outward direction turned a quarter, along the coast. The same lean
      // also shifts the shard's foot, by 12.6 units at 0.7, so a cluster fans out instead of
      // crossing itself.
      const way = new Vector3(0.7 * x - lean * z, between(random, 0.9, 1.7), 0.7 * z + lean * x).normalize();
      const at = face.spot(along + lean * 18, 10, y + plusMinus(random, 6));
      const scale = new Vector3(0.3, between(random, 0.6, 1.25), 0.3).multiplyScalar(size);
      const turn = new Quaternion().setFromUnitVectors(UP, way);
      mesh.add(shard, new Matrix4().compose(at, turn, scale), colorOf, { shine: 0.5, faceted: true });
    }
  });
  shard.dispose();
}

/** Standing on the origin, two units high. */
function crystalShape(): BufferGeometry {
  // The shaft widens from 0.75 to 1 at height 1.4, where the tip takes over with the same radius
  // and six sides, so the two meet without a gap.
  const shaft = new CylinderGeometry(1, 0.75, 1.4, 6, 1, true).translate(0, 0.7, 0);
  const tip = new ConeGeometry(1, 0.6, 6, 1, true).translate(0, 1.7, 0);
  return mergeAll([shaft, tip]);
}

function forEachSpot(face: RockFace, apart: number, random: Random, place: (along: number) => void): void {
  // The first cut, 0, is dropped because the last one is the same place on the closed coast. Each
  // piece therefore gives one spot, and even a short coast gets at least one.
  const cuts = face.cuts([0.4 * apart, 1.6 * apart], random);
  for (const along of cuts.slice(1)) place(along);
}

function placement(at: Vector3, turn: Euler, scale: Vector3): Matrix4 {
  return new Matrix4().compose(at, new Quaternion().setFromEuler(turn), scale);
}
