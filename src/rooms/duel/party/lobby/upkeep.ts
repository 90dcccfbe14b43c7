// The leader's care for the room: a mode that fits, who is not back yet, and the seats of those who have vanished.
import { backendIfOnline, serverNow } from '../../../../base/backend';
import { friendOf } from '../../../../base/social/state';
import { report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import {
  guestsOf,
  isFreeForNow,
  memberOf,
  partySize,
  seatClearWrite,
} from '../../../../game/meta/party/members';
import { modeOf, type PartyMode, USUAL_MODE } from '../../../../game/meta/party/modes';
import { offlineSweep } from '../../../../game/meta/party/persist';
import { RETURN_TTL_MS } from '../../../../game/meta/party/snapshot';
import { orFriend } from '../../../../game/meta/party/start';
import { isSameJson } from '../../../../game/wire/backend/same-json';
import { toast } from '../../util';
import { guestsLackingCap, modeName, modesFor, modeUpdateMsg, santaOnlineOpen } from '../modes';
import { forgetRematch, type Lobby, party, type RoomFollower } from '../state';
import { setPartyMode } from './deeds';
import { writeQuietly } from './membership';

const SWEEP_MS = 5000;
const PAST_THE_HOLD_MS = 50;
const RELOAD_MS = 60_000;

export function followMode(lobby: Lobby): RoomFollower {
  let told: string | null = null;
  return (room) => {
    const why = whyNot(lobby, modeOf(room));
    if (why && why !== told) {
      setPartyMode(lobby, USUAL_MODE);
      toast(why);
    }
    told = why;
  };
}

/** Those who sat there before the match are on the way back until they have connected again. */
export function followReturning(lobby: Lobby): RoomFollower {
  let returning = guestsOf(lobby.room).map(({ uid }) => uid);
  return (room) => {
    const unlinked = guestsOf(room).filter(({ slot }) => !hasLink(lobby, slot));
    returning = returning.filter((uid) => unlinked.some((guest) => guest.uid === uid));
    if (!isSameJson(returning, room.partyAway ?? []))
      writeQuietly(lobby, { partyAway: returning }, 'lobby.away');
  };
}

/** A reloaded page finds no room if the leader's is reloaded before it is back. */
export function followReloads({ room: first, reloading }: Lobby): RoomFollower {
  let seated = guestsOf(first);
  return (room) => {
    for (const guest of seated)
      if (isFreeForNow(room, guest.place))
        reloading.set(guest.uid, { guest, until: serverNow() + RELOAD_MS });
    seated = guestsOf(room);
    for (const { uid } of seated) reloading.delete(uid);
  };
}

/** A voter who has not come by then is waited for no longer. */
export function endArrivalOnTime(lobby: Lobby, refresh: () => void): void {
  const { rematch } = party;
  if (!rematch) return;
  lobby.life.after(rematch.until - serverNow() + PAST_THE_HOLD_MS, () => {
    for (const uid of rematch.voters) if (!memberOf(lobby.room, uid)) party.snapshot?.dropped.add(uid);
    forgetRematch();
    refresh();
  });
}

export function sweepOfflineSeats(lobby: Lobby): void {
  let since = new Map<string, number>();
  // Who is online may still be playing, but not for ever.
  const waitsUntil = serverNow() + RETURN_TTL_MS;
  const isReturning = (uid: string) =>
    serverNow() < waitsUntil && lobby.room.partyAway?.includes(uid) === true;
  lobby.life.every(SWEEP_MS, () => {
    // Who has lost the backend sees nobody's heartbeat, and must not sweep them all out as it comes back.
    const guests = backendIfOnline() ? guestsOf(lobby.room) : [];
    const offline = guests
      .filter(
        ({ uid, slot }) => friendOf(uid)?.online === false || !(isReturning(uid) || hasLink(lobby, slot)),
      )
      .map(({ uid }) => uid);
    const { state, clear } = offlineSweep(since, offline, serverNow());
    since = state;
    for (const { place, name } of guests.filter(({ uid }) => clear.includes(uid))) {
      lobby.write(seatClearWrite(place)).then(
        () => toast(t('party.lstart.left', { name: orFriend(name) })),
        (error) => report('lobby.seatClear', error),
      );
    }
  });
}

/** A page that came back from a crash is online, and has forgotten its seat. */
function hasLink({ net }: Lobby, slot: number): boolean {
  return net?.guestHasPick(slot) === true;
}

function whyNot(lobby: Lobby, mode: PartyMode): string | null {
  if (mode === 'santa' && !santaOnlineOpen()) return t('party.mode.santaended');
  if (!modesFor(lobby).includes(mode))
    return t('party.mode.fallback', { n: partySize(lobby.room), mode: modeName(USUAL_MODE) });
  return guestsLackingCap(lobby, mode) > 0 ? t('party.mode.capfallback', { msg: modeUpdateMsg(mode) }) : null;
}
