// A finished model, loaded and posed with the game's own means, so that pictures show what players will see.
import { readFileSync } from 'node:fs';
import {
  type AnimationAction,
  AnimationClip,
  AnimationMixer,
  Box3,
  type BufferAttribute,
  Color,
  type InterleavedBufferAttribute,
  LoopOnce,
  MeshStandardMaterial,
  type Object3D,
  SkinnedMesh,
  Vector3,
} from 'three';
import { MeshoptDecoder } from 'three/addons/libs/meshopt_decoder.module.js';
import { type GLTF, GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { creatureClipsPlugin } from '../../../src/stage/kit3d/creature-clips';
import { collectVertices, pickStillPose } from '../../../src/stage/kit3d/still-light';
import { publicPath } from '../../kit/output';
import { LEVELS, type LevelName } from '../bake/levels';
import { type Form, MODEL_FOLDER, modelIds } from '../forms';
import type { ClipName } from '../motion/clips';

/**
 * Position and normal are in world space, after skinning and the scene's own placing.
 */
export interface PosedVertex {
  readonly at: Vector3;
  readonly normal: Vector3;
  readonly color: Color;
  readonly lit: boolean;
}

export interface Posed {
  readonly vertices: PosedVertex[];
  /**
   * Three entries to a triangle, each an index into `vertices`, which runs on across all meshes.
   */
  readonly triangles: number[];
}

/** How far along its normal a vertex is carried through the skinning, to find the posed normal. */
const NORMAL_PROBE = 0.01;

export class Subject {
  readonly meshes: SkinnedMesh[] = [];
  readonly scene: Object3D;
  readonly clips: readonly AnimationClip[];
  private readonly mixer: AnimationMixer;

  private constructor(gltf: GLTF) {
    this.scene = gltf.scene;
    this.clips = gltf.animations;
    this.mixer = new AnimationMixer(gltf.scene);
    // `posed` reads only the meshes gathered here, so a plain mesh that is not skinned would not
    // be painted.
    gltf.scene.traverse((node) => {
      if (node instanceof SkinnedMesh) this.meshes.push(node);
    });
  }

  static async from(bytes: Uint8Array): Promise<Subject> {
    const loader = new GLTFLoader().setMeshoptDecoder(MeshoptDecoder).register(creatureClipsPlugin);
    // A Node buffer may be a view into a larger shared block, so the bytes are copied first; the
    // copy's `buffer` then holds the model alone, from offset 0.
    return new Subject(await loader.parseAsync(new Uint8Array(bytes).buffer, ''));
  }

  static of(form: Form, level: LevelName = 'hero'): Promise<Subject> {
    return Subject.from(readFileSync(publicPath(MODEL_FOLDER + modelIds(form)[0] + LEVELS[level].suffix)));
  }

  /** The bounds of the model before it is first posed. */
  restBox(): Box3 {
    this.scene.updateMatrixWorld(true);
    // The `true` measures vertex by vertex, which is slower but tighter than turning a stored box.
    return new Box3().setFromObject(this.scene, true);
  }

  /** Holds a clip at a phase from 0 to 1. */
  pose(clip: ClipName, phase: number): void {
    // Stopping the last clip first keeps two clips from blending.
    this.mixer.stopAllAction();
    const action = this.action(clip).reset().setLoop(LoopOnce, 1).play();
    // Set after `reset`, which puts the time back to 0. Phase 0.42 of a clip of 2 seconds gives
    // 0.84; updating by 0 then applies that moment without moving on. The world matrices must
    // follow, since skinning reads the bones from them.
    action.time = phase * action.getClip().duration;
    this.mixer.update(0);
    this.scene.updateMatrixWorld(true);
  }

  /** Stands the creature as the viewer does for a still: centred on its first idle moment, 1.8 tall, in the picked pose. */
  standForStill(): void {
    // Clears what an earlier stand or `shootToScale` left behind, so that the measuring below
    // starts from the bare model.
    this.scene.position.setScalar(0);
    this.scene.scale.setScalar(1);
    this.pose('idle', 0);
    const points = collectVertices(this.scene);
    // `min` and `max` write into the vector they are called on, hence the clones. A model without
    // vertices would fail here.
    const low = points.reduce((least, point) => least.min(point), points[0].clone());
    const high = points.reduce((most, point) => most.max(point), points[0].clone());
    this.scene.position.set(-(low.x + high.x) / 2, -low.y, -(low.z + high.z) / 2);
    const still = pickStillPose(this.scene, this.action('idle'));
    this.scene.position.y -= still.low;
    // Scaling works about the scene's own origin, so the offset has to grow with it: a middle at x
    // 0.3 is centred by -0.3, but at k = 2 it lies at 0.6 and needs -0.6.
    this.scene.position.multiplyScalar(still.k);
    this.scene.scale.setScalar(still.k);
    // Posing again also carries the new position and scale into the world matrices.
    this.pose('idle', still.t);
  }

  bone(name: string): Object3D {
    const bone = this.scene.getObjectByName(name);
    if (!bone) throw new Error(`no bone ${name}`);
    return bone;
  }

  /** All triangles as they stand now. */
  posed(): Posed {
    const posed: Posed = { vertices: [], triangles: [] };
    for (const mesh of this.meshes) {
      const { position, normal, color } = mesh.geometry.attributes;
      const skinned = (index: number, point: Vector3): Vector3 =>
        mesh.applyBoneTransform(index, point).applyMatrix4(mesh.matrixWorld);
      // Runs before this mesh's vertices are added, so the length is the count of all earlier
      // ones: after a mesh of 100 vertices, index 5 becomes 105.
      for (const index of mesh.geometry.index?.array ?? [])
        posed.triangles.push(index + posed.vertices.length);
      for (let index = 0; index < position.count; index++) {
        const at = skinned(index, vectorAt(position, index));
        const probe = skinned(
          index,
          vectorAt(position, index).addScaledVector(vectorAt(normal, index), NORMAL_PROBE),
        );
        posed.vertices.push({
          at,
          normal: probe.sub(at).normalize(),
          color: new Color().fromBufferAttribute(color, index),
          lit: mesh.material instanceof MeshStandardMaterial,
        });
      }
    }
    return posed;
  }

  private action(name: ClipName): AnimationAction {
    // The mixer keeps one action per clip, so `pose` and `standForStill` work on the same one. The
    // copy is there because `findByName` takes no readonly array.
    const clip = AnimationClip.findByName([...this.clips], name);
    if (!clip) throw new Error(`no clip ${name}`);
    return this.mixer.clipAction(clip);
  }
}

/**
 * Makes a new vector on each call, which `posed` relies on, since skinning overwrites the point it
 * is given.
 */
function vectorAt(attribute: BufferAttribute | InterleavedBufferAttribute, index: number): Vector3 {
  return new Vector3().fromBufferAttribute(attribute, index);
}
