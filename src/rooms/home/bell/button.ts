// The bell. It wiggles when what waits has grown.
import { html, keyed, type Markup } from '../../../base/ui/html';
import { iconImageHTML } from '../../../base/ui/markup';
import { classes } from '../../../base/ui/page';
import { offered } from '../../../base/ui/slots';
import { t } from '../../../game/core/texts';
import { openBellPanel } from '../on-demand';
import { countBadgeHTML, pendingCount } from './count';

/**
 * Kept outside the function so that one render can compare with the one before. The infinite start
 * means that the first count, however large, is no growth.
 */
const rung = { at: Number.POSITIVE_INFINITY, times: 0 };

/**
 * Each call updates the remembered count, so rendering has a side effect. Going from 2 to 5 rings
 * once; falling to 3 does not, but a later 4 rings again.
 */
export function bellHTML(): Markup {
  const pending = pendingCount();
  if (pending > rung.at) rung.times += 1;
  rung.at = pending;
  const label = pending ? t('nav.bell.pending', { n: pending }) : t('nav.bell.title');
  // An invite card that reports itself shown is enough; otherwise the panel opens.
  const ring = () => offered('invites')?.showCard?.() || openBellPanel();
  const look = classes('iconbtn mv-bell-btn', pending > 0 && rung.times > 0 && 'mv-bell-wiggle');
  // A new element starts the wiggle anew.
  const picture = keyed(rung.times, iconImageHTML('ui/bell', 26));
  return html`<button type="button" class=${look} title=${label} @click=${ring}>
    ${picture}<span class="sr-only">${t('nav.bell.title')}</span>${countBadgeHTML(pending)}
  </button>`;
}
