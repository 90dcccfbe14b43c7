// Notices that the host has gone: by what the transport says, and by a silence that it says nothing about.
import type { DuelNetStatus } from '../../../../base/net/transport';
import type { End } from '../../../../base/platform/lifetime';
import { t } from '../../../../game/core/texts';
import { matchLog } from '../../host/log';
import { toast } from '../../util';
import { endForDrop } from './endings';
import { guestRecordOf } from './guest-notes';
import { askServer, isOwnLineDown } from './own-line';
import type { MatchRun } from './state';
import { loseHost } from './way-back';

const SILENCE_MS = { ask: 1000, warn: 3000, lost: 6500 };
/** The host's line to a device that has slept rests for longer than a new connection takes. */
const SLEEP_MS = { longerThan: 4000, countsFor: 10_000, lost: 1500 };
/** The host may still be in its intro when this device is ready. */
const FIRST_SNAPSHOT_MS = 20_000;
/** A last snapshot may be on its way behind the goodbye. */
const END_AFTER_MS = { disconnected: 5000, gone: 800 };
export const PAUSE_MS = 900;

export class LinkHealth {
  private stopDropTimer: End | undefined;
  private frameAt: number;
  /** While this page stood still it heard nothing, whatever the host did. */
  private listeningSince: number;
  private hasAsked = false;
  private hasWarned = false;
  private wokeAt = -Infinity;

  constructor(private readonly run: MatchRun) {
    this.frameAt = run.startedAt;
    this.listeningSince = run.startedAt;
    run.life.add(run.net.onStatusLate((status) => this.onStatus(status)));
    if (run.net.role === 'guest' && run.net.hostHasLeft) this.onStatus('peer-left');
  }

  check(now: number): void {
    const { run } = this;
    const frameMs = now - this.frameAt;
    if (frameMs > PAUSE_MS) this.listeningSince = now;
    if (frameMs > SLEEP_MS.longerThan) this.wokeAt = now;
    this.frameAt = now;
    if (run.net.role === 'host' || run.ending) return;
    const ageMs = run.frame ? run.net.snapAgeMs : now - run.startedAt - FIRST_SNAPSHOT_MS;
    const silentMs = Math.min(ageMs, now - this.listeningSince);
    this.warn(silentMs);
    if (silentMs >= this.lostAfterMs(now)) loseHost(run);
    else run.wayBack?.check();
  }

  private warn(silentMs: number): void {
    const [isQuiet, isLong] = [silentMs >= SILENCE_MS.ask, silentMs >= SILENCE_MS.warn];
    if (isQuiet && !this.hasAsked) askServer();
    if (isLong && !this.hasWarned) {
      matchLog('host-silent', { ms: Math.round(silentMs) });
      toast(t(isOwnLineDown() ? 'net.line.waiting' : 'net.host.waiting'), SILENCE_MS.lost - SILENCE_MS.warn);
    }
    this.hasAsked = isQuiet;
    this.hasWarned = isLong;
  }

  private lostAfterMs(now: number): number {
    const hasJustWoken = now - this.wokeAt < SLEEP_MS.countsFor;
    const canComeBack = hasJustWoken && this.run.outAt === null && guestRecordOf(this.run) !== null;
    return canComeBack ? SLEEP_MS.lost : SILENCE_MS.lost;
  }

  private onStatus(status: DuelNetStatus): void {
    const { run } = this;
    matchLog('status', { st: status });
    if (status === 'disconnected') {
      this.stopDropTimer ??= run.life.after(END_AFTER_MS.disconnected, () => loseHost(run));
      return;
    }
    if (status !== 'connected' && status !== 'failed' && status !== 'peer-left') return;
    this.stopDropTimer?.();
    this.stopDropTimer = undefined;
    if (status === 'connected') return;
    const hasLeft = status === 'peer-left' && (run.net.role === 'host' || run.net.hostSaidGoodbye);
    run.life.after(END_AFTER_MS.gone, () => (hasLeft ? endForDrop(run, 'left') : loseHost(run)));
  }
}
