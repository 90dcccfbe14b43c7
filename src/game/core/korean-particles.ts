// A Korean particle depends on the sound before it. Where that is a value, the texts write both forms, "을(를)", and
// this keeps the right one.

/** After a closing consonant, and after an open sound. */
const FORMS = {
  '을(를)': ['을', '를'],
  '이(가)': ['이', '가'],
  '은(는)': ['은', '는'],
  '와(과)': ['과', '와'],
  '(으)로': ['으로', '로'],
} as const;
type Doubled = keyof typeof FORMS;

type Ending = 'closed' | 'open' | 'l';

const FIRST_SYLLABLE = 0xac00;
const CLOSINGS = 28;
const CLOSING_L = 8;
const DIGIT_ENDINGS: readonly Ending[] = [
  ...(['closed', 'l', 'open', 'closed', 'open'] as const),
  ...(['open', 'closed', 'l', 'l', 'open'] as const),
];

/** A value, what may close behind it (a quote, a tag), and the particle. */
const AFTER_VALUE = /(\{(\w+)\}(?:["”’)]|<\/\w+>)*)(을\(를\)|이\(가\)|은\(는\)|와\(과\)|\(으\)로)/g;

/** For a text whose placeholders are not yet filled. What is no word or number keeps both forms. */
export function chooseParticles(text: string, values: Readonly<Record<string, unknown>>): string {
  return text.replace(AFTER_VALUE, (written, before: string, name: string, doubled: Doubled) => {
    const value = Object.hasOwn(values, name) ? values[name] : undefined;
    const ending = typeof value === 'string' || typeof value === 'number' ? endingOf(String(value)) : null;
    if (!ending) return written;
    const isOpen = ending === 'open' || (ending === 'l' && doubled === '(으)로');
    return before + FORMS[doubled][isOpen ? 1 : 0];
  });
}

function endingOf(value: string): Ending | null {
  const last = /[\p{L}\p{N}%](?=[^\p{L}\p{N}%]*$)/u.exec(value)?.[0];
  if (!last) return null;
  if (last === '%') return 'open';
  if (/\d/.test(last)) return DIGIT_ENDINGS[Number(last)];
  if (/[가-힣]/.test(last)) {
    const closing = (last.charCodeAt(0) - FIRST_SYLLABLE) % CLOSINGS;
    if (closing === CLOSING_L) return 'l';
    return closing === 0 ? 'open' : 'closed';
  }
  return /[a-z]/i.test(last) ? latinEnding(value) : null;
}

/** As a Latin word is usually said in Korean: "Golem" 골렘, "Rock" 록, "Santa" 산타, "Kate" 케이트. */
function latinEnding(value: string): Ending {
  const word = value.replace(/[^a-z]+$/i, '');
  if (/l$/i.test(word)) return 'l';
  return /([mn]|ng|[aeiou](ck|[ckpt]))$/i.test(word) ? 'closed' : 'open';
}
