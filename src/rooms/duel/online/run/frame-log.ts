// What the diagnostics log learns of a running match: long frames, the pace, and who is played by a bot.
import { matchLog } from '../../host/log';
import { PAUSE_MS } from './link-health';
import type { MatchRun } from './state';

const PACE = { everyMs: 10_000, fewestFrames: 20, slowAboveMs: 50 };

export class FrameLog {
  private frameAt: number;
  private reportedAt: number;
  private gaps: number[] = [];
  private readonly last = new Map<string, unknown>();

  constructor(private readonly run: MatchRun) {
    // Both times begin at the start of the run, so the first gap covers the time until the first
    // frame.
    this.frameAt = run.startedAt;
    this.reportedAt = run.startedAt;
  }

  note(now: number): void {
    const { net, frame } = this.run;
    const gap = Math.round(now - this.frameAt);
    this.frameAt = now;
    // A pause is logged by itself and kept out of the gaps, where it would distort the pace.
    if (gap > PAUSE_MS) matchLog('loop-gap', { ms: gap });
    else this.gaps.push(gap);
    if (now - this.reportedAt >= PACE.everyMs) this.reportPace(now);
    if (net.role === 'host') this.noteChange('guests-pending', net.guestsPending, { atFirst: 0 });
    if (!frame) return;
    // Only seats that a bot has taken over; players who were bots from the beginning are left out.
    const covered = frame.fighters.filter(({ idx, bot }) => bot && net.players[idx]?.isBot !== true);
    this.noteChange('first-state', true, { atFirst: false });
    // Joined into text such as `1,3`, because two arrays with equal contents would still count as
    // a change.
    this.noteChange('seat-bot', covered.map(({ idx }) => idx).join(), { atFirst: '' });
  }

  private noteChange(event: string, value: unknown, { atFirst }: { atFirst: unknown }): void {
    // `atFirst` stands for the value before the first call, so a match that starts with no covered
    // seats logs nothing.
    if (value !== (this.last.get(event) ?? atFirst)) matchLog(event, { v: value });
    this.last.set(event, value);
  }

  private reportPace(now: number): void {
    const { net, view } = this.run;
    // `splice(0)` also empties the list, so each report covers only its own stretch.
    const gaps = this.gaps.splice(0).sort((one, other) => one - other);
    // Of 101 sorted gaps, 0.95 picks index 95 and 1 the last.
    const at = (share: number) => gaps[Math.floor(share * (gaps.length - 1))];
    this.reportedAt = now;
    if (gaps.length <= PACE.fewestFrames) return;
    matchLog('pace', {
      n: gaps.length,
      p50: at(0.5),
      p95: at(0.95),
      max: at(1),
      slow: gaps.filter((gap) => gap > PACE.slowAboveMs).length,
      view: view?.stats(),
      net: net.role === 'guest' ? net.takePaceStats() : null,
    });
  }
}
