// Stands a plant or a monument somewhere, by its name.
import { type FormationPart, type GroundPoint, placeGeometry, pointBetween } from '../../../kit3d/geometry';
import type { OrnamentName } from '../../looks/types';
import * as firs from './firs';
import * as furniture from './furniture';
import * as monuments from './monuments';
import * as plants from './plants';
import { Sheet } from './sheet';
import type { Slab } from './slabs';
import type { Workbench } from './workbench';

const MODELS: Record<OrnamentName, plants.Model> = { ...plants, ...firs, ...monuments, ...furniture };
/** Of every model at scale 1. */
export const ORNAMENT_RADIUS = 50;
/** Flat things, which are as large on a small slab as on a great one. */
const SPRIGS = { scale: [0.3, 0.42], leastRoom: 16, roomEach: 26, fromCentre: [0.6, 0.85] } as const;

interface Stand {
  at: GroundPoint;
  base: number;
  scale: number;
  /** Any without. */
  yaw?: number;
}

/** Returns the height reached. */
export function adorn(bench: Workbench, name: OrnamentName, stand: Stand): number {
  return setUp(bench, MODELS[name], stand);
}

/** Returns the height reached. */
export function setUp(bench: Workbench, model: plants.Model, stand: Stand): number {
  const { at, base, scale, yaw = bench.angle() } = stand;
  const sheet = new Sheet();
  model(sheet, bench.growth, bench);
  const part = placeGeometry(sheet.part(), [at.x, base, at.y], [0, yaw, 0], scale);
  bench.parts.push(part);
  return topOf(part);
}

function topOf(part: FormationPart): number {
  const places = part.getAttribute('position').array;
  let top = -Infinity;
  for (let at = 1; at < places.length; at += 3) if (places[at] > top) top = places[at];
  return top;
}

/** One ornament in the middle of a slab, as large as its room allows. Returns the height reached. */
export function crown(bench: Workbench, slab: Slab, name: OrnamentName, largest = 0.8): number {
  if (slab.room < SPRIGS.leastRoom) return slab.top;
  const scale = Math.min(largest, slab.room / ORNAMENT_RADIUS) * bench.between(0.85, 1);
  return adorn(bench, name, { at: slab.centre, base: slab.top - 1, scale });
}

/** A few small things near the edge of a slab's top. */
export function garnish(bench: Workbench, slab: Slab): void {
  if (slab.room < SPRIGS.leastRoom) return;
  const count = Math.floor((bench.rng() * slab.room) / SPRIGS.roomEach + bench.byDetail(0.4, 0.1));
  for (let sprig = 0; sprig < count; sprig++) {
    const at = pointBetween(slab.centre, bench.pick(slab.flat), bench.between(...SPRIGS.fromCentre));
    adorn(bench, bench.pick(bench.growth.sprigs), {
      at,
      base: slab.top,
      scale: bench.between(...SPRIGS.scale),
    });
  }
}
