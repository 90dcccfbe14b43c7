// The eight winter hats. Their texts are looked up at every read, so they follow the language.
import { keysOf, mapValues } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import type { HatId } from './seats';

interface HatEntry {
  readonly id: HatId;
  readonly rarity: 'rare' | 'epic' | 'legendary';
  readonly name: string;
  readonly desc: string;
}

/**
 * The Record type demands a rarity for each HatId, and `ids`, `BY_ID` and `HATS` all derive from
 * these keys.
 */
const RARITIES: Record<HatId, HatEntry['rarity']> = {
  santa: 'rare',
  beanie: 'rare',
  earmuffs: 'rare',
  elf: 'epic',
  antlers: 'epic',
  tophat: 'epic',
  ginger: 'epic',
  northstar: 'legendary',
};

/**
 * Name and description are getters, so a spread or destructured copy would keep the texts of that
 * moment. `HATS` holds these same entry objects.
 */
export const BY_ID = mapValues(
  RARITIES,
  (rarity, id): HatEntry => ({
    id,
    rarity,
    get name() {
      return t(`render.hat.${id}.name`);
    },
    get desc() {
      return t(`render.hat.${id}.desc`);
    },
  }),
);

export const ids: readonly HatId[] = keysOf(RARITIES);
export const HATS: readonly HatEntry[] = ids.map((id) => BY_ID[id]);
