/*
 * Runs one scene through the keeper twice with a stub renderer, then checks the program's use
 * count, what was compiled, and that the scene got its own material and picture back.
 */
import { Mesh, PerspectiveCamera, Scene, ShaderMaterial, Texture } from 'three';
import { expect, it, vi } from 'vitest';
import { nullRenderer } from '../testing/null-renderer';
import { KeptPrograms } from './kept-programs';

it("holds each program and each material's code once, without its pictures", () => {
  const program = { usedTimes: 1, getUniforms: () => ({}) };
  const compiled: ShaderMaterial[] = [];
  // Records the material at the moment of the call, because keep puts the mesh's own one back
  // right after it.
  const renderer = Object.assign(nullRenderer(), {
    compileAsync: vi.fn(async (mesh: Mesh<never, ShaderMaterial>) => compiled.push(mesh.material)),
  });
  Object.assign(renderer.info, { programs: [program] });
  const picture = new Texture();
  const look = () =>
    new ShaderMaterial({ fragmentShader: 'a', uniforms: { map: { value: picture }, tint: { value: 3 } } });
  const [first, second] = [look(), look()].map((material) => new Mesh(undefined, material));
  const scene = new Scene().add(first, second);
  const worn = first.material;

  const kept = new KeptPrograms(renderer);
  for (let match = 0; match < 2; match++) kept.keep(scene, new PerspectiveCamera());

  // The use it began with plus one from the first round; the second finds the program already
  // held.
  expect(program.usedTimes).toBe(2);
  expect(compiled.map(({ fragmentShader, uniforms }) => [fragmentShader, uniforms])).toEqual([
    ['a', { map: { value: null }, tint: { value: 3 } }],
  ]);
  expect([first.material, worn.uniforms.map.value]).toEqual([worn, picture]);
});
