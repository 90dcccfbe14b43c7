/*
 * Runs the veil without a renderer on a stub site and reads from its uniform how far the clouds
 * have parted, as the player enters the storm, leaves it, enters again and vanishes.
 */
import { Group, Vector3 } from 'three';
import { expect, it } from 'vitest';
import type { ScenerySite } from '../../scenery/site';
import { StormVeil } from './storm-veil';

const RING = { cx: 1000, cy: 500, r: 300, startR: 2000 };

function clearingAfter(storm: StormVeil, player: Vector3 | undefined): number {
  // Two seconds of frames. Each closes a twelfth of the remaining gap (rate 5 times 1/60), which
  // leaves about 0.00003 of it, well within the two digits compared.
  for (let frame = 0; frame < 120; frame++) storm.clearAround(player, 1 / 60);
  const { uClearing } = (storm.mesh.material as unknown as { uniforms: { uClearing: { value: Vector3 } } })
    .uniforms;
  return uClearing.value.z;
}

it('parts the clouds around a player who is in the storm, and closes them once he is out or gone', () => {
  const storm = new StormVeil({
    look: { gasTint: 0xff5a3c },
    state: { ring: RING },
    group: new Group(),
    uniforms: { uRing: { value: new Vector3() } },
  } as unknown as ScenerySite);
  // Has to come first, since clearAround measures from the centre and radius that update writes
  // into uRing.
  storm.update(RING, 0);
  // This is 500 from the centre and so 200 beyond the edge, more than the depth of 50 at which the
  // clouds part wholly. The other place, at z 700, lies 100 inside.
  const inStorm = new Vector3(1000, 20, 1000);
  expect(clearingAfter(storm, inStorm)).toBeCloseTo(1, 2);
  expect(clearingAfter(storm, new Vector3(1000, 20, 700))).toBeCloseTo(0, 2);
  expect(clearingAfter(storm, inStorm)).toBeCloseTo(1, 2);
  expect(clearingAfter(storm, undefined)).toBeCloseTo(0, 2);
});
