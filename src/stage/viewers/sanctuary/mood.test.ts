/*
 * Runs five hours through `moodAt` and `applyMood` and compares the numbers that reach the lights,
 * the renderer and the glow uniform.
 */
import { Color, Scene } from 'three';
import { expect, it } from 'vitest';
import { stillLightRig } from '../../kit3d/still-light';
import { applyMood, moodAt } from './mood';
import { newViewUniforms } from './shared';

// Hour -1 must match the night row, which checks the wrap to 23.
it.each([
  // hour, night, dusk, key, sky, fill, exposure, glow
  [3, 1, 0, 1.248, 0.555, 0.225, 0.82, 3.7],
  [6, 0.5, 0.509, 2.312, 0.647, 0.338, 0.91, 3.007],
  [12, 0, 0, 3.9, 0.74, 0.45, 1, 1.5],
  [18, 0, 1, 3.12, 0.74, 0.45, 1, 2.3],
  [-1, 1, 0, 1.248, 0.555, 0.225, 0.82, 3.7],
])('lights the hour %d', (hour, ...expected) => {
  const rig = stillLightRig(new Scene());
  // A plain object will do, as just this field is written; with a base exposure of 1 it shows the
  // mood's own factor.
  const renderer = { toneMappingExposure: 0 };
  const uniforms = newViewUniforms();
  const mood = moodAt(hour);
  applyMood(mood, rig, renderer, 1, uniforms);
  const { key, hemi, fill } = rig;
  const lights = [key.intensity, hemi.intensity, fill.intensity, renderer.toneMappingExposure];
  const found = [mood.night, mood.dusk, ...lights, uniforms.uGlowK.value];
  for (const [index, value] of found.entries()) expect(value).toBeCloseTo(expected[index], 2);
  if (mood.night === 1) expect(key.color.getHex()).toBe(new Color(0x9ab0ff).getHex());
});
