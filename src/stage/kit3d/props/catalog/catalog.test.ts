/*
 * Checks the sizes and turns worked out from the catalogue's numbers, then the loader with a fake
 * in place of real files. Loads are remembered for the whole module, so the order of the calls in
 * the last test matters.
 */
import { BoxGeometry, Group, Mesh } from 'three';
import { expect, it, vi } from 'vitest';
import { fitArenaCover, fitExploreProp, loadProp3, propYaw } from '.';

it('fits covers to their cell and props to their obstacle, up to a height', () => {
  // The width rule allows a scale of 149.76 and the height rule 112 / 0.8369 = 133.8, so height
  // decides. For the flatter bramble cover it allows 237.8, and width decides.
  expect(fitArenaCover('hollow_cover_2', 200).height).toBeCloseTo(112);
  expect(fitArenaCover('bramble_cover_1', 200)).toMatchObject({ s: expect.closeTo(149.76), dz: 20 });
  expect(fitExploreProp('ruin_pillar_round', 10)?.s).toBeCloseTo(22.02);
  expect(fitExploreProp('ruin_pillar_round', 60)?.height).toBeCloseTo(130);
  // `constructor` is inherited by every object, so a plain index would find something; only own
  // keys count.
  expect([fitExploreProp('rock', 0), fitExploreProp('constructor', 10)]).toEqual([undefined, undefined]);
});

it('turns a model with a front only a little', () => {
  const widest = (key: string) =>
    Math.max(...Array.from({ length: 50 }, (_, seed) => Math.abs(propYaw(key, seed))));
  // Half of the 1.2 radian span lies on either side of zero.
  expect(widest('reef_rock')).toBeLessThanOrEqual(0.6);
  expect(widest('rock')).toBeGreaterThan(5);
});

it('shares a load, bakes the placement in, and tries again after any failure', async () => {
  const scene = new Group().add(new Mesh(new BoxGeometry()).translateY(0.5));
  scene.scale.setScalar(2);
  const load = vi
    .fn()
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValueOnce(new Group())
    .mockResolvedValue(scene);
  expect(await loadProp3('no such model', load)).toBeUndefined();
  expect(await loadProp3('rock', load)).toBeUndefined();
  expect(await loadProp3('rock', load)).toBeUndefined();
  const [first, second] = await Promise.all([loadProp3('rock', load), loadProp3('rock', load)]);
  // The box reaches (0.5, 1, 0.5) after its own shift, and the parent's scale of 2 doubles that.
  expect(first?.geo.boundingBox?.max.toArray()).toEqual([1, 2, 1]);
  expect(second).toBe(first);
  // The unknown key never reaches the loader, the rejection and the empty scene cost one call
  // each, and the two parallel requests share the third.
  expect(load.mock.calls).toEqual(new Array(3).fill(['/models/props3/rock.glb']));
});
