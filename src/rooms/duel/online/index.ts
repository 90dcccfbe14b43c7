// What other rooms may do with online play, once `MV.online.load()` has brought it.
import { ritualCardHit } from '../intro/card';
import { exitMatch } from '../match/exit';
import { createReadyPanel } from '../ready';
import { showMatchScreen } from '../screens';
import { admitLatecomers } from './admission';
import { joinByCode, openRoomBrowser } from './friendly/browser';
import { hostFriendlyRoom } from './friendly/host';
import { quickMatch } from './quick';
import { attachView, runNetLoop } from './run';
import { connectGuest, hostBasics } from './seating';
import { watchMatch } from './watch/connect';

/**
 * Plain references, nothing is wrapped. The last four (`exitMatch`, `createReadyPanel`,
 * `showMatchScreen`, `ritualCardHit`) live outside this folder and are passed on, so that a caller
 * who has loaded online play reaches them through the same object.
 */
export const onlineCode = {
  quickMatch,
  openRoomBrowser,
  hostFriendlyRoom,
  joinByCode,
  watchMatch,
  hostBasics,
  connectGuest,
  attachView,
  runNetLoop,
  admitLatecomers,
  exitMatch,
  createReadyPanel,
  showMatchScreen,
  ritualCardHit,
};
