// Proves that the files in `public/` keep their promises: `npm run forge -- creatures check`.
import { existsSync, readFileSync, statSync } from 'node:fs';
import { Quaternion, Vector3 } from 'three';
import { entriesOf, keysOf } from '../../src/game/core/records';
import { publicPath } from '../kit/output';
import { LEVELS, type Level } from './bake/levels';
import { FALLEN_FOLDER, FIGURE_FOLDER, type Form, formKey, MODEL_FOLDER, modelIds } from './forms';
import { CLIPS, type ClipName } from './motion/clips';
import type { Clip } from './motion/moment';
import { Subject } from './pictures/subject';
import { DEGREE } from './sculpt/vector';

const ALL_BYTES = 60_000_000;
const FACE_BONES = ['head', 'neck', 'jaw', 'lid_L', 'lid_R', 'spine_01'];
/**
 * Matches the whole name, so a bone with anything after its side letter is no foot.
 */
const FOOT = /^(front_paw|hind_paw|foot)_[LR]$/;
/** Clips in which no foot that is on the ground may move. */
const STANDING: readonly ClipName[] = ['idle', 'idle2', 'sad', 'stun', 'sleep'];
/** Lengths are shares of the model's height; `pace` of a planted foot's speed, `planted` of a step's height. */
const TOLERANCE = {
  ground: 0.03,
  wingTip: 0.06,
  drift: 0.008,
  pace: 0.25,
  planted: 0.1,
  bendDegrees: 125,
  jerkDegrees: 100,
};

/** Every fault of the given forms, one line each. */
export async function findFaults(forms: readonly Form[]): Promise<string[]> {
  const files = forms.flatMap(filesOf);
  const missing = files.filter((file) => !existsSync(publicPath(file)));
  // Stops here, since asking for the size of a missing file would throw.
  if (missing.length > 0) return missing.map((file) => `${file}: missing`);
  const bytes = files.reduce((sum, file) => sum + statSync(publicPath(file)).size, 0);
  const faults = bytes > ALL_BYTES ? [`all files together weigh ${bytes} bytes`] : [];
  for (const id of forms.flatMap(modelIds)) {
    for (const level of Object.values(LEVELS)) {
      const found = await modelFaults(readFileSync(publicPath(MODEL_FOLDER + id + level.suffix)), level);
      faults.push(...found.map((fault) => `${id}${level.suffix}: ${fault}`));
    }
  }
  return faults;
}

async function modelFaults(bytes: Uint8Array, level: Level): Promise<string[]> {
  const subject = await Subject.from(bytes);
  // Gathered first and returned alone: the later tests look up bones and clips by name, and a
  // missing clip would pass the twist test unnoticed.
  const lacking = [
    ...FACE_BONES.filter((name) => !subject.scene.getObjectByName(name)),
    ...keysOf(CLIPS).filter((name) => !subject.clips.some((clip) => clip.name === name)),
  ];
  if (lacking.length > 0) return [`lacks ${lacking.join(', ')}`];

  const clips: Record<ClipName, Clip> = CLIPS;
  const faults: string[] = [];
  const triangles = subject.meshes.reduce((sum, mesh) => sum + (mesh.geometry.index?.count ?? 0) / 3, 0);
  // The box and the depths are taken before `lowestWingPoint` puts the creature into another pose.
  const box = subject.restBox();
  const depthOf = (bone: string): number => subject.bone(bone).getWorldPosition(new Vector3()).z;
  if (bytes.length > level.bytes) faults.push(`${bytes.length} bytes`);
  if (triangles > level.triangles) faults.push(`${triangles} triangles`);
  // Written as a negation so that a box without proper numbers is a fault too. At a height of 2
  // the lowest point may be up to 0.06 off the ground level.
  if (!(Math.abs(box.min.y) < box.max.y * TOLERANCE.ground)) faults.push(`stands at ${box.min.y.toFixed(2)}`);
  if (depthOf('lid_L') <= depthOf('crown')) faults.push('does not look along +z');
  if (lowestWingPoint(subject) < -box.max.y * TOLERANCE.wingTip) faults.push('die sinks a wing');
  for (const [name, clip] of entriesOf(clips)) {
    faults.push(...twistedJoints(subject, name));
    if (clip.gait || STANDING.includes(name)) faults.push(...slidingFeet(subject, name, clip, box.max.y));
  }
  return faults;
}

/**
 * Each model id has two models and three pictures, and the one named like the species has a
 * portrait as well. The figures and the fallen go by form, not by model id.
 */
