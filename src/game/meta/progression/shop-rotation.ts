// The older shop's six creatures of the day. The same day gives the same order on every device.
import { shuffled } from '../../core/chance';
import { isSpeciesId, type SpeciesId } from '../../rules/creatures';
import { dayAt } from '../day-index';
import type { SaveRecord } from '../save-record';
import { ownsSpecies, SHOP_POOL } from './shop';

const SHOP_DAILY_COUNT = 6;
const WORD_RANGE = 2 ** 32;

/** Draws a new day's offers, or replaces those of today that the player has come by elsewhere. */
export function rotateShop(save: SaveRecord, now: number): void {
  const day = dayAt(now);
  const rotation = save.shopRotation;
  const isForSale = (sp: SpeciesId) => !ownsSpecies(save, sp);
  if (rotation?.day !== day) {
    const offeredBefore = (sp: SpeciesId) => Number(rotation?.ids.includes(sp) ?? false);
    const ids = shopSeededShuffle(SHOP_POOL.filter(isForSale), day);
    ids.sort((one, other) => offeredBefore(one) - offeredBefore(other));
    save.shopRotation = { day, ids: ids.slice(0, SHOP_DAILY_COUNT), bought: [] };
    return;
  }
  const { ids, bought } = rotation;
  const spares = shopSeededShuffle(SHOP_POOL, day).filter((sp) => isForSale(sp) && !ids.includes(sp));
  const stays = (sp: string) => isSpeciesId(sp) && (isForSale(sp) || bought.includes(sp));
  rotation.ids = ids.flatMap((sp) => (stays(sp) ? sp : (spares.shift() ?? [])));
}

/** The product outgrows a double and is rounded. That rounding is a part of the order: no `Math.imul` here. */
function shopSeededShuffle<Entry>(list: readonly Entry[], day: number): Entry[] {
  let state = (day * 2654435761) >>> 0 || 1;
  return shuffled(() => {
    state = (state * 1103515245 + 12345) % WORD_RANGE;
    return state / WORD_RANGE;
  }, list);
}
