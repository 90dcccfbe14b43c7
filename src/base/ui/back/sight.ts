// What the player can see and reach on the page: the questions that both ways of going back ask.
import { clamp } from '../../../game/core/numbers';
import { MV } from '../../../game/core/registry';
import { overlayHasContent } from '../overlays/host';

const SMALLEST_PX = 4;
const FAINTEST = 0.05;
const MAP_TUTORIAL_STEPS = 6;

export function isVisible(element: Element): boolean {
  const box = element.getBoundingClientRect();
  const inView = box.right > 0 && box.bottom > 0 && box.left < innerWidth && box.top < innerHeight;
  return box.width >= SMALLEST_PX && box.height >= SMALLEST_PX && inView && !lineage(element).some(isHidden);
}

/** True when a tap at one of these shares of the way along the element's diagonal would land on it. */
export function isUncovered(element: Element, shares: readonly number[]): boolean {
  const box = element.getBoundingClientRect();
  return shares.some((share) => {
    const x = clamp(box.left + box.width * share, 0, innerWidth - 1);
    const y = clamp(box.top + box.height * share, 0, innerHeight - 1);
    return element.contains(document.elementFromPoint(x, y));
  });
}

/** The element and its ancestors below the root. */
export function lineage(element: Element | null): Element[] {
  return element && element !== document.documentElement ? [element, ...lineage(element.parentElement)] : [];
}

/** True while the sanctuary map is open and busy with nothing that a step back would spoil. */
export function mapIsAtRest(): boolean {
  const map = MV.sanctuaryMap?.();
  if (!map) return false;
  const { tutStep = 0 } = map;
  return !(tutStep >= 1 && tutStep <= MAP_TUTORIAL_STEPS) && !map.placing && !map.selectedFac;
}

export function mapMayBeLeft(): boolean {
  return mapIsAtRest() && !overlayHasContent();
}

function isHidden(element: Element): boolean {
  const { display, visibility, opacity } = getComputedStyle(element);
  return display === 'none' || visibility === 'hidden' || Number.parseFloat(opacity) < FAINTEST;
}
