// Quick chat among the people of a friendly room, and on the results of a match. Each writes only their own entry.
import { type Backend, backendIfOnline, doc, serverNow } from '../../../base/backend';
import type { Room } from '../../../base/net/room-service';
import { Lifetime } from '../../../base/platform/lifetime';
import { chatBox } from '../../../base/ui/quick-chat';
import { funFlags } from '../../../game/core/flags';
import { own } from '../../../game/core/own';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import {
  type ChatSeat,
  COOLDOWN_MS,
  freshMessages,
  type QuickChatEntry,
  roomEntries,
} from '../../../game/meta/social/quick-chat';
import { shownName } from '../../../game/meta/social/trainer';
import { type Seat, seatWrite } from '../../../game/wire/backend/seats';
import type { ArenaResultContext } from '../results/types';
import type { RematchScope } from '../types';
import { toast } from '../util';
import { social } from './hooks';

const ROOM_LINES = 2;

/** Null when it is switched off. The host has no seat. */
export function roomChat(life: Lifetime, roomId: string, seat?: Seat) {
  // Both conditions are read once, when the chat is made; a later change of the flag neither adds
  // nor removes it.
  const backend = backendIfOnline();
  if (!backend || !funFlags.on('chatEverywhere')) return null;
  const store = (entry: QuickChatEntry) =>
    backend.update(doc('room', roomId), seat ? seatWrite(seat, { Chat: entry }) : { hostChat: entry });
  const { el, hear } = conversation(life, backend, store, ROOM_LINES);
  // The caller must pass each new state of the room to follow, since nothing here watches the
  // room.
  return { el, follow: (room: Room) => hear(roomEntries(room)) };
}

/** Null unless the player is one of the match's people. */
export function resultsChat(scope: RematchScope | null): ArenaResultContext['chat'] {
  const backend = backendIfOnline();
  // A missing scope makes the includes test undefined, so it ends here as well, like a player who
  // is not a member.
  if (!backend || !scope?.members.includes(backend.uid) || !funFlags.on('chatEverywhere')) return null;
  const record = doc('matchChat', scope.key);
  // All entries are one field, so two who write at once must not undo each other.
  const store = (entry: QuickChatEntry) =>
    backend.transaction(async (step) =>
      step.merge(record, { c: { ...(await step.read(record))?.c, [backend.uid]: entry } }),
    );
  return {
    attach(dialog) {
      // Each attach has a lifetime of its own, and the End it returns stops both the watch on the
      // record and the chat box.
      const life = new Lifetime('chat.results');
      const { el, hear } = conversation(life, backend, store);
      // Built from the members and not from the entries, so an entry under some other uid is never
      // shown. Before anybody has written there are no entries, and the default stands in.
      const seatsOf = (entries: Record<string, QuickChatEntry> = {}) =>
        scope.members.map((uid) => ({ key: uid, uid, name: own(scope.names, uid), c: own(entries, uid) }));
      (dialog.querySelector('.arActions') ?? dialog).prepend(el);
      life.add(backend.watch(record, (fields) => hear(seatsOf(fields?.c))));
      return () => life.end();
    },
  };
}

function conversation(
  life: Lifetime,
  { uid }: Backend,
  store: (entry: QuickChatEntry) => Promise<void>,
  max?: number,
) {
  // One object for the whole conversation, handed to freshMessages each time. A new one per call
  // would lose what had been heard, and hear gets the full set of entries at every change.
  const seen = {};
  // Minus infinity lets the first message through, however soon it is sent.
  let sentAt = -Infinity;

  // The result tells the box whether the message was accepted, not whether it was stored: the
  // write is still under way when true is returned.
  function onSend(index: number): boolean {
    if (performance.now() - sentAt < COOLDOWN_MS) {
      toast(t('chat.quick.cooldown'));
      return false;
    }
    // Noted before the write, so a message that fails to store still costs the cooldown. The wait
    // is measured on the page's own clock, while the entry carries server time because others
    // compare it with theirs.
    sentAt = performance.now();
    store({ m: index, n: serverNow() }).catch((error) => report('chat.send', error));
    return true;
  }

  function hear(seats: readonly ChatSeat[]): void {
    const fresh = freshMessages(seen, seats, { myUid: uid, isBlocked: social.isBlocked, now: serverNow() });
    for (const { name, m } of fresh) box.add(shownName(name), m);
  }

  // Made after hear, which uses it, so hear must not run until conversation has returned. Both
  // callers keep to that: they pass it on afterwards.
  const box = chatBox(life, { onSend, max });
  return { el: box.el, hear };
}
