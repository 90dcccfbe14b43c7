/*
 * Checks the scenery from the orders placed for it up to the meshes that are drawn. Scenes come
 * from real save records, one freshly entered and one wholly built, so the rules are tried on
 * sparse and on crowded ground. Where only the choice and place of pieces matter, a recording
 * layer catches the orders and no geometry is made; where grouping, effects or triangle counts
 * matter, a real layer is committed and its meshes are inspected. All randomness and time are
 * fixed, so that a failure can be repeated.
 */
import { Box3, InstancedMesh } from 'three';
import { expect, test } from 'vitest';
import { randomStream } from '../../../../game/core/rng';
import { newSaveRecord } from '../../../../game/meta/new-save';
import { enterSanctuary } from '../../../../game/meta/sanctuary/entering';
import { FIXTURE_TIME } from '../../../../game/meta/testing/fixtures';
import { buildWholeSanctuary } from '../../../../game/meta/testing/sanctuary';
import { distToPoly, pointInPoly, triangleCount } from '../../../kit3d/geometry';
import { sanctuaryScene } from '../../host/sanctuary-scene';
import type { SanctuaryScene, SceneIsland } from '../../protocol/sanctuary';
import { DEPTH_SCALE, newViewUniforms } from '../shared';
import { dressIsland, dressingDensity } from './dress-island';
import { IslandLandmarks } from './far';
import { isKept, isNearRoad, isOccupied, pointsOf, sceneryGround } from './ground';
import { buildGroundCover } from './ground-cover';
import { landmarkFor, pieceKind } from './landmarks';
import { placeScenery } from './place-scenery';
import { type PieceOrder, SceneryLayer } from './scenery-layer';

const NOW = Date.parse(FIXTURE_TIME);
const UNIFORM = { value: 0 };

/**
 * Keeps the orders instead of carrying them out. Only `addPiece` is overridden: what goes through
 * `addShape` still lands in the real layer and does not show up in `orders`.
 */
class Plan extends SceneryLayer {
  readonly orders: PieceOrder[] = [];
  override addPiece(order: PieceOrder): void {
    this.orders.push(order);
  }
}

const layerOf = (detail: 1 | 2 = 1) => new SceneryLayer({ uTime: UNIFORM, detail, sway: false });
const planOf = () => new Plan({ uTime: UNIFORM, detail: 1, sway: false });

/**
 * Gives the wholly built sanctuary, or one just entered with a fixed random stream. Each call
 * starts from a new save, so tests cannot disturb each other's scene.
 */
function sceneOf(isWhole: boolean): SanctuaryScene {
  const save = newSaveRecord('Robin', 'phone');
  if (isWhole) buildWholeSanctuary(save, NOW);
  else enterSanctuary(save, NOW, randomStream(1));
  // Fails with a clear message, and also narrows the type for the call below.
  if (!save.sancMap) throw new Error('entering made no map');
  return sanctuaryScene(save.sancMap, { now: NOW, tier: 'high' });
}

/**
 * Each call gets a new plan and a newly computed ground, so two calls with the same arguments can
 * be compared for equality.
 */
function dressed(scene: SanctuaryScene, island: SceneIsland): PieceOrder[] {
  const plan = planOf();
  dressIsland(plan, island, sceneryGround(scene), dressingDensity(island, 'high'));
  return plan.orders;
}

test('what grows by itself leaves the buildings, roads and obstacles free', () => {
  for (const scene of [sceneOf(false), sceneOf(true)]) {
    const ground = sceneryGround(scene);
    for (const island of scene.islands) {
      const pieces = dressed(scene, island);
      // Guards the loop below, which would pass without checking anything if no piece were placed.
      expect(pieces.length, island.id).toBeGreaterThan(2);
      // Dressing must be repeatable: the same scene and island give the same pieces in the same
      // order, with the same seeds and places.
      expect(dressed(scene, island)).toEqual(pieces);
      const coast = pointsOf(island.coast);
      for (const piece of pieces) {
        const name = `${piece.kind} on ${island.id}`;
        // Being inside the coast is not enough; a piece also keeps more than 18 map pixels from
        // the shoreline.
        expect(pointInPoly(piece.x, piece.y, coast) && distToPoly(piece.x, piece.y, coast) > 18, name).toBe(
          true,
        );
        // The last argument is the margin around the piece: 4 for what is kept free, 0 for what is
        // occupied, and 26 for roads below.
        expect(isKept(ground, piece, 4) || isOccupied(ground, piece, 0), name).toBe(false);
        expect(isNearRoad(ground, piece, 26), name).toBe(false);
      }
    }
  }
});

test('a fence stands as a whole run, and lanterns only on land that is well kept', () => {
  const scene = sceneOf(true);
  const [earth] = scene.islands;
  const fences = dressed(scene, earth).filter(({ kind }) => kind === 'fence');
  expect(fences.length).toBeGreaterThan(0);
  // Fences come in runs of three pieces, so a remainder would mean that a run was broken off.
  expect(fences.length % 3).toBe(0);
  // Counts the lanterns for a density given by hand, in place of the one that `dressingDensity`
  // would work out for the island.
  const lanterns = (density: number) => {
    const plan = planOf();
    dressIsland(plan, earth, sceneryGround(scene), density);
    return plan.orders.filter(({ kind }) => kind === 'lantern').length;
  };
  expect(lanterns(1)).toBeGreaterThan(0);
  expect(lanterns(0.3)).toBe(0);
  // An island without a coast has no inside to put things on; dressing it must return 0 and not
  // fail.
  expect(dressIsland(planOf(), { ...earth, coast: [] }, sceneryGround(scene), 1)).toBe(0);
});

