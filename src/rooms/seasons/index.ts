// The winter season's face: its ways in from other rooms' screens, and the clock that puts its dressing up and down.
import { mvNow } from '../../base/platform/clock';
import { askSeasonTwo } from '../../base/platform/season-two';
import { localStore } from '../../base/platform/storage';
import { visibleInterval } from '../../base/platform/visible-interval';
import { S } from '../../base/save';
import { iconImageHTML } from '../../base/ui/markup';
import { type Notice, type Room, render } from '../../base/ui/navigation';
import { onDemand } from '../../base/ui/on-demand';
import { type Offers, offer } from '../../base/ui/slots';
import { keys } from '../../game/core/keys';
import { register } from '../../game/core/registry';
import { report } from '../../game/core/report';
import { t } from '../../game/core/texts';
import { adventDay, adventOpen, giftsReady } from '../../game/meta/seasons/advent';
import { localHatForSp } from '../../game/meta/seasons/cosmetics';
import { santaIsOpen, seasonTwoDaysLeft } from '../../game/meta/seasons/season-two';
import { seasonClock } from './clock';

/**
 * Adds the module's type to the registry, so that the `register` call below is checked against it.
 */
declare module '../../game/core/registry' {
  interface Modules {
    MVSeason2UI: typeof MVSeason2UI;
  }
}

const LOOK_AGAIN_MS = 1500;

/**
 * The winter code comes through a dynamic import, so this module can offer its doors without
 * importing that code statically.
 */
const winter = onDemand('seasons', () => import('./winter'));

const MVSeason2UI = {
  openHatPicker: winter.offer((code) => code.openHatPicker),
  /** A screen that shows one certain creature gives its pedestal the hat itself. */
  pedestalHat: (_key: string, sp: string) => localHatForSp(S, mvNow(), sp),
};

export const seasonsRoom: Room = {
  notices: giftNotices,
  beforeFirstScreen: {
    'seasons.start': () => register('MVSeason2UI', MVSeason2UI),
    'seasons.santa': () => offer('santa', santaDoor),
  },
  afterFirstScreen: { 'seasons.dressing': followSeason },
};

/**
 * Gives nothing while Santa is closed. The function itself is handed to `offer`, not a finished
 * result, because the answer depends on the clock.
 */
function santaDoor(): Offers['santa'] | undefined {
  if (!santaIsOpen(mvNow())) return undefined;
  return {
    daysLeft: seasonTwoDaysLeft(seasonClock()),
    hat: iconImageHTML('season2/hats/santa', 36),
    open: winter.offer((code) => code.openSantaSheet),
  };
}

/**
 * However many gifts are ready, there is a single notice with a count of 1; three gifts show up
 * only as the `n` of 3 in its detail.
 */
function giftNotices(): Notice[] {
  const count = giftsReady(S, seasonClock());
  if (!count) return [];
  const isCalendar = adventOpen(seasonClock());
  const notice: Notice = {
    section: 'season',
    icon: 'gift',
    title: t(isCalendar ? 'season2.cal.title' : 'season2.thanks.title'),
    detail: t('season2.notice.ready', { n: count }),
    actionLabel: t('season2.thanks.open'),
    count: 1,
    open: winter.offer((code) => code.openGifts),
  };
  return [notice];
}

/** A day or the whole season may turn while the page is open. */
function followSeason(): void {
  // Undefined differs from any string, so the first look dresses the page whatever the season's
  // state.
  let shown: string | undefined;
  const look = () => {
    // The parts of the state that change the page. They are compared as text, because a freshly
    // made array never equals the last one.
    const today = askSeasonTwo('isActive') && [
      adventDay(mvNow()),
      askSeasonTwo('isLive'),
      askSeasonTwo('dressingOn'),
    ];
    if (String(today) === shown) return;
    shown = String(today);
    dressPage();
  };
  look();
  visibleInterval(look, LOOK_AGAIN_MS);
}

/**
 * Runs at each change that `followSeason` sees. The class and the stored splash value are set
 * before `render`, so screens are drawn with the new state already in place.
 */
function dressPage(): void {
  const isDressed = askSeasonTwo('dressingOn');
  const undressed = askSeasonTwo('isLive') ? 'off' : 'idle';
  document.documentElement.classList.toggle('s2-festive', isDressed);
  localStore.set(keys.s2Splash, isDressed ? 'on' : undressed);
  render();
  // Winter code is loaded only in an active season, even if the dressing is off. `moveIn` is
  // called again at every later change, such as a new day, so it has to bear being repeated.
  if (!askSeasonTwo('isActive')) return;
  winter.load().then(
    (code) => code.moveIn(),
    (error) => report('seasons.load', error),
  );
}
