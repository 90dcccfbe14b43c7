// The walker or a wild creature: its model, and a picture that faces the camera while there is none.

import { Group } from 'three';
import { TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import type { CreatureActor } from '../../kit3d/actor/creature-actor';
import { CREATURE_ACTORS } from '../../kit3d/actor/creature-actors';
import { type ActorPose, restingPose } from '../../kit3d/actor/pose';
import { paintedArtPath, stillUrls } from '../../kit3d/models/stills';
import { FLIPPED_ART, modelScaleFor } from '../../kit3d/models/tuning';
import type { ExploreActorState } from '../protocol/explore';
import { SIDE_IN_RADII } from '../protocol/explore-art';
import { type Flat, facingCamera, type StageSet, showOn, spriteMaterial, standUp } from './stage-set';

/** Shares of the way that are made up in a second. */
const EASING = { speed: 10, yaw: 12 };
const STRIDE = { fullAtSpeed: 90, base: 6, perSpeed: 1 / 16, movesFrom: 0.05, atRest: 0.35 };
/** A match's camera is near; from this far up a body of its size would be lost among the rocks. */
const LARGER_THAN_IN_A_MATCH = 1.3;
/** Lifts a dark creature off a dark ground. */
const RIM = { colour: 0xfff4e2, strength: 0.25 };
/** The side of the light on the ground that tells the walker from all else, in its radii. */
const HERO_RING = 4.6;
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
  /** Nobody makes an entrance: the view appears over a flat one that has shown them all along. */
  private readonly pose: ActorPose = { ...restingPose(), shownFor: Number.POSITIVE_INFINITY };
  private readonly ripples: Flat;
  private yaw: number;
  private isGreeting: boolean;
  private facesLeft = false;
  private isArtFlipped = false;

  constructor(set: StageSet, state: ExploreActorState, isHero: boolean) {
    const { sp, stage, r, aim } = state;
    this.key = keyOf(state);
    this.isGreeting = isHero;
    this.yaw = -(isHero ? GREETING.aim : aim);
    this.model = CREATURE_ACTORS[sp]({ cls: isHero ? 'hero' : 'foe', stage });
    this.pose.fit = modelScaleFor(stage, r, isHero) * LARGER_THAN_IN_A_MATCH;
    this.model.root.scale.setScalar(this.pose.fit);
    this.model.setRim(RIM.colour, RIM.strength);
    const shadow = set.shadow(2.3 * r * LARGER_THAN_IN_A_MATCH, r * 2);
    shadow.position.z = 0.25 * r;
    if (isHero) this.root.add(set.ring(HERO_RING * r));
    this.ripples = set.ripples(RIPPLES * r);
    this.ripples.position.z = shadow.position.z;
    this.root.add(this.ripples);
    standUp(this.sprite, SIDE_IN_RADII.creature * r);
    set.scene.add(this.root.add(shadow, this.sprite, this.model.root));
    set.waitFor(this.model.settled);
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
    const turn = -(this.isGreeting ? GREETING.aim : aim) - this.yaw;
    this.yaw += (turn - TAU * Math.round(turn / TAU)) * Math.min(1, EASING.yaw * dt);
    if (Math.abs(Math.cos(aim)) > TURNS_BEYOND) this.facesLeft = Math.cos(aim) < 0;

    this.root.position.set(x, 0, y);
    model.root.rotation.y = this.yaw;
    model.update(pose);
    sprite.visible = !model.ready();
    sprite.scale.x = sprite.scale.y * (this.facesLeft === this.isArtFlipped ? 1 : -1);
  }

  dispose(): void {
    this.root.removeFromParent();
    this.model.dispose();
    this.sprite.material.dispose();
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

/** An actor is made anew when this changes. */
export function keyOf({ sp, stage }: ExploreActorState): string {
  return `${sp}|${stage}`;
}
