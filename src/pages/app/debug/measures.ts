// Hooks that measure the page and leave their findings in local storage, where a device's test driver reads them.

import { localStore } from '../../../base/platform/storage';
import { byId, findAll, lineage, rootHasClass } from '../../../base/ui/page';
import { keys } from '../../../game/core/keys';
import { messageOf } from '../../../game/core/report';

/**
 * Each hook reads the live layout and computed styles and writes what it finds to local storage as
 * text. The window dump has a key of its own, while the other hooks go through store and share one
 * key, so a finding must be read before the next of them runs. The describing helpers reduce an
 * element to a few short plain values, which keeps the JSON small enough to read.
 */
const ANCESTORS = 6;
/**
 * Longest text kept of each kind, in characters. An image source keeps its end, where the file
 * name stands; the others keep their beginning.
 */
const CUT = { classes: 60, paintedClasses: 50, text: 30, background: 40, source: 60 };

export const MEASURES = {
  mvDebugDump: () =>
    localStore.setJson(keys.debugDump, {
      w: innerWidth,
      h: innerHeight,
      dpr: devicePixelRatio,
      land: rootHasClass('pilot-landscape'),
      pad: rootHasClass('mv-pad'),
      mq: matchMedia('(orientation: landscape)').matches,
    }),
  // The point is in CSS pixels of the viewport. Opacity is listed for each ancestor because it is
  // not inherited: under a faded parent an element still reports 1.
  mvDebugPoint: (x: number, y: number) =>
    store(() =>
      lineage(document.elementFromPoint(x, y))
        .slice(0, ANCESTORS)
        .map((element) => ({
          ...describe(element, CUT.classes),
          opacity: getComputedStyle(element).opacity,
        })),
    ),
  mvDebugSplash: () => store(describeSplash),
  mvDebugFonts: (selectors: string[]) =>
    store(() => Object.fromEntries(selectors.map((selector) => [selector, describeFont(selector)]))),
  mvDebugRect: (x1: number, y1: number, x2: number, y2: number) =>
    store(() =>
      findAll('*')
        .filter((element) => isPainted(element) && overlaps(element, x1, y1, x2, y2))
        .map(describePainted),
    ),
};

/**
 * Takes a function so that the measuring itself runs inside the try: a malformed selector, for
 * one, throws and is stored as an ERR text. A finding that is already a string is stored without
 * JSON quotes.
 */
function store(measure: () => unknown): void {
  try {
    const finding = measure();
    localStore.set(keys.debugPoint, typeof finding === 'string' ? finding : JSON.stringify(finding));
  } catch (error) {
    localStore.set(keys.debugPoint, `ERR:${messageOf(error)}`);
  }
}

function describe(element: Element, classLength: number) {
  const { backgroundColor: bg, zIndex: z, position: pos } = getComputedStyle(element);
  // Read as an attribute because className of an SVG element is an object, not a string. A missing
  // or empty class becomes null.
  const cls = element.getAttribute('class')?.slice(0, classLength) || null;
  return { tag: element.tagName, id: element.id || null, cls, rect: rectOf(element), bg, z, pos };
}

function describePainted(element: Element) {
  // A picture that is complete with a natural width of 0 has failed, unlike one that is still
  // loading.
  const image =
    element instanceof HTMLImageElement
      ? { src: element.src.slice(-CUT.source), complete: element.complete, naturalW: element.naturalWidth }
      : {};
  const bgImg = getComputedStyle(element).backgroundImage.slice(0, CUT.background);
  return { ...describe(element, CUT.paintedClasses), bgImg, ...image };
}

function describeSplash() {
  const splash = byId('mvSplash');
  if (!splash) return 'no #mvSplash (already removed)';
  const { opacity, visibility, display, animationName, animationPlayState } = getComputedStyle(splash);
  const look = { opacity, visibility, display, animationName, animationPlayState };
  return { present: true, ...look, rect: rectOf(splash), timeSincePageShow: performance.now() };
}

function describeFont(selector: string) {
  const element = document.querySelector(selector);
  if (!element) return null;
  const { fontSize: fs, fontWeight: fw, color } = getComputedStyle(element);
  return { text: element.textContent?.trim().slice(0, CUT.text), fs, fw, color };
}

function isPainted(element: Element): boolean {
  const { backgroundColor, backgroundImage } = getComputedStyle(element);
  // A computed background that is fully transparent reads as this exact string. Elements that show
  // only text or a border do not count as painted.
  return (
    element.matches('img, canvas, svg, video') ||
    backgroundColor !== 'rgba(0, 0, 0, 0)' ||
    backgroundImage !== 'none'
  );
}

function overlaps(element: Element, x1: number, y1: number, x2: number, y2: number): boolean {
  const { left, top, right, bottom, width, height } = element.getBoundingClientRect();
  // Expects x1 below x2 and y1 below y2. Edges that merely touch do not overlap: with x2 at 100,
  // an element whose left is 100 is left out.
  return width > 0 && height > 0 && right > x1 && left < x2 && bottom > y1 && top < y2;
}

function rectOf(element: Element) {
  const { x, y, width, height } = element.getBoundingClientRect();
  return { x: Math.round(x), y: Math.round(y), w: Math.round(width), h: Math.round(height) };
}
