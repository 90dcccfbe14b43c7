// What the older layouts of the Friends screen share.
import { leadCreature } from '../../../../base/save';
import { social } from '../../../../base/social';
import { spinnerHTML } from '../../../../base/ui/feel/transition';
import { type Content, html, type Markup } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { creatureArtHTML, emptyState } from '../../../../base/ui/markup';
import { t } from '../../../../game/core/texts';
import { receivedRows, sectionHTML, sentRows } from '../lists';

/**
 * Shared parts of the older layouts: the invitation shown to a player without friends, and the
 * request lists with a line of text where a list is empty. The layouts pass in their own words and
 * the action behind the add button, since one opens a sheet and others change tabs.
 */
interface NoFriends {
  title: string;
  hint: string;
  add: { label: string; press(): void };
}

/** Nothing for a player who has friends. */
export function noFriendsHTML({ title, hint, add }: NoFriends): Content {
  if (social.friends.length) return null;
  // Until the friends have loaded, an empty list proves nothing, so a spinner stands here instead
  // of the claim that there are none.
  if (!social.friendsReady)
    return emptyState({ icon: spinnerHTML(), description: t('friends.list.connecting') });
  // There may be no lead creature, in which case the empty state gets no picture.
  const lead = leadCreature();
  return html`<div class="friends-empty">
    ${emptyState({ icon: lead && creatureArtHTML(lead, { alt: '' }), title, description: hint })}
    <button type="button" class="btn primary" @click=${add.press}>${icon('addFriend', 24)}${add.label}</button>
  </div>`;
}

export function requestListsHTML(): Content {
  const [received, sent] = [receivedRows(), sentRows()];
  // Unlike requestsHTML, which vanishes when nothing waits, both sections stay and say that they
  // are empty.
  const list = (name: string, title: string, rows: readonly Markup[], none: string) =>
    sectionHTML(name, title, rowsOr(rows, none), rows.length);
  return [
    list('requests', t('friends.req.received'), received, t('friends.req.empty')),
    list('sent', t('friends.req.sent-title'), sent, t('friends.req.sent-none')),
  ];
}

export function rowsOr(rows: readonly Markup[], none: string): Content {
  return rows.length ? rows : html`<p class="sub">${none}</p>`;
}
