// Writes for elements that are refreshed every frame: the page's layout is touched only when a value really changes.

const texts = new WeakMap<Element, string>();
const styles = new WeakMap<Element, Map<string, string>>();
let restarts: { element: HTMLElement; className?: string }[] = [];

export function setText(element: Element, text: string): void {
  if (texts.get(element) === text) return;
  texts.set(element, text);
  element.textContent = text;
}

/** `property` is a custom property ("--fill") or a style name in either spelling ("z-index", "zIndex"). */
export function setStyle(element: HTMLElement | SVGElement, property: string, value: string): void {
  let written = styles.get(element);
  if (!written) {
    written = new Map();
    styles.set(element, written);
  }
  if (written.get(property) === value) return;
  written.set(property, value);
  if (property.startsWith('--')) element.style.setProperty(property, value);
  else Reflect.set(element.style, property, value);
}

/** Plays the animation of a class again from its start. */
export function restartClass(element: HTMLElement, className: string): void {
  element.classList.remove(className);
  queueRestart(element, className);
}

/** Plays the element's own animation again from its start. */
export function restartAnimation(element: HTMLElement): void {
  element.style.animation = 'none';
  queueRestart(element);
}

function queueRestart(element: HTMLElement, className?: string): void {
  if (restarts.push({ element, className }) === 1) queueMicrotask(flushRestarts);
}

function flushRestarts(): void {
  const due = restarts;
  restarts = [];
  // One forced layout lets the browser see all the removals, however many elements restart.
  void due[0].element.offsetWidth;
  for (const { element, className } of due) {
    if (className) element.classList.add(className);
    else element.style.animation = '';
  }
}
