/*
 * Holds aimCamera to the plain arithmetic of the 2D map, over near, far and vertically stretched
 * views and with points both at the centre and far off the canvas.
 */
import { OrthographicCamera, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { aimCamera } from './camera';
import { DEPTH_SCALE } from './shared';

it('shows every map point on the pixel where the 2D map has it', () => {
  const [width, height] = [844, 390];
  const camera = new OrthographicCamera();
  for (const { cx, cy, s, stretch = 1 } of [
    { cx: 1080, cy: 840, s: 0.542 },
    { cx: -950, cy: 820, s: 1.7 },
    { cx: 1100.4, cy: 900.6, s: 0.085 },
    { cx: 1100.4, cy: 900.6, s: 0.085, stretch: 1.25 },
    { cx: 1100.4, cy: 900.6, s: 0.085, stretch: 1.7 },
  ]) {
    aimCamera(camera, { cx, cy, s, stretch }, width, height);
    for (const [x, y] of [
      [cx, cy],
      [1846, 840],
      [314, 1363],
      [3185, -815],
    ]) {
      const seen = new Vector3(x, 0, y * DEPTH_SCALE).project(camera);
      // Projection gives -1 to 1 with y upward, while canvas pixels start at the top left, so y is
      // flipped before it is compared.
      expect(((seen.x + 1) / 2) * width).toBeCloseTo((x - cx) * s + width / 2, 6);
      expect(((1 - seen.y) / 2) * height).toBeCloseTo((y - cy) * s * stretch + height / 2, 6);
      expect(Math.abs(seen.z)).toBeLessThan(1);
    }
  }
});
