// What the names of a rig's bones mean.
import type { Bone, Object3D } from 'three';
import { skinnedMeshesIn } from '../models/resources';

export const FACE_BONE = /^(jaw|crest|nose|(ear|brow|lid|cheek)_[LR])$/;
export const FOOT_BONE = /^(foot|(front|hind)_paw)(_[LR])?$/;
export const TAIL_BONE = /^tail_\d+$/;

/** Each bone once, in the order of the skeletons. */
export function bonesOf(model: Object3D): Bone[] {
  return [...new Set(skinnedMeshesIn(model).flatMap((mesh) => mesh.skeleton.bones))];
}
