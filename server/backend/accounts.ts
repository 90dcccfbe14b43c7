// Accounts and their tokens. Of a token only the hash is stored, so the database alone lets nobody in.
import { createHash, randomBytes, randomFillSync } from 'node:crypto';
import { DAY_MS } from '../../src/game/core/time-units';
import { blankBoardEntry, DELETED_NAME } from '../../src/game/wire/backend/deleted-trainer';
import { newId } from '../../src/game/wire/backend/ids';
import { doc } from '../../src/game/wire/backend/paths';
import { BackendError, type Provider } from '../../src/game/wire/backend/protocol';
import { networkOf } from './addresses';
import { CAPS, USUAL_PLAYERS_PER_ADDRESS } from './limits';
import { demandSteadyUse } from './quotas';
import type { Reader, Step, Store } from './store';
import { LABELS } from './store/filing';
import { type Account, hiddenDoc, type StoredRef } from './store/kinds';

export interface Caller {
  uid: string;
  token: StoredRef<'token'>;
  /** The hash of the address that it came from, or of its whole IPv6 network. Null for this machine. */
  line: string | null;
}

export interface Admission {
  caller: Caller;
  linked: Provider[];
  /** When it is not the first of those that were shown. */
  tokenToUse?: string;
}

const TOKEN_BYTES = 32;
const NOTE_VISIT_EVERY_MS = DAY_MS;
const BOARD_KINDS = ['leaderboardEntry', 'hauntedSpeed'] as const;
/** Two do, unless somebody goes on naming an account that is no more. */
const MOST_ERASURES = 5;

export const randomId = (): string => newId(randomFillSync);
export const hashOf = (secret: string): string => createHash('sha256').update(secret).digest('hex');
export const tokenRef = (token: string) => hiddenDoc('token', hashOf(token));

/** Where no token is known, a new account begins. `address` is null for this machine, which has no limit. */
export async function admit(
  store: Store,
  tokens: readonly string[],
  address: string | null,
  playersPerAddress = USUAL_PLAYERS_PER_ADDRESS,
): Promise<Admission> {
  const household = address && hashOf(address);
  const line = address && hashOf(networkOf(address));
  for (const token of tokens) {
    const known = await admitKnown(store, tokenRef(token), line);
    if (known) return token === tokens[0] ? known : { ...known, tokenToUse: token };
  }
  const newToken = randomBytes(TOKEN_BYTES).toString('base64url');
  const caller = { uid: randomId(), token: tokenRef(newToken), line };
  const mostTimes = playersPerAddress / USUAL_PLAYERS_PER_ADDRESS;
  await store.step(null, household ? [hiddenDoc('pace', household, 'newAccount')] : [], async (step) => {
    if (household) await demandSteadyUse(step, household, 'newAccount', mostTimes);
    await step.put(hiddenDoc('account', caller.uid), { seenAt: step.now, linked: [] });
    await step.put(caller.token, { uid: caller.uid });
  });
  return { caller, linked: [], tokenToUse: newToken };
}

async function admitKnown(
  store: Store,
  token: StoredRef<'token'>,
  line: string | null,
): Promise<Admission | null> {
  const reader = store.reader();
  const uid = (await reader.read(token))?.uid;
  const account = uid && (await reader.read(hiddenDoc('account', uid)));
  if (!uid || !account) return null;
  if (reader.now - account.seenAt > NOTE_VISIT_EVERY_MS) {
    await store.step(uid, [], (step) => changeAccount(step, uid, { seenAt: step.now, isSpared: undefined }));
  }
  return { caller: { uid, token, line }, linked: account.linked };
}

export async function isSignedIn(reader: Reader, { uid, token }: Caller): Promise<boolean> {
  return (await reader.read(token))?.uid === uid;
}

export async function demandSignedIn(reader: Reader, caller: Caller): Promise<void> {
  if (!(await isSignedIn(reader, caller))) throw new BackendError('unauthenticated');
}

export async function changeAccount(step: Step, uid: string, change: Partial<Account>): Promise<void> {
  const account = await step.read(hiddenDoc('account', uid));
  if (account) await step.put(hiddenDoc('account', uid), { ...account, ...change });
}

/**
 * Whoever began to write before the account was gone may name it afterwards. So it is erased again once they have ended,
 * until nothing of it is found.
 */
export async function deleteAccount(store: Store, uid: string): Promise<void> {
  for (let times = 0; times < MOST_ERASURES; times++) {
    if (!(await store.step(uid, [], (step) => eraseAccount(step, uid)))) return;
    await store.driver.untilOthersEnd();
  }
}

/**
 * Its places on the boards stay, blank. Its sockets close when they hear that their tokens are gone. Tells how many
 * documents it found besides.
 */
async function eraseAccount(step: Step, uid: string): Promise<number> {
  const entries = await step.find({ kind: 'leaderboardEntry', owner: uid }, CAPS.leaderboardEntry?.most ?? 0);
  const run = await step.read(doc('hauntedSpeed', uid));
  const found = await step.deleteAllOf(uid, BOARD_KINDS);
  for (const { collection } of entries) {
    const season = collection.split('/')[1];
    await step.put(doc('leaderboardEntry', season, uid), blankBoardEntry(uid));
  }
  if (run) await step.put(doc('hauntedSpeed', uid), { ...run, ...DELETED_NAME, ms: 0 });
  return found;
}

/** Removes accounts that have neither a profile nor a link and were not seen for long. Tells how many it looked at. */
export async function sweepUnusedAccounts(store: Store, limit: number): Promise<number> {
  const index = { column: 'a', label: LABELS.unlinked, order: 'ASC', below: store.now() } as const;
  const unused = await store.reader().rows({ kind: 'account', index }, limit);
  for (const { id: uid, version } of unused) {
    await store.step(uid, [], async (step) => {
      const cameBack = (await step.row(hiddenDoc('account', uid)))?.version !== version;
      if (cameBack) return;
      if (await step.has(doc('user', uid))) await changeAccount(step, uid, { isSpared: true });
      else await eraseAccount(step, uid);
    });
  }
  return unused.length;
}
