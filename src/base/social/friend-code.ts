// The claim on a friend code: a name and four digits, which nobody else has together.
import { codeKey, randomTag, validTag } from '../../game/meta/social/friend-codes';
import { type Backend, doc, errorCodeOf, serverTime } from '../backend';

const TAG_CANDIDATES = 8;

/** The tag in hand is tried first, so that a renamed trainer keeps their digits. */
export async function claimFriendCode(
  backend: Backend,
  name: string,
  heldTag?: string,
): Promise<string | null> {
  for (let attempt = 0; attempt < TAG_CANDIDATES; attempt++) {
    const isHeld = attempt === 0 && validTag(heldTag);
    const tag = isHeld ? heldTag : randomTag(Math.random);
    const key = codeKey(name, tag);
    if (!key) return null;
    if (isHeld && (await backend.read(doc('friendCode', key)))?.uid === backend.uid) return tag;
    const claim = { uid: backend.uid, name, tag, createdAt: serverTime() };
    if (await isGranted(backend.set(doc('friendCode', key), claim))) return tag;
  }
  return null;
}

export async function isGranted(claim: Promise<void>): Promise<boolean> {
  try {
    await claim;
    return true;
  } catch (error) {
    if (errorCodeOf(error) === 'permission-denied') return false;
    throw error;
  }
}
