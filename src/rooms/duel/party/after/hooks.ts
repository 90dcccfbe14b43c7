// What the party adds to every online match. A friendly match needs its vote too, so this comes with online play.
import { setFields } from '../../../../game/core/records';
import { party as hooks, type PartyHooks } from '../../match/party-hooks';
import { leaveParty } from '../lobby/membership';
import { forgetOthers, isAwaitingParty, party, standingLobby } from '../state';
import { rematchControl, rematchFarewell } from './rematch';
import { returnToPartyLobby, waitsAfterMatch } from './return';

setFields(hooks, {
  waitsAfterMatch,
  returnToPartyLobby,
  leader: () => party.snapshot?.members.find(({ place }) => place === 'host'),
  rematchControl,
  rematchFarewell,
  /** A party that stands, or is about to, is kept through a round of practice. */
  forgetReturn() {
    if (standingLobby()) forgetOthers();
    else if (!isAwaitingParty()) leaveParty();
  },
  onExitMatch: () => waitsAfterMatch() && leaveParty(),
} satisfies PartyHooks);
