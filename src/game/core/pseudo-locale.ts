// Makes English as long and as foreign as a translation will be. That shows which texts overflow and which skip the
// catalogs, before a translation exists.
import { own } from './own';
import { mapValues } from './records';

interface Script {
  sample: string;
  /** Characters for each English letter. */
  density: number;
  /**
   * Blanks between words are dropped, so a line has no blank at which to break.
   */
  spaceless?: true;
}

interface Stretch {
  factor: number;
  suffix: string;
  accents?: Readonly<Record<string, string>>;
}

const PSEUDO_SCRIPTS: Readonly<Record<string, Script>> = {
  ja: {
    sample: 'あいうえおかきくけこさしすせそたちつてとなにぬねの勝利戦闘開始終了攻撃防御速度体力',
    density: 0.55,
    spaceless: true,
  },
  ko: { sample: '가나다라마바사아자차카타파하전투시작종료공격방어속도체력승리패배', density: 0.8 },
  zh: {
    sample: '战斗开始结束攻击防御速度体力胜利失败竞技场创造生物暴风区域',
    density: 0.55,
    spaceless: true,
  },
  'zh-Hant': {
    sample: '戰鬥開始結束攻擊防禦速度體力勝利失敗競技場創造生物暴風區域',
    density: 0.55,
    spaceless: true,
  },
  ar: { sample: 'ابتثجحخدذرزسشصضطظعغفقكلمنهوي', density: 1 },
  he: { sample: 'אבגדהוזחטיכלמנסעפצקרשת', density: 1 },
};

/** For the letters a to z. */
const PSEUDO_CYRILLIC = 'абцдефгхийклмнопярстувшжыз';
const RUSSIAN: Stretch = { factor: 1.3, suffix: 'ание' };
const ANY_OTHER: Stretch = { factor: 1.3, suffix: 'ement' };
/**
 * Looked up by the exact tag. A language that is in neither table and is not "ru" gets
 * `ANY_OTHER`.
 */
const PSEUDO_STRETCH: Readonly<Record<string, Stretch>> = {
  de: { factor: 1.4, suffix: 'ungsheit', accents: { a: 'ä', o: 'ö', u: 'ü' } },
  fi: { factor: 1.5, suffix: 'ssaan', accents: { a: 'ä', o: 'ö' } },
  fr: { factor: 1.25, suffix: 'ement', accents: { e: 'é', a: 'à', u: 'ù' } },
  es: { factor: 1.25, suffix: 'ción', accents: { n: 'ñ', a: 'á' } },
  pt: { factor: 1.25, suffix: 'ção', accents: { a: 'ã', o: 'õ' } },
  it: { factor: 1.25, suffix: 'zione', accents: { e: 'è', a: 'à' } },
  nl: { factor: 1.3, suffix: 'ering' },
};

/**
 * Paired by position with `ACCENTED`, so both must change together. Letters missing here, such as
 * "f" or "m", stay as they are.
 */
const PLAIN = 'abcdeghijklnorstuwyzACDEGHIJKLNORSTUWYZ';
const ACCENTED = 'áƀçðéĝĥíĵķļñöŕšţüŵýžÅÇÐÉĜĤÎĴĶĻÑÖŔŠŢÜŴÝŽ';
const EXTRA_LENGTH = 0.3;

/** Longer, accented English. */
export function pseudoize(text: string): string {
  // Splitting by a captured pattern leaves the placeholders at the odd places.
  const segments = text.split(/(\{\w+\})/);
  let length = 0;
  const accented = segments.map((segment, place) => {
    if (place % 2 === 1) return segment;
    length += segment.length;
    return segment.replace(/[a-z]/gi, (letter) => ACCENTED[PLAIN.indexOf(letter)] ?? letter);
  });
  // Only text outside the placeholders counts: "Hi {name}" has 3 characters, 0.9 rounds up to one
  // "~". Even an empty text gets one.
  const padding = '~'.repeat(Math.max(1, Math.ceil(EXTRA_LENGTH * length)));
  return `[${accented.join('')}${padding}]`;
}

export function buildPseudoTable(english: Readonly<Record<string, string>>): Record<string, string> {
  return mapValues(english, pseudoize);
}

/** English in the letters and at the length of `language`. */
export function pseudoLocalize(text: string, language: string): string {
  const script = own(PSEUDO_SCRIPTS, language);
  // Placeholders come first in the pattern, or the name inside the braces would be taken for a
  // word. Digits and punctuation match nothing and stay.
  return text.replace(/\{\w+\}|[A-Za-z]+|\s+/g, (run) => {
    if (run.startsWith('{')) return run;
    if (!run.trim()) return script?.spaceless ? '' : run;
    if (script) return inScript(run, script);
    return language === 'ru' ? inCyrillic(run) : stretched(run, own(PSEUDO_STRETCH, language) ?? ANY_OTHER);
  });
}

function inScript(word: string, { sample, density }: Script): string {
  const codes = [...word].map((letter) => letter.charCodeAt(0));
  // Depends on the word alone, so a word looks the same at each call. `| 0` keeps the sum within
  // 32 bits.
  const hash = codes.reduce((sum, code) => (sum * 31 + code) | 0, 7);
  // "Battle" at a density of 0.55 gives 3.3, so 3 characters; a single letter still gives one.
  const length = Math.max(1, Math.round(word.length * density));
  // The hash may be negative, and a negative index would find no character.
  const characterAt = (index: number) =>
    sample[Math.abs(hash + 17 * index + codes[index % codes.length]) % sample.length];
  return Array.from({ length }, (_, index) => characterAt(index)).join('');
}

function inCyrillic(word: string): string {
  const letters = [...word].map((letter) =>
    casedLike(letter, PSEUDO_CYRILLIC[letter.toLowerCase().charCodeAt(0) - 'a'.charCodeAt(0)]),
  );
  // The suffix is cut but not repeated, so a word gains four letters at most.
  return letters.join('') + casedLike(word, RUSSIAN.suffix).slice(0, growth(word, RUSSIAN));
}

function stretched(word: string, stretch: Stretch): string {
  const accented = [...word].map((letter) => stretch.accents?.[letter] ?? letter).join('');
  if (word.length < 3) return accented;
  // Here the suffix is repeated or cut to fit: German "Battle" grows from 6 to 9 letters and
  // becomes "Bättleung". Words of one or two letters have already returned without it.
  return accented + ''.padEnd(growth(word, stretch), casedLike(word, stretch.suffix));
}

function growth(word: string, { factor }: Stretch): number {
  return Math.ceil(word.length * factor) - word.length;
}

function casedLike(model: string, text: string): string {
  // A single capital such as "A" counts as all capitals, "Battle" does not.
  return model === model.toUpperCase() ? text.toUpperCase() : text;
}
