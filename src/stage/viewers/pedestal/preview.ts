// Asks the live pedestal to play an attack against a dummy, and reports its progress as the event "mv-atk-preview".
import { note } from '../../gate/log';
import { tell } from '../host/viewer-host';
import type { MessageFields } from '../protocol/envelope';
import type { PreviewKind } from '../protocol/framing';
import { layOut } from './layout';
import { later } from './reveal';
import { announce, host, type PedestalViewer } from './state';

const LIMIT_MS = 20_000;
/** Lets the widened frame take its new size first. */
const SETTLE_MS = 140;

export function previewLive(key: string): boolean {
  return previewWhy(key) === '';
}

/**
 * An empty string means that a preview can start; previewLive relies on that. Otherwise the
 * reasons are joined, as in "not shown, not laid out".
 */
export function previewWhy(key: string): string {
  const viewer = host.active;
  if (!viewer) return 'no active viewer';
  if (viewer.key !== key) return `active viewer is "${viewer.key || '?'}"`;
  return [
    !viewer.shown && 'not shown',
    !viewer.laidOut && 'not laid out',
    !viewer.running && 'paused (off screen)',
  ]
    .filter(Boolean)
    .join(', ');
}

export function preview(key: string, kind: PreviewKind): boolean {
  const viewer = host.active;
  if (!viewer || !previewLive(key)) return false;
  // While a preview is open, a further attack is sent at once, without a new layout, the settling
  // delay or a "request" event. Only its time limit starts afresh.
  if (viewer.previewing) {
    renewLimit(viewer, kind);
    tell(viewer, 'atk', { kind });
    return true;
  }
  // Set before layOut runs and taken back if that refuses, so a refused request leaves no preview
  // open.
  viewer.previewing = true;
  if (!layOut(viewer)) {
    viewer.previewing = false;
    note('atkpreview', 'layout refused (art still animating, or hidden)');
    return false;
  }
  renewLimit(viewer, kind);
  later(viewer, SETTLE_MS, () => tell(viewer, 'atk', { kind }));
  reportPreview(viewer, { state: 'request', kind });
  return true;
}

export function reportPreview(viewer: PedestalViewer, { state, kind, why, title }: MessageFields): void {
  // Only the end of an open preview restores the layout, and the flag is cleared before layOut
  // runs again. The event below is announced in either case.
  if ((state === 'end' || state === 'fail') && viewer.previewing) {
    viewer.cancelPreviewLimit?.();
    viewer.previewing = false;
    layOut(viewer);
  }
  announce('mv-atk-preview', { key: viewer.key, state, kind, why, title });
}

function renewLimit(viewer: PedestalViewer, kind: PreviewKind): void {
  // Without this, the timer of an earlier attack could fail a later one; each attack gets the full
  // 20 seconds.
  viewer.cancelPreviewLimit?.();
  viewer.cancelPreviewLimit = later(viewer, LIMIT_MS, () => {
    // Goes through reportPreview, so a timeout closes the preview just as a failure told by the
    // viewer does.
    reportPreview(viewer, { state: 'fail', kind, why: 'timeout' });
    tell(viewer, 'atkcancel');
  });
}
