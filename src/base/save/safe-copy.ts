// Browsers bring localStorage to the disk up to a minute late, and a phone that dies takes that minute with it. So the
// latest save is also kept in an object database, which is there at once, and comes back from it at the next start. It also
// tells of a full disk, on which localStorage takes everything and keeps nothing.
//
// The sign-in goes along: a player who has linked no account has no other way back to name, friends and rank.
import { keys } from '../../game/core/keys';
import { isRecord } from '../../game/core/records';
import { attempt, report } from '../../game/core/report';
import { hashText } from '../../game/core/rng';
import { parseRecord } from '../../game/meta/restore';
import { idbStore } from '../platform/packs/pack-store';
import { localStore } from '../platform/storage';
import { sleep, withTimeout } from '../platform/with-timeout';
import { keepCopy } from './kept-copies';

/** `turn` counts the saves. */
interface SafeCopy {
  turn: number;
  texts: Record<string, string | null>;
}

const SIGN_IN: readonly string[] = [keys.authToken, keys.formerAuthTokens];
/** Without what the cloud was last known to hold, a save that came back would seem to disagree with it. */
const KEPT = [keys.save, keys.cloudMeta, keys.cloudDevice, keys.signingOut, ...SIGN_IN];
const LATEST = 'latest';
/** Over a reload, a slow copy is still to be read. */
const UNREAD = 'unread';
/** Some browsers never answer, and the player waits for the game: once, and from then on hardly. */
const LONGEST_WAIT_MS = { usual: 3000, whereItNeverAnswers: 300, forSignIn: 10_000 };

/** Where storage is blocked, even asking for it can fail. */
const database = attempt('save.safeCopy', () => globalThis.indexedDB && idbStore(keys.idb.save, 'strict'));
let isCopying = false;
/** Something was saved while the copy before was still being written. */
let isBehind = false;
let isMissing = false;
/** The copy may be all that is left of the player's save, and is not replaced before it was read. */
let isUnread = false;
/** Settles once the database has answered a start that could not wait for it. */
let lateCopy: Promise<void> | undefined;

/** To be called whenever a save has been stored. */
export function noteSaved(text: string, onFullDisk: () => void): void {
  countTurn(text);
  keepSafeCopy(onFullDisk);
}

/** To be called when what goes along with the save has changed without it. */
export function copyAgain(): void {
  const text = localStore.get(keys.save);
  // Without a save, the copy may hold the only one.
  if (!text) return;
  countTurn(text);
  keepSafeCopy();
}

/** For when there may be room again. */
export function keepMissingCopy(onFullDisk: () => void): void {
  if (isMissing) keepSafeCopy(onFullDisk);
}

/** A time is never used twice, also when a copy of an earlier one has been taken back. A clock may be set back. */
function countTurn(text: string): void {
  localStore.set(keys.saveTurn, `${Math.max(lastTurn().turn + 1, Date.now())} ${hashText(text)}`);
}

/** What is stored by the end of the present task goes along. */
function keepSafeCopy(onFullDisk = () => {}): void {
  isBehind = isCopying;
  if (!database || isCopying || isUnread) return;
  isCopying = true;
  queueMicrotask(() => {
    const texts = Object.fromEntries(KEPT.map((key) => [key, localStore.get(key)]));
    const copy: SafeCopy = { turn: lastTurn().turn, texts };
    database
      .put(LATEST, copy)
      .then(
        () => {
          isMissing = false;
        },
        (error) => {
          isMissing = true;
          report('save.safeCopy', error);
          if (isRecord(error) && error.name === 'QuotaExceededError') onFullDisk();
        },
      )
      .then(() => {
        isCopying = false;
        // Another tab's copy may have come first, and be newer than this one.
        if (isBehind || lastTurn().turn !== copy.turn) keepSafeCopy(onFullDisk);
      });
  });
}

