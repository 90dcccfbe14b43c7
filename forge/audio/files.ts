// Reads and writes audio files through ffmpeg (apt-get install ffmpeg).
import { execFileSync } from 'node:child_process';
import { mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { publicPath } from '../kit/output';
import { RATE, type Stereo, silence } from './signal';

const RAW_STEREO = ['-f', 'f32le', '-ar', String(RATE), '-ac', '2'];
const REPEATABLE = ['-map_metadata', '-1', '-fflags', '+bitexact', '-flags:a', '+bitexact'];

/**
 * `path` lies under public/ and ends in .m4a or .mp3. The first `runUp` samples are coded but marked as
 * lying before the start, where players skip them.
 */
export function writeAudio(path: string, [left, right]: Stereo, kilobits: number, runUp = 0): void {
  const file = publicPath(path);
  mkdirSync(dirname(file), { recursive: true });
  const interleaved = new Float32Array(left.length * 2).map(
    (_, index) => (index & 1 ? right : left)[index >> 1],
  );
  const container = file.endsWith('.m4a') ? ['-c:a', 'aac', '-movflags', '+faststart'] : [];
  ffmpeg(
    [
      ...RAW_STEREO,
      '-i',
      'pipe:0',
      '-af',
      `asetpts=PTS-${runUp}`,
      ...container,
      '-b:a',
      `${kilobits}k`,
      ...REPEATABLE,
      file,
    ],
    Buffer.from(interleaved.buffer),
  );
}

export function readAudio(file: string): Stereo {
  const interleaved = new Float32Array(new Uint8Array(ffmpeg(['-i', file, ...RAW_STEREO, 'pipe:1'])).buffer);
  const sound = silence(interleaved.length / 2);
  for (let index = 0; index < interleaved.length; index++) sound[index & 1][index >> 1] = interleaved[index];
  return sound;
}

function ffmpeg(words: readonly string[], input?: Buffer): Buffer {
  return execFileSync('ffmpeg', ['-v', 'error', '-y', ...words], { input, maxBuffer: 2 ** 30 });
}
