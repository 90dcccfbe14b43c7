// @vitest-environment happy-dom
import {
  Box3,
  BufferGeometry,
  Group,
  InstancedMesh,
  Material,
  Mesh,
  type Object3D,
  PerspectiveCamera,
  SphereGeometry,
  Texture,
  Vector3,
} from 'three';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { connectPage } from '../../../base/platform/page-services';
import { refreshFlags } from '../../../game/core/flags';
import { report } from '../../../game/core/report';
import type { ArenaObstacle } from '../../../game/sim';
import { rectangleOutline } from '../../kit3d/geometry';
import { LiquidBuilder } from '../../kit3d/liquids';
import { materialsIn, meshesIn } from '../../kit3d/models/resources';
import * as generator from '../../kit3d/props/generator';
import { loadUpgrades } from '../dressing/props/upgrades';
import type { ArenaBuilder, ArenaFighter } from '.';
import { arenaOf, matchState, squareWall, stateWith } from './testing/arena-fixture';

/**
 * Vitest lifts `vi.mock` above the imports, so the list its factory writes to has to be lifted as
 * well. It lets the disposal test see textures that no walk over the meshes would turn up.
 */
const loaded = vi.hoisted((): { dispose(): void }[] => []);
vi.mock('../../kit3d/page/textures', () => ({
  loadTexture: () => {
    const texture = new Texture();
    loaded.push(texture);
    return texture;
  },
}));

// The model is there at once but still comes through a promise, so an arena is first built without
// it, as in a real match.
vi.mock('../../kit3d/models/model-loader', () => ({
  loadModelScene: async () => new Group().add(new Mesh(new SphereGeometry())),
}));

/**
 * The address has to carry the switch before the page is connected, and the upgrades are awaited
 * so that an arena built next can already use them.
 */
async function switchOn(name: string): Promise<void> {
  history.replaceState(null, '', `/?${name}=1`);
  connectPage();
  await loadUpgrades();
}

// The address is reset before the flags are read again, or a switch would leak into the next test.
// `loaded` is emptied in place because the texture mock holds that same array.
afterEach(() => {
  history.replaceState(null, '', '/');
  refreshFlags();
  loaded.length = 0;
  report.clear();
  vi.restoreAllMocks();
});

const named = (arena: ArenaBuilder, name: string): Object3D[] =>
  arena.group.getObjectsByProperty('name', name);

/** Plays frames with the camera low behind the first fighter. */
function player(arena: ArenaBuilder) {
  const camera = new PerspectiveCamera();
  // Kept between calls: a second `play` carries the arena's time on from where the first one
  // stopped.
  let share = 0;
  return (seconds: number, fighters: ArenaFighter[] = []) => {
    // Only the first fighter is kept in view. The game's y becomes the scene's z, and without
    // fighters there is no target and the camera stays where it was.
    const targets = fighters.slice(0, 1).map(({ x, y }) => new Vector3(x, 30, y));
    if (targets.length > 0) camera.position.set(fighters[0].x, 300, fighters[0].y + 900);
    // Sixty frames to a second: `play(0.05)` runs 3 frames, `play(1.5)` runs 90.
    for (let frame = 0; frame < seconds * 60; frame++) {
      share += 1 / 60;
      arena.occlusion(camera, targets, 1 / 60);
      arena.update(share, fighters);
    }
  };
}

