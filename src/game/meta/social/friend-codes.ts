// A friend code is a trainer's name, "#" and four digits. Here are its forms: key, display, link, and one parser for all.
import type { Trainer } from './trainer';

interface FriendCode {
  name: string;
  tag: string;
}

export const LINK_PATH = '/f/';

const APP_LINK = 'morvalo://friend/';
const SLUG_IN_LINK = /(?:\/f\/|^morvalo:\/\/friend\/)([^/?#\s]+)/i;
const NAME_AND_TAG = /^(.+?)[#-]?(\d{4})$/;
const SCANNED_CODE = /^[^/\s][^/]{0,40}#\s*\d{4}$/;
const LONGEST_SCAN = 512;

export function validTag(tag: unknown): tag is string {
  return typeof tag === 'string' && /^\d{4}$/.test(tag);
}

/** The id of the code's claim. Null for a name or a tag that makes no code. */
export function codeKey(name: string, tag: unknown): string | null {
  const squashed = name.toLowerCase().replaceAll(' ', '');
  return squashed && !/[/#]/.test(squashed) && validTag(tag) ? `${squashed}#${tag}` : null;
}

export function displayCode(name: string, tag: unknown): string {
  return validTag(tag) ? `${name}#${tag}` : name;
}

export function shareUrl({ name, tag }: FriendCode, linkOrigin: string): string {
  return `${linkOrigin}${LINK_PATH}${encodeURIComponent(name.replaceAll(' ', ''))}-${tag}`;
}

export function randomTag(chance: () => number): string {
  return String(1000 + Math.floor(chance() * 9000));
}

/** The key of a typed, pasted or scanned code or link. */
export function parseCode(text: string): string | null {
  const trimmed = text.trim();
  const slug = SLUG_IN_LINK.exec(trimmed)?.[1] ?? trimmed;
  const [, name = '', tag] = NAME_AND_TAG.exec(decoded(slug).toLowerCase().replace(/\s/g, '')) ?? [];
  return codeKey(name, tag);
}

/** For a form with two fields. With the second left empty, the first may hold a whole code or link. */
export function codeFromParts(name: string, tag: string): string | null {
  const digits = tag.replace(/\D/g, '');
  if (!digits) return parseCode(name);
  return validTag(digits) ? parseCode(`${name.trim().replace(/\s*#\s*\d{4}$/, '')}#${digits}`) : null;
}

export function isFriendLink(text: string, linkOrigin: string): boolean {
  return [APP_LINK, linkOrigin + LINK_PATH].some((start) =>
    text.toLowerCase().startsWith(start.toLowerCase()),
  );
}

/** Stricter than `parseCode`: a camera sees all kinds of codes that merely end in four digits. */
export function isScannedCode(text: string, linkOrigin: string): boolean {
  const trimmed = text.trim();
  if (trimmed.length > LONGEST_SCAN) return false;
  return (isFriendLink(trimmed, linkOrigin) || SCANNED_CODE.test(trimmed)) && parseCode(trimmed) !== null;
}

/** Who has no code takes requests from everyone. Only friends see the digits, but whoever has some tells a reach. */
export function openToAnyone({ reqFrom, tag }: Pick<Trainer, 'reqFrom' | 'tag'>): boolean {
  return reqFrom === 'anyone' || !(reqFrom || validTag(tag));
}

function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
