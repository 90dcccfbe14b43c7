// One moment of a skeleton. Bones that a creature does not have are ignored, so all bodies share their clips.
import { Euler, Matrix4, Quaternion, Vector3 } from 'three';
import { clamp } from '../../../src/game/core/numbers';
import { DEGREE, type V3 } from '../sculpt/vector';

export interface Bone {
  readonly name: string;
  readonly parent: number;
  /** Rest position in the creature's space. */
  readonly at: V3;
  /** Rest orientation: none for all but the lids, whose z runs up the eye. */
  readonly turn: Quaternion;
}

interface Placement {
  at: Vector3;
  turn: Quaternion;
}

export const SIDES = ['L', 'R'] as const;
export type Side = (typeof SIDES)[number];

export const otherSide = (name: string): string => name.replace(/_L$/, '_R');

/** The n-th bone of a chain: tail_02, or wing_02_L for the stem wing_L. */
export function link(stem: string, ordinal: number): string {
  return stem.replace(/(_[LR])?$/, `_${String(ordinal).padStart(2, '0')}$1`);
}

export function restMatrix({ at, turn }: Bone): Matrix4 {
  return new Matrix4().compose(new Vector3(...at), turn, new Vector3(1, 1, 1));
}

/** Rest placement of a bone in its parent. */
export function restInParent(bones: readonly Bone[], bone: Bone): Placement {
  const matrix = restMatrix(bone);
  if (bone.parent >= 0) matrix.premultiply(restMatrix(bones[bone.parent]).invert());
  const placement = { at: new Vector3(), turn: new Quaternion() };
  matrix.decompose(placement.at, placement.turn, new Vector3());
  return placement;
}

export class Pose {
  readonly turns: Quaternion[];
  readonly moves: Vector3[];
  readonly sizes: Vector3[];
  private readonly index: Map<string, number>;

  constructor(private readonly bones: readonly Bone[]) {
    this.index = new Map(bones.map(({ name }, index) => [name, index]));
    this.turns = bones.map(() => new Quaternion());
    this.moves = bones.map(() => new Vector3());
    this.sizes = bones.map(() => new Vector3(1, 1, 1));
  }

  /** Adds a rotation in degrees: x nods forward, y turns left, z tips towards the right shoulder. */
  turn(name: string, x: number, y = 0, z = 0): void {
    const index = this.index.get(name);
    if (index !== undefined) this.turns[index].multiply(rotation(x, y, z));
  }

  /** Turns a bone left about its parent's upright axis, however it is turned already. */
  swivel(name: string, degrees: number): void {
    const index = this.index.get(name);
    if (index !== undefined) this.turns[index].premultiply(rotation(0, degrees, 0));
  }

  /** Turns a bone of one side; y and z are given for the left and mirrored on the right. */
  turnSide(stem: string, side: Side, x: number, y = 0, z = 0): void {
    const sign = side === 'L' ? 1 : -1;
    this.turn(`${stem}_${side}`, x, y * sign, z * sign);
  }

  move(name: string, x: number, y: number, z: number): void {
    const index = this.index.get(name);
    if (index !== undefined) this.moves[index].add(new Vector3(x, y, z));
  }

  size(name: string, x: number, y: number, z: number): void {
    const index = this.index.get(name);
    if (index !== undefined) this.sizes[index].multiply(new Vector3(x, y, z));
  }

  /** Degrees by which a chain that points backwards rises from level, at rest. */
  riseOf(chain: readonly string[]): number {
    const [root, tip] = [chain[0], chain[chain.length - 1]].map((name) =>
      this.rest(this.index.get(name) ?? 0),
    );
    return Math.atan2(tip.y - root.y, root.z - tip.z) / DEGREE;
  }

  /** The bones of a chain, from its root. */
  chain(stem: string): string[] {
    const names: string[] = [];
    while (this.index.has(link(stem, names.length + 1))) names.push(link(stem, names.length + 1));
    return names;
  }

  /**
   * Puts a foot at its rest place plus an offset by bending the two bones above it, so that the trunk may breathe,
   * crouch and lunge over planted feet. Where the leg is too short or too long, the hip slides to make up for it.
   */
  plant(footName: string, offset: V3, pitch = 0): void {
    const foot = this.index.get(footName);
    if (foot === undefined) return;
    const lower = this.bones[foot].parent;
    const upper = this.bones[lower].parent;
    const trunk = this.placed(this.bones[upper].parent).turn;
    const thigh = this.rest(lower).sub(this.rest(upper));
    const shin = this.rest(foot).sub(this.rest(lower));
    const goal = this.rest(foot)
      .add(new Vector3(...offset))
      .sub(this.placed(upper).at);
    const whole = thigh.clone().add(shin);
    const reach = clamp(
      goal.length(),
      whole.length() * 0.62,
      Math.max(whole.length(), (thigh.length() + shin.length()) * 0.99),
    );
    const way = goal.clone().normalize();
    const knee = kneePlace(thigh, shin, way, reach);
    const upperTurn = between(thigh, knee);
    const lowerTurn = between(shin, way.clone().multiplyScalar(reach).sub(knee));
    const intoTrunk = trunk.clone().invert();
    this.moves[upper].copy(way.multiplyScalar(goal.length() - reach).applyQuaternion(intoTrunk));
    this.turns[upper].copy(intoTrunk.multiply(upperTurn));
    this.turns[lower].copy(upperTurn.clone().invert().multiply(lowerTurn));
    this.turns[foot].copy(lowerTurn.invert().multiply(rotation(pitch, 0, 0)));
  }

  private rest(index: number): Vector3 {
    return new Vector3(...this.bones[index].at);
  }

  /** Place and orientation inside the root, which alone may be squashed. */
  private placed(index: number): Placement {
    const { parent } = this.bones[index];
    if (parent < 0) return { at: this.rest(index), turn: new Quaternion() };
    const above = this.placed(parent);
    const offset = this.rest(index).sub(this.rest(parent)).add(this.moves[index]);
    return {
      at: offset.applyQuaternion(above.turn).add(above.at),
      turn: above.turn.multiply(this.turns[index]),
    };
  }
}

/** The knee folds the way it is bent at rest. */
function kneePlace(thigh: Vector3, shin: Vector3, way: Vector3, reach: number): Vector3 {
  const restWay = thigh.clone().add(shin).normalize();
  const pole = thigh.clone().projectOnPlane(restWay).applyQuaternion(between(restWay, way)).normalize();
  const cos = clamp(
    (thigh.lengthSq() + reach * reach - shin.lengthSq()) / (2 * thigh.length() * reach),
    -1,
    1,
  );
  return way
    .clone()
    .multiplyScalar(cos)
    .addScaledVector(pole, Math.sqrt(1 - cos * cos))
    .multiplyScalar(thigh.length());
}

function between(from: Vector3, to: Vector3): Quaternion {
  return new Quaternion().setFromUnitVectors(from.clone().normalize(), to.clone().normalize());
}

function rotation(x: number, y: number, z: number): Quaternion {
  return new Quaternion().setFromEuler(new Euler(x * DEGREE, y * DEGREE, z * DEGREE, 'YXZ'));
}
