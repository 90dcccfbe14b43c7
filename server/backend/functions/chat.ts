// The party's chat. No message goes from player to player: each is checked here and copied into the members' inboxes.
import { holdsContactDetails } from '../../../src/game/core/contact-details';
import { chatPresets } from '../../../src/game/meta/social/chat-presets';
import type {
  CallRequests,
  ChatNotice,
  ChatSendReply,
  ChatStatus,
} from '../../../src/game/wire/backend/calls';
import type { Fields } from '../../../src/game/wire/backend/documents';
import { doc } from '../../../src/game/wire/backend/paths';
import { roomMemberUids } from '../../../src/game/wire/backend/seats';
import { LONGEST_CHAT_TEXT } from '../../../src/game/wire/backend/sizes';
import { changeAccount, hashOf, randomId } from '../accounts';
import { LONGEST_INBOX } from '../limits';
import { countUse, restsUntil } from '../quotas';
import { hasBlocked } from '../rules/rule';
import type { Reader, Step } from '../store';
import { hiddenDoc } from '../store/kinds';
import { masked, tidied } from './chat-filter';
import { asCaller, type Functions } from './context';

type Message = Fields<'chatMessage'>;
/**
 * The part of a message that hangs on what was asked; `send` adds id, sender and time. The
 * functions that make it return a bare string for a refusal instead, so `typeof` tells the two
 * apart.
 */
type Wording = Pick<Message, 'kind' | 'text' | 'presetId'>;

const YOUNGEST_TO_TYPE = 13;
const MESSAGE_ID_LENGTH = 32;

export const CHAT_FUNCTIONS: Functions<'chatSend' | 'chatStatus' | 'chatAgeSignal' | 'chatReport'> = {
  chatSend: (context, request) => asCaller(context, [], (step) => send(step, context.caller.uid, request)),

  chatStatus: ({ store, caller }) => statusOf(store.reader(), caller.uid),

  // The age itself is not kept.
  chatAgeSignal: (context, { source, lowerBound }) =>
    asCaller(context, [], async (step) => {
      // A missing bound counts as 0 and so as too young: 12 gives false, 13 gives true. With
      // 'unavailable' no bound helps.
      const mayType = source !== 'unavailable' && (lowerBound ?? 0) >= YOUNGEST_TO_TYPE;
      await changeAccount(step, context.caller.uid, { mayType });
      return statusOf(step, context.caller.uid);
    }),

  chatReport: (context, { roomId, targetUid, msgIds, category, note }) =>
    asCaller(context, [], async (step) => {
      const { uid } = context.caller;
      // Counted before anything is looked up, so a report whose ids match nothing counts as well.
      if (!(await countUse(step, uid, 'report'))) return { ok: false };
      // Looks only in the reporter's own inbox for this room, so nobody can quote a message that
      // was not delivered to them.
      const quoted = await step.find(
        { kind: 'chatMessage', within: [roomId, uid], ids: msgIds },
        msgIds.length,
      );
      // Ids of other people's messages are dropped without an error. The list may end up empty,
      // and the report is stored all the same.
      const messages = quoted.map(({ fields }) => fields).filter(({ from }) => from === targetUid);
      await step.put(doc('report', randomId()), {
        reporterUid: uid,
        targetUid,
        targetName: (await nameOf(step, targetUid)) || (messages.at(0)?.fromName ?? ''),
        reason: category,
        createdAt: step.now,
        roomId,
        note,
        messages: messages.sort((one, other) => one.at - other.at),
      });
      return { ok: true };
    }),
};