describe('building', () => {
  it('makes formations on a painted floor, classic walls on a textured one, and a bank with water of a pond', () => {
    const pond = rectangleOutline({ x: 1400, y: 600 }, 90, 90);
    // The same three obstacles serve both floors, yet the textured one ends up with two walls, so
    // the count of walls can't be taken for the count of obstacles.
    const obstacles = [squareWall(600, 600), squareWall(70, 600), squareWall(1400, 600, 100)];
    const painted = arenaOf(stateWith({ obstacles, ponds: [[...pond]] }));
    expect(painted.site.walls.map((wall) => wall.mesh.name)).toEqual(['formation', 'formation', 'formation']);
    expect(named(painted, 'water').map((water) => water.position.y)).toEqual([4]);

    const textured = arenaOf(stateWith({ obstacles, ponds: [[...pond]] }), 'duel');
    expect(textured.site.walls.map((wall) => wall.mesh.name)).toEqual(['', '']);
    expect(named(textured, 'water').map((water) => water.position.y)).toEqual([5]);
  });

  it('draws solid water that has no pond, and a pond only once', () => {
    const pond = [...rectangleOutline({ x: 400, y: 400 }, 90, 90)];
    // The first pool has its centre on the pond at 400, 400 and must not be drawn again; the
    // second, at 1200, has no pond. One pond and one pool make 2, not 3.
    const water = [400, 1200].map((x) => ({ x, y: 400, rx: 120, ry: 80, ang: 0 }));
    expect(named(arenaOf(stateWith({ water, ponds: [pond] })), 'water')).toHaveLength(2);
  });

  it.each([
    ['coliseum', 'showdown', { mapId: 'coliseum', rules: { mapFeatures: true } }],
    ['heist-temple', 'heist', { arenaKind: 'heist', teamMode: true, rules: { heist: true, timed: true } }],
    ['duel_canyon', 'ranked', { arenaKind: 'duel:canyon' }],
    ['bramble', 'bushwar', { arenaKind: 'bushfield' }],
    ['hollow', 'mutation', { rules: { mutation: true } }],
    ['duel', 'elementwar', { elemZones: true }],
    ['commons', 'livingarena', { mapId: 'commons' }],
  ] as const)('%s as %s leaves the state alone and frees all it made', (mapId, mode, options) => {
    const state = matchState(options);
    // Taken before the arena is built, so that a write to the state while building, playing or
    // disposing shows in the last comparison.
    const before = JSON.stringify(state);
    const arena = arenaOf(state, mapId, mode);
    player(arena)(0.2, [{ x: 500, y: 500, alive: true }]);
    // Gathered after some frames, to include what is made during play, and before `dispose`, which
    // may empty the group.
    const made = [
      ...loaded,
      ...materialsIn(arena.group),
      ...meshesIn(arena.group).map((mesh) => mesh.geometry),
    ];
    // Spies on the prototypes call through and note each `this` in `mock.contexts`, which tells
    // exactly which objects were freed.
    const spies = [Texture, Material, BufferGeometry].map(({ prototype }) => vi.spyOn(prototype, 'dispose'));
    arena.dispose();
    const freed = new Set<unknown>(spies.flatMap((spy) => spy.mock.contexts));
    // Comparing the leftovers with an empty list makes a failure show the leaked resources
    // themselves.
    expect(made.filter((resource) => !freed.has(resource))).toEqual([]);
    expect(arena.group.parent).toBeNull();
    expect(JSON.stringify(state)).toBe(before);
    // A fault that was caught and reported would otherwise pass unnoticed.
    expect(report.list()).toEqual([]);
  });
});

