// Everything of this room that opens over another room's screen.
export { playClaim, showGain } from './claims/moment';
export { askForNests } from './claims/nests';
export { showPayouts } from './claims/payouts';
export { reveal } from './claims/reveal';
export { openDailyLogin, openDueDailyLogin } from './daily/calendar';
export { showDailySummary } from './daily/summary';
export { openDailyGift } from './gift';
export { showPresentUnwraps } from './gift/presents';
export { showPumpkinSmash } from './gift/pumpkin';
export { confirmUnlock, showShortfall } from './shop/dialogs';
export { celebrateTierRise } from './tiers/celebration';
export { claimRoadStop } from './tracks/road-claims';
export { showSeasonWrapUp } from './tracks/wrap-up';
