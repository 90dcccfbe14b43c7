// What a level has made better, as rows of before and after. A new building has nothing to compare with.
import { inUnits } from '../../../game/core/durations';
import { fmtPercent, t } from '../../../game/core/texts';
import { slotsAt } from '../../../game/meta/sanctuary/catalogue';
import { HQ_GIVES, RATES } from '../../../game/meta/sanctuary/rates';
import type { FinishedWork } from '../../../game/meta/save/parts/sanctuary';
import { comfortAt, findChance, perDay } from '../common/outputs';

/**
 * `before` is left out for a new building.
 */
export interface Perk {
  label: string;
  before?: string;
  after: string;
}

type Row = readonly [label: string, valueAt: (level: number) => string | number];

/**
 * Two types have one fixed sentence each, whatever the level. The rest get the rows of rowsOf
 * followed by their slots, so a type unknown there still shows its slots.
 */
export function perksOf({ type, level, upgrade }: Pick<FinishedWork, 'type' | 'level' | 'upgrade'>): Perk[] {
  if (type === 'prismforge')
    return [{ label: t('sanctuary.fx.perk.merge'), after: t('sanctuary.fx.perk.merge-after') }];
  if (type === 'nursery')
    return [{ label: t('sanctuary.fx.perk.breeding'), after: t('sanctuary.fx.perk.breeding-after') }];
  const slots: Row = [t('sanctuary.fx.perk.slots'), (at) => slotsAt(type, at)];
  return [...rowsOf(type), slots].flatMap(([label, valueAt]) => {
    const after = String(valueAt(level));
    if (!upgrade) return { label, after };
    const before = String(valueAt(level - 1));
    // Compared as the text the player would read, so a gain that rounding hides drops its row. An
    // upgrade that changes no visible value gives an empty list.
    return before === after ? [] : { label, before, after };
  });
}

function rowsOf(type: string): Row[] {
  switch (type) {
    case 'hq':
      // The multiplier is shown as its gain over 1: 1.25 becomes 100 * 0.25, hence +25%. Coins are
      // passed as the bare rate function and turned into text by perksOf.
      return [
        [t('sanctuary.fx.perk.coins'), RATES.coins],
        [
          t('sanctuary.fx.perk.prod'),
          (level) => `+${fmtPercent(Math.round(100 * (HQ_GIVES.multiplier(level) - 1)))}`,
        ],
        [t('sanctuary.home.storage'), (level) => inUnits({ hour: HQ_GIVES.storageHours(level) })],
      ];
    case 'research':
      return [[t('sanctuary.fx.perk.dna'), RATES.dna]];
    case 'training':
      return [[t('sanctuary.fx.perk.atk'), (level) => hundredths(RATES.training(level))]];
    case 'magiclibrary':
      return [[t('sanctuary.fx.perk.cd'), (level) => hundredths(RATES.magic(level))]];
    case 'gemshrine':
      return [[t('sanctuary.fx.perk.gems'), (level) => perDay(RATES.gems(level))]];
    case 'explorergate':
      return [[t('sanctuary.fx.perk.scout'), (level) => fmtPercent(findChance(level))]];
    case 'habitat':
      return [
        [t('sanctuary.fx.perk.xp'), RATES.xp],
        [t('sanctuary.fx.perk.comfort'), (level) => `+${fmtPercent(comfortAt(level))}`],
      ];
    default:
      return [];
  }
}

/** 0.3, not 0.30. */
function hundredths(percent: number): string {
  // Rounds to two decimals as a number, which drops trailing zeros: 1.256 becomes 126 / 100, or
  // 1.26.
  return fmtPercent(Math.round(100 * percent) / 100);
}
