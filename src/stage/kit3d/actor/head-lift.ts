// Lifts and turns a creature's head over whatever its clips do with it, so that its face shows to a camera high above. What
// blows and bites do to the head is softened, and its eyes are pressed together at most: a small face would be lost.
import { type Bone, type Object3D, Quaternion, Vector3 } from 'three';
import { findHeadBone, LID } from '../hats/find-head';
import { bonesOf } from './bones';

/** With the head lifted by so many radians, an eye stays open this far, and the head is this much steadier. */
const CALM = { lift: 0.3, open: 0.55, steadier: 0.55 } as const;

const UP = new Vector3(0, 1, 0);
const ACROSS = new Vector3(0, 0, 1);
const turn = new Quaternion();
const neck = new Quaternion();

export class HeadLift {
  private readonly head: Bone | undefined;
  /** As the clips left it. */
  private readonly posed = new Quaternion();
  /** Within the root, before any clip. */
  private readonly resting = new Quaternion();
  private readonly lids: readonly { bone: Bone; place: Vector3 }[];

  constructor(
    /** The creature faces its +x. */
    private readonly root: Object3D,
    model: Object3D,
  ) {
    const bones = bonesOf(model);
    this.head = findHeadBone(bones);
    this.lids = bones
      .filter(({ name }) => LID.test(name))
      .map((bone) => ({ bone, place: bone.position.clone() }));
    if (!this.head) return;
    this.posed.copy(this.head.quaternion);
    this.resting.multiplyQuaternions(this.neckOf(this.head), this.posed);
  }

  /** Before the clips play: one that does not move the head would else find it lifted already. */
  release(): void {
    this.head?.quaternion.copy(this.posed);
  }

  /** Radians upward, and to its left. */
  apply(lift: number, aside = 0): void {
    const { head } = this;
    if (!head) return;
    this.posed.copy(head.quaternion);
    if (lift === 0 && aside === 0) return;
    const calm = Math.min(1, lift / CALM.lift);
    head.quaternion
      .premultiply(this.neckOf(head))
      .slerp(this.resting, CALM.steadier * calm)
      .premultiply(turn.setFromAxisAngle(ACROSS, lift))
      .premultiply(turn.setFromAxisAngle(UP, aside))
      .premultiply(neck.invert());
    this.openEyes(CALM.open * calm);
  }

  /** How whatever the head sits on is turned within the root. */
  private neckOf(head: Bone): Quaternion {
    neck.identity();
    for (let part = head.parent; part && part !== this.root; part = part.parent)
      neck.premultiply(part.quaternion);
    return neck;
  }

  private openEyes(least: number): void {
    for (const { bone, place } of this.lids) {
      if (bone.scale.z > least) continue;
      bone.scale.z = least;
      bone.position.copy(place); // A shut eye is drawn back into the head.
    }
  }
}
