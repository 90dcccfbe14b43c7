/*
 * Runs obstacles through the choice of picture and then of procedural form, passing the first
 * result into the second as the code under test expects. Two further cases pin the detail level of
 * thickets and the hash of map ids.
 */
import { expect, it } from 'vitest';
import type { ObstacleKind } from '../../../../game/sim';
import type { ModePropsKind } from '../../scenery/mode-kinds';
import { mapIdHash, thicketLod } from './fitting';
import { obstacleProcKind, obstacleSprite, ruinPropKey } from './obstacle-art';

/**
 * Strips of 200 units each, so x = 500 lies in nature and x = 1000, on the far border, must still
 * count as ice.
 */
const ZONES = { W: 1000, elemZones: ['fire', 'water', 'nature', 'storm', 'ice'] };

it.each<[ModePropsKind, ObstacleKind, number, string | undefined, string | undefined]>([
  ['elementwar', 'rock', 1000, 'obstacle/frost_rock', 'boulder frost'],
  ['elementwar', 'log', 0, 'obstacle/molten_rock_cluster', 'thornLogs ember'],
  ['elementwar', 'tree', 500, 'obstacle/tree', 'tree meadow'],
  ['mutation', 'crate', 0, 'obstacle/crystal', undefined],
  ['duel', 'rock', 17, '_staging/obstacles/rock/rock_cluster_a', 'rockCluster meadow'],
  ['duel', 'ruins', 1, '_staging/obstacles/ruins/pillar_square', 'ruinColumn ruin'],
  ['duel', 'pillar', 0, undefined, undefined],
])('in %s a %s at x %d', (mode, kind, x, picture, form) => {
  const obstacle = { kind, x, y: 0, r: 30 };
  const sprite = obstacleSprite(mode, obstacle, ZONES);
  const proc = obstacleProcKind(mode, obstacle, ZONES, sprite ?? '', 'meadow');
  // `&&` lets an expected undefined through instead of building a path around it.
  expect(sprite).toBe(picture && `/assets/terrain/${picture}.webp`);
  expect(proc && `${proc.kind} ${proc.theme}`).toBe(form);
  expect(ruinPropKey(sprite ?? '')).toBe(kind === 'ruins' ? 'ruin_pillar_square' : undefined);
});

it('coarsens thickets until they fit the budget', () => {
  // Count times cost explains the levels: 50 × 3000 = 150000 stays at 0, 60 × 3000 = 180000 moves
  // to 1, 120 × 1600 = 192000 moves to 2, and 5000 stops at 2, the last level.
  const levels = [50, 60, 120, 5000].map((count) =>
    thicketLod('high', count, (level) => [3000, 1600, 700][level]),
  );
  expect(levels).toEqual([0, 1, 2, 2]);
});

it('hashes map ids alike everywhere', () => {
  expect(['', 'canyons'].map(mapIdHash)).toEqual([661, 2455]);
});
