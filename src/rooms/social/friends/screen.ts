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
import { blockedHTML, friendListsHTML, playedHTML, requestsHTML } from './lists';
import { heroHTML } from './own-code';
import { forgetMissingProfiles, hub } from './state';

/**
 * Draws the Friends screen and carries it from connecting to showing lists. loadFriendsScreen()
 * waits for the service and picks a layout by flags, and screenWith() wraps that layout into a
 * screen. On entry connect() asks for the account and moves hub.connection from waiting to ready,
 * nameless or failed. Drawing reads that state and shows either the lists or a waiting block,
 * whose button runs connect() again. A redraw every 60 seconds runs for as long as the visit
 * lasts.
 */
const REDRAW_TIMES_MS = 60_000;

const ONE_BLOCK: Layout = {
  title: () => t('friends.hub.friends'),
  enter(arg) {
    // Set on every entry, so a list that was shown in full last time is short again unless it is
    // asked for.
    hub.showsAllPlayed = arg?.focus === 'played';
    // Requests are only unfolded, as they stand on the screen itself. "add" and "code" open the
    // sheet, and "played" does so only when playedHTML() has nothing to show.
    if (arg?.focus === 'requests') hub.areRequestsOpen = true;
    else if (arg?.focus && (arg.focus !== 'played' || !playedHTML()))
      openAddSheet({ withCode: arg.focus === 'code' });
  },
  // The hero is drawn in every state of the connection, while adding waits until there is an
  // account.
  side: (isReady) => [
    heroHTML(),
    html`<button type="button" class="btn primary" id="friendsAdd" ?disabled=${!isReady} @click=${() => openAddSheet()}>${icon('addFriend', 26)}<span data-fit="12">${t('friends.sheet.add')}</span></button>`,
  ],
  // noFriendsHTML() gives null as soon as there is a friend, so it can stand here without a
  // condition.
  lists: () => [requestsHTML(), friendListsHTML(), playedHTML(), noFriendsHTML(), blockedHTML()],
};

export async function loadFriendsScreen(): Promise<Screen<FriendsArg>> {
  await service.load();
  return screenWith(await layoutInUse());
}

async function layoutInUse(): Promise<Layout> {
  // The first flag that is off decides, so friendsOne counts only with friendsHub and friendsPlay
  // both on. An older layout is imported only when chosen, and the choice holds for the screen
  // built from it.
  if (!funFlags.on('friendsHub')) return (await import('./older/plain-list')).plainList;
  if (!funFlags.on('friendsPlay')) return (await import('./older/three-tabs')).threeTabs;
  return funFlags.on('friendsOne') ? ONE_BLOCK : (await import('./older/two-tabs')).twoTabs;
}

function screenWith(layout: Layout): Screen<FriendsArg> {
  return {
    enter(visit) {
      forgetMissingProfiles();
      visit.lifetime.every(REDRAW_TIMES_MS, render);
      // Not awaited, so the screen need not wait for the account. connect() sets hub.connection
      // before its first await, which replaces the state left by an earlier visit before enter()
      // returns.
      void connect(visit, layout);
    },
    render(visit) {
      const door = offered('friendlyDoor');
      const more =
        door &&
        html`<button type="button" class="btn small friends-battle" @click=${() => door.open()}>${icon('swords', 20)}${t('friends.hub.friendly-battle')}</button>`;
      const isReady = hub.connection === 'ready';
      const side = layout.side?.(isReady);
      return html`${screenHeader({ title: layout.title(), sub: layout.sub?.(), wallet: false, more })}
        <div class="fills friends-hub">
          ${side && html`<div class="friends-side">${side}</div>`}
          <div class="panel glass friends-main">
            ${isReady && layout.bar?.()}
            <div class="friends-lists">${isReady ? layout.lists() : waitingHTML(() => connect(visit, layout))}</div>
          </div>
        </div>`;
    },
  };
}

async function connect({ lifetime, arg, root }: Visit<FriendsArg>, layout: Layout): Promise<void> {
  // With an account already known the lists can show at once, without a spinner while
  // ensureAccount() runs.
  hub.connection = social.account ? 'ready' : 'waiting';
  // Drawn after the current call and not within it. On a second try this brings the spinner back
  // while the answer is pending.
  lifetime.after(0, render);
  const account = await ensureAccount();
  // The hub is shared by all visits, so an answer that comes after this one has ended must not
  // overwrite the state of a newer one.
  if (lifetime.ended) return;
  if (account) hub.connection = 'ready';
  else hub.connection = social.needsName ? 'nameless' : 'failed';
  // The layout changes what the hub unfolds, so it goes before the drawing. It may also open a
  // sheet, which needs the account.
  if (account) layout.enter(arg);
  render();
  // Comes after render() because the sections exist only once the lists are drawn. A focus without
  // a section of its own finds nothing and is skipped.
  if (arg?.focus) root.querySelector(`[data-section="${arg.focus}"]`)?.scrollIntoView();
  if (arg?.focus === 'code') root.querySelector<HTMLElement>('[data-section="code"] input')?.focus();
  // Nothing on the screen waits for the sweep, and its failure is only reported.
  if (account) sweepSentRequests().catch((error) => report('friends.request.sweep', error));
}

function waitingHTML(tryAgain: () => void): Content {
  if (hub.connection === 'waiting')
    return emptyState({ icon: spinnerHTML(), description: t('friends.list.connecting') });
  if (hub.connection === 'nameless') {
    const lead = leadCreature();
    const words = {
      icon: lead ? creatureArtHTML(lead, { alt: '' }) : icon('friends', 64),
      title: t('account.name.title'),
      description: t('account.name.sub'),
    };
    return html`<div class="friends-empty">
      ${emptyState(words)}
      <button type="button" class="btn primary" @click=${tryAgain}>${t('account.warn.continue')}</button>
    </div>`;
  }
  // Only "failed" is left here, since the screen asks for this block while the connection is not
  // ready.
  return html`<div class="friends-empty">
    ${emptyState({ icon: icon('friends', 64), description: t('friends.sheet.no-connection') })}
    <button type="button" class="btn small" @click=${tryAgain}>${t('friends.sheet.retry')}</button>
  </div>`;
}

function noFriendsHTML(): Content {
  if (social.friends.length) return null;
  // An empty list means nothing before the friends have come; without this check a player with
  // friends would briefly be told there are none.
  if (!social.friendsReady)
    return emptyState({ icon: spinnerHTML(), description: t('friends.list.connecting') });
  const lead = leadCreature();
  // A function because the place is used twice, to the left and right of the player's own
  // creature.
  const place =
    () => html`<span class="friends-stand"><button type="button" class="friends-place" aria-label=${t('friends.sheet.add')}
    @click=${() => openAddSheet()}>${icon('addFriend', 44)}</button></span>`;
  const stands = html`<div class="friends-stands">
    ${place()}<span class="friends-stand is-own">${lead && creatureArtHTML(lead, { alt: '' })}</span>${place()}
  </div>`;
  return html`<div class="friends-empty">${emptyState({ icon: stands, title: t('friends.none.title'), description: t('friends.none.hint') })}</div>`;
}
