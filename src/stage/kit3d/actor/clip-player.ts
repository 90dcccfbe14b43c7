// Plays a model's clips with the weights and speeds of a blend.
import { type AnimationAction, type AnimationClip, AnimationMixer, LoopOnce, type Object3D } from 'three';
import type { AnimBlend } from './blend';
import { ANIM_STATES, type ByState, ONE_SHOT_STATES } from './clips';

const GOLDEN_SHARE = 0.6180339887;
const AUDIBLE_WEIGHT = 0.01;
/** Weights fade toward 0 and never get there. Below this a clip changes nothing that could be seen. */
const SILENT_WEIGHT = 0.001;

let playersMade = 0;

export class ClipPlayer {
  readonly durations: ByState<number> = {};
  private readonly mixer: AnimationMixer;
  private readonly actions: ByState<AnimationAction> = {};

  constructor(
    model: Object3D,
    clips: readonly AnimationClip[],
    names: ByState<string>,
    private readonly natural: boolean,
  ) {
    this.mixer = new AnimationMixer(model);
    // Each creature starts its loops elsewhere, so that a crowd does not move in step.
    const startShare = natural ? (playersMade++ * GOLDEN_SHARE) % 1 : 0;
    for (const state of ANIM_STATES) {
      const clip = clips.find((candidate) => candidate.name === names[state]);
      if (!clip) continue;
      // Two states on one clip need an action each, and the mixer keeps one for a clip.
      const action = this.mixer.clipAction(this.mixer.existingAction(clip) ? clip.clone() : clip);
      if (ONE_SHOT_STATES.includes(state)) action.setLoop(LoopOnce, 1).clampWhenFinished = true;
      else action.time = startShare * clip.duration;
      this.actions[state] = action.setEffectiveWeight(state === 'idle' ? 1 : 0).play();
      this.durations[state] = clip.duration;
    }
    if (clips.length === 1 && !names.idle) this.mixer.clipAction(clips[0].clone()).play();
  }

  play(blend: AnimBlend, dt: number): void {
    const { actions } = this;
    for (const state of blend.restart) actions[state]?.reset().setEffectiveTimeScale(1).play();
    for (const state of ANIM_STATES) {
      const action = actions[state];
      if (!action) continue;
      const weight = blend.weights[state];
      // Most clips are silent most of the time, and the mixer would still play each of them.
      action.enabled = weight > SILENT_WEIGHT || blend.restart.includes(state);
      action.setEffectiveWeight(weight);
    }
    actions.walk?.setEffectiveTimeScale(blend.walkScale);
    actions.run?.setEffectiveTimeScale(blend.runScale);
    if (actions.attack && blend.holdAttackAt !== undefined) {
      actions.attack.paused = true;
      actions.attack.time = blend.holdAttackAt;
    }
    if (this.natural) this.keepFeetInStep();
    this.mixer.update(dt);
  }

  private keepFeetInStep(): void {
    const { walk, run } = this.actions;
    if (!walk || !run || Math.min(walk.weight, run.weight) <= AUDIBLE_WEIGHT) return;
    const leader = walk.weight >= run.weight ? walk : run;
    const follower = leader === walk ? run : walk;
    follower.time = (leader.time / leader.getClip().duration) * follower.getClip().duration;
  }
}
