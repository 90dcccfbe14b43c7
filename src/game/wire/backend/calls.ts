// The functions that run on the server: what each is sent and what it answers.
import * as v from 'valibot';
import { catalogueId, id, listOf, text } from './documents/field-types';
import { PROVIDERS } from './providers';

/**
 * The literal tuple (`as const`) lets `v.picklist` infer the exact words, so `category` in a
 * `chatReport` request is typed as one of these ten and any other string is refused.
 */
const REPORT_CATEGORIES = [
  'bullying',
  'harassment',
  'threat',
  'grooming',
  'unsafe_meeting',
  'personal_info',
  'hate',
  'sexual',
  'spam',
  'other',
] as const;

/**
 * Accepts any object and drops whatever fields it has, but still needs an object: null or
 * undefined does not pass.
 */
const nothing = v.object({});
const provider = v.picklist(PROVIDERS);
/**
 * Spread into both forms of `chatSend`, so a preset and a typed text carry the same two required
 * ids.
 */
const message = { roomId: id, clientMsgId: id };

/**
 * Left without a type annotation so that each schema keeps its exact type, from which
 * `CallRequests` is inferred. The lengths are outer bounds: a text of 600 characters passes
 * `chatSend`, although `maxChars` in `chatConfig` can be 500 at most.
 */
const TABLE = {
  chatSend: v.variant('kind', [
    v.object({ ...message, kind: v.literal('preset'), presetId: catalogueId }),
    v.object({ ...message, kind: v.literal('text'), text: text(4000) }),
  ]),
  chatStatus: nothing,
  /** `lowerBound` is the least age that the device vouches for. Other fields are dropped unread. */
  chatAgeSignal: v.object({ source: text(64), lowerBound: v.nullish(v.number()) }),
  chatReport: v.object({
    roomId: id,
    targetUid: id,
    msgIds: listOf(id, 10),
    category: v.picklist(REPORT_CATEGORIES),
    note: v.optional(text(200)),
  }),
  accountDelete: v.object({ appleCode: v.optional(text(2000)) }),
  profileAdopt: v.object({ profileIdToken: text(200) }),
  signInStart: v.object({ provider }),
  signInFinish: v.object({ provider, idToken: text(16_000) }),
  signOut: nothing,
};

export type CallName = keyof typeof TABLE;
export type CallRequests = { [Name in CallName]: v.InferOutput<(typeof TABLE)[Name]> };

/**
 * Typed by name, so that parsing with `CALL_REQUESTS[name]` yields the request of that very call.
 * The input is `unknown`, because nothing about it is known before it is parsed.
 */
export const CALL_REQUESTS: { [Name in CallName]: v.GenericSchema<unknown, CallRequests[Name]> } = TABLE;

export type ChatNotice =
  | 'chat_off'
  | 'not_member'
  | 'slow_down'
  | 'preset_unavailable'
  | 'unavailable'
  | 'preset_only'
  | 'room_preset_only'
  | 'empty'
  | 'too_long'
  | 'pii'
  | 'restricted';

/**
 * Check `ok` before reading the rest: `msgId` and `text` exist only on success, `error` only on
 * refusal. A censored message still counts as success.
 */
export type ChatSendReply =
  { ok: true; status: 'sent' | 'censored'; msgId: string; text: string } | { ok: false; error: ChatNotice };

export interface ChatStatus {
  ok: true;
  freeText: boolean;
  maxChars: number;
  disabledPresets: string[];
  /** While the player may not type, for rude words. */
  restrictedUntil?: number;
}

/**
 * The keys repeat those of `TABLE` by hand, so a call added there needs its reply added here as
 * well. `chatAgeSignal` answers with a whole `ChatStatus`, the same shape as `chatStatus`.
 */
export interface CallReplies {
  chatSend: ChatSendReply;
  chatStatus: ChatStatus;
  chatAgeSignal: ChatStatus;
  chatReport: { ok: boolean };
  accountDelete: { ok: true };
  profileAdopt: { ok: true } | { ok: false; error: 'unknown-token' | 'no-profile' };
  signInStart: { nonce: string; authorizationAddress: string };
  signInFinish: { uid: string; linkedExisting: boolean };
  signOut: { ok: true };
}
