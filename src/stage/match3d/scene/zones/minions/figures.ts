// The two ways a minion is shown as a model: a clone of its own file, or a creature made into a ghost.

import {
  type AnimationAction,
  type AnimationClip,
  AnimationMixer,
  Color,
  Group,
  LoopOnce,
  type Material,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
} from 'three';
import { TAU } from '../../../../../game/core/numbers';
import { setFields } from '../../../../../game/core/records';
import type { CreatureActor } from '../../../../kit3d/actor/creature-actor';
import { restingPose } from '../../../../kit3d/actor/pose';
import { zoneElementColor } from '../../../../kit3d/element-colors';
import { hash01, ZONE_Y } from '../../../../kit3d/instances';
import { cloneModel } from '../../../../kit3d/models/clone-model';
import { materialsIn, meshesIn, skinnedMeshesIn } from '../../../../kit3d/models/resources';
import { flashMaterials, standardMaterials } from '../../../../kit3d/shading/hit-flash';
import type { DrawnMinion } from '../zone-items';
import { CLIP_ROLES, type ClipRole, GHOST_LOOK, MINION_KINDS, type MinionKind, minionTint } from './kinds';
import { birthSink, minionClipRate, minionClipWeights, popScale } from './motion';
import type { MinionTemplate } from './templates';

/** One frame of one minion. */
interface MinionMoment {
  readonly row: DrawnMinion;
  readonly birth: number;
  readonly clock: number;
  readonly dt: number;
  readonly speed: number;
  readonly flash: number;
  /**
   * Every moment with true restarts the attack, so it should be set on just one frame per strike.
   */
  readonly newAttack: boolean;
}

/**
 * A figure can serve several minions in turn: begin for each new one, pose on each frame, and
 * dispose once at the end.
 */
export interface MinionFigure {
  readonly holder: Group;
  /** Seconds until its attack has been shown to the end. */
  readonly attackLeft: number;
  /** Settles when its model is there and has the look that it will be drawn in. */
  readonly dressed: Promise<void>;
  /** Readies it for a new minion. */
  begin(id: number): void;
  /** Answers whether it could be drawn. */
  pose(moment: MinionMoment): boolean;
  dispose(): void;
}

const SECONDS = { lunge: 0.4, shortestAttack: 0.2, ghostAttack: 0.5 };

/**
 * Scratch colour for paint and haunt; its value does not outlast a call.
 */
const tint = new Color();

export class ModelFigure implements MinionFigure {
  readonly holder = new Group();
  /**
   * The template is already loaded when the constructor runs, so there is nothing to wait for.
   */
  readonly dressed = Promise.resolve();
  attackLeft = 0;
  /**
   * Carries only the size. The holder outside it takes place, turn, squash and birth scale, so
   * these can change without disturbing the fit.
   */
  private readonly fit = new Group();
  private readonly materials: MeshStandardMaterial[];
  private readonly baseColors: Map<MeshStandardMaterial | MeshBasicMaterial, Color>;
  private readonly mixer: AnimationMixer;
  private readonly actions: Partial<Record<ClipRole, AnimationAction>> = {};
  private readonly attackLength: number;

  constructor(
    private readonly kind: MinionKind,
    template: MinionTemplate,
  ) {
    const model = cloneModel(template.scene);
    const unit = new Group().add(model);
    // The fit goes on a wrapper, not on the model, whose own transform the clips may overwrite.
    unit.applyMatrix4(template.toUnit);
    this.holder.add(this.fit.add(unit));
    // The bounds used for culling need not follow an animated skeleton, so a visible figure could
    // vanish near the screen's edge.
    for (const mesh of meshesIn(model)) mesh.frustumCulled = false;
    this.materials = standardMaterials(model);
    // Has to be read before the first paint, since paint starts from these colours on every frame
    // and would otherwise tint its own result again.
    this.baseColors = baseColorsOf(this.materials);
    this.mixer = new AnimationMixer(model);
    for (const role of kind.clips ?? []) {
      const clip = findClip(template.clips, role);
      // All clips play at once from here on; the weights set in animate decide which of them show.
      // Roles without a clip stay unset.
      if (clip) this.actions[role] = this.mixer.clipAction(clip).play();
    }
    const attack = this.actions.attack?.setLoop(LoopOnce, 1);
    // A clip of 0.1 seconds counts as 0.2, and a model without an attack clip takes 0.4.
    this.attackLength = attack ? Math.max(SECONDS.shortestAttack, attack.getClip().duration) : SECONDS.lunge;
  }

