/*
 * Checks that patches rebuild snapshot bodies exactly, that damaged ones fail in one known way,
 * and that a guest on a lossy line still sees what the host sent. The first two tests feed random
 * byte runs to the patch functions; the third plays a duel and passes its bodies from sender to
 * receiver. They share one random stream, so an extra draw in one shifts the numbers of the next.
 */
import { expect, it } from 'vitest';
import { pickOne } from '../../core/chance';
import { randomStream } from '../../core/rng';
import { createDuel, snapshot, step } from '../../sim';
import { scenario } from '../../sim/golden/scenarios';
import { HeardBodies, SentBodies } from './bodies';
import { ByteReader } from './bytes';
import { CAPS } from './capabilities';
import { applyPatch, makePatch } from './patches';
import { packNewestFor, packSnapShared, unpackSnap } from './snapshots';

const chance = randomStream(11);
const below = (limit: number) => Math.floor(chance() * limit);
const noise = (size: number, kinds: number) => Uint8Array.from({ length: size }, () => below(kinds));

/** Pieces of one run in another order, with new bytes between them. */
function reworked(run: Uint8Array): Uint8Array {
  const piece = () => run.slice(below(run.length + 1)).slice(0, below(60));
  return Uint8Array.from(
    Array.from({ length: below(12) }, () => [...piece(), ...noise(below(4), 256)]).flat(),
  );
}

it('builds any run of bytes from any other', () => {
  for (let round = 0; round < 2000; round++) {
    // One kind gives a run of equal bytes, which matches itself everywhere; 256 kinds leave few
    // chance repeats.
    const earlier = noise(below(400), pickOne(chance, [1, 3, 256]));
    const wanted = reworked(earlier);
    expect(applyPatch(earlier, new ByteReader(makePatch(earlier, wanted)))).toEqual(wanted);
  }
});

it('takes a damaged patch for what it is, or builds no more than it promised', () => {
  const earlier = noise(300, 4);
  for (let round = 0; round < 2000; round++) {
    const patch = makePatch(earlier, reworked(earlier));
    const damaged = patch.with(below(patch.length), below(256)).slice(0, 1 + below(patch.length));
    const promised = new ByteReader(damaged);
    try {
      expect(applyPatch(earlier, new ByteReader(damaged))).toHaveLength(promised.count());
    } catch (error) {
      // A wrong length lands here too, and fails because an assertion error is no RangeError.
      expect(error).toBeInstanceOf(RangeError);
    }
  }
});

it('brings a guest every snapshot that its line lets through, whole or as changes', () => {
  const state = createDuel(scenario(5, 'showdown').options);
  const [sent, heard] = [new SentBodies(), new HeardBodies()];
  let [heardBody, bytesSent, bytesWhole] = [0, 0, 0];
  for (let tick = 0; tick < 600; tick++) {
    step(state);
    const picture = { ...snapshot(state), evId: tick };
    const body = packSnapShared(picture);
    // Lost steps are added as well. In the silence of 49 steps the host outruns its 32 kept
    // bodies, so the next changes start from nothing.
    sent.add(body);
    const packet = packNewestFor({ caps: CAPS, heardBody }, sent, tick, null);
    const whole = packNewestFor({ caps: {}, heardBody }, sent, tick, null);
    // For a while nothing arrives at all, for longer than either end keeps a body.
    if (chance() < 0.3 || (tick > 200 && tick < 250)) continue;
    expect(unpackSnap(packet, heard)).toEqual(unpackSnap(whole));
    // The guest's report can get lost too, so the host may build on a body older than the guest's
    // newest.
    if (chance() < 0.7) heardBody = heard.last;
    bytesSent += packet.length;
    bytesWhole += whole.length;
  }
  expect(bytesSent).toBeLessThan(bytesWhole / 3);
});
