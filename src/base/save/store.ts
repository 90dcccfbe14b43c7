// The save `S` and the only ways it is read and written. What always holds: a stored text is replaced only
// after it has been read, and a text that could not be used as it stood only after a copy of it is kept.
import { keys } from '../../game/core/keys';
import { Listeners } from '../../game/core/listeners';
import { isRecord } from '../../game/core/records';
import { attempt, report } from '../../game/core/report';
import { joinSaves } from '../../game/meta/join-saves';
import { migrateSave, SAVE_SCHEMA, type StoredRecord, schemaOf } from '../../game/meta/migrations';
import { newCreature, newSaveRecord, nextUid, trainerNameFrom } from '../../game/meta/new-save';
import { beginGuidance } from '../../game/meta/onboarding/record';
import { giveOwnIds, parseRecord, type Restored, restoreSave } from '../../game/meta/restore';
import { salvageRecord } from '../../game/meta/salvage';
import { type CreatureRecord, CURRENCIES, type SaveRecord } from '../../game/meta/save-record';
import type { SpeciesId } from '../../game/rules/creatures';
import { skipsOnboarding } from '../platform/address';
import { autoDetectDevice } from '../platform/device';
import { Lifetime } from '../platform/lifetime';
import { localStore } from '../platform/storage';
import { holdTabLock } from '../platform/tab-locks';
import { onAway } from '../platform/visibility';
import { checkpoint, overwriteInPlace } from './in-place';
import { keepCopy, keptCopies } from './kept-copies';
import { acceptRescue, noteOrigin, type SaveOrigin } from './origin';
import { keepMissingCopy, noteSaved } from './safe-copy';

/**
 * "replaced": another tab or the cloud changed `S`. "writeFailed": progress is not reaching storage.
 * "outdated": a later version of the game has saved, so this page writes no more and should be reloaded.
 */
type SaveEvent = 'replaced' | 'writeFailed' | 'outdated';

export const SAVE_KEY = keys.save;

/** Until start-up has opened the save, this is a stand-in that is never written. */
export let S: SaveRecord = newSaveRecord('', 'phone');

const listeners = new Listeners<[SaveEvent]>('save.listener');
let opened = false;
let storageIsUnread = false;
/** A stored text that must be copied before it may be replaced. */
let textToKeep: string | undefined;
/** The stored text as this page last read or wrote it. Any other is the work of another tab. */
let knownText: string | undefined;
/** What `S` was then, as text. */
let knownRecord = '{}';
let outdated = false;
/** Storage holds another save than `S`, which must not be written over it. */
let awaitsLoad = false;
/** Storage was full. The player has been asked to make room. */
let lastWriteFailed = false;
let unsavedBookings: Lifetime | undefined;

/** Start-up's way in. Makes a new game only when there really is no save, or nothing in it can be used. */
export function openSave(): SaveOrigin {
  outdated = false;
  awaitsLoad = false;
  const text = readText();
  storageIsUnread = text === undefined;
  const origin = text === undefined ? 'unreadable' : takeText(text);
  noteOrigin(origin);
  if (origin === 'unreadable') take(migrateSave(freshRecord()));
  else if (origin === 'repaired') save();
  else if (origin !== 'loaded') newGame();
  return origin;
}

/** Replaces `S` by the stored record, brought up to date. False when there is none or it is unreadable. */
export function load(): boolean {
  const text = readText();
  const stored = text ? parseOrKeep(text) : null;
  const restored = text && stored && restoreOrKeep(stored, text);
  if (!restored) return false;
  storageIsUnread = false;
  awaitsLoad = false;
  takeRestored(restored, text);
  return true;
}

export function newGame(): void {
  // What other tabs have saved is replaced as well.
  catchUpWithOtherTabs();
  const chosenName = takePendingName();
  take(newSaveRecord(chosenName || randomTrainerName(), autoDetectDevice()));
  if (chosenName) S.nameWasChosen = true;
  if (!skipsOnboarding()) beginGuidance(S);
  // It counts by the matches of the game before.
  localStore.remove(keys.promptsSpent);
  migrateSave(S);
  // Another tab may have begun one as well, and what a new game is given is no gain.
  knownRecord = JSON.stringify(S);
  save();
}

