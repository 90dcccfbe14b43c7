// The camera's short-lived motions: punch, shake, field-of-view kick, dolly and the finale's zoom.
// With reduced motion they are all refused.
import { MathUtils, type PerspectiveCamera } from 'three';
import { smoothstep, TAU } from '../../../game/core/numbers';
import type { Point } from '../../../game/sim';
import { reduceMotionPref } from '../../kit3d/page/accessibility';

const PUNCH = { seconds: 0.22, zoomPerStrength: 0.02 } as const;
const SHAKE = { seconds: 0.11, turn: 2.4, turnJitter: 0.9 } as const;
const KICK_DECAY_RATE = 7;
const DOLLY = { stiffness: 70, damping: 12, longestStep: 0.033, superRecoil: 3.2 } as const;
const FINALE = {
  seconds: 1.25,
  reducedSeconds: 0.7,
  linger: 0.25,
  /** It snaps in, backs off to a resting zoom, and lets go at its end. */
  snapSeconds: 0.09,
  snapZoom: 0.16,
  restSeconds: 0.45,
  restZoom: 0.07,
  releaseSeconds: 0.3,
  pull: 0.45,
  pullSeconds: 0.25,
} as const;

export class CameraImpulses {
  punchA = 0;
  punchT = 0;
  shakeT = 0;
  shakeAmp = 0;
  /** Degrees added to the field of view. */
  fovKick = 0;
  dolly = 0;
  fin: { t: number; dur: number; at: Point } | null = null;
  private shakeSeconds: number = SHAKE.seconds;
  private shakeAngle = 0;
  private dollySpeed = 0;
  private dollyGoal = 0;
  private dollyHold = 0;

  get reduce(): boolean {
    return reduceMotionPref();
  }

  punch(strength: number): void {
    if (this.reduce) return;
    this.punchA = this.punchT > 0 ? Math.max(this.punchA, strength) : strength;
    this.punchT = PUNCH.seconds;
  }

  shake(pixels: number, seconds: number = SHAKE.seconds): void {
    if (this.reduce || pixels <= 0) return;
    this.shakeAmp = this.shakeT > 0 ? Math.max(this.shakeAmp, pixels) : pixels;
    this.shakeT = seconds;
    this.shakeSeconds = seconds;
    this.shakeAngle = Math.random() * TAU;
  }

  kick(degrees: number): void {
    this.fovKick = Math.max(this.fovKick, this.reduce ? 0 : degrees);
  }

  /** Leans in for `hold` seconds. */
  push(goal: number, hold: number): void {
    this.dollyGoal = this.reduce ? 0 : goal;
    this.dollyHold = hold;
  }

  finale({ x, y }: Point): void {
    this.fin = { t: 0, dur: this.reduce ? FINALE.reducedSeconds : FINALE.seconds, at: { x, y } };
  }

  /** A super lets go of the wind-up's push and springs back past rest. */
  protected recoil(): void {
    this.push(0, 0);
    if (!this.reduce) this.dollySpeed -= DOLLY.superRecoil;
  }

  protected advanceImpulses(dt: number): void {
    if (this.fin) this.fin.t += dt;
    if (this.fin && this.fin.t > this.fin.dur + FINALE.linger) this.fin = null;
    this.punchT = Math.max(0, this.punchT - dt);
    this.fovKick *= Math.exp(-KICK_DECAY_RATE * dt);
    this.dollyHold = Math.max(0, this.dollyHold - dt);
    if (this.dollyHold === 0) this.dollyGoal = Math.min(0, this.dollyGoal);

    const steps = Math.ceil(dt / DOLLY.longestStep);
    for (let step = 0; step < steps; step++) {
      this.dollySpeed +=
        ((DOLLY.stiffness * (this.dollyGoal - this.dolly) - DOLLY.damping * this.dollySpeed) * dt) / steps;
      this.dolly += (this.dollySpeed * dt) / steps;
    }
  }

  /** By how much punch and finale together bring the camera closer. */
  protected closeness(): number {
    const punch = 1 + PUNCH.zoomPerStrength * this.punchA * (this.punchT / PUNCH.seconds) ** 2;
    return punch * (1 + this.finaleZoom());
  }

  /** Share of the way from the target to the finale's point. */
  protected finalePull(): number {
    if (!this.fin || this.reduce) return 0;
    return FINALE.pull * smoothstep(0, FINALE.pullSeconds, this.fin.t) * finaleLeft(this.fin);
  }

  protected applyShake(camera: PerspectiveCamera, distance: number, screenHeight: number, dt: number): void {
    this.shakeT = Math.max(0, this.shakeT - dt);
    if (this.shakeT === 0) return;
    const pixels = this.shakeAmp * (this.shakeT / this.shakeSeconds) ** 2;
    const reach = pixels * unitsPerPixel(camera.fov, distance, screenHeight);
    // A paused match draws with no time passing: the picture must then stand still, not tremble.
    if (dt > 0) this.shakeAngle += SHAKE.turn + Math.random() * SHAKE.turnJitter;
    camera.translateX(Math.cos(this.shakeAngle) * reach);
    camera.translateY(Math.sin(this.shakeAngle) * reach);
  }

  private finaleZoom(): number {
    if (!this.fin || this.reduce) return 0;
    const { t } = this.fin;
    if (t < FINALE.snapSeconds) return FINALE.snapZoom * smoothstep(0, FINALE.snapSeconds, t);
    if (t >= FINALE.restSeconds) return FINALE.restZoom * finaleLeft(this.fin);
    return MathUtils.lerp(
      FINALE.snapZoom,
      FINALE.restZoom,
      smoothstep(FINALE.snapSeconds, FINALE.restSeconds, t),
    );
  }
}

/** Arena units that one screen pixel spans at a distance from the camera. */
export function unitsPerPixel(fovDeg: number, distance: number, screenHeight: number): number {
  return (2 * distance * Math.tan(MathUtils.degToRad(fovDeg) / 2)) / Math.max(1, screenHeight);
}

function finaleLeft({ t, dur }: { t: number; dur: number }): number {
  return 1 - smoothstep(dur - FINALE.releaseSeconds, dur, t);
}
