// Makes the models of the minions that supers summon: `npm run forge -- minions [name …]`.
import { Document, Logger, NodeIO } from '@gltf-transform/core';
import { ALL_EXTENSIONS } from '@gltf-transform/extensions';
import { meshopt } from '@gltf-transform/functions';
import { MeshoptDecoder, MeshoptEncoder } from 'meshoptimizer';
import { clamp01 } from '../../src/game/core/numbers';
import { mapValues } from '../../src/game/core/records';
import type { ClipMarks } from '../../src/stage/kit3d/creature-clips';
import { ROUGHNESS } from '../creatures/bake/levels';
import { bakeModels } from '../creatures/bake/model';
import { toLinear } from '../creatures/sculpt/color';
import type { Design } from '../creatures/sculpt/creature';
import { join, type Mesh } from '../creatures/sculpt/mesh';
import { showProgress, writePublic } from '../kit/output';
import { crow, cub, herd } from './roamers';
import {
  cagePost,
  mirrorWall,
  poisonTurret,
  post,
  pylon,
  rampart,
  shroom,
  stormTurret,
  totem,
} from './standers';

/** Width of the ink line, about as bold as a fighter's. */
const LINE = 0.12;

/**
 * The keys are both the names on the command line and the names of the files. The values are
 * functions, so that only the models asked for get built.
 */
const MODELS: Record<string, () => Promise<Uint8Array>> = {
  cub: () => rigged(cub, { idle: 'idle', walk: 'walk', attack: 'attack' }, LINE),
  herd: () => rigged(herd, { idle: 'idle', run: 'run' }, LINE),
  // The crow stands with the clip `walk` and flies with `run`. Without a third argument its line
  // has width 0.
  crow: () => rigged(crow, { idle: 'walk', fly: 'run', attack: 'attack' }),
  shroom: () => still(shroom()),
  totem: () => still(totem()),
  'turret-poison': () => still(poisonTurret()),
  'turret-storm': () => still(stormTurret()),
  'minion-post': () => still(post()),
  'minion-wall': () => still(mirrorWall()),
  'minion-post-irongrove': () => still(cagePost()),
  'minion-post-voltstag': () => still(pylon()),
  'minion-post-stonegolem': () => still(rampart()),
};

const io = new NodeIO()
  .registerExtensions(ALL_EXTENSIONS)
  .registerDependencies({ 'meshopt.encoder': MeshoptEncoder, 'meshopt.decoder': MeshoptDecoder });

export async function make(args: string[]): Promise<void> {
  // Both codecs are WebAssembly that loads asynchronously, and they must be ready before a model
  // is read or written.
  await Promise.all([MeshoptEncoder.ready, MeshoptDecoder.ready]);
  // No arguments means all models; a name that is not a key selects nothing.
  const wanted = Object.entries(MODELS).filter(([name]) => args.length === 0 || args.includes(name));
  for (const [done, [name, build]] of wanted.entries()) {
    writePublic(`models/minions/${name}.glb`, await build());
    showProgress('minions', done + 1, wanted.length);
  }
}

/** The light model of a cub-sized creature. `roles` says which of the creatures' clips plays each of its clips. */
async function rigged(design: Design, roles: Record<string, string>, line = 0): Promise<Uint8Array> {
  const doc = await io.readBinary((await bakeModels(design, 0, line)).foe);
  const [scene] = doc.getRoot().listScenes();
  // The scene's extras hold the marks of each clip under the clip's own name. They are replaced by
  // marks under the names of the roles, so for the crow `fly` gets what stood under `run`. Each
  // value in `roles` must therefore be a clip of the design.
  const marks = scene.getExtras().clips as ClipMarks;
  scene.setExtras({ clips: mapValues(roles, (clip) => marks[clip]) });
  return io.writeBinary(doc);
}

/** One primitive with vertex colours, so that the game can draw many of it in one call. */
async function still(pieces: readonly Mesh[]): Promise<Uint8Array> {
  const { vertices, triangles } = join(pieces);
  const doc = new Document().setLogger(new Logger(Logger.Verbosity.ERROR));
  // Accessors made without a buffer take the document's first one, so it has to exist before
  // `triples` is called.
  doc.createBuffer();
  const triples = (values: number[]) =>
    doc.createAccessor().setType('VEC3').setArray(new Float32Array(values));
  // The three attributes keep the order of `vertices`, because the triangles refer to them by
  // index. The indices are stored in 16 bits, so the joined pieces must stay below 65,536
  // vertices; a higher index would wrap round to a wrong vertex. Colours are clamped first and
  // then made linear, as glTF expects of vertex colours.
  const primitive = doc
    .createPrimitive()
    .setMaterial(doc.createMaterial('skin').setRoughnessFactor(ROUGHNESS).setMetallicFactor(0))
    .setAttribute('POSITION', triples(vertices.flatMap(({ at }) => at)))
    .setAttribute('NORMAL', triples(vertices.flatMap(({ normal }) => normal)))
    .setAttribute(
      'COLOR_0',
      triples(vertices.flatMap(({ color }) => color.map((channel) => toLinear(clamp01(channel))))),
    )
    .setIndices(doc.createAccessor().setType('SCALAR').setArray(new Uint16Array(triangles)));
  doc.createScene().addChild(doc.createNode('body').setMesh(doc.createMesh().addPrimitive(primitive)));
  // This comes last because it rewrites the finished geometry: positions are rounded to 11 bits,
  // and the node's transform makes up for the changed scale.
  await doc.transform(meshopt({ encoder: MeshoptEncoder, level: 'high', quantizePosition: 11 }));
  return io.writeBinary(doc);
}
