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
const GLOSS = { roughness: 0.3, hueReach: 16 };
const LEAST_WEIGHT = 0.04;

const timelines = new WeakMap<Creature, Timeline>();

export async function toGlb(c: Creature, mesh: Mesh, level: Level): Promise<Uint8Array> {
  await MeshoptEncoder.ready;
  const doc = new Document().setLogger(new Logger(Logger.Verbosity.ERROR));
  doc.createBuffer();
  const skin = skeleton(doc, c);
  const joints = skin.listJoints();
  const lit = doc
    .createMaterial('skin')
    .setRoughnessFactor(ROUGHNESS)
    .setMetallicFactor(0)
    .setExtras(shadingExtras(c, mesh));
  const unlit = doc
    .createMaterial('glow')
    .setExtension('KHR_materials_unlit', doc.createExtension(KHRMaterialsUnlit).createUnlit());
  const shape = doc
    .createMesh()
    .addPrimitive(primitive(doc, c, part(mesh, false), lit))
    .addPrimitive(primitive(doc, c, part(mesh, true), unlit));
  const timeline = timelines.get(c) ?? timelineOf(c);
  timelines.set(c, timeline);
  animate(doc, joints, timeline);
  const scene = doc
    .createScene()
    .addChild(joints[0])
    .addChild(doc.createNode('body').setMesh(shape).setSkin(skin));
  scene.setExtras({
    clips: timeline.marks,
    skullTop: Number((c.onHead(0, 90).at[1] - c.head[1]).toFixed(2)),
  });
  await doc.transform(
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
    .writeBinary(doc);
}

function skeleton(doc: Document, c: Creature): Skin {
  const skin = doc.createSkin();
  const short = (value: number): number => Math.round(value * 1e4) / 1e4;
  for (const bone of c.bones) {
    const { at, turn } = restInParent(c.bones, bone);
    const node = doc.createNode(bone.name).setTranslation([short(at.x), short(at.y), short(at.z)]);
    node.setRotation([short(turn.x), short(turn.y), short(turn.z), short(turn.w)]);
    if (bone.name === 'head') node.setScale([c.headSize, c.headSize, c.headSize]);
    skin.listJoints()[bone.parent]?.addChild(node);
    skin.addJoint(node);
  }
  const inverses = c.bones.flatMap((bone) => restMatrix(bone).invert().toArray());
  return skin.setSkeleton(skin.listJoints()[0]).setInverseBindMatrices(floats(doc, 'MAT4', inverses));
}

function part({ vertices, triangles }: Mesh, glow: boolean): Mesh {
  return compact(
    vertices,
    triangles.filter((_, i) => vertices[triangles[i - (i % 3)]].glow === glow),
  );
}

function primitive(doc: Document, c: Creature, { vertices, triangles }: Mesh, material: Material): Primitive {
  const influences = vertices.flatMap(({ weights }) => strongest(weights));
  const joints = new Uint8Array(influences.map(([bone]) => c.indexOf(bone)));
  return doc
    .createPrimitive()
    .setMaterial(material)
    .setAttribute(
      'POSITION',
      floats(
        doc,
        'VEC3',
        vertices.flatMap(({ at }) => at),
      ),
    )
    .setAttribute(
      'NORMAL',
      floats(
        doc,
        'VEC3',
        vertices.flatMap(({ normal }) => normal),
      ),
    )
    .setAttribute(
      'COLOR_0',
      floats(
        doc,
        'VEC3',
        vertices.flatMap(({ color }) => color.map((channel) => toLinear(clamp01(channel)))),
      ),
    )
    .setAttribute('JOINTS_0', doc.createAccessor().setType('VEC4').setArray(joints))
    .setAttribute(
      'WEIGHTS_0',
      floats(
        doc,
        'VEC4',
        influences.map(([, share]) => share),
      ),
    )
    .setIndices(doc.createAccessor().setType('SCALAR').setArray(new Uint16Array(triangles)));
}

/** Always four pairs of bone and share, summing to 1. */
function strongest(weights: Weights): [string, number][] {
  const best = Object.entries(weights)
    .filter(([, share]) => share > LEAST_WEIGHT)
    .sort((a, b) => b[1] - a[1])
    .slice(0, 4);
  const total = best.reduce((sum, [, share]) => sum + share, 0);
  return [0, 1, 2, 3].map((i) => (best[i] ? [best[i][0], best[i][1] / total] : ['root', 0]));
}

function animate(doc: Document, joints: readonly Node[], { times, tracks }: Timeline): void {
  const animation = doc.createAnimation(TIMELINE_NAME);
  const input = floats(doc, 'SCALAR', times);
  for (const { bone, path, keys } of tracks) {
    const sampler = doc
      .createAnimationSampler()
      .setInput(input)
      .setOutput(floats(doc, path === 'rotation' ? 'VEC4' : 'VEC3', keys.flat()));
    animation
      .addSampler(sampler)
      .addChannel(
        doc.createAnimationChannel().setTargetNode(joints[bone]).setTargetPath(path).setSampler(sampler),
      );
  }
}

function shadingExtras(c: Creature, { vertices }: Mesh): Record<string, unknown> {
  const extras: Record<string, unknown> = {};
  const brightness =
    vertices.reduce((sum, { color: [r, g, b] }) => sum + 0.3 * r + 0.55 * g + 0.15 * b, 0) / vertices.length;
  if (brightness < TONE.dark)
    extras.tone = { gain: Number((1 + TONE.gain * (1 - brightness / TONE.dark)).toFixed(2)) };
  if (c.gloss) {
    // The game's mask compares hues of linear colours.
    const hue = Math.round(
      new Color().setStyle(c.gloss, SRGBColorSpace).getHSL({ h: 0, s: 0, l: 0 }).h * 360,
    );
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
  doc: Document,
  type: 'SCALAR' | 'VEC3' | 'VEC4' | 'MAT4',
  values: readonly number[],
): Accessor {
  return doc.createAccessor().setType(type).setArray(new Float32Array(values));
}
