// From a score to two stems. Everything with a memory (filters, the hall) works on the track laid out
// straight; only then is its tail folded over its start, which leaves no seam.
import { DRIVE_LEVEL } from '../../src/base/audio/music/tracks';
import { filter } from '../audio/filters';
import { limiterGain, loudness, withGain } from '../audio/loudness';
import { blend, echoesOf, mixInto } from '../audio/mixing';
import { both, fromDb, type Stereo, samplesIn, shape, silence, toDb } from '../audio/signal';
import { playDrums } from './drums';
import { INSTRUMENTS } from './instruments';
import { notesOf, type Part, type Track, timingOf } from './score';
import { playInstrument } from './soundfont';

export interface Stems {
  core: Stereo;
  drive: Stereo;
}

export const TRACK_LOUDNESS = -16;
/** Room for notes that start before their beat, and for the last ones to ring out. */
const MARGIN_SECONDS = { before: 0.5, after: 4 };
const HALL = { size: 1.5, dark: 4200, level: 6, usualSend: -12, lowestHz: 180 };
const TONE = { rumbleHz: 32, airHz: 6000, airDb: 2 };
/** Leaves room for the peaks that coding adds. */
const CEILING_DB = -2.5;
const MASTERING_PASSES = 2;

export async function record(score: Track): Promise<Stems> {
  const parts = Object.entries(score.parts);
  const core = await recordStem(
    score,
    parts.filter(([, part]) => !part.drive),
  );
  const drive = await recordStem(
    score,
    parts.filter(([, part]) => part.drive),
  );
  return mastered({ core, drive });
}

export function wholeOf({ core, drive }: Stems): Stereo {
  return blend([{ of: core }, { of: drive }]);
}

async function recordStem(score: Track, parts: readonly [string, Part][]): Promise<Stereo> {
  const { samples, beatSeconds } = timingOf(score);
  if (parts.length === 0) return silence(samples);
  const length = samples + samplesIn(MARGIN_SECONDS.before + MARGIN_SECONDS.after);
  const [dry, send] = [silence(length), silence(length)];
  for (const [name, { sound, level, pan, room = HALL.usualSend }] of parts) {
    const notes = notesOf(score, name);
    if (notes.length === 0) continue;
    const of =
      sound === 'drums'
        ? playDrums(notes, beatSeconds, MARGIN_SECONDS.before)
        : await playInstrument(INSTRUMENTS[sound], notes, beatSeconds, MARGIN_SECONDS.before);
    const heard = loudness(of);
    if (heard < -70) throw new Error(`${score.name}: the part "${name}" is silent`);
    mixInto(dry, { of, pan, level: level - heard });
    mixInto(send, { of, pan, level: level - heard + room });
  }
  const hall = echoesOf(
    both(send, (side) => filter(side, 'high', HALL.lowestHz)),
    { ...HALL, decay: score.hall },
  );
  const polished = both(blend([{ of: dry }, { of: hall }]), (side) =>
    filter(filter(side, 'high', TONE.rumbleHz), 'highShelf', TONE.airHz, 0.7, TONE.airDb),
  );
  return folded(polished, samples);
}

function folded(sound: Stereo, samples: number): Stereo {
  const shift = samples - samplesIn(MARGIN_SECONDS.before);
  return both(sound, (side) => {
    const loop = new Float32Array(samples);
    for (let index = 0; index < side.length; index++) loop[(index + shift) % samples] += side[index];
    return loop;
  });
}

/** Both stems get the very gain that the whole needs, so they still add up to the track. */
function mastered(stems: Stems): Stems {
  let { core, drive } = stems;
  for (let pass = 0; pass < MASTERING_PASSES; pass++) {
    const gain = fromDb(TRACK_LOUDNESS - loudness(wholeOf({ core, drive })));
    // The drive's file is louder than it is played, and must not clip either.
    core = limited(
      both(core, (side) => shape(side, gain)),
      CEILING_DB,
    );
    drive = limited(
      both(drive, (side) => shape(side, gain)),
      CEILING_DB + toDb(DRIVE_LEVEL),
    );
    const shared = limiterGain(wholeOf({ core, drive }), CEILING_DB, true);
    [core, drive] = [withGain(core, shared), withGain(drive, shared)];
  }
  return { core, drive };
}

function limited(loop: Stereo, ceilingDb: number): Stereo {
  return withGain(loop, limiterGain(loop, ceilingDb, true));
}
