// @vitest-environment happy-dom
import { BoxGeometry, Group, InstancedMesh, Scene, Texture, Vector3 } from 'three';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { materialsIn, meshesIn } from '../../kit3d/models/resources';
import { LightRig } from '../../kit3d/renderer/light-rig';
import { arenaLook } from '../looks';
import type { ArenaBuilder } from '../scene';
import { arenaOf, matchState, squareWall, stateWith } from '../scene/testing/arena-fixture';
import {
  applyLightingMood,
  buildFloorRelief,
  buildGroundDetail,
  floorDistanceMask,
  GeometryCache,
  kitFor,
  kitSeed,
  paintElementZones,
  prepareDressing,
  scatterDecals,
  tileNoiseTexture,
} from '.';
import { farthestPondPair } from './ground/ground-detail';

// No image files are read here. `loadImage` answers undefined, which is how the element war case
// below gets its missing ground.
vi.mock('../../kit3d/page/textures', () => ({
  loadTexture: () => new Texture(),
  loadImage: async () => undefined,
}));

/**
 * The switches under test are read from the page's query, so setting it replaces a real address.
 * An empty query switches nothing.
 */
const address = (query: string) => history.replaceState(null, '', `?${query}`);
const hasKit = ({ group }: ArenaBuilder) => meshesIn(group).some(({ name }) => name.startsWith('kit-'));
const ONE_WALL = { obstacles: [squareWall(1000, 600, 100)] };

// The address is shared by all cases in this file; a query left behind would change the ones that
// follow.
afterEach(() => address(''));

describe('kits', () => {
  it('are baked ahead only for the maps that draw them', async () => {
    await prepareDressing('passes', 'low');
    // Preparing a map that draws no kit must bake nothing. With `kit=1` the same call bakes it,
    // and the arena then shows it.
    expect(kitFor('granite', kitSeed('passes'))).toBeUndefined();
    address('kit=1');
    await prepareDressing('passes', 'low');
    expect(hasKit(arenaOf(matchState({ mapId: 'passes' }), 'passes'))).toBe(true);
  });

  it.each(['canyons', 'coliseum'] as const)(
    'crown the walls of %s once they are loaded, unless they are switched off',
    async (mapId) => {
      // Builds a fresh arena at each call, because the kit is chosen while an arena is being
      // built.
      const crowned = () => hasKit(arenaOf(matchState({ mapId }), mapId));
      // Holds only while no earlier case has prepared this map, since a loaded kit stays available
      // to later arenas. The last step shows that the switch also wins over a kit already loaded.
      expect(crowned()).toBe(false);
      await prepareDressing(mapId, 'low');
      expect(crowned()).toBe(true);
      address('kit=0');
      expect(crowned()).toBe(false);
    },
  );
});

describe('the geometry cache', () => {
  it('keeps what fits, for one map at a time', () => {
    // A plain box has 24 vertices of 8 floats, so 768 bytes. One fits under 1000 and a second
    // would make 1536, so it is built but not kept.
    const cache = new GeometryCache(1000);
    const build = vi.fn(() => ({ geo: new BoxGeometry() }));
    const asks = [
      ['oasis', 'first'],
      ['oasis', 'first'],
      ['oasis', 'second'],
      ['oasis', 'second'],
      ['passes', 'first'],
      ['oasis', 'first'],
    ] as const;
    const built = asks.map(([mapId, key]) => {
      cache.forMap(mapId, key, build);
      return build.mock.calls.length;
    });
    // Running totals of builds. The first is built and then reused, the second is built twice
    // because it never fits, passes empties the cache, and so the return to oasis builds again.
    expect(built).toEqual([1, 1, 2, 3, 4, 5]);
  });

  it('serves a rematch, but not another layout in the same look', () => {
    const wallAt = (x: number) =>
      arenaOf(stateWith({ obstacles: [squareWall(x, 600)] }), 'commons').site.walls[0].mesh.geometry;
    const [first, rematch, other] = [600, 600, 900].map(wallAt);
    // Compares identity, not shape: the rematch must get the very same geometry object, while the
    // moved wall must get another one.
    expect([first === rematch, first === other]).toEqual([true, false]);
  });
});

