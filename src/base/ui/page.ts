// The fixed elements of the app page (see index.html), and small questions about any element.

export function byId(id: string): HTMLElement | null {
  return document.getElementById(id);
}

/** For elements that the page's own markup guarantees. */
export function pageElement(id: string): HTMLElement {
  const element = byId(id);
  if (!element) throw new Error(`The page has no #${id}`);
  return element;
}

/** The element with this id; made at the end of the body when the page has none. */
export function elementOrNew(id?: string): HTMLElement {
  const present = id ? byId(id) : null;
  if (present) return present;
  const element = document.body.appendChild(document.createElement('div'));
  if (id) element.id = id;
  return element;
}

export function findAll(selector: string, root: ParentNode = document): HTMLElement[] {
  return [...root.querySelectorAll<HTMLElement>(selector)];
}

/** The nearest element around an event's target that matches. */
export function closestTo({ target }: Event, selector: string): HTMLElement | null {
  return target instanceof Element ? target.closest<HTMLElement>(selector) : null;
}

/** The element and its ancestors below the root. */
export function lineage(element: Element | null): Element[] {
  return element && element !== document.documentElement ? [element, ...lineage(element.parentElement)] : [];
}

/** Shown means: left to the style sheet. */
export function showElement(element: HTMLElement | null, shown: boolean): void {
  if (element) element.style.display = shown ? '' : 'none';
}

export function isLaidOut(element: Element | null): boolean {
  return element !== null && element.getClientRects().length > 0;
}

export function rootHasClass(className: string): boolean {
  return document.documentElement.classList.contains(className);
}

/** Joins the class names that are given; false and empty ones drop out. */
export function classes(...names: (string | false | null | undefined)[]): string {
  return names.filter(Boolean).join(' ');
}
