// Plays one attack of the shown creature against a dummy, in slow motion, with the real simulation and effects.

import { type Camera, type Scene, Vector3 } from 'three';
import { funFlags } from '../../../../game/core/flags';
import { smoothstep } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import { typeMult } from '../../../../game/rules/combat';
import { PROJ_SHAPES, type SpeciesId } from '../../../../game/rules/creatures';
import { type DuelEvent, type DuelState, FIXED_DT } from '../../../../game/sim';
import { isCompiled, ShaderCompileGate } from '../../../kit3d/compile-gate';
import { type CueCommand, type CueState, cueState } from '../../../kit3d/cues/cue-command';
import { matchCues } from '../../../kit3d/cues/match-cues';
import { warmTextures } from '../../../kit3d/models/warm-textures';
import type { PreviewKind } from '../../protocol/framing';
import type { CreatureView, Exhibit } from '../view';
import { PreviewCameras } from './cameras';
import { buildPreviewDuel, stepPreview } from './duel';
import { EffectsScene } from './effects-scene';
import { MAX_PREVIEW_SECONDS, PRESS_AT, type PreviewPlan, planFor, planPreview } from './plan';

/**
 * State of one running preview. `time` drives the cameras and the end, while `tick` counts the
 * simulation steps that the press is timed by; `unstepped` holds the seconds not yet turned into
 * steps, always less than one step between frames.
 */
interface Run {
  readonly exhibit: Exhibit;
  readonly plan: PreviewPlan;
  readonly state: DuelState;
  readonly cues: CueState;
  /** The creature's height in the viewer. */
  readonly height: number;
  /** By `time`: when the camera starts back. */
  readonly endsAt: number;
  time: number;
  unstepped: number;
  tick: number;
  isDrawn: boolean;
}

const PRESS_AGAIN_AT = 0.15;
const END_BLEND = 0.5;
const TAIL_HOLD = 0.9;
const SLOW_MOTION = 0.7;
const LONGEST_FRAME = 0.05;
const HIGH_TIER_FROM_PIXELS = 700;
/** The first that the model has is played. */
const CLIPS = {
  fire: ['attack'],
  magic: ['special', 'attack'],
  superWindup: ['windup', 'attack'],
  super: ['special', 'attack'],
};

export class AtkPreview {
  private current: Run | null = null;
  private readonly cameras = new PreviewCameras();
  private readonly effects = new EffectsScene(
    Math.min(innerWidth, innerHeight) < HIGH_TIER_FROM_PIXELS ? 'medium' : 'high',
  );
  /**
   * Null when the flag is off, and then nothing is held back in `render`.
   */
  private readonly compileGate = funFlags.on('noHitch3d') ? new ShaderCompileGate() : null;

  constructor(private readonly view: CreatureView) {}

  get active(): boolean {
    return this.current !== null;
  }

  /** During a running preview the camera is there already, so the attack comes sooner. */
  run(exhibit: Exhibit, kind: PreviewKind): void {
    // A preview may replace a running one. It then skips `stop`, so no `end` is sent for the old
    // run and the decor stays hidden throughout.
    const attack = { sp: exhibit.figure.form.sp, stage: exhibit.figure.form.stage, kind };
    const plan = this.active ? planPreview(attack, PRESS_AGAIN_AT) : planFor(attack);
    // With a run in progress, `stop` sends `end` first, and `fail` follows it. With none, only
    // `fail` goes out.
    if (!plan.ok) {
      this.stop();
      this.view.send('atk', { state: 'fail', why: 'the attack never fired' });
      return;
    }
    const state = buildPreviewDuel(plan);
    // Starting at PRESS_AT puts the camera blend at 1 from the first frame, so the view doesn't
    // travel back to the viewer's camera between two attacks.
    const time = this.active ? PRESS_AT : 0;
    // Measured only when no preview is running; a following one keeps the figure, so the scale
    // holds between attacks. The floor keeps the scale above zero, as the effects camera divides
    // by it.
    const height = this.current?.height ?? Math.max(0.001, exhibit.figure.box().getSize(new Vector3()).y);
    // In seconds of `time`: the wait until the press, then the attack's life and a short hold,
    // together no more than MAX_PREVIEW_SECONDS.
    const endsAt = time + plan.pressTick * FIXED_DT + Math.min(plan.life + TAIL_HOLD, MAX_PREVIEW_SECONDS);
    this.effects.begin(state, plan);
    this.current = {
      exhibit,
      plan,
      state,
      cues: cueState(),
      height,
      endsAt,
      time,
      unstepped: 0,
      tick: 0,
      isDrawn: false,
    };
    showDecor(exhibit, false);
    this.view.send('atk', { state: 'start', kind, life: plan.life, title: plan.title });
  }

