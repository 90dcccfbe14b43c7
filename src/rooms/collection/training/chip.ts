// The chip over the train button: what the next level brings, and what a hold has come to.

import type { Lifetime } from '../../../base/platform/lifetime';
import { type CreatureRecord, S } from '../../../base/save';
import { freestPlace, placesAround } from '../../../base/ui/free-place';
import { type Content, html, renderInto } from '../../../base/ui/html';
import { currencyIconHTML } from '../../../base/ui/markup';
import { rich } from '../../../base/ui/rich-text';
import { setFields } from '../../../game/core/records';
import { fmtInt, t } from '../../../game/core/texts';
import { MAXLVL } from '../../../game/rules/creatures';
import { figuresOf } from './figures';

/**
 * Keeps one element that is filled anew, moved beside the button and taken away after a delay.
 * `show` can be called over and over during a hold, with a running total once something has been
 * trained, and it calls off the removal that an earlier `hide` had planned. The end of the given
 * lifetime removes the element at once.
 */
interface HoldTotal {
  levels: number;
  spent: number;
  isOutOfCoins: boolean;
}

const MARGIN = 6;

export class TrainingChip {
  private readonly el = setFields(document.createElement('div'), {
    className: 'trn-chip',
    role: 'status',
  });
  /**
   * Does nothing at first, so `show` and `hide` can call it before any removal is planned.
   */
  private cancelHiding = () => {};

  constructor(private readonly lifetime: Lifetime) {
    lifetime.add(() => this.el.remove());
  }

  show(button: Element, creature: CreatureRecord, total?: HoldTotal): void {
    const { el } = this;
    this.cancelHiding();
    renderInto(
      el,
      html`${total && totalHTML(total)}<p>${total?.isOutOfCoins ? t('creature.train.poor') : nextGain(creature)}</p>`,
    );
    // The chip is filled and attached before its place is sought, because a detached element has
    // no size to measure.
    if (!el.isConnected) document.body.append(el);
    const { left, top } = freestPlace(placesAround(button, el, MARGIN), el);
    setFields(el.style, { left: `${left}px`, top: `${top}px` });
  }

  hide(afterMs: number): void {
    this.cancelHiding();
    this.cancelHiding = this.lifetime.after(afterMs, () => this.el.remove());
  }
}

function totalHTML({ levels, spent }: HoldTotal): Content {
  const values = { levels, icon: currencyIconHTML('coins', 14), spent: fmtInt(spent), left: fmtInt(S.coins) };
  return html`<p>${rich('creature.train.holdTotal', values)}</p>`;
}

function nextGain(creature: CreatureRecord): Content {
  if (creature.lvl >= MAXLVL) return t('creature.train.maxLevel');
  // The gain is the difference to a copy one level higher, so the creature itself stays untouched.
  const [now, next] = [figuresOf(creature), figuresOf({ ...creature, lvl: creature.lvl + 1 })];
  return rich('creature.train.nextLv', { hp: next.hp - now.hp, atk: next.atk - now.atk });
}
