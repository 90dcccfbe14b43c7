// One creature at its work: what it brings, and the way to call it back.
import { mvNow } from '../../../base/platform/clock';
import { displayName, leadCreature, S } from '../../../base/save';
import { fmtCurrency } from '../../../base/ui/format';
import { html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { creatureArtHTML, typeIconHTML } from '../../../base/ui/markup';
import { own } from '../../../game/core/own';
import { fmtDecimals, fmtPercent, t } from '../../../game/core/texts';
import { creatureOf } from '../../../game/meta/collection/roster';
import { facilityName } from '../../../game/meta/sanctuary/footprints';
import { islandOf } from '../../../game/meta/sanctuary/islands';
import { accrualHours } from '../../../game/meta/sanctuary/production';
import { elementMult, RATES, storageHours, workerRates } from '../../../game/meta/sanctuary/rates';
import { facilityOf } from '../../../game/meta/sanctuary/records';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import type { CreatureRecord } from '../../../game/meta/save-record';
import { callBack } from '../actions';
import { type Card, type Fact, openCard } from '../common/dialog';
import { buildingHTML, jobIconHTML } from '../common/looks';
import { findChance, perDay } from '../common/outputs';
import { hoursText } from '../common/times';

/**
 * Opens a card about one creature at its facility, with its job, its bonuses, what it earns and
 * how long until the store is full. openWorkerCard hands openCard a function together with this
 * interval of ten seconds, and that function looks both records up in the save and lets cardOf put
 * the card together. The rates and the storage time are read from the clock on each build, so a
 * rebuilt card shows current figures. The card changes the save only through its recall button,
 * which goes through callBack.
 */
const REFRESH_MS = 10_000;
/** The multiplier of a worker who is like any other. */
const PLAIN = 1.001;

/**
 * Functions rather than finished texts, so that t runs when a chip is built and not when the
 * module loads.
 */
const JOB_NAMES = {
  hq: () => t('sanctuary.jobname.hq'),
  training: () => t('sanctuary.jobname.training'),
  research: () => t('sanctuary.jobname.research'),
  habitat: () => t('sanctuary.jobname.habitat'),
  magiclibrary: () => t('sanctuary.jobname.magiclibrary'),
  gemshrine: () => t('sanctuary.jobname.gemshrine'),
  explorergate: () => t('sanctuary.jobname.explorergate'),
};
/**
 * The types whose earningText is read from the worker's own rates. For the others the text depends
 * on the level alone, so chipsOf shows no multiplier there.
 */
const EARNS_GOODS = ['hq', 'research', 'gemshrine'];

/**
 * Takes ids instead of records, because the creature or the facility may have changed by the next
 * build. The result is null as soon as either is gone or the uid is no longer among the facility's
 * assigned ones.
 */
export function openWorkerCard(uid: string, facilityId: number): void {
  openCard(() => {
    const creature = creatureOf(S, uid);
    const facility = facilityOf(S, facilityId);
    return creature && facility?.assignedUids.includes(uid) ? cardOf(creature, facility) : null;
  }, REFRESH_MS);
}

function cardOf(creature: CreatureRecord, facility: Facility): Card {
  const { type, level } = facility;
  return {
    title: displayName(creature),
    sub: html`${buildingHTML(type, level, 'sxd-small')}${facilityName(type)}`,
    art: creatureArtHTML(creature, { alt: '' }),
    chips: chipsOf(creature, facility),
    facts: [earningFact(creature, facility), storageFact(facility)],
    actions: [
      {
        name: 'recall',
        label: t('sanctuary.popup.recall'),
        look: 'plain',
        // Closes the card before the creature is called back, so the card is not left standing
        // over a worker who has just gone.
        press: (layer) => {
          layer.close();
          callBack(creature.uid);
        },
      },
      { name: 'done', label: t('sanctuary.popup.done'), look: 'yes', press: (layer) => layer.close() },
    ],
  };
}

function chipsOf(creature: CreatureRecord, facility: Facility) {
  const { type } = facility;
  const island = islandOf(facility);
  // The multiplier has to exceed PLAIN, not 1, before its chip appears. A value of 1.0005 counts
  // as ordinary, while 1.25 is shown with two decimals.
  const { multiplier } = workerRates(S, facility, creature, mvNow());
  // A type without an entry in JOB_NAMES borrows the habitat's job name, so the first chip always
  // has a text.
  const job = own(JOB_NAMES, type) ?? JOB_NAMES.habitat;
  return html`<span class="sxc-chip is-gain">${jobIconHTML(type)}<b>${job()}</b></span>
    ${elementMult(creature, island) > 1 && html`<span class="sxc-chip">${typeIconHTML(island, 16)}<b>+${fmtPercent(25)}</b></span>`}
    ${creature === leadCreature() && html`<span class="sxc-chip">${icon('crown', 16)}<b>${t('sanctuary.assign.lead')}</b></span>`}
    ${EARNS_GOODS.includes(type) && multiplier > PLAIN && html`<span class="sxc-chip"><b>×${fmtDecimals(multiplier, 2)}</b></span>`}`;
}

function earningFact(creature: CreatureRecord, facility: Facility): Fact {
  const isLearning = facility.type === 'habitat';
  return {
    icon: jobIconHTML(facility.type, 20),
    label: isLearning ? t('sanctuary.popup.learning') : t('sanctuary.popup.earning'),
    value: earningText(creature, facility),
    isGood: true,
  };
}

/**
 * Coins, DNA and gems come from this worker's rates, with gems turned into a daily figure by
 * perDay. Training, library and gate read only the facility's level, so two workers there show the
 * same value. The habitat has no case of its own and gets its XP text from the default.
 */
function earningText(creature: CreatureRecord, facility: Facility): string {
  const { type, level } = facility;
  const rates = workerRates(S, facility, creature, mvNow());
  switch (type) {
    case 'hq':
      return t('sanctuary.popup.coins', { n: fmtCurrency(Math.round(rates.coins)) });
    case 'research':
      return t('sanctuary.popup.dna', { n: fmtDecimals(rates.dna, 1) });
    case 'gemshrine':
      return t('sanctuary.rate.gems-day', { n: perDay(rates.gems) });
    case 'training':
      return t('sanctuary.popup.atk', { n: fmtDecimals(RATES.training(level), 2) });
    case 'magiclibrary':
      return t('sanctuary.popup.cd', { n: fmtDecimals(RATES.magic(level), 2) });
    case 'explorergate':
      return t('sanctuary.popup.scout', { n: findChance(level) });
    default:
      return t('sanctuary.popup.xp', { n: RATES.xp(level) });
  }
}

function storageFact(facility: Facility): Fact {
  // Hours already banked plus those accrued since, both measured against the same storage limit.
  const stored = facility.bankHr + accrualHours(S, facility, mvNow());
  // Never below zero, even when more hours have passed than the store can hold. With a limit of 8
  // hours, 3 banked and 2 accrued leave 3. With 7 banked and 2 accrued the difference is -1, which
  // becomes 0 and gives the text for a full store.
  const left = Math.max(0, storageHours(S) - stored);
  const value = left === 0 ? t('sanctuary.popup.full-now') : hoursText(left);
  return { icon: icon('timer', 20), label: t('sanctuary.popup.full-in'), value };
}
