// Where an edge swipe may start, and which panel it would pull away.
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { nav } from '../navigation/state';
import { findAll, pageElement } from '../page';
import { isUncovered, isVisible, lineage, mapIsAtRest, mapMayBeLeft } from './sight';

export interface SwipeTarget {
  /** The control that the swipe presses; none on the sanctuary map, which draws its own. */
  btn: HTMLElement | null;
  panel: HTMLElement;
}

const EDGE_PX = 24;
const PROBE = { beyondEdgePx: 10, fixedX: 44 };
const BACK_CONTROL = '.mv-back-sprite, [aria-label="Back"]';
const CLOSE_CONTROL = '.modal-x, [aria-label="Close"]';
const DIALOG = '.modal, .sheet, .mv-sheet, [role="dialog"]';
const OWNS_DRAGS =
  'input, textarea, select, [contenteditable="true"], [data-no-swipeback], canvas:not(#smCanvas)';
const FULL_SCREEN_SHARE = 0.6;
const STRIP = { rangePx: 2, rangeShare: 0.25 };

let safeInset: number | undefined;

export function edgeZone(): number {
  safeInset ??= measureSafeInset();
  return EDGE_PX + safeInset;
}

export function forgetSafeInset(): void {
  safeInset = undefined;
}

/** What a touch at this point would pull away; null when it starts no swipe. */
export function targetAt(x: number, y: number): SwipeTarget | null {
  if (!funFlags.on('swipeBack') || x > edgeZone() || gameIsInPlay() || isOnMapsBackButton(x, y)) return null;
  const isClaimed = [x, edgeZone() + PROBE.beyondEdgePx, PROBE.fixedX].some((probeX) =>
    lineage(document.elementFromPoint(probeX, y)).some(
      (element) => element.matches(OWNS_DRAGS) || scrollsSideways(element),
    ),
  );
  return isClaimed ? null : currentTarget();
}

export function currentTarget(): SwipeTarget | null {
  const onMap = nav.view === 'sanctuarymap';
  if (onMap && !mapIsAtRest()) return null;
  const btn = findAll(`${BACK_CONTROL}, ${CLOSE_CONTROL}`).findLast(isWayBack);
  if (btn) return { btn, panel: panelOf(btn) };
  return onMap && mapMayBeLeft() ? { btn: null, panel: pageElement('screen') } : null;
}

/** The close button of a small dialog is no way back: only what fills the screen is pulled away. */
function isWayBack(control: HTMLElement): boolean {
  const closesDialog = control.matches(`${CLOSE_CONTROL}, .back-close`) || !control.matches(BACK_CONTROL);
  const dialog = control.closest(DIALOG) ?? control.parentElement?.querySelector(DIALOG);
  if (control.matches(':disabled') || (closesDialog && !(dialog && fillsScreen(dialog)))) return false;
  return isVisible(control) && isUncovered(control, [0.5]);
}

function panelOf(control: HTMLElement): HTMLElement {
  const screen = pageElement('screen');
  if (screen.contains(control)) return screen;
  const around = lineage(control).filter(
    (element): element is HTMLElement => element !== document.body && element instanceof HTMLElement,
  );
  return around.find(fillsScreen) ?? around.at(-1) ?? control;
}

function fillsScreen(element: Element): boolean {
  const { width, height } = element.getBoundingClientRect();
  return width >= innerWidth * FULL_SCREEN_SHARE && height >= innerHeight * FULL_SCREEN_SHARE;
}

function gameIsInPlay(): boolean {
  const coversHalf = (canvas: Element) => {
    const { width, height } = canvas.getBoundingClientRect();
    return width * height >= (innerWidth * innerHeight) / 2 && isVisible(canvas);
  };
  return (
    Boolean(MV.match3d?.busy() || MV.explore?.active()) || findAll('canvas:not(#smCanvas)').some(coversHalf)
  );
}

function isOnMapsBackButton(x: number, y: number): boolean {
  const button = nav.view === 'sanctuarymap' && MV.sanctuaryMap?.()?._backBtn;
  return button
    ? x >= button.x && x <= button.x + button.w && y >= button.y && y <= button.y + button.h
    : false;
}

/** A strip of cards does; a page that merely sticks out a little does not. */
function scrollsSideways(element: Element): boolean {
  const { overflowX, overflowY } = getComputedStyle(element);
  const range = element.scrollWidth - element.clientWidth;
  if (!/auto|scroll/.test(overflowX) || range <= STRIP.rangePx) return false;
  const scrollsDown =
    /auto|scroll/.test(overflowY) && element.scrollHeight - element.clientHeight > STRIP.rangePx;
  return !scrollsDown || range > element.clientWidth * STRIP.rangeShare;
}

function measureSafeInset(): number {
  const probe = document.body.appendChild(document.createElement('div'));
  probe.style.cssText = 'position:fixed;visibility:hidden;width:env(safe-area-inset-left,0px)';
  const inset = probe.offsetWidth;
  probe.remove();
  return inset;
}