describe('walls', () => {
  it('turn see-through in front of the fighter, hold, and come back fully opaque', () => {
    const arena = arenaOf(stateWith({ obstacles: [squareWall(600, 700), squareWall(1400, 700)] }), 'duel');
    const play = player(arena);
    const [near, far] = arena.site.walls.map((wall) => wall.materials[0]);
    // The near wall covers z 640 to 760. The fighter stands at 610 and the camera at 610 + 900 =
    // 1510, so the wall is between them; the other, 800 to the side, is not.
    play(1, [{ x: 600, y: 610, alive: true }]);
    expect([near.opacity, near.depthWrite, far.transparent]).toEqual([expect.closeTo(0.4), false, false]);
    // With no fighter there is nothing left to hide, but 0.3 s later the wall still holds its 0.4.
    // Only the longer wait brings it back.
    play(0.3);
    expect(near.opacity).toBeCloseTo(0.4);
    play(1.5);
    expect([near.opacity, near.transparent, near.depthWrite]).toEqual([1, false, true]);
  });

  it('of a painted map give way to a plain pane of their own size', () => {
    const arena = arenaOf(stateWith({ obstacles: [squareWall(600, 700), squareWall(1400, 700)] }));
    const play = player(arena);
    const [near, far] = arena.site.walls;
    // The mesh is switched off by its layer and not by `visible`, so both have to be looked at in
    // different ways.
    const shown = ({ mesh, pane }: typeof near) => [mesh.layers.isEnabled(0), pane?.visible];
    play(2, [{ x: 600, y: 610, alive: true }]);
    expect([shown(near), shown(far)]).toEqual([
      [false, true],
      [true, false],
    ]);
    // Should the pane be missing, the far wall is measured instead and its x range around 1400
    // fails the check. The expected box is 600 ± 60 by 700 ± 60.
    const { min, max } = new Box3().setFromObject(near.pane ?? far.mesh);
    expect([min.x, max.x, min.z, max.z].map(Math.round)).toEqual([540, 660, 640, 760]);
    play(1.5);
    expect(shown(near)).toEqual([true, false]);
  });

  it('crack, puff dust and stop hiding anyone once they have collapsed', () => {
    // The test changes `hp` on this very object, and the arena has to notice it in its next
    // frames.
    const tile: ArenaObstacle = { kind: 'wall', x: 600, y: 600, r: 36, hp: 90, maxHp: 90 };
    const arena = arenaOf(stateWith({ obstacles: [tile] }));
    const play = player(arena);
    const [wall] = arena.site.walls;
    const shownMeshes = () => wall.mesh.parent?.children.filter((child) => child.visible).length;
    const whole = shownMeshes() ?? 0;
    // 60 of 90 is exactly two thirds: dust, but no crack yet. One point less adds the crack as one
    // more visible mesh.
    tile.hp = 60;
    play(0.05);
    expect([shownMeshes(), arena.motes.live]).toEqual([whole, 5]);
    tile.hp = 59;
    play(0.05);
    expect(shownMeshes()).toBe(whole + 1);
    tile.hp = 0;
    play(0.5);
    expect([wall.mesh.parent?.visible, wall.occluders, arena.motes.live]).toEqual([false, [], 35]);
  });

  it('that are gates follow the rule: sunk while open, raised when closed', () => {
    const state = matchState({ mapId: 'coliseum', rules: { mapFeatures: true } });
    const gates = state.rules?.mapFeatures?.gates ?? [];
    const arena = arenaOf(state, 'coliseum');
    const lifts = arena.site.walls.flatMap((wall) => wall.lift ?? []);
    // With a single gate the sunk case below would never be tested.
    expect(lifts.length).toBeGreaterThan(1);
    expect(lifts).toHaveLength(gates.length);
    // Set after building, so the lifts must follow the state during play. Gate 0 gets 2 and rises,
    // the others get 0 and sink; lifts and gates are matched by their index.
    for (const [index, gate] of gates.entries()) gate.st = index === 0 ? 2 : 0;
    player(arena)(0.6);
    expect(lifts.map((lift) => lift.visible)).toEqual(gates.map((_, index) => index === 0));
    expect(lifts[0].position.y).toBeCloseTo(0);
  });
});

