// Holding the train button trains again and again, ever faster. Only the parts that change are drawn meanwhile.
import type { Lifetime } from '../../../base/platform/lifetime';
import { type CreatureRecord, creatureByUid, S } from '../../../base/save';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { render } from '../../../base/ui/navigation';
import { closestTo } from '../../../base/ui/page';
import { funFlags } from '../../../game/core/flags';
import { MAXLVL } from '../../../game/rules/creatures';
import { nextEvolve, trainCostFor } from '../../../game/rules/growth';
import { guide } from '../needs';
import { TrainingChip } from './chip';
import { celebrateLevels, pop } from './effect';
import { growthParts, releaseFigures } from './figures';
import { payForTraining } from './train';

/**
 * Turns a long press on the train button into a run of trainings. `listenToHolds` starts a hold on
 * each fitting press, `arm` sets what ends it and the timer for the first step, and `step` pays,
 * redraws the changing parts and plans the next step. Release, too much travel, lost focus or an
 * empty purse all end the hold's lifetime, and `finish` tidies up from there. The counts in the
 * hold tell a plain tap, with no steps, from a real hold.
 */
interface Hold {
  creature: CreatureRecord;
  button: HTMLElement;
  chip: TrainingChip;
  life: Lifetime;
  levelBefore: number;
  couldEvolve: boolean;
  steps: number;
  spent: number;
}

/**
 * The first training comes after 380 ms. The gaps then shrink by 15% each, 238, 202, 172 ms and so
 * on, until the ninth would fall to 65 and is kept at 70.
 */
const PACE = { holdMs: 380, firstGapMs: 280, quickening: 0.85, leastGapMs: 70 };
const MOST_TRAVEL = 24;
const CHIP_STAYS_MS = { afterTap: 900, afterHold: 1500 };
const CAPTURE = { capture: true };

export function listenToHolds(root: HTMLElement, uid: string, visit: Lifetime): void {
  const chip = new TrainingChip(visit);
  // Stays set after the hold has ended, because the click that follows the release still has to
  // see its steps.
  let hold: Hold | undefined;

  const press = (event: PointerEvent) => {
    hold?.life.end();
    hold = undefined;
    const button = closestTo(event, '.cd2-train:not(:disabled)');
    const creature = creatureByUid(uid);
    if (!button || !creature || event.button !== 0 || !mayHold(creature)) return;
    const before = { levelBefore: creature.lvl, couldEvolve: nextEvolve(S, creature).ok };
    hold = { creature, button, chip, life: visit.child('training.hold'), ...before, steps: 0, spent: 0 };
    arm(hold, event, visit);
  };
  // Letting go of a hold makes a click, which must not train once more. A key's click has no press before it.
  const swallowClick = (event: MouseEvent) => {
    // After a plain tap `steps` is 0, so the click goes through and trains once in the usual way.
    if (hold?.steps && event.detail > 0 && closestTo(event, '.cd2-train')) event.stopPropagation();
  };
  visit.listen(window, 'pointerdown', press, CAPTURE);
  visit.listen(root, 'click', swallowClick, CAPTURE);
}

function mayHold(creature: CreatureRecord): boolean {
  return funFlags.on('holdTrain') && !guide.teachesTraining() && creature.lvl < MAXLVL && canPay(creature);
}

function canPay(creature: CreatureRecord): boolean {
  return S.coins >= trainCostFor(S, creature);
}

function arm(hold: Hold, press: PointerEvent, visit: Lifetime): void {
  const { life, chip, button, creature } = hold;
  const end = () => life.end();
  // A second finger that moves or lifts must not end the hold of the first.
  const isSame = ({ pointerId }: PointerEvent) => pointerId === press.pointerId;
  const travel = ({ clientX, clientY }: PointerEvent) =>
    Math.hypot(clientX - press.clientX, clientY - press.clientY);
  life.listen(window, 'pointerup', (event) => isSame(event) && end(), CAPTURE);
  life.listen(window, 'pointercancel', (event) => isSame(event) && end(), CAPTURE);
  life.listen(
    window,
    'pointermove',
    (event) => isSame(event) && travel(event) > MOST_TRAVEL && end(),
    CAPTURE,
  );
  life.listen(window, 'contextmenu', (event) => event.preventDefault(), CAPTURE);
  life.listen(window, 'blur', end);
  life.listen(document, 'visibilitychange', end);
  life.after(PACE.holdMs, () => step(hold, PACE.firstGapMs));
  // When the whole visit ends, its holds end too. Finishing then would redraw and celebrate after
  // the player has left the page.
  life.add(() => visit.ended || finish(hold));
  chip.show(button, creature);
}

function step(hold: Hold, lastGapMs: number): void {
  const { creature, life, button } = hold;
  const training = payForTraining(creature.uid);
  if (!training.ok) {
    life.end();
    return;
  }
  hold.steps++;
  hold.spent += training.price;
  button.toggleAttribute('data-holding', true);
  sfxPlay('train_coin', { vol: 0.7, rate: Math.min(1.6, 1 + 0.03 * hold.steps) });
  // An earlier tap may still be holding back older figures, and the patch would draw those instead
  // of the new ones.
  releaseFigures();
  growthParts.patch();
  if (creature.lvl > training.levelBefore) {
    haptic('light');
    pop('.cd2-level');
  }
  showTotal(hold);
  // Stops before a payment that would fail. The chip has just been given the total and, if coins
  // are the cause, the reason.
  if (creature.lvl >= MAXLVL || !canPay(creature)) {
    life.end();
    return;
  }
  const gapMs = Math.max(PACE.leastGapMs, lastGapMs * PACE.quickening);
  life.after(gapMs, () => step(hold, gapMs));
}

function finish({ creature, button, chip, steps, levelBefore, couldEvolve }: Hold): void {
  button.toggleAttribute('data-holding', false);
  chip.hide(steps > 0 ? CHIP_STAYS_MS.afterHold : CHIP_STAYS_MS.afterTap);
  // After a tap, the click that follows does the training and the drawing.
  if (steps === 0) return;
  // The steps redrew only some parts, so the whole page is drawn now, before the celebration
  // measures where the creature stands.
  render();
  if (creature.lvl > levelBefore) celebrateLevels(creature, levelBefore, couldEvolve);
}

function showTotal({ creature, button, chip, spent, levelBefore }: Hold): void {
  // At the last level this stays false even with an empty purse, so the chip tells of the level
  // and not of the coins.
  const isOutOfCoins = creature.lvl < MAXLVL && !canPay(creature);
  chip.show(button, creature, { levels: creature.lvl - levelBefore, spent, isOutOfCoins });
}
