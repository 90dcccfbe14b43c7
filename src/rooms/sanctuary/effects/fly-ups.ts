// What was earned flies to the wallet, which counts up as it lands.
import type { Lifetime } from '../../../base/platform/lifetime';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { reducedMotion } from '../../../base/ui/feel/motion';
import { elementOf, html } from '../../../base/ui/html';
import { currencyIconHTML, holdBackFromWallet } from '../../../base/ui/markup';
import { isLaidOut } from '../../../base/ui/page';
import { between } from '../../../game/core/chance';
import { TAU } from '../../../game/core/numbers';
import { GOODS, type Goods } from '../../../game/meta/sanctuary/records';
import type { Point } from '../../../game/meta/sanctuary/shapes';
import type { Good } from './looks';

interface Flight {
  delayMs?: number;
  /** What is still waiting when it ends goes to the wallet without a flight. */
  stay?: Lifetime;
  /** How many icons stand for an amount. */
  iconsFor?(amount: number, good: Good): number;
}

const ICON_SIZE = 30;
const MS = { flight: 720, reduced: 260, apart: 45, swell: 260 };
/** The wallet begins to count when the first icon is nearly there. */
const COUNT_FROM = 0.75;
const SPREAD = { nearest: 28, farthest: 62, flatness: 0.8 };
const ARCH = 30;

/** For what a building has stored. */
function fewIcons(amount: number): number {
  return Math.min(7, 3 + Math.floor(1.4 * Math.log10(Math.max(1, amount))));
}

/** For the harvest of a whole sanctuary. */
export function manyIcons(amount: number): number {
  return Math.min(9, 4 + Math.floor(1.5 * Math.log10(Math.max(1, amount))));
}

/** `gain` is in the save. Call this before the next drawing, or the wallet shows it too early. */
export function flyToWallet(gain: Partial<Goods>, from: Point, flight: Flight = {}): void {
  const { delayMs = 0, iconsFor = fewIcons, stay } = flight;
  const later = (ms: number, work: () => void) => (stay ? stay.after(ms, work) : setTimeout(work, ms));
  for (const good of GOODS) {
    const amount = gain[good] ?? 0;
    if (amount <= 0) continue;
    const release = holdBackFromWallet({ [good]: amount });
    const count = iconsFor(amount, good);
    stay?.add(release);
    later(delayMs + COUNT_FROM * flightMs() + MS.apart * count, release);
    later(delayMs, () => sendIcons(good, count, from));
  }
}

export function middleOf(element: Element): Point {
  const { left, top, width, height } = element.getBoundingClientRect();
  return { x: left + width / 2, y: top + height / 2 };
}

function flightMs(): number {
  return reducedMotion() ? MS.reduced : MS.flight;
}

function sendIcons(good: Good, count: number, from: Point): void {
  const slot = walletSlot(good);
  const to = slot ? middleOf(slot.querySelector('img, svg') ?? slot) : { x: innerWidth / 2, y: 18 };
  for (let index = 0; index < count; index++) {
    const icon = elementOf(
      html`<div class="mv-fly" aria-hidden="true" style="left:0;top:0">${currencyIconHTML(good, ICON_SIZE)}</div>`,
    );
    document.body.append(icon);
    const delay = MS.apart * index;
    icon.animate(waypoints(from, to, index / count), { duration: flightMs(), delay, fill: 'both' });
    // Frames stand still on a hidden page, timers do not.
    setTimeout(() => land(icon, slot, index), delay + flightMs());
  }
}

function waypoints(from: Point, to: Point, turn: number): Keyframe[] {
  const at = ({ x, y }: Point, scale: number) => `translate(${x}px, ${y}px) scale(${scale})`;
  const end = { transform: at(to, 0.55), opacity: 0.9 };
  if (reducedMotion()) return [{ transform: at(from, 0.55), opacity: 0 }, end];
  const angle = TAU * turn + between(Math.random, 0, 0.6);
  const reach = between(Math.random, SPREAD.nearest, SPREAD.farthest);
  const aside = {
    x: from.x + reach * Math.cos(angle),
    y: from.y + reach * SPREAD.flatness * Math.sin(angle),
  };
  const arch = { x: (aside.x + to.x) / 2, y: Math.min(aside.y, to.y) - ARCH };
  return [
    { transform: at(from, 0.3), opacity: 0, easing: 'cubic-bezier(0.5, 0, 0.8, 0.6)' },
    { transform: at(aside, 1.15), opacity: 1, offset: 0.28 },
    { transform: at(arch, 0.95), opacity: 1, offset: 0.62 },
    end,
  ];
}

function land(icon: Element, slot: Element | null, index: number): void {
  icon.remove();
  if (!reducedMotion()) slot?.animate({ scale: [1, 1.14, 1] }, { duration: MS.swell });
  if (index % 2 === 0) sfxPlay('pickup', { vol: 0.35, rate: 1 + 0.04 * index });
  if (index === 0) haptic('light');
}

function walletSlot(good: Good): Element | null {
  const slots = [...document.querySelectorAll(`[data-currency="${good}"]`)];
  return slots.find(isLaidOut) ?? null;
}
