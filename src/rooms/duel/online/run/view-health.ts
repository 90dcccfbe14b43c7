// Keeps the match's view up. While it is down a bot plays, and the view is tried again; when that is hopeless, the
// player leaves with a sentence.
import { t } from '../../../../game/core/texts';
import type { LiveKind } from '../../../../game/wire/match-request';
import { canRetry, cantText, noteCant } from '../../../../stage/gate/decision';
import { stat } from '../../../../stage/gate/log';
import { matchLog } from '../../host/log';
import type { OnlineView } from '../../host/online-view';
import { hideWarmVeil, showWarmVeil } from '../../match/stand-ins';
import { LONG_TOAST_MS, toast } from '../../util';
import { kindOf, openView } from '../views';
import { leaveMatch } from './endings';
import type { MatchRun } from './state';

/**
 * `giveUp` counts from the moment the view is held to be down. A first view that never finishes
 * loading counts as down after 14 s, so the player leaves after 74 s.
 */
const WAIT_MS = { firstLoad: 14_000, afterFault: 1000, afterRefusal: 1500, giveUp: 60_000 };
const MOST_RETRIES = 3;
const BACK_TOAST_MS = 2600;

/**
 * Called once a frame through `check`. `downAt` marks an outage and `retries` counts its attempts;
 * both start afresh when the view is live again.
 */
export class ViewHealth {
  private readonly kind: LiveKind | null;
  /**
   * Stays true once set: after the first picture, a missing view counts as down at once, without
   * the grace of a first load.
   */
  private wasLive = false;
  private isVeiled = false;
  private downAt: number | null = null;
  private retries = 0;
  /**
   * Zero lets a view refused at the start be tried again in the first frame.
   */
  private retryAt = 0;
  /** A refusal that no retry would mend. */
  private hopeless: string | null = null;

  constructor(
    private readonly run: MatchRun,
    first: OnlineView | string,
  ) {
    this.kind = kindOf(run.net, run.style === 'ranked');
    this.adopt(first, 'view-refused');
  }

  check(now: number): void {
    const { run } = this;
    if (run.view?.fault || run.view?.ended) {
      matchLog('view-failed-retry');
      run.view.end();
      run.view = null;
      this.retryAt = now + WAIT_MS.afterFault;
    }
    // Comes before the return below, so that the veil also lifts when the match ends while the
    // view is down.
    this.veil(!run.view?.live && !run.ending);
    if (run.ending) return;
    if (run.view?.live) this.whileUp(now);
    else this.whileDown(now);
  }

  private whileUp(now: number): void {
    const { run } = this;
    if (!this.wasLive) matchLog('view-swapped-in');
    if (!this.wasLive || run.isViewDown) run.viewBackAt = now;
    this.wasLive = true;
    if (!run.isViewDown) return;
    run.isViewDown = false;
    this.downAt = null;
    this.retries = 0;
    // A guest needs no call: with `isViewDown` false, `exchange` ticks its transport again.
    if (run.net.role === 'host') run.net.resumeLocal();
    matchLog('view-back');
    toast(t('duel.r3d.netback'), BACK_TOAST_MS);
  }

  private whileDown(now: number): void {
    const { run } = this;
    if (this.wasLive || !run.view || now - run.startedAt >= WAIT_MS.firstLoad) this.downAt ??= now;
    if (this.downAt === null) return;
    // A view that is still loading is not cut short by the count. After a refusal at the start,
    // tries come at about 0, 1500 and 3000 ms; if the third is refused too, the next frame gives
    // up.
    const isOutOfTries = !run.view && this.retries >= MOST_RETRIES;
    if (this.hopeless || isOutOfTries || now - this.downAt >= WAIT_MS.giveUp) {
      this.giveUp(this.hopeless ?? 'netview');
      return;
    }
    if (!run.isViewDown) this.letBotPlay();
    if (run.view || now < this.retryAt) return;
    this.retries += 1;
    // Set before the attempt, so that a refusal is not followed by another try in the next frame.
    this.retryAt = now + WAIT_MS.afterRefusal;
    const { fighter } = run.match.terms;
    const wish = { fighter, isRanked: run.style === 'ranked', isRetry: true };
    this.adopt(openView(run.net, wish), 'view-retry');
  }

  private letBotPlay(): void {
    const { run } = this;
    run.isViewDown = true;
    if (run.net.role === 'host') run.net.awayLocal();
    matchLog('view-down-bot');
    stat('fb_netviewdown');
    toast(t('duel.r3d.netdown'), LONG_TOAST_MS);
  }

  /**
   * A view taken here may still be loading; the outage ends only once `check` finds it live. A
   * refusal leaves `run.view` null, which is what lets `whileDown` try again.
   */
  private adopt(opened: OnlineView | string, event: 'view-refused' | 'view-retry'): void {
    if (typeof opened === 'string') {
      if (!canRetry(opened, this.kind)) this.hopeless = opened;
      matchLog(event, { reason: opened });
      return;
    }
    if (event === 'view-retry') matchLog(event, { n: this.retries });
    this.run.view = opened;
    opened.present();
  }

  private giveUp(reason: string): void {
    noteCant(reason, this.kind);
    leaveMatch(this.run, 'view-gone-leave');
    toast(cantText(reason), LONG_TOAST_MS);
  }

  private veil(isOn: boolean): void {
    if (isOn === this.isVeiled) return;
    this.isVeiled = isOn;
    if (isOn) showWarmVeil();
    else hideWarmVeil();
  }
}
