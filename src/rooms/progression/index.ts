// The face of progression: its screens, what other rooms may call, and what it settles at every start and on every new day.
import { trustedTime } from '../../base/platform/clock';
import { askSeasonTwo } from '../../base/platform/season-two';
import { onAway } from '../../base/platform/visibility';
import { visibleInterval } from '../../base/platform/visible-interval';
import { CLOUD_ASKS_WITHIN_MS, S } from '../../base/save';
import { go, menusAreShown, onNavigate, type PlainView, type Room, render } from '../../base/ui/navigation';
import { toast } from '../../base/ui/overlays';
import { fillSlot, offered } from '../../base/ui/slots';
import { register } from '../../game/core/registry';
import { t } from '../../game/core/texts';
import { dayAt } from '../../game/meta/day-index';
import { canClaimDaily, canClaimDailyChest, type PassTrack } from '../../game/meta/progression/claimable';
import { settleDailyChest } from '../../game/meta/progression/daily-gift';
import { MISSION_KINDS, type MissionKind } from '../../game/meta/progression/missions';
import { pendingTierRise } from '../../game/meta/progression/tier-rise';
import { CURRENCIES, type Currency } from '../../game/meta/save-record';
import { claim } from './claiming';
import { progressionNotices } from './notices';
import { shows } from './on-demand';
import type { ShopTab } from './shop/tabs';
import { isPastFirstSteps, keepUp } from './upkeep';
import { queueGift, queueShow } from './when-free';

declare module '../../base/ui/navigation/types' {
  interface Views {
    missions: MissionKind | undefined;
    /** A currency leads to the trade. */
    shop: { tab?: ShopTab; currency?: Currency } | undefined;
    /** `stop` is the key of the stop to centre; `from` is where Back leads, home unless given. */
    road: { stop?: string; from?: PlainView } | undefined;
    pass: { track?: PassTrack; stop?: number; from?: PlainView } | undefined;
  }
}

declare module '../../game/core/registry' {
  interface RoomFaces {
    progression: typeof progression;
  }
}

const GIFT_TOAST_DELAY_MS = 1200;
const UPKEEP_EVERY_MS = 60_000;
const DAILY_LOGIN_PRIORITY = 3;
const TIER_RISE = { priority: 1, delayMs: 700 };

/** Each is described where it is written. Those that show a reward pay nothing: commit it first. */
const progression = {
  openDailyLogin: shows.offer((code) => code.openDailyLogin),
  openDailyGift: shows.offer((code) => code.openDailyGift),
  claimRoadStop: shows.offer((code) => code.claimRoadStop),
  confirmUnlock: shows.offer((code) => code.confirmUnlock),
  showShortfall: shows.offer((code) => code.showShortfall),
  showDailySummary: shows.offer((code) => code.showDailySummary),
  showPayouts: shows.offer((code) => code.showPayouts),
  askForNests: shows.offer((code) => code.askForNests),
  showGain: shows.offer((code) => code.showGain),
  playClaim: shows.offer((code) => code.playClaim),
  reveal: shows.offer((code) => code.reveal),
  showPresentUnwraps: shows.offer((code) => code.showPresentUnwraps),
  showPumpkinSmash: shows.offer((code) => code.showPumpkinSmash),
  queueGift,
};

export const progressionRoom: Room = {
  screens: {
    missions: {
      load: () => import('./missions/screen').then(({ missionsScreen }) => missionsScreen),
      backdrop: 'assets/ui/missions-landscape-bg.webp',
      fromLink: (text) => ({ arg: MISSION_KINDS.find((kind) => kind === text) }),
    },
    shop: {
      load: () => import('./shop/screen').then(({ shopScreen }) => shopScreen),
      tab: 'shop',
      get backdrop() {
        return `assets/${askSeasonTwo('xmasUiOn') ? 'backgrounds/shop-christmas.webp' : 'ui/shop-landscape-bg.jpg'}`;
      },
      fromLink: (text) => ({ arg: { currency: CURRENCIES.find((currency) => currency === text) } }),
    },
    road: {
      load: () => import('./tracks/road').then(({ roadScreen }) => roadScreen),
      backdrop: 'assets/ui/road-landscape-bg.webp',
    },
    pass: {
      load: () => import('./tracks/pass').then(({ passScreen }) => passScreen),
      get backdrop() {
        return `assets/ui/${askSeasonTwo('isActive') ? 'pass-winter-bg' : 'pass-landscape-bg'}.webp`;
      },
    },
  },
  tabs: [
    {
      view: 'shop',
      position: 5,
      label: () => t('nav.tab.shop'),
      badge: () => Number(canClaimDailyChest(S, trustedTime)),
    },
  ],
  notices: progressionNotices,
  onWalletTap: (currency) => go('shop', { currency }),
  beforeFirstScreen: {
    'progression.start': () => register('progression', progression),
    'boot.dailyChest': payInterruptedGift,
    'progression.upkeep': keepUpFromNowOn,
    'progression.tiers': watchForTierRises,
  },
  afterFirstScreen: { 'boot.dailyLogin': offerDailyLogins },
  inBackground: { 'progression.warm': shows.load },
};

function payInterruptedGift(): void {
  if (!S.dailyChest?.pending || !claim(settleDailyChest)) return;
  setTimeout(() => toast(t('boot.daily.collected')), GIFT_TOAST_DELAY_MS);
}

function keepUpFromNowOn(): void {
  keepUp();
  onNavigate(keepUp);
  onAway((away) => away || keepUp());
  visibleInterval(() => {
    if (!menusAreShown()) return;
    keepUp();
    // Much that is showing changes by the clock alone.
    render();
  }, UPKEEP_EVERY_MS);
}

/** Once a day, also on a page that stays open for weeks. The interval runs at every return, too. */
function offerDailyLogins(): void {
  let offeredOn: number | undefined;
  const offerToday = (delayMs: number) => {
    const today = dayAt(trustedTime.now());
    const isDue = canClaimDaily(S, trustedTime) || S.daily.pendingChoice;
    if (offeredOn === today || !isDue || !isPastFirstSteps() || isInParty()) return;
    offeredOn = today;
    queueShow('dailyLogin', { priority: DAILY_LOGIN_PRIORITY, delayMs }, (code) => {
      if (isInParty()) offeredOn = undefined;
      else code.openDueDailyLogin();
    });
  };
  offerToday(0);
  visibleInterval(() => offerToday(CLOUD_ASKS_WITHIN_MS), UPKEEP_EVERY_MS);
}

/** Friends who wait in the lobby are not kept waiting. */
function isInParty(): boolean {
  return offered('play') !== undefined;
}

/** Puts nothing into the lobby: being asked says that the lobby is showing. */
function watchForTierRises(): void {
  // Once a visit: a rise that storage refuses to record must not be tried again at every drawing.
  const offered = new Set<string>();
  onNavigate(() => offered.clear());
  fillSlot('lobby', () => {
    const rise = pendingTierRise(S);
    const name = rise && `tier ${rise.creature.uid} ${rise.milestone}`;
    if (!name || offered.has(name)) return null;
    offered.add(name);
    queueShow(name, TIER_RISE, (code) => code.celebrateTierRise());
    return null;
  });
}
