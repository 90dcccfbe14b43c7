// Writes a creature as a compressed glTF binary: one skeleton, a lit and an unlit primitive, one timeline.
import {
  type Accessor,
  Document,
  Logger,
  type Material,
  type Node,
  NodeIO,
  type Primitive,
  type Skin,
} from '@gltf-transform/core';
import { ALL_EXTENSIONS, KHRMaterialsUnlit } from '@gltf-transform/extensions';
import { meshopt } from '@gltf-transform/functions';
import { MeshoptEncoder } from 'meshoptimizer';
import { Color, SRGBColorSpace } from 'three';
import { clamp01 } from '../../../src/game/core/numbers';
import { TIMELINE_NAME } from '../../../src/stage/kit3d/creature-clips';
import { restInParent, restMatrix } from '../motion/pose';
import { toLinear } from '../sculpt/color';
import type { Creature } from '../sculpt/creature';
import { compact, type Mesh, type Weights } from '../sculpt/mesh';
import { type Level, ROUGHNESS } from './levels';
import { type Timeline, timelineOf } from './timeline';

/** Dark creatures are lifted by up to `gain` in a match, where they stand small on dark ground. */
const TONE = { dark: 0.42, gain: 0.9 };
/**
 * Degrees of hue accepted on either side of the gloss colour.
 */
const GLOSS = { roughness: 0.3, hueReach: 16 };
/**
 * Weaker shares are dropped before the four strongest are taken.
 */
const LEAST_WEIGHT = 0.04;

/**
 * `toGlb` runs several times for one creature while the triangle budget shrinks, and the timeline
 * does not depend on the mesh. It is kept from the first run, so a creature must not change its
 * bones or motion after that.
 */
const timelines = new WeakMap<Creature, Timeline>();

export async function toGlb(creature: Creature, mesh: Mesh, level: Level): Promise<Uint8Array> {
  // The encoder is WebAssembly and cannot be used until it has loaded.
  await MeshoptEncoder.ready;
  const document = new Document().setLogger(new Logger(Logger.Verbosity.ERROR));
  document.createBuffer();
  const skin = skeleton(document, creature);
  const joints = skin.listJoints();
  const lit = document
    .createMaterial('skin')
    .setRoughnessFactor(ROUGHNESS)
    .setMetallicFactor(0)
    .setExtras(shadingExtras(creature, mesh));
  const unlit = document
    .createMaterial('glow')
    .setExtension('KHR_materials_unlit', document.createExtension(KHRMaterialsUnlit).createUnlit());
  // The split follows the vertices' `glow`; both parts share one skin and one timeline.
  const shape = document
    .createMesh()
    .addPrimitive(primitive(document, creature, part(mesh, false), lit))
    .addPrimitive(primitive(document, creature, part(mesh, true), unlit));
  const timeline = timelines.get(creature) ?? timelineOf(creature);
  timelines.set(creature, timeline);
  animate(document, joints, timeline);
  // Adding the first joint brings in the whole skeleton, as the other bones hang below it.
  const scene = document
    .createScene()
    .addChild(joints[0])
    .addChild(document.createNode('body').setMesh(shape).setSkin(skin));
  // Travels with the file for the game to read: where the clips lie on the single timeline, and
  // how far the top of the skull, with the hat's lift, is above the head's own point.
  scene.setExtras({
    clips: timeline.marks,
    skullTop: Number((creature.onHead(0, 90).at[1] - creature.head[1] + creature.hatLift).toFixed(2)),
  });
  // Comes last, once geometry and animation are complete. The levels differ here in their bits for
  // positions and colours, so the same mesh takes fewer bytes as a foe.
  await document.transform(
    meshopt({
      encoder: MeshoptEncoder,
      level: 'high',
      quantizePosition: level.positionBits,
      quantizeColor: level.colorBits,
      quantizeWeight: 8,
    }),
  );
  return new NodeIO()
    .registerExtensions(ALL_EXTENSIONS)
    .registerDependencies({ 'meshopt.encoder': MeshoptEncoder })
    .writeBinary(document);
}

/**
 * Relies on parents standing before their children in `creature.bones`: a parent is looked up
 * among the joints added so far, and a bone whose parent is not there yet would stay unattached.
 * The first bone is the skeleton's root.
 */
function skeleton(document: Document, creature: Creature): Skin {
  const skin = document.createSkin();
  // Four decimals, so 0.123456 becomes 0.1235.
  const short = (value: number): number => Math.round(value * 1e4) / 1e4;
  for (const bone of creature.bones) {
    const { at, turn } = restInParent(creature.bones, bone);
    const node = document.createNode(bone.name).setTranslation([short(at.x), short(at.y), short(at.z)]);
    node.setRotation([short(turn.x), short(turn.y), short(turn.z), short(turn.w)]);
    // Children of the head inherit this scale.
    if (bone.name === 'head') node.setScale([creature.headSize, creature.headSize, creature.headSize]);
    skin.listJoints()[bone.parent]?.addChild(node);
    skin.addJoint(node);
  }
  // One matrix for each bone in the order of the joints, since glTF pairs the two lists by index.
  // `toArray` writes columns first, as glTF expects.
  const inverses = creature.bones.flatMap((bone) => restMatrix(bone).invert().toArray());
  return skin.setSkeleton(skin.listJoints()[0]).setInverseBindMatrices(floats(document, 'MAT4', inverses));
}

