// Makes a kit piece from a recipe that works at a bench, as the walls under it are made.
import type { BufferGeometry } from 'three';
import { randomStream } from '../../../../../game/core/rng';
import { mergeAll, type Random } from '../../../../kit3d/geometry';
import { Workbench } from '../../../scenery/stonework/workbench';
import { integerSeed, measure, toTenths } from '../shaping';
import type { KitPiece, KitRole } from '../types';

export type SlabRecipe = (bench: Workbench) => void;
export type SlabRow = readonly [name: string, role: KitRole, recipe: SlabRecipe];

export function slabPieces(kitStream: Random, rows: readonly SlabRow[]): KitPiece[] {
  return rows.map(([name, role, recipe]) => {
    const seed = integerSeed(kitStream());
    const build = (lite: boolean): BufferGeometry => {
      const bench = new Workbench(randomStream(seed), lite);
      recipe(bench);
      return mergeAll(bench.parts);
    };
    const geo = build(false);
    const { radius, top } = measure([geo]);
    return { name, role, geo, geoLow: build(true), radius: toTenths(radius), height: toTenths(top) };
  });
}
