// Decoded stems loop to the sample, which a media element cannot. But a set is a download of 2.4 MB and takes 60 MB
// of memory: one is kept, and only while battle tracks are tried in the settings.
import { entriesOf } from '../../../game/core/records';
import { report } from '../../../game/core/report';
import { fetchSound, NEAR_SILENCE } from '../web-audio';
import { type MusicEngine, openEngine } from './engine';
import { BATTLE_LOOPS, battleFile, STEM_SAMPLE_RATE, stemFile } from './tracks';

export interface Stems {
  file: string;
  engine: MusicEngine;
  core: AudioBuffer;
  drive: AudioBuffer;
  /** Seconds of silence that the decoder put in front, and the length of the loop behind them. */
  lead: number;
  duration: number;
}

const LEAD_IN_SAMPLES = { least: 256, most: 4096 };

const failedFiles = new Set<string>();
let cached: Stems | undefined;
let loadingFile: string | undefined;

export function readyStems(file: string): Stems | undefined {
  return cached?.file === file && openEngine() ? cached : undefined;
}

/** A file without stems lets go of those of the last one. A set that fails is left to its plain file for good. */
export async function loadStems(file: string): Promise<void> {
  const [id, samples] = entriesOf(BATTLE_LOOPS).find(([track]) => battleFile(track) === file) ?? [];
  if (!id || !samples) {
    cached = undefined;
    loadingFile = undefined;
    return;
  }
  if (failedFiles.has(file) || file === loadingFile || file === cached?.file || !navigator.onLine) return;
  const engine = openEngine();
  if (!engine) return;
  loadingFile = file;
  cached = undefined;
  try {
    const fetchStem = (stem: 'core' | 'drive') => fetchSound(engine.context, stemFile(id, stem));
    const [core, drive] = await Promise.all([fetchStem('core'), fetchStem('drive')]);
    if (core.length === 0 || drive.length === 0) throw new Error('empty decode');
    const lead = leadInOf(core);
    const duration = Math.min(samples / STEM_SAMPLE_RATE, core.duration - lead, drive.duration - lead);
    if (loadingFile === file) cached = { file, engine, core, drive, lead, duration };
  } catch (error) {
    failedFiles.add(file);
    report('music.stems', error);
  }
  if (loadingFile === file) loadingFile = undefined;
}

function leadInOf(stem: AudioBuffer): number {
  const opening = stem.getChannelData(0).subarray(0, LEAD_IN_SAMPLES.most);
  const firstSound = opening.findIndex((sample) => Math.abs(sample) >= NEAR_SILENCE);
  const silent = firstSound < 0 ? opening.length : firstSound;
  return silent >= LEAD_IN_SAMPLES.least ? silent / stem.sampleRate : 0;
}
