/*
 * Checks the scene that is built from a save against what the view accepts and what the player
 * should see. Saves are made new or completely built, changed by hand where a case needs it, and
 * turned into scenes at one fixed time. The random stream has a fixed seed, so the obstacle counts
 * stay the same from run to run.
 */
import { parse } from 'valibot';
import { expect, it } from 'vitest';
import { randomStream } from '../../../game/core/rng';
import { newSaveRecord } from '../../../game/meta/new-save';
import { enterSanctuary } from '../../../game/meta/sanctuary/entering';
import { buildWholeSanctuary } from '../../../game/meta/testing/sanctuary';
import { SANCTUARY_SCENE } from '../protocol/sanctuary';
import { sanctuaryScene } from './sanctuary-scene';

/**
 * Built from local parts, so it is 18:52 in any time zone; rounded to quarters that is 18.75.
 */
const NOW = new Date(2026, 10, 10, 18, 52).getTime();
const OPTIONS = { now: NOW, tier: 'high' } as const;

it('describes a new sanctuary and a finished one in the words that the view understands', () => {
  const fresh = newSaveRecord('Robin', 'phone');
  enterSanctuary(fresh, NOW, randomStream(1));
  const whole = buildWholeSanctuary(newSaveRecord('Robin', 'phone'), NOW);
  if (!fresh.sancMap) throw new Error('entering made no map');
  for (const map of [fresh.sancMap, whole]) {
    const scene = sanctuaryScene(map, OPTIONS);
    // Comparing with the parsed scene also catches a field that the schema would drop or change.
    expect(parse(SANCTUARY_SCENE, scene)).toEqual(scene);
    expect(scene.islands.map(({ id }) => id)).toHaveLength(7);
    expect(scene.roads).toHaveLength(scene.facilities.length - 1);
  }
  expect(sanctuaryScene(fresh.sancMap, OPTIONS).obstacles.filter(({ isl }) => isl === 'fire')).toHaveLength(
    13,
  );
  expect(sanctuaryScene(fresh.sancMap, OPTIONS).hour).toBe(18.75);
  expect(sanctuaryScene(fresh.sancMap, { ...OPTIONS, followsDay: false }).hour).toBe(12);
});

it('leaves out what the player moves, and tells who builds and who idles', () => {
  const save = newSaveRecord('Robin', 'phone');
  const map = buildWholeSanctuary(save, NOW);
  // The cases rest on the order of the list: the first must be the headquarters, and the last must
  // have no workers.
  const [hq, moved, building, busy, idle] = map.facilities.filter(({ type }) => type !== 'nursery');
  building.constructEnd = NOW + 1000;
  busy.assignedUids = ['a'];
  const scene = sanctuaryScene(map, { ...OPTIONS, moved: moved.id });
  const stateOf = ({ id }: { id: number }) => {
    const found = scene.facilities.find((facility) => facility.id === String(id));
    return found && [found.con, found.dim];
  };
  expect([hq, moved, building, busy, idle].map(stateOf)).toEqual([
    [false, false],
    undefined,
    [true, false],
    [false, false],
    [false, true],
  ]);
  // The moved building also gives up its reserved ground, so one rectangle is missing.
  expect(scene.keep).toHaveLength(map.facilities.length - 1);
});

it('shows ground as trodden where an obstacle has been cleared', () => {
  const save = newSaveRecord('Robin', 'phone');
  enterSanctuary(save, NOW, randomStream(1));
  if (!save.sancMap) throw new Error('entering made no map');
  const [obstacle] = save.sancMap.obstacles;
  const before = sanctuaryScene(save.sancMap, OPTIONS).clears.length;
  obstacle.cleared = true;
  // The same obstacle is counted before and after, so the one extra clearing can only be its own.
  expect(sanctuaryScene(save.sancMap, OPTIONS).clears).toHaveLength(before + 1);
});
