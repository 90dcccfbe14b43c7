// The names of the rarities, in the language of the moment.
import { t } from '../../../game/core/texts';
import type { Rarity } from '../../../game/rules/creatures';

export const RARITY_LABEL: Readonly<Record<Rarity, string>> = {
  get common() {
    return t('creature.rarity.common');
  },
  get rare() {
    return t('creature.rarity.rare');
  },
  get epic() {
    return t('creature.rarity.epic');
  },
  get legend() {
    return t('creature.rarity.legend');
  },
};
