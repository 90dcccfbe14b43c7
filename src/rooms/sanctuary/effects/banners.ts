// Good news that slides in at the top, and leaves by itself. A new one takes the place of the last.
import './effects.css';
import type { Lifetime } from '../../../base/platform/lifetime';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { type Content, elementOf, html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { fmtPercent, t } from '../../../game/core/texts';
import type { StreakEvent } from '../../../game/meta/sanctuary/work-streak';
import type { MapState } from '../map/state';
import { type Claim, summaryOf } from '../rank/claims';
import { openRankDialog } from '../rank/dialog';

interface Banner {
  picture: Content;
  title: string;
  sub: string;
  look?: 'streak';
  ms: number;
  action?: { label: string; press(): void };
}

interface StreakNews {
  event: StreakEvent;
  day: number;
  bonus: number;
}

const LEAVE_MS = 400;
/** The loading card's fade. */
const CURTAIN_MS = 600;
const PICTURE = 30;

let shown: Lifetime | undefined;

/** Goes with the map at the latest. */
function showBanner({ lifetime }: MapState, { picture, title, sub, look, ms, action }: Banner): void {
  shown?.end();
  const stay = lifetime.child();
  shown = stay;
  const leave = () => {
    element.classList.add('is-leaving');
    stay.after(LEAVE_MS, () => stay.end());
  };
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
  haptic('success');
}

export function announceRank(map: MapState, rank: number, hasReward: boolean): void {
  sfxPlay('result_reveal_title', { vol: 0.6 });
  showBanner(map, {
    picture: icon('star', PICTURE),
    title: t('sanctuary.fx.rank-up', { n: rank }),
    sub: hasReward ? t('sanctuary.fx.rank-claim') : t('sanctuary.fx.rank-grow'),
    ms: hasReward ? 6500 : 3800,
    ...(hasReward && { action: { label: t('sanctuary.fx.view-reward'), press: openRankDialog } }),
  });
}

export function announceBuilderRewards(map: MapState, claims: readonly Claim[]): void {
  sfxPlay('result_reveal_title', { vol: 0.6 });
  showBanner(map, {
    picture: icon('gift', PICTURE),
    title: t('sanctuary.fx.builder'),
    sub: summaryOf(claims),
    ms: 4200,
  });
}

/** Only a streak that goes on is worth a banner. */
export function announceStreak(map: MapState, news: StreakNews | null, afterMs: number): void {
  if (!news || !goesOn(news)) return;
  const percent = Math.round(100 * news.bonus);
  const title = t('sanctuary.fx.streak-day', { day: news.day });
  const show = () => {
    if (map.isWaitingFor3d) {
      map.lifetime.after(CURTAIN_MS, show);
      return;
    }
    sfxPlay('result_reveal_title', { vol: 0.55 });
    showBanner(map, {
      picture: icon('flame', PICTURE),
      title: percent > 0 ? `${title} +${fmtPercent(percent)}` : title,
      sub: news.event === 'shield' ? t('sanctuary.fx.shield-covered') : t('sanctuary.fx.island-bonus'),
      look: 'streak',
      ms: 3200,
    });
  };
  map.lifetime.after(afterMs, show);
}

export function goesOn({ event }: StreakNews): boolean {
  return event === 'next' || event === 'shield';
}
