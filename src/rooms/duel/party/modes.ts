// The party's modes as this page offers and shows them.
import { mvNow } from '../../../base/platform/clock';
import { iconImageHTML } from '../../../base/ui/markup';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import { type Guest, guestsOf, partySize } from '../../../game/meta/party/members';
import { PARTY_MODES, type PartyMode, partyModesForSize, USUAL_MODE } from '../../../game/meta/party/modes';
import { santaIsOpen } from '../../../game/meta/seasons/season-two';
import { hasCap } from '../../../game/wire/peer/capabilities';
import type { Lobby } from './state';

/** What the next invite opens. */
export const nextParty: { mode: PartyMode } = { mode: USUAL_MODE };

/**
 * Both the flag and the season must be open. The leader's upkeep asks this again with each change
 * of the room, so a running party loses the mode when either closes.
 */
export function santaOnlineOpen(): boolean {
  return funFlags.on('santaOnline') && santaIsOpen(mvNow());
}

/**
 * Without a lobby the player counts as a party of one.
 */
export function modesFor(lobby: Lobby | null): PartyMode[] {
  return partyModesForSize(lobby ? partySize(lobby.room) : 1, { santa: santaOnlineOpen() });
}

/** Only the leader knows, and only of those who have connected. */
export function guestsLackingCap({ net, room }: Lobby, mode: PartyMode): number {
  const { needs } = PARTY_MODES[mode];
  // Zero also stands for "cannot tell": a guest's page has no net, and a guest who has not
  // connected yet is left out of the count below.
  if (!net || !needs) return 0;
  const lacksIt = ({ slot }: Guest) => net.guestHasPick(slot) && !hasCap(net.guestCaps(slot), needs);
  return guestsOf(room).filter(lacksIt).length;
}

/**
 * Any mode but santa gets the heist sentence, so a further mode with needs would want a text of
 * its own here.
 */
export function modeUpdateMsg(mode: PartyMode): string {
  return t(mode === 'santa' ? 'party.update.santa' : 'party.update.heist');
}

export function modeName(mode: PartyMode): string {
  return t(`party.modeinfo.${mode}.name`);
}

export function modePictureHTML(mode: PartyMode, size: number) {
  return iconImageHTML(`mode/${mode}`, size);
}
