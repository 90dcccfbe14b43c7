// The card of the newest invite, and the invites' rows in the bell's panel. No card lies over a match, nor
// over the search for one.
import './invites.css';
import { serverNow } from '../../../../base/backend';
import { type Content, html, keyed, type Markup } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { dotted, initialBadgeHTML, trophyIconHTML } from '../../../../base/ui/markup';
import { friendAvatarHTML, timeSince } from '../../../../base/ui/markup/friend';
import { closeButtonHTML, type Layer, openLayer, Z } from '../../../../base/ui/overlays';
import { report } from '../../../../game/core/report';
import { fmtInt, t } from '../../../../game/core/texts';
import type { Invite } from '../../../../game/meta/party/invites';
import type { Member } from '../../../../game/meta/party/members';
import { rejoinDecision } from '../../../../game/meta/party/snapshot';
import { shownName } from '../../../../game/meta/social/trainer';
import { toast } from '../../util';
import { isFreeToCome, isInRanked } from '../free';
import { joinLobby } from '../lobby/guest';
import { showLobby } from '../lobby/membership';
import { agreesToLeave, company } from '../lobby/move';
import { modePictureHTML } from '../modes';
import { trainerOf } from '../stage/profiles';
import { isLostLeader, leaderStartOn, party } from '../state';
import { answerInvite, consumeInvite, invitedMode, inviteWatch, muteInviter, noteSeen } from './inbox';

/**
 * While an invite waits, it is looked at again after this time, for it can run out, or the player
 * become free, without the list itself changing.
 */
const LOOK_AGAIN_MS = 1200;
const SECONDS = { justNow: 10, minute: 60 };

/**
 * The one card that may be open. `onClose` clears it, which is what lets `??=` open another later.
 */
let card: Layer | undefined;
let lookTimer: ReturnType<typeof setTimeout> | undefined;
/** Closed without an answer: it waits under the bell. */
let putAside: string | undefined;

/**
 * Decides anew what becomes of the newest invite: join at once, drop, show or hide. The inbox
 * calls it at each refresh, and the timer set here asks for the next refresh, so the two keep each
 * other going until no invite is left.
 */
export function evaluateCard(): void {
  // The list runs from oldest to newest, so the last one is the newest.
  const newest = inviteWatch.invites().at(-1);
  // An invite from the leader who was lost means joining again without a question. Otherwise the
  // snapshot of the earlier party decides. Any decision keeps the card away, but only "join" acts.
  const decision =
    newest &&
    (isLostLeader(newest.fromUid) ? 'join' : rejoinDecision(party.snapshot, newest.fromUid, serverNow()));
  const mayShow = isFreeToCome() && !party.lobby?.countdown;
  clearTimeout(lookTimer);
  // The earlier timer is cleared first, so however often this is called, a single one is pending.
  if (newest) lookTimer = setTimeout(inviteWatch.refresh, LOOK_AGAIN_MS);
  if (!newest || decision || !mayShow || newest.id === putAside) {
    card?.close();
    // Joins only when the player is free and no countdown runs. Until then the invite stays in the
    // list, and a later look takes it up.
    if (newest && decision === 'join' && mayShow) rejoinBy(newest);
  } else if (newest.roomId === party.lobby?.roomId) {
    // The player already sits in that room, so the invite is dropped without an answer. Dropping
    // it refreshes the inbox, which calls this function again for the next newest.
    consumeInvite(newest);
  } else {
    noteSeen(newest);
    // A card that is open stays open: its content reads the list each time it is drawn, and so
    // moves on to a newer invite by itself.
    card ??= openCard();
  }
}

/** During a ranked match it waits: the card is back when the player is. */
export async function acceptInvite(invite: Invite): Promise<void> {
  if (isInRanked()) return;
  // Whoever sent the invite is not being left behind, so the question names just the others.
  const left = company().filter(({ uid }) => uid !== invite.fromUid);
  if (!(await agreesToLeave(left))) return;
  // Answered only after the player has agreed to leave. A "no" returns above, and the invite goes
  // on waiting.
  answerInvite(invite, 'joining');
  enterParty(invite.roomId, left, invite.fromUid);
}

export async function goToParty(roomId: string): Promise<void> {
  if (isInRanked()) return;
  // Going to the room one is already in leaves nobody, so there is no company to ask about.
  const left = roomId === party.lobby?.roomId ? [] : company();
  if (await agreesToLeave(left)) enterParty(roomId, left);
}

/**
 * Shows the lobby before the join has succeeded, and does not wait for it. A failure is reported
 * and told to the player in a toast.
 */
function enterParty(roomId: string, left?: readonly Member[], inviterUid?: string): void {
  showLobby();
  joinLobby(roomId, left, inviterUid).catch((error) => {
    report('invite.join', error);
    toast(t('boot.invite.joinFailed'));
  });
}

/** For the bell's tap. True when one invite is all that there is to show. */
export function showCard(othersWaiting: number): boolean {
  // With two invites, or one invite and another notice, a single card would hide the rest, so the
  // answer is false and nothing is opened.
  if (inviteWatch.invites().length !== 1 || othersWaiting > 0) return false;
  // The tap asks for the very invite that may have been put aside, and `evaluateCard` would refuse
  // it as long as its id is remembered.
  putAside = undefined;
  evaluateCard();
  // The card can still be missing here, for example when the player is not free, so the result is
  // read from the layer itself.
  return card !== undefined;
}

