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
/** "evil com". In a sentence that may be chance. */
const ADDRESS_IN_WORDS = /[\p{L}\p{N}][ _-](com|net|org)$|(^|[ ._-])www([ ._-]|$)/iu;
/** In a chat it is how Brazilians laugh. */
const HATE_GROUP = /^k{3}$/i;

const wordsOf = (table: string) => table.trim().split(/\s+/);

/** Whoever bears one of these says that the game is theirs to run. */
const OPERATORS = wordsOf(`
  morvalo admin admins administrator administratorin administration administrador administradora administrateur administratrice
  amministratore amministratrice moderator moderatorin moderators moderador moderadora moderateur moderatrice moderatore
  gamemaster gm gms sysadmin spielleiter spielleitung`);
/** These say so by themselves or beside a companion: "Support Team", but not "Support Main". */
const ROLES = wordsOf(`
  support kundensupport soporte supporto suporte assistance assistenza atendimento kundendienst kundenservice helpdesk staff system
  official officiel officielle offiziell offizieller offizielles oficial ufficiale developer developers entwickler desarrollador
  desarrolladora developpeur sviluppatore desenvolvedor betreiber owner mods`);
const COMPANIONS = wordsOf(`
  the real team game help customer service dev bot equipe equipo equipa squadra account konto cuenta compte conta jeu
  juego jogo gioco spiel technical tecnico technique`);
/** Too short to be looked for where words are joined. */
const ARTICLES = wordsOf('das der die el la le il o l do del du de di');
/** Companions that together are more than each. */
const PAIRS = wordsOf(
  `customerservice serviceclient servizioclienti atencionalcliente devteam gamedev gameteam mod modteam`,
);

const OPERATORS_ELSEWHERE = lettersIn(`
  管理[者人員员]|運営|うんえい|営運|營運|公式|官方|客服|版主|站長|開發[者團]|开发者|遊戲團隊|工作人員|開発[者陣]|モデレーター|アドミン|
  ゲームマスター|カスタマーサポート|サポート(?:チーム|係|窓口)|관리[자진인]|운영[자진팀]|공식|고객 ?(?:센터|지원)|개발[자팀진]|
  게임 ?마스터|모더레이터|어드민|지엠|^(?:サポート|スタッフ|システム|客戶服務|小編|系統|團隊|지원팀|스태프|시스템)$`);
const ONLY_OPERATOR = new RegExp(`^(?:${[...OPERATORS, ...ROLES, ...COMPANIONS].join('|')})+$`);
const ANY_OPERATOR = new RegExp([...OPERATORS, ...ROLES].join('|'));
const FINAL_DIGITS = /[\d\s._'-]+$/;

/** Null for a name that everybody may read. Its length is for others to judge. */
export function faultOfName(written: string): NameFault | null {
  const name = withPlainSigns(written);
  if (claimsToBeOperator(name)) return 'reserved';
  if (!CHARACTERS.test(name)) return 'chars';
  if (isUnfit(name)) return 'blocked';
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
  return [name, name.replace(FINAL_DIGITS, '')].some((each) => {
    const letters = asLetters(each);
    if (OPERATORS_ELSEWHERE.test(letters)) return true;
    const words = letters.split(/[^a-z]+/).filter(Boolean);
    if (words.some((word) => word !== 'morvalo' && OPERATORS.includes(word))) return true;
    const squeezed = words.filter((word) => !ARTICLES.includes(word)).join('');
    return PAIRS.includes(squeezed) || (ANY_OPERATOR.test(squeezed) && ONLY_OPERATOR.test(squeezed));
  });
}

function isUnfit(name: string): boolean {
  const plain = name.normalize('NFKC');
  return (
    isBlocked(name) || holdsContactDetails(name) || ADDRESS_IN_WORDS.test(plain) || HATE_GROUP.test(plain)
  );
}

/** In the letters that a name is read by. */
function lettersIn(pattern: string): RegExp {
  return new RegExp(asLetters(pattern.replace(/\n\s*/g, '')), 'u');
}
