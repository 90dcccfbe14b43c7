// @vitest-environment happy-dom
import { BoxGeometry, Mesh, MeshBasicMaterial, Scene } from 'three';
import { expect, test, vi } from 'vitest';
import { type ArenaObstacle, createDuel } from '../../../../game/sim';
import { crateStage } from '../../crates/crate-state';
import { blankPiece, type DebrisPool, stepDebrisPiece } from '../../crates/debris';
import { TrainingCrate } from '../../crates/training-crate';
import { VfxSystem } from '../../effects';
import { coverWallRecords } from '../../scene';
import { CoverCrates } from './cover-crates';
import { Pickups } from './pickups';

/**
 * Counts the pieces that still have life left; a pool also holds its spent ones.
 */
const flying = ({ pieces }: DebrisPool) => pieces.filter(({ left }) => left > 0).length;

// Pins both borders: of 100, 33 is still stage 2, 34 to 66 is stage 1, and 67 starts stage 0.
// Health above the maximum counts as undamaged.
test('damage stages', () => {
  expect([0, 33, 34, 66, 67, 120].map((hp) => crateStage(hp, 100))).toEqual([2, 2, 1, 1, 0, 0]);
});

// A fall at 60 comes to rest, while one just faster bounces: 0.32 of 61 is 19.52.
test.each([
  [-60, 0],
  [-61, 19.52],
])('a piece that lands at %i leaves the floor at %f', (speed, rebound) => {
  const piece = { ...blankPiece(), left: 1 };
  piece.velocity.y = speed;
  stepDebrisPiece(piece, 0);
  expect(piece.velocity.y).toBeCloseTo(rebound);
});

test('a power crate reports real blows, and bursts once whether it breaks or vanishes', () => {
  const state = createDuel({
    seed: 'crates',
    mapId: 'coliseum',
    shards: true,
    players: [
      { sp: 'voltfox', lvl: 1 },
      { sp: 'krakling', lvl: 1 },
    ],
  });
  const [first, second, third, ...others] = state.arena.obstacles.filter(({ kind }) => kind === 'powercrate');
  const vfx = new VfxSystem(new Scene());
  const bursts = vi.spyOn(vfx, 'scorch');
  const pickups = new Pickups(new Scene(), state, vfx);
  const hit = vi.fn();
  pickups.crates.hooks.hit = hit;
  // Broken before the first update, so it never gets a view and must not burst later. That is why
  // two scorches are expected below and not three.
  third.broken = true;
  pickups.update(state, 0);
  // Two tiny losses: the one down to 39.995 must pass unnoticed, the one down to 39.9 must be
  // reported.
  first.hp = 39.995;
  second.hp = 39.9;
  pickups.update(state, 0.1);
  expect(hit.mock.calls).toEqual([[second.x, second.y]]);

  first.broken = true;
  // The second crate leaves the list without being marked broken, which must look the same as
  // breaking.
  state.arena.obstacles = state.arena.obstacles.filter((obstacle) => obstacle !== second);
  pickups.update(state, 0.2);
  // A further frame with nothing changed, to show that neither crate bursts again.
  pickups.update(state, 0.3);
  expect(bursts).toHaveBeenCalledTimes(2);
  expect(pickups.crates.bodies.mesh.count).toBe(others.length);
});

test('a broken wall hides nobody, throws its surprise, and rises back to where it stood', () => {
  const rock: ArenaObstacle = { kind: 'rock', x: 0, y: 0, r: 40, cover: true, hp: 240, maxHp: 240 };
  const mesh = new Mesh(new BoxGeometry(), new MeshBasicMaterial());
  // Kept in a variable because the test asks for this very array back, not for an equal one.
  const occluders: never[] = [];
  const record = { mesh, materials: [], fade: 1, hitAt: 0, poly: [], h: 50, occluders };
  coverWallRecords.set(rock, record);
  const cover = new CoverCrates(new Scene(), [rock], new VfxSystem(new Scene()));
  // Set only after `CoverCrates` has adopted the rock, since cover that is already broken at that
  // point throws nothing.
  Object.assign(rock, { broken: true, sur: 2 });
  cover.update(0, 0);
  expect([
    mesh.visible,
    record.occluders === occluders,
    flying(cover.bursts.debris),
    flying(cover.bursts.gems),
  ]).toEqual([false, false, 18, 9]);

  rock.broken = false;
  // After 0.02 s `pop` is only 0.048, so most of the 50 high wall is still under the floor. The
  // next 0.5 s takes it to 1 and the wall exactly home.
  cover.update(5, 0.02);
  expect(mesh.position.y).toBeLessThan(-30);
  cover.update(5.5, 0.5);
  expect([mesh.visible, record.occluders === occluders, mesh.position.y]).toEqual([true, true, 0]);
});

test('a practice crate squashes at a blow, flies apart, and is whole again at once', () => {
  const crate = new TrainingCrate(30);
  crate.update(70, 110, true, 0, 0);
  expect(crate.body.scale.y).toBe(1);
  crate.update(30, 110, true, 0, 0);
  expect([crate.body.scale.y, crate.body.position.y]).toEqual([0.84, -1.6]);
  crate.update(0, 110, false, 0, 0.02);
  expect([crate.body.visible, flying(crate.debris)]).toEqual([false, 21]);
  crate.update(110, 110, true, 0.8, 0.02);
  expect([crate.debrisAlive, crate.body.scale.y, crate.body.position.y]).toEqual([false, 1, 0]);
});
