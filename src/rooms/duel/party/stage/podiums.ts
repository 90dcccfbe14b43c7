// The two podiums beside the player's fighter, with whoever stands, is awaited or could be invited there.
import './podiums.css';
import { assetUrl } from '../../../../base/platform/assets';
import { displayName } from '../../../../base/save';
import { playContext, social } from '../../../../base/social';
import { canWatch } from '../../../../base/social/play-context';
import { artStageFor } from '../../../../base/ui/art/creature-pictures';
import { prismaticArtHTML } from '../../../../base/ui/art/prismatic';
import { isLocked } from '../../../../base/ui/frame/locks';
import { type Content, html, keyed, type Markup } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { creatureArtHTML, tierBadgeHTML, trophyIconHTML } from '../../../../base/ui/markup';
import { friendAvatarHTML } from '../../../../base/ui/markup/friend';
import { classes } from '../../../../base/ui/page';
import { funFlags } from '../../../../game/core/flags';
import { MV } from '../../../../game/core/registry';
import { fmtInt, t } from '../../../../game/core/texts';
import { type InvitedFriend, isFinal, podiumState, stateLabel } from '../../../../game/meta/party/invites';
import { type Member, membersOf } from '../../../../game/meta/party/members';
import { type Podium, podiumsFor } from '../../../../game/meta/party/podiums';
import { orFriend, pillFor } from '../../../../game/meta/party/start';
import { invitesAtOnce } from '../../../../game/meta/social/friends-play';
import { shownName, type Trainer } from '../../../../game/meta/social/trainer';
import { fieldedTro, info } from '../../../../game/rules/tiers';
import type { PARTY_SEATS } from '../../../../game/wire/backend/sizes';
import { dropReturningMember } from '../after/return';
import { cancelInvite, playWithFriend } from '../invites/send';
import { openInviteSheet } from '../invites/sheet';
import { fighterOf } from '../start/line-up';
import { canInvite, leaderStartOn, party, returningMembers } from '../state';
import { bubbleHTML } from './chat';
import { longPress } from './long-press';
import { pickHiddenFor, trainerOf } from './profiles';
import { memberSheet } from './sheets';

/**
 * Draws the places beside the player's fighter from one list, worked out anew at each drawing from
 * the room, the returning members, the pending invites and the friends online. The side picks an
 * entry from that list, and its kind picks the markup: member, returning, invited, friend or
 * empty. Taps lead on to the member's sheet, the invite sheet, a direct invite or watching.
 * Drawing may itself start reading a stranger's profile, which draws the menus again once it
 * arrives.
 */
const RUNE = 'assets/ui/home/podium-rune.webp';
/** Where the lobby has an opening for a podium: one for each guest's seat, or somebody in the party goes unseen. */
const SIDES = ['left', 'right'] as const satisfies { length: (typeof PARTY_SEATS)['length'] };
/** In letters: it fits beside the name card in one line. */
const SHORT_NAME = 10;

/**
 * One for the whole module, not one for each drawing. The menus may be redrawn between pointer
 * down and click, and the click must still find the time of the hold.
 */
const holdForSheet = longPress(openInviteSheet);

export function podiumHTML(side: (typeof SIDES)[number]): Content {
  // `left` takes the first entry and `right` the second, so the order of the list decides who
  // stands where. A side without an entry draws nothing.
  const podium = currentPodiums()[SIDES.indexOf(side)];
  if (!podium) return null;
  return html`<div class="lob-seat podium" data-kind=${podium.kind}>
    <img class="podium-rune" src=${assetUrl(RUNE)} alt="">${keyed(personOn(podium), standingHTML(podium))}
  </div>`;
}

/** When somebody else takes the place, a tap that is under way must not go to them. */
function personOn(podium: Podium<Trainer>): string {
  // Both members and returning members come through here, and invites use the uid too. Somebody
  // who accepts, or drops out and is awaited, therefore keeps the same key on the same side.
  if ('member' in podium) return podium.member.uid;
  if ('invite' in podium) return podium.invite.uid;
  return 'friend' in podium ? podium.friend.uid : '';
}

