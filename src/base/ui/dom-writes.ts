// Writes for elements that are refreshed every frame: the page's layout is touched only when a value really changes.

const texts = new WeakMap<Element, string>();
const styles = new WeakMap<Element, Map<string, string>>();
let restarts: { element: HTMLElement; className: string }[] = [];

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

/**
 * Plays the animation of a class again from its start. While a fight runs, take the class off when it has played
 * (as `flash` does): put on anew it starts by itself, and only one that is still there has to be seen to go first.
 */
export function restartClass(element: HTMLElement, className: string): void {
  const isDue = restarts.some((restart) => restart.element === element && restart.className === className);
  if (isDue) return;
  if (!element.classList.contains(className)) {
    element.classList.add(className);
    return;
  }
  element.classList.remove(className);
  if (restarts.push({ element, className }) === 1) queueMicrotask(flushRestarts);
}

/** Plays the animations of a small element again from their start: what is put into the page begins anew. */
export function restartAnimation(element: HTMLElement): void {
  const { parentNode, nextSibling } = element;
  element.remove();
  parentNode?.insertBefore(element, nextSibling);
}

function flushRestarts(): void {
  const due = restarts;
  restarts = [];
  // One forced layout lets the browser see all the removals, however many elements restart.
  void due[0].element.offsetWidth;
  for (const { element, className } of due) element.classList.add(className);
}
