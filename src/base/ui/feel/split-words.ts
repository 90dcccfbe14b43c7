// Japanese is written without blanks, and where its longest words have no room, a browser cuts them in two. Nobody reads
// "クリー/チャー" with ease, so such texts are set in smaller letters instead.
import { currentLanguage } from '../../../game/core/texts';

const KATAKANA = /[ァ-ヺー]{2,}/g;
const KANA_NAME = /^[ぁ-ゖァ-ヺー]+\u200b[ぁ-ゖァ-ヺー\u200b]+$/;
const PIECE_OF_NAME = /[^\u200b]+/g;
const MAY_BE_CUT = /[ァ-ヺ]{2}|\u200b/;
const SMALLEST_PX = 9;

/** The words for which a text was last looked at. */
let checked = new WeakMap<Text, string>();
const shrunk = new Set<HTMLElement>();

export function keepWordsWhole(root: Node): void {
  if (currentLanguage() !== 'ja') return;
  const texts = newTextsIn(root);
  for (const { parentElement } of texts) restore(parentElement);
  const cut = texts.filter((text) => {
    const isDrawn = piecesOf(text, 0, text.length).length > 0;
    if (isDrawn) checked.set(text, text.data);
    return isDrawn && splitWords(text).length > 0;
  });
  for (const text of cut) {
    if (text.parentElement) shrink(text.parentElement, text);
  }
}

/** When the page's size or its fonts have changed. */
export function forgetWholeWords(): void {
  for (const element of shrunk) restore(element);
  checked = new WeakMap();
}

/** Words that a line's end cuts. */
export function splitWords(text: Text): string[] {
  if (currentLanguage() !== 'ja') return [];
  return wordsOf(text.data)
    .filter(({ 0: word, index }) => linesOf(piecesOf(text, index, index + word.length)) > 1)
    .map(([word]) => word);
}

/** A name in kana may break where it says so itself, and any other text around its katakana. */
function wordsOf(words: string): RegExpExecArray[] {
  return [...words.matchAll(KANA_NAME.test(words) ? PIECE_OF_NAME : KATAKANA)];
}

function newTextsIn(root: Node): Text[] {
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  for (let node = walker.nextNode(); node; node = walker.nextNode()) {
    if (node instanceof Text && MAY_BE_CUT.test(node.data) && checked.get(node) !== node.data)
      texts.push(node);
  }
  return texts;
}

function restore(element: HTMLElement | null): void {
  if (element && shrunk.delete(element)) element.style.fontSize = '';
}

function shrink(element: HTMLElement, text: Text): void {
  shrunk.add(element);
  let size = Number.parseFloat(getComputedStyle(element).fontSize);
  while (size > SMALLEST_PX && splitWords(text).length > 0) {
    size = Math.max(SMALLEST_PX, size - 1);
    element.style.fontSize = `${size}px`;
  }
}

function piecesOf(text: Text, start: number, end: number): DOMRect[] {
  const range = document.createRange();
  range.setStart(text, start);
  range.setEnd(text, end);
  return [...range.getClientRects()];
}

function linesOf(pieces: DOMRect[]): number {
  return new Set(pieces.map(({ top }) => Math.round(top))).size;
}
