// How far the start of a match has come, as one fraction that never falls.
import { setFields } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { fmtDecimals, t } from '../../../game/core/texts';
import { host } from './state';

/**
 * Pack downloads, the loaded frame and the page's own report are weighed into one number, which
 * the veil reads on a timer; `resetProgress` has to come before each new start.
 */
interface HostLoadProgress {
  frac: number;
  label: string;
  done: boolean;
}

const WEIGHTS = { packs: 0.2, frame: 0.1, page: 0.7 };
const MIB = 1024 * 1024;

/** `got` and `total` are bytes of creature packs. */
const load = { got: 0, total: 0, packsSettled: false, highest: 0 };

export function resetProgress(): void {
  setFields(load, { got: 0, total: 0, packsSettled: false, highest: 0 });
}

export function notePackBytes(got: number, total: number): void {
  if (total > 0) setFields(load, { got, total });
}

export function notePacksSettled(): void {
  load.packsSettled = true;
}

export function progress(): HostLoadProgress {
  const { got, total, packsSettled } = load;
  const page = host.frame?.page;
  const ofPage = attempt('match3d.progress', () => page?.progress());
  const isDownloading = !packsSettled && total > 0;
  const packs = isDownloading ? Math.min(1, got / total) : Number(packsSettled);
  const frac = WEIGHTS.packs * packs + (page ? WEIGHTS.frame : 0) + WEIGHTS.page * (ofPage?.frac ?? 0);
  // With packs settled, the frame loaded and the page half way, this is 0.2 + 0.1 + 0.35 = 0.65.
  // The maximum is kept because a part can fall back, as when `total` grows during a download.
  load.highest = Math.max(load.highest, Math.min(1, frac));
  const label = isDownloading
    ? t('match3d.veil.downloading', { got: fmtDecimals(got / MIB, 1), total: fmtDecimals(total / MIB, 1) })
    : (ofPage?.label ?? '');
  return { frac: load.highest, label, done: packsSettled && Boolean(ofPage?.done) };
}
