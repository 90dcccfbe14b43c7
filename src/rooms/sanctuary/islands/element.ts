// An island by its element: what it is called and who works harder there.

import { listed } from '../../../game/core/lists';
import { t } from '../../../game/core/texts';
import type { IslandId } from '../../../game/meta/sanctuary/islands';
import { elementsOf } from '../../../game/meta/sanctuary/rates';
import { islandName } from '../common/looks';

export function elementOf(id: IslandId) {
  const types = listed(elementsOf(id).map((type) => t(`sanctuary.type.${type}`)));
  return {
    name: t('sanctuary.map.element-name', { name: islandName(id) }),
    description: t('sanctuary.map.element-desc', { types }),
    types,
  };
}
