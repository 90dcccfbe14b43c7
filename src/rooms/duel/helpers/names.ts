// Room codes, room names and the names of other trainers.
import { rnd } from '../../../base/ui/chance';
import { checkTrainerName } from '../../../game/meta/collection/names';
import { speciesName } from '../util';

const ADJECTIVES = 'Mighty Sneaky Brave Speedy Fierce Clever Wild Mega Turbo Epic Cosmic Royal'.split(' ');
/** Without I, L, O, 0 and 1, which are mistaken for each other. */
const CODE_SYMBOLS = 'ABCDEFGHJKMNPQRSTUVWXYZ23456789';
const CODE_LENGTH = { made: 4, longest: 6 };
const CODE_IN_LINK = /join=([a-z0-9]{3,8})/i;
const NAME = { longest: 24, fallback: 'Trainer' };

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

export function shownName(name?: string | null): string {
  const cut = [...(name ?? '')].slice(0, NAME.longest).join('');
  const check = checkTrainerName(cut);
  const isBlocked = !check.ok && check.reason === 'blocked';
  return cut && !isBlocked ? cut : NAME.fallback;
}

function anyOf(choices: ArrayLike<string>): string {
  return choices[Math.floor(rnd() * choices.length)];
}
