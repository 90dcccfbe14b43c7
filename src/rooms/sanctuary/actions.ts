// What a player can have done in the sanctuary. Each checks, changes and saves in one step, then tells the outcome.

import { mvNow } from '../../base/platform/clock';
import { commit, displayName, S, scheduleNotifs } from '../../base/save';
import { fmtCurrency } from '../../base/ui/format';
import { toast } from '../../base/ui/overlays';
import { render } from '../../base/ui/redraw';
import { commaList } from '../../game/core/lists';
import { t } from '../../game/core/texts';
import { creatureOf } from '../../game/meta/collection/roster';
import {
  facilitySkipCost,
  resolveConstruction,
  skipConstruction,
  upgrade,
} from '../../game/meta/sanctuary/construction';
import { facilityName } from '../../game/meta/sanctuary/footprints';
import { facilityOf, GOODS, type Goods } from '../../game/meta/sanctuary/records';
import { spreadFacilities } from '../../game/meta/sanctuary/spread';
import { assign, recall } from '../../game/meta/sanctuary/workers';
import type { FinishedWork } from '../../game/meta/save/parts/sanctuary';
import { constructionHasEnded } from './common/figures';
import { wakeMap } from './map/state';

const LEVEL_TOAST = { firstMs: 400, nextMs: 700 };

/** After every change: all that shows the sanctuary, and the reminders that its times move. */
export function showChange(): void {
  scheduleNotifs();
  wakeMap();
  render();
}

/** One after the other, each with the level that the creature has by then. */
export function announceLevels(uids: readonly string[]): void {
  const { firstMs, nextMs } = LEVEL_TOAST;
  for (const [index, uid] of uids.entries()) {
    if (uids.indexOf(uid) === index) setTimeout(() => announceLevel(uid), firstMs + nextMs * index);
  }
}

function announceLevel(uid: string): void {
  const creature = creatureOf(S, uid);
  if (creature) toast(t('sanctuary.toast.worker-lv', { name: displayName(creature), n: creature.lvl }));
}

/** Brings the constructions up to date, so that what a sheet shows next is true. False when none has ended. */
export function resolveDue(): boolean {
  const now = mvNow();
  if (!constructionHasEnded(now)) return false;
  const news = commit((save) => ({ ok: true, ...resolveConstruction(save, now, Math.random) }));
  if (news.ok) announceLevels(news.leveled);
  return news.ok;
}

/** True when the creature works here now. */
export function putToWork(facilityId: number, uid: string): boolean {
  const outcome = commit((save) => assign(save, facilityId, uid, mvNow(), Math.random));
  if (outcome.ok) {
    announceLevels(outcome.leveled);
    toast(t(outcome.moved ? 'sanctuary.toast.moved' : 'sanctuary.toast.assigned'));
  } else if (outcome.reason === 'full') {
    toast(t('sanctuary.toast.slot-full'));
  }
  showChange();
  return outcome.ok;
}

/** By hand, from one building to another. Where there is no free place, nothing happens. */
export function moveWorker(uid: string, facilityId: number): void {
  const outcome = commit((save) => assign(save, facilityId, uid, mvNow(), Math.random));
  const facility = facilityOf(S, facilityId);
  if (outcome.ok && facility) {
    announceLevels(outcome.leveled);
    toast(t('sanctuary.toast.moved-to', { name: facilityName(facility.type) }));
  }
  showChange();
}

export function callBack(uid: string): void {
  const outcome = commit((save) => recall(save, uid, mvNow(), Math.random));
  if (outcome.ok) {
    announceLevels(outcome.leveled);
    toast(t('sanctuary.toast.recalled'));
  }
  showChange();
}

/** True when the work has begun. */
export function startUpgrade(facilityId: number): boolean {
  const now = mvNow();
  const outcome = commit((save) => {
    const started = upgrade(save, facilityId, now, Math.random);
    // The larger building may need more room than it has.
    if (started.ok && save.sancMap) spreadFacilities(save.sancMap);
    return started;
  });
  const facility = facilityOf(S, facilityId);
  if (outcome.ok && facility) {
    announceLevels(outcome.leveled);
    const name = facilityName(facility.type);
    toast(t('sanctuary.toast.upgrading', { name, n: facility.level + 1 }));
  } else if (!outcome.ok && outcome.reason === 'funds') {
    toast(t('sanctuary.toast.no-resources'));
  }
  showChange();
  return outcome.ok;
}

/** Undefined when the gems did not suffice, or there was nothing to finish. */
export function finishNow(facilityId: number): FinishedWork[] | undefined {
  const facility = facilityOf(S, facilityId);
  const price = facility ? facilitySkipCost(facility, mvNow()) : 0;
  const outcome = commit((save) => skipConstruction(save, facilityId, mvNow(), Math.random));
  if (outcome.ok) announceLevels(outcome.leveled);
  else if (outcome.reason === 'short') toast(t('sanctuary.toast.need-gems-dot', { n: price }));
  showChange();
  return outcome.ok ? outcome.finished : undefined;
}

export function announceWork({ type, level, upgrade: isUpgrade }: FinishedWork): void {
  const name = facilityName(type);
  toast(
    isUpgrade ? t('sanctuary.toast.fac-level', { name, n: level }) : t('sanctuary.toast.fac-built', { name }),
  );
}

export function announceHarvest(totals: Goods): void {
  const amounts = {
    coins: () => t('sanctuary.amt.coins', { n: fmtCurrency(totals.coins) }),
    dna: () => t('sanctuary.amt.dna', { n: totals.dna }),
    gems: () => t('sanctuary.amt.gems', { n: totals.gems }),
  };
  const list = GOODS.filter((good) => totals[good] > 0).map((good) => amounts[good]());
  if (list.length > 0) toast(t('sanctuary.toast.collected', { list: commaList(list) }));
}
