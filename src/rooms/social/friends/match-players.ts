// The people of the last online match, to add as friends.
import { friendOf, playContext, playersOfLastMatch } from '../../../base/social';
import { html } from '../../../base/ui/html';
import { openSheet } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import type { RecentPlayer } from '../../../game/meta/social/recent-players';
import { addButtonHTML, rowHTML, strangerOf } from './rows';
import { knownProfile } from './state';

/**
 * Opens a sheet with the people of the last online match, each with a button for adding them. The
 * players are read once, when the sheet opens, while each row looks up friendship, party seats and
 * known profiles as it is drawn.
 */
export function openMatchPlayers(): void {
  const players = playersOfLastMatch();
  const row = (met: RecentPlayer) => {
    // Only someone who sits in the party and is not yet a friend gets the party status. For
    // everyone else the chain ends in a falsy value and the row has no status.
    const status = !friendOf(met.uid) && playContext().seated?.includes(met.uid) && t('friends.status.party');
    return rowHTML(strangerOf(met), { status, buttons: addButtonHTML(met.uid, knownProfile(met.uid)) });
  };
  openSheet({
    id: 'matchPlayers',
    title: t(funFlags.on('friendsPlay') ? 'friends.match.addTitle' : 'friends.match.playersTitle'),
    content: () =>
      html`<div class="list">${players.length ? players.map(row) : t('friends.match.none')}</div>`,
  });
}
