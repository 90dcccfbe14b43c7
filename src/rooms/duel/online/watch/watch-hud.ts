// What a spectator sees over the match, and the card at its end.
import { artStageFor } from '../../../../base/ui/art/creature-pictures';
import { type Content, html, type Markup } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { speciesArtHTML, speciesThumbHTML } from '../../../../base/ui/markup';
import { type Layer, openDialog } from '../../../../base/ui/overlays';
import { classes } from '../../../../base/ui/page';
import { clockTime } from '../../../../game/core/durations';
import { clamp01 } from '../../../../game/core/numbers';
import { t, tn } from '../../../../game/core/texts';
import { modeLabel, resultFor } from '../../../../game/meta/social/watch';
import { typeColour } from '../../../../game/rules/creatures';
import type { NetFrame, ShownFighter } from '../../../../game/wire/remote-view';
import { showBackdropAhead } from '../../results/backdrop';
import { EVERYONE, type WatchedFriend } from './follow';

interface Watched {
  /**
   * The account being watched, which stays the same whichever fighter the camera follows.
   */
  friend: WatchedFriend;
  friendSlot: number;
}

/**
 * Built anew for each redraw, so the markup keeps no state of its own and its buttons act through
 * the three callbacks.
 */
export interface WatchFacts extends Watched {
  frame: NetFrame;
  /** Without it, only the clockTime, the count and the friend's name. */
  isFriendly: boolean;
  /**
   * A seat, or `EVERYONE` when the camera follows nobody.
   */
  followed: number;
  /**
   * Seats without a bot, in seat order. They include fighters who are already out.
   */
  humans: readonly number[];
  seconds: number;
  /**
   * Zero or less leaves the delay out of the line of facts.
   */
  delaySeconds: number;
  canCheer: boolean;
  /** From 1 just after a cheer to 0. */
  cheerWait: number;
  /**
   * Takes `EVERYONE` as well as a seat.
   */
  follow(seat: number): void;
  cheer(): void;
  leave(): void;
}

/**
 * Counts people only; the chip for everyone comes on top, so a row has at most five.
 */
const MOST_CHIPS = 4;

export function watchHTML(facts: WatchFacts): Markup {
  const { friend, isFriendly } = facts;
  // Stands in for the card when the richer display is off, with a general word if the friend has
  // no name.
  const plainChip = html`<span class="pill">${t('spectate.chip.label')} ${friend.name || t('spectate.chip.friend')}</span>`;
  return html`<div class="watch-top">
      ${isFriendly ? cardHTML(facts) : plainChip}${metaHTML(facts)}
      <button type="button" class="btn small plain watch-leave" @click=${facts.leave}>${t('spectate.leave')}</button>
    </div>
    ${isFriendly && html`<div class="watch-bottom">${chipsHTML(facts)}${cheerHTML(facts)}</div>`}`;
}

/** Without a frame it says only that the match is over. */
export function openEndCard(
  { friend, friendSlot, frame }: Watched & { frame: NetFrame | null },
  leave: () => void,
  invite?: () => void,
): Layer {
  // Undefined without a frame, or when the friend has no seat in it. The card then has no picture.
  const fighter = frame?.fighters[friendSlot];
  const art = fighter && speciesArtHTML(fighter.sp, artStageFor(fighter), { alt: '', isEager: true });
  const inviteLabel = friend.name
    ? t('spectate.end.playwith', { name: friend.name })
    : t('spectate.end.playwiththem');
  showBackdropAhead('podium');
  // The card cannot be dismissed to reveal the finished match: going back leaves, just as the
  // button does.
  return openDialog({
    id: 'watchEnd',
    className: 'mv-question watch-end',
    title: frame ? resultFor(frame, friendSlot, friend.name).title : t('spectate.end.over'),
    sub: frame && friend.matchMode ? modeLabel(friend.matchMode) : t('spectate.end.sub'),
    dismissable: false,
    onBack: leave,
    // Leaving is the main button only when there is no invitation to offer.
    content: () => html`${art}<div class="mv-actions">
      <button type="button" class="btn ${invite ? 'plain' : 'primary'}" @click=${leave}>${t('spectate.leave')}</button>
      ${invite && html`<button type="button" class="btn primary" data-fit="12" @click=${invite}>${inviteLabel}</button>`}
    </div>`,
  });
}

