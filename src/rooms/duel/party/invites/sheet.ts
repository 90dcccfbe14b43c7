// The leader's list of friends: who can be invited, watched or nudged, and the ways to find more of them.
import { playContext, recentList, social } from '../../../../base/social';
import { type Content, html, type Markup, repeat } from '../../../../base/ui/html';
import { type IconName, icon } from '../../../../base/ui/icons';
import { lastSeenText } from '../../../../base/ui/markup/friend';
import { render } from '../../../../base/ui/navigation';
import { onDemand } from '../../../../base/ui/on-demand';
import { type Layer, openSheet } from '../../../../base/ui/overlays';
import { funFlags } from '../../../../game/core/flags';
import { MV } from '../../../../game/core/registry';
import { t } from '../../../../game/core/texts';
import { isFinal, shortState } from '../../../../game/meta/party/invites';
import { FULL_PARTY, partySize } from '../../../../game/meta/party/members';
import { modeOf } from '../../../../game/meta/party/modes';
import { pingsAvailable } from '../../../../game/meta/party/pings';
import { ADD_ROWS, sheetModel } from '../../../../game/meta/social/friends-play';
import type { Trainer } from '../../../../game/meta/social/trainer';
import { modeLabel } from '../../../../game/meta/social/watch';
import { toast } from '../../util';
import { chooseMode } from '../lobby/deeds';
import { guestsLackingCap, modeName, modesFor, nextParty } from '../modes';
import { withoutHiddenPick } from '../stage/profiles';
import { canInvite, party } from '../state';
import { isPinging, pingFriend, pingPlanFor } from './pings';
import { buttonHTML, rowHTML } from './rows';
import { cancelInvite, isInviting, playWithFriend } from './send';

/**
 * Taken from what sheetModel returns, so the rows here follow its kinds without a second list.
 */
type OnlineRow = ReturnType<typeof sheetModel<Trainer>>['online'][number];

/**
 * How often the open sheet is drawn anew. Texts such as the time until the next ping change
 * without any event to announce it.
 */
const LOOK_AGAIN_MS = 5000;
/**
 * The older way to invite, loaded when it is first needed: openInviteSheet turns to it when the
 * `inviteStates` flag is off.
 */
const picker = onDemand('party.picker', () => import('./picker'));
const MINUTE_MS = 60_000;
/**
 * Keyed by the entries of ADD_ROWS, so a way added there does not compile until it has a picture
 * and a deed here. Ways that lead to the friends screen close the sheet first; the others leave it
 * open.
 */
const ADD_WAYS: Record<(typeof ADD_ROWS)[number], { picture: IconName; open(sheet: Layer): void }> = {
  played: {
    picture: 'swords',
    open: (sheet) => leaveFor(sheet, () => MV.social.openFriends({ focus: 'played' })),
  },
  scan: { picture: 'search', open: () => MV.social.scan() },
  qr: { picture: 'addFriend', open: () => MV.social.showQR() },
  share: { picture: 'share', open: () => MV.social.share() },
  code: {
    picture: 'pencil',
    open: (sheet) => leaveFor(sheet, () => MV.social.openFriends({ focus: 'code' })),
  },
};

/**
 * Leadership is checked at the moment of opening. It can be lost while the sheet is open, which is
 * why playWithFriend and chooseMode check again.
 */
export function openInviteSheet(): void {
  if (!canInvite()) {
    toast(t('invite.leaderonly'));
  } else if (funFlags.on('inviteStates')) {
    const sheet = openSheet({ id: 'inviteSheet', title: t('invite.sheet.title'), content: sheetHTML });
    // Tied to the sheet's own lifetime, so the redrawing ends when it is closed.
    sheet.lifetime.every(LOOK_AGAIN_MS, render);
  } else {
    picker.use((code) => code.openInvitePicker());
  }
}

/** With friends play a tap invites and leads to the lobby. Without it the sheet stays, and also holds the modes. */
function isFriendsPlay(): boolean {
  return funFlags.on('friendsPlay');
}

/**
 * Reads friends, lobby and flags afresh on each call and keeps nothing between two drawings.
 */
function sheetHTML(sheet: Layer): Markup {
  const { online, offline } = sheetModel(social.friends.map(withoutHiddenPick), playContext());
  // Two kinds of empty: a player without friends gets this text, while one whose friends are all
  // missing from both lists is told that everybody is in already.
  const nobody = t(isFriendsPlay() ? 'invite.sheet.nofriendsfp' : 'invite.sheet.nofriends');
  const heading = (text: string, rows: readonly unknown[]) =>
    rows.length > 0 && html`<h3 class="kicker">${text}</h3>`;
  // Rows are keyed by uid, so that a row stays with its friend when the order changes. In the
  // offline list a pending invite takes the place of the ping button.
  return html`<div class="list invite-list">
    ${!isFriendsPlay() && modesHTML()}
    ${online.length + offline.length === 0 && html`<p class="well">${social.friends.length > 0 ? t('invite.sheet.allin') : nobody}</p>`}
    ${heading(t('invite.sheet.onlinenow'), online)}
    ${repeat(
      online,
      ({ friend }) => friend.uid,
      (row) => onlineRowHTML(row, sheet),
    )}
    ${heading(t('invite.sheet.offline'), offline)}
    ${repeat(
      offline,
      ({ uid }) => uid,
      (friend) => rowHTML(friend, lastSeenText(friend), pendingHTML(friend) ?? nudgeHTML(friend)),
    )}
    ${isFriendsPlay() ? addWaysHTML(sheet) : buttonHTML(t('invite.sheet.share'), '', () => MV.social.share())}
  </div>`;
}

