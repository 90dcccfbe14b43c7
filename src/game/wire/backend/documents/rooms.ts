// A room and all that hangs on its id: seats, signals, rejoins, spectators, the rematch vote and chat.
import * as v from 'valibot';
import { entriesOf } from '../../../core/records';
import { SEATS, type Seat, seatField } from '../seats';
import {
  catalogueId,
  connectionText,
  expireAt,
  id,
  idOrNobody,
  listOf,
  name,
  quickChat,
  SEAT,
  shownText,
  someOf,
  species,
  text,
  time,
  whole,
} from './field-types';

type SeatEntries = { [Field in keyof typeof SEAT as `guest${Seat}${Field}`]: (typeof SEAT)[Field] };

const seatEntries = Object.fromEntries(
  SEATS.flatMap((seat) => entriesOf(SEAT).map(([field, type]) => [seatField(seat, field), type])),
) as SeatEntries;

const room = v.object({
  name: shownText(64),
  code: v.pipe(shownText(6), v.regex(/^[A-Z0-9]{4,6}$/)),
  sp: species,
  em: shownText(32),
  status: v.picklist(['open', 'party', 'match']),
  createdAt: time,
  hostUid: id,
  expireAt,
  ...someOf({
    seenAt: time,
    /** The server's own, like `expireAt`: the same for all open rooms from one address. */
    addressId: id,
    /** How far behind the list puts it. Nothing where others know its host. */
    setBackMs: whole(),
    quickMatch: v.boolean(),
    grp: v.literal(1),
    private: v.boolean(),
    mode: v.picklist(['trio', 'duos', 'versus', 'heist', 'santa']),
    hostName: name,
    hostCreature: SEAT.Creature,
    hostReady: SEAT.Ready,
    hostTitleId: SEAT.TitleId,
    hostChat: SEAT.Chat,
    hostSug: SEAT.Sug,
    hostTyp: SEAT.Typ,
    countdownAt: v.nullable(time),
    kickUid: idOrNobody,
    /**
     * Guests who are not back yet from the party's last match. If it names the leader, its page has ended, and may only be
     * reloading.
     */
    partyAway: listOf(id, 10),
    matchStartedAt: v.nullable(time),
    matchRoomId: id,
    partyGen: whole(),
    qmFollow: v.object({ roomId: id, n: time }),
    quickMatchTrigger: v.boolean(),
    /** In a party, `Away` says of a taken seat that its guest is in a match of its own, and of a free one that it may be back. */
    ...seatEntries,
  }).entries,
});

const signal = v.object({
  kind: v.picklist(['join', 'offer', 'answer', 'ice', 'deny']),
  ts: time,
  from: id,
  serverTs: time,
  ...someOf({
    to: id,
    sdp: connectionText(16_000),
    candidate: someOf({
      candidate: connectionText(1000),
      sdpMid: v.nullable(connectionText(64)),
      sdpMLineIndex: v.nullable(whole()),
      usernameFragment: v.nullable(connectionText(256)),
    }),
    r: v.picklist(['full', 'private']),
    n: whole(),
  }).entries,
});

export const chatMessage = v.object({
  id,
  kind: v.picklist(['preset', 'text', 'system']),
  from: id,
  fromName: name,
  text: text(1000),
  presetId: v.optional(catalogueId),
  aboutUid: v.optional(id),
  at: time,
});

const deed = whole(0, 99);
const knockouts = { kills: deed };

/** How a match ended for one seat, by its kind: all that its pay depends on beside the player's own save. */
const matchEnd = v.variant('kind', [
  v.object({ kind: v.literal('showdown'), ...knockouts, damageDealt: whole() }),
  v.object({
    kind: v.literal('heist'),
    ...knockouts,
    won: v.boolean(),
    draw: v.boolean(),
    score: v.object({ mine: deed, theirs: deed }),
    deeds: v.object({ caps: deed, returns: deed, carrierKOs: deed }),
  }),
  v.object({
    kind: v.literal('santa'),
    ...knockouts,
    outcome: v.picklist(['santa', 'elves', 'draw']),
    iAmSanta: v.boolean(),
    santaIdx: whole(0, 100),
  }),
]);

export const ROOM_DOCUMENTS = {
  room,
  dropResult: v.object({
    uid: id,
    place: whole(1, 100),
    total: whole(1, 100),
    placeTotal: whole(1, 100),
    won: v.boolean(),
    draw: v.boolean(),
    t: time,
    /** The match that it is of, by the name that all its devices know. Earlier versions wrote neither. */
    match: v.optional(id),
    end: v.optional(matchEnd),
  }),
  rejoin: v.object({ uid: id, slot: whole(0, 100), sigId: id, joinedAt: time }),
  spectator: v.object({ uid: id, hostUid: id, name, joinedAt: time }),
  hostSignal: signal,
  guestSignal: signal,
  rematch: v.object({
    hostUid: id,
    kind: v.picklist(['friendly', 'party']),
    until: time,
    votes: v.record(id, time),
    go: v.optional(v.object({ at: time, roomId: v.optional(id) })),
    expireAt,
  }),
  /** When each of a match's people went home; 0 for who is back. Apart from the vote, which the first voter begins. */
  matchLeavers: v.object({ left: v.record(id, time), expireAt }),
  matchChat: v.object({ c: v.record(id, quickChat), expireAt }),
  chatMessage,
};
