// The shipped prop models, read as the game reads them, against what the game expects of them.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Vector3 } from 'three';
import { MeshoptDecoder } from 'three/addons/libs/meshopt_decoder.module.js';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { expect, it } from 'vitest';
import { entriesOf, keysOf } from '../src/game/core/records';
import { triangleCount } from '../src/stage/kit3d/geometry';
import { meshesIn } from '../src/stage/kit3d/models/resources';
import { flattenMesh, PROP_CATALOG, propModelPath } from '../src/stage/kit3d/props/catalog';
import { PROP_KINDS, strewnModelPath } from '../src/stage/match3d/dressing/props/placement-table';
import { PUBLIC_FOLDER } from './paths';

/**
 * Both tests measure through here, so they see the same thing: the first mesh of the model,
 * flattened. A second mesh in the file would go unmeasured.
 */
async function geometryAt(path: string) {
  // A Node buffer may be a window into a larger shared pool, and its `buffer` would then be that
  // whole pool. The copy owns exactly the bytes of the file.
  const bytes = new Uint8Array(readFileSync(join(PUBLIC_FOLDER, path))).buffer;
  const { scene } = await new GLTFLoader().setMeshoptDecoder(MeshoptDecoder).parseAsync(bytes, '');
  return flattenMesh(meshesIn(scene)[0]).geo;
}

it.each(entriesOf(PROP_CATALOG))('%s has the shape that the catalogue says', async (key, { h, rad }) => {
  const geo = await geometryAt(propModelPath(key));
  const size = geo.boundingBox?.getSize(new Vector3()) ?? new Vector3();
  const position = geo.getAttribute('position');
  // One distance from the upright axis per index entry, so a vertex that six triangles share
  // counts six times. Without an index the list is empty, the radius becomes undefined and the
  // comparison with `rad` fails.
  const reaches = Array.from(geo.index?.array ?? [], (vertex) =>
    Math.hypot(position.getX(vertex), position.getZ(vertex)),
  );
  // Not the farthest reach but the 98th percentile: of 1000 sorted entries it takes number 980, so
  // the 19 beyond it may stick out.
  const radius = reaches.sort((a, b) => a - b)[Math.floor(0.98 * reaches.length)];
  expect([Math.max(size.x, size.z), size.y]).toEqual([expect.closeTo(1), expect.closeTo(h)]);
  expect(Math.abs(radius - rad)).toBeLessThan(0.05);
  expect(triangleCount(geo)).toBeLessThanOrEqual(2500);
});

it.each(keysOf(PROP_KINDS))('%s is light enough to strew by the dozen', async (id) => {
  expect(triangleCount(await geometryAt(strewnModelPath(id)))).toBeLessThanOrEqual(420);
});