/** False when refused or failed; `S` then stays as it is in memory. */
export function save(): boolean {
  if (!opened || storageIsUnread || awaitsLoad) return false;
  if (laterVersionHasSaved()) {
    listeners.tell('outdated');
    return false;
  }
  takeOver({ keepsOwn: true });
  for (const field of [...CURRENCIES, 'trophies'] as const) {
    if (S[field] >= 0 && Number.isFinite(S[field])) continue;
    report('save.amount', `${field} was ${S[field]}`);
    S[field] = 0;
  }
  lastWriteFailed = !(flushTextToKeep() && write());
  if (lastWriteFailed) listeners.tell('writeFailed');
  else {
    unsavedBookings?.end();
    unsavedBookings = undefined;
  }
  return !lastWriteFailed;
}

/** After a match is booked. Where there was no room for that, the other tabs don't know, and must not book it again. */
export function lockUntilSaved(): void {
  if (!lastWriteFailed || unsavedBookings) return;
  unsavedBookings = new Lifetime('save.unsaved');
  holdTabLock('mv-unsaved', unsavedBookings);
}

/** Runs `change` and saves. When it fails, none of its changes stay. Null when there is no save at all. */
export function updateSave(change: (record: SaveRecord) => void): SaveRecord | null {
  if (!opened && !load()) return null;
  catchUpWithOtherTabs();
  const rollBack = checkpoint(S);
  try {
    change(S);
  } catch (error) {
    report('save.update', error);
    rollBack();
    return S;
  }
  save();
  return S;
}

/** Puts another save in the place of this one. Until it is loaded, nothing is saved. Throws when storage refuses. */
export function storeOtherSave(text: string): void {
  localStore.area().setItem(SAVE_KEY, text);
  noteSaved(text, tellOfFullDisk);
  awaitsLoad = true;
  acceptRescue();
}

/** Puts a changed save in storage and, as if another tab had done so, into `S`. Throws when storage refuses. */
export function takeStoredChanges(text: string): void {
  localStore.area().setItem(SAVE_KEY, text);
  noteSaved(text, tellOfFullDisk);
  catchUpWithOtherTabs();
}

/** After a return, whoever has played elsewhere is asked which progress to go on with. What changes the save unasked waits for that. */
export const CLOUD_ASKS_WITHIN_MS = 5000;

/** For cloud save, after it has written a pulled record and may not reload the page. */
export function mvAdoptPulledSave(): void {
  if (!load()) throw new Error('pulled save unreadable');
  acceptRescue();
  listeners.tell('replaced');
}

/** Takes over what another tab has saved since this page last read or wrote. */
export function catchUpWithOtherTabs(): void {
  // What storage had no room for is in this page alone.
  takeOver({ keepsOwn: lastWriteFailed });
}

/** `keepsOwn`: what this page has changed and not yet saved goes on in the other tab's save. */
function takeOver({ keepsOwn }: { keepsOwn: boolean }): void {
  const text = opened && !storageIsUnread ? readText() : undefined;
  if (!text || text === knownText) return;
  if (laterVersionHasSaved()) {
    listeners.tell('outdated');
    return;
  }
  const stored = parseOrKeep(text);
  const restored = stored && restoreOrKeep(stored, text);
  if (!restored) return;
  const joined = keepsOwn && joinSaves(parseRecord(knownRecord), copyOf(S), copyOf(restored.record));
  overwriteInPlace(S, restored.record);
  knownText = text;
  knownRecord = JSON.stringify(S);
  if (joined) {
    overwriteInPlace(S, joined);
    giveOwnIds(S);
  }
  listeners.tell('replaced');
}

/** Keeps an idle tab from ever writing old progress over new. Returns its end. */
export function followOtherTabs(): () => void {
  const onStorage = ({ key }: StorageEvent) => key === SAVE_KEY && catchUpWithOtherTabs();
  window.addEventListener('storage', onStorage);
  // A page that comes back from the browser's history heard of nothing while it was away.
  window.addEventListener('pageshow', catchUpWithOtherTabs);
  // Whoever makes room leaves the game to do so, or reloads it.
  const saveAgain = () => {
    if (lastWriteFailed) save();
    keepMissingCopy(tellOfFullDisk);
  };
  window.addEventListener('pagehide', saveAgain);
  const stopWatching = onAway((away) => {
    saveAgain();
    // A phone that had frozen the page told it nothing either.
    if (!away) catchUpWithOtherTabs();
  });
  return () => {
    stopWatching();
    window.removeEventListener('pagehide', saveAgain);
    window.removeEventListener('storage', onStorage);
    window.removeEventListener('pageshow', catchUpWithOtherTabs);
  };
}