it('a plant ducks in front of a fighter, and grows back when the fighter has gone', () => {
  const arena = arenaOf(matchState({ mapId: 'hollow' }), 'hollow');
  const plants = arena.group.getObjectByName('scatter-p0s');
  if (!(plants instanceof InstancedMesh)) throw new Error('no plants');
  // Elements 12 to 14 of an instance's matrix are its translation, so this is where the first
  // plant stands. The skipped middle one is its height.
  const [x, , y] = plants.instanceMatrix.array.slice(12, 15);
  // Carries on from one call to the next, so the arena never sees time run backwards.
  let t = 0;
  const fadeWithFighterAt = (south: number) => {
    // Half a second in small steps, because the fade moves gradually and one update would not show
    // where it settles.
    for (const end = t + 0.5; t < end; t += 0.05) arena.update(t, [{ x, y: y + south, alive: true }]);
    return plants.geometry.getAttribute('aFade').getX(0);
  };
  // The order matters: the fighter first stands 20 behind the plant, which fades to about 0.3,
  // then 40 in front of it, which must bring the same plant back to 1.
  expect([-20, 40].map(fadeWithFighterAt)).toEqual([expect.closeTo(0.3), 1]);
});

it('the motes of a new arena do not keep clear of where the last match ended', () => {
  const clearingOf = ({ group }: ArenaBuilder) => {
    // Nothing is rendered here, so the compile hook is called by hand with a stand-alone shader
    // object. The -1 values match neither expected result, so they would show up if the hook left
    // the uniform alone.
    const shader = {
      uniforms: { uHero: { value: new Vector3(-1, -1, -1) } },
      vertexShader: '',
      fragmentShader: '',
    };
    const [ground] = materialsIn(group.getObjectByName('scatter-ground') ?? new Group());
    Reflect.apply(ground.onBeforeCompile, ground, [shader]);
    return shader.uniforms.uHero.value.toArray();
  };
  const played = arenaOf(stateWith({}), 'hollow', 'showdown', 'high');
  played.update(1, [{ x: 400, y: 300, alive: true }]);
  // Built only after the first arena has moved its clearing, so a value shared between arenas
  // would show here. Both are read at the end, which also proves that the new arena did not reset
  // the old one.
  const fresh = arenaOf(stateWith({}), 'hollow', 'showdown', 'high');
  expect([played, fresh].map(clearingOf)).toEqual([
    [400, 300, 220],
    [0, 0, 0],
  ]);
});

it('dusk dims the light, less so in the hollow, and is gone with the next match', () => {
  address('detailmood=2');
  const scene = new Scene();
  const rig = new LightRig(scene);
  const look = arenaLook('hollow');
  const powers = () => [rig.sun.intensity, rig.hemi.intensity, rig.fill.intensity, scene.backgroundIntensity];
  rig.setLook(look);
  // Taken after `setLook`, as the base for the shares below. The low tier has to leave these
  // numbers exactly as they are.
  const day = powers();
  applyLightingMood(scene, 1, 'low', 'hollow');
  expect(powers()).toEqual(day);
  applyLightingMood(scene, 1, 'high', 'hollow');
  // In the order of `powers`: sun, sky, fill, then background. Each is a share of its daytime
  // value, matched to within 0.0005.
  expect(powers().map((power, index) => power / day[index])).toEqual(
    [0.883, 0.928, 0.883, 0.7].map((share) => expect.closeTo(share, 3)),
  );
  // Setting the look again must restore full strength, otherwise the dimming would pile up from
  // match to match.
  rig.setLook(look);
  expect(powers()).toEqual(day);
});

