// Makes any container a proper modal dialog: named, holding the focus, with everything behind it inert.
// Dialogs stack; only the top one answers Tab and Escape.
import { t } from '../../../game/core/texts';
import { findAll, isLaidOut } from '../page';

export interface DialogOptions {
  /** The accessible name, when the container has no heading. */
  label?: string;
  dismissible?: boolean | (() => boolean);
  /** Replaces closing on Escape. */
  onEscape?: () => void;
  onClose?: () => void;
}

export interface DialogHandle {
  el: HTMLElement;
  close(): void;
  /** Call when the content has changed. */
  refresh(): void;
}

interface OpenDialog {
  container: HTMLElement;
  options: DialogOptions;
  /** Finds the focused control again after the content was written anew. */
  focusSelector?: string;
  close(): void;
}

const DIALOG_MARKS = { role: 'dialog', 'aria-modal': 'true', 'data-mvmodal': '', tabindex: '-1' };
const NEVER_INERT =
  'script, style, link, template, iframe, noscript, #mvSplash, #toast, [aria-live], [inert]';
const FOCUSABLE =
  'a[href], button:enabled, input:enabled:not([type="hidden"]), select:enabled, textarea:enabled, [tabindex]:not([tabindex="-1"]), [contenteditable="true"]';
const BUTTON_INPUTS = ['button', 'submit', 'reset', 'checkbox', 'radio', 'range'];

const dialogs: OpenDialog[] = [];
let headingsNamed = 0;
let keyboardWasLast = false;

/** The same functions are never added twice, so this may be called freely. */
export function listenToDialogKeys(): void {
  document.addEventListener('keydown', handleKey, true);
  document.addEventListener('pointerdown', notePointer, true);
}

export function trapFocus(container: HTMLElement, options: DialogOptions = {}): DialogHandle {
  const focusedBefore = document.activeElement;
  const addedMarks = addMissingMarks(container);
  const silenced = makeBackgroundInert(container);
  const dialog: OpenDialog = { container, options, close };
  let nameMark = nameDialog(container, options.label);

  function noteFocus({ target }: Event): void {
    if (target instanceof Element && target !== container) dialog.focusSelector = selectorOf(target);
  }

  function close(): void {
    if (!dialogs.includes(dialog)) return;
    dialogs.splice(dialogs.indexOf(dialog), 1);
    container.removeEventListener('focusin', noteFocus);
    for (const element of silenced) element.removeAttribute('inert');
    for (const mark of addedMarks) container.removeAttribute(mark);
    if (nameMark) container.removeAttribute(nameMark);
    if (focusedBefore instanceof HTMLElement && focusedBefore.isConnected) focus(focusedBefore);
    options.onClose?.();
  }

  function refresh(): void {
    if (!dialogs.includes(dialog)) return;
    if (nameMark) container.removeAttribute(nameMark);
    nameMark = nameDialog(container, options.label);
    if (dialog === dialogs.at(-1)) placeFocus(dialog);
  }

  container.addEventListener('focusin', noteFocus);
  dialogs.push(dialog);
  listenToDialogKeys();
  placeFocus(dialog);
  return { el: container, close, refresh };
}

/** Keeps `container` a dialog for as long as `isOpen` says so. Returns its end. */
export function trapFocusWhile(
  container: HTMLElement,
  isOpen: () => boolean,
  optionsOf: () => DialogOptions,
  changes: MutationObserverInit,
): () => void {
  let dialog: DialogHandle | undefined;
  const release = () => {
    dialog?.close();
    dialog = undefined;
  };
  const follow = () => {
    if (!isOpen()) release();
    else if (dialog) dialog.refresh();
    else dialog = trapFocus(container, optionsOf());
  };
  const observer = new MutationObserver(follow);
  observer.observe(container, changes);
  follow();
  return () => {
    observer.disconnect();
    release();
  };
}

