// The rooms that this page holds. A room that is not listed here does not exist for the player.
import type { Room } from '../../base/ui/navigation';
import { collectionRoom } from '../../rooms/collection';
import { duelRoom } from '../../rooms/duel';
import { onlineRoom } from '../../rooms/duel/online/face';
import { partyRoom } from '../../rooms/duel/party/face';
import { hauntedRoom } from '../../rooms/haunted';
import { homeRoom } from '../../rooms/home';
import { onboardingRoom } from '../../rooms/onboarding';
import { progressionRoom } from '../../rooms/progression';
import { rankedRoom } from '../../rooms/ranked';
import { sanctuaryRoom } from '../../rooms/sanctuary';
import { seasonsRoom } from '../../rooms/seasons';
import { socialRoom } from '../../rooms/social';
import { worldRoom } from '../../rooms/world';

/** Their start-up steps run in this order. */
export const ROOMS: readonly Room[] = [
  homeRoom,
  duelRoom,
  onlineRoom,
  partyRoom,
  collectionRoom,
  progressionRoom,
  seasonsRoom,
  rankedRoom,
  socialRoom,
  worldRoom,
  sanctuaryRoom,
  hauntedRoom,
  onboardingRoom,
];
