// The codes and names of rooms.
import { rnd } from '../../../base/ui/chance';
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
  return Array.from({ length: CODE_LENGTH.made }, () => anyOf(CODE_SYMBOLS)).join('');
}

export function autoName({ sp }: { sp: string }): string {
  return `${anyOf(ADJECTIVES)} ${speciesName(sp)}`;
}

function anyOf(choices: ArrayLike<string>): string {
  return choices[Math.floor(rnd() * choices.length)];
}
