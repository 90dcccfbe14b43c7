// What the bell has counted, each with the button that leads there.
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { allNotices, type Notice } from '../../../base/ui/navigation';
import { type Layer, toast } from '../../../base/ui/overlays';
import { offered } from '../../../base/ui/slots';
import { t } from '../../../game/core/texts';
import { openPanel } from '../hubs/panel';
import { pendingCount } from './count';

/**
 * The panel shows its headings in this order, and a notice gets a row only if its section is
 * listed. Each entry also needs a text under invite.bell.sec- with the same name.
 */
const SECTIONS: readonly Notice['section'][] = [
  'friendreq',
  'daily',
  'season',
  'mission',
  'nursery',
  'sanctuary',
];

/**
 * With nothing pending a toast takes the place of an empty panel.
 */
export function openBellPanel(): void {
  if (!pendingCount()) {
    toast(t('invite.bell.caught-up'));
    return;
  }
  openPanel({
    kind: 'bell',
    picture: 'ui/bell',
    title: t('invite.bell.notifications'),
    anchor: document.getElementById('lobNotifBell'),
    content: (layer) => html`<div class="list">${listHTML(layer)}</div>`,
    // Checked after each render, so the panel closes by itself once the last waiting thing has
    // been dealt with.
    isEmpty: () => pendingCount() === 0,
  });
}

function listHTML(layer: Layer): Content {
  const invites = offered('invites');
  const notices = allNotices();
  // A section without notices yields false, which leaves out its heading too.
  const sections = SECTIONS.map((section) => {
    const rows = notices
      .filter((notice) => notice.section === section)
      .map((notice) => rowHTML(notice, layer));
    return rows.length > 0 && [headingHTML(t(`invite.bell.sec-${section}`)), rows];
  });
  // Invites stand above all sections and draw their own rows, getting the means to close this
  // panel.
  return [
    invites?.count ? [headingHTML(t('invite.bell.pending')), invites.rows(layer.close)] : null,
    sections,
  ];
}

function headingHTML(text: string): Markup {
  return html`<h3 class="kicker">${text}</h3>`;
}

function rowHTML(notice: Notice, layer: Layer): Markup {
  // The panel closes first, so whatever the notice opens does not end up beneath or beside it.
  const follow = () => {
    layer.close();
    notice.open();
  };
  // Several rows can carry the same action label, so the title is added for screen readers to tell
  // the buttons apart.
  return html`<div class="row">${icon(notice.icon, 32)}
    <div class="bell-words"><b>${notice.title}</b><small>${notice.detail}</small></div>
    <button type="button" class="btn small yes" aria-label=${`${notice.actionLabel}: ${notice.title}`} @click=${follow}>${notice.actionLabel}</button>
  </div>`;
}
