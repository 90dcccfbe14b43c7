// The Friends screen: the player's own code on one side, everyone else on the other.
import './friends.css';
import { leadCreature } from '../../../base/save';
import { ensureAccount, social, sweepSentRequests } from '../../../base/social';
import { spinnerHTML } from '../../../base/ui/feel/transition';
import { type Content, html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { creatureArtHTML, emptyState, screenHeader } from '../../../base/ui/markup';
import { render, type Screen, type Visit } from '../../../base/ui/navigation';
import { offered } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { service } from '../on-demand';
import { openAddSheet } from './add-sheet';
import type { FriendsArg, Layout } from './layout';
import { friendListsHTML, playedHTML, requestsHTML } from './lists';
import { heroHTML } from './own-code';
import { forgetMissingProfiles, hub } from './state';

const REDRAW_TIMES_MS = 60_000;

const ONE_BLOCK: Layout = {
  enter(arg) {
    hub.showsAllPlayed = arg?.focus === 'played';
    if (arg?.focus === 'requests') hub.areRequestsOpen = true;
    else if (arg?.focus && (arg.focus !== 'played' || !playedHTML()))
      openAddSheet({ withCode: arg.focus === 'code' });
  },
  lists: () => [requestsHTML(), friendListsHTML(), playedHTML(), noFriendsHTML(t('friends.none.hint'))],
  add: () => openAddSheet(),
};

export async function loadFriendsScreen(): Promise<Screen<FriendsArg>> {
  await service.load();
  if (funFlags.on('friendsHub') && funFlags.on('friendsPlay') && funFlags.on('friendsOne'))
    return screenWith(ONE_BLOCK);
  return screenWith((await import('./other-layouts')).otherLayout(noFriendsHTML));
}

function screenWith(layout: Layout): Screen<FriendsArg> {
  return {
    enter(visit) {
      forgetMissingProfiles();
      visit.lifetime.every(REDRAW_TIMES_MS, render);
      void connect(visit, layout);
    },
    render(visit) {
      const door = offered('friendlyDoor');
      const more =
        door &&
        html`<button type="button" class="btn small friends-battle" @click=${() => door.open()}>${icon('swords', 20)}${t('friends.hub.friendly-battle')}</button>`;
      const isReady = hub.connection === 'ready';
      return html`${screenHeader({ title: t('friends.hub.friends'), wallet: false, more })}
        <div class="fills friends-hub">
          <div class="friends-side">
            ${heroHTML()}
            <button type="button" class="btn primary" id="friendsAdd" ?disabled=${!isReady} @click=${layout.add}>${icon('addFriend', 26)}${t('friends.sheet.add')}</button>
          </div>
          <div class="panel glass friends-main">
            ${isReady && layout.bar?.()}
            <div class="friends-lists">${isReady ? layout.lists() : waitingHTML(() => connect(visit, layout))}</div>
          </div>
        </div>`;
    },
  };
}

async function connect({ lifetime, arg, root }: Visit<FriendsArg>, layout: Layout): Promise<void> {
  hub.connection = social.account ? 'ready' : 'waiting';
  lifetime.after(0, render);
  const account = await ensureAccount();
  if (lifetime.ended) return;
  hub.connection = account ? 'ready' : 'failed';
  if (account) layout.enter(arg);
  render();
  if (arg?.focus) root.querySelector(`[data-section="${arg.focus}"]`)?.scrollIntoView();
  if (account) sweepSentRequests().catch((error) => report('friends.request.sweep', error));
}

function waitingHTML(retry: () => void): Content {
  if (hub.connection === 'waiting')
    return emptyState({ icon: spinnerHTML(), description: t('friends.list.connecting') });
  return html`<div class="friends-empty">
    ${emptyState({ icon: icon('friends', 64), description: t('friends.sheet.no-connection') })}
    <button type="button" class="btn small" @click=${retry}>${t('friends.sheet.retry')}</button>
  </div>`;
}

function noFriendsHTML(hint: string): Content {
  if (social.friends.length) return null;
  if (!social.friendsReady)
    return emptyState({ icon: spinnerHTML(), description: t('friends.list.connecting') });
  const lead = leadCreature();
  const pair = html`<div class="friends-pair">${lead && creatureArtHTML(lead, { alt: '' })}
    <button type="button" aria-label=${t('friends.sheet.add')} @click=${() => openAddSheet()}>${icon('addFriend', 44)}</button></div>`;
  return html`<div class="friends-empty">${emptyState({ icon: pair, title: t('friends.none.title'), description: hint })}</div>`;
}
