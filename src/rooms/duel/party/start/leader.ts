// The leader's say over the countdown: writing it, and calling it off when the party has changed meanwhile.
import { serverNow } from '../../../../base/backend';
import { render } from '../../../../base/ui/navigation';
import { ask } from '../../../../base/ui/overlays';
import { t } from '../../../../game/core/texts';
import { guestsOf, memberOf, membersOf, type RoomWrite } from '../../../../game/meta/party/members';
import { modeOf } from '../../../../game/meta/party/modes';
import { arrivalHold } from '../../../../game/meta/party/rematch';
import {
  cancelToast,
  hostStartState,
  mayCountDown,
  OLD_COUNTDOWN_MS,
  type PartyStartInput,
  pressStart,
} from '../../../../game/meta/party/start';
import { toast } from '../../util';
import { writeQuietly } from '../lobby/membership';
import { guestsLackingCap } from '../modes';
import { type Lobby, leaderStartOn, openInvites, party, type RoomFollower, returningMembers } from '../state';

/**
 * Gathers what decides whether the party may start, and from it governs the leader's countdown. A
 * press goes through pressPartyStart to writeStart, while superviseCountdown judges every version
 * of the room and calls off a start that no longer holds. Both share isStartSent, which marks a
 * countdown as written before the room shows it.
 */
export function partyStartInputs(lobby: Lobby): PartyStartInput {
  const { room, net } = lobby;
  const guests = guestsOf(room);
  return {
    guests,
    pendingNames: [...openInvites(), ...returningMembers()].map(({ name }) => name),
    blockedCount: guestsLackingCap(lobby, modeOf(room)),
    awayNames: guests.filter(({ away }) => away).map(({ name }) => name),
    connectedSlots: guests.filter(({ slot }) => net?.guestHasPick(slot)).length,
    rmHold: arrivalHold(party.rematch, room, serverNow()),
  };
}

export async function pressPartyStart(lobby: Lobby, isConfirmed = false): Promise<void> {
  if (lobby.life.ended || lobby.isStartSent) return;
  // Judged on the inputs of this moment. After the prompt the method calls itself, so a party that
  // changed while the question stood open is judged afresh.
  const press = pressStart(hostStartState(partyStartInputs(lobby)), isConfirmed, serverNow());
  if (press.action === 'blocked') toast(press.toast);
  else if (press.action === 'go') await writeStart(lobby, press.write);
  else if (await ask({ title: press.prompt, confirm: t('party.start.go'), cancel: t('party.start.wait') }))
    await pressPartyStart(lobby, true);
}

export function superviseCountdown(lobby: Lobby): RoomFollower {
  // The guests of the previous version, kept so that a toast can name the one who left.
  let guestsBefore = guestsOf(lobby.room);
  return (room) => {
    const leaver = guestsBefore.find(({ uid }) => !memberOf(room, uid));
    // With the leader's start, the press is the agreement; in the older style all members must be
    // ready.
    const isAgreed = leaderStartOn() || membersOf(room).every(({ ready }) => ready);
    const mayRun = isAgreed && mayCountDown(partyStartInputs(lobby));
    guestsBefore = guestsOf(room);
    if (lobby.isStartSent && !mayRun) {
      callOffStart(lobby);
      if (leaderStartOn()) toast(cancelToast(leaver?.name));
    } else if (!lobby.isStartSent && mayRun && !leaderStartOn()) {
      void writeStart(lobby, { countdownAt: serverNow() + OLD_COUNTDOWN_MS });
    }
  };
}

/** `fields` go into the same write. */
export function callOffStart(lobby: Lobby, fields: RoomWrite = {}): void {
  // Cleared first, so that followCountdown ignores the old time the room may still show on the
  // leader's side.
  lobby.isStartSent = false;
  lobby.countdown?.life.end();
  writeQuietly(lobby, { ...fields, countdownAt: null }, 'lobby.countdown');
  render();
}

async function writeStart(lobby: Lobby, fields: RoomWrite): Promise<void> {
  // Set before the write, which stops a second press and lets the countdown begin as soon as the
  // room shows it.
  lobby.isStartSent = true;
  try {
    await lobby.write(fields);
  } catch {
    lobby.isStartSent = false;
    if (!lobby.life.ended) toast(t('party.start.failed'));
  }
}
