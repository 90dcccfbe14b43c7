// Evolving a creature: paid and saved before its show begins, so nothing depends on the show being watched.
import { commit } from '../../../base/save';
import { render } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import { evolve } from '../../../game/meta/collection/evolution';
import { showShortfall } from '../needs';
import { playEvolution } from './evolution';

export function evolveCreature(uid: string): void {
  const evolution = commit((save) => evolve(save, uid));
  if (evolution.ok) playEvolution(evolution, render);
  else if (evolution.reason === 'short') showShortfall(evolution.currency, evolution.price);
  else if (evolution.reason === 'level') toast(t('creature.evolve.needLevel', { lvl: evolution.lvl }));
  else if (evolution.reason === 'maxed') toast(t('creature.evolve.maxed'));
}
