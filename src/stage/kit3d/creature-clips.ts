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

function cutTimeline(timeline: AnimationClip, marks: ClipMarks): AnimationClip[] {
  return Object.entries(marks).map(([name, [first, last]]) => {
    const tracks = timeline.tracks.map((track) => cutTrack(track, first, last));
    return new AnimationClip(name, -1, tracks);
  });
}

function cutTrack(whole: KeyframeTrack, first: number, last: number): KeyframeTrack {
  const size = whole.getValueSize();
  const start = whole.times[first];
  const times = whole.times.slice(first, last + 1).map((time) => time - start);
  const values = whole.values.slice(first * size, (last + 1) * size);
  // `clone` would copy the whole timeline for each of its clips.
  const Track = whole instanceof QuaternionKeyframeTrack ? QuaternionKeyframeTrack : VectorKeyframeTrack;
  return new Track(whole.name, times, values, whole.getInterpolation());
}
