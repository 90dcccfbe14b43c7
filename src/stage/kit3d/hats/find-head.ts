// Finds the head of any rig, and the box around its skull. All places are in the model's bind space.
import { type Bone, type Matrix4, type Object3D, type SkinnedMesh, Vector3 } from 'three';
import { bonesOf, FACE_BONE } from '../actor/bones';
import { skinnedMeshesIn } from '../models/resources';

export interface HeadBox {
  readonly cx: number;
  readonly cz: number;
  readonly top: number;
  readonly width: number;
  readonly depth: number;
  readonly height: number;
}

export interface Head {
  readonly bone: Bone;
  /**
   * Takes a point from the model's bind space into the bone's own space.
   */
  readonly inverseBind: Matrix4;
  readonly box: HeadBox;
  /** The skin of horns, antlers and whatever else rises beside a hat. */
  readonly horns: readonly Vector3[];
}

interface Skull {
  readonly bone: Bone;
  readonly points: readonly Vector3[];
}

const SPINE = /^spine_(\d+)$/;
export const LID = /^lid_[LR]$/;
const ABOVE_EYES = /^(lid|brow)_[LR]$/;
const FACE_PART = /^(lid|brow|jaw|ear|nose|cheek)/;
const ENOUGH_POINTS = 40;
const LEAST_POINTS = 8;
/** The share of points left out at each side of the box: tips of horns and ears. */
const STRAY_SHARE = 0.03;
/** A mane or ears make a head wide; a hat is at most this many eye-level widths. */
const MOST_EYE_WIDTHS = 1.5;

/**
 * Picks a bone by its place in the rig or its name, gathers the skin that follows it and fits a
 * box to that skin. The result is undefined if no bone qualifies or the skin is too sparse or flat
 * for a box.
 */
export function findHead(model: Object3D): Head | undefined {
  const meshes = skinnedMeshesIn(model);
  const bones = bonesOf(model);
  const named = findHeadBone(bones);
  if (!named) return undefined;
  const lids = bones.filter(({ name }) => LID.test(name)).map((lid) => bindPosition(meshes, lid));
  let skull: Skull = { bone: named, points: pointsFollowing(meshes, headGroupBones(bones, named)) };
  // A bone with fewer than 40 points gives a poor box, so with exactly two lids the skin around
  // the eyes is tried. That may change the bone as well as the points; if it fails, the first
  // skull stays.
  if (skull.points.length < ENOUGH_POINTS && lids.length === 2)
    skull = skullAroundEyes(meshes, lids) ?? skull;
  const box = fitBox(skull.points);
  if (!box) return undefined;
  const eyeWidth =
    lids.length === 2 ? widthAt(skull.points, (lids[0].y + lids[1].y) / 2, 0.12 * box.height) : 0;
  // An eye-level width of 0.5 caps a box 1.0 wide at 0.75. A width of 0 means that it could not be
  // measured, and the box keeps its own.
  const width = eyeWidth > 1e-6 ? Math.min(box.width, MOST_EYE_WIDTHS * eyeWidth) : box.width;
  return {
    bone: skull.bone,
    inverseBind: inverseBindOf(meshes, skull.bone),
    box: { ...box, width },
    horns: pointsFollowing(
      meshes,
      bones.filter(({ name }) => name === 'crown'),
    ),
  };
}

/**
 * A single bone that directly carries lids or brows wins over any name. With none or several,
 * names decide, from the exact "head" to looser matches. A chain of four or more numbered spine
 * bones then gives its lowest number, and the neck is tried only when the chain is shorter.
 */
export function findHeadBone(bones: readonly Bone[]): Bone | undefined {
  const carriers = bones.filter(
    (bone) => !FACE_BONE.test(bone.name) && bone.children.some((child) => ABOVE_EYES.test(child.name)),
  );
  if (carriers.length === 1) return carriers[0];
  const named = (pattern: RegExp) => bones.find(({ name }) => pattern.test(name));
  const spine = bones.filter(({ name }) => SPINE.test(name)).sort((a, b) => spineNumber(a) - spineNumber(b));
  return (
    named(/^head$/i) ?? named(/head$/i) ?? named(/skull/i) ?? (spine.length >= 4 ? spine[0] : named(/neck/i))
  );
}

export function headGroupBones(bones: readonly Bone[], head: Bone): Bone[] {
  const face = bones.filter((bone) => bone.parent === head && FACE_BONE.test(bone.name));
  if (face.length > 0) return [head, ...face];
  // Without face bones the next two of the spine join in: spine_0 brings spine_1 and spine_2. For
  // a head outside the spine the difference is NaN, which matches neither number, so the head
  // stands alone.
  return [head, ...bones.filter((bone) => [1, 2].includes(spineNumber(bone) - spineNumber(head)))];
}

