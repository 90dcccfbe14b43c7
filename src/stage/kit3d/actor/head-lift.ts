// Lifts and turns a creature's head over whatever its clips do with it, so that its face shows to a camera high above.
import { type Bone, Matrix4, type Object3D, Quaternion, Vector3 } from 'three';
import { findHeadBone } from '../hats/find-head';
import { bonesOf } from './bones';

const axis = new Vector3();
const turn = new Quaternion();
const toParent = new Matrix4();

export class HeadLift {
  private readonly head: Bone | undefined;
  /** As the clips left it. */
  private readonly posed = new Quaternion();

  constructor(
    /** The creature faces its +x. */
    private readonly root: Object3D,
    model: Object3D,
  ) {
    this.head = findHeadBone(bonesOf(model));
    if (this.head) this.posed.copy(this.head.quaternion);
  }

  /** Before the clips play: one that does not move the head would else find it lifted already. */
  release(): void {
    this.head?.quaternion.copy(this.posed);
  }

  /** Radians upward, and to its left. */
  apply(lift: number, aside = 0): void {
    const { head, root } = this;
    if (!head) return;
    this.posed.copy(head.quaternion);
    if ((lift === 0 && aside === 0) || !head.parent) return;
    toParent.copy(head.parent.matrixWorld).invert();
    axis.set(0, 0, 1).transformDirection(root.matrixWorld).transformDirection(toParent);
    head.quaternion.premultiply(turn.setFromAxisAngle(axis, lift));
    axis.set(0, 1, 0).transformDirection(root.matrixWorld).transformDirection(toParent);
    head.quaternion.premultiply(turn.setFromAxisAngle(axis, aside));
  }
}
