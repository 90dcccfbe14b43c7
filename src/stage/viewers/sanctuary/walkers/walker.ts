// One creature on its way or at its work: its model when it is near, and a picture that faces the camera otherwise.

import { type Color, Group, Mesh, type MeshBasicMaterial, PlaneGeometry } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import type { CreatureActor } from '../../../kit3d/actor/creature-actor';
import { CREATURE_ACTORS } from '../../../kit3d/actor/creature-actors';
import { restingPose } from '../../../kit3d/actor/pose';
import { meshesIn } from '../../../kit3d/models/resources';
import type { SanctuaryWalker } from '../../protocol/sanctuary';
import { CAMERA_TILT, DEPTH_SCALE } from '../shared';
import type { ViewStage } from '../view-stage';
import { creaturePicture, outlinedMaterial } from './pictures';
import { type ActivityPose, holdPose, restingActivity } from './poses';

/** Side of the picture, in world units. */
export const WALKER_SIZE = 88;

const MODEL_HEIGHT = WALKER_SIZE * 1.15;
/** The picture stands on the ground with the feet in it, which lie a little above its lower edge. */
const PICTURE = { feet: 0.07, nearer: 0.5 };
const RIM = { color: 0xffebb8, strength: 0.34 };
const EASING = { place: 8, speed: 6, lift: 10 };
const TURNING = { atWork: 5, idle: 1.6, walking: 8 };
const NEAR_FOCUS = 4;
const STANDS_BELOW = 4;
const STRIDE = { perSpeed: 2.2, full: 66, base: 6, moves: 0.05, atRest: 0.35 };
const ON_TOP = 30;

const square = new PlaneGeometry(1, 1);

type EffectSink = (pose: ActivityPose, walker: Walker) => void;

export class Walker {
  readonly root = new Group();
  /** Map pixels; `lift` is world units. */
  x: number;
  y: number;
  lift = 0;
  scale = 1;
  private picture?: Mesh<PlaneGeometry, MeshBasicMaterial>;
  private pictureFacesLeft = false;
  private actor?: CreatureActor;
  private isModelShown = false;
  private wantsModel = false;
  private isDisposed = false;
  private yaw = 0;
  private speed = 0;
  private activity = '';
  private activityTime = 0;
  private lastBeat = -9;
  private isOnTop = false;
  private readonly seed: number;
  private readonly pose = restingPose();
  private readonly work = restingActivity();

