// The one rule for a name that a player has chosen and others read: the server asks it when the name is written, and every
// page before it is shown.
import { asLetters, isBlocked } from './blocked-words';
import { holdsContactDetails } from './contact-details';

type NameFault = 'reserved' | 'chars' | 'blocked';

export const LONGEST_SHOWN_NAME = 24;

const CHARACTERS = /^[\p{L}\p{N}][\p{L}\p{M}\p{N} ._'-]*$/u;
/** Letters that show nothing, heaps of accents, and alphabets that only serve to imitate another. */
const UNREADABLE =
  /\p{Default_Ignorable_Code_Point}|\p{M}{4}|[\p{Script=Cherokee}\p{Script=Lisu}\p{Script=Coptic}\p{Script=Canadian_Aboriginal}\p{Script=Deseret}\p{Script=Osage}\p{Script=Runic}\p{Script=Tifinagh}\p{Script=Old_Italic}]/u;
/** "evil com" and "leo at gmail". */
const ADDRESS_IN_WORDS = /[\p{L}\p{N}][ _-](com|net|org)$|(^|[ ._-])(www|gmail|hotmail|icloud)([ ._-]|$)/iu;

/** Whoever bears one of these says that the game is theirs to run. */
const OPERATORS = (
  'morvalo admin admins administrator moderator moderators ' +
  'administrador moderador administrateur moderateur amministratore moderatore'
).split(' ');
const COMPANIONS = 'the official real team support staff system game master help service'.split(' ');
const OPERATORS_ELSEWHERE = /管理[者人員员]|運営|官方|客服|モデレーター|관리자|운영자/u;
const ONLY_OPERATOR = new RegExp(`^(${[...OPERATORS, ...COMPANIONS].join('|')})+$`);
const ANY_OPERATOR = new RegExp(OPERATORS.join('|'));
const FINAL_DIGITS = /[\d\s._'-]+$/;

/** Null for a name that everybody may read. Its length is for others to judge. */
export function faultOfName(written: string): NameFault | null {
  const name = withPlainSigns(written);
  if (claimsToBeOperator(name)) return 'reserved';
  if (!CHARACTERS.test(name)) return 'chars';
  if (isBlocked(name) || holdsContactDetails(name) || ADDRESS_IN_WORDS.test(name.normalize('NFKC')))
    return 'blocked';
  return UNREADABLE.test(name) ? 'chars' : null;
}

/** Phones type curly apostrophes and long dashes. */
export function withPlainSigns(text: string): string {
  return text
    .replace(/[\u2018\u2019\u02bc`]/g, "'")
    .replace(/[\u2010-\u2014]/g, '-')
    .replace(/\s+/g, ' ');
}

export function claimsToBeOperator(name: string): boolean {
  if (OPERATORS_ELSEWHERE.test(name.normalize('NFKC'))) return true;
  return [name, name.replace(FINAL_DIGITS, '')].some((each) => {
    const letters = asLetters(each);
    const words = letters.split(/[^a-z]+/);
    if (words.some((word) => word !== 'morvalo' && OPERATORS.includes(word))) return true;
    const squeezed = words.join('');
    return ANY_OPERATOR.test(squeezed) && ONLY_OPERATOR.test(squeezed);
  });
}
