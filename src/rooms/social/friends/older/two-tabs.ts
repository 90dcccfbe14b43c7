// The Friends screen with `friendsOne` switched off: requests and friends under one tab, the ways to add under another.
import { recentList } from '../../../../base/social';
import { type Content, html, type Markup } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { MV } from '../../../../game/core/registry';
import { t } from '../../../../game/core/texts';
import { reachChoiceHTML } from '../add-sheet';
import { codeFormHTML } from '../code-form';
import { gameServiceHTML } from '../game-service';
import { friendListsHTML, playedRowHTML, requestsHTML, sectionHTML } from '../lists';
import { ownCode, ownCodeWordsHTML, share, showQR } from '../own-code';
import { noFriendsHTML, rowsOr } from './pieces';
import { showTab, tabbed } from './tabs';

/**
 * Fills two tabs: requests and friends together under the first, the ways to add someone under the
 * second. No requests tab is handed over, so tabbed puts the request badge on the friends tab and
 * opens that tab for a focus on requests. The contents are functions, and each render reads the
 * state anew.
 */
export const twoTabs = tabbed({
  // Each of the three may come out empty. A player with a request but no friends sees the request
  // above the invitation, and one with friends does not see the invitation.
  friends: () => [
    requestsHTML(),
    friendListsHTML(),
    noFriendsHTML({
      title: t('friends.empty.title'),
      hint: t('friends.empty.hint'),
      add: { label: t('friends.empty.add'), press: () => showTab('add') },
    }),
  ],
  // The whole of recentList is shown, without the "show more" step of playedHTML, and a line of
  // text stands in when nobody was met.
  add: () => [
    sectionHTML(
      'played',
      t('friends.played.title'),
      rowsOr(recentList().map(playedRowHTML), t('friends.played.none')),
    ),
    html`<div class="friends-cards">${nearbyHTML()}${shareHTML()}</div>`,
    gameServiceHTML(),
    sectionHTML('code', t('friends.sheet.enter-code'), codeFormHTML()),
    sectionHTML('reach', t('friends.reach.title'), reachChoiceHTML()),
  ],
});

function nearbyHTML(): Markup {
  // Showing the QR code needs a code of one's own, so that button waits for ownCode. Scanning a
  // friend's does not, and stays enabled.
  return cardHTML('nearby', t('friends.nearby.title'), t('friends.nearby.hint'), [
    html`<button type="button" class="btn small" ?disabled=${!ownCode()} @click=${showQR}>${icon('friends', 18)}${t('friends.add.show-qr')}</button>`,
    html`<button type="button" class="btn small" @click=${() => MV.social.scan()}>${icon('search', 18)}${t('friends.sheet.scan')}</button>`,
  ]);
}

function shareHTML(): Markup {
  const button = html`<button type="button" class="btn small" ?disabled=${!ownCode()} @click=${share}>${icon('share', 18)}${t('friends.add.share-link')}</button>`;
  // The card's words are the player's own code, and the button passes it on as a link once there
  // is one.
  return cardHTML('share', t('friends.add.share-link'), ownCodeWordsHTML(), button);
}

/**
 * Both cards share this frame. The name goes into data-section, which marks the card in the page
 * as it does for the other sections.
 */
function cardHTML(name: string, title: string, words: Content, buttons: Content): Markup {
  return html`<section class="well friends-card" data-section=${name}>
    <h2>${title}</h2><div>${words}</div><div class="row-x">${buttons}</div>
  </section>`;
}