describe('bushes', () => {
  // Played as the first fighter, whose team 0 decides who counts as an ally or a foe in the table
  // below.
  const hero = { x: 300, y: 300, alive: true, team: 0 };
  const inBush = { x: 1500, y: 600, alive: true, hidden: true };
  const bushArena = () => arenaOf(stateWith({ bushes: [{ x: 1500, y: 600, r: 80 }] }), 'oasis');
  // Bushes are told from other meshes by their `aFade` attribute, whatever their name, since that
  // changes between bush and thicket.
  const bushMeshes = (arena: ArenaBuilder) =>
    meshesIn(arena.group).filter((mesh) => mesh.visible && mesh.geometry.hasAttribute('aFade'));
  // Reads the first entry only, which will do because these arenas have one bush.
  const fadeOf = (arena: ArenaBuilder) => bushMeshes(arena)[0].geometry.getAttribute('aFade').getX(0);

  it.each([
    ['a hidden foe', { ...inBush, team: 1 }, 1],
    ['a revealed foe', { ...inBush, team: 1, reveal: true }, 0.18],
    ['a hidden ally', { ...inBush, team: 0 }, 0.18],
    ['a fallen ally', { ...inBush, team: 0, alive: false }, 1],
  ])('with %s inside', (_who, fighter, fade) => {
    const arena = bushArena();
    const play = player(arena);
    play(1, [hero, fighter]);
    expect(fadeOf(arena)).toBeCloseTo(fade);
    // Once the fighter is gone the bush has to fill out again completely, hence the exact 1.
    play(1, [hero]);
    expect(fadeOf(arena)).toBe(1);
  });

  it('lie down where a closed gate would cut through them', () => {
    // The gate reaches from y 640 to 760 and the bush, with radius 80 around 600, down to 680, so
    // they overlap by 40. A broken gate leaves the bush at full height.
    const gate = { ...squareWall(1500, 700), gate: 0 };
    const fadeBeside = (broken: boolean) => {
      const arena = arenaOf(
        stateWith({ obstacles: [{ ...gate, broken }], bushes: [{ x: 1500, y: 600, r: 80 }] }),
        'oasis',
      );
      player(arena)(1, [hero]);
      return fadeOf(arena);
    };
    expect([false, true].map(fadeBeside)).toEqual([expect.closeTo(0.45), 1]);
  });

  it('stay plain when the generator fails, and become thickets when it works', async () => {
    await switchOn('procProps3d');
    // The generator throws while the arena is being built; the plain bush must remain and the
    // error must be reported, not thrown on.
    const build = vi.spyOn(generator, 'buildProcProp').mockImplementation(() => {
      throw new Error('no thicket');
    });
    expect(bushMeshes(bushArena()).map((mesh) => mesh.name)).toEqual(['bush']);
    expect(report.list().map((entry) => entry.msg)).toEqual(['no thicket']);
    // Restored here and not only in `afterEach`, because the second half needs the real generator
    // under the same switch.
    build.mockRestore();
    expect(bushMeshes(bushArena()).map((mesh) => mesh.name)).toEqual(['thicket']);
  });

  it('become models once those have arrived, unless the arena is gone by then', async () => {
    const [kept, gone] = [0, 1].map(() =>
      arenaOf(matchState({ mapId: 'passes' }), 'passes', 'showdown', 'medium'),
    );
    // Disposed before the first await, so its models can't have arrived yet.
    gone.dispose();
    // The kept arena serves as the clock: once it has its models, the other one has had the same
    // time to add some wrongly.
    await vi.waitFor(() => expect(named(kept, 'cover')).not.toEqual([]));
    expect(named(gone, 'cover')).toEqual([]);
  });
});

it("thins out a map's tall prop while a fighter stands behind it", () => {
  const react = [{ k: 0, x: 900, y: 600, s: 1, rot: 0 }];
  const dressing = { kind: 'seed' as const, glow: '#fff', cover: 0, gates: 0, props: [], react };
  const arena = arenaOf(stateWith({ dressing }));
  // Element 12 of an instance matrix is its x position, so this finds the mesh whose first
  // instance stands at x 900, where `react` puts the prop.
  const prop = meshesIn(arena.group).find(
    (mesh) => mesh instanceof InstancedMesh && mesh.instanceMatrix.array[12] === 900,
  );
  const fadeWithFighterAt = (y: number) => {
    // One call with a step of a whole second stands in for sixty frames, enough for the fade to
    // reach its end value.
    arena.occlusion(new PerspectiveCamera(), [new Vector3(900, 30, y)], 1);
    return prop?.geometry.getAttribute('aFade').getX(0);
  };
  // The prop stands at y 600: a fighter at 560 is behind it and one at 700 in front. The second
  // look uses the same arena, so it also shows the prop returning to 1.
  expect([560, 700].map(fadeWithFighterAt)).toEqual([expect.closeTo(0.3), 1]);
});

it('fills a pond with the procedural liquid, and keeps it wet when that fails', async () => {
  await switchOn('procLiquid3d');
  const pondArena = () => arenaOf(stateWith({ ponds: [[...rectangleOutline({ x: 400, y: 400 }, 90, 90)]] }));
  expect(named(pondArena(), 'liquid')).toHaveLength(1);
  // Patched on the prototype, since the arena makes its own builder out of the test's reach.
  vi.spyOn(LiquidBuilder.prototype, 'pond').mockImplementation(() => {
    throw new Error('liquid geometry is empty');
  });
  // The pond falls back to the plain `water` mesh, so a failing liquid never leaves it dry.
  expect(named(pondArena(), 'water')).toHaveLength(1);
});