  /** False once it has ended. */
  update(frameSeconds: number): boolean {
    const run = this.current;
    if (!run) return false;
    // The cap comes before the slowing, so a frame of 0.2 s counts as 0.05 and moves the preview
    // on by 0.035 s.
    const dt = Math.min(frameSeconds, LONGEST_FRAME) * SLOW_MOTION;
    run.time += dt;
    // The simulation takes only whole steps, so a frame may run none or several, and the rest
    // waits for the next frame. Events are heard after each step, not once per frame, so that
    // those of each step reach the effects with the state they belong to.
    for (run.unstepped += dt; run.unstepped >= FIXED_DT; run.unstepped -= FIXED_DT) {
      stepPreview(run.state, run.plan, run.tick++);
      for (const event of run.state.events) this.hear(event, run);
    }
    // Placed before the effects are updated, because they are given this camera for the same
    // frame.
    this.placeCameras(run);
    this.effects.update(run.state, this.cameras.effects, dt);
    if (run.time > run.endsAt + END_BLEND) this.stop();
    return this.active;
  }

  /**
   * Returns false, having drawn nothing, when no preview runs.
   */
  render(): boolean {
    const run = this.current;
    if (!run) return false;
    const { renderer, scene } = this.view;
    this.holdBackUncompiled(this.effects.scene, this.cameras.effects);
    renderer.render(scene, this.cameras.view);
    // The second pass must not clear, or it would wipe the creature. The depth stays too, and
    // since the effects camera is the same view scaled by `u`, creature and effects can hide each
    // other correctly. Switched back on afterwards for whatever the renderer draws next.
    renderer.autoClear = false;
    renderer.render(this.effects.scene, this.cameras.effects);
    renderer.autoClear = true;
    // Sent once per run, after its first picture has been drawn.
    if (!run.isDrawn) this.view.send('atk', { state: 'drawn', kind: run.plan.kind });
    run.isDrawn = true;
    return true;
  }

  /**
   * Does nothing without a run, so it may be called twice. The run is cleared before `end` is
   * sent, so `active` is already false by then.
   */
  stop(): void {
    if (!this.current) return;
    const { exhibit, plan } = this.current;
    this.current = null;
    showDecor(exhibit, true);
    this.view.send('atk', { state: 'end', kind: plan.kind });
  }

  private hear(event: DuelEvent, { state, cues, exhibit }: Run): void {
    this.effects.hear(event, state);
    // `some` stops at the first clip for which `play` returns true; events without an entry in
    // CLIPS play nothing.
    own(CLIPS, event.type)?.some((clip) => exhibit.figure.play(clip));
    const context = {
      state,
      memory: cues,
      typeMult,
      shapeOf: (sp: SpeciesId) => own(PROJ_SHAPES, sp),
      foeCry: false,
    };
    const heard = matchCues(event, context).flatMap(withoutPlace);
    if (heard.length > 0) this.view.send('cue', { cues: heard });
  }

  private placeCameras({ plan: { fwd, lat, matchH }, state, height, time, endsAt }: Run): void {
    const { camera, canvas } = this.view;
    // The floors of 1 keep the aspect finite and above zero while the canvas has no size.
    const aspect = Math.max(1, canvas.clientWidth) / Math.max(1, canvas.clientHeight);
    // `u` turns simulation units into viewer units: a creature 2 high here and 50 high in the
    // match gives 0.04.
    const extent = { aspect, fov: camera.fov, heightV: height, u: height / matchH, fwd, lat };
    // Rises from 0 to 1 by PRESS_AT, stays there, and falls back to 0 in the END_BLEND seconds
    // after `endsAt`. `update` stops the run only after that, so the camera is home by then.
    const blend = smoothstep(0, PRESS_AT, time) - smoothstep(endsAt, endsAt + END_BLEND, time);
    this.cameras.place(camera, extent, blend, state.fighters[0]);
  }

  private holdBackUncompiled(scene: Scene, camera: Camera): void {
    const { renderer } = this.view;
    this.compileGate?.step(
      scene,
      (material) => isCompiled(renderer, material),
      (batch) => {
        warmTextures(renderer, batch);
        return renderer.compileAsync(scene, camera);
      },
    );
  }
}

function showDecor({ framing: { decor } }: Exhibit, visible: boolean): void {
  if (decor) decor.visible = visible;
}

/** The menus have no listener to place a sound against, and no use for a match's other cues. */
function withoutPlace(cue: CueCommand): CueCommand[] {
  // Of the cues without options only the haptic ones pass. The others pass as copies without `x`
  // and `y`, so the original cue is left as it was.
  if (!('o' in cue)) return cue.c === 'haptic' ? [cue] : [];
  const { x: _x, y: _y, ...o } = cue.o;
  return [{ ...cue, o }];
}
