// What facilities and their workers bring in, in the few words that fit a sheet, a card or a list.
import { S } from '../../../base/save';
import { fmtCurrency } from '../../../base/ui/format';
import { isOwnKey, own } from '../../../game/core/own';
import { fmtDecimals, t } from '../../../game/core/texts';
import { COSTS, producing } from '../../../game/meta/sanctuary/catalogue';
import {
  facilityRates,
  hqMult,
  RATES,
  storageHours,
  type WorkerRates,
  workerRates,
} from '../../../game/meta/sanctuary/rates';
import { GOODS, type Goods, noGoods } from '../../../game/meta/sanctuary/records';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import type { CreatureRecord, Currency, SaveRecord } from '../../../game/meta/save-record';
import { SANCTUARY_BONUS_CAPS } from '../../../game/rules/growth';

/**
 * Puts rates and bonuses into short texts for one worker, a whole facility or a type in general.
 * The helpers that take a save as an argument also work on a changed copy, which the preview of
 * upgrades relies on; the texts for workers and facilities read the current save. `facilityOutput`
 * words most types itself and leaves the rest to `baseOutput`. Types that are not in `COSTS` end
 * up with an empty text.
 */
interface WorkerOutput {
  text: string;
  /** Whose icon goes before the text; else that of the job. */
  currency?: Currency;
}

const HOURS_A_DAY = 24;
/** A bonus below this is not worth showing yet, so the rate stands in for it. */
const FIRST_SHOWN_BONUS = 0.05;
/**
 * Fractions added up may stop a hair short of a cap, so a bonus this close to it counts as full.
 */
const ALMOST_EQUAL = 1e-6;

/** Comfort that a habitat spreads over its island, in per cent. */
export function comfortAt(level: number): number {
  // Level 3 gives 12.
  return 4 * level;
}

/** The HQ's bonus on all production, in per cent. */
export function hqBonus(save: SaveRecord): number {
  // The multiplier includes the base of 1, so 1.15 becomes 15. Rounding also clears the remainder
  // that the subtraction leaves.
  return Math.round((hqMult(save) - 1) * 100);
}

export function perDay(perHour: number): number {
  // Whole amounts only: 0.1 an hour is 2.4 a day and shows as 2, while 0.02 an hour shows as 0.
  return Math.round(perHour * HOURS_A_DAY);
}

export function findChance(level: number): number {
  // Turns a share into whole per cent: 0.08 becomes 8.
  return Math.round(RATES.scouting(level) * 100);
}

export function totalRates(save: SaveRecord, facility: Facility, now: number): Goods {
  // Adds up all workers of the facility; with none, each good stays at 0.
  return sumOf(facilityRates(save, facility, now));
}

function sumOf(rates: readonly WorkerRates[]): Goods {
  const total = noGoods();
  // Adds each good by itself, so coins, dna and gems never mix.
  for (const good of GOODS) total[good] = rates.reduce((sum, worker) => sum + worker[good], 0);
  return total;
}

/** What the creature brings, or would bring, in this facility. */
export function workerOutput(facility: Facility, creature: CreatureRecord, now: number): WorkerOutput {
  const { type, level } = facility;
  const rates = workerRates(S, facility, creature, now);
  // Both the table of bonuses and the creature's entry in it may be absent; the texts below then
  // start from 0.
  const bonus = own(S.sancBonuses ?? {}, creature.uid);
  // Past this check the type is a key of `COSTS`, which is why the switch needs no default. A new
  // key there needs a case here and in `baseOutput`.
  if (!isOwnKey(COSTS, type)) return { text: '' };
  switch (type) {
    case 'hq':
      return { currency: 'coins', text: t('sanctuary.wk.hr', { n: fmtCurrency(Math.round(rates.coins)) }) };
    case 'research':
      return { currency: 'dna', text: t('sanctuary.wk.hr', { n: fmtDecimals(rates.dna, 1) }) };
    case 'gemshrine':
      return { currency: 'gems', text: t('sanctuary.wk.day', { n: perDay(rates.gems) }) };
    case 'training':
      // Shows what this creature has gathered so far, unlike the rates above, which say what it
      // brings in a given time.
      return { text: trainingText(bonus?.atk ?? 0, level) };
    case 'magiclibrary':
      return { text: studyText(bonus?.magic ?? 0, level) };
    case 'habitat':
      return { text: t('sanctuary.wk.xp', { n: RATES.xp(level) }) };
    case 'explorergate':
      return { text: t('sanctuary.wk.pct-hr', { n: findChance(level) }) };
    case 'prismforge':
    case 'nursery':
      return { text: '' };
  }
}