async function send(step: Step, uid: string, request: CallRequests['chatSend']): Promise<ChatSendReply> {
  const { roomId, clientMsgId } = request;
  const config = await step.read(doc('chatConfig'));
  if (config?.enabled !== true) return { ok: false, error: 'chat_off' };
  const room = await step.read(doc('room', roomId));
  const members = room ? roomMemberUids(room) : [];
  if (!members.includes(uid)) return { ok: false, error: 'not_member' };

  // The same sender and client id give the same id again, so a repeated request is recognised. The
  // uid in front keeps two senders with equal client ids apart.
  const id = hashOf(`${uid}/${clientMsgId}`).slice(0, MESSAGE_ID_LENGTH);
  const sentBefore = await step.read(doc('chatMessage', roomId, uid, id));
  // A repeat is answered from the sender's own copy, before the quota is touched or anyone gets
  // the message twice.
  if (sentBefore) return replyTo(request, sentBefore);
  // One below the limit leaves a place for the copy that the loop below adds.
  await Promise.all(members.map((member) => step.trim('chatMessage', member, LONGEST_INBOX - 1)));
  if (!(await countUse(step, uid, 'chat'))) return { ok: false, error: 'slow_down' };

  // Presets skip the checks on age and rest. Typed text is worded only once `whyNobodyTypes` has
  // given null.
  const wording =
    request.kind === 'preset'
      ? wordPreset(request.presetId, config)
      : ((await whyNobodyTypes(step, uid, members, config)) ?? wordTyped(request.text, config));
  if (typeof wording === 'string') return { ok: false, error: wording };
  // The result is ignored because the masked message still goes out. The count matters later, when
  // `restsUntil` is asked about the same 'rudeChat'.
  if (request.kind === 'text' && isMasked(request.text, wording)) await countUse(step, uid, 'rudeChat');
  const message = { id, ...wording, from: uid, fromName: await nameOf(step, uid), at: step.now };
  // The sender is a member too and gets a copy, which the repeat check above relies on. Whoever
  // has blocked the sender is passed over, and the reply does not tell.
  for (const member of members) {
    if (!(await hasBlocked(step, member, uid)))
      await step.put(doc('chatMessage', roomId, member, id), message);
  }
  return replyTo(request, message);
}

function replyTo(request: CallRequests['chatSend'], { id, text }: Message): ChatSendReply {
  const isCensored = request.kind === 'text' && isMasked(request.text, { text });
  return { ok: true, status: isCensored ? 'censored' : 'sent', msgId: id, text };
}

/**
 * Compares with the tidied text, so lost spaces are no censoring: "  hi  " stored as "hi" gives
 * false, a word turned into stars gives true.
 */
function isMasked(typed: string, { text }: Pick<Message, 'text'>): boolean {
  return tidied(typed) !== text;
}

function wordPreset(presetId: string, config: Fields<'chatConfig'>): Wording | ChatNotice {
  const preset = chatPresets.get(presetId);
  if (!preset || preset.off || config.disabledPresets?.includes(presetId)) return 'preset_unavailable';
  return { kind: 'preset', presetId, text: preset.text };
}

/**
 * Null means that typing is allowed. The sender's own grounds come before those of the others, so
 * the notice names the nearest cause.
 */
async function whyNobodyTypes(
  reader: Reader,
  uid: string,
  members: string[],
  config: Fields<'chatConfig'>,
): Promise<ChatNotice | null> {
  if (!config.freeTextEnabled) return 'unavailable';
  if (!(await mayType(reader, uid))) return 'preset_only';
  if (await restsUntil(reader, uid, 'rudeChat')) return 'restricted';
  // One member who may not type brings the whole room down to presets, since everybody would read
  // the text.
  for (const member of members) if (!(await mayType(reader, member))) return 'room_preset_only';
  return null;
}

function wordTyped(
  typed: string,
  { maxChars = LONGEST_CHAT_TEXT }: Fields<'chatConfig'>,
): Wording | ChatNotice {
  const text = tidied(typed);
  if (!text) return 'empty';
  // Spreading counts code points, so an emoji that takes two units of `length` counts once.
  // Exactly `maxChars` still passes.
  if ([...text].length > maxChars) return 'too_long';
  // Contact details are sought before masking, while every word is still there in full.
  return holdsContactDetails(text) ? 'pii' : { kind: 'text', text: masked(text) };
}

/**
 * Speaks for this user alone: `freeText` may be true while a rest or another member still makes
 * `send` refuse. Without a stored config it is false.
 */
async function statusOf(reader: Reader, uid: string): Promise<ChatStatus> {
  const config = (await reader.read(doc('chatConfig'))) ?? {};
  return {
    ok: true,
    freeText: Boolean(config.enabled && config.freeTextEnabled) && (await mayType(reader, uid)),
    maxChars: config.maxChars ?? LONGEST_CHAT_TEXT,
    disabledPresets: config.disabledPresets ?? [],
    restrictedUntil: await restsUntil(reader, uid, 'rudeChat'),
  };
}

async function mayType(reader: Reader, uid: string): Promise<boolean> {
  // A missing account, or one that never gave an age signal, counts as no.
  return (await reader.read(hiddenDoc('account', uid)))?.mayType === true;
}

async function nameOf(reader: Reader, uid: string): Promise<string> {
  return (await reader.read(doc('user', uid)))?.name ?? '';
}