  begin(id: number): void {
    this.attackLeft = 0;
    for (const role of CLIP_ROLES) {
      const action = this.actions[role];
      // Minions of one kind must not move in step.
      if (action) action.time = hash01(id + role.length) * action.getClip().duration;
    }
  }

  pose(moment: MinionMoment): boolean {
    if (moment.newAttack) {
      this.attackLeft = this.attackLength;
      // A clip that plays once stops at its end, so it needs the reset before it can run again.
      this.actions.attack?.reset().play();
    }
    // Half a sine wave over the strike: 0 with 0.4 seconds left, 1 at 0.2, and 0 again at the end.
    // The countdown follows, so the lunge starts from its full length.
    this.place(moment, this.actions.attack ? 0 : Math.sin((Math.PI * this.attackLeft) / SECONDS.lunge));
    this.attackLeft = Math.max(0, this.attackLeft - moment.dt);
    paint(this.baseColors, this.kind, moment.row);
    flashMaterials(this.materials, moment.flash);
    this.animate(moment);
    return true;
  }

  /** Geometry and textures belong to the template. */
  dispose(): void {
    this.mixer.stopAllAction().uncacheRoot(this.mixer.getRoot());
    for (const material of materialsIn(this.holder)) material.dispose();
    for (const mesh of skinnedMeshesIn(this.holder)) mesh.skeleton.dispose();
  }

  /** A model without an attack clip shows its strike as a squashed lunge. */
  private place({ row, birth, clock }: MinionMoment, lunge: number): void {
    const { kind, holder } = this;
    const height = kind.h * row.r;
    // Kinds without clips do not turn toward row.a; they keep a direction drawn from their id and
    // make no push.
    const roams = kind.clips !== undefined;
    const phase = hash01(row.id) * TAU;
    // At height 50 the peak of the lunge is 15 forward and, through the lift, 5 up.
    const push = roams ? lunge * 0.3 * height : 0;
    const bob = Math.sin(2.3 * clock + 1.3 * phase) * (kind.bob ?? 0) * kind.h;
    const lift = ZONE_Y + (kind.lift ?? 0) * row.r + bob + push / 3 - birthSink(birth) * height;
    this.fit.scale.setScalar(height);
    holder.position.set(row.x + Math.cos(row.a) * push, lift, row.y + Math.sin(row.a) * push);
    holder.rotation.set(
      -(kind.lean ?? 0),
      Math.PI / 2 - (roams ? row.a : phase),
      Math.sin(1.7 * clock + phase) * (kind.sway ?? 0),
    );
    holder.scale.set(1 + 0.12 * lunge, 1 - 0.22 * lunge, 1 + 0.12 * lunge).multiplyScalar(popScale(birth));
  }

  private animate({ speed, birth: born, dt }: MinionMoment): void {
    const { actions, attackLeft, attackLength } = this;
    // Kinds that are born running skip the birth phase in the choice of clips, though place still
    // shows them growing.
    const birth = this.kind.isBornRunning ? 1 : born;
    const weights = minionClipWeights(actions, { speed, birth, attackLeft, attackLength });
    for (const role of CLIP_ROLES) {
      actions[role]?.setEffectiveWeight(weights[role]);
      // Idle and attack keep their own pace; the other clips are timed to the ground speed.
      if (role === 'idle' || role === 'attack') continue;
      actions[role]?.setEffectiveTimeScale(
        minionClipRate(speed, this.kind.strides?.[role], Boolean(actions.idle)),
      );
    }
    this.mixer.update(dt);
  }
}

