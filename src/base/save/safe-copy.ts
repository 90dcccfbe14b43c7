// Browsers bring localStorage to the disk up to a minute late, and a phone that dies takes that minute with it. So the
// latest save is also kept in an object database, which is there at once, and comes back from it at the next start. It also
// tells of a full disk, on which localStorage takes everything and keeps nothing.
import { keys } from '../../game/core/keys';
import { isRecord } from '../../game/core/records';
import { attempt, report } from '../../game/core/report';
import { hashText } from '../../game/core/rng';
import { parseRecord } from '../../game/meta/restore';
import { idbStore } from '../platform/packs/pack-store';
import { localStore } from '../platform/storage';
import { withTimeout } from '../platform/with-timeout';
import { keepCopy } from './kept-copies';

/** `turn` counts the saves. */
interface SafeCopy {
  turn: number;
  texts: Record<string, string | null>;
}

/** Without what the cloud was last known to hold, a save that came back would seem to disagree with it. */
const KEPT = [keys.save, keys.cloudMeta];
const LATEST = 'latest';
/** Some browsers never answer, and the player waits for the game: once, and from then on hardly. */
const LONGEST_WAIT_MS = { usual: 3000, whereItNeverAnswers: 300 };

/** Where storage is blocked, even asking for it can fail. */
const database = attempt('save.safeCopy', () => globalThis.indexedDB && idbStore(keys.idb.save, 'strict'));
let isCopying = false;
/** Something was saved while the copy before was still being written. */
let isBehind = false;
let isMissing = false;

/** To be called whenever a save has been stored. */
export function noteSaved(text: string, onFullDisk: () => void): void {
  countTurn(text);
  keepSafeCopy(onFullDisk);
}

/** To be called when only the note of what the cloud holds has changed. */
export function noteSynced(): void {
  countTurn(localStore.get(keys.save) ?? '');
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
  if (!database || isCopying) return;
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
        if (isBehind) keepSafeCopy(onFullDisk);
      });
  });
}

/** To be called before the save is opened. Never fails. */
export async function bringBackSave(): Promise<void> {
  if (!database) return;
  const isSlow = localStore.get(keys.saveCopySlow) !== null;
  const limitMs = isSlow ? LONGEST_WAIT_MS.whereItNeverAnswers : LONGEST_WAIT_MS.usual;
  const reading = database.get(LATEST);
  try {
    const copy = await withTimeout(reading, limitMs, 'safeCopy');
    if (isSlow) localStore.remove(keys.saveCopySlow);
    if (isSafeCopy(copy) && isLostOrBehind(copy)) takeBack(copy);
  } catch (error) {
    report('save.bringBack', error);
    localStore.set(keys.saveCopySlow, '1');
    const hadNoSave = !localStore.get(keys.save);
    // Too late to play on with it, but not to keep it from being replaced for good.
    if (hadNoSave) reading.then(keepLateCopy).catch((late) => report('save.bringBack', late));
  }
}

function keepLateCopy(copy: unknown): void {
  if (isSafeCopy(copy)) keepCopy(copy.texts[keys.save] ?? '');
}

function takeBack({ turn, texts }: SafeCopy): void {
  for (const [key, text] of Object.entries(texts)) {
    if (text) localStore.area().setItem(key, text);
    else localStore.remove(key);
  }
  localStore.set(keys.saveTurn, `${turn} ${hashText(texts[keys.save] ?? '')}`);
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