export function pillHTML({ label, on }: { label: string; on: boolean }, more?: string): Markup {
  return html`<span class=${classes('chip ready-pill', on && 'on', more)}><span data-fit="7">${label}</span></span>`;
}

function currentPodiums(): Podium<Trainer>[] {
  const { lobby } = party;
  // A new player's lobby has one thing to do.
  const mayInvite = canInvite() && (lobby !== null || (social.account !== null && !isLocked('modes')));
  // The player is left out, having a pill of their own. Without a lobby there are no members or
  // invites, but returning members and online friends can still fill the places.
  return podiumsFor({
    members: lobby ? membersOf(lobby.room).filter(({ uid }) => uid !== lobby.uid) : [],
    returning: returningMembers(),
    invites: [...(lobby?.pending.values() ?? [])],
    onlineFriends: social.friends.filter(({ online }) => online),
    canInvite: mayInvite,
  });
}

function standingHTML(podium: Podium<Trainer>): Content {
  switch (podium.kind) {
    case 'member':
      return memberHTML(podium.member);
    case 'returning':
      return returningHTML(podium.member);
    case 'inviting':
      return invitingHTML(podium.invite);
    case 'friend':
      // A friend who can be watched is offered for watching instead of inviting.
      return canWatch(podium.friend) ? liveHTML(podium.friend) : friendHTML(podium.friend);
    case 'empty':
      return html`<button type="button" class="podium-body" aria-label=${t('party.invite.slot')} @click=${openInviteSheet}>
        <span class="podium-mark">${icon('plus', 26)}</span>${plateHTML(null, t('party.invite.slot'))}
      </button>`;
  }
}

function memberHTML(member: Member): Markup {
  const { lobby } = party;
  // Being away outranks readiness: the pill then says back soon, even if the member was ready.
  const pill = member.away ? backSoonHTML() : pillHTML(pillFor(member, leaderStartOn()));
  return html`<button type="button" class=${classes('podium-body', member.away && 'is-away')} aria-haspopup="dialog"
      @click=${() => lobby && memberSheet(lobby, member)}>${figureHTML(member, pill)}</button>${bubbleHTML(member.uid)}`;
}

function returningHTML(member: Member): Markup {
  // The host gets no cross, so only awaited guests can be given up here.
  const mayDrop = member.place !== 'host';
  return html`<div class="podium-body is-away">${figureHTML(member, backSoonHTML())}</div>
    ${mayDrop && crossHTML(t('party.member.stopwaiting'), () => dropReturningMember(member.uid))}`;
}

function invitingHTML({ uid, name, state }: InvitedFriend): Markup {
  // Without the `inviteStates` flag every state that is not final reads as sent. Final ones are
  // always told, since the cross then dismisses instead of cancelling. `data-state` and the spoken
  // label keep the real state either way.
  const note = podiumState(funFlags.on('inviteStates') || isFinal(state) ? state : 'sent');
  // `trainerOf` may still be undefined. Spreading that adds nothing, so the avatar is first drawn
  // without a profile.
  return html`<div class="podium-body" role="img" data-state=${state} aria-label=${stateLabel(name, state)}>
      <span class="podium-mark">${friendAvatarHTML({ ...trainerOf(uid), online: false })}</span>${plateHTML(name, note)}
    </div>${crossHTML(t(isFinal(state) ? 'party.suggest.dismiss' : 'party.invite.cancel'), () => cancelInvite(uid))}`;
}

function liveHTML(friend: Trainer): Markup {
  const name = shownName(friend.name);
  return html`<button type="button" class="podium-body" aria-label=${t('party.watch.label', { name })} @click=${() => MV.social.watch(friend.uid)}>
    <span class="podium-mark">${friendAvatarHTML(friend)}${icon('eye', 22)}</span>${plateHTML(name, t('party.watch.live'))}
  </button>`;
}

