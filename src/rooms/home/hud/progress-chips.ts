// Two small chips of the top bar: the login streak over the day's missions, and the season pass.

import { mvNow, trustedTime } from '../../../base/platform/clock';
import { askSeasonTwo } from '../../../base/platform/season-two';
import { S } from '../../../base/save';
import { isLocked } from '../../../base/ui/frame/locks';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML } from '../../../base/ui/markup';
import { go, hasView } from '../../../base/ui/navigation';
import { classes } from '../../../base/ui/page';
import { commaList } from '../../../game/core/lists';
import { fmtInt, t, tn } from '../../../game/core/texts';
import { openPassStops, PASS_TRACKS, type PassTrack } from '../../../game/meta/progression/claimable';
import { shownStreak } from '../../../game/meta/progression/login-streak';
import { MISSIONS_TOTAL } from '../../../game/meta/progression/missions';
import { giftsReady } from '../../../game/meta/seasons/advent';
import { SEASON_MAX } from '../../../game/rules/economy';
import type { HomeCounts } from '../rail/counts';

/**
 * Builds the buttons for the streak with its missions and for the season pass, the latter either
 * as one chip or as a row for each track. The exported builders of buttons return null while their
 * view does not exist or is locked, so callers can place the result without checking. Streak and
 * season XP are read from the save on each call, while the number of missions comes from the
 * caller. Both forms of the pass rely on hasRewards to decide whether a track is marked, and their
 * taps pass a track on to the pass view.
 */
export function streakHTML({ missions }: HomeCounts): Content {
  if (!hasView('missions') || isLocked('missions')) return null;
  const streak = shownStreak(S, trustedTime);
  // Serves as both the spoken name and the tooltip, since the chip itself shows just a number and
  // unlabelled dots.
  const label = `${tn('nav.header.streak', streak)}, ${missions}/${MISSIONS_TOTAL} ${t('nav.header.missions')}`;
  // One dot for each mission of the day, filled from the left: with missions at 2, indexes 0 and 1
  // are "ready" and the rest "open".
  const dots = Array.from(
    { length: MISSIONS_TOTAL },
    (_, index) => html`<i class=${index < missions ? 'ready' : 'open'}></i>`,
  );
  return html`<button type="button" id="lobHdrCenter" class="lob-chip" aria-label=${label} title=${label}
      @click=${() => go('missions')}>
    <span class="lob-streak">${icon('fire', 16)}${streak}</span><span class="lob-dots">${dots}</span>
  </button>`;
}

/** Opens the track on which a reward waits. */
export function passCardHTML(): Content {
  if (!hasView('pass') || isLocked('pass')) return null;
  // Capped, so the bar's share never passes 1 and the words never show more XP than the season's
  // maximum.
  const xp = Math.min(SEASON_MAX, S.seasonXp);
  // The first track in the order of PASS_TRACKS wins when several have rewards. With none, track
  // is undefined, which also leaves out the "claim" class, the badge and the extra words in the
  // label.
  const track = PASS_TRACKS.find(hasRewards);
  const words = [t('home.pass.season'), t('home.pass.xp', { n: fmtInt(xp), max: fmtInt(SEASON_MAX) })];
  const label = commaList(track ? [...words, t('home.pass.rewardPill')] : words);
  return html`<button type="button" class=${classes('passcard lob-chip', track && 'claim')} aria-label=${label}
      title=${label} @click=${() => go('pass', { track })}>
    ${iconImageHTML(passCrest(), 34)}<span class="lob-pass-title" data-fit="7">${t('home.pass.season')}</span>
    <span class="bar thin" style="--v:${xp / SEASON_MAX}"><i></i></span>
    ${track && html`<span class="badge">!</span>`}
  </button>`;
}

/** On a screen held upright, in place of the chip: a row for each track, which opens it. */
export function passRowsHTML(): Content {
  if (!hasView('pass') || isLocked('pass')) return null;
  return html`<div id="lobPass">${PASS_TRACKS.map(passRowHTML)}</div>`;
}

/**
 * Both tracks share the same season XP, so their bars are equally full; what differs is the name,
 * the pill and the track that a tap opens.
 */
function passRowHTML(track: PassTrack): Markup {
  const isPremium = track === 'premium';
  const xp = Math.min(SEASON_MAX, S.seasonXp);
  const amounts = { n: fmtInt(xp), max: fmtInt(SEASON_MAX) };
  const waits = hasRewards(track);
  // A waiting reward takes the place of the premium track's "active" pill. A free track with
  // nothing waiting gives false, and no pill is drawn.
  const pill = waits ? t('home.pass.rewardPill') : isPremium && t('home.pass.activePill');
  return html`<button type="button" class=${classes('lob-chip lob-pass-row', isPremium && 'is-premium', waits && 'claim')}
      title=${isPremium ? t('text.caption', { name: t('home.pass.battleTitle'), words: t('home.pass.premiumXp', amounts) }) : t('home.pass.season')} @click=${() => go('pass', { track })}>
    <span class="lob-pass-line"><span class="lob-pass-name" data-fit="7">${t(isPremium ? 'home.pass.premiumTrack' : 'home.pass.season')}</span>
      ${pill && html`<span class="lob-pass-pill" data-fit="7">${pill}</span>`}</span>
    <span class="lob-pass-line"><span class="bar thin" style="--v:${xp / SEASON_MAX}"><i></i></span>
      <small data-fit="9">${t('home.pass.xp', amounts)}</small></span>
  </button>`;
}

/** The winter's calendar hangs on the free track. */
function hasRewards(track: PassTrack): boolean {
  // Read once, so that the pass stops and the calendar's gifts are judged at the same instant.
  const now = mvNow();
  // A gift alone is enough to mark the free track, even when no stop of the pass can be opened.
  // The premium track ignores gifts.
  return openPassStops(S, track, now).length > 0 || (track === 'free' && giftsReady(S, now) > 0);
}

/**
 * Asked on each call and not kept, so the crest changes with the first render after season two
 * goes live.
 */
export function passCrest(): string {
  return askSeasonTwo('isLive') ? 'shop/pass-crest-s2' : 'shop/pass-crest';
}
