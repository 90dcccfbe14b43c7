// Finding a trainer by uid, friend code or name. All of these fail when the backend cannot be reached.
import { MINUTE_MS } from '../../game/core/time-units';
import { parseCode, validTag } from '../../game/meta/social/friend-codes';
import { type Trainer, trainerFrom } from '../../game/meta/social/trainer';
import { ID_FORM } from '../../game/wire/backend/paths';
import { doc, errorCodeOf } from '../backend';
import { social } from './state';

/** "wait": the player has asked for too many codes that nobody has. */
export type Lookup = { profile: Trainer } | { error: 'format' | 'notfound' | 'self' | 'wait' };

const KEPT_FOR_MS = 5 * MINUTE_MS;
const TAG_LENGTH = 4;

const kept = new Map<string, { profile: Trainer | null; at: number }>();

/** Null for a trainer who is not there. Unless `fresh`, the answer may be five minutes old. */
export async function profileOf(uid: string, fresh = false): Promise<Trainer | null> {
  if (!ID_FORM.test(uid)) return null;
  const backend = await social.connect();
  const known = kept.get(uid);
  if (known && !fresh && backend.serverNow() - known.at < KEPT_FOR_MS) return known.profile;
  const fields = await backend.read(doc('user', uid));
  const profile = fields && trainerFrom(uid, fields, backend.serverNow());
  kept.set(uid, { profile, at: backend.serverNow() });
  return profile;
}

export function forgetProfiles(): void {
  kept.clear();
}

/** Takes a code or a link. */
export async function lookUpCode(text: string): Promise<Lookup> {
  const code = parseCode(text);
  if (!code || !ID_FORM.test(code)) return { error: 'format' };
  const found = await holderOf('friendCode', code);
  if ('error' in found) return found;
  const { tag } = found.profile;
  return { profile: { ...found.profile, code, tag: validTag(tag) ? tag : code.slice(-TAG_LENGTH) } };
}

/** Finds only trainers who have no friend code: their names are unique. */
export async function lookUpName(text: string): Promise<Lookup> {
  const nameLower = text.trim().toLowerCase();
  return ID_FORM.test(nameLower) ? holderOf('username', nameLower) : { error: 'notfound' };
}

async function holderOf(kind: 'friendCode' | 'username', id: string): Promise<Lookup> {
  const backend = await social.connect();
  try {
    const claim = await backend.read(doc(kind, id));
    if (claim?.uid === backend.uid) return { error: 'self' };
    const profile = claim && (await profileOf(claim.uid, true));
    return profile ? { profile } : { error: 'notfound' };
  } catch (error) {
    if (errorCodeOf(error) === 'too-many') return { error: 'wait' };
    throw error;
  }
}
