// The keyboard's focus inside a dialog.
import { findAll, isLaidOut } from '../page';

const FOCUSABLE =
  'a[href], button:enabled, input:enabled:not([type="hidden"]), select:enabled, textarea:enabled, [tabindex]:not([tabindex="-1"])';

/** Leaves a focus alone that is inside already. A control asks for it with `autofocus`; else the container takes it. */
export function focusInside(container: HTMLElement): void {
  if (container.contains(document.activeElement)) return;
  container.querySelector<HTMLElement>('[autofocus]')?.focus({ preventScroll: true });
  if (!container.contains(document.activeElement)) container.focus({ preventScroll: true });
}

export function keepTabInside(container: HTMLElement, event: KeyboardEvent): void {
  if (event.key !== 'Tab') return;
  const controls = findAll(FOCUSABLE, container).filter(isLaidOut);
  if (event.shiftKey) controls.reverse();
  const active = document.activeElement;
  if (controls.length > 0 && active !== controls.at(-1) && active !== container) return;
  event.preventDefault();
  (controls[0] ?? container).focus();
}
