// The ground must lie where the rules let players build, whatever the picture does with its edges.
import { Mesh, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { newSaveRecord } from '../../../../game/meta/new-save';
import {
  BUY_IDS,
  bridges,
  EARTH_FALLS,
  ISLAND_IDS,
  ISLANDS,
  type IslandId,
} from '../../../../game/meta/sanctuary/islands';
import { PLOTS } from '../../../../game/meta/sanctuary/land';
import { FIXTURE_TIME } from '../../../../game/meta/testing/fixtures';
import { buildWholeSanctuary } from '../../../../game/meta/testing/sanctuary';
import { pointInPoly, signedDistance } from '../../../kit3d/geometry';
import { sanctuaryScene } from '../../host/sanctuary-scene';
import type { SceneIsland } from '../../protocol/sanctuary';
import { bridgeBadgeShare, islandStand } from '../../protocol/sanctuary-overview';
import { DEPTH_SCALE, newViewUniforms } from '../shared';
import { boldBridge, boldTimbers, missingPlanks } from './bridges/bold';
import { DeckLine } from './bridges/deck-line';
import { bridgeTimbers, type Timber } from './bridges/timbers';
import { paintGroundSplat } from './ground/splat';
import { buildIsland } from './island';
import { islandRing, outwardNormals, ringOnMap, ringOutline } from './ring';
import { placeFalls } from './sky/falls';

const NOW = Date.parse(FIXTURE_TIME);
const map = buildWholeSanctuary(newSaveRecord('Robin', 'phone'), NOW);
const scene = sanctuaryScene(map, { now: NOW, tier: 'high' });
const rings = new Map(scene.islands.map((island) => [island.id, islandRing(island, 24)]));
const BARE = { roads: [], clears: [], ponds: [] };

function islandOf(id: IslandId): SceneIsland {
  const island = scene.islands.find((each) => each.id === id);
  if (!island) throw new Error(`no ${id}`);
  return island;
}

function ringOf(id: IslandId) {
  return rings.get(id) ?? [];
}

test.each(ISLAND_IDS)('%s has ground wherever one can build, and stays in its part of the map', (id) => {
  const land = ringOnMap(ringOf(id));
  const { x0, y0, x1, y1 } = ISLANDS[id].rect;
  const buildable = id === 'earth' ? PLOTS : ISLANDS[id].outline;
  for (const { x, y } of buildable) expect(signedDistance(x, y, land)).toBeGreaterThan(15);
  for (const facility of scene.facilities.filter((each) => pointInPoly(each.x, each.by, boxOutline(id))))
    expect(signedDistance(facility.x, facility.by, land)).toBeGreaterThan(15);
  for (const { x, y } of land) expect(x > x0 && x < x1 && y > y0 && y < y1).toBe(true);
});

test('a coast may run either way: the ground faces up and the cliff out', () => {
  const island = islandOf('fire');
  const turned = { ...island, coast: [...island.coast].reverse() };
  for (const each of [island, turned]) {
    const ring = islandRing(each, 24);
    const outline = ringOutline(ring);
    outwardNormals(ring).forEach(({ x, z }, index) => {
      expect(pointInPoly(ring[index].x + 4 * x, ring[index].z + 4 * z, outline)).toBe(false);
    });
  }
});

test('the same message gives the same island', () => {
  const pointsOf = (island: SceneIsland) => {
    const model = buildIsland(island, BARE, newViewUniforms(), 1);
    const points = model.group.children.flatMap((mesh) =>
      mesh instanceof Mesh ? [...mesh.geometry.getAttribute('position').array] : [],
    );
    model.dispose();
    return points;
  };
  for (const id of ISLAND_IDS) {
    const [first, second] = [pointsOf(islandOf(id)), pointsOf(islandOf(id))];
    expect(first.every((value, index) => Number.isFinite(value) && value === second[index])).toBe(true);
  }
});

test('the raster knows roads, bare ground, the shore and ponds', () => {
  const spot = { isl: 'earth' as const, x: 1080, y: 840, rx: 100, ry: 60, k: 0.5 };
  const { texture, box } = paintGroundSplat(ringOnMap(ringOf('earth')), {
    roads: [
      [
        [700, 700],
        [900, 700],
      ],
    ],
    clears: [spot],
    ponds: [{ ...spot, y: 1000 }],
  });
  const at = (x: number, y: number) => {
    const column = Math.floor((x - box.x) * box.z * texture.image.width);
    const row = Math.floor((y - box.y) * box.w * texture.image.height);
    const data = texture.image.data ?? [];
    return [0, 1, 2, 3].map((channel) =>
      Math.round((10 * data[4 * (row * texture.image.width + column) + channel]) / 255),
    );
  };
  const shore = ringOnMap(ringOf('earth'))[40];
  expect(at(800, 700)).toEqual([10, 0, 0, 0]);
  expect(at(1080, 840)).toEqual([0, 5, 0, 0]);
  expect(at(1080, 1000)).toEqual([0, 0, 0, 10]);
  expect(at(shore.x, shore.y)[2]).toBeGreaterThan(8);
  expect(at(1080, 600)).toEqual([0, 0, 0, 0]);
});

test('bridges end on the ground, and a broken one has a gap that a whole one lacks', () => {
  const stands = (id: IslandId, { x, z }: Vector3) => pointInPoly(x, z, ringOutline(ringOf(id)));
  scene.bridges.forEach((bridge, index) => {
    const line = new DeckLine(bridge, rings, index);
    expect(stands(bridge.a, line.point(0)) && stands(bridge.b, line.point(1))).toBe(true);
    expect(stands(bridge.a, line.point(0.15)) || stands(bridge.b, line.point(0.85))).toBe(false);
    const gap = line.point(0.68);
    const nearest = (open: boolean) =>
      Math.min(
        ...bridgeTimbers(new DeckLine({ ...bridge, open }, rings, index)).map(({ at }) => at.distanceTo(gap)),
      );
    expect(nearest(true)).toBeLessThan(20);
    expect(nearest(false)).toBeGreaterThan(40);
  });
  expect(scene.bridges).toHaveLength(bridges(map).length);
});

test('wherever the overview shows the islands, bridges lead from coast to coast and past all others', () => {
  for (const form of [0, 1, 2, 3, 4, 5]) {
    const stands = ISLAND_IDS.map((id) => {
      const { x, y, size } = islandStand(id, 1, form);
      return new Vector3(x, y * DEPTH_SCALE, size - 1);
    });
    const isOn = (id: IslandId, at: Vector3) => {
      const { x, y, z: growth } = stands[ISLAND_IDS.indexOf(id)];
      return pointInPoly((at.x - x) / (1 + growth), (at.z - y) / (1 + growth), ringOutline(ringOf(id)));
    };
    scene.bridges.forEach((bridge, index) => {
      const [start, end] = new DeckLine(bridge, rings, index).endsWhere(stands);
      const between = [0.25, 0.5, 0.75].map((share) => start.clone().lerp(end, share));
      expect(isOn(bridge.a, start) && isOn(bridge.b, end)).toBe(true);
      expect(between.some((at) => isOn(bridge.a, at) || isOn(bridge.b, at))).toBe(false);

      const built = (open: boolean) => boldBridge(new DeckLine({ ...bridge, open }, rings, index), stands, 1);
      const others = ISLAND_IDS.filter((id) => id !== bridge.a && id !== bridge.b);
      const planks = boldTimbers(built(bridge.open));
      expect(others.filter((id) => planks.some(({ at }) => isOn(id, at)))).toEqual([]);

      const gap = built(false).course.point(bridgeBadgeShare(1));
      const nearest = (timbers: readonly Timber[]) =>
        Math.min(...timbers.map(({ at }) => at.distanceTo(gap)));
      const deck = nearest(boldTimbers(built(true)));
      expect(nearest(boldTimbers(built(false)))).toBeGreaterThan(2 * deck);
      expect(nearest(missingPlanks(built(false)))).toBeCloseTo(deck, 0);
      expect(missingPlanks(built(true))).toEqual([]);
    });
  }
});

test('falls leave where the map shows them, and no bridge runs through them', () => {
  const lines = scene.bridges.map((bridge, index) => new DeckLine(bridge, rings, index));
  const falls = placeFalls(EARTH_FALLS, rings);
  EARTH_FALLS.forEach(({ x, y }, index) => {
    const { at, outward } = falls[index];
    expect(Math.hypot(at.x + 34 * outward.x - x, (at.z + 34 * outward.z) / DEPTH_SCALE - y)).toBeLessThan(25);
  });
  expect(falls.length).toBeGreaterThanOrEqual(EARTH_FALLS.length + BUY_IDS.length);
  for (const { at } of falls)
    for (const line of lines)
      for (const end of [0, 1])
        expect(
          line
            .point(end)
            .setY(0)
            .distanceTo(new Vector3(at.x, 0, at.z)),
        ).toBeGreaterThan(60);
  expect(placeFalls([], new Map([['earth', ringOf('earth')]]))).toEqual([]);
});

function boxOutline(id: IslandId) {
  const { x0, y0, x1, y1 } = ISLANDS[id].rect;
  return [
    { x: x0, y: y0 },
    { x: x1, y: y0 },
    { x: x1, y: y1 },
    { x: x0, y: y1 },
  ];
}
