// Good news that slides in at the top, and leaves by itself. Each waits until whatever else is being told has gone.
import './effects.css';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { type Content, elementOf, html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { fmtPercent, t } from '../../../game/core/texts';
import type { StreakEvent } from '../../../game/meta/sanctuary/work-streak';
import type { MapState } from '../map/state';
import { type Claim, summaryOf } from '../rank/claims';
import { openRankDialog } from '../rank/dialog';

/**
 * `ms` is the time until the banner starts to leave, so it is on the page for `LEAVE_MS` longer.
 * `volume` is for the sound on arrival.
 */
interface Banner {
  picture: Content;
  title: string;
  sub: string;
  look?: 'streak';
  volume: number;
  ms: number;
  action?: { label: string; press(): void };
}

interface StreakNews {
  event: StreakEvent;
  day: number;
  bonus: number;
}

const LEAVE_MS = 400;
const LOOK_AGAIN_MS = 250;
/**
 * What a banner waits for: another banner, a find, or a toast that is showing. The first of these
 * is the class that `showBanner` gives its own element, which is how banners keep out of each
 * other's way.
 */
const OTHER_NEWS = '.se-banner, .se-find, #toast.show';
const PICTURE = 30;

/** Goes with the map at the latest. */
function announce(map: MapState, banner: Banner): void {
  // Asks again every quarter of a second until the 3D world is there and the page is free. There
  // is no list of those waiting: each has its own timer, and the first to find room puts its
  // element on the page at once, so the others go on waiting.
  if (map.isWaitingFor3d || document.querySelector(OTHER_NEWS))
    map.lifetime.after(LOOK_AGAIN_MS, () => announce(map, banner));
  else showBanner(map, banner);
}

function showBanner({ lifetime }: MapState, { picture, title, sub, look, volume, ms, action }: Banner): void {
  const stay = lifetime.child();
  // Two steps: the class starts the leaving, and the end of `stay` removes the element 400 ms
  // later. `element` is declared further down, which works because this runs only from a press or
  // a timer.
  const leave = () => {
    element.classList.add('is-leaving');
    stay.after(LEAVE_MS, () => stay.end());
  };
  // The banner starts to leave before the action runs, so it doesn't linger over what the action
  // opens.
  const press = () => {
    leave();
    action?.press();
  };
  const element =
    elementOf(html`<aside class="panel se-banner ${look && `is-${look}`}" role="status" data-may-overlap>
    ${picture}
    <div><b class="title">${title}</b><span>${sub}</span></div>
    ${action && html`<button type="button" class="btn yes" @click=${press}>${action.label}</button>`}
  </aside>`);
  document.body.append(element);
  stay.add(() => element.remove());
  stay.after(ms, leave);
  sfxPlay('result_reveal_title', { vol: volume });
  haptic('success');
}

/**
 * With a reward the banner has a button and stays 6.5 seconds, to leave time for a press; without
 * one it goes after 3.8. Spreading `false` adds nothing, so `action` is then absent.
 */
export function announceRank(map: MapState, rank: number, hasReward: boolean): void {
  announce(map, {
    picture: icon('star', PICTURE),
    title: t('sanctuary.fx.rank-up', { n: rank }),
    sub: hasReward ? t('sanctuary.fx.rank-claim') : t('sanctuary.fx.rank-grow'),
    volume: 0.6,
    ms: hasReward ? 6500 : 3800,
    ...(hasReward && { action: { label: t('sanctuary.fx.view-reward'), press: openRankDialog } }),
  });
}

export function announceBuilderRewards(map: MapState, claims: readonly Claim[]): void {
  announce(map, {
    picture: icon('gift', PICTURE),
    title: t('sanctuary.fx.builder'),
    sub: summaryOf(claims),
    volume: 0.6,
    ms: 4200,
  });
}

/** Only a streak that goes on is worth a banner. */
export function announceStreak(map: MapState, news: StreakNews | null, afterMs: number): void {
  // `news` may be null, so callers can hand on a result without looking at it first.
  if (!news || !goesOn(news)) return;
  // `bonus` is a share: 0.05 becomes 5 percent. One that rounds to 0 is left out of the title.
  const percent = Math.round(100 * news.bonus);
  const title = t('sanctuary.fx.streak-day', { day: news.day });
  const banner: Banner = {
    picture: icon('flame', PICTURE),
    title: percent > 0 ? `${title} +${fmtPercent(percent)}` : title,
    sub: news.event === 'shield' ? t('sanctuary.fx.shield-covered') : t('sanctuary.fx.island-bonus'),
    look: 'streak',
    volume: 0.55,
    ms: 3200,
  };
  // `afterMs` passes first, and only then does the banner begin to look for a free moment, so it
  // may show later than that but not sooner.
  map.lifetime.after(afterMs, () => announce(map, banner));
}

/**
 * A streak goes on when the next day follows, or when the shield has covered a gap.
 */
export function goesOn({ event }: StreakNews): boolean {
  return event === 'next' || event === 'shield';
}
