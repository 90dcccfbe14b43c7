// Numbers that float up from a blow. Quick hits on one fighter add up in one number; later ones stack above it.
import { restartAnimation, setStyle, setText } from '../../../../base/ui/dom-writes';
import { add, moveTo, show } from '../screen/dom';
import type { Viewport } from '../screen/viewport';
import { formatInt } from '../texts';

export interface DamageOptions {
  /** The victim's slot. */
  key: number;
  /** Height above the ground at which the number starts. */
  h: number;
  big: boolean;
  crit: boolean;
  own: boolean;
  resist: boolean;
  ko: boolean;
  /** For big numbers. */
  color: string;
  /** Only its sign counts: the side the number drifts to. */
  dirX: number;
  /** Pixels to the side. */
  side: number;
}

interface DamageNumber extends Pick<DamageOptions, 'key' | 'own' | 'big' | 'resist'> {
  element: HTMLElement;
  changedAt: number;
  amount: number;
}

/**
 * `merge` and `life` both run from the last change, so a steady stream of hits keeps one number
 * growing and alive.
 */
const MS = { merge: 150, stack: 450, life: 900 } as const;
const STACK = { step: 15, most: 3 } as const;
const SIZE = { least: 3.6, perRoot: 0.18, mostExtra: 2.2, ko: 1.9, big: 1.45, resist: 0.85 } as const;
const HALF_WIDTH = 18;

export class DamageNumbers {
  private readonly layer: HTMLElement;
  /**
   * In order of appearance, newest last, which `merge` relies on to find the latest match.
   */
  private readonly live: DamageNumber[] = [];
  /**
   * Hidden elements waiting for reuse, so whatever a former number set on them has to be
   * overwritten.
   */
  private readonly spare: HTMLElement[] = [];

  constructor(
    root: HTMLElement,
    private readonly viewport: Viewport,
  ) {
    this.layer = add(root, 'div', 'hud-layer over-controls');
  }

  /** Answers whether a new number appeared. */
  show(x: number, y: number, damage: number, options: DamageOptions): boolean {
    const amount = Math.round(damage);
    const now = performance.now();
    // Written as a negation so that NaN is refused along with amounts that round to 0. A merged
    // hit also answers false, as it only changes a number already there.
    if (!(amount > 0) || this.merge(amount, options, now)) return false;
    const point = this.viewport.project(x, y, options.h);
    if (!point.ok) return false;

    const { key, own, big, resist } = options;
    // Two recent numbers on the same fighter lift this one by 30 pixels; from three on the lift
    // stays at 45.
    const below = this.live.filter((other) => other.key === key && now - other.changedAt < MS.stack).length;
    const element = this.spare.pop() ?? add(this.layer, 'div');
    const top = point.y - Math.min(STACK.most, below) * STACK.step;
    const wanted = point.x + options.side;
    const left = this.viewport.besideHero(wanted, top, HALF_WIDTH * this.viewport.scale);
    moveTo(element, left, top);
    // If the number was moved aside for the hero, it drifts on in that direction; only an unmoved
    // one follows `dirX`.
    setStyle(element, '--dx', `${drift(left - wanted || options.dirX).toFixed(0)}px`);
    show(element, true);

    const number = { element, changedAt: now, amount, key, own, big, resist };
    this.live.push(number);
    style(number, options);
    return true;
  }

  update(): void {
    const now = performance.now();
    // Runs backwards, since `splice` shifts the later entries and a forward loop would skip one.
    for (let index = this.live.length - 1; index >= 0; index--) {
      const { element, changedAt } = this.live[index];
      if (now - changedAt <= MS.life) continue;
      show(element, false);
      this.spare.push(element);
      this.live.splice(index, 1);
    }
  }

  private merge(amount: number, options: DamageOptions, now: number): boolean {
    const number = this.live.findLast(
      ({ key, own, changedAt }) => key === options.key && own === options.own && now - changedAt <= MS.merge,
    );
    if (!number) return false;
    number.amount += amount;
    // One big hit makes the sum big for good, while a single unresisted hit ends the resisted
    // look. Crit and knockout are not kept: they follow the latest hit.
    number.big ||= options.big;
    number.resist &&= options.resist;
    number.changedAt = now;
    style(number, options);
    restartAnimation(number.element);
    return true;
  }
}

/**
 * A known side gives 12 to 24 pixels that way; a direction of 0 picks a side at random and 6 to 22
 * pixels.
 */
function drift(direction: number): number {
  if (direction) return Math.sign(direction) * (12 + 12 * Math.random());
  return (Math.random() < 0.5 ? -1 : 1) * (6 + 16 * Math.random());
}

function style(
  { element, amount, own, big, resist }: DamageNumber,
  { crit, ko, color }: DamageOptions,
): void {
  const weight = crit ? 'crit' : big ? 'big' : '';
  const tone = own ? 'own' : resist ? 'resist' : '';
  const emphasis = ko ? SIZE.ko : big ? SIZE.big : resist ? SIZE.resist : 1;
  // Grows with the root of the amount: 100 gives 3.6 + 1.8 = 5.4, or 7.83 when big. From 150 on
  // the extra stays at 2.2.
  const size = (SIZE.least + Math.min(SIZE.mostExtra, SIZE.perRoot * Math.sqrt(amount))) * emphasis;
  element.className = `dmg ${weight} ${tone}`;
  setText(element, (own ? '-' : '') + formatInt(amount));
  setStyle(element, '--size', size.toFixed(2));
  // The empty value matters for merged numbers and reused elements, which may still carry the
  // colour of an earlier big hit.
  setStyle(element, 'color', big && !tone ? color : '');
}
