// Makes the pieces of the basalt and thorn kits, whose recipes mix finished shapes with single triangles.
import { Box3, type BufferGeometry, Vector3 } from 'three';
import {
  type ColorRule,
  type FormationPart,
  type GlowRule,
  mergeAll,
  type Random,
  rockGeometry,
} from '../../../../kit3d/geometry';
import { finish, integerSeed, Level, measure, toTenths } from '../shaping';
import type { KitPiece, KitRole } from '../types';
import { Facets } from './facets';

export type Recipe = (sketch: Sketch) => void;
export type SketchRow = readonly [name: string, role: KitRole, recipe: Recipe];

const ROCK_OCTAVES = 3;

/** One level of one piece while it is built. */
export class Sketch extends Level {
  readonly parts: FormationPart[] = [];
  readonly facets = new Facets();

  put(shape: BufferGeometry, color: ColorRule, crease: number, glow?: GlowRule): void {
    this.parts.push(finish(shape, color, crease, glow));
  }

  rock(detail: number, amp: number, flat: number, sink: number, cuts: number): BufferGeometry {
    return rockGeometry(this.rng, {
      detail,
      amplitude: amp,
      squash: flat,
      floorY: sink,
      cuts,
      octaves: ROCK_OCTAVES,
    });
  }

  /** The count at the high level, and half of it at the low one. */
  halved(count: number): number {
    return this.byLevel(count, Math.ceil(count / 2));
  }
}

/** The fine level is centred and stood on the ground; the coarse one keeps its place in it. */
export function sketchPieces(kitStream: Random, rows: readonly SketchRow[]): KitPiece[] {
  return rows.map(([name, role, recipe]) => {
    const seed = integerSeed(kitStream());
    const [geo, geoLow] = [false, true].map((low) => {
      const sketch = new Sketch(seed, low);
      recipe(sketch);
      return mergeAll(sketch.facets.empty ? sketch.parts : [...sketch.parts, sketch.facets.toGeo()]);
    });
    const box = new Box3().setFromArray(geo.getAttribute('position').array);
    const centre = box.getCenter(new Vector3());
    for (const level of [geo, geoLow]) level.translate(-centre.x, -box.min.y, -centre.z);
    const { radius, top } = measure([geo]);
    return { name, role, geo, geoLow, radius: toTenths(radius), height: toTenths(top) };
  });
}

/** The point at `angle` around the vertical axis. */
export function radial(angle: number, reach: number, height = 0): Vector3 {
  return new Vector3(Math.cos(angle) * reach, height, Math.sin(angle) * reach);
}