  constructor(
    private readonly stage: ViewStage,
    public entry: SanctuaryWalker,
    private readonly emit: EffectSink,
  ) {
    const { id, x, y } = entry;
    this.x = x;
    this.y = y;
    this.seed = [...id].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 628, 0) / 100;
    this.root.userData.category = 'walkers';
    stage.scene.add(this.root);
    void this.loadPicture();
  }

  get isMoving(): boolean {
    const { entry, x, y, stage } = this;
    const isBusy = Boolean(entry.act) && entry.act !== 'away' && stage.isAnimated;
    return entry.mv === 1 || Math.hypot(entry.x - x, entry.y - y) > 1 || isBusy;
  }

  get hasModel(): boolean {
    return this.wantsModel;
  }

  /** Another species or stage needs a new walker. */
  isLike({ sp, stage }: SanctuaryWalker): boolean {
    return sp === this.entry.sp && stage === this.entry.stage;
  }

  debug() {
    const { id, act = '', mv } = this.entry;
    return { id, act, mv, clip: Math.round(this.pose.speed) };
  }

  wantModel(wants: boolean): void {
    if (wants === this.wantsModel) return;
    this.wantsModel = wants;
    if (wants) void this.loadModel();
    else this.dropModel();
  }

  step(dt: number, daylight: Color): void {
    const { entry, stage } = this;
    const [fromX, fromY] = [this.x, this.y];
    const share = Math.min(1, EASING.place * dt);
    this.x += (entry.x - this.x) * share;
    this.y += (entry.y - this.y) * share;
    const way = { x: this.x - fromX, y: this.y - fromY };
    const pace = Math.hypot(way.x, way.y) / Math.max(0.001, dt);
    this.speed += (pace - this.speed) * Math.min(1, EASING.speed * dt);
    const pose = this.workOn(dt);
    this.turn(dt, pose, entry.mv === 1 || pace > STANDS_BELOW ? way : undefined);
    this.lift += ((entry.lift ?? 0) - this.lift) * Math.min(1, EASING.lift * dt);
    this.scale = pose.scale;
    this.root.visible = !stage.isFar && (pose.scale > 0.01 || Boolean(entry.lift));
    this.root.scale.setScalar(Math.max(0.01, pose.scale));
    this.root.position.set(this.x, this.lift + pose.hop, this.y * DEPTH_SCALE);
    this.showOnTop((entry.lift ?? 0) > 1);
    if (pose.effect && pose.beat !== this.lastBeat && this.root.visible) this.emit(pose, this);
    this.lastBeat = pose.beat;
    this.draw(dt, pose);
    this.picture?.material.color.copy(daylight);
  }

  dispose(): void {
    this.isDisposed = true;
    this.dropModel();
    this.root.removeFromParent();
    this.picture?.material.dispose();
  }

  /** What it works on, unless that is where it stands. */
  get focus(): { x: number; y: number } | undefined {
    const { fx, fy } = this.entry;
    if (fx === undefined || fy === undefined) return undefined;
    return Math.hypot(fx - this.x, fy - this.y) > NEAR_FOCUS ? { x: fx, y: fy } : undefined;
  }

  private workOn(dt: number): ActivityPose {
    const { act = '' } = this.entry;
    if (act !== this.activity) {
      this.activity = act;
      this.activityTime = 0;
      this.lastBeat = -9;
    }
    this.activityTime += dt;
    holdPose(this.work, act, this.activityTime, this.seed, !this.stage.isAnimated);
    return this.work;
  }

  /** `way` is where it walks; a standing one looks at its work, or at the player. */
  private turn(dt: number, { look }: ActivityPose, way?: { x: number; y: number }): void {
    const focus = this.activity ? this.focus : undefined;
    const towards = way ?? (focus && { x: focus.x - this.x, y: focus.y - this.y });
    const wanted = (towards ? Math.atan2(towards.x, towards.y * DEPTH_SCALE) : 0) + (way ? 0 : look);
    const rate = way ? TURNING.walking : focus ? TURNING.atWork : TURNING.idle;
    const turn = wanted - this.yaw;
    this.yaw += (turn - TAU * Math.round(turn / TAU)) * Math.min(1, rate * dt);
  }

  private draw(dt: number, work: ActivityPose): void {
    const { pose, actor, entry, stage } = this;
    pose.speed = entry.mv === 1 ? STRIDE.perSpeed * this.speed : 0;
    pose.mv = Math.min(1, pose.speed / STRIDE.full);
    pose.phase += dt * (STRIDE.base + this.speed / 12) * (pose.mv > STRIDE.moves ? 1 : STRIDE.atRest);
    if (actor?.failed()) this.dropModel();
    if (actor && this.isModelShown) {
      const { lunge, windup } = work;
      const victory = entry.job === 'happy' ? 1 : work.victory;
      setFields(pose, { dt, t: stage.uniforms.uTime.value, lunge, windup, victory });
      // A model's front is its +x.
      actor.root.rotation.y = this.yaw - Math.PI / 2;
      actor.update(pose);
      return;
    }
    const walks = pose.mv > STRIDE.moves;
    const breath = 1 + 0.035 * Math.sin(2.3 * stage.uniforms.uTime.value + this.seed) + work.breath;
    const raise = Math.abs(Math.sin(pose.phase)) * 4 * pose.mv + 3 * work.punch;
    this.placePicture(walks ? 1 : breath - 0.07 * work.punch, raise);
  }

  private placePicture(stretch: number, raise: number): void {
    const { picture } = this;
    if (!picture) return;
    const height = WALKER_SIZE * stretch;
    const facesLeft = Math.sin(this.yaw) < -0.05;
    picture.scale.set(facesLeft === this.pictureFacesLeft ? WALKER_SIZE : -WALKER_SIZE, height, 1);
    // Up the screen from the feet, and towards the camera, or its top would lean into the wall behind it.
    const up = height * (0.5 - PICTURE.feet);
    const nearer = height * PICTURE.nearer;
    picture.position.set(
      0,
      up * Math.sin(CAMERA_TILT) + nearer * Math.cos(CAMERA_TILT) + raise,
      nearer * Math.sin(CAMERA_TILT) - up * Math.cos(CAMERA_TILT),
    );
  }

  private async loadPicture(): Promise<void> {
    const { sp, stage } = this.entry;
    const loaded = await creaturePicture(sp, stage);
    if (!loaded || this.isDisposed) return;
    // As each one comes, or the next frame would hand all of them to the graphics card.
    this.stage.renderer.initTexture(loaded.map);
    this.pictureFacesLeft = loaded.facesLeft;
    this.picture = new Mesh(square, outlinedMaterial(loaded.map));
    this.picture.rotation.x = CAMERA_TILT - Math.PI / 2;
    this.picture.visible = !this.isModelShown;
    this.placePicture(1, 0);
    this.root.add(this.picture);
    this.isOnTop = false;
    this.stage.refresh();
  }

  private async loadModel(): Promise<void> {
    const { sp, stage } = this.entry;
    const actor = CREATURE_ACTORS[sp]({ cls: 'foe', stage });
    this.actor = actor;
    await actor.settled;
    if (actor !== this.actor || !actor.ready()) return;
    const fit = MODEL_HEIGHT / Math.max(actor.height, 2 * actor.radius);
    this.pose.fit = fit;
    actor.root.scale.setScalar(fit);
    actor.setRim(RIM.color, RIM.strength);
    // The shadows are drawn only now and then, and would stay behind.
    for (const mesh of meshesIn(actor.root)) mesh.castShadow = false;
    await this.stage.compile(actor.root);
    if (actor !== this.actor) return;
    this.root.add(actor.root);
    this.isModelShown = true;
    this.isOnTop = false;
    if (this.picture) this.picture.visible = false;
    this.stage.refresh();
  }

  private dropModel(): void {
    this.actor?.root.removeFromParent();
    this.actor?.dispose();
    this.actor = undefined;
    this.isModelShown = false;
    if (this.picture) this.picture.visible = true;
  }

  /** One that the player carries is drawn over everything. */
  private showOnTop(isOnTop: boolean): void {
    if (isOnTop === this.isOnTop) return;
    this.isOnTop = isOnTop;
    for (const mesh of meshesIn(this.root)) {
      mesh.renderOrder = isOnTop ? ON_TOP : 0;
      for (const material of [mesh.material].flat()) material.depthTest = !isOnTop;
    }
  }
}
