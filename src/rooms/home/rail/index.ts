// The rail: what waits for the player, and the way there. Only the winning source shows a number.
import './rail.css';
import { S } from '../../../base/save';
import { isLocked } from '../../../base/ui/frame/locks';
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML } from '../../../base/ui/markup';
import { isCutOff, needingNetwork } from '../../../base/ui/offline';
import { classes } from '../../../base/ui/page';
import { offered } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import { eggMsLeft } from '../../../game/meta/collection/eggs';
import { countBadgeHTML } from '../bell/count';
import { eggPictureHTML, eggsHaveAHome, tendEgg, timeLeftLabel } from '../lobby/eggs';
import { featuredButtons, openHub, prizePictures } from '../on-demand';
import type { FriendsPill } from '../openings';
import { type HomeCounts, hintOf, winnerOf } from './counts';
import { tileHTML } from './tile';
import { todaysEvent } from './todays-event';

/**
 * Lays out the rail's tiles and, below them, the seasonal wide buttons, all from the counts its
 * caller passes in. The tiles share tileHTML() and differ in what they say, when they count as
 * ready and where a tap leads. winnerOf() settles which source may show a number, and
 * attentionHTML() leaves the others a dot. Tiles whose feature is locked or absent return null and
 * leave no gap in the markup.
 */
const PICTURE = 38;

export function railHTML(counts: HomeCounts): Markup {
  // Decided by the offers, not by whether the buttons' code has arrived. featuredButtons() can
  // still be undefined at this point, and then the container stands empty.
  const hasFeature = offered('hauntedHouse') ?? offered('santa');
  return html`<div id="homeRail">
    <div class="hr-tiles">${rewardsHTML(counts)}${socialHTML(counts)}${eventsHTML()}${eggsHTML()}</div>
    ${hasFeature && html`<div class="hr-featured" data-ts-fixed>${featuredButtons()?.featuredHTML()}</div>`}
  </div>`;
}

function rewardsHTML(counts: HomeCounts): Content {
  const label = t('home.rail.rewards');
  // The peek depends on there being rewards, not on winning, so it can appear next to a mere dot.
  const showsPeek = counts.rewards > 0 && funFlags.on('claimRoad');
  return tileHTML({
    id: 'homeRewardsBtn',
    picture: iconImageHTML('ui/rewards', PICTURE),
    label,
    hint: hintOf(label, ['daily', 'missions', 'road', 'pass'], counts),
    isReady: winnerOf(counts) === 'rewards',
    marks: [
      attentionHTML(counts.rewards, winnerOf(counts) === 'rewards'),
      showsPeek && html`<span class="hr-peek" aria-hidden="true">${prizePictures()?.peekHTML(counts)}</span>`,
    ],
    open: (button) => openHub('rewards', button),
  });
}

function socialHTML(counts: HomeCounts): Content {
  const friends = offered('friends');
  if (!friends) return null;
  // The flag changes both the label and the destination: the friends' own screen, or the social
  // tab of the hub.
  const leadsToFriends = funFlags.on('friendsHub');
  const label = t(leadsToFriends ? 'home.rail.friends' : 'home.rail.social');
  const { pill, count } = friends;
  // A lit count takes the label's place on the tile. The label then moves into a screen reader
  // text among the marks, so the tile does not lose its name.
  return tileHTML({
    id: 'homeSocialBtn',
    picture: iconImageHTML('ui/friends', PICTURE),
    label: count?.isLit ? count.text : label,
    hint: hintOf(t('home.rail.friends'), ['invites', 'requests'], counts) ?? count?.text,
    isReady: winnerOf(counts) === 'social',
    isDimmed: isCutOff(),
    marks: [
      count?.isLit && html`<span class="sr-only">${label}</span>`,
      attentionHTML(counts.requests, winnerOf(counts) === 'social'),
      pill && pillHTML(pill),
    ],
    // needingNetwork() wraps the action and returns a function, hence the second pair of brackets
    // that calls it. The tile is dimmed while cut off but keeps its handler.
    open: (button) => needingNetwork(() => (leadsToFriends ? friends.open() : openHub('social', button)))(),
  });
}

function eventsHTML(): Content {
  if (isLocked('events')) return null;
  const { name, open } = todaysEvent();
  return tileHTML({
    id: 'homeEventBtn',
    picture: iconImageHTML('home/event', PICTURE),
    label: t('home.rail.events'),
    name: t('home.rail.events-today', { name }),
    // Wrapped so that the button tileHTML() passes along does not reach open() as an argument.
    open: () => open(),
  });
}

/** Stands for the egg row where there is no room for one. */
function eggsHTML(): Content {
  // Sorts a copy, so the eggs in the save keep their order. The shortest wait comes first, which
  // puts a ready egg ahead of the rest; with no eggs `next` is undefined.
  const [next] = S.eggs.toSorted((one, other) => eggMsLeft(one, Date.now()) - eggMsLeft(other, Date.now()));
  if (!next || !eggsHaveAHome()) return null;
  // 0 means ready: the label turns to hatching and the tile to its ready state. Anything above 0
  // is shown as the time left.
  const msLeft = eggMsLeft(next, Date.now());
  const label = msLeft ? timeLeftLabel(msLeft) : t('home.egg.hatch');
  return tileHTML({
    id: 'homeEggBtn',
    picture: html`<span class="hr-eggs">${S.eggs.map((egg) => eggPictureHTML(egg, 26))}</span>`,
    label,
    name: msLeft ? t('home.egg.aria-next', { label }) : t('home.egg.aria-ready'),
    isReady: msLeft === 0,
    // Tends the same egg whose time the tile shows, although the picture holds all of them.
    open: () => tendEgg(next),
  });
}

function attentionHTML(count: number, isWinner: boolean): Content {
  // With rewards at 3 the tile shows 3 if rewards win; if an invitation wins instead, it shows a
  // dot. At 0 a losing source draws nothing.
  return isWinner ? countBadgeHTML(count) : count > 0 && html`<span class="badge quiet"></span>`;
}

/** Another text is another element, which pops in. */
function pillHTML({ kind, text, name, hasEye }: FriendsPill): Content {
  const pill = html`<span class=${classes('hr-pill', kind)} data-fit="8" role="img" aria-label=${name}>${text}${hasEye && icon('eye', 11)}</span>`;
  // The key covers the text and the eye. A change of `kind` or `name` alone updates the same
  // element in place.
  return keyed(`${text} ${hasEye}`, pill);
}
