// Finds the ground speed at which a walk or run clip keeps its planted feet still. The forge measures all models with
// it, so that no page has to.
import { type AnimationClip, AnimationMixer, type Bone, type Object3D, Vector3 } from 'three';
import { bonesOf, FACE_BONE, FOOT_BONE } from './bones';
import { resolveClips } from './clips';

/** In units of length a second, at time scale 1. */
export interface Strides {
  readonly walk?: number;
  readonly run?: number;
}

/** One bone over a clip: its places along the body, and its heights. */
interface MotionTrack {
  readonly name: string;
  readonly xs: number[];
  readonly ys: number[];
}

const SAMPLES = 32;
const SHORTEST_CLIP = 0.1;
const RIG_BONE = /^(neutral_bone$|(ik|pole)_)/;
const ANY_FOOT = /^((front|hind|fore|back)_)?(paw|foot|toe|hoof)(_[LR])?$/i;
const PAW = /^(front|hind)_paw(_[LR])?$/;
/** A foot counts as planted in this lowest share of its lift. */
const PLANTED_BELOW = 0.2;
/** Shares of the model's height. */
const LEAST = { lift: 0.02, slide: 0.002, reach: 0.02, nearGround: 0.12 };
const MOST_FOOT_SPREAD = 2.2;

/** `actor` stands at its origin and faces its +x. */
export function measureStrides(actor: Object3D, clips: readonly AnimationClip[], height: number): Strides {
  const names = resolveClips(clips.map((clip) => clip.name));
  const bones = bonesOf(actor).filter(({ name }) => !FACE_BONE.test(name) && !RIG_BONE.test(name));
  const strideOf = (name: string | undefined): number | undefined => {
    const clip = clips.find((candidate) => candidate.name === name);
    if (!clip || clip.duration < SHORTEST_CLIP || bones.length === 0) return undefined;
    return clipStride(sampleTracks(actor, clip, bones), clip.duration, height);
  };
  return { walk: strideOf(names.walk), run: strideOf(names.run) };
}

export function clipStride(
  tracks: readonly MotionTrack[],
  duration: number,
  height: number,
): number | undefined {
  const byFeet = tracks.some(({ name }) => FOOT_BONE.test(name))
    ? footStride(tracks, duration, height)
    : undefined;
  return byFeet ?? lowestPointStride(tracks, duration, height);
}

function sampleTracks(actor: Object3D, clip: AnimationClip, bones: readonly Bone[]): MotionTrack[] {
  const tracks = bones.map(({ name }): MotionTrack => ({ name, xs: [], ys: [] }));
  const mixer = new AnimationMixer(actor);
  const point = new Vector3();
  mixer.clipAction(clip).play();
  for (let sample = 0; sample < SAMPLES; sample++) {
    mixer.setTime((clip.duration * sample) / SAMPLES);
    actor.updateMatrixWorld(true);
    bones.forEach((bone, i) => {
      point.setFromMatrixPosition(bone.matrixWorld);
      tracks[i].xs.push(point.x);
      tracks[i].ys.push(point.y);
    });
  }
  mixer.stopAllAction().uncacheRoot(actor);
  return tracks;
}

function footStride(tracks: readonly MotionTrack[], duration: number, height: number): number | undefined {
  const speeds = tracks
    .filter(({ name }) => ANY_FOOT.test(name))
    .flatMap((foot) => footSpeed(foot, duration, height) ?? []);
  const limping = Math.max(...speeds) > MOST_FOOT_SPREAD * Math.min(...speeds);
  return limping && !tracks.some(({ name }) => PAW.test(name)) ? undefined : median(speeds);
}

function footSpeed({ xs, ys }: MotionTrack, duration: number, height: number): number | undefined {
  const planted = plantedSamples(ys, height, 0.1);
  const next = (sample: number): number => (sample + 1) % xs.length;
  const moves = planted
    .filter((sample) => planted.includes(next(sample)))
    .map((sample) => xs[next(sample)] - xs[sample]);
  const slides = moves.filter((move) => move < 0).map(Math.abs);
  const slide = median(slides) ?? 0;
  const slidesBack = moves.reduce((sum, move) => sum + move, 0) < 0;
  return slidesBack && slides.length >= 2 && slide >= LEAST.slide * height
    ? (slide * xs.length) / duration
    : undefined;
}

function lowestPointStride(
  tracks: readonly MotionTrack[],
  duration: number,
  height: number,
): number | undefined {
  const ground = Math.min(...tracks.flatMap(({ ys }) => ys));
  const lowTracks = tracks.filter(({ ys }) => Math.min(...ys) <= ground + LEAST.nearGround * height);
  const speeds = lowTracks.flatMap(({ xs, ys }) => {
    const places = plantedSamples(ys, height, 0.15).map((sample) => xs[sample]);
    const reach = Math.max(...places) - Math.min(...places);
    return reach >= LEAST.reach * height ? reach / ((places.length / xs.length) * duration) : [];
  });
  return median(speeds);
}

/** None for a bone that hardly lifts, or is planted too rarely or nearly always. */
function plantedSamples(ys: readonly number[], height: number, leastShare: number): number[] {
  const low = Math.min(...ys);
  const lift = Math.max(...ys) - low;
  const planted = [...ys.keys()].filter((sample) => ys[sample] <= low + PLANTED_BELOW * lift);
  const share = planted.length / ys.length;
  return lift < LEAST.lift * height || share < leastShare || share > 0.9 ? [] : planted;
}

function median(values: readonly number[]): number | undefined {
  return values.toSorted((a, b) => a - b)[values.length >> 1];
}
