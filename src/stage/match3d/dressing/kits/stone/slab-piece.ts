// Makes a kit piece from a recipe that works at a bench, as the walls under it are made.
import { randomStream } from '../../../../../game/core/rng';
import { mergeAll, type Random } from '../../../../kit3d/geometry';
import { Workbench } from '../../../scenery/stonework/workbench';
import { integerSeed, measure, toTenths } from '../shaping';
import type { KitPiece, KitRole } from '../types';

export type SlabRecipe = (bench: Workbench) => void;
export type SlabRow = readonly [name: string, role: KitRole, recipe: SlabRecipe];

/** A match draws only one level, so each is built when first asked for. */
export function slabPieces(kitStream: Random, rows: readonly SlabRow[]): KitPiece[] {
  return rows.map(([name, role, recipe]) => {
    const seed = integerSeed(kitStream());
    const level = (lite: boolean) =>
      onDemand(() => {
        const bench = new Workbench(randomStream(seed), lite);
        recipe(bench);
        return mergeAll(bench.parts);
      });
    const [full, lite] = [level(false), level(true)];
    // The slabs that a piece is as large as are the same in both.
    const size = onDemand(() => measure([lite.known ?? full.get()]));
    return {
      name,
      role,
      get geo() {
        return full.get();
      },
      get geoLow() {
        return lite.get();
      },
      get radius() {
        return toTenths(size.get().radius);
      },
      get height() {
        return toTenths(size.get().top);
      },
    };
  });
}

function onDemand<Value>(make: () => Value) {
  return {
    known: undefined as Value | undefined,
    get(): Value {
      this.known ??= make();
      return this.known;
    },
  };
}