/**
 * Turned round, since the list is oldest first and the newest belongs on top.
 */
export function inviteRowsHTML(closePanel: () => void): Content {
  return inviteWatch
    .invites()
    .map((invite) => keyed(invite.id, rowHTML(invite, closePanel)))
    .reverse();
}

/**
 * Taken out of the list before entering, because `consumeInvite` evaluates the card again at once
 * and would otherwise come upon the same invite. No "joining" is sent to the inviter on this way.
 */
function rejoinBy(invite: Invite): void {
  consumeInvite(invite);
  enterParty(invite.roomId, [], invite.fromUid);
}

function openCard(): Layer {
  // Remembers the id of the newest invite only, so the next one to arrive has another id and
  // brings the card back. When `evaluateCard` closes the card itself, nothing is put aside.
  function setAside(layer: Layer): void {
    putAside = inviteWatch.invites().at(-1)?.id;
    layer.close();
  }
  return openLayer({
    id: 'inviteCard',
    level: Z.sheet,
    onBack: setAside,
    onClose: () => {
      card = undefined;
    },
    content(layer) {
      const invites = inviteWatch.invites();
      // A tap that is under way must not accept the next one.
      return invites.slice(-1).map((invite) => keyed(invite.id, cardHTML(invite, invites.length - 1, layer)));
    },
  });
}

function cardHTML(invite: Invite, more: number, layer: Layer): Markup {
  // The trainer and the mode can both be missing at first. The card then shows the name's initial,
  // a general wording and the swords, and fills in when drawn again with more known.
  const [name, trainer, mode] = [nameOf(invite), trainerOf(invite.fromUid), invitedMode(invite)];
  const title = leaderStartOn()
    ? t('party.lstart.invite', {
        name,
        mode: t(mode ? `invite.mode.short-${mode}` : 'party.lstart.a-party-match'),
      })
    : t('invite.bell.invited', { name });
  const [join, decline] = leaderStartOn()
    ? [t('invite.bell.join'), t('invite.bell.not-now')]
    : [t('invite.bell.accept'), t('invite.bell.decline')];
  return html`<div class="modal invite-card">
    <div class="invite-from">
      ${trainer ? friendAvatarHTML(trainer) : initialBadgeHTML(name, undefined, 88)}
      ${trainer && html`<span class="pill">${trophyIconHTML(16)}${fmtInt(trainer.trophies ?? 0)}</span>`}
    </div>
    <div class="invite-words">
      <span class="kicker">${t('invite.bell.title')}</span>
      <h2>${more > 0 ? t('invite.bell.with-more', { title, n: more }) : title}</h2>
      <p class="invite-mode">${mode ? modePictureHTML(mode, 32) : icon('swords', 32)}<span>${detailHTML(invite)}</span></p>
    </div>
    <div class="mv-actions">
      <button type="button" class="btn plain" @click=${() => answerInvite(invite, 'declined')}>${decline}</button>
      <button type="button" id="inviteJoin" class="btn primary" data-takes autofocus @click=${() => acceptInvite(invite)}>${join}</button>
    </div>
    <button type="button" class="invite-mute" data-takes @click=${() => muteInviter(invite)}>${t('invite.bell.mute', { name })}</button>
    ${closeButtonHTML(layer.back)}
  </div>`;
}

function rowHTML(invite: Invite, closePanel: () => void): Markup {
  const name = nameOf(invite);
  function join(): void {
    closePanel();
    acceptInvite(invite);
  }
  return html`<div class="row">${icon('swords', 32)}
    <div class="bell-words"><b>${name}</b><small>${detailHTML(invite)}</small></div>
    <button type="button" class="btn small yes" data-takes @click=${join}>${t('invite.bell.join')}</button>
    <button type="button" class="iconbtn" data-takes title=${t('invite.bell.decline')} aria-label=${t('invite.bell.decline-from', { name })}
      @click=${() => answerInvite(invite, 'declined')}>${icon('close', 18)}</button>
  </div>`;
}

function detailHTML(invite: Invite): Content {
  // Says "party" until the mode has been read from the room.
  return dotted([t(`invite.mode.${invitedMode(invite) ?? 'party'}`), ageText(invite)]);
}

/**
 * By the server's clock, as whole seconds rounded down: 9.8 seconds gives 9 and reads as just now,
 * 42.9 gives 42 seconds, and from 60 on `timeSince` takes over. A creation time slightly ahead
 * gives a negative number, which also reads as just now.
 */
function ageText({ createdAt }: Invite): string {
  const seconds = Math.floor((serverNow() - createdAt) / 1000);
  if (seconds < SECONDS.justNow) return t('invite.bell.just-now');
  return seconds < SECONDS.minute ? t('invite.bell.seconds', { n: seconds }) : timeSince(createdAt);
}

function nameOf({ fromName }: Invite): string {
  return fromName ? shownName(fromName) : t('friends.banner.a-friend');
}
