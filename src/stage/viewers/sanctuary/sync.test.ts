import { BufferGeometry, Group, type WebGLRenderer } from 'three';
import { beforeEach, expect, it, vi } from 'vitest';
import { newSaveRecord } from '../../../game/meta/new-save';
import { buildWholeSanctuary } from '../../../game/meta/testing/sanctuary';
import { sanctuaryScene } from '../host/sanctuary-scene';
import type { SanctuaryScene } from '../protocol/sanctuary';
import { BuildingSync } from './building-sync';
import { ScenerySync } from './scenery-sync';
import { ShapeOrders } from './shape-orders';
import { TerrainSync } from './terrain-sync';
import { ViewStage } from './view-stage';
import { WorkQueue } from './work-queue';

const built = vi.hoisted(() => [] as string[]);
vi.mock('./terrain', () => {
  const around = (name: string) => () => {
    built.push(name);
    return new Group();
  };
  return {
    asDrawn: (island: unknown) => island,
    islandCliff: () => new BufferGeometry(),
    buildIsland: ({ id }: { id: string }) => {
      built.push(`island ${id}`);
      return { group: new Group(), ring: [], repaint: () => built.push(`ground ${id}`), dispose() {} };
    },
    buildCloudDeck: around('clouds'),
    buildCloudPuffs: around('puffs'),
    buildFalls: around('falls'),
    buildBridges: around('bridges'),
    Bridges: class extends Group {},
  };
});
vi.mock('./buildings', async (original) => ({
  ...(await original<typeof import('./buildings')>()),
  buildFacility: (type: string, level: number) => {
    built.push(`${type} ${level}`);
    return { geo: new BufferGeometry(), ink: new BufferGeometry(), anchors: [], width: 2 };
  },
}));
vi.mock('./scenery', async (original) => ({
  ...(await original<typeof import('./scenery')>()),
  placeScenery: (_: unknown, { obstacles }: SanctuaryScene) => built.push(`scenery ${obstacles[0]?.isl}`),
  dressIsland() {},
  buildGroundCover: () => ({ root: new Group(), dispose() {} }),
}));

const onOpened = vi.fn();
const life = { built: vi.fn(), gone: vi.fn(), pop: vi.fn() };
const scene = sanctuaryScene(buildWholeSanctuary(newSaveRecord('Robin', 'phone'), 0), {
  now: 0,
  tier: 'high',
});

function newWorld() {
  const renderer: WebGLRenderer = Object.create({ compileAsync: async () => {} });
  const stage = new ViewStage(renderer, () => {});
  const queue = new WorkQueue((error) => {
    throw error;
  });
  const shapes = new ShapeOrders();
  const terrain = new TerrainSync(stage, queue, shapes, onOpened);
  const buildings = new BuildingSync(stage, queue, life, shapes);
  const scenery = new ScenerySync(stage, queue, () => {});
  /** What has to be built for a message. */
  return async (message: SanctuaryScene): Promise<string[]> => {
    built.length = 0;
    terrain.update(message);
    buildings.update(message.facilities);
    scenery.update(message);
    await new Promise<void>((resolve) => queue.add('end', resolve));
    return [...built];
  };
}

beforeEach(() => {
  vi.clearAllMocks();
});

it('builds everything once, and nothing for the same message', async () => {
  const update = newWorld();
  const first = await update(scene);
  expect(first.filter((name) => name.startsWith('island'))).toHaveLength(7);
  // Islands come first, since all around them hangs on their coasts.
  expect(first.indexOf('clouds')).toBeGreaterThan(first.lastIndexOf('island ice'));
  // One habitat stands for all seven islands.
  expect(first.filter((name) => name === 'habitat 6')).toHaveLength(1);
  expect(await update(structuredClone(scene))).toEqual([]);
});

it('builds anew only what a message changes', async () => {
  const update = newWorld();
  await update(scene);
  const [facility] = scene.facilities.filter(({ type, x }) => type === 'habitat' && x > 3000);
  const changed = (change: Partial<typeof facility>) =>
    scene.facilities.map((each) => (each === facility ? { ...each, ...change } : each));
  expect(await update({ ...scene, facilities: changed({ lvl: 5 }) })).toEqual(['habitat 5']);
  expect(await update({ ...scene, facilities: changed({ lvl: 5, dim: !facility.dim }) })).toEqual([]);
  expect(life.gone).toHaveBeenCalledTimes(1);

  const clears = scene.clears.filter(({ isl }) => isl !== 'fire');
  expect(await update({ ...scene, facilities: changed({ lvl: 5 }), clears })).toEqual(['ground fire']);
  const obstacles = scene.obstacles.filter(({ id }) => id !== 'ice_3');
  expect(await update({ ...scene, facilities: changed({ lvl: 5 }), clears, obstacles })).toEqual([
    'scenery ice',
  ]);
  await update({ ...scene, facilities: [] });
  expect(life.gone).toHaveBeenCalledTimes(1 + scene.facilities.length);
});

it('celebrates a bridge when it opens, not when it is first seen open', async () => {
  const update = newWorld();
  await update(scene);
  expect(onOpened).not.toHaveBeenCalled();
  const [bridge, ...others] = scene.bridges;
  await update({ ...scene, bridges: [{ ...bridge, open: false }, ...others] });
  await update(scene);
  expect(onOpened.mock.calls).toEqual([[bridge]]);
});