test('an obstacle is drawn until it is cleared, and a decoration if its kind is known', () => {
  const scene = sceneOf(false);
  const obstacle = { ...scene.obstacles[0], cleared: false };
  // Both lists are emptied before `part` is spread over them, so the count comes from the tested
  // entry alone.
  const drawn = (part: Partial<SanctuaryScene>) => {
    const plan = planOf();
    placeScenery(plan, { ...scene, obstacles: [], decor: [], ...part });
    return plan.orders.length;
  };
  expect(drawn({ obstacles: [obstacle] })).toBe(1);
  expect(drawn({ obstacles: [{ ...obstacle, cleared: true }] })).toBe(0);
  expect(drawn({ decor: [{ n: 'boulder', x: 1080, y: 840, w: 80, seed: 1 }] })).toBe(1);
  // `constructor` exists on every plain object, so this fails if the lookup ever takes inherited
  // keys for known kinds.
  expect(drawn({ decor: [{ n: 'constructor', x: 1080, y: 840, w: 80, seed: 1 }] })).toBe(0);
});

// The three cases show the fallback in order: shadow has its own brambles, fire has no tree of its
// own and borrows the meadow's, and an unknown kind becomes a boulder in the island's own theme.
// The seed then picks a variant of the kind, also when it is negative, and a bush flowers in the
// meadow but not in the jungle.
test('landmarks follow the island, then the home island, then are plain rocks', () => {
  expect(landmarkFor('shadow', 'brambles')).toEqual(['thorns', 'bramble']);
  expect(landmarkFor('fire', 'tree')).toEqual(['tree', 'meadow']);
  expect(landmarkFor('ice', 'constructor')).toEqual(['boulder', 'frost']);
  expect(pieceKind('tree', 'meadow', -4)).toBe('conifer');
  expect(pieceKind('bush', 'meadow', 3)).toBe('flowerBush');
  expect(pieceKind('bush', 'jungle', 3)).toBe('bush');
});

test('equal pieces of one island are one draw, and their effects are told', () => {
  const layer = layerOf(2);
  const volcano = { kind: 'volcano', theme: 'ember', x: 0, y: 0, size: 100 } as const;
  // Two volcanoes share a group and so a key; the third differs only in its group, which is enough
  // to make a separate mesh that can be culled by itself.
  for (const group of ['fire', 'fire', 'ice']) layer.addPiece({ ...volcano, seed: 0, group });
  layer.addPiece({ kind: 'palm', theme: 'reef', seed: 2, x: 0, y: 0, size: 10 });
  expect(layer.smokers).toHaveLength(3);
  // At size 100 and height 1 the top is a hundred times the catalogue's figure. Detail 2 halves
  // the puffs and rounds up, which gives the 7.
  expect(layer.smokers[0]).toMatchObject({ n: 7, top: 136 });
  expect(layer.commit()).toBeGreaterThan(0);
  const meshes = layer.root.children.filter((child) => child instanceof InstancedMesh);
  // In the order in which the groups were first used: two volcanoes on fire, one on ice, the palm,
  // and last the single mesh that holds all four shadows.
  expect(meshes.map(({ count }) => count)).toEqual([2, 1, 1, 4]);
  // Seed 0 gives variant 0, which is low enough for a far kind to stay visible; the palm and the
  // shadows are hidden from afar.
  expect(meshes.map(({ userData }) => userData.far)).toEqual([true, true, false, false]);
  // A layer without orders commits without error and draws no triangles.
  expect(layerOf().commit()).toBe(0);
});

test('seen from far, each island that can be bought has a landmark on its own ground, drawn with little', () => {
  const { islands } = sceneOf(false);
  const landmarks = new IslandLandmarks(islands, newViewUniforms(), false);
  // Brings the landmarks fully into view before they are measured; the call with 0 at the end must
  // hide them again.
  landmarks.show(1, 1);
  const figures = landmarks.root.children.filter((child) => child instanceof InstancedMesh);
  const places = figures.map((figure) => {
    const { min, max } = new Box3().setFromObject(figure);
    expect(max.y).toBeGreaterThan(500);
    const { x, z } = min.clone().add(max).multiplyScalar(0.5);
    // The middle of the figure's box is taken back to map pixels, because coasts are given in map
    // y while world z is stretched by `DEPTH_SCALE`.
    return islands.find(({ coast }) => pointInPoly(x, z / DEPTH_SCALE, pointsOf(coast)))?.id;
  });
  // Both the set and the order count here. Earth is absent, as it is the home island and needs no
  // landmark to be bought by.
  expect(places).toEqual(['fire', 'water', 'nature', 'storm', 'shadow', 'ice']);
  const triangles = figures.reduce((sum, { geometry }) => sum + triangleCount(geometry), 0);
  expect(triangles).toBeLessThan(4200);
  landmarks.show(0, 1);
  expect(landmarks.root.visible).toBe(false);
});

test('ground cover suits its island', () => {
  const scene = sceneOf(false);
  const ground = sceneryGround(scene);
  const { root } = buildGroundCover(scene.islands, ground, { uTime: UNIFORM, sway: false, tier: 'high' });
  const names = root.children.map(({ name }) => name);
  expect(names).toContain('flowers:earth');
  expect(names).toContain('tufts:ice');
  expect(names).toContain('lawn');
  // Rejects flowers and mushrooms on ice and fire, and bushes on ice; comparing with an empty list
  // makes a failure print the offending names.
  expect(names.filter((name) => /^(flowers|mushrooms):(ice|fire)|^bushes:ice/.test(name))).toEqual([]);
});
