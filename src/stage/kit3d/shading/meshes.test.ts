/*
 * Checks edge subdivision and the shadow proxies on real three geometry, without a renderer. The
 * first test reads vertex positions back and compares distinct places; the second drives the proxy
 * queue by fake timers, which must be on before the queue is built.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  Float32BufferAttribute,
  Mesh,
  Scene,
  SphereGeometry,
  Vector3,
} from 'three';
import { expect, it, vi } from 'vitest';
import { buildShadowProxies, SHADOW_LAYER } from './shadow-proxies';
import { smoothSkinnedGeometry } from './smooth-mesh';

function places(geometry: BufferGeometry | undefined): Vector3[] {
  const position = geometry?.getAttribute('position');
  return position
    ? Array.from({ length: position.count }, (_, i) => new Vector3().fromBufferAttribute(position, i))
    : [];
}

it('bends new points onto the curve, opens no crack at split normals, and leaves coloured meshes alone', () => {
  const ball = places(smoothSkinnedGeometry(new SphereGeometry(1, 8, 6))?.geometry);
  // Unbent midpoints of the 45 degree edges on the equator would lie at cos 22.5° = 0.924, so this
  // limit proves the bend.
  expect(Math.min(...ball.map((point) => point.length()))).toBeGreaterThan(0.97);
  const box = smoothSkinnedGeometry(new BoxGeometry());
  // 12 triangles become 48. The distinct places are the corners, the edge midpoints and one
  // diagonal midpoint per face.
  expect([box?.tris, new Set(places(box?.geometry).map((point) => point.toArray().join())).size]).toEqual([
    48,
    8 + 12 + 6,
  ]);
  expect(
    smoothSkinnedGeometry(new BoxGeometry().setAttribute('color', new Float32BufferAttribute(72, 3))),
  ).toBeUndefined();
});

it('gives heavy meshes a lighter shadow after a while, skipping those that have left the scene', () => {
  vi.useFakeTimers();
  const [kept, gone] = [0, 1].map(() =>
    Object.assign(new Mesh(new SphereGeometry(50, 90, 60)), { castShadow: true }),
  );
  new Scene().add(kept);
  // The job without a parent comes first, so skipping it must not stop the queue.
  buildShadowProxies([{ mesh: gone }, { mesh: kept }], () => true);
  vi.advanceTimersByTime(1400);
  expect(kept.children).toEqual([]);
  vi.runAllTimers();
  const [proxy] = kept.children.filter((child) => child instanceof Mesh);
  expect([kept.castShadow, proxy.castShadow, proxy.layers.mask, gone.children.length]).toEqual([
    false,
    true,
    1 << SHADOW_LAYER,
    0,
  ]);
  expect(places(proxy.geometry).length / 3).toBeLessThan(2000);
  vi.useRealTimers();
});
