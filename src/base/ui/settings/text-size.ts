// Large text. The tokens scale all lettering; this pass then lifts whatever is still below a readable minimum.
import { attempt } from '../../../game/core/report';
import { fontSizeOf, overflows } from '../feel/fit-labels';
import { findAll, isLaidOut, rootHasClass } from '../page';

export const TEXT_SIZES = ['default', 'large', 'xl'] as const;
export type TextSize = (typeof TEXT_SIZES)[number];

const MINIMUM_PX = { large: 13.5, xl: 15 };
/** Anything smaller is decoration, not text to read. */
const DECORATION_PX = 7;
const NEAR_ENOUGH_PX = 0.25;
const SETTLE_MS = 80;
const SCOPES = '#screen, .mv-layer';
const EXCLUDED = 'canvas, svg, [data-ts-fixed], [data-fit]';

let observer: MutationObserver | undefined;
let pendingPass: ReturnType<typeof setTimeout> | undefined;

/** Undoes earlier passes, then keeps the page at `size` as its content changes. */
export function raiseSmallText(size: TextSize): void {
  observer?.disconnect();
  clearTimeout(pendingPass);
  pendingPass = undefined;
  for (const element of findAll('[data-tsf]')) {
    restoreSize(element);
    delete element.dataset.tsf;
  }
  if (size === 'default') return;
  const pass = () => {
    pendingPass = undefined;
    attempt('a11y.textSize', () => raiseTo(MINIMUM_PX[size] * tabletScale()));
  };
  observer = new MutationObserver((changes) => {
    if (changes.some(touchesScope)) pendingPass ??= setTimeout(pass, SETTLE_MS);
  });
  observer.observe(document.body, { childList: true, subtree: true });
  pass();
}

function raiseTo(minimum: number): void {
  const inScope = findAll(SCOPES)
    .filter(isLaidOut)
    .flatMap((scope) => findAll(':not([data-tsf])', scope));
  const tooSmall = [...new Set(inScope)].filter((element) => {
    if (!hasOwnText(element) || element.closest(EXCLUDED)) return false;
    const size = fontSizeOf(element);
    return size >= DECORATION_PX && size < minimum - NEAR_ENOUGH_PX;
  });
  for (const { dataset, style } of tooSmall) {
    dataset.tsf = `${style.fontSize}|${style.getPropertyPriority('font-size')}`;
    style.setProperty('font-size', `${minimum}px`, 'important');
  }
  // A label that would now be cut off is better small. It keeps its mark, so later passes leave it alone.
  const cutOff = tooSmall.filter(
    (element) => overflows(element) && getComputedStyle(element).textOverflow === 'ellipsis',
  );
  for (const element of cutOff) restoreSize(element);
}

function restoreSize({ dataset, style }: HTMLElement): void {
  const [size, priority] = (dataset.tsf ?? '').split('|');
  style.setProperty('font-size', size, priority);
}

function hasOwnText(element: Element): boolean {
  return [...element.childNodes].some((node) => node.nodeType === Node.TEXT_NODE && node.nodeValue?.trim());
}

function touchesScope({ target }: MutationRecord): boolean {
  return target === document.body || (target instanceof Element && target.closest(SCOPES) !== null);
}

function tabletScale(): number {
  return (rootHasClass('mv-pad') && Number(document.documentElement.style.getPropertyValue('--pad-r'))) || 1;
}
