/*
 * Checks where props are strewn and how PropManager turns them into instanced meshes. Layout is
 * tested on strewProps directly, with real arenas from createDuel. The manager tests run on the
 * "mirror" map with a loader that returns one plain box, and wait for settled before they read
 * counts and matrices back from the meshes. The model cache and the report list are shared by the
 * whole module, so they are emptied after each test.
 */
import {
  BoxGeometry,
  Color,
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  PerspectiveCamera,
  Vector3,
} from 'three';
import { afterEach, expect, it, vi } from 'vitest';
import type { MapId } from '../../../../game/arenas/ids';
import { report } from '../../../../game/core/report';
import { createDuel } from '../../../../game/sim';
import { distanceBetween, pointInPoly } from '../../../kit3d/geometry';
import { loadModelScene } from '../../../kit3d/models/model-loader';
import { meshesIn } from '../../../kit3d/models/resources';
import { PropManager, type PropManagerRequest } from './prop-manager';
import { strewProps } from './strewing';
import { prunePropCache } from './strewn-models';

// A box 2 wide and 6 high becomes 1 wide and 3 high at unit size, which is where the factor 3 in
// heightOf comes from.
vi.mock('../../../kit3d/models/model-loader', () => ({
  loadModelScene: vi.fn(async () => new Group().add(new Mesh(new BoxGeometry(2, 6, 2)))),
}));

const stateOn = (mapId: MapId) => createDuel({ seed: 1, mapId, players: [{ sp: 'blazelion', lvl: 1 }] });
const managerOf = (more: Partial<PropManagerRequest> = {}) =>
  new PropManager({
    group: new Group(),
    state: stateOn('mirror'),
    mapId: 'mirror',
    tier: 'high',
    ambient: new Color(),
    uTime: { value: 0 },
    ...more,
  });
const named = ({ group }: PropManager, name: string) =>
  meshesIn(group)
    .filter((mesh) => mesh instanceof InstancedMesh)
    .filter((mesh) => mesh.name === name);
const matrixOf = (mesh: InstancedMesh, index: number) =>
  new Matrix4().fromArray(mesh.instanceMatrix.array, 16 * index);

afterEach(() => {
  // A model still cached would keep the next test from calling the loader, and its single null
  // answer would not reach the rule it is meant for.
  prunePropCache(new Set());
  report.clear();
});

// The oasis has no placement of its own, so it runs the fallback rules.
it.each(['hollow', 'rubble', 'oasis'] as const)(
  'strews %s alike every time, and never into a wall, a pond or a bush',
  (mapId) => {
    const state = stateOn(mapId);
    const { obstacles, ponds = [], bushes } = state.arena;
    const outlines = [...obstacles.map(({ poly }) => poly ?? []), ...ponds];
    const props = strewProps(state, mapId, 'high').flatMap((batch) => batch.props);
    expect(props.length).toBeGreaterThan(200);
    expect(props.filter(({ x, y }) => outlines.some((poly) => pointInPoly(x, y, poly)))).toEqual([]);
    expect(props.filter((prop) => bushes.some((bush) => distanceBetween(bush, prop) < bush.r))).toEqual([]);
    // The second run must repeat the first exactly, transforms and shades included.
    expect(strewProps(state, mapId, 'high').flatMap((batch) => batch.props)).toEqual(props);
  },
);

it('leaves windy field plants out on the low tier', () => {
  // The coliseum has 11 rules, and two of them are windy plants in the field.
  expect(strewProps(stateOn('coliseum'), 'coliseum', 'low')).toHaveLength(9);
});

it('caps the height of a prop, and shrinks it while it hides a fighter', async () => {
  const manager = managerOf();
  await manager.settled;
  const [mesh] = named(manager, 'modelProps');
  const heightOf = (index: number) => 3 * new Vector3().setFromMatrixScale(matrixOf(mesh, index)).y;
  expect(Math.max(...Array.from({ length: mesh.count }, (_, index) => heightOf(index)))).toBeCloseTo(130);

  const [standing, foot] = [heightOf(0), new Vector3().setFromMatrixPosition(matrixOf(mesh, 0))];
  const camera = new PerspectiveCamera();
  // Camera, prop and fighter stand in one line along z, with the prop between the other two.
  camera.position.set(foot.x, 200, foot.z + 600);
  const heightWith = (fighters: number) => {
    // 90 frames make 1.5 seconds, time enough for the fade to come to rest.
    for (let frame = 0; frame < 90; frame++)
      manager.fadeBlockers(camera, [new Vector3(foot.x, 30, foot.z - 100)], fighters, 1 / 60);
    return heightOf(0);
  };
  // The order counts: the prop shrinks to 2% first, then grows back once no fighter is counted.
  expect([heightWith(1), heightWith(0)]).toEqual([expect.closeTo(0.02 * standing), expect.closeTo(standing)]);
});

it('leaves a gap for a missing model, and ignores one that comes too late', async () => {
  vi.spyOn(console, 'warn').mockImplementationOnce(() => undefined);
  // The first load is that of rock_07. Two of the five mirror rules use it and share the one
  // promise, so three meshes remain.
  vi.mocked(loadModelScene).mockResolvedValueOnce(null);
  const [gapped, gone] = [managerOf(), managerOf()];
  gone.dispose();
  await Promise.all([gapped.settled, gone.settled]);
  expect([gapped, gone].map((manager) => named(manager, 'modelProps').length)).toEqual([3, 0]);
  expect(report.list()).toEqual([]);
});

it('falls back to the model for a rule whose procedural prop fails', async () => {
  const prop = (kind: string) => {
    if (kind === 'bush') throw new Error('empty bush');
    return { geo: new BoxGeometry(), height: 1 };
  };
  const manager = managerOf({ proc: { theme: 'frost', material: new MeshBasicMaterial(), prop } });
  await manager.settled;
  // The 60 stones reach the threshold for two variants and split into 30 and 30; the smaller rules
  // keep one mesh each. Moss is a bush under "frost", so its 20 props come from the model.
  expect(named(manager, 'procProps').map((mesh) => mesh.count)).toEqual([22, 16, 22, 30, 30]);
  expect(named(manager, 'modelProps').map((mesh) => mesh.count)).toEqual([20]);
});
