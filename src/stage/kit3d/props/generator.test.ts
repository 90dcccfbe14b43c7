/*
 * Tests procedural props from single triangles up to cached meshes and materials. The builder and
 * shape tests look at raw arrays, the generator tests run whole recipes and measure the outcome,
 * and the last two follow ownership: when a shared geometry is freed, and when materials or shader
 * programs may be shared. Cached props outlive a test, so the eviction test spies on the very
 * objects it requested.
 */
import { Color, type MeshStandardMaterial, ShaderLib, Vector3, type WebGLRenderer } from 'three';
import { describe, expect, it, vi } from 'vitest';
import type { Shader } from '../shading/patch';
import { buildProcProp, propTriBudget } from './generator';
import { chamferBox } from './mesh/blocks';
import { MeshBuilder } from './mesh/mesh-builder';
import { seededRng } from './mesh/prop-random';
import { curveTube, noisyRock, ringedShaft } from './mesh/shapes';
import { catmullCurve, placed, point, UP, UPRIGHT } from './mesh/space';
import { procProp, retainProcProp } from './prop-cache';
import { procPropMaterial } from './prop-material';
import { PROC_KIND_ORDER, PROP_THEMES } from './themes';

const valuesOf = (name: string, ...request: Parameters<typeof buildProcProp>) =>
  buildProcProp(...request).geo.getAttribute(name).array;

describe('the mesh builder', () => {
  const corner = (x: number, z: number, red: number) => ({
    at: point(x, 0, z),
    colour: new Color(red, 0, 0),
  });

  // In the given order the corners face down, so the builder must swap the last two to face `UP`,
  // and the colours 2 and 3 must swap with them. Scale 2 and the shift by 10 turn x = 1 into 12.
  // The second triangle lies on a line and adds nothing, which leaves three vertices.
  it('winds a triangle to its facing with its colours, places it by the stack, and drops one without area', () => {
    const builder = new MeshBuilder();
    builder.within(placed([10, 0, 0], UPRIGHT, 2), () =>
      builder.triF(corner(0, 0, 1), corner(1, 0, 2), corner(0, 1, 3), UP),
    );
    builder.triF(corner(0, 0, 1), corner(1, 0, 1), corner(2, 0, 1));
    const { P, C, N } = builder.finish();
    expect([...P]).toEqual([10, 0, 0, 10, 0, 2, 12, 0, 0]);
    expect([...C]).toEqual([1, 0, 0, 3, 0, 0, 2, 0, 0]);
    expect(N[1]).toBe(1);
  });

  it.each([
    ['a tube', () => curveTube(catmullCurve([point(0, -1, 0), point(0, 1, 0)]), 2, 6, () => 1).geo],
    [
      'a shaft',
      () => ringedShaft(seededRng(1), { sides: 5, r: 1, h: 2, rings: [[0.5, 0.8]], jit: 0.1, tip: [0, 0] }),
    ],
    ['a rock', () => noisyRock(seededRng(1), { detail: 2 }).translate(0, -0.5, 0)],
    ['a bevelled block', () => chamferBox(point(1, 2, 3), 0.2, true)],
  ])('%s faces outward', (_shape, make) => {
    const builder = new MeshBuilder();
    builder.add(make(), undefined, undefined, { flat: true });
    const { P, N, G } = builder.finish();
    // The product is positive where a face points away from the origin. A reversed face gives a
    // negative value, and a face in a plane through the origin gives 0, which fails too.
    const outward = (vertex: number) =>
      new Vector3().fromArray(P, 3 * vertex).dot(new Vector3().fromArray(N, 3 * vertex));
    expect(Math.min(...G.map((_, vertex) => outward(vertex)))).toBeGreaterThan(0);
  });
});