export class GhostFigure implements MinionFigure {
  readonly holder = new Group();
  readonly dressed: Promise<void>;
  attackLeft = 0;
  private readonly actorPose = restingPose();
  private baseColors: ReturnType<typeof baseColorsOf> | undefined;

  constructor(readonly actor: CreatureActor) {
    this.holder.add(actor.root);
    this.dressed = actor.settled.then(() => {
      // Settling does not mean success, hence the check. Whichever of this and pose comes first
      // does the work; a second haunt would take painted colours for the originals.
      if (actor.ready()) this.baseColors ??= haunt(actor.root);
    });
  }

  begin(): void {
    this.attackLeft = 0;
  }

  pose({ row, birth, clock, dt, speed, flash, newAttack }: MinionMoment): boolean {
    const { actor, holder } = this;
    holder.visible = actor.ready();
    if (!holder.visible) return false;
    this.baseColors ??= haunt(actor.root);
    // Counts down on the starting frame too: at dt = 0.1 a new attack has 0.4 left.
    this.attackLeft = Math.max(0, (newAttack ? SECONDS.ghostAttack : this.attackLeft) - dt);
    const height = MINION_KINDS.ghost.h * row.r;
    actor.root.scale.setScalar(height / Math.max(0.001, actor.height));
    // Unlike ModelFigure, which adds a quarter turn, this treats the creature's front as +x.
    actor.root.rotation.y = -row.a;
    holder.position.set(row.x, ZONE_Y - birthSink(birth) * height, row.y);
    holder.scale.setScalar(popScale(birth));
    paint(this.baseColors, MINION_KINDS.ghost, row);
    actor.setRim(zoneElementColor(row.type), GHOST_LOOK.rim);
    const lunge = Number(this.attackLeft > 0);
    // One pose object is reused; fields not named here keep their resting values.
    actor.update(
      setFields(this.actorPose, {
        t: clock,
        dt,
        speed,
        mv: Math.min(1, speed / 200),
        phase: clock * 6,
        lunge,
        flash,
      }),
    );
    return true;
  }

  dispose(): void {
    this.actor.dispose();
  }
}

function haunt(root: Object3D): ReturnType<typeof baseColorsOf> {
  const baseColors = baseColorsOf([...materialsIn(root)]);
  for (const [material, color] of baseColors) {
    setFields(material, {
      transparent: true,
      opacity: GHOST_LOOK.opacity,
      depthWrite: false,
      needsUpdate: true,
    });
    // Changes the stored colour only; the material receives it at the next paint.
    color.multiply(tint.set(GHOST_LOOK.color));
  }
  for (const mesh of meshesIn(root)) mesh.castShadow = false;
  return baseColors;
}

function baseColorsOf(materials: readonly Material[]): Map<MeshStandardMaterial | MeshBasicMaterial, Color> {
  const coloured = materials.filter(
    (material) => material instanceof MeshStandardMaterial || material instanceof MeshBasicMaterial,
  );
  return new Map(coloured.map((material) => [material, material.color.clone()]));
}

/** A hurt minion darkens. */
function paint(
  baseColors: ReturnType<typeof baseColorsOf>,
  kind: MinionKind,
  { type, health }: DrawnMinion,
): void {
  if (kind.tintByType) minionTint(type, tint);
  else tint.set(kind.color ?? 0xffffff);
  // Health 1 keeps the full tone and health 0 leaves 0.55 of it.
  tint.multiplyScalar((kind.tone ?? 1) * (0.55 + 0.45 * health));
  if (kind.coat) {
    const [red, green, blue] = kind.coat;
    tint.setRGB(tint.r * red, tint.g * green, tint.b * blue);
  }
  for (const [material, color] of baseColors) material.color.copy(color).multiply(tint);
}

/**
 * An exact name wins over a partial one: for attack, a clip named Attack is chosen even if
 * AttackHeavy comes first.
 */
function findClip(clips: readonly AnimationClip[], role: ClipRole): AnimationClip | undefined {
  return (
    clips.find(({ name }) => name.toLowerCase() === role) ??
    clips.find(({ name }) => name.toLowerCase().includes(role))
  );
}
