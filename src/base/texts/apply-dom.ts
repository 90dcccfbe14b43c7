// Translates a page's static markup, which is written in English and marked with data-i18n attributes.
import { currentLanguage, t, tk } from '../../game/core/texts';

const TEXT_MARK = 'data-i18n';
const ATTRIBUTE_MARKS = {
  'data-i18n-title': 'title',
  'data-i18n-aria': 'aria-label',
  'data-i18n-ph': 'placeholder',
  'data-i18n-alt': 'alt',
} as const;
const MARKED = [TEXT_MARK, ...Object.keys(ATTRIBUTE_MARKS)].map((mark) => `[${mark}]`).join(',');

/** Labels that style sheets show as generated content, through `--l-<name>`. */
const STYLE_LABELS = [
  'missions',
  'daily',
  'rooms',
  'passes',
  'season',
  'passes1',
  'passes2',
  'change',
  'new',
] as const;

/** Returns the number of marked elements. */
export function applyDom(root: Document | Element | null): number {
  if (!root || currentLanguage() === 'en') return 0;
  const marked = [...root.querySelectorAll(MARKED)];
  if ('documentElement' in root) setStyleLabels(root.documentElement);
  else if (root.matches(MARKED)) marked.unshift(root);
  marked.forEach(translateElement);
  return marked.length;
}

function setStyleLabels(pageRoot: HTMLElement): void {
  for (const name of STYLE_LABELS) {
    pageRoot.style.setProperty(`--l-${name}`, JSON.stringify(t(`css.label.${name}`)));
  }
}

function translateElement(element: Element): void {
  const textKey = element.getAttribute(TEXT_MARK);
  if (textKey) replaceWords(element, tk(textKey));
  for (const [mark, attribute] of Object.entries(ATTRIBUTE_MARKS)) {
    const key = element.getAttribute(mark);
    if (key) element.setAttribute(attribute, tk(key));
  }
}

/** Leaves icons and the white space around the words where they are. */
function replaceWords(element: Element, text: string): void {
  const words = [...element.childNodes].find(
    (node) => node.nodeType === Node.TEXT_NODE && node.nodeValue?.trim(),
  );
  if (words?.nodeValue) words.nodeValue = words.nodeValue.replace(words.nodeValue.trim(), () => text);
  else if (element.childElementCount === 0) element.textContent = text;
}