/**
 * A triangle goes by its first corner: indices 6, 7 and 8 all look at 6, so its three entries are
 * kept or dropped together, and a triangle of mixed corners lands in exactly one part.
 */
function part({ vertices, triangles }: Mesh, glow: boolean): Mesh {
  return compact(
    vertices,
    triangles.filter((_, index) => vertices[triangles[index - (index % 3)]].glow === glow),
  );
}

function primitive(
  document: Document,
  creature: Creature,
  { vertices, triangles }: Mesh,
  material: Material,
): Primitive {
  // Four pairs for every vertex, in vertex order. Joints and weights are both read from this list
  // and so stay in step.
  const influences = vertices.flatMap(({ weights }) => strongest(weights));
  // Bytes hold bone indices up to 255; a larger skeleton would need a wider array.
  const joints = new Uint8Array(influences.map(([bone]) => creature.indexOf(bone)));
  // Colours are clamped and made linear because glTF reads vertex colours as linear. The triangle
  // indices are 16 bits wide, so a part must stay within 65,536 vertices or they would wrap round.
  return document
    .createPrimitive()
    .setMaterial(material)
    .setAttribute(
      'POSITION',
      floats(
        document,
        'VEC3',
        vertices.flatMap(({ at }) => at),
      ),
    )
    .setAttribute(
      'NORMAL',
      floats(
        document,
        'VEC3',
        vertices.flatMap(({ normal }) => normal),
      ),
    )
    .setAttribute(
      'COLOR_0',
      floats(
        document,
        'VEC3',
        vertices.flatMap(({ color }) => color.map((channel) => toLinear(clamp01(channel)))),
      ),
    )
    .setAttribute('JOINTS_0', document.createAccessor().setType('VEC4').setArray(joints))
    .setAttribute(
      'WEIGHTS_0',
      floats(
        document,
        'VEC4',
        influences.map(([, share]) => share),
      ),
    )
    .setIndices(document.createAccessor().setType('SCALAR').setArray(new Uint16Array(triangles)));
}

/** Always four pairs of bone and share, summing to 1. */
function strongest(weights: Weights): [string, number][] {
  // With shares of 0.5, 0.3, 0.15, 0.03 and 0.02 the last two fall away and the rest are divided
  // by 0.95, giving about 0.53, 0.32 and 0.16.
  const best = Object.entries(weights)
    .filter(([, share]) => share > LEAST_WEIGHT)
    .sort((first, blue) => blue[1] - first[1])
    .slice(0, 4);
  const total = best.reduce((sum, [, share]) => sum + share, 0);
  // Free places name the root with a share of 0: the attribute needs four entries, and these do
  // not move the vertex.
  return [0, 1, 2, 3].map((index) => (best[index] ? [best[index][0], best[index][1] / total] : ['root', 0]));
}

function animate(document: Document, joints: readonly Node[], { times, tracks }: Timeline): void {
  const animation = document.createAnimation(TIMELINE_NAME);
  // One accessor of times serves all tracks, so each track needs a key for every time.
  const input = floats(document, 'SCALAR', times);
  for (const { bone, path, keys } of tracks) {
    // Rotations are quaternions of four numbers; the other paths have three.
    const sampler = document
      .createAnimationSampler()
      .setInput(input)
      .setOutput(floats(document, path === 'rotation' ? 'VEC4' : 'VEC3', keys.flat()));
    animation
      .addSampler(sampler)
      .addChannel(
        document.createAnimationChannel().setTargetNode(joints[bone]).setTargetPath(path).setSampler(sampler),
      );
  }
}

function shadingExtras(creature: Creature, { vertices }: Mesh): Record<string, unknown> {
  const extras: Record<string, unknown> = {};
  // A plain mean over the vertices, not weighted by area, so finely meshed parts count for more.
  const brightness =
    vertices.reduce((sum, { color: [red, green, blue] }) => sum + 0.3 * red + 0.55 * green + 0.15 * blue, 0) /
    vertices.length;
  // The darker, the stronger: a brightness of 0.21 is half of the limit and gives a gain of 1.45,
  // while black would give 1.9.
  if (brightness < TONE.dark)
    extras.tone = { gain: Number((1 + TONE.gain * (1 - brightness / TONE.dark)).toFixed(2)) };
  if (creature.gloss) {
    // The game's mask compares hues of linear colours.
    const hue = Math.round(
      new Color().setStyle(creature.gloss, SRGBColorSpace).getHSL({ h: 0, s: 0, l: 0 }).h * 360,
    );
    // The range wraps round the colour circle, so its start can be larger than its end: a hue of 5
    // gives [349, 21].
    extras.surface = {
      fur: ROUGHNESS,
      gloss: GLOSS.roughness,
      hue: [(hue + 360 - GLOSS.hueReach) % 360, (hue + GLOSS.hueReach) % 360],
      sat: 0.3,
      val: 0.15,
    };
  }
  return extras;
}

function floats(
  document: Document,
  type: 'SCALAR' | 'VEC3' | 'VEC4' | 'MAT4',
  values: readonly number[],
): Accessor {
  // The values lie flat, so their number must be a multiple of the type's size, such as 3 for
  // VEC3.
  return document.createAccessor().setType(type).setArray(new Float32Array(values));
}
