// One training: paid and saved, then shown.
import { MVFunnel } from '../../../base/backend/funnel';
import { commit, creatureByUid, S } from '../../../base/save';
import { render } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import { train } from '../../../game/meta/collection/training';
import { nextEvolve } from '../../../game/rules/growth';
import { guide, showShortfall } from '../needs';
import { playTraining } from './effect';
import { figuresOf } from './figures';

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
  const training = commit((save) => train(save, uid));
  const creature = creatureByUid(uid);
  if (training.ok && creature) {
    MVFunnel.mark('train1');
    guide.onTrain(creature, training.levelBefore);
  }
  return training;
}
