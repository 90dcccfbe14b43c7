// The save `S` and the only ways it is read and written. What always holds: a stored text is replaced only
// after it has been read, and a text that could not be used as it stood only after a copy of it is kept.
import { keys } from '../../game/core/keys';
import { MV } from '../../game/core/registry';
import { attempt, report } from '../../game/core/report';
import { migrateSave, SAVE_SCHEMA, type StoredRecord, schemaOf } from '../../game/meta/migrations';
import { newCreature, newSaveRecord, nextUid, trainerNameFrom } from '../../game/meta/new-save';
import { parseRecord, restoreSave, salvageRecord } from '../../game/meta/restore';
import { type CreatureRecord, CURRENCIES, type SaveRecord } from '../../game/meta/save-record';
import { autoDetectDevice } from '../platform/device';
import { localStore } from '../platform/storage';
import { keepCopy, keptCopies } from './kept-copies';
import { overwriteInPlace } from './overwrite';

/**
 * How start-up came by its save. "lost": a new game took the place of a text with nothing usable in it.
 * "unreadable": storage would not answer, and nothing is written until a later try succeeds.
 */
export type SaveOrigin = 'loaded' | 'repaired' | 'new' | 'lost' | 'unreadable';
/** "replaced": another tab or the cloud changed `S`. "writeFailed": progress is not reaching storage. */
export type SaveEvent = 'replaced' | 'writeFailed';

export const SAVE_KEY = keys.save;

/** Until start-up has opened the save, this is a stand-in that is never written. */
export let S: SaveRecord = newSaveRecord('', 'phone');

const listeners = new Set<(event: SaveEvent) => void>();
let opened = false;
let storageIsUnread = false;
/** A stored text that must be copied before it may be replaced. */
let textToKeep: string | undefined;
/** The stored text as this page last read or wrote it. Any other is the work of another tab. */
let knownText: string | undefined;
let pullRefusalReported = false;

/** Start-up's way in. Makes a new game only when there really is no save, or nothing in it can be used. */
export function openSave(): SaveOrigin {
  const text = readText();
  if (text === undefined) {
    storageIsUnread = true;
    take(migrateSave(freshRecord()));
    return 'unreadable';
  }
  storageIsUnread = false;
  const whole = text ? parseOrKeep(text) : null;
  const stored = whole ?? salvageRecord(text);
  if (!stored) {
    newGame();
    return text ? 'lost' : 'new';
  }
  const damaged = takeStored(stored, text) || !whole;
  if (damaged) save();
  return damaged ? 'repaired' : 'loaded';
}

/** Replaces `S` by the stored record, brought up to date. False when there is none or it is unreadable. */
export function load(): boolean {
  const text = readText();
  const stored = text ? parseOrKeep(text) : null;
  if (!text || !stored) return false;
  storageIsUnread = false;
  takeStored(stored, text);
  return true;
}

export function newGame(): void {
  take(newSaveRecord(takePendingName() || randomTrainerName(), autoDetectDevice()));
  attempt('ftue.initSave', () => MV.MVFtue2?.initSave(S));
  migrateSave(S);
  save();
}

/** False when refused or failed; `S` then stays as it is in memory. */
export function save(): boolean {
  if (!opened || storageIsUnread || pullIsPending()) return false;
  for (const field of [...CURRENCIES, 'trophies'] as const) {
    if (!Number.isFinite(S[field]) || S[field] < 0) S[field] = 0;
  }
  const written = flushTextToKeep() && write();
  if (!written) announce('writeFailed');
  return written;
}

/** Runs `change` and saves. When it fails, none of its changes stay. Null when there is no save at all. */
export function updateSave(change: (record: SaveRecord) => void): SaveRecord | null {
  if (!opened && !load()) return null;
  const before = attempt('save.update', () => parseRecord(JSON.stringify(S)));
  try {
    change(S);
  } catch (error) {
    report('save.update', error);
    if (before) overwriteInPlace(S, before);
    return S;
  }
  save();
  return S;
}

/** For cloud save, after it has written a pulled record and may not reload the page. */
export function mvAdoptPulledSave(): void {
  if (!load()) throw new Error('pulled save unreadable');
  announce('replaced');
}

/** Takes over what other tabs save, so that an idle tab never writes old progress over new. Returns its end. */
export function followOtherTabs(): () => void {
  function follow(): void {
    const text = opened && !storageIsUnread ? readText() : undefined;
    const stored = text && text !== knownText ? parseOrKeep(text) : null;
    if (!stored) return;
    knownText = text;
    overwriteInPlace(S, restoreSave(stored, freshRecord()).record);
    announce('replaced');
  }
  const onStorage = ({ key }: StorageEvent) => key === SAVE_KEY && follow();
  window.addEventListener('storage', onStorage);
  // A page that comes back from the browser's history heard of nothing while it was away.
  window.addEventListener('pageshow', follow);
  return () => {
    window.removeEventListener('storage', onStorage);
    window.removeEventListener('pageshow', follow);
  };
}

export function onSaveEvent(listener: (event: SaveEvent) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export function randomTrainerName(): string {
  return trainerNameFrom(Math.random);
}

export function uid(): string {
  return opened ? nextUid(S) : `c${Math.floor(performance.now() * 1000) % 10_000_000}`;
}

export function freshCreature(sp: string, lvl = 1): CreatureRecord {
  return newCreature(S, sp, lvl);
}

function take(record: SaveRecord): void {
  S = record;
  opened = true;
}

/** True when the record was damaged. */
function takeStored(stored: StoredRecord, text: string): boolean {
  const { record, damaged } = restoreSave(stored, freshRecord());
  if (damaged) report('save.damaged', 'unusable fields were replaced', { bytes: text.length });
  if (damaged || isFirstOfLaterVersion(stored)) keep(text);
  if (record.devMode) record.devMode = false;
  if (record.unlockAll) record.unlockAll = false;
  take(record);
  knownText = text;
  attempt('save.load', () => MV.ownerLoadTouchUps?.());
  return damaged;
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
    if (localStore.get(SAVE_KEY) !== text) localStore.area().setItem(SAVE_KEY, text);
    knownText = text;
    return true;
  } catch (error) {
    report('save.write', error);
    return false;
  }
}

function pullIsPending(): boolean {
  if (!MV.cloudSave?.pullPending()) return false;
  if (!pullRefusalReported)
    report('save.blockedByPull', new Error('save blocked until the pulled cloud save loads'));
  pullRefusalReported = true;
  return true;
}

function takePendingName(): string | null | undefined {
  return attempt('profile.pendingName', () => {
    const name = localStore.area().getItem(keys.pendingProfileName);
    if (name) localStore.area().removeItem(keys.pendingProfileName);
    return name;
  });
}

function announce(event: SaveEvent): void {
  for (const listener of [...listeners]) attempt('save.listener', () => listener(event));
}