function trainingText(bonus: number, level: number): string {
  // Tested first, so a full bonus reads as the maximum and not as a number.
  if (bonus >= SANCTUARY_BONUS_CAPS.atk - ALMOST_EQUAL) return t('sanctuary.wk.atk-max');
  // With one decimal, a bonus of 0.03 would read as zero, so the hourly rate is shown until 0.05
  // is reached.
  if (bonus < FIRST_SHOWN_BONUS)
    return t('sanctuary.wk.plus-pct-hr', { n: fmtDecimals(RATES.training(level), 2) });
  return t('sanctuary.wk.atk-plus', { n: fmtDecimals(bonus, 1) });
}

/**
 * Goes through the same three stages as `trainingText`, against the cap for magic and with wording
 * for a reduction.
 */
function studyText(bonus: number, level: number): string {
  if (bonus >= SANCTUARY_BONUS_CAPS.magic - ALMOST_EQUAL) return t('sanctuary.wk.cd-max');
  if (bonus < FIRST_SHOWN_BONUS)
    return t('sanctuary.wk.minus-pct-hr', { n: fmtDecimals(RATES.magic(level), 2) });
  return t('sanctuary.wk.cd-minus', { n: fmtDecimals(bonus, 1) });
}

/** For a worker of no special gift. */
export function baseOutput(type: string, level: number): string {
  // Narrows the type for the switch, as in `workerOutput`.
  if (!isOwnKey(COSTS, type)) return '';
  switch (type) {
    case 'training':
      return t('sanctuary.fac.training.rate', { n: fmtDecimals(RATES.training(level), 2) });
    case 'research':
      return t('sanctuary.fac.research.rate', { n: RATES.dna(level) });
    case 'habitat':
      return t('sanctuary.fac.habitat.rate', { xp: RATES.xp(level), pct: comfortAt(level) });
    case 'magiclibrary':
      return t('sanctuary.fac.magiclibrary.rate', { n: fmtDecimals(RATES.magic(level), 2) });
    case 'gemshrine':
      return t('sanctuary.fac.gemshrine.rate', { n: perDay(RATES.gems(level)) });
    case 'explorergate':
      return t('sanctuary.fac.explorergate.rate', { n: findChance(level) });
    case 'prismforge':
      return t('sanctuary.fac.prismforge.rate');
    case 'nursery':
      return t('sanctuary.fac.nursery.rate');
    // Has no general line here, since `facilityOutput` words the HQ itself before it would come to
    // this.
    case 'hq':
      return '';
  }
}

/** The line under a facility's name. */
export function facilityOutput(facility: Facility, now: number): string {
  const { type, level } = facility;
  // Comes before everything else, so a facility that is not producing never shows a rate, whatever
  // its type or staff.
  if (!producing(facility, now)) return t('sanctuary.sheet.under-construction');
  const rates = totalRates(S, facility, now);
  const isStaffed = facility.assignedUids.length > 0;
  const h = storageHours(S);
  switch (type) {
    case 'hq':
      // With workers it names the coins they bring; without, the bonus that the HQ gives to all
      // production. The storage hours appear in both.
      return isStaffed
        ? t('sanctuary.sheet.hq-on', { coins: fmtCurrency(Math.round(rates.coins)), h })
        : t('sanctuary.sheet.hq-off', { h, pct: hqBonus(S) });
    case 'research':
      // The total of the workers there, or the plain rate of the level for one worker when nobody
      // is assigned. The gem shrine below does the same by the day.
      return isStaffed
        ? t('sanctuary.rate.dna-hr', { n: fmtDecimals(rates.dna, 1) })
        : t('sanctuary.sheet.dna-per', { n: RATES.dna(level) });
    case 'gemshrine':
      return isStaffed
        ? t('sanctuary.rate.gems-day', { n: perDay(rates.gems) })
        : t('sanctuary.sheet.gems-per', { n: perDay(RATES.gems(level)) });
    // The rate depends on the level alone, so the text is the same with or without workers; it
    // also names the cap.
    case 'training':
      return t('sanctuary.sheet.train', {
        n: fmtDecimals(RATES.training(level), 2),
        cap: SANCTUARY_BONUS_CAPS.atk,
      });
    case 'magiclibrary':
      return t('sanctuary.sheet.magic', {
        n: fmtDecimals(RATES.magic(level), 2),
        cap: SANCTUARY_BONUS_CAPS.magic,
      });
    case 'explorergate':
      return t('sanctuary.sheet.scout', { n: findChance(level) });
    // Reached by the habitat and the two portals, and by unknown types, for which `baseOutput`
    // returns an empty text.
    default:
      return baseOutput(type, level);
  }
}
