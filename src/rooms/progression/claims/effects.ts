// What the shows of this room share: sparks, the summary for screen readers, and the pictures of amounts.
import './claims.css';
import { announce, isLowQuality, reducedMotion } from '../../../base/ui/feel';
import { fmtCurrency } from '../../../base/ui/format';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML, trainerXpIconHTML } from '../../../base/ui/markup';
import { between } from '../../../game/core/chance';
import { commaList } from '../../../game/core/lists';
import { TAU } from '../../../game/core/numbers';
import { fmtInt, t } from '../../../game/core/texts';
import { amountsOf, type RewardKind } from '../../../game/meta/progression/rewards';
import type { Reward } from '../../../game/meta/save-record';
import { shownReward } from '../../../game/rules/economy';

export interface Point {
  x: number;
  y: number;
}

export interface Amount {
  kind: RewardKind;
  amount: number;
}

interface Sparks {
  count: number;
  /** The colours take turns. */
  colours: readonly string[];
  /** Nearest and farthest, in pixels. */
  reach: readonly [number, number];
  ms: number;
  delayMs?: number;
  className?: string;
}

/** The baked currency icons blur beyond this size. */
const LARGEST_BAKED_ICON = 60;
const SPARK = { squash: 0.8, scatterMs: 120, spin: 360 };

/** Flashes and confetti are the first things to go. */
export function wantsFireworks(): boolean {
  return !reducedMotion() && !isLowQuality();
}

export function centreOf(element: Element | null | undefined): Point | undefined {
  const box = element?.getBoundingClientRect();
  if (!box?.width && !box?.height) return undefined;
  return { x: box.left + box.width / 2, y: box.top + box.height / 2 };
}

/** Without the XP that would do nothing. */
export function shownAmounts(reward: Reward): Amount[] {
  return amountsOf(shownReward(reward));
}

export function amountIconHTML(kind: RewardKind, size: number): Markup {
  if (kind === 'xp') return trainerXpIconHTML(size);
  return size > LARGEST_BAKED_ICON ? icon(kind, size) : currencyIconHTML(kind, size);
}

export function rewardChipsHTML(reward: Reward, size: number, format = fmtInt): Markup {
  const chips = shownAmounts(reward).map(
    ({ kind, amount }) => html`<span>${amountIconHTML(kind, size)}<b>${format(amount)}</b></span>`,
  );
  return html`<span class="reward-chips">${chips}</span>`;
}

export function gainText(amount: number): string {
  return `+${fmtCurrency(amount)}`;
}

export function amountText({ kind, amount }: Amount): string {
  return t('claim.summary.amount', { amount: fmtCurrency(amount), unit: t(`claim.unit.${kind}`) });
}

export function announceClaim(items: readonly string[]): void {
  announce(t('claim.summary.claimed', { items: commaList(items) }));
}

/** Throws small pieces outward from the middle of `origin`, which must be positioned. */
export function throwSparks(origin: Element | null, sparks: Sparks): void {
  if (!origin || reducedMotion()) return;
  const { count, colours, reach, ms, delayMs = 0, className = '' } = sparks;
  for (let index = 0; index < count; index++) {
    const spark = origin.appendChild(document.createElement('i'));
    const [angle, distance] = [(TAU * (index + Math.random())) / count, between(Math.random, ...reach)];
    const way = `${Math.cos(angle) * distance}px ${Math.sin(angle) * distance * SPARK.squash}px`;
    const delay = delayMs + Math.random() * SPARK.scatterMs;
    spark.className = `clm-spark ${className}`;
    spark.style.cssText = `--c:${colours[index % colours.length]};scale:${between(Math.random, 0.6, 1.3)}`;
    spark.animate?.(
      {
        translate: ['0 0', way],
        rotate: `${between(Math.random, -SPARK.spin, SPARK.spin)}deg`,
        opacity: [1, 1, 1, 0],
      },
      { duration: ms, delay, easing: 'cubic-bezier(.15,.75,.35,1)' },
    );
    setTimeout(() => spark.remove(), delay + ms);
  }
}

/** A movement that must start anew every time, which a class cannot do. */
export function nudge(
  element: Element | null | undefined,
  frames: PropertyIndexedKeyframes,
  ms: number,
): void {
  if (!reducedMotion()) element?.animate?.(frames, { duration: ms, easing: 'ease-out' });
}
