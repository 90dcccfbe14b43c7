// Tabs over the lists of the Friends screen, with the player's own code beside them.
import './older.css';
import { social } from '../../../../base/social';
import { type Content, html, type Markup } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { render } from '../../../../base/ui/navigation';
import { t } from '../../../../game/core/texts';
import type { Layout } from '../layout';
import { ownCode, ownCodeChipHTML, share } from '../own-code';
import { hub } from '../state';

/**
 * Builds a layout of tabs from the contents it is handed. The open tab is one variable for the
 * whole module, shared by every layout made here, and showTab changes it from outside, for
 * instance from the button of an empty list. Entering the screen picks the tab anew, and the lists
 * then draw whatever tab is current.
 */
type Tab = 'friends' | 'requests' | 'add';

let current: Tab = 'friends';

/** Without a tab of their own, requests stand among the friends. */
export function tabbed(contents: { friends(): Content; requests?(): Content; add(): Content }): Layout {
  const names: readonly Tab[] = contents.requests ? ['friends', 'requests', 'add'] : ['friends', 'add'];
  // Whichever tab holds the requests also carries their badge and opens when requests are asked
  // for.
  const requestsTab = contents.requests ? 'requests' : 'friends';
  return {
    title: () => t('friends.hub.friends'),
    enter(arg) {
      // This can only unfold the requests, so a player who left them open finds them open again.
      hub.areRequestsOpen ||= arg?.focus === 'requests';
      // A focus on anything but requests leads to the add tab. Without a focus, waiting requests
      // come first, otherwise the friends.
      if (arg?.focus) current = arg.focus === 'requests' ? requestsTab : 'add';
      else current = social.requests.length ? requestsTab : 'friends';
    },
    // The strip with the player's code is left out under the add tab, where the layouts built on
    // this show the code themselves, and also while there is no code yet.
    bar: () => html`<div class="friends-bar">
      <div class="tabs" role="tablist">${names.map((name) => tabHTML(name, name === requestsTab))}</div>
      ${current !== 'add' && ownCode() && ownCodeStripHTML()}
    </div>`,
    lists: () => contents[current]?.(),
  };
}

export function showTab(name: Tab): void {
  current = name;
  render();
}

function tabHTML(name: Tab, countsRequests: boolean): Markup {
  // With two tabs, 4 friends online and 2 requests, the friends tab shows both numbers. With three
  // tabs, the 2 moves to the requests tab.
  const online = name === 'friends' ? social.friends.filter((friend) => friend.online).length : 0;
  const requests = countsRequests ? social.requests.length : 0;
  return html`<button type="button" role="tab" aria-selected=${name === current} @click=${() => showTab(name)}>
    <span>${t(`friends.hub.${name}`)}${online > 0 && html`<small>${t('friends.online.count', { n: online })}</small>`}</span>
    ${requests > 0 && html`<span class="badge">${requests}</span>`}
  </button>`;
}

function ownCodeStripHTML(): Markup {
  return html`<div class="friends-own"><small class="kicker">${t('friends.hub.my-code')}</small>${ownCodeChipHTML()}
    <button type="button" class="iconbtn" aria-label=${t('friends.hub.share')} @click=${share}>${icon('share', 20)}</button>
  </div>`;
}