function filesOf(form: Form): string[] {
  const suffixes = [LEVELS.hero.suffix, LEVELS.foe.suffix, '.still.webp', '.still-s.webp', '.thumb.webp'];
  const ofModels = modelIds(form).flatMap((id) =>
    [...suffixes, ...(id === form.species ? ['.portrait.webp'] : [])].map(
      (suffix) => MODEL_FOLDER + id + suffix,
    ),
  );
  return [
    ...ofModels,
    `${FIGURE_FOLDER}${formKey(form)}.webp`,
    `${FIGURE_FOLDER}thumb/${formKey(form)}.webp`,
    `${FALLEN_FOLDER}${formKey(form)}.webp`,
  ];
}

/** How low the wings reach when the creature has fallen. */
function lowestWingPoint(subject: Subject): number {
  // One flag per vertex, mesh after mesh; it must follow the same order as the vertices of
  // `posed()`. Only the first of a vertex's bone slots is looked at.
  const onWing = subject.meshes.flatMap(({ geometry: { attributes }, skeleton }) =>
    Array.from({ length: attributes.skinIndex.count }, (_, index) =>
      skeleton.bones[attributes.skinIndex.getX(index)].name.startsWith('wing'),
    ),
  );
  subject.pose('die', 1);
  // Starts from 0, so a creature without wings, or with wings above the ground, gives 0.
  return subject
    .posed()
    .vertices.reduce((low, { at }, index) => (onWing[index] ? Math.min(low, at.y) : low), 0);
}

/** Joints that bend too far from rest, or too far from one key to the next. */
function twistedJoints(subject: Subject, name: ClipName): string[] {
  // Tracks whose names begin with `root` are left out, so the whole creature may turn freely.
  const turning =
    subject.clips
      .find((clip) => clip.name === name)
      ?.tracks.filter((track) => /^(?!root).*\.quaternion$/.test(track.name)) ?? [];
  return turning.flatMap((track) => {
    const keys = Array.from(track.times, (_, index) =>
      new Quaternion().fromArray(track.values, index * 4).normalize(),
    );
    // The first key has none before it and is compared with itself. Angles that are not numbers
    // fail the comparison and so are reported.
    const sound = keys.every(
      (key, index) =>
        key.angleTo(new Quaternion()) < TOLERANCE.bendDegrees * DEGREE &&
        key.angleTo(keys[index - 1] ?? key) < TOLERANCE.jerkDegrees * DEGREE,
    );
    return sound ? [] : [`${name} twists ${track.name}`];
  });
}

/** Standing, a planted foot stays put; on the move, all planted feet go straight back at one speed. */
function slidingFeet(subject: Subject, name: ClipName, { frames, gait }: Clip, height: number): string[] {
  const feet = subject.meshes[0].skeleton.bones.filter((bone) => FOOT.test(bone.name));
  // Twice as many samples as keys: the blend between two keys is tested too.
  const samples = Array.from({ length: frames * 2 }, (_, index) => {
    subject.pose(name, index / (frames * 2));
    // Seen from the root bone, so that the root's own movement does not count as a slide.
    return feet.map((foot) => subject.bone('root').worldToLocal(foot.getWorldPosition(new Vector3())));
  });
  // For each foot, its steps between neighbouring samples while it is planted.
  const moves = feet.map((_, foot) => {
    const track = samples.map((places) => places[foot]);
    const heights = track.map(({ y }) => y);
    const low = Math.min(...heights);
    // On the move, a foot counts as planted in the lowest tenth of its own lift: between 0 and
    // 0.4, below 0.04. Standing, the limit is 0.008 of the model's height.
    const floor = low + (gait ? (Math.max(...heights) - low) * TOLERANCE.planted : height * TOLERANCE.drift);
    // Leaving out the first sample makes `track[index]` the one before `place`. Both must be low,
    // so steps of lifting and landing are not judged.
    return track
      .slice(1)
      .flatMap((place, index) =>
        place.y < floor && track[index].y < floor ? [place.clone().sub(track[index])] : [],
      );
  });
  const paces = moves
    .flat()
    .map(({ z }) => z)
    .sort((a, b) => a - b);
  // The median over all feet, so a few slips do not shift the speed the others are judged by.
  const pace = gait ? paces[paces.length >> 1] : 0;
  // Planted feet go towards -z, so a pace of -0.08 allows 0.02 either way. If they go forwards the
  // slack is negative and every foot is reported.
  const slack = gait ? -pace * TOLERANCE.pace : height * TOLERANCE.drift;
  // A foot that is never planted for two samples running is a fault as well, which also covers a
  // gait without any paces.
  const slides = (own: Vector3[]): boolean =>
    own.length === 0 || own.some(({ x, z }) => Math.hypot(x, z - pace) > slack);
  return feet.filter((_, foot) => slides(moves[foot])).map((foot) => `${name} slides ${foot.name}`);
}