/** To be called before the save is opened. Never fails. */
export async function bringBackSave(): Promise<void> {
  if (!database) return;
  const slowness = localStore.get(keys.saveCopySlow);
  isUnread = slowness === UNREAD || !localStore.get(keys.save);
  const reading = database.get(LATEST);
  try {
    const limitMs = slowness ? LONGEST_WAIT_MS.whereItNeverAnswers : LONGEST_WAIT_MS.usual;
    weigh(await withTimeout(reading, limitMs, 'safeCopy'));
    if (slowness) localStore.remove(keys.saveCopySlow);
  } catch (error) {
    report('save.bringBack', error);
    localStore.set(keys.saveCopySlow, isUnread ? UNREAD : '1');
    if (isUnread) lateCopy = reading.then(takeLateCopy, giveUpCopy);
  }
}

/** Whoever asks the backend without a sign-in is given a new account, and the old one is then out of reach for good. */
export async function untilSignInIsBack(): Promise<void> {
  if (localStore.get(keys.authToken)) return;
  await Promise.race([lateCopy, sleep(LONGEST_WAIT_MS.forSignIn)]);
}

function takeLateCopy(copy: unknown): void {
  const isTaken = attempt('save.bringBack', () => weigh(copy));
  localStore.remove(keys.saveCopySlow);
  if (isTaken) location.reload();
}

function giveUpCopy(error: unknown): void {
  isUnread = false;
  localStore.remove(keys.saveCopySlow);
  report('save.bringBack', error);
}

/** True when the copy has taken the place of what was in storage. */
function weigh(copy: unknown): boolean {
  const isNewGame = isUnread && Boolean(localStore.get(keys.save));
  isUnread = false;
  const isTaken = isSafeCopy(copy) && (isNewGame ? replaceNewGame(copy) : replaceLostOrBehind(copy));
  // The page before may have ended between erasing something here and there.
  if (!isSafeCopy(copy) || KEPT.some((key) => copy.texts[key] !== localStore.get(key))) copyAgain();
  return isTaken;
}

/** A new game was begun because the copy did not come in time. It gives way before anything has come of it. */
function replaceNewGame(copy: SafeCopy): boolean {
  const { texts } = copy;
  const matchesIn = (text: string | null) => Number(text && parseRecord(text).matchesPlayed) || 0;
  const isWanted = matchesIn(texts[keys.save]) > 0 && matchesIn(localStore.get(keys.save)) === 0;
  if (isWanted) putBack(copy, KEPT);
  else {
    keepCopy(texts[keys.save] ?? '');
    if (!localStore.get(keys.authToken)) putBack(copy, SIGN_IN);
  }
  return isWanted;
}

function replaceLostOrBehind(copy: SafeCopy): boolean {
  if (!isLostOrBehind(copy)) return false;
  // Whoever has signed in or out since stays so.
  const isLatest = copy.turn > lastTurn().turn;
  putBack(copy, isLatest ? KEPT : KEPT.filter((key) => !SIGN_IN.includes(key)));
  return true;
}

/** A copy of an earlier version says nothing of some. */
function putBack({ turn, texts }: SafeCopy, kept: readonly string[]): void {
  for (const key of kept) {
    const text = texts[key];
    if (text) localStore.area().setItem(key, text);
    else if (text === null) localStore.remove(key);
  }
  if (kept.includes(keys.save)) localStore.set(keys.saveTurn, `${turn} ${hashText(texts[keys.save] ?? '')}`);
}

/** A text that isn't the one of its turn was stored by a version that counts none, and is later than any copy. */
function isLostOrBehind(copy: SafeCopy): boolean {
  const text = localStore.area().getItem(keys.save);
  if (!text) return true;
  const { turn, hash } = lastTurn();
  if (hash === hashText(text)) return copy.turn > turn;
  try {
    parseRecord(text);
    return false;
  } catch {
    keepCopy(text);
    return true;
  }
}

function lastTurn(): { turn: number; hash: number } {
  const [turn = 0, hash = 0] = (localStore.get(keys.saveTurn) ?? '').split(' ').map(Number);
  return { turn: turn || 0, hash };
}

function isSafeCopy(value: unknown): value is SafeCopy {
  return (
    isRecord(value) &&
    Number.isFinite(value.turn) &&
    isRecord(value.texts) &&
    typeof value.texts[keys.save] === 'string'
  );
}