function addMissingMarks(container: HTMLElement): string[] {
  const missing = Object.entries(DIALOG_MARKS).filter(([mark]) => !container.hasAttribute(mark));
  for (const [mark, value] of missing) container.setAttribute(mark, value);
  return missing.map(([mark]) => mark);
}

/** Returns the attribute it added, if any. */
function nameDialog(container: HTMLElement, label?: string): string | undefined {
  if (container.matches('[aria-label], [aria-labelledby]')) return undefined;
  const heading = container.querySelector('h1, h2, h3, h4, [role="heading"]');
  if (!heading) {
    container.setAttribute('aria-label', label ?? t('ui.modal.dialog'));
    return 'aria-label';
  }
  heading.id ||= `mvm-h${++headingsNamed}`;
  container.setAttribute('aria-labelledby', heading.id);
  return 'aria-labelledby';
}

/** Whatever lies above the container stays usable. */
function makeBackgroundInert(container: HTMLElement): Element[] {
  const levelOf = (element: Element) => Number.parseInt(getComputedStyle(element).zIndex, 10) || 0;
  const level = levelOf(container);
  const behind: Element[] = [];
  for (
    let inner: Element = container;
    inner !== document.body && inner.parentElement;
    inner = inner.parentElement
  ) {
    for (const sibling of inner.parentElement.children) {
      if (sibling !== inner && !sibling.matches(NEVER_INERT) && levelOf(sibling) <= level)
        behind.push(sibling);
    }
  }
  for (const element of behind) element.setAttribute('inert', '');
  return behind;
}

function selectorOf(control: Element): string | undefined {
  if (control.id) return `#${CSS.escape(control.id)}`;
  const mark = [...control.attributes].find(({ name }) => name.startsWith('data-'));
  return mark && `[${CSS.escape(mark.name)}="${CSS.escape(mark.value)}"]`;
}

/** Never lands on a text field by itself, which would raise a phone's keyboard. */
function placeFocus({ container, focusSelector }: OpenDialog): void {
  const active = document.activeElement;
  if (active instanceof HTMLIFrameElement || (active !== container && container.contains(active))) return;
  const remembered = focusSelector ? container.querySelector<HTMLElement>(focusSelector) : null;
  const firstControl = keyboardWasLast
    ? focusablesIn(container).find((control) => !isTextField(control))
    : undefined;
  focus(remembered ?? firstControl ?? container);
}

function handleKey(event: KeyboardEvent): void {
  keyboardWasLast = true;
  const dialog = dialogs.at(-1);
  const active = document.activeElement;
  if (!dialog || (active !== document.body && !dialog.container.contains(active))) return;
  if (event.key === 'Escape') dismiss(dialog, event);
  if (event.key === 'Tab') wrapTab(dialog, event);
}

function notePointer(): void {
  keyboardWasLast = false;
}

function dismiss({ options, close }: OpenDialog, event: Event): void {
  const { dismissible = true, onEscape = close } = options;
  if (!(typeof dismissible === 'function' ? dismissible() : dismissible)) return;
  event.preventDefault();
  event.stopPropagation();
  onEscape();
}

function wrapTab({ container }: OpenDialog, event: KeyboardEvent): void {
  const controls = focusablesIn(container);
  if (event.shiftKey) controls.reverse();
  const active = document.activeElement;
  const staysInside =
    controls.length > 0 && active !== controls.at(-1) && active !== container && container.contains(active);
  if (staysInside) return;
  event.preventDefault();
  focus(controls[0] ?? container);
}

function focusablesIn(container: HTMLElement): HTMLElement[] {
  return findAll(FOCUSABLE, container).filter(isLaidOut);
}

function isTextField(control: HTMLElement): boolean {
  return (
    control instanceof HTMLTextAreaElement ||
    (control instanceof HTMLInputElement && !BUTTON_INPUTS.includes(control.type))
  );
}

function focus(element: HTMLElement): void {
  element.focus({ preventScroll: true });
}
