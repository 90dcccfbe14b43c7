// Makes a piece of a stone kit from its recipe. A match draws only one level, so each is baked when first asked for.
import { BufferAttribute, BufferGeometry, Triangle, Vector3 } from 'three';
import { randomStream } from '../../../../../game/core/rng';
import {
  bakePiece,
  type ColorRule,
  type FormationPart,
  mergeAll,
  type Random,
} from '../../../../kit3d/geometry';
import { integerSeed, Level, measure, toTenths } from '../shaping';
import type { KitPiece, KitRole } from '../types';
import { voxelAO } from './voxel-shade';

interface StoneRecipe {
  shape(level: Level): BufferGeometry[];
  color: ColorRule;
  /** Degrees, at the high and at the low level. */
  crease: number | readonly [number, number];
  /** Strength of the shade in crevices. */
  ao: number;
}

/** `value` seeds both levels alike; `more` continues the piece's own stream. */
export type StoneMaker = (seeds: { value: number; more: Random; kitStream: Random }) => StoneRecipe;
export type StoneRow = readonly [name: string, role: KitRole, make: StoneMaker];

const ON_THE_GROUND = 0.01;
const SLIVER = 0.001;

/** A stream of its own, for one draw of `rng`. */
function seeded(rng: Random): Random {
  return randomStream(integerSeed(rng()));
}

export function stonePieces(kitStream: Random, rows: readonly StoneRow[]): KitPiece[] {
  return rows.map(([name, role, make]) => {
    const more = seeded(kitStream);
    const value = more();
    const recipe = make({ value, more, kitStream });
    const shape = (low: boolean) => recipe.shape(new Level(integerSeed(value), low)).flatMap(aboveGround);
    const [highCrease, lowCrease] =
      typeof recipe.crease === 'number' ? [recipe.crease, recipe.crease] : recipe.crease;
    const highParts = shape(false);
    const { radius, top } = measure(highParts);
    let high: BufferGeometry | undefined;
    let low: BufferGeometry | undefined;
    return {
      name,
      role,
      radius: toTenths(radius),
      height: toTenths(top),
      get geo() {
        high ??= bake(highParts.splice(0), recipe, highCrease);
        return high;
      },
      get geoLow() {
        low ??= bake(shape(true), recipe, lowCrease);
        return low;
      },
    };
  });
}

function bake(shapes: readonly BufferGeometry[], { color, ao }: StoneRecipe, crease: number): BufferGeometry {
  const parts: FormationPart[] = [];
  for (const shape of shapes) bakePiece(parts, shape, color, crease);
  const merged = mergeAll(parts);
  voxelAO(merged, ao);
  return merged;
}

const triangle = new Triangle();
const corners = [triangle.a, triangle.b, triangle.c];

/** Presses what lies under the ground onto it, and drops the faces that then lie flat there. Empty when none is left. */
function aboveGround(shape: BufferGeometry): BufferGeometry[] {
  const { index } = shape;
  const position = shape.getAttribute('position');
  const count = index?.count ?? position.count;
  const kept = new Float32Array(count * 3);
  let length = 0;
  for (let first = 0; first < count; first += 3) {
    for (let corner = 0; corner < 3; corner++)
      corners[corner]
        .fromBufferAttribute(position, index ? index.getX(first + corner) : first + corner)
        .max(GROUND);
    if (
      Math.max(triangle.a.y, triangle.b.y, triangle.c.y) < ON_THE_GROUND ||
      (2 * triangle.getArea()) ** 2 < SLIVER
    )
      continue;
    for (const corner of corners) {
      corner.toArray(kept, length);
      length += 3;
    }
  }
  return length > 0
    ? [new BufferGeometry().setAttribute('position', new BufferAttribute(kept.slice(0, length), 3))]
    : [];
}

const GROUND = new Vector3(Number.NEGATIVE_INFINITY, 0, Number.NEGATIVE_INFINITY);
