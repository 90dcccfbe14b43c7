// How a match fails: the record that the caller gets, and the watch for a page that has stopped drawing.
import { isRecord } from '../../../game/core/records';
import { attempt, messageOf } from '../../../game/core/report';
import type { HandoffSnapshot } from '../../../game/wire/match-handoff';
import type { MatchPage } from '../../../game/wire/match-page';
import type { MatchResult } from '../../../game/wire/match-result';
import { locked, noteFault } from '../../../stage/gate/faults';
import { type FrameRun, host, type RunningMatch } from './state';

/** A number that keeps changing while all is well. */
interface SignOfLife {
  value: number;
  standstill: typeof STANDSTILLS.loading;
}

export const OFFLINE = 'offline';
export const RESTARTABLE = ['js-error', 'js-reject', 'context-lost', 'frame-budget', 'stalled'];

const LENGTHS = { kind: 24, message: 160 };
const WATCH_EVERY_MS = 2000;
const STANDSTILLS = {
  loading: { ms: 45_000, kind: 'load-failed', message: 'loading stopped' },
  playing: { ms: 8000, kind: 'stalled', message: 'render loop stopped' },
};

export class Match3dHostFault extends Error {
  override readonly name = 'Match3dHostFault';
  readonly kind: string;
  /** Set when the match was under way. */
  readonly handoff: HandoffSnapshot | null;
  /** The gate has been told of it. */
  counted = false;
  locked = false;

  /** `cause` may come from the frame, where `instanceof` fails. Make the record while that frame still stands. */
  constructor(cause: unknown, givenKind?: string) {
    const fields = isRecord(cause) ? cause : {};
    const told = String(givenKind || fields.kind || 'js-error').slice(0, LENGTHS.kind);
    // The 3D is well; the network is gone.
    const kind = told === 'load-failed' && !navigator.onLine ? OFFLINE : told;
    const message = messageOf(cause).slice(0, LENGTHS.message);
    super(`3D match fault: ${kind}${message && ` (${message})`}`);
    this.kind = kind;
    const handoff = isHandoff(fields.handoff)
      ? fields.handoff
      : attempt('match3d.handoff', () => host.frame?.page?.snapshot());
    this.handoff = handoff ? { ...handoff } : null;
  }
}

export function asFault(cause: unknown): Match3dHostFault {
  return cause instanceof Match3dHostFault ? cause : new Match3dHostFault(cause);
}

/** Tells the gate, once for each fault. */
export function countFault(fault: Match3dHostFault, { setup, tier }: RunningMatch): Match3dHostFault {
  if (!fault.counted && fault.kind !== OFFLINE) noteFault(fault.kind, setup.kind, tier);
  fault.counted = true;
  fault.locked = locked(setup.kind);
  return fault;
}

/** The run's result, or a fault when a guarded page stands still for too long, loading or playing. */
export function watched({ page, guard, matchP }: FrameRun, signal: AbortSignal): Promise<MatchResult> {
  if (!guard) return matchP;
  return new Promise((resolve, reject) => {
    let seen: { sign?: SignOfLife | null; at: number } = { at: performance.now() };
    const timer = setInterval(() => {
      const sign = document.hidden ? null : attempt('match3d.beat', () => signOfLife(page));
      if (!sign || sign.value !== seen.sign?.value) {
        seen = { sign, at: performance.now() };
      } else if (performance.now() - seen.at > sign.standstill.ms) {
        stop();
        reject(new Match3dHostFault(sign.standstill.message, sign.standstill.kind));
      }
    }, WATCH_EVERY_MS);
    const stop = () => clearInterval(timer);
    signal.addEventListener('abort', stop);
    matchP.then(resolve, reject).finally(stop);
  });
}

/** Null while the page is right to stand still. */
function signOfLife(page: MatchPage): SignOfLife | null {
  if (!page.ready()) return { value: page.progress().frac, standstill: STANDSTILLS.loading };
  const beat = page.beat();
  return beat && !beat.paused ? { value: beat.frames, standstill: STANDSTILLS.playing } : null;
}

function isHandoff(value: unknown): value is HandoffSnapshot {
  return isRecord(value) && typeof value.state === 'string';
}
