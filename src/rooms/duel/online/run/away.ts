// Warns a player who has stopped playing, and takes the match off the screen once a bot has taken over.
import { isIdleInput } from '../../../../base/net/transport';
import type { End } from '../../../../base/platform/lifetime';
import { html } from '../../../../base/ui/html';
import { t } from '../../../../game/core/texts';
import type { DuelInput } from '../../../../game/sim';
import { matchLog } from '../../host/log';
import { openTakeOverPanel } from './panels';
import type { MatchRun } from './state';
import { seekWayBack } from './way-back';

const WARN_AFTER_SECONDS = 15;
/** A seat that was lost to silence comes back by itself, a round trip after this page does. */
const SETTLE_MS = { afterTakeOver: 1500, afterViewBack: 6000 };

export class AwayWatch {
  private idleSeconds = 0;
  private isWarning = false;
  private botSince: number | null = null;
  private closePanel: End | undefined;

  constructor(private readonly run: MatchRun) {}

  check(input: DuelInput, now: number, seconds: number): void {
    const { run } = this;
    const own = run.frame?.fighters[run.net.mySlot];
    // While a view is still loading, its page may stand still long enough to pass for silent.
    const isTakenOver =
      Boolean(own?.bot && run.view?.live) && !own?.el && !run.frame?.over && !run.isViewDown && !run.wayBack;
    this.botSince = isTakenOver ? (this.botSince ?? now) : null;
    const hasSettled =
      now - (this.botSince ?? now) >= SETTLE_MS.afterTakeOver &&
      now - run.viewBackAt >= SETTLE_MS.afterViewBack;
    if (run.isAway && !isTakenOver) this.setAway(false);
    else if (!run.isAway && hasSettled) this.setAway(true);

    const counts = own?.alive && !run.isAway && !run.ending && isIdleInput(input);
    this.idleSeconds = counts ? this.idleSeconds + seconds : 0;
    this.warn(this.idleSeconds >= WARN_AFTER_SECONDS);
  }

  private setAway(isAway: boolean): void {
    const { run } = this;
    const { net } = run;
    run.isAway = isAway;
    this.closePanel?.();
    run.view?.hide(isAway);
    if (!isAway) return;
    matchLog('away', { role: net.role });
    const panel = openTakeOverPanel(() => (net.role === 'host' ? net.resumeLocal() : seekWayBack(run)));
    this.closePanel = run.life.add(panel.close);
  }

  private warn(isOn: boolean): void {
    if (isOn === this.isWarning) return;
    this.isWarning = isOn;
    const text = t('match.idle.still-there-move-to-stay');
    this.run.overlay.show('idle', isOn && html`<p class="net-note urgent" role="alert">${text}</p>`);
  }
}
