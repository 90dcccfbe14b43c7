// Plays all clips on a creature's skeleton and records them one after the other; the game cuts them apart on loading.
import type { ClipMarks } from '../../../src/stage/kit3d/creature-clips';
import { CLIPS } from '../motion/clips';
import { Moment } from '../motion/moment';
import { Pose, restInParent } from '../motion/pose';
import type { Creature } from '../sculpt/creature';

export interface Track {
  readonly bone: number;
  readonly path: 'rotation' | 'translation' | 'scale';
  readonly keys: number[][];
}

/**
 * Each track has one key per entry in `times`. A mark holds the first and last index of a clip,
 * both included.
 */
export interface Timeline {
  readonly times: number[];
  readonly tracks: Track[];
  readonly marks: ClipMarks;
}

/**
 * Keeps the last key of a clip and the first of the next from falling on the same time.
 */
const GAP_SECONDS = 0.1;
const STILL = 0.002;

export function timelineOf(creature: Creature): Timeline {
  const times: number[] = [];
  const poses: Pose[] = [];
  const marks: ClipMarks = {};
  let start = 0;
  for (const [name, clip] of Object.entries(CLIPS)) {
    // Taken before the clip's keys are added. A first clip of 30 frames has 31 keys and the mark
    // [0, 30]; the next begins at 31.
    marks[name] = [times.length, times.length + clip.frames];
    for (let frame = 0; frame <= clip.frames; frame++) {
      // A fresh pose per frame, as all are kept until the tracks are built.
      const pose = new Pose(creature.bones);
      creature.performer?.(pose, new Moment(clip, frame / clip.frames, creature.bearing));
      poses.push(pose);
      times.push(start + (frame / clip.frames) * clip.seconds);
    }
    start += clip.seconds + GAP_SECONDS;
  }
  const tracks = creature.bones.flatMap((joint, bone): Track[] => {
    // Keys are the rest with the pose's change on top. `rest` is cloned for each key because
    // three.js multiplies and adds in place.
    const rest = restInParent(creature.bones, joint);
    return [
      {
        bone,
        path: 'rotation',
        keys: poses.map(({ turns }) => rest.turn.clone().multiply(turns[bone]).toArray()),
      },
      {
        bone,
        path: 'translation',
        keys: poses.map(({ moves }) => rest.at.clone().add(moves[bone]).toArray()),
      },
      { bone, path: 'scale', keys: poses.map(({ sizes }) => sizes[bone].toArray()) },
    ];
  });
  return { times, marks, tracks: tracks.filter(moves) };
}

function moves({ keys }: Track): boolean {
  // Measured against the very first key of all clips, so a slow drift counts as well as a jump.
  return keys.some((key) => key.some((value, index) => Math.abs(value - keys[0][index]) > STILL));
}
