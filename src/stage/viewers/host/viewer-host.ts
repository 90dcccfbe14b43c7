// The timings and helpers that every host of a viewer frame shares.
import type { End, Lifetime } from '../../../base/platform/lifetime';
import { power } from '../../../base/platform/power';
import { isAway, onAway } from '../../../base/platform/visibility';
import { MV } from '../../../game/core/registry';
import { attempt, messageOf } from '../../../game/core/report';
import { note } from '../../gate/log';
import { type MessageFields, postViewerMessage } from '../protocol/envelope';

/** In milliseconds. `ready`: how long a viewer may take; `vis`: between two checks of sight and layout. */
export const TIMING = Object.freeze({
  pedestal: { ready: 20_000, vis: 400, defer: 900, relayout: 2000, reWin: 60_000 },
  egg: { ready: 12_000, idle: 4000, hold: 1200, scan: 500, calm: 400, settled: 50 },
  evolve: { ready: 8000, vis: 400, relayout: 2000 },
  emblem: { ready: 12_000, vis: 400 },
  explore: { ready: 12_000 },
  sanct: { ready: 25_000, warm: 60_000, keep: 120_000 },
} as const);

const NOTED_LENGTH = 120;

declare global {
  interface WindowEventMap {
    'mv3d-cover': CustomEvent<{ on: boolean }>;
    'mv3d-pref': CustomEvent<{ on: boolean }>;
  }
}

/** The frame must be in the page. Returns the end of the pushes. */
export function powerOn(frame: HTMLIFrameElement): () => void {
  return power.addFrame(frame);
}

/** Viewers draw only while they can be seen, so their time to get ready starts anew whenever the player comes back. */
export function afterInSight(life: Lifetime, ms: number, work: () => void): End {
  let stopClock: End = () => {};
  const begin = () => {
    stopClock();
    if (isAway()) return;
    stopClock = life.after(ms, () => {
      cancel();
      work();
    });
  };
  const stopWatching = life.add(onAway(begin));
  const cancel = () => {
    stopWatching();
    stopClock();
  };
  begin();
  return cancel;
}

export function matchCovers(): boolean {
  return attempt('viewer.covers', () => MV.match3d?.covers()) ?? false;
}

export function tell({ frame }: { frame: HTMLIFrameElement }, type: string, extra?: MessageFields): void {
  postViewerMessage(frame.contentWindow, type, extra);
}

/** Makes callbacks whose exceptions become a line in the fallback log and the host's own way of failing. */
export function safeFor(surface: string, fail: (label: string, message: string) => void) {
  return <Values extends unknown[], Result>(work: (...values: Values) => Result, label: string) =>
    (...values: Values): Result | undefined => {
      try {
        return work(...values);
      } catch (error) {
        note(surface, `${label} threw: ${messageOf(error).slice(0, NOTED_LENGTH)}`);
        fail(label, messageOf(error));
        return undefined;
      }
    };
}
