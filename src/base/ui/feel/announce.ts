// Says to a screen reader what everybody else sees as an animation.
import { setFields } from '../../../game/core/records';
import { elementOrNew } from '../page';

/** A region is heard only when its text changes after it has come to the page; so is the same text once more. */
const SPEAK_AFTER_MS = 100;

let timer: ReturnType<typeof setTimeout> | undefined;

export function announce(text: string): void {
  const region = setFields(elementOrNew('announcer'), { className: 'sr-only', role: 'status' });
  region.textContent = '';
  clearTimeout(timer);
  timer = setTimeout(() => {
    region.textContent = text;
  }, SPEAK_AFTER_MS);
}