function spineNumber(bone: Bone): number {
  // NaN for a name that is not a numbered spine bone.
  return Number(SPINE.exec(bone.name)?.[1]);
}

function* skinnedPoints(meshes: readonly SkinnedMesh[]) {
  for (const { geometry, skeleton } of meshes) {
    const { position, skinIndex, skinWeight } = geometry.attributes;
    for (let i = 0; skinIndex && skinWeight && i < position.count; i++) {
      const pulls = [0, 1, 2, 3].map((slot) => ({
        bone: skeleton.bones[skinIndex.getComponent(i, slot)],
        weight: skinWeight.getComponent(i, slot),
      }));
      // A new vector for each vertex, because callers keep the points they receive.
      yield { point: new Vector3().fromBufferAttribute(position, i), pulls };
    }
  }
}

function pointsFollowing(meshes: readonly SkinnedMesh[], group: readonly Bone[]): Vector3[] {
  const points: Vector3[] = [];
  for (const { point, pulls } of skinnedPoints(meshes)) {
    // Weights within the group add up: 0.3 on the head and 0.25 on the jaw make 0.55, so the point
    // counts though neither bone holds half of it. An empty group collects nothing.
    const share = pulls.reduce((sum, { bone, weight }) => sum + (group.includes(bone) ? weight : 0), 0);
    if (share >= 0.5) points.push(point);
  }
  return points;
}

/** For rigs whose head bone moves little skin: the heaviest bone around the eyes is the head. */
function skullAroundEyes(
  meshes: readonly SkinnedMesh[],
  [left, right]: readonly Vector3[],
): Skull | undefined {
  const centre = left.clone().lerp(right, 0.5);
  // Lids 0.2 apart search within 0.32 of their midpoint; the floor keeps the radius positive when
  // both lids coincide.
  const radius = Math.max(1e-4, 1.6 * left.distanceTo(right));
  const near = [...skinnedPoints(meshes)].filter(({ point }) => point.distanceTo(centre) <= radius);
  const totals = new Map<Bone, number>();
  for (const { bone, weight } of near.flatMap(({ pulls }) => pulls)) {
    // Lids, brows and other face parts pull strongly on this skin but are not the head, so they
    // take no part in the count.
    if (weight > 0 && !FACE_PART.test(bone.name)) totals.set(bone, (totals.get(bone) ?? 0) + weight);
  }
  const heaviest = [...totals].sort((a, b) => b[1] - a[1]).at(0);
  return heaviest && near.length >= LEAST_POINTS
    ? { bone: heaviest[0], points: near.map(({ point }) => point) }
    : undefined;
}

function fitBox(points: readonly Vector3[]): HeadBox | undefined {
  if (points.length < LEAST_POINTS) return undefined;
  const [x, y, z] = (['x', 'y', 'z'] as const).map((axis) => span(points, axis, STRAY_SHARE));
  // Only width and height must be positive; a box without depth is accepted.
  if (Math.min(x.size, y.size) <= 0) return undefined;
  return {
    cx: x.low + x.size / 2,
    cz: z.low + z.size / 2,
    top: y.low + y.size,
    width: x.size,
    depth: z.size,
    height: y.size,
  };
}

function widthAt(points: readonly Vector3[], level: number, reach: number): number {
  // Too few points in the band give 0, which the caller reads as unknown.
  const band = points.filter(({ y }) => Math.abs(y - level) <= reach);
  return band.length < LEAST_POINTS ? 0 : span(band, 'x', 0.06).size;
}

function span(
  points: readonly Vector3[],
  axis: 'x' | 'y' | 'z',
  leftOut: number,
): { low: number; size: number } {
  const sorted = points.map((point) => point[axis]).sort((a, b) => a - b);
  // Picks the nearest sorted value without interpolating. Of 101 points, a share of 0.03 picks
  // index 3 and 0.97 picks index 97; of 8 points it picks the first and the last, so nothing is
  // left out.
  const percentile = (share: number): number => sorted[Math.round(share * (sorted.length - 1))];
  return { low: percentile(leftOut), size: percentile(1 - leftOut) - percentile(leftOut) };
}

function inverseBindOf(meshes: readonly SkinnedMesh[], bone: Bone): Matrix4 {
  const { skeleton } = meshes.find((mesh) => mesh.skeleton.bones.includes(bone)) ?? meshes[0];
  return skeleton.boneInverses[skeleton.bones.indexOf(bone)];
}

function bindPosition(meshes: readonly SkinnedMesh[], bone: Bone): Vector3 {
  // The inverse bind matrix undone is the bone's transform in bind space, and its translation is
  // the place sought. Inverting works in place, so without the clone the skeleton itself would be
  // changed.
  return new Vector3().setFromMatrixPosition(inverseBindOf(meshes, bone).clone().invert());
}
