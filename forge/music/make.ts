// `npm run forge -- music [name…]`: makes the tracks and stems, then judges the files as they will be heard.
import { allTrackFiles, DRIVE_LEVEL } from '../../src/base/audio/music/tracks';
import { readAudio, writeAudio } from '../audio/files';
import { loudness, onPhoneSpeaker } from '../audio/loudness';
import { both, peakOf, type Stereo, shape, toDb } from '../audio/signal';
import { publicPath } from '../kit/output';
import { slipsIn } from './proofread';
import { type Track, timingOf } from './score';
import { record, TRACK_LOUDNESS, wholeOf } from './studio';
import { TRACKS } from './tracks';

const KILOBITS = 96;
/** A loop is coded with its end before its start and its start behind its end: the coder then sees no edge. */
const OVERLAP_SAMPLES = 2048;
const LIMITS = { straysDb: 1, seamStep: 1.5 };
const SEAM_NEIGHBOURHOOD = 512;

export async function make(wanted: string[]): Promise<void> {
  const unwritten = allTrackFiles().filter((file) => !TRACKS.some((score) => fileOf(score) === file));
  failOn([...unwritten.map((file) => `${file} has no score`), ...TRACKS.flatMap(slipsIn)]);
  const faults: string[] = [];
  for (const score of TRACKS) {
    if (wanted.length === 0 || wanted.some((name) => score.name.includes(name)))
      faults.push(...(await produce(score)));
  }
  failOn(faults);
}

async function produce(score: Track): Promise<string[]> {
  const stems = await record(score);
  const files = new Map([[fileOf(score), wholeOf(stems)]]);
  if ('samples' in score.pace) {
    files.set(`assets/audio/stems/${score.name}-core.m4a`, stems.core);
    files.set(
      `assets/audio/stems/${score.name}-drive.m4a`,
      both(stems.drive, (side) => shape(side, 1 / DRIVE_LEVEL)),
    );
  }
  return [...files].flatMap(([path, sound]) => {
    const isWholeTrack = path === fileOf(score);
    // A media element plays its file to the very end, so only stems can carry the overlap behind.
    writeAudio(path, withOverlap(sound, isWholeTrack ? 0 : OVERLAP_SAMPLES), KILOBITS, OVERLAP_SAMPLES);
    return judge(path, timingOf(score).samples, isWholeTrack);
  });
}

function judge(path: string, samples: number, isWholeTrack: boolean): string[] {
  const sound = readAudio(publicPath(path));
  const [heard, peak, seam] = [loudness(sound), toDb(peakOf(sound)), seamStep(sound, samples)];
  const onPhone = loudness(onPhoneSpeaker(sound));
  console.log(
    `${path}: ${heard.toFixed(1)} LUFS (${onPhone.toFixed(1)} on a phone), peak ${peak.toFixed(1)} dB, seam ${seam.toFixed(2)}`,
  );
  const checks = [
    sound[0].length < samples && 'is too short',
    peak >= 0 && 'clips',
    isWholeTrack && Math.abs(heard - TRACK_LOUDNESS) > LIMITS.straysDb && 'strays from the other tracks',
    !(seam <= LIMITS.seamStep) && 'clicks at its seam',
  ];
  return checks.filter(Boolean).map((fault) => `${path} ${fault}`);
}

/** The step from the loop's last sample to its first, against the largest step around it. A click stands out. */
function seamStep(sound: Stereo, samples: number): number {
  const steps = sound.map((side) => {
    const around = [
      side.subarray(samples - SEAM_NEIGHBOURHOOD, samples),
      side.subarray(0, SEAM_NEIGHBOURHOOD),
    ];
    const ordinary = peakOf(
      around.map((stretch) => stretch.slice(1).map((sample, index) => sample - stretch[index])),
    );
    return Math.abs(side[0] - side[samples - 1]) / ordinary;
  });
  return Math.max(...steps);
}

function withOverlap(loop: Stereo, behind: number): Stereo {
  return both(loop, (side) => {
    const overlapped = new Float32Array(OVERLAP_SAMPLES + side.length + behind);
    return overlapped.map((_, index) => side[(index + side.length - OVERLAP_SAMPLES) % side.length]);
  });
}

function fileOf(score: Track): string {
  return `assets/audio/${score.name}.m4a`;
}

function failOn(faults: readonly string[]): void {
  if (faults.length > 0) throw new Error(`The music is off:\n${faults.join('\n')}`);
}
