// Keeps one conversation running for the party that the player sits in.
import { type Backend, doc, type Fields } from '../../../base/backend';
import type { ChattingParty, PartyChat } from '../../../base/social/party';
import { social } from '../../../base/social/state';
import type { Layer } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { report } from '../../../game/core/report';
import { MINUTE_MS } from '../../../game/core/time-units';
import { Conversation, isWelcome } from './conversation';
import { openChatPanel } from './panel';

const CONFIG_KEPT_MS = 5 * MINUTE_MS;

/**
 * The last config read, kept across rooms. A null in fields means that it was read and there was
 * none, which is different from not having read it.
 */
let config: { fields: Fields<'chatConfig'> | null; at: number } | undefined;
/**
 * Kept apart from the conversation, because a start takes time and has to see which room is
 * current when it is done.
 */
let followed: ChattingParty | null = null;
let conversation: Conversation | undefined;
let panel: Layer | undefined;

export const partyChat: PartyChat = {
  follow(party) {
    const isSameRoom = party?.roomId === followed?.roomId;
    followed = party;
    // Ending the old conversation clears the player's typing mark and closes an open panel before
    // another room begins.
    if (!isSameRoom) {
      conversation?.life.end();
      conversation = undefined;
    }
    // While a start is still waiting there is no conversation to update, but followed is already
    // the newer state, and start() uses that one.
    if (party && isSameRoom) conversation?.follow(party);
    else if (party && funFlags.on('safeChat'))
      start(party.roomId).catch((error) => report('chat.start', error));
  },

  isOn: () => conversation !== undefined,

  toggle() {
    // The panel can also be closed from within, and the variable then still holds the old layer,
    // so its lifetime decides.
    if (panel && !panel.lifetime.ended) panel.close();
    else if (conversation) panel = openChatPanel(conversation);
  },

  hearQuickLine({ uid, name, text, isCopy }) {
    // Without a conversation each line is answered with true. With one, copies and lines from
    // blocked or muted players give false and are not added.
    if (!conversation) return true;
    if (isCopy || !isWelcome(uid)) return false;
    conversation.addQuickLine(uid, name, text);
    return true;
  },
};

async function start(roomId: string): Promise<void> {
  const backend = await social.connect();
  const fields = await currentConfig(backend);
  // The player may have changed rooms during the waits, so the room is compared again. Going from
  // room A to B and back can leave two starts for A, and ??= lets the second keep the conversation
  // of the first.
  if (fields?.enabled === true && followed?.roomId === roomId)
    conversation ??= new Conversation(backend, fields, followed);
}

async function currentConfig(backend: Backend): Promise<Fields<'chatConfig'> | null> {
  const now = backend.serverNow();
  // A read that fails throws before config is replaced, so the next start tries again. A missing
  // config is kept for the five minutes too.
  if (!config || now - config.at >= CONFIG_KEPT_MS)
    config = { fields: await backend.read(doc('chatConfig')), at: now };
  return config.fields;
}
