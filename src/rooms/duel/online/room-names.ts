// The codes and names of rooms.

import type { Room } from '../../../base/net/room-service';
import { isBlocked } from '../../../game/core/blocked-words';
import { speciesName } from '../util';

const ADJECTIVES = 'Mighty Sneaky Brave Speedy Fierce Clever Wild Mega Turbo Epic Cosmic Royal'.split(' ');
/** Without I, L, O, 0 and 1, which are mistaken for each other. */
const CODE_SYMBOLS = 'ABCDEFGHJKMNPQRSTUVWXYZ23456789';
const CODE_LENGTH = { made: 4, longest: 6 };
const CODE_IN_LINK = /join=([a-z0-9]{3,8})/i;

/** From a typed code or a pasted invite link. */
export function extractCode(typed: string): string {
  const code = CODE_IN_LINK.exec(typed)?.[1] ?? typed;
  return code
    .toUpperCase()
    .replace(/[^A-Z0-9]/g, '')
    .slice(0, CODE_LENGTH.longest);
}

export function shortCode(): string {
  const code = Array.from({ length: CODE_LENGTH.made }, () => anyOf(CODE_SYMBOLS)).join('');
  return isBlocked(code) ? shortCode() : code;
}

export function autoName({ sp }: { sp: string }): string {
  return `${anyOf(ADJECTIVES)} ${speciesName(sp)}`;
}

/** Somebody else's name for their room: only the game's own words are taken from it. */
export function roomTitle({ name, sp }: Pick<Room, 'name' | 'sp'>): string {
  const adjective = ADJECTIVES.find((word) => name.startsWith(word)) ?? ADJECTIVES[0];
  return `${adjective} ${speciesName(sp)}`;
}

function anyOf(choices: ArrayLike<string>): string {
  return choices[Math.floor(Math.random() * choices.length)];
}
