// The Friends screen with `friendsHub` switched off: one sorted list, with a sheet for finding and one for requests.
import './older.css';
import { social } from '../../../../base/social';
import { type Content, html, type Markup } from '../../../../base/ui/html';
import { type IconName, icon } from '../../../../base/ui/icons';
import { openSheet } from '../../../../base/ui/overlays';
import { t } from '../../../../game/core/texts';
import { codeFormHTML } from '../code-form';
import type { Layout } from '../layout';
import { nameFormHTML } from './forms';
import { noFriendsHTML, requestListsHTML } from './pieces';
import { orderHTML, sortedFriendsHTML } from './sorted-friends';

/**
 * Arranges the screen as one sorted list under a bar of tools, with finding and requests kept in
 * sheets. Arriving with a focus opens the matching sheet at once, through the same functions the
 * tools call. The lists themselves come from sorted-friends and pieces.
 */
export const plainList: Layout = {
  title: () => t('friends.hub.all-friends'),
  sub: () => t('friends.hub.all-friends-sub'),
  enter(arg) {
    // A focus on requests opens that sheet, any other focus opens the finder, and no focus leaves
    // just the list.
    if (arg?.focus === 'requests') openRequests();
    else if (arg?.focus) openFinder();
  },
  bar: () => html`<div class="friends-tools">
    ${toolHTML('search', t('friends.hub.find-new-friends'), t('friends.hub.search-for-trainers-to-add'), openFinder)}
    ${toolHTML('addFriend', t('friends.hub.friend-requests'), pendingText(), openRequests, social.requests.length)}
    ${orderHTML()}
  </div>`,
  // These two exclude each other: the first is null without friends, the second is null with them.
  // The order choice is switched off in the list because the bar above already has it.
  lists: () => [
    sortedFriendsHTML({ hasOrder: false }),
    noFriendsHTML({
      title: t('friends.hub.battle-with-friends'),
      hint: t('friends.hub.empty-body'),
      add: { label: t('friends.hub.find-new-friends'), press: openFinder },
    }),
  ],
};

/**
 * The badge appears only for a count above 0, so the finder tool, which passes none, never has
 * one.
 */
function toolHTML(picture: IconName, name: string, line: string, open: () => void, count = 0): Markup {
  return html`<button type="button" class="row friends-tool" @click=${open}>
    ${icon(picture, 28)}<span class="row-words"><b>${name}</b><small>${line}</small></span>
    ${count > 0 && html`<span class="badge inline">${count}</span>`}
  </button>`;
}

/**
 * With 3 requests the line names the number, and with 0 it says there are none. The badge beside
 * it takes its number from the same list.
 */
function pendingText(): string {
  const { length: n } = social.requests;
  return n > 0 ? t('friends.req.pending', { n }) : t('friends.req.none');
}

function openFinder(): void {
  // The content is a function, so the forms and their results can be drawn anew while the sheet is
  // open.
  const content = (): Content => html`<div class="list add-sheet">${nameFormHTML()}
    <h3>${t('friends.sheet.enter-code')}</h3>${codeFormHTML()}</div>`;
  openSheet({ id: 'findFriends', title: t('friends.find.find-new-friends'), content });
}

function openRequests(): void {
  openSheet({ title: t('friends.requests.friend-requests'), content: requestListsHTML });
}
