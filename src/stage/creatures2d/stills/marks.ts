// The marks by which the art modules hand an image on, and the hold that hides it while its still loads.
import { setFields } from '../../../game/core/records';

/** "3d": shows, or is about to show, a still. "2d": stays painted. Either lifts the page's hiding rule. */
type Decision = '3d' | '2d';

export const MIRROR_CLASS = 'cd2-faceflip';
export const PRISM_SOURCE = '--pz-src';

const keptVisibility = new WeakMap<HTMLElement, string>();

export function prismWrapperOf(element: Element): HTMLElement | null {
  return element.closest<HTMLElement>('.pz-art');
}

export function decide(element: HTMLElement, decision: Decision): void {
  for (const marked of withPrismWrapper(element)) marked.dataset.s3d = decision;
}

export function hold(image: HTMLElement): void {
  for (const element of withPrismWrapper(image)) {
    if (element.dataset.stillHold) continue;
    keptVisibility.set(element, element.style.visibility === 'hidden' ? '' : element.style.visibility);
    element.dataset.stillHold = '1';
    element.style.visibility = 'hidden';
  }
}

export function release(image: HTMLElement): void {
  for (const element of withPrismWrapper(image)) {
    if (!element.dataset.stillHold) continue;
    delete element.dataset.stillHold;
    element.style.visibility = keptVisibility.get(element) ?? '';
  }
}

/** A hat overlay is fitted to the painted art, so it must not lie on a still. */
export function hideHatOverlay(image: Element, hidden: boolean): void {
  const wrapper = image.closest('.mv-hatwrap');
  if (hidden) wrapper?.setAttribute('data-s3d-hat', '1');
  else wrapper?.removeAttribute('data-s3d-hat');
}

export function unmark(element: HTMLElement, ...marks: string[]): void {
  for (const mark of marks) delete element.dataset[mark];
}

/** Such an image belongs to the live viewer that lies over it. */
export function isUnderViewer(element: Element): boolean {
  return element.nextElementSibling?.classList.contains('mv-pedestal3d') ?? false;
}

export function cssUrl(address: string): string {
  return `url(${JSON.stringify(new URL(address, document.baseURI).href)})`;
}

/** The root, when it matches, and everything inside it that does. */
export function matchingIn(root: ParentNode, selector: string): HTMLElement[] {
  const inside = [...root.querySelectorAll<HTMLElement>(selector)];
  return root instanceof HTMLElement && root.matches(selector) ? [root, ...inside] : inside;
}

export function addedElements(changes: readonly MutationRecord[]): HTMLElement[] {
  return changes.flatMap((change) => [...change.addedNodes]).filter((node) => node instanceof HTMLElement);
}

/** Fetches a picture out of sight, so that a shown one only ever changes to one that has arrived. */
export function preload(address: string, onLoad: () => void, onError: () => void): void {
  setFields(new Image(), { onload: onLoad, onerror: onError }).src = address;
}

/** The `on` of the event that tells of a changed 3D preference; undefined when it says nothing. */
export function onPreference(listener: (on: boolean) => void): void {
  window.addEventListener('mv3d-pref', (event) => {
    if (event instanceof CustomEvent && event.detail) listener(Boolean(event.detail.on));
  });
}

function withPrismWrapper(element: HTMLElement): HTMLElement[] {
  const wrapper = prismWrapperOf(element);
  return wrapper ? [element, wrapper] : [element];
}
