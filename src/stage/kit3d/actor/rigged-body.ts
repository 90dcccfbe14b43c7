// The body of an actor whose model has clips: fitted to its height, blended, leaning, and telling of its footfalls.
import { type Bone, type BufferGeometry, type Group, type Object3D, Sphere, Vector3 } from 'three';
import { mapValues } from '../../../game/core/records';
import type { RestMeasure } from '../models/form-measure';
import type { LoadedModel } from '../models/model-cache';
import { skinnedMeshesIn } from '../models/resources';
import { addShadowTwins } from '../shading/shadow-proxies';
import { motionFeelOn, naturalAnimOn, reduceMotionOn } from '../switches';
import { type AnimRig, blendAnimation, newAnimState } from './blend';
import { bonesOf, FOOT_BONE, TAIL_BONE } from './bones';
import { ClipPlayer } from './clip-player';
import { type ByState, resolveClips } from './clips';
import { type FootTracker, footDown, newFootTracker } from './footfalls';
import { HeadLift } from './head-lift';
import { Lean } from './lean';
import type { ActorPose } from './pose';
import type { Strides } from './strides';

export interface RigOptions {
  /** The model is scaled to this height. */
  readonly height: number;
  /** Of the bare body, at that height. */
  readonly radius: number;
  readonly middle: number;
  readonly rest: RestMeasure;
  /** For a model of height 1. */
  readonly strides: Strides;
  readonly gait?: number;
  /** A simpler mesh that casts the shadow of a skin. */
  readonly shadowShape?: (skin: BufferGeometry) => BufferGeometry;
  /** Clip names that replace a state's aliases. */
  readonly clips?: ByState<readonly string[]>;
}

/** The owner places `root`; `shrink` and `holder` below it are the body's to move. */
interface ActorNodes {
  readonly root: Group;
  readonly shrink: Group;
  readonly holder: Group;
}

export type FootfallListener = (x: number, z: number) => void;

const FOOTFALL_SPEED = 45;
const DEATH_SHRINK = 0.4;
/** How far a tail's tuft or fin reaches beyond its last bone, in lengths of the bone before. */
const TUFT = 1.5;
/** Room for the widest pose around the resting model, so that it is culled only when truly out of sight. */
const POSE_ROOM = 1.5;

const place = new Vector3();
const tuft = new Vector3();

/** How far behind the body's middle a resting tail ends, and how high. */
export interface TailEnd {
  readonly behind: number;
  readonly height: number;
}

export class RiggedBody {
  readonly radius: number;
  readonly tail: TailEnd | undefined;
  readonly state = newAnimState();
  private readonly scale: number;
  private readonly rig: AnimRig;
  private readonly player: ClipPlayer;
  private readonly lean = new Lean();
  private readonly head: HeadLift;
  private readonly feet: { bone: Bone; tracker: FootTracker }[];

  constructor(
    private readonly nodes: ActorNodes,
    model: Object3D,
    clips: LoadedModel['clips'],
    options: RigOptions,
  ) {
    const { height, radius, middle, rest, strides } = options;
    limitSight(model, rest);
    this.scale = height / (rest.high - rest.low);
    this.radius = radius;
    const end = tailEndOf(model);
    this.tail = end && { behind: middle - end.x * this.scale, height: (end.y - rest.low) * this.scale };
    nodes.holder.add(model).scale.setScalar(this.scale);
    nodes.holder.position.set(-middle, -rest.low * this.scale, 0);
    addShadowTwins(model, options.shadowShape);
    this.head = new HeadLift(nodes.root, model);
    const footBones = bonesOf(model).filter((bone) => FOOT_BONE.test(bone.name));
    this.feet = footBones.map((bone) => ({ bone, tracker: newFootTracker() }));
    const names = resolveClips(
      clips.map((clip) => clip.name),
      options.clips,
    );
    const natural = naturalAnimOn();
    this.player = new ClipPlayer(model, clips, names, natural);
    this.rig = {
      durations: this.player.durations,
      gait: options.gait ?? 1,
      strides: mapValues(strides, (stride) => stride && stride * height),
      natural,
      motionFeel: motionFeelOn(),
    };
  }

  update(pose: ActorPose, onFootfall?: FootfallListener): void {
    const { root, shrink, holder } = this.nodes;
    const blend = blendAnimation(this.state, this.rig, pose);
    this.head.release();
    this.player.play(blend, pose.dt);
    const alive = 1 - pose.dead;
    this.head.apply((pose.headLift ?? 0) * alive, (pose.headTurn ?? 0) * alive);
    if (onFootfall && pose.dt > 0 && pose.dead <= 0) this.watchFeet(pose, onFootfall);
    if (this.rig.natural) this.lean.step(root.rotation.y, pose, pose.dead > 0 || reduceMotionOn());
    holder.rotation.set(this.lean.roll, 0, this.lean.pitch - blend.pitch);
    holder.scale.y = this.scale * (1 - 0.06 * pose.lunge) * (1 + 0.4 * blend.stretch);
    shrink.scale.setScalar(this.rig.durations.die === undefined ? 1 - pose.dead * DEATH_SHRINK : 1);
  }

  private watchFeet(pose: ActorPose, onFootfall: FootfallListener): void {
    for (const { bone, tracker } of this.feet) {
      bone.getWorldPosition(place);
      if (footDown(tracker, place.y, pose.dt) && pose.speed > FOOTFALL_SPEED) onFootfall(place.x, place.z);
    }
  }
}

/** In the model's own units, while it still stands by itself. The point is reused by the next call. */
function tailEndOf(model: Object3D): Vector3 | undefined {
  const [last, before] = bonesOf(model)
    .filter(({ name }) => TAIL_BONE.test(name))
    .sort((a, b) => (a.name < b.name ? 1 : -1));
  if (!last || !before) return undefined;
  place.setFromMatrixPosition(last.matrixWorld);
  tuft.setFromMatrixPosition(before.matrixWorld);
  return place.addScaledVector(tuft.subVectors(place, tuft), TUFT);
}

/** For culling. Computed by the library, it would take a look at every corner of the skin. */
function limitSight(model: Object3D, { low, high, reach }: RestMeasure): void {
  model.updateMatrixWorld(true);
  for (const mesh of skinnedMeshesIn(model)) {
    mesh.boundingSphere = new Sphere(new Vector3(0, (low + high) / 2, 0), reach);
    mesh.boundingSphere.applyMatrix4(mesh.matrixWorld.clone().invert()).radius *= POSE_ROOM;
  }
}
