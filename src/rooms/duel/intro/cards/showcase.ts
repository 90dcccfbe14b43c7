// The spotlight that wanders from card to card, and the lock-in that ends it.
import { haptic } from '../../../../base/ui/feel';
import { findAll } from '../../../../base/ui/page';
import { clamp } from '../../../../game/core/numbers';
import { ritualTwinkle } from '../card';
import { EASE, heavyHit, lockStamp, move, pulse, rimSweep, ringBurst, shine, sparks } from './effects';
import { type ShowcasePlan, spotTimes } from './plan';
import type { Slot } from './scene';
import type { Show } from './show';

/**
 * Sway in degrees is the distance travelled divided by pxPerDegree, capped at mostSway, so the cap
 * is reached at 270 px. Moves of swaysFromPx or less leave the beam upright.
 */
const LIGHT = { widthPerCard: 2.2, longestTravelMs: 380, swaysFromPx: 4, mostSway: 6, pxPerDegree: 45 };
const FLICKER = { opacity: [0, 0.75, 0.18, 0.92, 0.55, 1], offset: [0, 0.16, 0.28, 0.46, 0.6, 1] };
const SQUASH = {
  scale: ['1', '1.03 0.95', '1.12 1.19', '1.16 1.1', '1.1', '1'],
  offset: [0, 0.1, 0.3, 0.46, 0.7, 1],
};
const DETAILS = [
  { selector: '.pc-name', scale: 1.1, delay: 0 },
  { selector: '.pc-type', scale: 1.32, delay: 55 },
  { selector: '.pc-level', scale: 1.22, delay: 105 },
];

/**
 * Schedules the whole showcase up front: one spotlight per slot, back to back from plan.spotStart,
 * then the lock-in, then the exit. Outside the storybook no slot counts as local, so all cards
 * share times.other and keep their slot order; in the storybook the player's card comes first.
 */
export function runShowcase(show: Show, plan: ShowcasePlan): void {
  const locals = show.slots.filter(({ isLocal }) => isLocal && show.isStorybook);
  const others = show.slots.filter((slot) => !locals.includes(slot));
  const times = spotTimes(plan.perCard, locals.length, others.length);
  let startsAt = plan.spotStart;
  for (const [index, slot] of [...locals, ...others].entries()) {
    const duration = locals.includes(slot) ? times.local : times.other;
    // Rounding happens here while startsAt keeps its fraction, so rounding errors don't add up
    // from card to card.
    show.at(Math.round(startsAt), () => spotlight(show, slot, index, Math.round(duration)));
    startsAt += duration;
  }
  // Skipping is armed with the first spotlight, and not at all for online matches or still shows.
  if (!show.isOnline && !show.isStill) show.at(plan.spotStart, show.armSkip);
  show.at(plan.finalAt, () => lockIn(show));
  show.at(show.isStill ? plan.end : plan.exitAt, show.exit);
}

/**
 * Lights one card and turns the others off. The index is the place in the showing order, which
 * differs from the slot order when the local card is moved to the front.
 */
export function spotlight(show: Show, slot: Slot, index: number, duration: number): void {
  const box = slot.el.getBoundingClientRect();
  aimLight(show, slot, box, duration);
  show.part('stage').classList.add('pci-spotting');
  for (const other of show.slots) other.el.classList.toggle('pci-on', other === slot);
  // The second argument maps the card's centre to -1 at the left edge of the window and 1 at the
  // right; a centre at 480 of 1920 px gives -0.5.
  ritualTwinkle(index, ((box.x + box.width / 2) / innerWidth) * 2 - 1);
  if (slot.isLocal) haptic('light');
  if (show.isStill) return;

  // The details follow the squash: a duration of 1000 gives squashMs 900, so the name starts after
  // 252 ms, the type after 307 and the level after 357.
  const squashMs = clamp(duration, 420, 900);
  move(slot.el, SQUASH, squashMs, { easing: EASE.pop });
  shine(slot);
  sparks(slot, slot.isLocal ? 12 : 8);
  rimSweep(slot, clamp(Math.round(0.9 * duration), 420, 760));
  for (const { selector, scale, delay } of DETAILS) {
    const frames = {
      scale: [1, scale, 0.97, 1],
      translate: ['0', '0 -8%', '0', '0'],
      offset: [0, 0.4, 0.75, 1],
    };
    move(slot.el.querySelector(selector), frames, 320, { delay: Math.round(0.28 * squashMs) + delay });
  }
}

export function lockIn(show: Show): void {
  const { part, slots } = show;
  part('stage').classList.remove('pci-spotting');
  for (const lit of findAll('.pci-on', show.overlay)) lit.classList.remove('pci-on');
  heavyHit();
  if (show.isStill) return;
  move(part('flare'), { scale: [1, 2.4], opacity: [1, 0] }, 260);
  move(part('flash'), { opacity: [0.35, 0] }, 260);
  pulse(part('head'), 1.18, 420);
  for (const [index, slot] of slots.entries()) {
    pulse(slot.el, 1.07, 380);
    if (slot.isLocal) ringBurst(slot);
    // The stamps spread over about 200 ms at most, however many cards there are: 4 slots are 24 ms
    // apart, 10 slots 20 ms.
    lockStamp(slot, index * Math.min(24, Math.round(200 / slots.length)));
  }
}

function aimLight({ part, isStill }: Show, { tint }: Slot, box: DOMRect, duration: number): void {
  const light = part('light');
  // Has to be read before pci-on is added below. On the first aim dataset.x may not be set yet,
  // which makes way NaN, but way is used only when the light has been on already.
  const isFirst = !light.classList.contains('pci-on');
  const x = box.x + box.width / 2;
  const way = x - Number(light.dataset.x);
  // A first or still light appears in place. Otherwise it travels for 70% of the spot: 400 ms
  // gives 280, while 600 ms would give 420 and is held to 380.
  const travelMs = isFirst || isStill ? 0 : Math.min(LIGHT.longestTravelMs, Math.round(0.7 * duration));
  const width = LIGHT.widthPerCard * Math.max(box.width, box.height);
  light.dataset.x = String(x);
  light.style.cssText = `translate:${x}px ${box.y + box.height / 2}px;--pci-lw:${width}px;--pci-tc2:${tint};--pci-travel:${travelMs}ms`;
  light.classList.add('pci-on');
  if (isStill) return;
  if (isFirst) {
    move(light, FLICKER, 300, { easing: 'linear' });
    move(part('flare'), { scale: [0.2, 1.5, 1] }, 420);
  } else if (Math.abs(way) > LIGHT.swaysFromPx) {
    // The beam leans against its direction of travel and swings back a little past upright: 90 px
    // to the right gives -2 degrees, then 0.7, then 0.
    const sway = -Math.sign(way) * Math.min(LIGHT.mostSway, Math.abs(way) / LIGHT.pxPerDegree);
    move(part('beam'), { rotate: ['0deg', `${sway}deg`, `${-0.35 * sway}deg`, '0deg'] }, travelMs + 140);
  }
}
