// Who has just fought may go on hammering at the attack stick or key. What then lies under the thumb, or has the focus,
// must not take that for an answer.
import type { Lifetime } from '../../platform/lifetime';

/** At first until it has been seen; after a press that came too early, until the hammering is over. */
const REST_MS = { first: 1000, afterPress: 1400 };
const PRESSING_KEYS = [' ', 'Enter'];

/** Keeps `buttons` out of reach at first. `then` runs when they answer, which is the time to give them the focus. */
export function answerWhenCalm(buttons: HTMLElement | null, life: Lifetime, then?: () => void): void {
  if (!buttons) return;
  const rest = life.child('calm');
  let timer: ReturnType<typeof setTimeout>;
  const restFor = (ms: number) => {
    clearTimeout(timer);
    timer = setTimeout(answer, ms);
  };
  const answer = () => {
    if (getComputedStyle(buttons).visibility === 'hidden') {
      restFor(REST_MS.first);
    } else {
      rest.end();
      then?.();
    }
  };
  buttons.inert = true;
  restFor(REST_MS.first);
  rest.add(() => {
    clearTimeout(timer);
    buttons.inert = false;
  });
  const capture = { capture: true };
  rest.listen(
    document,
    'pointerdown',
    (event) => liesOn(buttons, event) && restFor(REST_MS.afterPress),
    capture,
  );
  rest.listen(
    document,
    'keydown',
    ({ key }) => PRESSING_KEYS.includes(key) && restFor(REST_MS.afterPress),
    capture,
  );
}

/** What is out of reach is never the target of a press. */
function liesOn(element: HTMLElement, { clientX, clientY }: MouseEvent): boolean {
  const { left, right, top, bottom } = element.getBoundingClientRect();
  return clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;
}