function friendHTML(friend: Trainer): Markup {
  // Decides only what a tap does: invite at once, or open the sheet. Holding opens the sheet in
  // both cases. The context menu is suppressed because a long touch would otherwise bring it up
  // over the hold.
  const isDirect = funFlags.on('friendsPlay') && invitesAtOnce(friend, playContext());
  const tap = () => (isDirect ? playWithFriend(friend.uid, { stay: true }) : openInviteSheet());
  return html`<button type="button" class="podium-body" data-friend @pointerdown=${holdForSheet.begin}
      @click=${holdForSheet.unlessHeld(tap)} @contextmenu=${(event: Event) => event.preventDefault()}>
    <span class="podium-mark">${friendAvatarHTML({ ...friend, online: false })}${icon('plus', 22)}</span>
    ${plateHTML(shownName(friend.name), isDirect && t('party.invite.playcap'))}
  </button>`;
}

function figureHTML(member: Member, pill: Markup): Markup {
  const { sp, lvl, stage = 0, prism } = fighterOf(member);
  const trainer = trainerOf(member.uid);
  // A hidden pick must not leak through any part of the figure. Art, form name, tier chip and the
  // `prism` class all depend on this, so anything new that tells of the creature has to as well.
  const isHidden = pickHiddenFor(member.uid);
  const isPrismatic = prism === 1 && funFlags.on('partyPrism');
  // Built even for a hidden pick, but then not put into the page: the question mark takes its
  // place.
  const art = isPrismatic
    ? prismaticArtHTML(sp, artStageFor({ stage }), { alt: '', isLite: true })
    : creatureArtHTML({ sp, stage }, { alt: '', isEager: true });
  const secret = html`<span class="podium-secret title" role="img" aria-label=${t('party.pick.hiddenlabel')}>?</span>`;
  const form = isHidden ? t('party.pick.hidden') : displayName({ sp, stage });
  // These are the fielded creature's trophies, for the chip; the plate below shows the trainer's
  // own total. When null, the chip leaves out the number and keeps the level.
  const trophies = fieldedTro(trainer?.creatures, member.creature);
  const chip = html`<span class="pill podium-tier" role="img" aria-label=${t('party.member.chiplabel', { name: form, lvl })}>
    ${tierBadgeHTML(info(trophies), 22)}${trophies !== null && `${fmtInt(trophies)} · `}${t('mm.roster.level', { n: lvl })}</span>`;
  // While the pick is hidden the key is `true` whatever the species, so changing fighters does not
  // replace the element and give the change away. Once revealed, the species is the key and each
  // new one gets a fresh element.
  return html`${keyed(isHidden || sp, html`<span class="podium-art">${isHidden ? secret : art}</span>`)}
    ${!isHidden && funFlags.on('homeTopChip') && chip}
    <span class="podium-plate">${pill}
      <b>${member.place === 'host' && icon('crown', 14)}${nameHTML(orFriend(member.name && shownName(member.name)))}</b>
      <small class=${classes('podium-form', isPrismatic && !isHidden && 'prism')}>${form}</small>
      <small>${trophyIconHTML(12)} ${trainer ? fmtInt(trainer.trophies ?? 0) : '–'}</small>
    </span>`;
}

function plateHTML(name: string | null, note: Content): Markup {
  // An empty place has no name and a friend may have no note; each line is then left out rather
  // than drawn empty.
  return html`<span class="podium-plate">
    ${name && html`<b>${nameHTML(name)}</b>`}${note && html`<small>${note}</small>`}
  </span>`;
}

/** A long name takes two lines, in smaller letters: below the plate there is no room to spare. */
function nameHTML(name: string): Markup {
  // Counts the whole name, spaces included: "Juniper" with 7 stays normal, "Maximiliana Wombat"
  // with 18 becomes long. Exactly 10 is still short.
  return html`<span class=${classes('wraps', name.length > SHORT_NAME && 'long')} data-fit="8" data-may-cut>${name}</span>`;
}

function backSoonHTML(): Markup {
  // Shared by a member who is away and one who is awaited, so both read the same.
  return pillHTML({ label: t('party.pill.backsoon'), on: false });
}

function crossHTML(label: string, press: () => void): Markup {
  // The button shows only an icon, so the label has to serve as both the spoken name and the
  // tooltip.
  return html`<button type="button" class="podium-cross" data-takes aria-label=${label} title=${label} @click=${press}>${icon('close', 14)}</button>`;
}
