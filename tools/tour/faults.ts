// What can be told of a screen by measuring it. Runs in the page, on the top layer or else on the whole page.
// `data-may-cut` lets a text end in an ellipsis (a stranger's name); `data-may-overlap` marks a map or a scene
// whose controls lie on each other or outside the picture by design.
import { splitWords } from '../../src/base/ui/feel/split-words';
import { topLayer } from '../../src/base/ui/overlays';
import { ENGLISH } from '../../src/locales/en';
import { languageFaults } from './language-faults';

interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

const CONTROLS = 'button, a[href], input, select, textarea, [role="button"], [role="tab"]';
const SLIPS = /\bNaN\b|\bundefined\b|\bnull\b|^false$|\[object |\{\w+\}|<\/?(b|br|span|i|img|svg)\b/;
const KEY_LIKE = /[a-z][\w-]*(\.[\w-]+)+/g;
/** A line's box is taller than its letters. */
const SLACK = { px: 2, ofLineHeight: 0.3, overlapPx: 6 };
/** The root font size up to which two things may overlap by `overlapPx`: beyond it, all grows. */
const LAPTOP_REM = 16;
/** In root font sizes, which grow with the screen: what is smaller, nobody reads or hits at ease. */
const SMALLEST = { letters: 0.69, control: 2.3 };
/** One picture at every size, which nobody has to read. */
const PLAYER_CARD = '.pc';

export function findFaults(): string[] {
  const root = topLayer()?.el ?? document.body;
  const controls = [...root.querySelectorAll(CONTROLS)].filter(
    (control) => isSeen(control) && !control.closest('[data-may-overlap]'),
  );
  const pictures = [...root.querySelectorAll('img')];
  const texts = textsIn(root);
  const faults = [
    ...texts.flatMap(textFaults),
    ...textOverlaps(texts),
    ...controls
      .filter((control) => isCutOff(control.getBoundingClientRect(), control.parentElement, SLACK.px))
      .map((control) => `control is cut off: ${describe(control)}`),
    ...overlaps(controls),
    ...controls.filter(isTooSmall).map((control) => `too small to tap: ${describe(control)}`),
    ...pictures.filter(isBroken).map((image) => `picture does not load: ${image.getAttribute('src')}`),
  ];
  return [...new Set(faults)];
}

function textsIn(root: Element): Text[] {
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  for (let node = walker.nextNode(); node; node = walker.nextNode()) {
    if (node instanceof Text && node.data.trim() && node.parentElement && isSeen(node.parentElement))
      texts.push(node);
  }
  return texts;
}

function textFaults(text: Text): string[] {
  const words = text.data.trim();
  const hasRawKey = words.match(KEY_LIKE)?.some((word) => Object.hasOwn(ENGLISH, word));
  if (hasRawKey || SLIPS.test(words)) return [`not for players' eyes: "${words}"`];
  return [
    ...(text.parentElement ? languageFaults(words, text.parentElement) : []),
    ...splitWords(text).map((word) => `word is split: "${word}" in "${words}"`),
    ...cutFaults(text, words),
    ...(lettersOf(text) < SMALLEST.letters ? [`too small to read: "${words}"`] : []),
  ];
}

/** As drawn, in root font sizes. */
function lettersOf({ parentElement: holder }: Text): number {
  if (!holder || isOnlySpoken(holder) || holder.closest(PLAYER_CARD)) return Number.POSITIVE_INFINITY;
  const size = Number.parseFloat(getComputedStyle(holder).fontSize);
  // Of no size at all is what a picture stands for.
  return size ? (size * scaleOf(holder)) / rootFontSize() : Number.POSITIVE_INFINITY;
}

function scaleOf(element: Element): number {
  if (element instanceof SVGGraphicsElement) return element.getScreenCTM()?.a ?? 1;
  if (!(element instanceof HTMLElement) || !element.offsetWidth) return 1;
  return element.getBoundingClientRect().width / element.offsetWidth;
}

function isTooSmall(control: Element): boolean {
  const { width, height } = (control.closest('label') ?? control).getBoundingClientRect();
  return Math.min(width, height) < SMALLEST.control * rootFontSize();
}

function cutFaults(text: Text, words: string): string[] {
  if (text.parentElement?.closest('[data-may-cut], [data-may-overlap], .sr-only')) return [];
  const range = document.createRange();
  range.selectNode(text);
  const lines = [...range.getClientRects()];
  const isCut = lines.some((line) => isCutOff(line, text.parentElement, line.height * SLACK.ofLineHeight));
  if (isCut) return [`text is cut off: "${words}"`];
  return lines.some((line) => runsOut(line, text.parentElement))
    ? [`text leaves its button: "${words}"`]
    : [];
}

function runsOut(line: Box, holder: Element | null): boolean {
  const button = holder?.closest('button, [role="button"], [role="tab"]')?.getBoundingClientRect();
  return !!button && (line.left < button.left - SLACK.px || line.right > button.right + SLACK.px);
}

/** What lies in a scrolling box can be scrolled to, so from there on only that box counts. */
function isCutOff(box: Box, holder: Element | null, slackDown: number): boolean {
  const exceedsAcross = (frame: Box) =>
    box.left < frame.left - SLACK.px || box.right > frame.right + SLACK.px;
  const exceedsDown = (frame: Box) =>
    box.top < frame.top - slackDown || box.bottom > frame.bottom + slackDown;
  let [countsAcross, countsDown] = [true, true];
  for (const ancestor of lineage(holder)) {
    const { overflowX, overflowY } = getComputedStyle(ancestor);
    const frame = ancestor.getBoundingClientRect();
    countsAcross &&= !scrollsAcross(ancestor);
    countsDown &&= !scrolls(overflowY);
    if (countsAcross && overflowX !== 'visible' && exceedsAcross(frame)) return true;
    if (countsDown && overflowY !== 'visible' && exceedsDown(frame)) return true;
  }
  const screen = { left: 0, top: 0, right: innerWidth, bottom: innerHeight };
  return (countsAcross && exceedsAcross(screen)) || (countsDown && exceedsDown(screen));
}

function overlaps(controls: Element[]): string[] {
  const boxes = controls.map(seenBoxOf);
  const slack = overlapSlack();
  return controls.flatMap((one, index) =>
    controls.flatMap((other, otherIndex) => {
      if (otherIndex <= index || one.contains(other)) return [];
      const { left, top, right, bottom } = intersection(boxes[index], boxes[otherIndex]);
      const liesOn = Math.min(right - left, bottom - top) > slack && !passesBehind(one, other);
      return liesOn ? `controls overlap: ${describe(one)} and ${describe(other)}` : [];
    }),
  );
}

/** A list may run on behind the tabs, if it can be scrolled until each of its controls is free. */
function passesBehind(control: Element, tab: Element): boolean {
  const list = lineage(control).find(doesScroll);
  if (!list || !tab.closest('#bottomnav')) return false;
  const wayLeft = list.scrollHeight - list.clientHeight - list.scrollTop;
  return control.getBoundingClientRect().bottom - wayLeft <= tab.getBoundingClientRect().top;
}

/** Only of texts that move together: a bar or a toast may lie on what is behind it. */
function textOverlaps(texts: Text[]): string[] {
  const lines = texts
    .filter(
      ({ parentElement }) => !parentElement?.closest('[data-may-overlap]') && !isOnlySpoken(parentElement),
    )
    .flatMap((text) => {
      const ancestors = lineage(text.parentElement);
      const frame = ancestors.find(doesScroll) ?? ancestors.at(-1);
      const range = document.createRange();
      range.selectNode(text);
      return [...range.getClientRects()].map((line) => ({
        text,
        frame,
        box: seenPartOf(line, text.parentElement),
      }));
    });
  const slack = overlapSlack();
  return lines.flatMap((one, index) =>
    lines.slice(index + 1).flatMap((other) => {
      if (one.text === other.text || one.frame !== other.frame) return [];
      const { left, top, right, bottom } = intersection(one.box, other.box);
      const isOn = right - left > slack && bottom - top > (one.box.bottom - one.box.top) * SLACK.ofLineHeight;
      return isOn ? [`texts overlap: "${one.text.data.trim()}" and "${other.text.data.trim()}"`] : [];
    }),
  );
}

function overlapSlack(): number {
  return SLACK.overlapPx * Math.max(1, rootFontSize() / LAPTOP_REM);
}

function rootFontSize(): number {
  return Number.parseFloat(getComputedStyle(document.documentElement).fontSize);
}

function seenBoxOf(element: Element): Box {
  return seenPartOf(element.getBoundingClientRect(), element.parentElement);
}

function seenPartOf(box: Box, holder: Element | null): Box {
  return lineage(holder)
    .filter((ancestor) => getComputedStyle(ancestor).overflow !== 'visible')
    .map((ancestor): Box => ancestor.getBoundingClientRect())
    .reduce(intersection, box);
}

function intersection(one: Box, other: Box): Box {
  return {
    left: Math.max(one.left, other.left),
    top: Math.max(one.top, other.top),
    right: Math.min(one.right, other.right),
    bottom: Math.min(one.bottom, other.bottom),
  };
}

/** Up to the first fixed box, which nothing around it clips. */
function lineage(element: Element | null): Element[] {
  if (!element || element === document.body) return [];
  return getComputedStyle(element).position === 'fixed'
    ? [element]
    : [element, ...lineage(element.parentElement)];
}

/** What scrolls up and down is not meant to scroll sideways too, though its style says both. */
function scrollsAcross(element: Element): boolean {
  const { overflowX, overflowY } = getComputedStyle(element);
  const isDownOnly = scrolls(overflowY) && element.scrollHeight > element.clientHeight + SLACK.overlapPx;
  return scrolls(overflowX) && !isDownOnly;
}

function doesScroll(element: Element): boolean {
  const { overflowX, overflowY } = getComputedStyle(element);
  return scrolls(overflowX) || scrolls(overflowY);
}

function scrolls(overflow: string): boolean {
  return overflow === 'auto' || overflow === 'scroll';
}

function isSeen(element: Element): boolean {
  return (
    element.checkVisibility({ opacityProperty: true, visibilityProperty: true }) &&
    !element.closest('[inert]')
  );
}

/** Clipped away, and there for screen readers alone. */
function isOnlySpoken(element: Element | null): boolean {
  return lineage(element).some((ancestor) => getComputedStyle(ancestor).clipPath === 'inset(50%)');
}

function isBroken(image: HTMLImageElement): boolean {
  return image.hasAttribute('src') && image.complete && image.naturalWidth === 0;
}

function describe(control: Element): string {
  const words = control.ariaLabel ?? control.textContent.replace(/\s+/g, ' ').trim();
  return `"${words.slice(0, 30) || control.id || control.className}"`;
}