/**
 * The order of the checks matters: a pending invite comes before what the friend is doing, or
 * there would be no way to cancel it once the friend starts a match.
 */
function onlineRowHTML({ friend, kind }: OnlineRow, sheet: Layer): Markup {
  const { uid } = friend;
  const pending = pendingHTML(friend);
  if (pending) return rowHTML(friend, t('invite.row.invited'), pending);
  if (kind === 'busy') return rowHTML(friend, t('invite.row.inmatch'), null);
  if (kind === 'watch') {
    const watch = () => leaveFor(sheet, () => MV.social.watch(uid));
    return rowHTML(
      friend,
      t('invite.row.live', { mode: modeLabel(friend.matchMode) }),
      buttonHTML(t('invite.row.watch'), '', watch),
    );
  }
  // With friends play the sheet is closed before inviting, as playWithFriend then leads to the
  // lobby. Otherwise `stay` keeps the sheet in front for inviting the next friend.
  const invite = () =>
    isFriendsPlay() ? leaveFor(sheet, () => playWithFriend(uid)) : playWithFriend(uid, { stay: true });
  const label = t(isFriendsPlay() ? 'invite.row.play' : 'invite.row.invite');
  // No deed is given while sending, so this button cannot be pressed. Buttons of other friends
  // still look ready, but playWithFriend ignores them until this invite is through.
  const button = isInviting(uid)
    ? buttonHTML(t('invite.row.sending'), 'yes')
    : buttonHTML(label, 'yes', invite);
  // In a full party the button remains as a label without a deed.
  return rowHTML(friend, t('invite.row.online'), kind === 'full' ? buttonHTML(t('invite.row.full')) : button);
}

function pendingHTML({ uid }: Trainer): Markup | undefined {
  const state = party.lobby?.pending.get(uid)?.state;
  if (!state) return undefined;
  // One button with two meanings: an open invite is canceled, a final answer is dismissed.
  // cancelInvite tells them apart by the same isFinal.
  const label = t(isFinal(state) ? 'party.suggest.dismiss' : 'party.invite.cancel');
  return html`<span class="chip invite-state" data-state=${state}>${shortState(state)}</span>
    <button type="button" class="iconbtn" aria-label=${label} @click=${() => cancelInvite(uid)}>${icon('close', 18)}</button>`;
}

function nudgeHTML({ uid }: Trainer): Content {
  if (!funFlags.on('pushNotifs')) return null;
  // Uses what this device remembers, so drawing the list asks nothing of the backend. The stored
  // ping may still refuse later, in sendPing.
  const plan = pingPlanFor(uid);
  const left = pingsAvailable(plan);
  const word = isFriendsPlay() ? 'nudge' : 'ping';
  // With none left the button gives way to a pill whose title names the wait in minutes, rounded
  // up: 61,000 ms reads as 2.
  if (left === 0) {
    const hint = t(`invite.${word}.again`, { n: Math.ceil(plan.waitMs / MINUTE_MS) });
    return html`<span class="pill" title=${hint}>${t(`invite.${word}.done`)}</span>`;
  }
  // The number left is shown once a window has begun; at the start of a new one the plain label is
  // enough.
  const label = plan.newWindow ? t(`invite.${word}.label`) : t(`invite.${word}.left`, { n: left });
  // Without a deed while the ping is under way; pingFriend draws again when it is through.
  return buttonHTML(label, '', isPinging(uid) ? undefined : () => pingFriend(uid));
}

function modesHTML(): Markup {
  const { lobby } = party;
  // Without a lobby this is the mode that the next one will be created with, as inviteFriend
  // passes it to createLobby.
  const current = lobby ? modeOf(lobby.room) : nextParty.mode;
  const isFull = lobby !== null && partySize(lobby.room) >= FULL_PARTY;
  // A mode that some guest's game lacks is marked with `aria-disabled`, which does not stop the
  // click. That is intended to reach chooseMode, which refuses and tells the player why.
  const chips = modesFor(lobby).map(
    (
      mode,
    ) => html`<button type="button" class="btn small ${mode === current ? 'yes' : 'plain'}" aria-pressed=${mode === current}
      aria-disabled=${lobby !== null && guestsLackingCap(lobby, mode) > 0} @click=${() => chooseMode(mode)}>${modeName(mode)}</button>`,
  );
  return html`<p>${t('invite.mode.label')} <b>${modeName(current)}</b> ${isFull && html`<small>${t('invite.mode.three')}</small>`}</p>
    <div class="invite-ways">${chips}</div>`;
}

function addWaysHTML(sheet: Layer): Markup {
  // The number of recent players is added to the "played" way alone, and left out when it is 0.
  const recent = recentList().length;
  const ways = ADD_ROWS.map(
    (way) => html`<button type="button" class="btn small plain" @click=${() => ADD_WAYS[way].open(sheet)}>
      ${icon(ADD_WAYS[way].picture, 20)}${t(`invite.add.${way}`)}${way === 'played' && recent > 0 && ` · ${t('invite.add.recent', { n: recent })}`}
    </button>`,
  );
  return html`<h3 class="kicker">${t('invite.add.title')}</h3><div class="invite-ways">${ways}</div>`;
}

function leaveFor(sheet: Layer, next: () => unknown): void {
  // Closed first, so that whatever `next` opens does not end up beneath the sheet or get closed
  // along with it. The result of `next` is not awaited.
  sheet.close();
  next();
}