// Columns are map, tier, query, then the keys of the ground detail and the floor relief. An
// undefined key means that nothing is built. Switching one of the two off leaves the other in
// place, and the low tier has neither.
it.each([
  ['rubble', 'high', '', '1001', 'rh'],
  ['rubble', 'medium', '', '0001', 'rm'],
  ['canyons', 'high', 'relief=0', '0100', undefined],
  ['passes', 'high', 'detailk=nonsense', '0010', 'rh'],
  ['rubble', 'high', 'detail=0', undefined, 'rh'],
  ['rubble', 'low', '', undefined, undefined],
] as const)(
  'the floor of %s on %s with "%s" compiles only what it uses',
  (mapId, tier, query, detail, relief) => {
    address(query);
    expect([
      buildGroundDetail(mapId, tier, stateWith({}), new Set())?.key,
      buildFloorRelief(mapId, tier)?.key,
    ]).toEqual([detail, relief]);
  },
);

it('a trail joins the two farthest ponds, unless they are neighbours', () => {
  // The ends are 900 apart and are joined. With the last pond dropped, the remaining pair is only
  // 300 apart and counts as neighbours.
  const ponds = [0, 300, 900].map((x) => ({ x, y: 0, r: 50 }));
  expect([farthestPondPair(ponds), farthestPondPair(ponds.slice(0, 2))]).toEqual([
    [ponds[0], ponds[2]],
    undefined,
  ]);
});

it('the element war keeps its flat colours when a ground is missing', async () => {
  const repainted = vi.fn();
  const elemZones = ['fire', 'ice', 'water'];
  const { canvas, ready } = paintElementZones({ elemZones, W: 2000, H: 1000 }, 'high', repainted);
  // Waits for the loading to settle, so that the empty list of calls means no repaint came at all
  // and not that it was still to come. The canvas has 1.28 pixels for each unit of the arena.
  await ready;
  expect([canvas.width, canvas.height, repainted.mock.calls]).toEqual([2560, 1280, []]);
});

describe('the textured floor', () => {
  it('knows where it meets a wall', () => {
    const { data, width } = floorDistanceMask(stateWith(ONE_WALL), { dirtBias: 0 }, 3.7).image;
    // Reads the second of four channels along one pixel row, with x scaled from an arena width of
    // 2000.
    const nearness = (x: number) => data?.[(77 * width + Math.floor((x / 2000) * width)) * 4 + 1];
    // Full in the middle of the wall, about half near its edge and nothing farther out. A
    // precision of -1.5 allows a difference of nearly 16.
    expect([1000, 1183, 1400].map(nearness)).toEqual([255, expect.closeTo(128, -1.5), 0]);
  });

  it('has noise without a seam', () => {
    const grey = tileNoiseTexture().image.data ?? [];
    // The picture is 256 pixels wide at 4 bytes each, so 1024 is one row and 1020 the start of its
    // last pixel. Comparing both ends of a row shows whether tiles join smoothly.
    const jumps = Array.from({ length: 256 }, (_, row) =>
      Math.abs(grey[row * 1024] - grey[row * 1024 + 1020]),
    );
    expect(Math.max(...jumps)).toBeLessThan(4);
  });

  it('gets decals by tier, and none where all is wall', () => {
    const laid = (['high', 'medium', 'low'] as const).map((tier) =>
      scatterDecals(new Group(), stateWith(ONE_WALL), 'coliseum', tier),
    );
    // Exact counts work only because the scattering gives the same result on every run for the
    // same map and layout.
    expect(laid).toEqual([68, 47, 0]);
    const group = new Group();
    // With a wall over the whole floor, no decal finds a place, and no empty mesh may be added to
    // the group either.
    expect([
      scatterDecals(group, stateWith({ obstacles: [squareWall(1000, 600, 1000)] }), 'duel', 'high'),
      group.children,
    ]).toEqual([0, []]);
  });
});
