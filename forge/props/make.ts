// Makes the prop models, as one mesh with baked vertex colours each: `npm run forge -- props [part of a name …]`.
import { Document, Logger, NodeIO } from '@gltf-transform/core';
import { ALL_EXTENSIONS } from '@gltf-transform/extensions';
import { meshopt, weld } from '@gltf-transform/functions';
import { MeshoptEncoder } from 'meshoptimizer';
import { clamp01 } from '../../src/game/core/numbers';
import { entriesOf, keysOf } from '../../src/game/core/records';
import { hashSeed } from '../../src/game/core/rng';
import { PROP_CATALOG, type PropKey } from '../../src/stage/kit3d/props/catalog/catalog-table';
import { runRecipe, unitProp } from '../../src/stage/kit3d/props/generator';
import type { MeshRecord } from '../../src/stage/kit3d/props/mesh/mesh-builder';
import { strewnModelPath } from '../../src/stage/match3d/dressing/props/placement-table';
import { showProgress, writePublic } from '../kit/output';
import { catalogDesign, type Design, STREWN_DESIGNS } from './designs';
import { bakeOcclusion } from './occlusion';
import { PICKUP_MESHES } from './pickups';

/**
 * Builds the wanted models one after another and writes each as a compressed GLB. A catalogue prop
 * is grown from several seeds and measured at several turns, and the closest fit wins; a strewn
 * design is grown once. Both are then brought to unit size, darkened by occlusion and encoded.
 * Pickups arrive as finished arrays and go straight to the encoder.
 */
const CANDIDATES = 18;
/**
 * In radians. With 18 seeds and 6 turns, 108 shapes compete for each catalogue key.
 */
const TURNS = [0, 0.15, 0.3, 0.45, 0.6, 0.78];

const io = new NodeIO()
  .registerExtensions(ALL_EXTENSIONS)
  .registerDependencies({ 'meshopt.encoder': MeshoptEncoder });

/**
 * Without arguments everything is made. Otherwise a path needs to contain just one of them, and
 * folders count: `pickups` selects all pickups.
 */
export async function make(args: string[]): Promise<void> {
  // The encoder is WebAssembly and cannot be used before it has loaded.
  await MeshoptEncoder.ready;
  const isWanted = (path: string) => args.length === 0 || args.some((part) => path.includes(part));
  // `build` is deferred, so models that the filter drops cost nothing.
  const models = [
    ...keysOf(PROP_CATALOG).map((key) => ({
      path: `/models/props3/${key}.glb`,
      build: () => catalogMesh(key),
    })),
    ...entriesOf(STREWN_DESIGNS).map(([id, design]) => ({
      path: strewnModelPath(id),
      build: () => grow(design, id, 0),
    })),
  ].filter(({ path }) => isWanted(path));
  for (const [kind, build] of entriesOf(PICKUP_MESHES)) {
    const path = `/models/pickups/${kind}.glb`;
    if (isWanted(path)) writePublic(path, await toGlb(build()));
  }
  for (const [done, { path, build }] of models.entries()) {
    const mesh = build();
    // Has to come before the occlusion, whose cells and ground at y = 0 assume a prop of unit
    // size.
    unitProp(mesh);
    bakeOcclusion(mesh);
    writePublic(path, await toGlb(mesh));
    showProgress('props', done + 1, models.length);
  }
}

function grow(
  { recipe, palette, budget, variant, lod = 0 }: Design,
  name: string,
  candidate: number,
): MeshRecord {
  // The seed depends only on name and candidate, so a rerun grows the same shape. `??` keeps a
  // design's variant even when it is 0.
  return runRecipe(recipe, {
    palette,
    budget,
    lod,
    seed: hashSeed(name) + candidate,
    variant: variant ?? candidate,
  });
}

/** Of several seeds and turns, the one nearest to the catalogue's shape, then brought to its height exactly. */
function catalogMesh(key: PropKey): MeshRecord {
  const { h, rad } = PROP_CATALOG[key];
  const design = catalogDesign(key);
  const candidates = Array.from({ length: CANDIDATES }, (_, candidate) => grow(design, key, candidate))
    .flatMap((mesh) => TURNS.map((turn) => turned(mesh, turn)))
    .map(({ mesh, geo, height, radius }) => {
      // The logarithm makes half and double the height equally bad, at 0.69 each. The radius
      // weighs more, as only the height is corrected afterwards: 0.05 off costs 0.4, like a height
      // wrong by a factor of 1.5.
      const misfit = Math.abs(Math.log(height / h)) + 8 * Math.abs(radius - rad);
      return { mesh, geo, height, misfit };
    });
  const [best] = candidates.sort((a, b) => a.misfit - b.misfit);
  // `geo` shares the mesh's arrays, so this stretches the mesh that is returned.
  best.geo.scale(1, h / best.height, 1);
  return best.mesh;
}

/** A copy at unit size; `geo` lies on the copy's arrays. */
function turned(source: MeshRecord, angle: number) {
  // Sizing and turning write in place, so each turn needs its own copy.
  const mesh = structuredClone(source);
  unitProp(mesh).geo.rotateY(angle);
  // Measured again, since the turn came after the first sizing.
  return { mesh, ...unitProp(mesh) };
}

async function toGlb({ P, N, C }: Pick<MeshRecord, 'P' | 'N' | 'C'>): Promise<Uint8Array> {
  const doc = new Document().setLogger(new Logger(Logger.Verbosity.ERROR));
  doc.createBuffer();
  const triples = (values: Float32Array) =>
    doc.createAccessor().setType('VEC3').setArray(new Float32Array(values));
  const primitive = doc
    .createPrimitive()
    .setMaterial(doc.createMaterial('prop').setMetallicFactor(0).setDoubleSided(true))
    .setAttribute('POSITION', triples(P))
    .setAttribute('NORMAL', triples(N))
    .setAttribute('COLOR_0', triples(C.map(clamp01)));
  doc.createScene().addChild(doc.createNode('prop').setMesh(doc.createMesh().addPrimitive(primitive)));
  // Welding gives the loose triangles an index and merges equal vertices before compression.
  await doc.transform(
    weld(),
    meshopt({ encoder: MeshoptEncoder, level: 'high', quantizePosition: 11, quantizeColor: 10 }),
  );
  return io.writeBinary(doc);
}
