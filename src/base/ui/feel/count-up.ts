// Numbers that count up, and rewards that fly to where they belong.
import { lerp } from '../../../game/core/numbers';
import { attempt } from '../../../game/core/report';
import { fmtInt } from '../../../game/core/texts';
import { restartClass } from '../dom-writes';
import { reducedMotion } from './motion';

/** An element has at most one run; whoever starts a new one ends the old. */
export interface CountRun {
  target: number;
}

/** Frames stand still on a hidden page, so a timer finishes the count this long after it is due. */
const SAFETY_MS = 120;
const FLIGHT = { ms: 560, scale: 0.45, opacity: '0.25' };

const runs = new WeakMap<Element, CountRun>();

export function mvCountUp(
  element: HTMLElement | null,
  givenFrom: unknown,
  givenTo: unknown,
  ms = 1200,
  format = (value: number) => fmtInt(Math.round(value)),
): void {
  if (!element) return;
  const [from, to] = [Number(givenFrom) || 0, Number(givenTo) || 0];
  const run = startCountRun(element, to);
  let firstFrameAt: number | undefined;

  const finish = () => {
    if (countRunOf(element) !== run) return;
    endCountRun(element);
    element.textContent = format(to);
  };
  const frame = (now: number) => {
    firstFrameAt ??= now;
    const share = (now - firstFrameAt) / ms;
    if (countRunOf(element) !== run || !(share < 1)) return finish();
    element.textContent = format(lerp(from, to, 1 - (1 - share) ** 3));
    requestAnimationFrame(frame);
  };

  restartClass(element, 'mv-pop');
  if (from === to) {
    finish();
    return;
  }
  requestAnimationFrame(frame);
  setTimeout(finish, ms + SAFETY_MS);
}

export function startCountRun(element: Element, target: number): CountRun {
  const run = { target };
  runs.set(element, run);
  return run;
}

export function countRunOf(element: Element): CountRun | undefined {
  return runs.get(element);
}

export function endCountRun(element: Element): void {
  runs.delete(element);
}

/** Flies `markup` from a point of the page to the middle of `target`. `done` runs even when nothing can fly. */
export function mvFlyReward(
  x: number,
  y: number,
  target: Element | null,
  markup: string,
  done?: () => void,
  delayMs = 0,
): void {
  const land = () => attempt('reward.fly', () => done?.());
  const box = target?.getBoundingClientRect();
  if (!box || (!box.width && !box.height) || reducedMotion()) {
    setTimeout(land, delayMs);
    return;
  }
  const chip = document.body.appendChild(document.createElement('div'));
  chip.className = 'mv-fly';
  chip.innerHTML = markup;
  chip.ariaHidden = 'true';
  Object.assign(chip.style, { left: `${x}px`, top: `${y}px` });
  const way = `translate(${box.left + box.width / 2 - x}px, ${box.top + box.height / 2 - y}px)`;
  const takeOff = () =>
    Object.assign(chip.style, { transform: `${way} scale(${FLIGHT.scale})`, opacity: FLIGHT.opacity });
  requestAnimationFrame(() => setTimeout(takeOff, delayMs));
  setTimeout(() => {
    chip.remove();
    land();
  }, delayMs + FLIGHT.ms);
}
