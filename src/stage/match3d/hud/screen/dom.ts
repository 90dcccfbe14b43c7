// How the HUD makes and moves its elements. Words always enter as text nodes, since some are other players' names.

import { assetUrl } from '../../../../base/platform/assets';
import { restartClass, setStyle } from '../../../../base/ui/dom-writes';
import { drawing, type Markup, renderInto } from '../../../../base/ui/html';

/** By element and class, when the class goes again. */
const flashEnds = new WeakMap<HTMLElement, Map<string, ReturnType<typeof setTimeout>>>();

export function add<Tag extends keyof HTMLElementTagNameMap>(
  parent: Element,
  tag: Tag,
  className = '',
  text = '',
): HTMLElementTagNameMap[Tag] {
  const element = parent.appendChild(document.createElement(tag));
  if (className) element.className = className;
  if (text) element.textContent = text;
  return element;
}

/** An element that starts hidden. */
export function addHidden(parent: Element, className: string): HTMLElement {
  const element = add(parent, 'div', className);
  element.hidden = true;
  return element;
}

/** An icon, or the SVG text of one of our own drawings. */
export function addDrawing(parent: Element, svg: Markup | string, className = ''): HTMLElement {
  const element = add(parent, 'span', `drawing ${className}`);
  renderInto(element, typeof svg === 'string' ? drawing(svg) : svg);
  return element;
}

/** A decoration that is dropped when its file is missing. */
export function addPicture(parent: Element, className = ''): HTMLImageElement {
  const image = add(parent, 'img', className);
  image.alt = '';
  image.draggable = false;
  image.addEventListener('error', () => show(image, false));
  return image;
}

export function setPicture(image: HTMLImageElement, path: string): void {
  const url = assetUrl(path);
  if (image.getAttribute('src') === url) return;
  image.src = url;
  show(image, true);
}

/** A line of text with an optional smaller one below. */
export function setLines(element: HTMLElement, text: string, sub = ''): void {
  element.textContent = text;
  if (sub) add(element, 'small', '', sub);
}

/** Answers with `shown`, so that callers can skip the rest for a hidden element. */
export function show(element: HTMLElement, shown: boolean): boolean {
  if (element.hidden === shown) element.hidden = !shown;
  return shown;
}

export function moveTo(element: HTMLElement, x: number, y: number): void {
  setStyle(element, 'translate', `${x.toFixed(1)}px ${y.toFixed(1)}px`);
}

export function turnTo(element: HTMLElement, radians: number): void {
  setStyle(element, 'rotate', `${radians.toFixed(2)}rad`);
}

export function setOpacity(element: HTMLElement, opacity: number): void {
  setStyle(element, 'opacity', opacity >= 1 ? '1' : opacity <= 0 ? '0' : opacity.toFixed(2));
}

export function setFill(bar: HTMLElement, share: number): void {
  setStyle(bar, 'transform', `scaleX(${Math.max(0, share).toFixed(3)})`);
}

/** Plays a class's animation once, and takes the class off: a looping one can go on, and the next flash starts freely. */
export function flash(element: HTMLElement, className: string, ms = 300): void {
  restartClass(element, className);
  const ends = flashEnds.get(element) ?? new Map<string, ReturnType<typeof setTimeout>>();
  flashEnds.set(element, ends);
  clearTimeout(ends.get(className));
  ends.set(
    className,
    setTimeout(() => element.classList.remove(className), ms),
  );
}

export function cssPicture(path: string): string {
  return `url("${assetUrl(path)}")`;
}

export function typeIconPath(type: string): string {
  return `/assets/icons/types/${encodeURIComponent(type)}.webp`;
}

/** Calls `render` only for a value that differs from the last, so that an unchanged frame builds no text. */
export function onChange<Value>(render: (value: Value, first: boolean) => void): (value: Value) => void {
  let last: Value | undefined;
  let first = true;
  return (value) => {
    if (!first && value === last) return;
    last = value;
    render(value, first);
    first = false;
  };
}
