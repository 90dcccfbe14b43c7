// What an upgrade would bring.
import { S } from '../../../base/save';
import { fmtCurrency } from '../../../base/ui/format';
import { fmtDecimals, t, tn } from '../../../game/core/texts';
import { slotsAt } from '../../../game/meta/sanctuary/catalogue';
import { RATES, storageHours, workerRates } from '../../../game/meta/sanctuary/rates';
import { type Goods, noGoods } from '../../../game/meta/sanctuary/records';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import type { SaveRecord } from '../../../game/meta/save-record';
import { comfortAt, findChance, perDay, totalRates } from './outputs';

/** What the next level adds, a line for each gain. */
export function upgradeGains(facility: Facility, now: number): string[] {
  // `extraGains` returns an empty string when it has nothing to say, and the filter drops it.
  return [...outputGains(facility, now), extraGains(facility)].filter(Boolean);
}

/**
 * Compares the same facility at this level and the next, at the same moment. The next level is not
 * checked against the highest, so the caller has to know that there is one.
 */
function outputGains(facility: Facility, now: number): string[] {
  const { type, level } = facility;
  const next = level + 1;
  const [a, b] = [ratesAtLevel(facility, level, now), ratesAtLevel(facility, next, now)];
  // Picks the wording to match `ratesAtLevel`: with workers the figures are their total, without
  // them what a single one would bring.
  const isStaffed = facility.assignedUids.length > 0;
  switch (type) {
    case 'hq': {
      const coins = { a: fmtCurrency(Math.round(a.coins)), b: fmtCurrency(Math.round(b.coins)) };
      return [isStaffed ? t('sanctuary.delta.coins', coins) : t('sanctuary.delta.coins-per', coins)];
    }
    case 'research': {
      const dna = { a: fmtDecimals(a.dna, 1), b: fmtDecimals(b.dna, 1) };
      return [isStaffed ? t('sanctuary.delta.dna', dna) : t('sanctuary.delta.dna-per', dna)];
    }
    case 'gemshrine': {
      const gems = { a: perDay(a.gems), b: perDay(b.gems) };
      return [isStaffed ? t('sanctuary.delta.gems', gems) : t('sanctuary.delta.gems-per', gems)];
    }
    case 'training':
      return [
        t('sanctuary.delta.atk', {
          a: fmtDecimals(RATES.training(level), 2),
          b: fmtDecimals(RATES.training(next), 2),
        }),
      ];
    case 'magiclibrary':
      return [
        t('sanctuary.delta.cd', {
          a: fmtDecimals(RATES.magic(level), 2),
          b: fmtDecimals(RATES.magic(next), 2),
        }),
      ];
    case 'habitat':
      return [
        t('sanctuary.delta.xp', { a: RATES.xp(level), b: RATES.xp(next) }),
        t('sanctuary.delta.comfort', { a: comfortAt(level), b: comfortAt(next) }),
      ];
    case 'explorergate':
      return [t('sanctuary.delta.scout', { a: findChance(level), b: findChance(next) })];
    default:
      return [];
  }
}

/** Without workers, what one of no special gift would bring. */
function ratesAtLevel(facility: Facility, level: number, now: number): Goods {
  // A copy, so that trying out a level leaves the real facility as it is.
  const changed = { ...facility, level };
  // The rates are worked out from the save as well as the facility, so both must show the same
  // level.
  const save = withFacility(changed);
  if (facility.assignedUids.length > 0) return totalRates(save, changed, now);
  // An empty facility borrows the first creature as a sample; with no creatures at all the rates
  // are zero.
  const [anyone] = S.creatures;
  if (!anyone) return noGoods();
  const rates = workerRates(save, changed, anyone, now);
  const { coins, dna, gems, multiplier } = rates;
  // Dividing by the multiplier takes the sample's own gift out again: 12 coins at a multiplier of
  // 1.5 become 8.
  return { coins: coins / multiplier, dna: dna / multiplier, gems: gems / multiplier };
}

/**
 * Copies only the path down to the changed facility. Everything else is shared with the real save,
 * so the result is for reading only.
 */
function withFacility(changed: Facility): SaveRecord {
  const map = S.sancMap;
  if (!map) return S;
  // Matches by id and keeps the order; an id that is not on the map changes nothing.
  const facilities = map.facilities.map((facility) => (facility.id === changed.id ? changed : facility));
  return { ...S, sancMap: { ...map, facilities } };
}

function extraGains(facility: Facility): string {
  const { type, level } = facility;
  // Many levels may add no slot, and then the line about slots is left out.
  const slots = slotsAt(type, level + 1) - slotsAt(type, level);
  const gains = slots > 0 ? [tn('sanctuary.delta.slots', slots)] : [];
  if (type === 'hq') {
    // The difference in hours between a save with the HQ one level higher and the save as it is.
    const hours = storageHours(withFacility({ ...facility, level: level + 1 })) - storageHours(S);
    gains.push(t('sanctuary.delta.storage', { n: hours }), t('sanctuary.delta.prod'));
  }
  return gains.join(' · ');
}
