// The keyboard's focus inside a dialog.
import { findAll, isLaidOut } from '../page';

const FOCUSABLE =
  'a[href], button:not(:disabled), input:not(:disabled, [type="hidden"]), select:not(:disabled), textarea:not(:disabled), summary, [tabindex]:not([tabindex="-1"])';
/** What is folded away keeps its place in the layout. */
const OUT_OF_REACH = '[inert], details:not([open]) > :not(summary)';

/** Leaves a focus alone that is inside already. A control asks for it with `autofocus`; else the container takes it. */
export function focusInside(container: HTMLElement): void {
  if (container.contains(document.activeElement)) return;
  container.querySelector<HTMLElement>('[autofocus]')?.focus({ preventScroll: true });
  if (!container.contains(document.activeElement)) container.focus({ preventScroll: true });
}

export function keepTabInside(container: HTMLElement, event: KeyboardEvent): void {
  if (event.key !== 'Tab') return;
  const controls = findAll(FOCUSABLE, container).filter(
    (control) => isLaidOut(control) && !control.closest(OUT_OF_REACH),
  );
  if (event.shiftKey) controls.reverse();
  const active = document.activeElement;
  if (controls.length > 0 && active !== controls.at(-1) && active !== container) return;
  event.preventDefault();
  (controls[0] ?? container).focus();
}
