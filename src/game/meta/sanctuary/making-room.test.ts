/*
 * Plays a new save through five buildings in turn, clearing whatever `nextToClear` names until
 * `firstSpotFor` finds a spot, and counts the obstacles begun for each. All steps share one save,
 * so every building narrows the room for the next and the order of types matters.
 */
import { expect, test } from 'vitest';
import { randomStream } from '../../core/rng';
import { newSaveRecord } from '../new-save';
import { completeClear, startClear } from './clearing';
import { build } from './construction';
import { enterSanctuary } from './entering';
import { nextToClear } from './making-room';
import { firstSpotFor } from './placement';

const NOW = 1_800_000_000_000;
/**
 * Well past the longest time in `EARTH_TIERS`, which is four hours.
 */
const TOMORROW = NOW + 24 * 3_600_000;

test('whoever clears what is named next finds room after one plot, never a whole island', () => {
  const save = { ...newSaveRecord('Robin', 'phone'), coins: 27_000, dna: 900 };
  enterSanctuary(save, NOW, randomStream(1));
  const map = save.sancMap;
  if (!map) throw new Error('Entering made no map');
  const steps = (['training', 'research', 'habitat', 'gemshrine', 'explorergate'] as const).map((type) => {
    const begun: string[] = [];
    let next = nextToClear(map, 'earth', [type]);
    while (!firstSpotFor(map, type, 'earth') && next) {
      // All are begun at once; then the first of them is named, whose clearing can be hurried.
      if (next.clearEnd !== null) for (const id of begun) completeClear(save, id, TOMORROW);
      else begun.push(next.id);
      startClear(save, next.id, NOW);
      next = nextToClear(map, 'earth', [type]);
    }
    const spot = firstSpotFor(map, type, 'earth');
    if (spot) expect(build(save, type, spot, NOW)).toMatchObject({ ok: true });
    return begun.length;
  });
  // The first two fit on the land given at the start. The counts hang on the seed, the order of
  // types and the ranking of spots, so a change to any of these may shift them.
  expect(steps).toEqual([0, 0, 4, 3, 4]);
});
