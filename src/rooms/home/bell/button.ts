// The bell: how much waits for the player. It wiggles when that has grown.
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import { iconImageHTML } from '../../../base/ui/markup';
import { allNotices } from '../../../base/ui/navigation';
import { classes } from '../../../base/ui/page';
import { offered } from '../../../base/ui/slots';
import { t } from '../../../game/core/texts';
import { openBellPanel } from '../on-demand';

const MOST_ON_BADGE = 9;

const rung = { at: Number.POSITIVE_INFINITY, times: 0 };

export function pendingCount(): number {
  return allNotices().reduce((sum, { count }) => sum + count, offered('invites')?.count ?? 0);
}

export function bellHTML(): Markup {
  const pending = pendingCount();
  if (pending > rung.at) rung.times += 1;
  rung.at = pending;
  const label = pending ? t('nav.bell.pending', { n: pending }) : t('nav.bell.title');
  const ring = () => offered('invites')?.showCard?.() || openBellPanel();
  // A new element starts the wiggle anew.
  const picture = keyed(rung.times, iconImageHTML('ui/bell', 26));
  return html`<button type="button" class=${classes('iconbtn mv-bell-btn', pending > 0 && rung.times > 0 && 'mv-bell-wiggle')}
      title=${t('nav.bell.title')} aria-label=${label} @click=${ring}>${picture}${countBadgeHTML(pending)}</button>`;
}

export function countBadgeHTML(count: number): Content {
  return count > 0 && html`<span class="badge">${count > MOST_ON_BADGE ? `${MOST_ON_BADGE}+` : count}</span>`;
}
