// An actor's hat: remembers the wish until the model is there, then seats the hat and lets it pop in.

import type { MeshStandardMaterial, Object3D } from 'three';
import { easeOut } from '../../../game/core/easing';
import { attempt } from '../../../game/core/report';
import { naturalAnimOn, reduceMotionOn } from '../switches';
import { type SeatedHat, seatHat } from './seat-hat';

const POP_SECONDS = 0.18;
const SMALLEST = 0.01;

/**
 * Model and wish may arrive in either order: each change reseats, and a hat appears once both are
 * present. Frames then drive its growth through update.
 */
export class HatStand {
  private model: Object3D | undefined;
  private wish: { id: string; sp: string } | undefined;
  private hat: SeatedHat | null | undefined;
  private grown = 1;

  get materials(): readonly MeshStandardMaterial[] {
    return this.hat?.materials ?? [];
  }

  standOn(model: Object3D): void {
    this.model = model;
    this.reseat();
  }

  /** An empty id takes the hat off. */
  wear(id: string | null | undefined, sp: string): void {
    this.wish = id ? { id, sp } : undefined;
    this.reseat();
  }

  setVisible(visible: boolean): void {
    if (this.hat) this.hat.group.visible = visible;
  }

  update(dt: number): void {
    this.grown = Math.min(1, this.grown + dt / POP_SECONDS);
    // A scale of 0 would leave a matrix that cannot be inverted, so the hat starts at a hundredth
    // of its size.
    this.hat?.pivot.scale.setScalar(Math.max(SMALLEST, easeOut(this.grown)));
    this.hat?.update(dt);
  }

  dispose(): void {
    // The wish survives, so standing on another model later brings the hat back.
    this.model = undefined;
    this.reseat();
  }

  private reseat(): void {
    const { model, wish } = this;
    // The old hat goes first, even when no new one follows.
    this.hat?.dispose();
    const calm = reduceMotionOn();
    this.hat =
      model &&
      wish &&
      attempt('actor.hat', () => seatHat(model, { ...wish, wobble: naturalAnimOn() && !calm }));
    this.grown = calm ? 1 : 0;
    // Applies the starting scale at once; otherwise a new hat could show at full size before its
    // first frame.
    this.update(0);
  }
}
