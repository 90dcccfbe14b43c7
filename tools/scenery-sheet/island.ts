// One island with all that grows and stands on it, without its buildings, rock and clouds.
import { Mesh, MeshStandardMaterial, Shape, ShapeGeometry, Vector2 } from 'three';
import { randomStream } from '../../src/game/core/rng';
import { newSaveRecord } from '../../src/game/meta/new-save';
import { enterSanctuary } from '../../src/game/meta/sanctuary/entering';
import { FIXTURE_TIME } from '../../src/game/meta/testing/fixtures';
import { buildWholeSanctuary } from '../../src/game/meta/testing/sanctuary';
import { sanctuaryScene } from '../../src/stage/viewers/host/sanctuary-scene';
import type { SceneIsland } from '../../src/stage/viewers/protocol/sanctuary';
import {
  buildGroundCover,
  dressIsland,
  dressingDensity,
  placeScenery,
  SceneryLayer,
  sceneryGround,
  sceneryShadowTexture,
} from '../../src/stage/viewers/sanctuary/scenery';
import { DEPTH_SCALE } from '../../src/stage/viewers/sanctuary/shared';
import { openStage } from './stage';

/**
 * Builds a sanctuary from fixed values, dresses one island of it, draws it once and leaves the
 * figures in `data-done`. `isWhole` chooses the fully built sanctuary instead of the one just
 * entered.
 */
export function showIsland(id: SceneIsland['id'], colour: number, scale: number, isWhole: boolean): void {
  const save = newSaveRecord('Robin', 'phone');
  const now = Date.parse(FIXTURE_TIME);
  if (isWhole) buildWholeSanctuary(save, now);
  else enterSanctuary(save, now, randomStream(1));
  if (!save.sancMap) throw new Error('entering made no map');
  const scene = sanctuaryScene(save.sancMap, { now, tier: 'high' });
  const island = scene.islands.find((each) => each.id === id);
  if (!island) throw new Error(`there is no island "${id}"`);
  const xs = island.coast.map(([x]) => x);
  const ys = island.coast.map(([, y]) => y);
  const middle = (values: number[]) => (Math.min(...values) + Math.max(...values)) / 2;
  // Aims at the middle of the box round the coast, 20 map pixels further up. The middle of the
  // box, unlike the mean of the points, does not shift to where the coast has more of them.
  const { stage, render } = openStage({ cx: middle(xs), cy: middle(ys) - 20, s: scale });

  // The clock covers placing, dressing, committing and the ground cover, but neither opening the
  // stage nor drawing.
  const started = performance.now();
  const { uTime } = stage.uniforms;
  const layer = new SceneryLayer({ ...stage.uniforms, detail: 1, sway: false });
  const ground = sceneryGround(scene);
  // The ground comes from the whole scene, but only this island's obstacles are placed.
  placeScenery(layer, { ...scene, obstacles: scene.obstacles.filter(({ isl }) => isl === id) });
  // Treated as owned whatever the save says, here and for the ground cover, so an island that a
  // new player lacks can be looked at as well.
  const pieces = dressIsland(layer, island, ground, dressingDensity({ ...island, owned: true }, 'high'));
  // Comes after both steps that fill the layer, so that its count of triangles includes them all.
  const triangles = layer.commit(sceneryShadowTexture());
  const cover = buildGroundCover([{ ...island, owned: true }], ground, { uTime, sway: false, tier: 'high' });
  const spent = performance.now() - started;
  stage.world.add(layer.root, cover.root, plain(island, colour));
  render();
  // Counts the direct children of the two roots; the plain ground is left out of it.
  const facts = { pieces, triangles, draws: layer.root.children.length + cover.root.children.length };
  // Written after drawing, so whoever waits for the attribute finds the picture there.
  document.body.dataset.done = JSON.stringify({ ...facts, ms: Math.round(spent) });
}

function plain({ coast }: SceneIsland, color: number): Mesh {
  // The quarter turn below takes the shape's y to -z. Negated here, map y 100 ends up at z = 100 *
  // `DEPTH_SCALE`, and the coast is not mirrored.
  const outline = coast.map(([x, y]) => new Vector2(x, -y * DEPTH_SCALE));
  const mesh = new Mesh(
    new ShapeGeometry(new Shape(outline)),
    new MeshStandardMaterial({ color, roughness: 1 }),
  );
  mesh.rotation.x = -Math.PI / 2;
  mesh.receiveShadow = true;
  return mesh;
}
