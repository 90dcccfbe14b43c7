/*
 * Builds a small scene with a fake renderer and drains `uploadSteps`, to see which textures are
 * uploaded and in how many steps.
 */
import { Mesh, MeshBasicMaterial, Scene, Texture } from 'three';
import { expect, it, vi } from 'vitest';
import { nullRenderer } from '../../../kit3d/testing/null-renderer';
import { uploadSteps } from './first-draws';

it('gives the card one picture a step: what shows, also what only the shader knows of, and nothing left from before', () => {
  const [map, painted, hidden, old] = ['map', 'painted', 'hidden', 'old'].map((name) =>
    Object.assign(new Texture(), { name }),
  );
  const shown = new Mesh(undefined, new MeshBasicMaterial({ map }));
  const unseen = new Mesh(undefined, new MeshBasicMaterial({ map: hidden }));
  unseen.visible = false;
  // The material's own `map` must win over `old`, `paint` is known to the shader alone, and `size`
  // is no texture.
  const uniforms = { map: { value: old }, paint: { value: painted }, size: { value: 3 } };
  const initTexture = vi.fn();
  const renderer = Object.assign(nullRenderer(), { initTexture, properties: { get: () => ({ uniforms }) } });
  // The clone shares its material, so its textures must not be uploaded twice.
  const steps = uploadSteps({ renderer, scene: new Scene().add(shown, shown.clone(), unseen) });
  const uploaded = [...steps].map((_, step) => initTexture.mock.calls[step][0].name);
  expect([uploaded, initTexture.mock.calls.length]).toEqual([['map', 'painted'], 2]);
});
