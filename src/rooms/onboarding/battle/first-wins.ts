// The first three wins, as the results show them: a way to the training, a bonus to pick, and a new creature.

import { MVFunnel } from '../../../base/backend/funnel';
import { type CreatureRecord, commit, creatureByUid, type Reward, S } from '../../../base/save';
import { haptic } from '../../../base/ui/feel';
import { type Content, elementOf, html, renderInto } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML, trainerXpIconHTML } from '../../../base/ui/markup';
import { go } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import type { Offers } from '../../../base/ui/slots';
import { queueGift } from '../../../base/ui/unasked/gifts';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { locale, t } from '../../../game/core/texts';
import {
  BONUS_AMOUNTS,
  type Bonus,
  bonusesOnOffer,
  type Milestone,
  PRIZE,
  payMilestone,
  takeBonus,
} from '../../../game/meta/onboarding/first-wins';
import { SPECIES } from '../../../game/rules/creatures';
import { advance } from '../needs';

/**
 * Turns the outcome of a match into what the results show a new player. `decorate` pays the
 * milestone first and then changes `reward` and `context` in place, so it has to run before the
 * results are drawn. The buttons and the arrival it leaves behind run later, when the save may
 * have moved on, which is why creatures are looked up again by `uid`. The bonus is paid apart from
 * the milestone, at the tap on its card.
 */
type ResultsContext = Parameters<Offers['guidedResults']['decorate']>[2];

const ICON_SIZE = 22;
const PRIZE_PRIORITY = 95;

/** Pays what a win has earned, and adds it to what the results are about to show. */
export function decorate(won: boolean, reward: Reward, context: ResultsContext): void {
  if (!S.ftue.active) return;
  // Set after a loss too, so the way to the prize can be shown whatever the outcome.
  MV.results?.setUnlockProvider(prizeToWin);
  if (!won) return;
  // Has to come before the bonuses are read, since both work on the same save and the payment may
  // change what is on offer.
  const milestone = advance((save) => payMilestone(save, reward.xp ?? 0));
  if (milestone) tellOf(milestone, reward, context);
  // Does not depend on a milestone in this match: a bonus still on offer after a win gets its
  // card.
  if (bonusesOnOffer(S).length > 0) context.ftueCardHTML = bonusCard();
}

function tellOf(milestone: Milestone, reward: Reward, context: ResultsContext): void {
  MVFunnel.mark(milestone.step);
  if (milestone.step === 'win1') {
    const { trainee } = milestone;
    // A missing amount counts as 0: 50 coins on top of a reward without coins show as 50, and on
    // top of 30 as 80.
    for (const kind of ['xp', 'coins'] as const)
      if (milestone[kind]) reward[kind] = (reward[kind] ?? 0) + milestone[kind];
    if (trainee)
      context.nextAction = {
        label: t('ftue.next.upgrade'),
        icon: 'barbell',
        action: () => visit(trainee, context),
      };
  } else if (milestone.step === 'win2') {
    // A label without an action: it names the prize that one more win brings.
    context.nextAction = { label: t('ftue.next.one-more', { name: prizeName() }) };
  } else {
    // Capitals follow the player's language, since the same letter can have different capitals, as
    // the Turkish i does.
    const label = t('ftue.next.equip', { name: prizeName().toLocaleUpperCase(locale()) });
    context.unlockProgress = { ...prizeTile(), title: t('ftue.unlock.done'), silhouette: false };
    context.nextAction = { label, action: () => equip(milestone.prize, context) };
    MV.results?.cue('unlock_progress');
    // One who already had this creature gets the button but no arrival scene.
    if (milestone.isNew) welcomePrize(milestone.prize, context);
  }
}

function prizeToWin() {
  // Worked out when the results ask, not when the provider is set. Once the player owns the
  // species, however it was come by, there is no tile.
  const isOpen = S.ftue.active && !S.creatures.some(({ sp }) => sp === PRIZE.sp);
  return isOpen ? { ...prizeTile(), title: t('results.unlock.next'), silhouette: true } : undefined;
}

function prizeTile() {
  const { sp, wins: need } = PRIZE;
  // Capped, so that 5 wins towards a need of 3 would read 3 of 3.
  return { sp, need, name: prizeName(), have: Math.min(S.wins, need), unit: t('ftue.unlock.wins') };
}

function prizeName(): string {
  return SPECIES[PRIZE.sp].name;
}

function equip(prize: CreatureRecord, context: ResultsContext): void {
  // A fighter that is no longer in the save must not be selected.
  if (creatureByUid(prize.uid)) advance((save) => setFields(save, { selectedFighter: prize.uid }));
  visit(prize, context);
  toast(t('ftue.unlock.equipped', { name: prizeName() }));
}

/** Under the match the way is set first, so the menus come back on the creature's page and not on the lobby. */
function visit({ uid }: CreatureRecord, { onClose }: ResultsContext): void {
  if (creatureByUid(uid)) go('creature', uid);
  MV.results?.closeResults();
  onClose?.();
}

/** Over the results, once they have told of the win. One who is quicker meets the prize back in the menus. */
function welcomePrize(creature: CreatureRecord, context: ResultsContext): void {
  // Kept as a function, because it runs either at once over the results or later from the gift
  // queue.
  const show = () =>
    MV.collection.playArrival({
      creature,
      kicker: t('ftue.unlock.done'),
      line: t('nursery.hatch.added'),
      closeLabel: t('nursery.hatch.collect'),
    });
  context.afterStory = (resultsAreUp) =>
    resultsAreUp ? show() : queueGift('firstWinsPrize', PRIZE_PRIORITY, show);
}

/** The results are drawn once, so the card draws itself. */
function bonusCard(): HTMLElement {
  // Made once and handed over as a live element. `draw` later replaces its contents in place, and
  // `aria-live` lets screen readers announce the change.
  const card = elementOf(
    html`<section class="f2-bonus well" data-rvl="rewards" aria-live="polite"></section>`,
  );
  const draw = (body: Content) =>
    renderInto(card, html`<h3 class="title">${t('ftue.choice.title')}</h3>${body}`);
  function take(bonus: Bonus): void {
    // If the commit fails, the buttons stay and can be tapped again. If it succeeds, the drawing
    // below removes them, so no second bonus can be picked from this card.
    if (!commit((save) => takeBonus(save, bonus)).ok) return;
    draw(html`<p class="row-x">${icon('check', ICON_SIZE)}${t(`ftue.choice.${bonus}-claimed`)}</p>`);
    MVFunnel.mark('choice');
    haptic('success');
    MV.results?.cue('reveal_rewards');
  }
  const button = (bonus: Bonus) =>
    html`<button type="button" class="btn small yes" data-bonus=${bonus} @click=${() => take(bonus)}>${bonusHTML(bonus)}</button>`;
  draw(bonusesOnOffer(S).map(button));
  return card;
}

function bonusHTML(bonus: Bonus): Content {
  const label = t(`ftue.choice.${bonus}`);
  // Double experience has no amount to show. Past this line the bonus is the name of a currency,
  // which serves both the icon and the table of amounts.
  if (bonus === 'dxp')
    return html`${trainerXpIconHTML(ICON_SIZE)}${label}<small>${t('ftue.choice.dxp-sub')}</small>`;
  return html`${currencyIconHTML(bonus, ICON_SIZE)}${label} +${BONUS_AMOUNTS[bonus]}`;
}
