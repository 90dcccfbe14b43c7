// One creature's model, brought to a common size, with its clips, its hat and its stage glow.
import {
  type AnimationAction,
  AnimationClip,
  AnimationMixer,
  Box3,
  Group,
  LoopOnce,
  type Object3D,
  Vector3,
} from 'three';
import { attempt } from '../../../game/core/report';
import type { SpeciesId } from '../../../game/rules/creatures';
import { type SeatedHat, seatHat } from '../../kit3d/hats/seat-hat';
import { hasModel, modelUrl, STAGE_SUFFIX, stageAuraLevel } from '../../kit3d/models/catalog';
import { cloneModel } from '../../kit3d/models/clone-model';
import type { LoadedModel } from '../../kit3d/models/model-cache';
import { loadModel } from '../../kit3d/models/model-loader';
import { disposeTree, skinnedMeshesIn } from '../../kit3d/models/resources';
import { collectVertices, countVertices, STILL } from '../../kit3d/still-light';
import { naturalAnimOn, reduceMotionOn } from '../../kit3d/switches';
import { type StageLook, stageLook } from './stage-look';

interface Form {
  readonly sp: SpeciesId;
  readonly stage: number;
  readonly url: string;
}

/** `frames` moments of each clip, `offset` of a frame late, and about `vertices` points of each moment. */
export interface Sampling {
  readonly frames: number;
  readonly vertices: number;
  readonly offset?: number;
}

const FADE_SECONDS = 0.25;

/** `id` is a species, or a species with the letter of the stage whose model is meant. */
export function formOf(id: string, stage: number): Form {
  if (!id) throw new Error('no species');
  const suffixed = STAGE_SUFFIX.findIndex((letter) => id.endsWith(`-${letter}`));
  const sp = suffixed < 0 ? id : id.slice(0, -2);
  if (!hasModel(sp)) throw new Error(`no model of ${id}`);
  return { sp, stage, url: modelUrl(sp, 'hero', suffixed < 0 ? stage : suffixed) };
}

export async function loadFigure(form: Form): Promise<Figure> {
  return new Figure(form, await loadModel(form.url));
}

export class Figure {
  /** Scaled by the fit and turned by the player. */
  readonly root = new Group();
  /** Inside the root: makes the model's largest dimension 1.8 and stands it on the origin. */
  readonly normaliser = new Group();
  readonly model: Object3D;
  readonly mixer: AnimationMixer;
  /** By lower-case clip name. */
  readonly actions = new Map<string, AnimationAction>();
  readonly idle: AnimationAction;
  current: AnimationAction;
  hat: SeatedHat | null = null;

  private readonly radius: number;
  private look: StageLook | null = null;

  constructor(
    readonly form: Form,
    { scene, clips }: LoadedModel,
  ) {
    this.model = cloneModel(scene);
    for (const mesh of skinnedMeshesIn(this.model)) mesh.frustumCulled = false;
    this.root.add(this.normaliser.add(this.model));
    const size = this.box().getSize(new Vector3());
    const scale = STILL.height / Math.max(size.x, size.y, size.z, 1e-6);
    this.radius = (Math.max(size.x, size.z) * scale) / 2;
    this.normaliser.scale.setScalar(scale);
    this.standOnOrigin();

    this.mixer = new AnimationMixer(this.model);
    for (const clip of clips.length > 0 ? clips : [new AnimationClip('idle', 1, [])])
      this.actions.set(clip.name.toLowerCase(), this.mixer.clipAction(clip));
    const idle = this.actions.get('idle') ?? this.actions.get('walk');
    if (!idle) throw new Error('no idle clip');
    this.idle = idle;
    this.current = idle;
    this.mixer.addEventListener('finished', ({ action }) => action === this.current && this.fadeTo(idle));
  }

  get clipName(): string {
    return this.current.getClip().name.toLowerCase();
  }

  get isIdle(): boolean {
    return this.current === this.idle;
  }

  /** In the world, as posed now, hat included. */
  box(): Box3 {
    return new Box3().setFromPoints(collectVertices(this.normaliser));
  }

  /** Only while the root is unscaled and unturned. */
  standOnOrigin(): void {
    const box = this.box();
    this.normaliser.position.sub(box.getCenter(new Vector3()).setY(box.min.y));
  }

  /** World positions, a moment at a time. Afterwards no clip plays. */
  *moments(clips: readonly string[], { frames, vertices, offset = 0 }: Sampling): Generator<Vector3[]> {
    const stride = Math.max(1, Math.floor(countVertices(this.normaliser) / vertices));
    this.mixer.stopAllAction();
    for (const name of new Set(clips)) {
      const action = this.actions.get(name)?.reset().setEffectiveWeight(1).play();
      if (!action) continue;
      for (let i = 0; i < frames; i++) {
        action.time = ((i + offset) / frames) * action.getClip().duration;
        this.mixer.update(0);
        yield collectVertices(this.normaliser, stride);
      }
      action.stop();
    }
  }

  /** Takes the pose at once. `phase` is a share of the idle clip. */
  startIdle(phase = 0): void {
    this.mixer.stopAllAction();
    this.current = this.idle.reset().setEffectiveWeight(1).play();
    this.idle.time = phase * this.idle.getClip().duration;
    this.mixer.update(0);
  }

  /** Plays a clip once and then idles again. False when the model lacks it. */
  play(name: string): boolean {
    const action = this.actions.get(name);
    if (!action || action === this.idle) return false;
    action.setLoop(LoopOnce, 1).clampWhenFinished = true;
    this.fadeTo(action);
    return true;
  }

  wearHat(id: string): void {
    const wobble = naturalAnimOn() && !reduceMotionOn();
    this.hat = attempt('viewer.hat', () => seatHat(this.model, { id, sp: this.form.sp, wobble })) ?? null;
  }

  glow(color: string): void {
    this.look = stageLook(
      this.model,
      this.root,
      stageAuraLevel(this.form.sp, this.form.stage),
      color,
      this.radius,
    );
  }

  update(dt: number): void {
    this.mixer.update(dt);
    this.hat?.update(dt);
    this.look?.update(this.mixer.time);
  }

  dispose(): void {
    this.mixer.stopAllAction();
    this.mixer.uncacheRoot(this.model);
    this.hat?.dispose();
    this.root.removeFromParent();
    disposeTree(this.root);
  }

  private fadeTo(action: AnimationAction): void {
    action.reset().setEffectiveWeight(1).play();
    // A clip that starts over has nothing to fade from, and would sag towards the rest pose.
    if (action === this.current) return;
    action.fadeIn(FADE_SECONDS);
    this.current.fadeOut(FADE_SECONDS);
    this.current = action;
  }
}
