// Talk in the lobby. What a member says stands as a bubble over its creature.
import { serverNow } from '../../../../base/backend';
import type { End } from '../../../../base/platform/lifetime';
import type { PartyChat } from '../../../../base/social/party';
import { isBlocked } from '../../../../base/social/state';
import { type Content, html, keyed } from '../../../../base/ui/html';
import { render } from '../../../../base/ui/navigation';
import { openChatPanel } from '../../../../base/ui/quick-chat';
import { MV } from '../../../../game/core/registry';
import { report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import { guestsOf, placeWrite } from '../../../../game/meta/party/members';
import {
  BUBBLE_MS,
  COOLDOWN_MS,
  freshMessages,
  msgAt,
  roomEntries,
} from '../../../../game/meta/social/quick-chat';
import { shownName } from '../../../../game/meta/social/trainer';
import { PARTY_SEATS } from '../../../../game/wire/backend/sizes';
import { toast } from '../../util';
import { writeQuietly } from '../lobby/membership';
import { formedLobby, type Lobby, leaderStartOn, type RoomFollower } from '../state';

/**
 * Carries quick messages between the room's seats and the bubbles over the creatures. A follower
 * made for each lobby picks the fresh lines out of every room version and offers them to the
 * fuller chat, if loaded, which may keep them from becoming bubbles. The player's own line goes
 * the other way: bubble first, then a write to their seat. Bubbles are shared by the whole module,
 * one for each uid, and whoever adds or times one out must also draw the menus again.
 */
const bubbles = new Map<string, { text: string; end: End }>();
/** The friends' fuller chat, once it has loaded. Without it, and where it is off, there are quick messages. */
let safeChat: PartyChat | undefined;
/**
 * Minus infinity lets the first message through whatever the cooldown is. It belongs to the
 * module, so changing lobbies does not reset the wait.
 */
let sentAt = -Infinity;

export function followChat(lobby: Lobby): RoomFollower {
  // Kept for as long as this follower, so that a line already handled is not shown again with the
  // next room version.
  const seen = {};
  function tellSafeChat(): void {
    const { room, roomId, life } = lobby;
    const showBubble = (uid: string, text: string) => showQuickChatBubble(lobby, uid, text);
    const isFormed = !life.ended && guestsOf(room).length > 0;
    // Null tells the fuller chat to follow no room: the lobby has ended or no guest is left.
    safeChat?.follow(isFormed ? { roomId, room, leaderStarts: leaderStartOn(), showBubble } : null);
  }
  MV.social.partyChat().then(
    (loaded) => {
      // Kept even when this lobby ended during loading, because later lobbies use the same one.
      safeChat = loaded;
      if (!lobby.life.ended) tellSafeChat();
    },
    (error) => report('lobby.chat', error),
  );
  lobby.life.add(tellSafeChat);
  return (room) => {
    const seats = roomEntries(room, PARTY_SEATS.length);
    tellSafeChat();
    for (const { key, uid, name, text } of freshMessages(seen, seats, {
      myUid: lobby.uid,
      isBlocked,
      now: serverNow(),
    })) {
      const isCopy = seats.some((seat) => seat.key === key && seat.c?.s === 1);
      // Without the fuller chat the answer is `true`, and the bubble is shown.
      if (safeChat?.hearQuickLine({ uid, name: shownName(name), text, isCopy }) ?? true)
        showQuickChatBubble(lobby, uid, text);
    }
  };
}

export function openPartyChat(lobby: Lobby): void {
  if (safeChat?.isOn()) safeChat.toggle();
  else lobby.life.add(openChatPanel((index) => formedLobby() && sendRoomQuickChat(lobby, index)).close);
}

export function showQuickChatBubble({ life }: Lobby, uid: string, text: string): void {
  // The old bubble must end before the new one is stored. Its end deletes the entry for this uid,
  // and would otherwise take the new bubble with it.
  bubbles.get(uid)?.end();
  const shown = life.child();
  bubbles.set(uid, { text, end: () => shown.end() });
  shown.add(() => bubbles.delete(uid));
  shown.after(BUBBLE_MS, () => {
    shown.end();
    render();
  });
  render();
}

export function bubbleHTML(uid: string): Content {
  const bubble = bubbles.get(uid);
  // Keyed by the bubble object, not its text, so saying the same thing twice makes a new element.
  return bubble && keyed(bubble, html`<span class="party-bubble paper" role="status">${bubble.text}</span>`);
}

function sendRoomQuickChat(lobby: Lobby, index: number): void {
  if (performance.now() - sentAt < COOLDOWN_MS) {
    toast(t('chat.quick.cooldown'));
    return;
  }
  // Set only for a message that goes out, so pressing during the cooldown does not lengthen it.
  sentAt = performance.now();
  showQuickChatBubble(lobby, lobby.uid, msgAt(index) ?? '');
  writeQuietly(lobby, placeWrite(lobby.place, { Chat: { m: index, n: serverNow() } }), 'lobby.chat');
}
