// Shrinks one-line labels that are too long for their place. A label asks for it with `data-fit`, whose value may
// be the smallest size in pixels; with the class `wraps` it takes several lines, but never breaks a word. Screens and
// layers are fitted after every drawing.
import { findAll } from '../page';
import { forgetWholeWords, keepWordsWhole } from './split-words';

const SMALLEST_PX = 9;
const USUAL_PX = 16;
const MEASURING_ERROR_PX = 0.05;
const MOST_TRIES = 3;

/** The text for which a label was last fitted. */
let fitted = new WeakMap<Element, string | null>();

/** Everything is measured before anything is changed, so the page is laid out once; again only for what was shrunk. */
export function fitLabels(root: ParentNode): void {
  const labels = findAll('[data-fit]', root).filter((label) => fitted.get(label) !== label.textContent);
  for (const label of labels) label.style.fontSize = '';
  const measured = labels
    .filter((label) => label.clientWidth > 0)
    .map((label) => ({ label, size: isCut(label) ? fittingSize(label) : 0 }));
  for (const { label, size } of measured) {
    fitted.set(label, label.textContent);
    if (size) label.style.fontSize = `${size}px`;
  }
  // Where letters take whole pixels, small ones are wider than their share.
  let tooLong = measured.filter(({ label, size }) => size && isCut(label));
  for (let tries = 0; tooLong.length && tries < MOST_TRIES; tries++) {
    const smaller = tooLong.map(({ label }) => ({ label, size: fittingSize(label) }));
    for (const { label, size } of smaller) label.style.fontSize = `${size}px`;
    tooLong = smaller.filter(({ label }) => isCut(label));
  }
  keepWordsWhole(root);
}

/** When the page's size or its fonts have changed. */
export function refitLabels(): void {
  fitted = new WeakMap();
  forgetWholeWords();
  fitLabels(document);
}

export function overflows(label: Element): boolean {
  return label.scrollWidth > label.clientWidth;
}

function isCut(label: HTMLElement): boolean {
  return overflows(label) || isBarelyCut(label);
}

/**
 * By less than the whole pixels in which `overflows` is measured, yet the last letters give way to dots. A label that is
 * as wide as its words has a fraction of a pixel, too, and is not cut: so its room is measured as finely.
 */
function isBarelyCut(label: HTMLElement): boolean {
  const words = document.createRange();
  words.selectNodeContents(label);
  const { width } = label.getBoundingClientRect();
  const { offsetWidth, clientWidth } = label;
  // An entrance can be scaling the page.
  const scale = Math.abs(width - offsetWidth) < 1 ? 1 : width / offsetWidth;
  const room = width - scale * (offsetWidth - clientWidth + paddingOf(label));
  return words.getBoundingClientRect().width > room + MEASURING_ERROR_PX;
}

function paddingOf(label: HTMLElement): number {
  const { paddingLeft, paddingRight } = getComputedStyle(label);
  return (Number.parseFloat(paddingLeft) || 0) + (Number.parseFloat(paddingRight) || 0);
}

export function fontSizeOf(label: Element): number {
  return Number.parseFloat(getComputedStyle(label).fontSize) || USUAL_PX;
}

function fittingSize(label: HTMLElement): number {
  const padding = paddingOf(label);
  const pictures = findAll('img', label).reduce((sum, picture) => sum + picture.offsetWidth, 0);
  // Widths are rounded to whole pixels, so one is kept in hand. A picture among the words keeps its size.
  const share = (label.clientWidth - padding - pictures - 1) / (label.scrollWidth - padding / 2 - pictures);
  return Math.max(Number(label.dataset.fit) || SMALLEST_PX, Math.floor(fontSizeOf(label) * share * 2) / 2);
}
