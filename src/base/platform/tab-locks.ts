// What only one of the game's tabs may be doing. The browser gives a lock back when its page ends, however it ends.
// It offers locks only where the connection is safe. Elsewhere, as for a game that is served at home, notes in storage
// stand in for them, which their tab renews for as long as it lives.
import { keys } from '../../game/core/keys';
import { attempt, report } from '../../game/core/report';
import type { End, Lifetime } from './lifetime';
import { localStore } from './storage';
import { sleep } from './with-timeout';

type TabLock = 'mv-ranked-match' | 'mv-online-seat' | 'mv-match-due' | 'mv-unsaved' | `mv-party-${string}`;

/** A hidden tab's timers run once a second, and a match that loads can stop them for some more. */
const NOTE_MS = { renew: 1000, look: 250, mostWaited: 8000 };
/** What this tab has just let go takes a moment to be free. */
const CLAIM = { tries: 5, pauseMs: 100 };

/** What this tab holds or waits for. */
const own = new Set<{ name: TabLock }>();
const listeners = new Set<{ name: TabLock; hear: () => void }>();

/** Waits for its turn if another tab has it. */
export function holdTabLock(name: TabLock, life: Lifetime): void {
  noteOwn(name, life);
  if (navigator.locks)
    navigator.locks.request(name, () => untilEnd(life)).catch((error) => report('tab.lock', error));
  else keepNote(name, life);
}

/** False when it is held already. */
export async function claimTabLock(name: TabLock, life: Lifetime): Promise<boolean> {
  for (let tries = 0; tries < CLAIM.tries; tries++) {
    if (await takeIfFree(name, life)) {
      noteOwn(name, life);
      return true;
    }
    await sleep(CLAIM.pauseMs);
  }
  return false;
}

/** Also when that tab is this one. */
export async function isTabLockHeld(name: TabLock): Promise<boolean> {
  if (!navigator.locks) return isNoteRenewed(name);
  const locks = await navigator.locks.query().catch(() => undefined);
  return locks?.held?.some((lock) => lock.name === name) ?? false;
}

/** What another tab is about to book, or has booked without room to save it. */
export async function isBookedElsewhere(name: 'mv-ranked-match' | 'mv-match-due'): Promise<boolean> {
  return (await isTabLockHeld(name)) || isTabLockHeld('mv-unsaved');
}

/** Known at once, and only for this tab. */
export function isOwnTabLock(name: TabLock): boolean {
  return [...own].some((lock) => lock.name === name);
}

/** Hears when this tab takes that lock or lets it go. */
export function onOwnTabLock(name: TabLock, hear: () => void): End {
  const listener = { name, hear };
  listeners.add(listener);
  return () => listeners.delete(listener);
}

function noteOwn(name: TabLock, life: Lifetime): void {
  const lock = { name };
  const tell = () => {
    for (const listener of [...listeners]) if (listener.name === name) attempt('tab.lock', listener.hear);
  };
  own.add(lock);
  tell();
  life.add(() => {
    own.delete(lock);
    tell();
  });
}

function untilEnd(life: Lifetime): Promise<void> {
  return new Promise((resolve) => life.add(resolve));
}

async function takeIfFree(name: TabLock, life: Lifetime): Promise<boolean> {
  if (!navigator.locks) {
    const isFree = !(await isNoteRenewed(name));
    if (isFree) keepNote(name, life);
    return isFree;
  }
  return new Promise((answer) => {
    const take = (lock: Lock | null) => {
      answer(lock !== null);
      return lock ? untilEnd(life) : undefined;
    };
    navigator.locks.request(name, { ifAvailable: true }, take).catch((error) => {
      report('tab.lock', error);
      answer(true);
    });
  });
}

function keepNote(name: TabLock, life: Lifetime): void {
  const key = `${keys.prefixes.tabLock}${name}:${Math.random().toString(36).slice(2)}`;
  const renew = () => localStore.set(key, String(Date.now()));
  const remove = () => localStore.remove(key);
  if (life.ended) return;
  renew();
  life.every(NOTE_MS.renew, renew);
  life.listen(window, 'pagehide', remove);
  life.add(remove);
}

/** A note that stays as it is was left by a tab that has crashed. */
async function isNoteRenewed(name: TabLock): Promise<boolean> {
  const first = notesFor(name);
  for (let waitedMs = 0; waitedMs < NOTE_MS.mostWaited; waitedMs += NOTE_MS.look) {
    const notes = notesFor(name);
    if (notes.size === 0) return false;
    if ([...notes].some(([key, text]) => first.get(key) !== text)) return true;
    await sleep(NOTE_MS.look);
  }
  for (const key of first.keys()) localStore.remove(key);
  return false;
}

function notesFor(name: TabLock): Map<string, string | null> {
  const notes = localStore.keys().filter((key) => key.startsWith(`${keys.prefixes.tabLock}${name}:`));
  return new Map(notes.map((key) => [key, localStore.get(key)]));
}