export function onSaveEvent(listener: (event: SaveEvent) => void): () => void {
  return listeners.add(listener);
}

export function randomTrainerName(): string {
  return trainerNameFrom(Math.random);
}

export function uid(): string {
  return opened ? nextUid(S) : `c${Math.floor(performance.now() * 1000) % 10_000_000}`;
}

export function freshCreature(sp: SpeciesId, lvl = 1): CreatureRecord {
  return newCreature(S, sp, lvl);
}

function copyOf(record: SaveRecord): StoredRecord {
  return parseRecord(JSON.stringify(record));
}

function take(record: SaveRecord): void {
  S = record;
  opened = true;
}

/** Takes the text as `S` when anything in it can be used. */
function takeText(text: string): SaveOrigin {
  knownText = text;
  if (!text) return 'new';
  const whole = parseOrKeep(text);
  const stored = whole ?? attempt('save.salvage', () => salvageRecord(text));
  const restored = stored && restoreOrKeep(stored, text);
  if (!restored) return 'lost';
  takeRestored(restored, text);
  return restored.damaged || !whole ? 'repaired' : 'loaded';
}

function takeRestored({ record }: Restored, text: string): void {
  if (record.devMode) record.devMode = false;
  if (record.unlockAll) record.unlockAll = false;
  take(record);
  knownText = text;
  knownRecord = JSON.stringify(S);
}

/** Keeps a copy of the text unless all of it could be used. Nothing comes back when restoring itself failed. */
function restoreOrKeep(stored: StoredRecord, text: string): Restored | undefined {
  const restored = attempt('save.restore', () => restoreSave(stored, freshRecord()));
  if (restored?.damaged) report('save.damaged', 'unusable fields were replaced', { bytes: text.length });
  if (!restored || restored.damaged || isFirstOfLaterVersion(stored)) keep(text);
  return restored;
}

/** Asks storage itself, because a frozen tab may have missed the news. */
function laterVersionHasSaved(): boolean {
  const text = localStore.get(SAVE_KEY);
  if (outdated || !text || text === knownText) return outdated;
  const stored = localStore.getJson(SAVE_KEY);
  outdated = isRecord(stored) && schemaOf(stored) > Math.max(SAVE_SCHEMA, S.schema ?? 0);
  return outdated;
}

/** A record from a later version is kept once, as that version left it. */
function isFirstOfLaterVersion(stored: StoredRecord): boolean {
  if (schemaOf(stored) <= SAVE_SCHEMA) return false;
  const mark = `"schema":${schemaOf(stored)}`;
  return !attempt('save.read', keptCopies)?.some((copy) => copy.includes(mark));
}

function freshRecord(): SaveRecord {
  return newSaveRecord(randomTrainerName(), autoDetectDevice());
}

/** Empty when there is no save; `undefined` when storage would not say. */
function readText(): string | undefined {
  return attempt('save.read', () => localStore.area().getItem(SAVE_KEY) ?? '');
}

function parseOrKeep(text: string): StoredRecord | null {
  try {
    return parseRecord(text);
  } catch (error) {
    keep(text);
    report('save.corrupt', error, { bytes: text.length });
    return null;
  }
}

function keep(text: string): void {
  textToKeep = text;
  flushTextToKeep();
}

function flushTextToKeep(): boolean {
  attempt('save.keepCorrupt', () => {
    if (textToKeep !== undefined) keepCopy(textToKeep);
    textToKeep = undefined;
  });
  return textToKeep === undefined;
}

function write(): boolean {
  try {
    const text = JSON.stringify(S);
    if (localStore.get(SAVE_KEY) !== text) {
      localStore.area().setItem(SAVE_KEY, text);
      noteSaved(text, tellOfFullDisk);
    }
    knownText = text;
    knownRecord = text;
    return true;
  } catch (error) {
    report('save.write', error);
    return false;
  }
}

function takePendingName(): string | null | undefined {
  return attempt('profile.pendingName', () => {
    const name = localStore.area().getItem(keys.pendingProfileName);
    if (name) localStore.area().removeItem(keys.pendingProfileName);
    return name;
  });
}

function tellOfFullDisk(): void {
  listeners.tell('writeFailed');
}
