// The codes and names of rooms.

import type { Room } from '../../../base/net/room-service';
import { isBlocked } from '../../../game/core/blocked-words';
import { keysOf } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import { speciesName } from '../util';

/** As rooms are stored, and the texts that they are shown by. */
const ADJECTIVES = {
  Mighty: 'rooms.title.mighty',
  Sneaky: 'rooms.title.sneaky',
  Brave: 'rooms.title.brave',
  Speedy: 'rooms.title.speedy',
  Fierce: 'rooms.title.fierce',
  Clever: 'rooms.title.clever',
  Wild: 'rooms.title.wild',
  Mega: 'rooms.title.mega',
  Turbo: 'rooms.title.turbo',
  Epic: 'rooms.title.epic',
  Cosmic: 'rooms.title.cosmic',
  Royal: 'rooms.title.royal',
} as const;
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
  return `${anyOf(keysOf(ADJECTIVES))} ${speciesName(sp)}`;
}

/** In the player's language. Of a name that somebody else has sent, only the game's own words are taken. */
export function roomTitle({ name, sp }: Pick<Room, 'name' | 'sp'>): string {
  const adjective = keysOf(ADJECTIVES).find((word) => name.startsWith(word)) ?? 'Mighty';
  return t(ADJECTIVES[adjective], { name: speciesName(sp) });
}

function anyOf(choices: ArrayLike<string>): string {
  return choices[Math.floor(Math.random() * choices.length)];
}
