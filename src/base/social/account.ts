// Becoming a trainer that others can find: the claim on a name, and on the friend code that makes it unique.
import { isRude } from '../../game/core/blocked-words';
import { funFlags } from '../../game/core/flags';
import { report } from '../../game/core/report';
import { checkTrainerName, TRAINER_MAX, type TrainerNameIssue } from '../../game/meta/collection/names';
import { codeKey } from '../../game/meta/social/friend-codes';
import { reachFrom } from '../../game/meta/social/reach';
import { type Backend, doc, type Fields, remove, serverTime } from '../backend';
import { withTimeout } from '../platform/with-timeout';
import { S, save } from '../save';
import { claimFriendCode, isGranted } from './friend-code';
import { publicProfile, readWholeProfile, writeProfile } from './own-profile';
import { announceChange, social } from './state';

type NameVerdict = { status: 'ok' | 'taken' | 'unknown' } | { status: 'invalid'; reason: TrainerNameIssue };

const LIMIT_MS = { nameStatus: 4000, friendCode: 12_000 };

/** Two claims at once would each reserve a code, and one of them for good. */
let lastClaim: Promise<unknown> = Promise.resolve();

/** Makes or renames the player's profile. Fails when the backend does. */
export function claimName(typed: string): Promise<NameVerdict> {
  const claim = lastClaim.then(async () =>
    claimFor(await social.connect(), typed.trim().slice(0, TRAINER_MAX).trim()),
  );
  lastClaim = claim.catch(() => {});
  return claim;
}

/** Whether a name could be claimed, without claiming it. */
export async function nameStatus(typed: string): Promise<NameVerdict> {
  const name = typed.trim();
  const reason = await issueOf(name);
  if (reason) return { status: 'invalid', reason };
  if (funFlags.on('friendCodes')) return { status: 'ok' };
  const isFree = social.connect().then((backend) => isNameFree(backend, name.toLowerCase()));
  return withTimeout(isFree, LIMIT_MS.nameStatus, 'nameStatus').then(
    (free) => ({ status: free ? 'ok' : 'taken' }),
    () => ({ status: 'unknown' }),
  );
}

/** For an account that got no code with its name. False when it still has none. */
export async function ensureFriendCode(): Promise<boolean> {
  const { account } = social;
  if (account && !account.tag && funFlags.on('friendCodes'))
    await withTimeout(claimName(account.name), LIMIT_MS.friendCode).catch((error) =>
      report('friendCode.claim', error),
    );
  return Boolean(social.account?.tag);
}

/** Frees a claim, unless it has gone to someone else meanwhile. */
export async function releaseClaim(
  backend: Backend,
  kind: 'username' | 'friendCode',
  id?: string | null,
): Promise<void> {
  if (id && (await backend.read(doc(kind, id)))?.uid === backend.uid) await backend.delete(doc(kind, id));
}

async function claimFor(backend: Backend, name: string): Promise<NameVerdict> {
  const old = await readWholeProfile(backend, backend.uid);
  const nameLower = name.toLowerCase();
  const isRenamed = old?.nameLower !== nameLower;
  const reason = name ? await issueOf(name) : 'short';
  // A name that later rules refuse stays with its trainer, unless it is rude.
  if (reason && (isRenamed || isRude(name))) return { status: 'invalid', reason };

  const newTag = funFlags.on('friendCodes') ? await claimFriendCode(backend, name, old?.tag) : null;
  if (isRenamed && !newTag && !(await claimUniqueName(backend, name))) return { status: 'taken' };
  const tag = newTag ?? (isRenamed ? null : (old?.tag ?? null));
  // Strangers see no digits: that there is a reach tells them that there is a code.
  const firstReach = !old?.name && funFlags.on('friendsPlay') ? 'played' : 'code';
  const reqFrom = old?.reqFrom ?? (tag ? firstReach : undefined);
  await writeProfile(backend, {
    ...publicProfile(),
    name,
    nameLower,
    tag: tag ?? remove(),
    reqFrom,
    online: true,
    lastSeen: serverTime(),
    createdAt: old?.createdAt ?? serverTime(),
  });
  if (old) await releaseOldClaims(backend, old, name, tag).catch((error) => report('profile.rename', error));

  social.account = { uid: backend.uid, name, tag, reqFrom: reachFrom(reqFrom) };
  if (S.name !== name) {
    S.name = name;
    save();
  }
  announceChange();
  return { status: 'ok' };
}

/** The server hands over a name whose holder is gone or renamed, and refuses any other. */
function claimUniqueName(backend: Backend, name: string): Promise<boolean> {
  const claim = { uid: backend.uid, name, createdAt: serverTime() };
  return isGranted(backend.set(doc('username', name.toLowerCase()), claim));
}

async function releaseOldClaims(
  backend: Backend,
  old: Fields<'user'>,
  name: string,
  tag: string | null,
): Promise<void> {
  const oldKey = codeKey(old.name ?? '', old.tag);
  if (old.nameLower !== name.toLowerCase()) await releaseClaim(backend, 'username', old.nameLower);
  if (oldKey !== codeKey(name, tag)) await releaseClaim(backend, 'friendCode', oldKey);
}

async function isNameFree(backend: Backend, nameLower: string): Promise<boolean> {
  const claim = await backend.read(doc('username', nameLower));
  if (!claim || claim.uid === backend.uid) return true;
  return (await backend.read(doc('user', claim.uid)))?.nameLower !== nameLower;
}

/** By all the words that the server knows, as soon as a slow line has brought them. */
async function issueOf(name: string): Promise<TrainerNameIssue | null> {
  await import('../../game/core/rude-words').catch((error) => report('profile.words', error));
  const check = checkTrainerName(name);
  return check.ok || !funFlags.on('socialSafety') ? null : check.reason;
}
