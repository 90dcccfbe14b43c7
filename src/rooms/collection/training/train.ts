// One training: paid and saved, then shown.
import { MVFunnel } from '../../../base/backend/funnel';
import { commit, creatureByUid, S } from '../../../base/save';
import { render } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import { train } from '../../../game/meta/collection/training';
import { finishFirstTraining } from '../../../game/meta/onboarding/stages';
import { nextEvolve } from '../../../game/rules/growth';
import { showShortfall } from '../needs';
import { playTraining } from './effect';
import { figuresOf } from './figures';

/**
 * Runs one tap's training from payment to show, or tells the player why it failed. The old figures
 * and the chance to evolve are read first, because paying changes the creature. The show starts
 * before the redraw, so the page is drawn with the figures it holds back.
 */
export function trainCreature(uid: string): void {
  const creature = creatureByUid(uid);
  if (!creature) return;
  const [before, couldEvolve] = [figuresOf(creature), nextEvolve(S, creature).ok];
  const training = payForTraining(uid);
  if (training.ok) {
    playTraining(creature, { before, xp: training.xp, couldEvolve });
    render();
  } else if (training.reason === 'short') showShortfall(training.currency, training.price);
  else if (training.reason === 'maxed') toast(t('creature.train.maxed'));
}

/** Shows nothing. */
export function payForTraining(uid: string) {
  const training = commit((save) => {
    const outcome = train(save, uid);
    // A first training may bring extra XP. Adding it to the outcome inside the same commit makes
    // the show name the full gain.
    if (outcome.ok) outcome.xp += Math.round(finishFirstTraining(save, uid, outcome.levelBefore));
    return outcome;
  });
  if (training.ok) MVFunnel.mark('train1');
  return training;
}
