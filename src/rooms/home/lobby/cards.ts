// The cards and chips around the stage. Each shows only while there is something behind it.
import './cards.css';
import { trustedTime } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { isLocked } from '../../../base/ui/frame/locks';
import { type Content, html, type Markup, repeat } from '../../../base/ui/html';
import { iconImageHTML, rankCrestHTML } from '../../../base/ui/markup';
import { go } from '../../../base/ui/navigation';
import { isCutOff, needingNetwork } from '../../../base/ui/offline';
import { classes } from '../../../base/ui/page';
import { withCurrencyIcons } from '../../../base/ui/rich-text';
import { offered } from '../../../base/ui/slots';
import { MV } from '../../../game/core/registry';
import { fmtInt, t, tn } from '../../../game/core/texts';
import { shownStreak } from '../../../game/meta/progression/login-streak';
import { rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { canReach, type HomeCounts } from '../rail/counts';
import { tileHTML } from '../rail/tile';
import { todaysEvent } from '../rail/todays-event';

/**
 * Builds the lobby's cards and small tiles from the save, the caller's counts and the offers in
 * the slots. Each card builder returns plain data in this shape, and cardHTML alone turns it into
 * a button. The exported functions choose what appears: an entry that is locked, out of reach or
 * not offered is left out of the list or becomes a falsy value. Chips take another path and use
 * the rail's tileHTML. Nothing is kept between calls, so a change shows with the next render.
 */
interface Card {
  /**
   * Also the card's CSS class and, for the engagement cards, its key in the list, so it must be
   * unique there.
   */
  kind: 'rankcard' | 'eventcard' | 'missionscard' | 'dailycard';
  colour: string;
  picture: Content;
  kicker: string;
  title: string;
  line: Content;
  /** How full its bar is, from 0 to 1. */
  share?: number;
  /**
   * When absent, the card counts as not ready. Cards that go through the sort below must set it,
   * since Number(undefined) is NaN and gives no order.
   */
  isReady?: boolean;
  /** What a tap does; a card that is ready says "Claim". */
  verb?: string;
  open(): void;
}

const PICTURE = 38;

/** Those that are ready come first. */
export function engagementCardsHTML(counts: HomeCounts): Content {
  // Missions come before the daily card when both are equally ready, because the sort is stable.
  // If only the daily card is ready, the comparison gives 1 - 0 = 1 and it moves to the front.
  const cards = [
    canReach('missions') && missionsCard(counts.missions),
    canReach('daily') && dailyCard(counts.daily > 0),
  ]
    .filter((card) => card !== false)
    .sort((one, other) => Number(other.isReady) - Number(one.isReady));
  // Keyed by kind, so a card keeps its own element when the order changes.
  return html`${repeat(cards, ({ kind }) => kind, cardHTML)}`;
}

/** The two cards that lead to a fight stand with the chips. */
export function fightCardsHTML(): Content {
  return [!isLocked('modes') && cardHTML(rankCard()), !isLocked('events') && cardHTML(eventCard())];
}

export function chipsHTML(): Content {
  const [ranked, friendly] = [offered('rankedDoor'), offered('friendlyDoor')];
  // The wrapper calls open without arguments, so nothing the tile passes to its handler reaches
  // the offer's function.
  const chip = (id: string, picture: string, label: string, open: () => void, isDimmed = false) =>
    tileHTML({ id, picture: iconImageHTML(picture, PICTURE), label, isDimmed, open: () => open() });
  // The conditions differ: practice depends on a lock, the friendly door on its offer, and ranked
  // on both. The friendly door is also dimmed while cut off, and its action is wrapped in
  // needingNetwork.
  return [
    !isLocked('modes') &&
      tileHTML({
        id: 'practiceBtn',
        picture: iconImageHTML('mode/practice', PICTURE),
        label: t('home.practice.title'),
        hint: t('home.practice.sub'),
        // MV.DuelApp is looked up at the tap and not while drawing, so it need not be registered
        // before then.
        open: () => MV.DuelApp.startPracticeZone(),
      }),
    friendly &&
      // Not the two people of the friends' button, which stands in the same row.
      chip('friendlyBtn', 'mode/duos', t('lobby.modes.friendly'), needingNetwork(friendly.open), isCutOff()),
    ranked && !isLocked('ranked') && chip('rankedBtn', 'ranks/gold', t('lobby.modes.ranked'), ranked.open),
  ];
}

/**
 * Sets neither isReady nor verb, so this card is drawn without the words at its end.
 */
function rankCard(): Card {
  const rank = rankOf(S.trophies);
  // With 430 trophies and the next rank at 500, n is 70. At the top there is no next rank, and a
  // fixed text takes its place.
  const ahead = rank.next
    ? t('home.rank.toNext', { n: fmtInt(rank.next.min - S.trophies), rank: rankLabel(rank.next.name) })
    : t('home.rank.topTier');
  const trophies = t('home.rank.trophies', { n: fmtInt(S.trophies) });
  return {
    kind: 'rankcard',
    colour: rank.colour,
    picture: rankCrestHTML(rank, PICTURE),
    kicker: t('home.rank.label'),
    // Everybody begins at the first rank, which the trainer's card names as well: there the way up says more.
    title: rank.index > 0 ? rankLabel(rank.name) : ahead,
    line: rank.index > 0 ? `${trophies} · ${ahead}` : trophies,
    share: rank.progress,
    open: () => go('battle'),
  };
}

function eventCard(): Card {
  const { name, description, daysLeft, open } = todaysEvent();
  // A daysLeft of zero or none at all gives the "rotating" kicker, so a count of 0 days is never
  // shown.
  return {
    kind: 'eventcard',
    colour: 'var(--storm)',
    picture: iconImageHTML('home/event', PICTURE),
    kicker: daysLeft ? tn('home.event.limited', daysLeft) : t('home.event.rotating'),
    title: name,
    line: withCurrencyIcons(description),
    verb: t('home.event.enter'),
    open,
  };
}

/**
 * The number of finished missions decides everything: with 2 the title counts them and the card is
 * ready, so it says "Claim". With 0 it shows the general words and, having no verb, nothing at its
 * end.
 */
function missionsCard(finished: number): Card {
  return {
    kind: 'missionscard',
    colour: 'var(--calm)',
    picture: iconImageHTML('home/missions', PICTURE),
    kicker: t('home.missions.title'),
    title: finished ? tn('home.missions.toClaim', finished) : t('home.missions.tasks'),
    line: finished ? t('home.missions.ready', { n: finished }) : t('home.missions.refresh'),
    isReady: finished > 0,
    open: () => go('missions', 'daily'),
  };
}

/**
 * The verb shows only while there is nothing to collect, since a ready card replaces it.
 */
function dailyCard(isReady: boolean): Card {
  return {
    kind: 'dailycard',
    colour: 'var(--go)',
    picture: iconImageHTML('home/daily', PICTURE),
    kicker: t('home.daily.title'),
    title: t('home.daily.streak', { n: shownStreak(S, trustedTime) }),
    line: t(isReady ? 'home.daily.ready' : 'home.daily.later'),
    isReady,
    verb: t('nav.notif.view'),
    open: () => MV.progression.openDailyLogin(),
  };
}

/**
 * A share of 0 still draws an empty bar, as only undefined leaves it out; 0.456 is written as
 * 0.46. The share is not clamped here, so builders must keep it between 0 and 1.
 */
function cardHTML({ kind, colour, picture, kicker, title, line, share, isReady, verb, open }: Card): Markup {
  return html`<button type="button" class=${classes('lob-card', kind, isReady && 'ready')} style="--c:${colour}" @click=${() => open()}>
    ${picture}
    <span class="lob-card-words">
      <span class="kicker" data-fit="7">${kicker}</span><span class="title" data-fit="10">${title}</span>
      <small data-may-cut>${line}</small>
    </span>
    ${share !== undefined && html`<span class="bar thin" style="--v:${share.toFixed(2)}"><i></i></span>`}
    ${(isReady || verb) && html`<span class="lob-card-verb">${isReady ? t('home.hub.claim') : verb}</span>`}
  </button>`;
}
