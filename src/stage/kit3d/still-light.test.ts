/*
 * Checks which moment of an idle clip becomes the still, how that pose is scaled and framed, and
 * how a shipped model's timeline is cut into clips. The pose tests need neither model file nor
 * renderer: a box and a lid node are driven by a made-up clip, and the chosen pose is compared
 * with hand-computed numbers. The last test parses a real model from the public folder, so it
 * depends on that asset and its clip order.
 */
import { readFileSync } from 'node:fs';
import {
  AnimationClip,
  AnimationMixer,
  BoxGeometry,
  Group,
  Mesh,
  Object3D,
  VectorKeyframeTrack,
} from 'three';
import { MeshoptDecoder } from 'three/addons/libs/meshopt_decoder.module.js';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { describe, expect, it } from 'vitest';
import { creatureClipsPlugin } from './creature-clips';
import { pickStillPose, projectBounds, stillCamera, stillFraming } from './still-light';

/** A unit box whose height and lid follow the given values over a one-second idle. */
function pickAmong(heights: number[], lids: number[]) {
  // There is no lid_R, which lidOpenness then counts as 1, so lid_L alone decides.
  const root = new Group();
  root.add(
    Object.assign(new Mesh(new BoxGeometry()), { name: 'body' }),
    Object.assign(new Object3D(), { name: 'lid_L' }),
  );
  // Five values give keys at 0, 0.25, 0.5, 0.75 and 1. The inner ones coincide with sampled
  // moments (3/12, 6/12, 9/12), which allows exact comparison.
  const times = heights.map((_, i) => i / (heights.length - 1));
  const idle = new AnimationClip('idle', 1, [
    new VectorKeyframeTrack(
      'body.scale',
      times,
      heights.flatMap((height) => [1, height, 1]),
    ),
    new VectorKeyframeTrack(
      'lid_L.scale',
      times,
      lids.flatMap((open) => [1, 1, open]),
    ),
  ]);
  return pickStillPose(root, new AnimationMixer(root).clipAction(idle));
}

describe('the still pose', () => {
  // Lids must reach 0.9 to compete on height. In the second row the 1.2 peak has its lid at 0, so
  // 1.1 wins; in the third none qualifies and the widest lid, 0.5, decides.
  it.each([
    ['the tallest moment', [1, 1.2, 1, 1.1, 1], [1, 1, 1, 1, 1], 0.25],
    ['no blink, however tall', [1, 1.2, 1, 1.1, 1], [1, 0, 1, 1, 1], 0.75],
    ['the most open moment of a sleeper', [1, 1.2, 1, 1.1, 1], [0.1, 0.1, 0.5, 0.1, 0.1], 0.5],
  ])('takes %s', (_, heights, lids, moment) => {
    expect(pickAmong(heights, lids).t).toBe(moment);
  });

  it('is scaled by the first moment, stands on the ground and fills the frame', () => {
    const { pts, k, low } = pickAmong([1, 2, 1], [1, 1, 1]);
    // The first moment is 1 high, so k is 1.8 / 1, though the chosen one is 2 high and reaches
    // down to -1.
    expect([k, low]).toEqual([1.8, -1]);
    expect(Math.min(...pts.map(({ y }) => y))).toBe(0);
    const bounds = projectBounds(stillCamera(), pts);
    const { s, oy } = stillFraming(bounds);
    // Height is the larger extent, so it spans 0.88 either side of the middle, lifted by 0.04.
    expect(bounds.y1 * s + oy).toBeCloseTo(0.92);
    expect(bounds.y0 * s + oy).toBeCloseTo(-0.84);
  });
});

it('cuts a shipped creature’s timeline into clips that start at 0 and close their loops', async () => {
  const file = readFileSync(new URL('../../../public/models/creatures/blazelion.foe.glb', import.meta.url));
  const loader = new GLTFLoader().setMeshoptDecoder(MeshoptDecoder).register(creatureClipsPlugin);
  // Copying gives the parser an ArrayBuffer holding just this file; a Node Buffer may be a view
  // into a larger one.
  const { animations } = await loader.parseAsync(new Uint8Array(file).buffer, '');
  expect(animations.map(({ name }) => name).join(' ')).toBe(
    'idle idle2 walk run attack special windup hit hit_heavy happy sad die dash stun spawn greet taunt sleep',
  );
  const walk = animations[2];
  expect(walk.duration).toBeCloseTo(0.7);
  for (const track of walk.tracks) {
    const size = track.getValueSize();
    expect(track.times[0]).toBe(0);
    // Compares the last key with the first, component by component.
    for (let i = 0; i < size; i++)
      expect(track.values[track.values.length - size + i]).toBeCloseTo(track.values[i], 2);
  }
});
