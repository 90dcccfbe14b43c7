/*
 * Checks the cliff rim around one 2000 by 1200 arena in three stages: the height function, the
 * mesh raised from it, and the cuts that open the rim in front of hidden fighters. All tests read
 * the one terrain built at load, so a test that changed it would also change what the others see.
 * Negative y lies behind the floor and y above H in front of it, and the ground's y becomes z in
 * the scene.
 */
import { Mesh, Raycaster, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { boundaryBoundsAt } from '../../../../game/arenas';
import { rimSpec } from '../looks';
import { buildCliffTerrain, segmentClearance } from './cliffs';
import { rimGeometry } from './rim-mesh';
import { makeRimUniforms, RimSeeThrough } from './rim-see-through';

const [W, H] = [2000, 1200];
const cliff = buildCliffTerrain(W, H, rimSpec('canyons'), (x, y) => boundaryBoundsAt(W, H, x, y));

it('is flat inside, rises behind and beside, and falls in front', () => {
  // The middle of the floor comes first, then points 400 units beyond the back, the left side and
  // the front. Only the sign of the height counts, so the shape of the cliffs may change freely.
  const signs = [
    [1000, 600],
    [1000, -400],
    [-400, 600],
    [1000, H + 400],
  ].map(([x, y]) => Math.sign(cliff.terrain(x, y)));
  expect(signs).toEqual([0, 1, 1, -1]);
  // Both ends lie over the flat floor at height 9. A sight line that the rim does not touch has to
  // give exactly this huge number.
  expect(segmentClearance(cliff, { x: 500, y: 9, z: 500 }, { x: 900, y: 9, z: 700 })).toBe(1e9);
});

it('has ground all along the edge of the floor, also where the border bulges, and none over it', () => {
  // Without a material of its own the mesh gets a front-sided one, so the rays from above hit only
  // faces that look up.
  const mesh = new Mesh(rimGeometry(W, H, cliff, 'low'));
  const groundAt = (x: number, z: number) =>
    new Raycaster(new Vector3(x, 5000, z), new Vector3(0, -1, 0)).intersectObject(mesh).length > 0;
  // From 3 to 1943 in steps of 97, 21 places are probed, each 5 units outside the two long edges
  // and once over the middle.
  for (let x = 3; x < W; x += 97)
    expect([groundAt(x, -5), groundAt(x, H + 5), groundAt(x, 600)]).toEqual([true, true, false]);
});

it('opens for at most three hidden fighters, and never for one in the open', () => {
  const uniforms = makeRimUniforms();
  const openCuts = (fighters: { x: number; y: number }[]) => {
    // A new object is made for each call but the uniforms are shared, so the second expectation
    // also needs one update to shut the cuts that the first one opened.
    new RimSeeThrough(uniforms, cliff).update(
      0,
      new Vector3(-600, 400, 600),
      fighters.map((at) => ({ ...at, alive: true })),
    );
    return uniforms.uCut.value.filter((cut) => cut.w > 0).length;
  };
  // Four fighters stand 40 units from the left edge while the camera looks in from x -600, so the
  // left rim hides them all and one has to go without a cut.
  expect(openCuts([400, 500, 600, 700].map((y) => ({ x: 40, y })))).toBe(3);
  expect(openCuts([{ x: 1000, y: 600 }])).toBe(0);
});
