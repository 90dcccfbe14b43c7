// The Friends screen with `friendsPlay` switched off: friends, requests and the ways to add, each under its own tab.
import { recentList } from '../../../../base/social';
import { html, type Markup } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { t } from '../../../../game/core/texts';
import { reachChoiceHTML } from '../add-sheet';
import { gameServiceHTML } from '../game-service';
import { playedRowHTML, sectionHTML } from '../lists';
import { ownCode, ownCodeWordsHTML, share, showQR } from '../own-code';
import { wholeCodeFormHTML } from './forms';
import { noFriendsHTML, requestListsHTML, rowsOr } from './pieces';
import { sortedFriendsHTML } from './sorted-friends';
import { showTab, tabbed } from './tabs';

/**
 * Fills three tabs with friends in a chosen order, both request lists, and the ways to add
 * someone. The contents are passed as functions, so they are drawn from the current state at each
 * render, though the layout is built once, when the module loads.
 */
export const threeTabs = tabbed({
  // Here the sorted list brings its own order menu, as the bar of this layout has none. For a
  // player without friends it is null and the invitation takes its place, whose button leads to
  // the add tab.
  friends: () => [
    sortedFriendsHTML(),
    noFriendsHTML({
      title: t('friends.hub.battle-with-friends'),
      hint: t('friends.hub.empty-body'),
      add: { label: t('friends.add-friends'), press: () => showTab('add') },
    }),
  ],
  requests: requestListsHTML,
  // People met in matches are listed in full here, friends included, because recentList is not run
  // through playedPicks.
  add: () => [
    html`<div class="friends-cards">${ownCodeHTML()}
      <section class="well friends-card" data-section="code"><h2>${t('friends.add.enter-friend-code')}</h2>${wholeCodeFormHTML()}</section>
    </div>`,
    gameServiceHTML(),
    sectionHTML(
      'played',
      t('friends.add.recent'),
      rowsOr(recentList().map(playedRowHTML), t('friends.add.recent-none')),
    ),
    sectionHTML('reach', t('friends.reach.title'), reachChoiceHTML()),
  ],
});

function ownCodeHTML(): Markup {
  // Without a code there is nothing to share or show, so both buttons are disabled, while the card
  // stays in place.
  const isOff = !ownCode();
  return html`<section class="well friends-card">
    <h2>${t('friends.add.your-code')}</h2><div>${ownCodeWordsHTML()}</div>
    <div class="row-x">
      <button type="button" class="btn small" ?disabled=${isOff} @click=${share}>${icon('share', 18)}${t('friends.add.share-link')}</button>
      <button type="button" class="btn small" ?disabled=${isOff} @click=${showQR}>${icon('friends', 18)}${t('friends.add.show-qr')}</button>
    </div>
  </section>`;
}