describe('the generator', () => {
  // Each kind runs with three seeds, and `(k + seed) % 3` takes it through all three levels, with
  // the theme moving on by 5 each time. Thickets also run in every theme at level 2, where their
  // budget is smallest.
  const requests = [
    ...PROC_KIND_ORDER.flatMap((kind, k) =>
      [0, 1, 2].map((seed) => [kind, PROP_THEMES[(k + 5 * seed) % 16], seed, (k + seed) % 3] as const),
    ),
    ...PROP_THEMES.flatMap((theme) => [0, 1].map((seed) => ['thicket', theme, seed, 2] as const)),
  ];

  it.each(requests)(
    'a %s of %s, seed %d, level %d is of unit size and within its budget',
    (kind, theme, seed, lod) => {
      const { geo, tris, height } = buildProcProp(kind, theme, seed, lod);
      const size = geo.boundingBox?.getSize(new Vector3()) ?? new Vector3();
      // The canyon's thicket cannot be thinned below 704.
      expect(tris).toBeLessThanOrEqual(1.01 * propTriBudget(kind, lod));
      // This can be exact, because the lowest vertex has its own height subtracted. The sizes
      // below are scaled and stored as 32-bit floats, so they need a tolerance.
      expect(geo.boundingBox?.min.y).toBe(0);
      expect(Math.max(size.x, size.z)).toBeCloseTo(1, 5);
      expect(size.y).toBeCloseTo(height, 5);
      expect(Object.values(geo.attributes).every(({ array }) => array.every(Number.isFinite))).toBe(true);
    },
  );

  it('repeats itself for a seed, and differs for another of the same variant', () => {
    // Arrays are compared value by value, so one extra or missing random draw in a recipe would
    // show here.
    expect(valuesOf('position', 'tree', 'meadow', 3, 2)).toEqual(
      valuesOf('position', 'tree', 'meadow', 3, 2),
    );
    expect(valuesOf('position', 'tree', 'meadow', 6, 2)).not.toEqual(
      valuesOf('position', 'tree', 'meadow', 3, 2),
    );
  });

  it.each([
    ['log', 'ember', true],
    ['log', 'meadow', false],
    ['mushroom', 'hollow', true],
    ['mushroom', 'meadow', false],
    ['tree', 'cinder', true],
    ['tree', 'no such theme', false],
  ])('a %s of %s glows: %s', (kind, theme, glows) => {
    // An unknown theme still builds a prop, unlike an unknown kind, which throws.
    expect(valuesOf('aGlow', kind, theme, 0, 1).some((glow) => glow > 0)).toBe(glows);
  });

  it('refuses an unknown kind', () => {
    // An inherited name would slip past a check with `in`, so this one shows that only own keys
    // count as kinds.
    expect(() => procProp('constructor', 'meadow', 1, 0)).toThrow('constructor');
  });
});

it('frees an evicted prop at once, but one in use only when its last user lets go', () => {
  const [idle, used] = [1, 2].map((seed) => procProp('stump', 'meadow', seed, 2));
  const [idleFreed, usedFreed] = [idle, used].map(({ geo }) => vi.spyOn(geo, 'dispose'));
  const [first, second] = [retainProcProp(used), retainProcProp(used)];
  expect(procProp('stump', 'meadow', 1, 2)).toBe(idle);
  // Different seeds give separate cache entries; 8 MiB of them is enough to push both stumps out.
  for (let seed = 0, bytes = 0; bytes < 8 * 2 ** 20; seed++)
    bytes += procProp('agave', 'desert', seed, 0).bytes;
  expect(idleFreed).toHaveBeenCalledOnce();
  first.dispose();
  // Disposing of the same handle again must not count twice, or the geometry would be freed while
  // `second` still uses it.
  first.dispose();
  expect(usedFreed).not.toHaveBeenCalled();
  second.dispose();
  expect(usedFreed).toHaveBeenCalledOnce();
});

it('shares a material for equal options, and a program wherever the shader text is equal', () => {
  const uTime = { value: 0 };
  const programOf = (material: MeshStandardMaterial) => {
    // The compile hook replaces the shader strings and adds uniforms, so it gets a copy; the
    // shared `ShaderLib` entry would otherwise carry one material's changes into the next.
    const shader = { ...ShaderLib.standard, uniforms: {} };
    material.onBeforeCompile(shader as Shader, {} as WebGLRenderer);
    return [material.customProgramCacheKey(), shader.vertexShader + shader.fragmentShader];
  };
  // Spelling out a default gives the same material, but `uTime` is compared by identity: a new
  // object with an equal value needs its own material, as its clock is updated separately.
  expect(procPropMaterial({ uTime })).toBe(procPropMaterial({ uTime, sway: true }));
  expect(procPropMaterial({ uTime })).not.toBe(procPropMaterial({ uTime: { value: 0 } }));
  const programs = [{}, { glow: 1 }, { fade: true }, { sway: false }].map((options) =>
    programOf(procPropMaterial({ uTime, ...options })),
  );
  // Four option sets give three keys and three texts. Fewer keys than texts would make different
  // shaders share a program, and more keys would compile the same text twice.
  expect([0, 1].map((part) => new Set(programs.map((program) => program[part])).size)).toEqual([3, 3]);
});
