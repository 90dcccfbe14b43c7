// The small things that happen to a card. They move only transforms and opacity, and clear up after themselves.

import { haptic, sfxPlay } from '../../../../base/ui/feel';
import { elementOf, html } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { setFields } from '../../../../game/core/records';
import type { Slot } from './scene';

export const EASE = {
  pop: 'cubic-bezier(.3,.7,.3,1)',
  fly: 'cubic-bezier(.2,.8,.3,1)',
  out: 'ease-out',
};

/**
 * Taken in turn by the sparks of one burst, so the fifth spark has the first colour again.
 */
const SPARK_COLOURS = ['#fff6c8', '#ffd65a', '#ffffff', '#9fe8ff'];

/** Before its delay is over, the element waits in the first frame. */
export function move(
  element: Element | null | undefined,
  frames: Keyframe[] | PropertyIndexedKeyframes,
  duration: number,
  options: KeyframeAnimationOptions = {},
): Animation | undefined {
  // The caller's options come last and so win over the defaults, `fill` included. The result is
  // undefined where the element is missing or cannot animate, and `passing` relies on that to
  // remove its element.
  return element?.animate?.(frames, { duration, easing: EASE.out, fill: 'backwards', ...options });
}

export function pulse(element: Element, scale: number, duration: number, offset = 0.35): void {
  move(element, [{ scale: 1 }, { scale, offset }, { scale: 1 }], duration, { easing: EASE.pop });
}

export function heavyHit(): void {
  sfxPlay('heavy_hit');
  haptic('confirm');
}

export function shine({ el }: Slot, delay = 0): void {
  // Each property spreads its own values evenly over the time, so the stripe is at full opacity
  // after a quarter of the 520 ms and fades for the rest of its way.
  const frames = { translate: ['0', '420%'], opacity: [0, 1, 0.66, 0.33, 0] };
  passing(el.querySelector('.pc-foil'), 'pci-shine', (stripe) => move(stripe, frames, 520, { delay }));
}

export function bump({ el }: Slot, scale: number): void {
  move(el, { scale: [1, scale, 0.98, 1], offset: [0, 0.35, 0.7, 1] }, 300);
}

export function ringBurst({ el }: Slot): void {
  passing(el, 'pci-ring', (ring) => move(ring, { scale: [0.3, 6], opacity: [1, 0] }, 520));
}

/** Scattered by their index, so that every burst looks the same. */
export function sparks({ el }: Slot, count: number): void {
  // An element that is not laid out has a width of 0, which would keep every spark in the middle.
  const width = el.offsetWidth || 80;
  for (let index = 0; index < count; index++) {
    // An even share of the circle plus 0 to 0.9 radians of scatter. Of 12 sparks, index 1 gets
    // 0.52 + 0.3 = 0.82 radians; its distance on a card 80 wide is 80 * (0.55 + 7 / 22), about 69
    // pixels.
    const angle = (index / count) * 2 * Math.PI + ((53 * index) % 10) / 10;
    const distance = width * (0.55 + ((37 * index) % 10) / 22);
    const frames = {
      translate: ['0 0', `${Math.cos(angle) * distance}px ${Math.sin(angle) * distance}px`],
      scale: [0.2, 0.6 + ((29 * index) % 10) / 14],
      rotate: ['0deg', '140deg'],
      opacity: [1, 0],
    };
    passing(el, 'pci-spark', (spark) => {
      spark.style.background = SPARK_COLOURS[index % SPARK_COLOURS.length];
      return move(spark, frames, 620, { easing: EASE.fly });
    });
  }
}

export function rimSweep({ el }: Slot, duration: number): void {
  passing(el, 'pci-rim', (rim) => {
    const light = rim.appendChild(document.createElement('i'));
    move(light, { rotate: ['-40deg', '320deg'] }, duration, { easing: 'cubic-bezier(.45,.05,.35,1)' });
    // The rim's own animation is the one returned, since its end removes the element and the light
    // inside it. Both run for the same duration, so the light is not cut short.
    return move(rim, { opacity: [0, 1, 1, 0], offset: [0, 0.15, 0.7, 1] }, duration, { easing: 'linear' });
  });
}

export function lockStamp(slot: Slot, delay: number): void {
  const frames = { scale: [1.18, 0.98, 1, 1.03], opacity: [0, 1, 1, 0], offset: [0, 0.42, 0.6, 1] };
  passing(slot.el, 'pci-lock', (mark) => {
    mark.append(elementOf(html`<span>${icon('lock')}</span>`));
    return move(mark, frames, 460, { delay, easing: EASE.pop });
  });
  // Starts while the lock is still growing into place, 120 ms after the stamp itself.
  shine(slot, delay + 120);
}

/** An element that lives as long as its animation. */
function passing(
  parent: Element | null,
  className: string,
  animate: (element: HTMLElement) => Animation | undefined,
): void {
  // `animate` must return the animation that decides how long the element lives. If it returns
  // nothing, the element goes at once and does not stay behind on the card. With no parent it is
  // never attached, so nothing is seen.
  const element = setFields(document.createElement('i'), { className });
  parent?.append(element);
  const animation = animate(element);
  if (animation) animation.onfinish = () => element.remove();
  else element.remove();
}
