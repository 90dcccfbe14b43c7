// The season pass: eighty stops on two tracks, with the bar of season XP between them.
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { type Content, html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML, screenHeader, seasonXpIconHTML } from '../../../base/ui/markup';
import { go, type Screen, type Views } from '../../../base/ui/navigation';
import { slot } from '../../../base/ui/slots';
import { fmtInt, t, tn } from '../../../game/core/texts';
import {
  openPassStops,
  PASS_TRACKS,
  passIsPreview,
  reachedStops,
  SEASON_STOPS,
} from '../../../game/meta/progression/claimable';
import { shownSeason } from '../../../game/meta/progression/pass';
import { seasonTwoDates, seasonTwoDaysLeft } from '../../../game/meta/seasons/season-two';
import { SEASON_MAX } from '../../../game/rules/economy';
import { splitDuration } from '../durations';
import { centreStop, sparklesHTML, trackHTML } from './frame';
import { leadWithHatHTML } from './lead-with-hat';
import { passStopHTML, seasonTwoDateText, trackNamesHTML } from './pass-stops';

declare module '../../../base/ui/slots' {
  interface Slots {
    /** Beside the season's XP and its countdown, on the pass and on the shop's tab for it. */
    pass: { place: 'screen' | 'shop' };
  }
}

/**
 * Stops are numbered from 1, so index 0 becomes stop 1 and the last entry equals SEASON_STOPS.
 */
const STOPS = Array.from({ length: SEASON_STOPS }, (_, index) => index + 1);

export const passScreen: Screen<Views['pass']> = {
  enter({ arg, root, lifetime }) {
    // A track in the argument limits the search for waiting stops to that track; without one, both
    // tracks are searched.
    const tracks = arg?.track ? [arg.track] : PASS_TRACKS;
    const waiting = tracks.flatMap((track) => openPassStops(S, track, mvNow()));
    // A stop named in the argument wins. Otherwise the earliest stop with something to claim does,
    // but no later than the last one reached: with 12 stops reached and 5 and 9 waiting, the view
    // opens at 5. With nothing waiting the spread adds no numbers and 12 is used. The centring
    // waits a frame because it works on the elements in root.
    lifetime.nextFrame(() => centreStop(root, arg?.stop ?? Math.min(reachedStops(S), ...waiting), lifetime));
  },

  render() {
    const isWinter = shownSeason(mvNow()) === 2;
    const name = t(isWinter ? 'season2.screen.title' : 'shop.s1.title');
    const crest = iconImageHTML(isWinter ? 'shop/pass-crest-s2' : 'shop/pass-crest', 34);
    return html`${sparklesHTML(isWinter ? 'snow' : 'gold')}
      ${screenHeader({ title: html`${crest} ${name}`, more: isWinter && html`<span class="pass-lead">${leadWithHatHTML()}</span>` })}
      <div class="fills pass-board">${trackNamesHTML()}${trackHTML('pass-track', name, STOPS.map(passStopHTML))}</div>
      <footer class="pass-foot">
        <span class="pill">${seasonXpIconHTML(22)}${t('shop.pass.xp', { xp: fmtInt(S.seasonXp), max: fmtInt(SEASON_MAX) })}</span>
        <span class="pill">${icon('timer', 18)}${countdownText(isWinter)}</span>
        <span class="pill">${icon('gift', 18)}${rewardsLeftText()}</span>
        ${slot('pass', { place: 'screen' })}
      </footer>`;
  },

  back: ({ arg }) => go(arg?.from ?? 'home'),
};

/**
 * The preview is asked about first, so that a season shown ahead of its start gives its starting
 * date and not a count of days left.
 */
function countdownText(isWinter: boolean): string {
  if (passIsPreview(mvNow())) return t('season2.screen.preview', { date: seasonTwoDateText('start') });
  if (isWinter) return tn('shop.s1.daysLeft', seasonTwoDaysLeft(mvNow()));
  // Season one has no end date of its own here: it runs until season two starts, so the difference
  // is zero or negative once that moment has come.
  const left = seasonTwoDates().start - mvNow();
  const { days, hours, minutes } = splitDuration(left);
  if (left <= 0) return t('shop.s1.ended');
  // The smaller unit changes with the distance: 1 day and 3 hours is told in days and hours, while
  // below a full day it is hours and minutes.
  return days
    ? t('shop.s1.untilS2Days', { d: days, h: hours })
    : t('shop.s1.untilS2Hours', { h: hours, m: minutes });
}

function rewardsLeftText(): Content {
  // During a preview the stored claims are left out of the count, so every reward is shown as
  // still to be had.
  const claimed = passIsPreview(mvNow()) ? 0 : S.seasonClaimed.length + S.battlePassClaimed.length;
  // Two tracks of 80 stops make 160 rewards, so 30 claims leave 130. The floor of zero keeps a
  // longer list of claims from giving a negative number.
  return tn('shop.s1.left', Math.max(0, PASS_TRACKS.length * SEASON_STOPS - claimed));
}
