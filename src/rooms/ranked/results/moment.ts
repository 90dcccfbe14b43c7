// The points moment: the RP slam in, the bar runs, and a new division breaks the old emblem.
// Every beat only changes `shown`, so a skip is the jump to its last value.
import './moment.css';
import type { Lifetime } from '../../../base/platform/lifetime';
import { haptic, isLowQuality, sfxPlay } from '../../../base/ui/feel';
import { confetti } from '../../../base/ui/feel/confetti';
import { type Content, html, type Markup, renderInto } from '../../../base/ui/html';
import { currencyIconHTML } from '../../../base/ui/markup';
import { classes } from '../../../base/ui/page';
import { easeInOut, easeOut } from '../../../game/core/easing';
import { lerp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { fmtInt, t } from '../../../game/core/texts';
import type { LadderRank } from '../../../game/meta/ranked/ladder';
import { labelDisplay } from '../../../game/meta/ranked/names';
import { attachEmblem, type EmblemHandle } from '../../../stage/viewers/host/emblem-host';
import { emblemHTML, TIER_LOOKS } from '../screens/emblem';
import { sceneHTML, signed, twinklesHTML } from '../screens/pieces';
import { type Climb, climbOf, type RankedResult } from './types';

/**
 * Plays the points of a match as a timed sequence drawn into one root element. play walks through
 * the beats, and each change goes through show, which writes it to `shown` and redraws the whole
 * markup from there. A tap before the end stops the timeline and writes the final values; a tap
 * after it ends `life`, which is how the owner learns that the moment is over. Sounds, haptics and
 * confetti are fired beside that state, so a skip drops those not yet reached.
 */
const BEAT_MS = {
  slam: 750,
  count: 600,
  total: 500,
  fill: 550,
  beforePromotion: 250,
  afterPromotion: 700,
  swap3d: 1300,
  band: 2700,
  burst: 150,
  settle: 150,
  settleChanged: 400,
};
const FILL_MS = { least: 1100, more: 900, atDelta: 40 };
/**
 * Counted from the moment everything has settled; a changed division gets longer to be read.
 */
const LEAVES_AFTER_MS = { usual: 1500, changed: 2400 };
const CONFETTI = {
  win: 70,
  division: 150,
  tier: 220,
  ms: 2600,
  colours: ['#ffce4d', '#ff7a3c', '#c084fc', '#38bdf8', '#ffffff'],
};
const SPARKS = [0, 1, 2, 3, 4].map((spark) => html`<i style="--n:${spark}"></i>`);
/** All at once, spread over the same fan. */
const BURST = Array.from(
  { length: 8 },
  (_, spark) => html`<i class="rk-burst" style="--n:${spark * (4 / 7)}"></i>`,
);
const LOSS_ACCENT = '#b9d6ff';
const ICON = 26;

/**
 * Two lifetimes are at work: `timeline` holds the waits, frames and timers that a skip must stop,
 * `life` holds the emblem and the confetti, which outlast a skip.
 */
export class PointsMoment {
  private readonly climb: Climb;
  private readonly timeline: Lifetime;
  private readonly shown;
  private readonly emblem3d?: EmblemHandle;

  /** Ending `life` is how it leaves. */
  constructor(
    private readonly life: Lifetime,
    private readonly root: HTMLElement,
    private readonly result: RankedResult,
  ) {
    this.climb = climbOf(result);
    this.timeline = life.child();
    const { from } = this.climb;
    const beats = { isSlammed: false, hasTotal: false, hasBand: false, hasBurst: false };
    const stages = { ...beats, isSettled: false, isSkipped: false };
    this.shown = { ...stages, rank: from, fill: from.fill, delta: 0, rp: result.oldRp };
    // Draws the first picture, because the emblem needs the .rk-jewel element to attach to.
    this.show({});
    // The has-jewel class depends on the emblem and not on `shown`, so its arrival needs a redraw
    // of its own.
    const onShown = () => this.show({});
    this.emblem3d = attachEmblem(root.querySelector('.rk-jewel'), from.tierName, { onShown });
    life.add(() => this.emblem3d?.destroy());
    void this.play();
  }

  tap(): void {
    if (this.shown.isSettled) {
      this.life.end();
      return;
    }
    const { to, delta } = this.climb;
    // The timeline must end before the final values are written, or a running frame or timer could
    // overwrite them.
    this.timeline.end();
    this.emblem3d?.swap(to.tierName);
    // A band that is on screen goes away, and one that was still to come never appears, since its
    // timer ended with the timeline.
    this.show({ isSlammed: true, hasTotal: true, hasBand: false, isSettled: true, isSkipped: true });
    this.show({ rank: to, fill: to.fill, delta, rp: this.result.newRp });
  }

  private async play(): Promise<void> {
    const { timeline, result } = this;
    const { from, to, delta, steps, isNewTier } = this.climb;
    // Larger changes run longer, up to a limit: 20 RP give 1100 + 900 * 0.5 = 1550 ms, and from 40
    // RP on it stays at 2000 ms.
    const fillMs = Math.round(FILL_MS.least + FILL_MS.more * Math.min(1, Math.abs(delta) / FILL_MS.atDelta));
    await timeline.wait(BEAT_MS.slam);
    this.slam();
    await timeline.wait(BEAT_MS.total);
    this.show({ hasTotal: true });
    await timeline.wait(BEAT_MS.fill);
    sfxPlay('shard', { vol: 0.35 });
    if (steps) {
      // With a new division the bar runs twice, first to the border of the old one. Were the
      // border at 100 RP, a climb from 90 to 110 fills the bar while counting to 100; a drop from
      // 110 to 90 empties it while counting to 100. A climb over several divisions stops only at
      // the first border and then shows the last division.
      await this.runBar(Number(steps > 0), (steps > 0 && from.next ? from.next : from).minRp, fillMs * 0.8);
      await timeline.wait(BEAT_MS.beforePromotion);
      this.promote();
      await timeline.wait(BEAT_MS.afterPromotion);
      // The new division's bar starts at the side it was entered from: empty after a climb, full
      // after a drop.
      this.show({ fill: Number(steps < 0) });
    }
    // Starts from whatever is shown, so it covers the whole way, or just the part beyond the
    // border.
    await this.runBar(to.fill, result.newRp, steps ? fillMs * 0.9 : fillMs);
    if (!steps) {
      await timeline.wait(BEAT_MS.burst);
      this.show({ hasBurst: true });
    }
    await timeline.wait(steps ? BEAT_MS.settleChanged : BEAT_MS.settle);
    this.show({ isSettled: true });
    // A new tier stays until it is tapped. The timer sits on the timeline, so a skipped moment
    // does not leave by itself either.
    if (!isNewTier) timeline.after(LEAVES_AFTER_MS[steps ? 'changed' : 'usual'], () => this.life.end());
  }

  private slam(): void {
    const { won } = this.result;
    this.show({ isSlammed: true });
    // Not awaited: the count takes 600 ms while play goes on after 500, so the total appears just
    // before the count is done.
    void this.tween(BEAT_MS.count, (share) =>
      this.show({ delta: Math.round(this.climb.delta * easeOut(share)) }),
    );
    sfxPlay(won ? 'super_impact' : 'heavy_hit', { vol: won ? 0.7 : 0.55 });
    haptic(won ? 'heavy' : 'medium');
    if (won) this.throwConfetti(CONFETTI.win);
  }

  private promote(): void {
    const { from, to, steps, isNewTier } = this.climb;
    // Also true for a drop into a lower tier, unlike isNewTier, which is for climbs only.
    const swapsTier = from.tierName !== to.tierName;
    this.show({ rank: to });
    if (swapsTier) this.emblem3d?.swap(to.tierName);
    else if (steps > 0) this.emblem3d?.reveal();
    // The band waits for the swap only when a 3D emblem is on screen; otherwise it comes at once.
    const bandAt = swapsTier && this.emblem3d?.shown ? BEAT_MS.swap3d : 0;
    this.timeline.after(bandAt, () => this.show({ hasBand: true }));
    this.timeline.after(bandAt + BEAT_MS.band, () => this.show({ hasBand: false }));
    haptic(steps > 0 ? 'success' : 'heavy');
    sfxPlay(steps > 0 ? 'train_levelup' : 'heavy_hit', { vol: steps > 0 ? 1 : 0.7 });
    // A drop gets its sound, haptic and band, but no fanfare or confetti.
    if (steps < 0) return;
    sfxPlay('win_sting', { vol: 0.6 });
    this.throwConfetti(isNewTier ? CONFETTI.tier : CONFETTI.division);
  }

  /**
   * Reads its start values once, at the call, so one run continues where the last one stopped. Bar
   * and number follow different curves and meet again at the end.
   */
  private runBar(toFill: number, toRp: number, ms: number): Promise<void> {
    const { fill, rp } = this.shown;
    return this.tween(ms, (share) =>
      this.show({
        fill: lerp(fill, toFill, easeOut(share)),
        rp: Math.round(lerp(rp, toRp, easeInOut(share))),
      }),
    );
  }

  private async tween(ms: number, draw: (share: number) => void): Promise<void> {
    const startedAt = performance.now();
    // The share comes from the clock, not from a frame count, so slow frames do not stretch the
    // beat.
    const stop = this.timeline.frames(() => draw((performance.now() - startedAt) / ms));
    await this.timeline.wait(ms);
    stop();
    // The last frame may fall a little short of 1 or beyond it; this lands exactly on the target.
    draw(1);
  }

  private throwConfetti(count: number): void {
    if (isLowQuality()) return;
    // The accent is that of the final tier, even at the slam, when the old rank is still on show.
    const colors = [TIER_LOOKS[this.climb.to.tierName].accent, ...CONFETTI.colours];
    this.life.add(confetti({ colors, count, fireworks: true, ms: CONFETTI.ms }));
  }

  /**
   * The only place that writes `shown`. An empty change just redraws.
   */
  private show(change: Partial<PointsMoment['shown']>): void {
    setFields(this.shown, change);
    renderInto(this.root, this.markup());
  }

  private markup(): Markup {
    const { shown, climb, result } = this;
    const { isSlammed, hasTotal, hasBand, hasBurst, isSettled, isSkipped, rank } = shown;
    const isLow = isLowQuality();
    // Compares with the rank on show, not with the final one, so the marks of a change wait for
    // promote.
    const hasChanged = rank.flat !== climb.from.flat;
    const hasRisen = hasChanged && climb.steps > 0;
    const marks = classes(
      'rk-page rk-moment',
      result.won ? 'is-win' : 'is-loss',
      isSlammed && 'is-slammed',
      hasTotal && 'has-total',
      hasChanged && 'has-changed',
      hasRisen && 'has-risen',
      isSettled && 'is-settled',
      isSkipped && 'is-skipped',
      this.emblem3d?.shown && 'has-jewel',
    );
    // The whole page takes the tap. The button has no handler of its own: its click bubbles up
    // here, so the keyboard works too and a press counts once.
    return html`<div class=${marks} style="--accent:${result.won ? TIER_LOOKS[rank.tierName].accent : LOSS_ACCENT}" @click=${() => this.tap()}>
      ${sceneHTML()}<span class="kicker">${t(hasRisen ? riseOf(climb) : 'ranked.results.points')}</span>
      <b class="rk-rank title">${labelDisplay(rank.label)}</b>
      <div class="rk-middle">
        <div class="rk-socket">${result.won && html`<span class="rk-rays"></span>`}<i></i><i></i>${hasRisen && twinklesHTML()}
          <div class="rk-jewel"><span class="rk-old">${emblemHTML(climb.from)}</span><span class="rk-new">${emblemHTML(climb.to)}</span></div>
        </div>
        <div class="rk-points"><b class="rk-delta">${signed(shown.delta)}</b>
          <b class="title">${t(result.won ? 'ranked.results.victory' : 'ranked.results.defeat')}</b>
          <b class="rk-total">${fmtInt(shown.rp)} ${t('ranked.results.rpUnit')}</b></div>
      </div>
      <div class="rk-climb"><div class="rk-track" style="--v:${shown.fill}"><span class="bar"><i></i></span>${!isLow && SPARKS}${!isLow && hasBurst && BURST}</div><b>${captionOf(rank, shown.rp)}</b></div>
      ${hasBand && bandHTML(climb, result)}
      <button type="button" class="rk-hint">${t('ranked.results.tapContinue')}</button>
    </div>`;
  }
}

/**
 * Uses the number on show, so the caption counts along with the bar: with the next division at 100
 * RP, 90 gives 10 to go. The top rank has no next.
 */
function captionOf({ next }: LadderRank, rp: number): string {
  return next
    ? t('ranked.results.cap', { n: next.minRp - rp, rank: labelDisplay(next.label).toUpperCase() })
    : t('ranked.results.topRank');
}

const riseOf = ({ isNewTier }: Climb) => (isNewTier ? 'ranked.results.newTier' : 'ranked.results.rankUp');

/**
 * Appears for drops as well, with other words. A missing reward counts as 0 coins and 0 gems, and
 * a chip with 0 is filtered out.
 */
function bandHTML(climb: Climb, { rankUpReward }: RankedResult): Content {
  const { from, to, steps } = climb;
  const [before, after] = [labelDisplay(from.label), labelDisplay(to.label)];
  const { coins = 0, gems = 0 } = rankUpReward ?? {};
  const chips = [
    coins && [currencyIconHTML('coins', ICON), t('ranked.results.chipCoins', { n: signed(coins) })],
    gems && [currencyIconHTML('gems', ICON), t('ranked.results.chipGems', { n: signed(gems) })],
  ];
  const kicker = steps > 0 ? riseOf(climb) : 'ranked.results.rankDown';
  return html`<div class="rk-band" role="status"><span class="kicker">${t(kicker)}</span><b class="title">${after}</b>
    <p class="row-x"><b>${steps > 0 ? `${before} → ${after}`.toUpperCase() : t('ranked.results.keepClimbing')}</b>
      ${chips.filter(Boolean).map((chip) => html`<span class="chip">${chip}</span>`)}</p></div>`;
}
