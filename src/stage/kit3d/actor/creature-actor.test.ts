/*
 * Runs creature actors through loading, walking, failure, disposal and hats, and judges them by
 * what stands in their scene graph. An actor starts to load as soon as it is made, so the files
 * must be served before the factory is called, and `settled` awaited before its body is measured.
 * Hats and poses are then applied and read back through the names, scales and positions of objects
 * under `root`. The last two tests build bones and a box by hand and need no model file.
 */
import { Bone, Box3, BoxGeometry, Mesh, Vector3 } from 'three';
import { afterEach, expect, it, vi } from 'vitest';
import { findHeadBone, headGroupBones } from '../hats/find-head';
import { HAT3D_SEATS } from '../hats/hat-tables';
import { bodySize } from '../models/body-size';
import { serveShippedFiles } from '../testing/shipped-files';
import { CREATURE_ACTORS } from './creature-actors';
import { restingPose } from './pose';
import { buildProcAnimator } from './procedural';

// Vitest keeps a stubbed global from one test to the next unless it is undone.
afterEach(() => vi.unstubAllGlobals());

it('stands a shipped model on the ground at its height, walks it, and tells of footfalls', async () => {
  serveShippedFiles();
  const actor = CREATURE_ACTORS.blazelion({ stage: 0 });
  await actor.settled;
  actor.root.updateMatrixWorld(true);
  const { min, max } = new Box3().setFromObject(actor.root, true);
  expect([actor.ready(), min.y, max.y]).toEqual([
    true,
    expect.closeTo(0),
    expect.closeTo(bodySize('blazelion', 0).height),
  ]);
  const footfall = vi.fn();
  actor.setFootfall(footfall);
  // Two seconds of walking, long enough for `idle` to fade out. A foot reports nothing in its
  // first seven samples, while its range of heights is still being learned.
  for (let frame = 0; frame < 120; frame++) actor.update({ ...restingPose(), t: 1, dt: 1 / 60, speed: 120 });
  expect(actor.clipWeights().idle).toBeCloseTo(0);
  expect(footfall.mock.calls.length).toBeGreaterThan(8);
});

it('falls back to the hero file, fails without one, and never becomes ready once disposed', async () => {
  serveShippedFiles(/foe|nightraven/);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const actors = [
    CREATURE_ACTORS.blazelion({ cls: 'foe' }),
    CREATURE_ACTORS.nightraven({ cls: 'foe' }),
    CREATURE_ACTORS.blazelion(),
  ];
  // Disposed before its load can finish: `settled` still resolves, but the actor counts neither as
  // ready nor as failed.
  actors[2].dispose();
  await Promise.all(actors.map((actor) => actor.settled));
  expect(actors.map((actor) => [actor.ready(), actor.failed()])).toEqual([
    [true, false],
    [false, true],
    [false, false],
  ]);
});

it.each(Object.keys(HAT3D_SEATS))('seats only the last wished hat, %s, on top of the head', async (id) => {
  serveShippedFiles();
  const actor = CREATURE_ACTORS.blazelion({ stage: 0 });
  // A wish made before the model is there. The later one must replace it, or two hats would be
  // found below.
  actor.setHat('santa', 'blazelion-a');
  await actor.settled;
  actor.setHat(id, 'blazelion-a');
  const hats = actor.root.getObjectsByProperty('name', 'hat3d');
  expect(hats.map((hat) => hat.parent?.name)).toEqual(['head']);
  // The root stands at the origin, so this is the hat's share of the creature's height.
  expect(hats[0].getWorldPosition(new Vector3()).y / actor.height).toBeGreaterThan(0.5);
});

it('tucks a crest away under a closed hat only', async () => {
  serveShippedFiles();
  const actor = CREATURE_ACTORS.swampserpent({ stage: 1 });
  await actor.settled;
  // The crest's scale is read after an update, which poses the body with the new hat on.
  const shownWith = (hat: string | null): boolean => {
    actor.setHat(hat, 'swampserpent');
    actor.update({ ...restingPose(), dt: 1 / 60 });
    return actor.root.getObjectByName('crest')?.scale.y === 1;
  };
  // One actor wears these in turn, so the earmuffs and the bare head also prove that a hidden
  // crest comes back.
  expect(['santa', 'tophat', 'earmuffs', 'beanie', null].map(shownWith)).toEqual([
    false,
    false,
    true,
    false,
    true,
  ]);
});

it('wears a top hat small enough to fit between its horns', async () => {
  serveShippedFiles();
  const sizeOnHead = async (species: 'scorchtalon' | 'magmabull') => {
    const actor = CREATURE_ACTORS[species]({ stage: 1 });
    await actor.settled;
    const [hat, muffs] = ['tophat', 'earmuffs'].map((id) => {
      actor.setHat(id, species);
      return actor.root.getObjectByName('hat3d')?.getWorldScale(new Vector3()).x ?? 0;
    });
    // Each world scale is divided by its hat's own `k`, and the earmuffs then cancel the size of
    // the head. With `k` of 2 and 1, world scales of 1 and 0.5 would give 1: no extra shrinking.
    return hat / HAT3D_SEATS.tophat.k / (muffs / HAT3D_SEATS.earmuffs.k);
  };
  expect(await sizeOnHead('scorchtalon')).toBeCloseTo(1);
  expect(await sizeOnHead('magmabull')).toBeLessThan(0.9);
});

it('takes the first spine bones of a serpent as its head, and trusts eyelids over names', () => {
  const bones = (names: string) => names.split(' ').map((name) => Object.assign(new Bone(), { name }));
  // Out of order on purpose: the lowest number makes the head, not the first place in the list.
  // The group starts with that head, keeps the list's order for the rest and leaves out
  // `spine_04`.
  const spine = bones('spine_04 spine_03 spine_01 spine_02');
  expect(findHeadBone(spine)?.name).toBe('spine_01');
  expect(headGroupBones(spine, spine[2]).map(({ name }) => name)).toEqual([
    'spine_01',
    'spine_03',
    'spine_02',
  ]);
  // The lid hangs from `face`, and that parent wins over the bone named `head`.
  const [head, face, lid] = bones('head face lid_L');
  expect(findHeadBone([head, face.add(lid), lid])).toBe(face);
});

it('rolls a model without a skeleton onto its side when it dies', () => {
  const animator = buildProcAnimator(new Mesh(new BoxGeometry(4, 2, 1)));
  animator.update({ ...restingPose(), dead: 1 });
  // 1.5 radians is just short of a quarter turn, about the x axis along which the creature faces.
  expect([animator.root.rotation.x, animator.root.position.y]).toEqual([1.5, 0.5]);
});
