// From the own party into another's. The seat there is taken in the same step that gives up the place here: so two who go
// to each other at once meet, and nobody sits down in a party that has just ended.
import { type Backend, connectBackend, doc, errorCodeOf, type Transaction } from '../../../../base/backend';
import { creatureSummary } from '../../../../base/save/duel-roster';
import { ask, Z } from '../../../../base/ui/overlays';
import { t } from '../../../../game/core/texts';
import {
  guestsOf,
  type Member,
  membersOf,
  type PartyRoom,
  type PartySeat,
  seatClearWrite,
} from '../../../../game/meta/party/members';
import { orFriend } from '../../../../game/meta/party/start';
import { shownName } from '../../../../game/meta/social/trainer';
import { seatedAt, seatWrite } from '../../../../game/wire/backend/seats';
import { PARTY_SEATS } from '../../../../game/wire/backend/sizes';
import { isFreeToCome } from '../free';
import { leaderStartOn, party, returningMembers } from '../state';
import { ownTitleId } from './membership';

export interface Seated {
  backend: Backend;
  room: PartyRoom;
  seat: PartySeat;
}

/**
 * `comers` would be left behind, and were not there yet when the player agreed to leave. Null when the other party's
 * leader has come here instead.
 */
type Outcome = Seated | { why: string } | { comers: readonly Member[] } | null;

const CONNECT_LIMIT_MS = 15_000;
/** The answer got lost, and then the seat is found to be taken; or too many others wrote to the room at once. */
const WORTH_ANOTHER_TRY = ['unavailable', 'aborted'];

/** Everybody else in the party, also who is still on the way back to it. */
export function company(): Member[] {
  const { lobby } = party;
  const seated = lobby ? membersOf(lobby.room).filter(({ uid }) => uid !== lobby.uid) : [];
  return [...seated, ...returningMembers()];
}

export async function agreesToLeave(others: readonly Member[]): Promise<boolean> {
  if (others.length === 0) return true;
  const names = others
    .map(({ name }) => orFriend(name && shownName(name)))
    .reduce((a, b) => t('friends.banner.two', { a, b }));
  return ask({
    title: t('party.leave.ask'),
    text: party.lobby?.place === 'host' && t('party.leave.ends', { names }),
    confirm: t('party.bar.leave'),
    cancel: t('account.warn.cancel'),
    isDangerous: true,
    level: Z.sheet,
  });
}

/** `left` are those whom the player has agreed to leave behind. */
export async function takeSeat(roomId: string, name: string, left: readonly Member[]): Promise<Outcome> {
  const backend = await connectBackend(CONNECT_LIMIT_MS).catch(() => null);
  if (!backend) return { why: t('party.net.connectfailed') };
  const move = () => backend.transaction((step) => moveIn(step, backend, { roomId, name, left }));
  try {
    return await move().catch((error) => {
      if (WORTH_ANOTHER_TRY.includes(errorCodeOf(error) ?? '')) return move();
      throw error;
    });
  } catch (error) {
    const code = errorCodeOf(error);
    return { why: code ? t('party.join.failedcode', { code }) : t('party.join.failed') };
  }
}

async function moveIn(
  step: Transaction,
  backend: Backend,
  { roomId, name, left }: { roomId: string; name: string; left: readonly Member[] },
): Promise<Outcome> {
  const { uid } = backend;
  const { lobby } = party;
  const room = await step.read(doc('room', roomId));
  const own = lobby && (await step.read(doc('room', lobby.roomId)));
  const isLed = own?.hostUid === uid;
  // Who leads a party of its own by now has left its seat here, as after a crash.
  const known = [room?.hostUid, ...left.map((member) => member.uid)];
  const comers = isLed ? guestsOf(own).filter((guest) => !known.includes(guest.uid)) : [];
  if (!room?.private || room.hostUid === uid)
    return comers.length > 0 ? null : { why: t('party.join.closed') };
  if (room.kickUid === uid) return { why: t('party.removed') };
  if (comers.length > 0) return { comers };
  const seat = [uid, ''].flatMap((holder) => PARTY_SEATS.filter((at) => seatedAt(room, at) === holder))[0];
  if (!seat) return { why: t('party.join.full') };

  const place = own && PARTY_SEATS.find((at) => seatedAt(own, at) === uid);
  if (lobby && isLed) step.delete(doc('room', lobby.roomId));
  else if (lobby && place) step.update(doc('room', lobby.roomId), seatClearWrite(place));
  const fields = seatWrite(seat, {
    Uid: uid,
    Name: name,
    Creature: creatureSummary(),
    TitleId: ownTitleId(),
    Ready: leaderStartOn(),
    Away: !isFreeToCome(),
  });
  step.update(doc('room', roomId), fields);
  return { backend, room: { ...room, ...fields }, seat };
}
