// One living creature in a 3D scene. It exists at once and loads its model in the background.
// The owner places, turns and scales `root` (the creature faces its +x) and hands over a pose in every frame.
import { Color, Group, type Material, MeshStandardMaterial, type Object3D, Vector4 } from 'three';
import { ownTask } from '../../../base/platform/idle-time';
import { finiteOr } from '../../../game/core/numbers';
import { HatStand } from '../hats/hat-stand';
import { cloneModel } from '../models/clone-model';
import type { LoadedModel } from '../models/model-cache';
import { loadModel, noteLoadFailure, releaseModel, retainModel } from '../models/model-loader';
import { joinSkins } from '../models/one-skin';
import { disposeTree, materialsIn, meshesIn, skinnedMeshesIn } from '../models/resources';
import { creatureMaterialPatch, type GlowUniform } from '../shading/creature-material';
import { flashMaterials, setHitFlash, standardMaterials } from '../shading/hit-flash';
import { smoothSkinnedScene } from '../shading/smooth-mesh';
import { smoothMeshOn } from '../switches';
import type { ByState } from './clips';
import type { ActorPose } from './pose';
import { buildProcAnimator, type ProcAnimator, type ProcOptions } from './procedural';
import { type FootfallListener, RiggedBody, type RigOptions, type TailEnd } from './rigged-body';

interface ActorOptions extends RigOptions {
  readonly url: string;
  /** Tried when `url` fails. */
  readonly fallbackUrl?: string;
  readonly smooth?: boolean;
  /** Draws all of the creature at once. */
  readonly asOne?: boolean;
  /** The turn that brings the model's front onto +x. */
  readonly yawFix?: number;
  /** For a model without skeleton and clips; false leaves it still. */
  readonly proc?: ProcOptions | false;
}

const color = new Color();

export function createCreatureActor(options: ActorOptions): CreatureActor {
  return new CreatureActor(options);
}

export class CreatureActor {
  readonly root = new Group();
  readonly height: number;
  /** Settles when the actor is ready, has failed or was disposed first; never rejects. */
  readonly settled: Promise<void>;

  private readonly nodes = { root: this.root, shrink: new Group(), holder: new Group() };
  private readonly rim: GlowUniform = { value: new Vector4(0, 0, 0, 0) };
  private readonly stageGlow: GlowUniform = { value: new Vector4(0, 0, 0, 0) };
  private readonly hat = new HatStand();
  private status: 'loading' | 'ready' | 'failed' | 'disposed' = 'loading';
  private body: RiggedBody | ProcAnimator | undefined;
  private materials: MeshStandardMaterial[] = [];
  private fading: Material[] = [];
  private casters: Object3D[] = [];
  private retainedUrl: string | undefined;
  private onFootfall: FootfallListener | undefined;
  private flash = 0;

  constructor(private readonly options: ActorOptions) {
    this.height = options.height;
    this.root.add(this.nodes.shrink.add(this.nodes.holder));
    this.settled = this.load().catch((error) => {
      if (this.status === 'loading') this.status = 'failed';
      noteLoadFailure(options.fallbackUrl ?? options.url, error);
    });
  }

  /** Half the body's larger horizontal extent; half the height until that is known. */
  get radius(): number {
    return this.body instanceof RiggedBody ? this.body.radius : this.height / 2;
  }

  get tail(): TailEnd | undefined {
    return this.body instanceof RiggedBody ? this.body.tail : undefined;
  }

  ready(): boolean {
    return this.status === 'ready';
  }

  /** Final: the owner should drop the actor and draw something else. */
  failed(): boolean {
    return this.status === 'failed';
  }

  update(pose: ActorPose): void {
    if (!this.ready()) return;
    this.body?.update(pose, this.onFootfall);
    this.hat.update(pose.dt);
    if (pose.flash === this.flash) return;
    this.flash = pose.flash;
    setHitFlash([...this.materials, ...this.hat.materials], pose.flash);
  }

  clipWeights(): ByState<number> & { hold: number } {
    const blend = this.body instanceof RiggedBody ? this.body.state.blend : undefined;
    return { ...blend?.weights, hold: blend?.holdAttackAt === undefined ? 0 : 1 };
  }

  /** Exactly this strength, until the next update. */
  setFlash(k: number): void {
    this.flash = Number.NaN;
    flashMaterials([...this.materials, ...this.hat.materials], k);
  }

  /** A negative strength darkens the silhouette. */
  setRim(rgb: number | Color, strength: number): void {
    setGlow(this.rim, rgb, strength);
  }

  setStage(rgb: number | Color, strength: number): void {
    setGlow(this.stageGlow, rgb, strength);
  }

  /** For a creature whose materials are blended. A faint one shows neither its hat nor its shadow. */
  setOpacity(opacity: number): void {
    for (const material of this.fading) material.opacity = opacity;
    this.hat.setVisible(opacity === 1);
    for (const caster of this.casters) caster.castShadow = opacity === 1;
  }

  setHat(id: string | null | undefined, species: string): void {
    this.hat.wear(id, species);
  }

  setFootfall(listener: FootfallListener | undefined): void {
    this.onFootfall = listener;
  }

  dispose(): void {
    if (this.status === 'disposed') return;
    this.status = 'disposed';
    this.hat.dispose();
    // First, while the cache still pins the shared geometry.
    disposeTree(this.root);
    if (this.retainedUrl) releaseModel(this.retainedUrl);
  }

  private async load(): Promise<void> {
    const { url, fallbackUrl } = this.options;
    let loadedUrl = url;
    const loaded = await loadModel(url).catch((error) => {
      if (!fallbackUrl) throw error;
      loadedUrl = fallbackUrl;
      return loadModel(fallbackUrl);
    });
    // Ten of them may have waited for this moment.
    await ownTask();
    if (this.status === 'disposed') return;
    retainModel(loadedUrl);
    this.retainedUrl = loadedUrl;
    this.build(loaded);
    this.status = 'ready';
  }

  private build({ scene, clips }: LoadedModel): void {
    const { options, nodes } = this;
    const model = cloneModel(scene);
    model.rotation.y += options.yawFix ?? 0;
    if (options.asOne) joinSkins(model);
    if (options.smooth && smoothMeshOn()) smoothSkinnedScene(model);
    this.dress(model);
    if (options.proc === false || clips.length > 0 || skinnedMeshesIn(model).length > 0) {
      this.body = new RiggedBody(nodes, model, clips, options);
      this.casters = meshesIn(model).filter((mesh) => mesh.castShadow);
      this.hat.standOn(model);
      return;
    }
    this.body = buildProcAnimator(model, options.proc);
    nodes.holder.add(this.body.root).scale.setScalar(options.height / this.body.height);
  }

  private dress(model: Object3D): void {
    for (const mesh of meshesIn(model)) {
      // Unlit parts are eyes and sparks: their shadows are not worth a draw call.
      mesh.castShadow = [mesh.material].flat().some((material) => material instanceof MeshStandardMaterial);
      mesh.receiveShadow = true;
    }
    this.materials = standardMaterials(model);
    for (const material of this.materials) {
      material.color.multiplyScalar(finiteOr(material.userData.tone?.gain, 1));
      creatureMaterialPatch(material, this.rim, this.stageGlow, material.userData.surface);
    }
    this.fading = [...materialsIn(model)].filter((material) => material.opacity === 1);
  }
}

function setGlow(uniform: GlowUniform, rgb: number | Color, strength: number): void {
  color.set(rgb);
  uniform.value.set(color.r, color.g, color.b, strength);
}
