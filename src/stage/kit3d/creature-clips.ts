// A creature file keeps its 18 clips on one timeline, since as separate animations their tables would outweigh
// the mesh. This loader plugin cuts them apart, so `gltf.animations` holds "idle", "walk" … like any other model.
import { AnimationClip, type KeyframeTrack, QuaternionKeyframeTrack, VectorKeyframeTrack } from 'three';
import type { GLTF, GLTFLoaderPlugin } from 'three/addons/loaders/GLTFLoader.js';

/** Clip name -> its first and last key on the timeline; stands under `clips` in the scene's extras. */
export type ClipMarks = Record<string, readonly [firstKey: number, lastKey: number]>;

export const TIMELINE_NAME = 'timeline';

/** For `GLTFLoader.register`. Files without a timeline pass unchanged. */
export function creatureClipsPlugin(): GLTFLoaderPlugin {
  return {
    name: 'creature-clips',
    afterRoot: async (gltf: GLTF) => {
      const marks: ClipMarks | undefined = gltf.scene.userData.clips;
      const timeline = gltf.animations.find((clip) => clip.name === TIMELINE_NAME);
      if (marks && timeline) gltf.animations = cutTimeline(timeline, marks);
    },
  };
}

/** The clips' keys are views on the timeline's, and no copies: nothing changes them. */
function cutTimeline(timeline: AnimationClip, marks: ClipMarks): AnimationClip[] {
  return Object.entries(marks).map(([name, [first, last]]) => {
    const timesOf = cutTimes(first, last);
    const tracks = timeline.tracks.map((whole) => {
      const size = whole.getValueSize();
      const values = whole.values.subarray(first * size, (last + 1) * size);
      const Track = whole instanceof QuaternionKeyframeTrack ? QuaternionKeyframeTrack : VectorKeyframeTrack;
      return new Track(whole.name, timesOf(whole), values, whole.getInterpolation());
    });
    return new AnimationClip(name, -1, tracks);
  });
}

/** All bones of a file have their keys at the same times, and so do their tracks in a clip. */
function cutTimes(first: number, last: number): (whole: KeyframeTrack) => Float32Array {
  const cut = new Map<Float32Array, Float32Array>();
  return ({ times }) => {
    const own = cut.get(times) ?? times.slice(first, last + 1).map((time) => time - times[first]);
    cut.set(times, own);
    return own;
  };
}
