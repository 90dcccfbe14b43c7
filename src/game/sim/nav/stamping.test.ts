/*
 * Compares grids from buildWalkableGrid, cell by cell, with the direct questions they stand for:
 * does a body at the centre fit the arena, and is it clear of obstacles? One small radius on water
 * and one larger on land are tried for each ground.
 */
import { expect, it } from 'vitest';
import { HEISTMAP, mapIds } from '../../arenas';
import { createDuel, type DuelOptions } from '../index';
import { fitsInArena } from '../world/bounds';
import { obstaclePenetration } from '../world/collision';
import { navCellCentre } from './grid';
import { buildWalkableGrid, navViewOf } from './walkable';

const GROUNDS: DuelOptions[] = [
  ...mapIds().map((mapId) => ({ mapId })),
  ...HEISTMAP.ids().map((id) => ({ arenaKind: HEISTMAP.kindOf(id) })),
  { mapId: 'oasis', mapEdges: false },
  { arenaKind: 'duel:tidepool', arena: { W: 1505, H: 847 } },
  { seed: 3, arenaScale: 1.3 },
];

it.each(GROUNDS)('the cells of %o are open exactly where a body fits', (ground) => {
  const view = navViewOf(createDuel(ground));
  for (const [r, type] of [
    [22, 'water'],
    [47, 'land'],
  ] as const) {
    const grid = buildWalkableGrid(view, r, type);
    // Yields -1 when every cell agrees, so a failure prints the index of the first wrong cell.
    const wrongCell = grid.free.findIndex((isFree, cell) => {
      const { x, y } = navCellCentre(grid, cell);
      return (
        Boolean(isFree) !== (fitsInArena(view, x, y, r) && obstaclePenetration(view, x, y, r, type) <= 0)
      );
    });
    expect(wrongCell, type).toBe(-1);
  }
});