function cardHTML(facts: WatchFacts): Content {
  // With the camera on everyone, the card goes back to the friend.
  const seat = facts.followed === EVERYONE ? facts.friendSlot : facts.followed;
  const fighter = facts.frame.fighters[seat];
  // An empty element takes the place of the card when that seat has no fighter.
  if (!fighter) return html`<span></span>`;
  // A share from 0 to 1 in steps of a hundredth: 50 of 150 gives 0.33. For 0 of 0 the division
  // gives NaN, which `|| 0` turns into an empty bar.
  const health = Math.round(100 * clamp01(fighter.hp / fighter.max || 0)) / 100;
  return html`<div class=${classes('watch-card panel glass', !fighter.alive && 'out')}>${faceHTML(fighter, 40)}
    <span><b data-may-cut>${nameOf(facts, seat)}</b><span class="bar thin" style="--v:${health}"><i></i></span></span></div>`;
}

function metaHTML({ frame, friend, isFriendly, seconds, delaySeconds }: WatchFacts): Markup {
  // A match of duos counts the teams that are left, with 0 when the frame does not say. Other
  // matches show the frame's own figure.
  const count = frame.duos
    ? tn('spectate.meta.teamsleft', frame.teamsLeft ?? 0)
    : t('spectate.meta.left', { n: frame.na });
  // Parts that don't apply are falsy and are filtered out before joining, so no separator is left
  // hanging.
  const facts = [
    isFriendly && friend.matchMode && modeLabel(friend.matchMode),
    clockTime(seconds),
    count,
    delaySeconds > 0 && t('spectate.delay', { n: delaySeconds }),
  ];
  return html`<span class="pill watch-meta">${facts.filter(Boolean).join(' · ')}</span>`;
}

function chipsHTML(facts: WatchFacts): Markup {
  const { frame, humans, friendSlot, followed } = facts;
  // Puts the friend first and keeps the others in order: seats 0, 2 and 5 with the friend on 5
  // become 5, 0, 2. `toSorted` copies, so the list in the facts is untouched.
  const seats = humans.toSorted((one, other) => Number(other === friendSlot) - Number(one === friendSlot));
  const chip = (seat: number, content: Content, isOut = false) =>
    html`<button type="button" class=${classes('watch-chip', seat === followed && 'on', isOut && 'out')}
      aria-pressed=${seat === followed} @click=${() => facts.follow(seat)}>${content}</button>`;
  // Cut after sorting, so the friend's chip survives in a full match. Of six people, the last two
  // get no chip.
  const people = seats.slice(0, MOST_CHIPS).map((seat) => {
    const fighter = frame.fighters[seat];
    return chip(
      seat,
      html`${faceHTML(fighter, 28)}<span data-may-cut>${nameOf(facts, seat)}</span>`,
      !fighter.alive,
    );
  });
  // Picking `EVERYONE` leaves `Follow` without a fighter to look up, and so its target is everyone
  // too.
  return html`<div class="watch-chips">${people}${chip(EVERYONE, html`${icon('map', 24)}<span>${t('spectate.chip.all')}</span>`)}</div>`;
}

function cheerHTML({ canCheer, cheerWait, cheer }: WatchFacts): Markup {
  // The wait is only drawn, through `--wait`; the button stays enabled and `Viewer.cheer` ignores
  // an early press. It is disabled only when the host does not know cheers.
  return html`<button type="button" class="btn yes watch-cheer" style="--wait:${cheerWait.toFixed(2)}" ?disabled=${!canCheer}
    @click=${cheer}>${icon('heart', 24)}${t('spectate.cheer')}</button>`;
}

/**
 * Shared by the card and the chips, which differ only in size.
 */
function faceHTML(fighter: ShownFighter, size: number): Markup {
  const face = speciesThumbHTML(fighter.sp, size, artStageFor(fighter));
  return html`<span class="watch-face" style="--tc:${typeColour(fighter.sp)}">${face}</span>`;
}

/** In a room's match the fighters are only "Host" and "Player 2". */
function nameOf({ frame, friend, friendSlot }: WatchFacts, seat: number): string {
  // The friend's account name goes before the name in the frame. The seat must have a fighter
  // unless it is the friend's and the friend has a name, since the lookup has no guard.
  return (seat === friendSlot && friend.name) || frame.fighters[seat].name || t('spectate.player');
}
