// The walker or a wild creature: its model, and a picture that faces the camera while there is none.

import { Group } from 'three';
import { TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import type { CreatureActor } from '../../kit3d/actor/creature-actor';
import { CREATURE_ACTORS } from '../../kit3d/actor/creature-actors';
import { type ActorPose, restingPose } from '../../kit3d/actor/pose';
import { paintedArtPath, stillUrls } from '../../kit3d/models/stills';
import { FLIPPED_ART, modelScaleFor } from '../../kit3d/models/tuning';
import { Contour } from '../../match3d/fighters/contour';
import type { ExploreActorState } from '../protocol/explore';
import { SIDE_IN_RADII, TILT, WILD_SIZE } from '../protocol/explore-art';
import { type Flat, facingCamera, type StageSet, showOn, spriteMaterial, standUp } from './stage-set';

/** Shares of the way that are made up in a second. */
const EASING = { speed: 10, yaw: 12 };
const STRIDE = { fullAtSpeed: 90, base: 6, perSpeed: 1 / 16, movesFrom: 0.05, atRest: 0.35 };
/** A match's camera is near; from this far up a body of its size would be lost among the rocks. */
const LARGER_THAN_IN_A_MATCH = 1.3;
/**
 * A wild one keeps its face in view: it turns only so much of the way from the camera to where it goes. `ring` is the light
 * on the ground that tells either from all else, with its side in radii.
 */
const ROLES = {
  walker: { cls: 'hero', size: 1, turns: 1, ring: { side: 4.6, colour: 0xffffff } },
  wild: { cls: 'foe', size: WILD_SIZE, turns: 0.5, ring: { side: 4.2, colour: 0xc9f77e } },
} as const;
/**
 * From above, a creature would be a heap. So it leans back, away from the camera, and then moves towards the camera until
 * none of it is in the ground: along the line of sight, which nobody sees.
 */
const LEAN = { angle: 0.26, towardsCamera: 16 };
/** Seen from up there, it looks at the player. */
const TO_CAMERA = Math.PI / 2;
/** Lifts a dark creature off a dark ground. */
const RIM = { colour: 0xfff4e2, strength: 0.25 };
/** The side of the rings that its feet draw on shallow water, in its radii. */
const RIPPLES = 4.2;
const TURNS_BEYOND = 0.05;
/** Until its first step the walker looks at the player, a little to the side; seen from behind it would be a rug. */
const GREETING = { aim: 0.38 * Math.PI, until: 4 };

export class ExploreActor {
  readonly key: string;
  private readonly root = new Group();
  private readonly sprite: Flat = facingCamera(spriteMaterial());
  private readonly model: CreatureActor;
  private readonly contour = new Contour(false);
  /** Nobody makes an entrance: the view appears over a flat one that has shown them all along. */
  private readonly pose: ActorPose = { ...restingPose(), shownFor: Number.POSITIVE_INFINITY };
  private readonly ripples: Flat;
  private yaw: number;
  private isGreeting: boolean;
  private readonly role: (typeof ROLES)[keyof typeof ROLES];
  private facesLeft = false;
  private isArtFlipped = false;

  constructor(set: StageSet, state: ExploreActorState, isHero: boolean) {
    const { sp, stage, aim } = state;
    this.key = keyOf(state);
    this.isGreeting = isHero;
    this.role = isHero ? ROLES.walker : ROLES.wild;
    this.yaw = -this.seenAim(aim);
    const { cls, size, ring } = this.role;
    const r = size * state.r;
    this.model = CREATURE_ACTORS[sp]({ cls, stage });
    this.pose.fit = modelScaleFor(stage, r, isHero) * LARGER_THAN_IN_A_MATCH;
    this.model.root.scale.setScalar(this.pose.fit);
    this.model.setRim(RIM.colour, RIM.strength);
    this.ripples = set.ripples(RIPPLES * r);
    standUp(this.sprite, SIDE_IN_RADII.creature * r);
    const leaning = new Group().add(this.model.root);
    leaning.rotation.x = -LEAN.angle;
    leaning.position.set(0, Math.cos(TILT), Math.sin(TILT)).multiplyScalar(LEAN.towardsCamera);
    set.scene.add(this.root.add(set.ring(ring.side * r, ring.colour), this.ripples, this.sprite, leaning));
    set.waitFor(this.model.settled.then(() => this.model.ready() && this.contour.surround(this.model.root)));
    set.waitFor(this.showPicture(set, state));
  }

  step(
    { x, y, vx, vy, aim, hitFlash }: ExploreActorState,
    dt: number,
    seconds: number,
    isWading: boolean,
  ): void {
    const { pose, model, sprite, ripples } = this;
    ripples.visible = isWading;
    pose.speed += (Math.hypot(vx, vy) - pose.speed) * Math.min(1, EASING.speed * dt);
    pose.mv = Math.min(1, pose.speed / STRIDE.fullAtSpeed);
    pose.phase +=
      dt * (STRIDE.base + pose.speed * STRIDE.perSpeed) * (pose.mv > STRIDE.movesFrom ? 1 : STRIDE.atRest);
    setFields(pose, { dt, t: seconds, hit: hitFlash, flash: hitFlash });
    this.isGreeting &&= pose.speed < GREETING.until;
    this.yaw += withoutFullTurns(-this.seenAim(aim) - this.yaw) * Math.min(1, EASING.yaw * dt);
    if (Math.abs(Math.cos(aim)) > TURNS_BEYOND) this.facesLeft = Math.cos(aim) < 0;

    this.root.position.set(x, 0, y);
    model.root.rotation.y = this.yaw;
    model.update(pose);
    this.contour.place(y);
    sprite.visible = !model.ready();
    sprite.scale.x = sprite.scale.y * (this.facesLeft === this.isArtFlipped ? 1 : -1);
  }

  dispose(): void {
    this.root.removeFromParent();
    this.model.dispose();
    this.sprite.material.dispose();
  }

  private seenAim(aim: number): number {
    const turned = this.role.turns * withoutFullTurns(aim - TO_CAMERA);
    return this.isGreeting ? GREETING.aim : TO_CAMERA + turned;
  }

  private async showPicture(set: StageSet, { sp, stage }: ExploreActorState): Promise<void> {
    const painted = paintedArtPath(sp, stage);
    for (const path of [...stillUrls(sp, stage, 256), painted]) {
      const map = await set.texture(path);
      if (!map) continue;
      this.isArtFlipped = path === painted && FLIPPED_ART.has(sp);
      showOn(this.sprite.material, map);
      return;
    }
  }
}

/** From half a turn back to half a turn on. */
function withoutFullTurns(angle: number): number {
  return angle - TAU * Math.round(angle / TAU);
}

/** An actor is made anew when this changes. */
export function keyOf({ sp, stage }: ExploreActorState): string {
  return `${sp}|${stage}`;
}
