// What a rule is asked, and the tests that many rules share. A rule only reads.
import { SECOND_MS } from '../../../src/game/core/time-units';
import type { Fields } from '../../../src/game/wire/backend/documents';
import { type DocumentRef, doc, type Kind } from '../../../src/game/wire/backend/paths';
import { isSameJson } from '../../../src/game/wire/backend/same-json';
import type { Reader } from '../store';

export interface Access {
  /** The caller. */
  uid: string;
  /** The ids in the document's path. */
  ids: readonly string[];
  /** The documents as they were before the commit. */
  reader: Reader;
}

export interface Removal<Of extends Kind> extends Access {
  before: Fields<Of> | null;
}

export interface Change<Of extends Kind> extends Removal<Of> {
  after: Fields<Of>;
  /** What the same commit does to another document; nothing when it leaves it alone. */
  alongside(ref: DocumentRef): { existed: boolean; exists: boolean } | undefined;
}

export type Verdict = boolean | Promise<boolean>;

export interface Rule<Of extends Kind> {
  read(access: Access): Verdict;
  write(change: Change<Of>): Verdict;
  delete(removal: Removal<Of>): Verdict;
}

export type Rules<Kinds extends Kind> = { [Of in Kinds]: Rule<Of> };

/** A page's idea of the server's clock is never quite exact. */
const CLOCK_TOLERANCE_MS = 15 * SECOND_MS;

export const anyone = () => true;
export const nobody = () => false;
export const firstInPath = ({ uid, ids }: Access) => ids[0] === uid;
export const secondInPath = ({ uid, ids }: Access) => ids[1] === uid;
export const eitherInPath = ({ uid, ids }: Access) => ids[0] === uid || ids[1] === uid;
export const OWN = { read: firstInPath, write: firstInPath, delete: firstInPath };

export function areFriends(reader: Reader, one: string, other: string): Promise<boolean> {
  return reader.has(doc('friend', one, other));
}

export function hasBlocked(reader: Reader, one: string, other: string): Promise<boolean> {
  return reader.has(doc('blocked', one, other));
}

export function isNow(time: number, { now }: Reader): boolean {
  return Math.abs(time - now) <= CLOCK_TOLERANCE_MS;
}

/** A time that lies far ahead is past as well: after a clock was set back, nobody waits until it is there again. */
export function isRecent(time: number, withinMs: number, { now }: Reader): boolean {
  return Math.abs(now - time) < withinMs;
}

/** The expiry is the server's own doing, and never counts. */
export function changedFields(before: object | null | undefined, after: object): string[] {
  const [old, fresh] = [new Map(Object.entries(before ?? {})), new Map(Object.entries(after))];
  return [...new Set([...old.keys(), ...fresh.keys()])].filter(
    (name) => name !== 'expireAt' && !isSameJson(old.get(name), fresh.get(name)),
  );
}
