// @vitest-environment happy-dom
import { Container } from 'pixi.js';
import { expect, it } from 'vitest';
import { colourRamp, curve, type EmitterDef, layDecal, particleSystem, strokeSet, tickDecals } from './index';
import { layOutSheet, SHEET_WIDTH } from './sheet-layout';

/**
 * Tests the engine's curves, particles, strokes, decals and sheet layout without loading any art.
 * A constant stands in for chance and time passes only in the steps given, so counts and alphas
 * can be worked out by hand.
 */
const steady = () => 0.5;

/**
 * One container serves as all three layers, since the particle test looks only at the count.
 */
function layers() {
  const layer = new Container();
  return { normal: layer, add: layer, top: layer };
}

it('curves are flat at each key, and ramps mix each channel', () => {
  const there = curve([0, 0, 0.5, 1, 1, 0]);
  // Shares outside the keys, -1 and 2, take the value of the nearest end.
  expect([-1, 0.25, 0.5, 0.75, 2].map(there)).toEqual([0, 0.5, 1, 0.5, 0]);
  // A share of 0.25 is half way to the key at 0.5, and easing out gives 1 - 0.5³.
  expect(curve([0, 0, 0.5, 1, 1, 0], 'out')(0.25)).toBe(0.875);
  // Half of 255 is 127.5, cut to 127 or 0x7f in both channels.
  expect(colourRamp([0xff0000, 0x0000ff])(0.5)).toBe(0x7f007f);
});

it('particles keep to the budget, and a stream owes what a step is too short for', () => {
  const system = particleSystem(layers(), 5, steady);
  // At 14 a second a step owes about 0.23 of a particle: 0.93 after four steps and 1.17 after the
  // fifth, when the first one appears.
  const def: EmitterDef = { frames: 'glow', rate: 14, life: 0 };
  const counts = Array.from({ length: 5 }, () => {
    system.stream(def, 0, 0, 0, 1 / 60);
    return system.count;
  });
  expect(counts).toEqual([0, 0, 0, 0, 1]);
  system.emit(def, 0, 0, 0, 0);
  expect(system.count).toBe(1);
  // One is alive already, so only four of the fifty fit.
  system.emit(def, 0, 0, 0, 50);
  expect(system.count).toBe(5);
  // Even without a life they show for a moment.
  system.update(0.04);
  expect(system.count).toBe(5);
  system.update(0.02);
  expect(system.count).toBe(0);
});

it('a closed stroke ends where it began, and strokes not drawn again vanish', () => {
  const parent = new Container();
  const strokes = strokeSet(parent, 'normal');
  strokes.begin();
  strokes.stroke([0, 0, 10, 0, 10, 10], 3, 4, 99, 0xffffff, 1, true);
  strokes.end();
  const [mesh] = parent.children;
  // The path is 10 pixels wide, which leaves under 6 for the stroke's thickness and anything past
  // the corners.
  expect(mesh.getBounds().width).toBeLessThan(16);
  strokes.begin();
  strokes.end();
  // The mesh is hidden and still at hand, not destroyed.
  expect(mesh.visible).toBe(false);
});

it('a decal waits, appears, and leaves by itself', () => {
  const ground = new Container();
  const { sprite } = layDecal(ground, 'fire_scorch', 5, 6, 100, {
    delay: 0.3,
    life: 1,
    fade: 0.5,
    alpha: 0.6,
  });
  // The age is now -0.1, still waiting.
  tickDecals(0.2);
  expect(sprite.alpha).toBe(0);
  // At an age of 0.2 it has fully appeared, which took 0.08, and doesn't leave before 0.5.
  tickDecals(0.3);
  expect(sprite.alpha).toBeCloseTo(0.6);
  // An age of 1.2 is past its life, so the sprite leaves the container.
  tickDecals(1);
  expect(ground.children).toEqual([]);
});

it.each(['super-v2', 'super-v2b'] as const)('the frames of %s lie apart on their sheet', (sheet) => {
  const { height, places } = layOutSheet(sheet);
  const frames = [...places.values()];
  // The comparisons are strict, so frames may share an edge.
  const overlapping = frames.filter((one) =>
    frames.some(
      (other) =>
        other !== one &&
        one.x < other.x + other.width &&
        other.x < one.x + one.width &&
        one.y < other.y + other.height &&
        other.y < one.y + one.height,
    ),
  );
  const outside = frames.filter(
    ({ x, y, ...size }) => x + size.width > SHEET_WIDTH || y + size.height > height,
  );
  expect([overlapping, outside]).toEqual([[], []]);
});
