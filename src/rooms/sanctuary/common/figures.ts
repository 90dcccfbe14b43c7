// How the sanctuary stands right now: its stores, its streak, its free places. Everything here only reads the save.
import { S } from '../../../base/save';
import { clamp01 } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { HOUR_MS, MINUTE_MS } from '../../../game/core/time-units';
import { occupations } from '../../../game/meta/collection/busy';
import { mergeGroups } from '../../../game/meta/collection/copies';
import { readyEggs } from '../../../game/meta/collection/eggs';
import { nurseryDone } from '../../../game/meta/collection/nursery';
import {
  COSTS,
  constructMsLeft,
  isHiddenType,
  isPortal,
  type Price,
  producing,
  STORES,
  slotsAt,
} from '../../../game/meta/sanctuary/catalogue';
import {
  accrualHours,
  pendingFor,
  pendingTotals,
  storageFillHours,
} from '../../../game/meta/sanctuary/production';
import { claimableMilestones, RANK_MILESTONES, sanctuaryRank } from '../../../game/meta/sanctuary/rank';
import { storageHours } from '../../../game/meta/sanctuary/rates';
import { anyGoods, facilitiesOf, GOODS, type Goods, noGoods } from '../../../game/meta/sanctuary/records';
import { localDay, newStreak, streakBonus, updateStreak } from '../../../game/meta/sanctuary/work-streak';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import type { CreatureRecord } from '../../../game/meta/save-record';

/** From here on a collection is worth a tap. Either suffices. */
const WORTH_COLLECTING = { hours: 5 / 60, goods: { coins: 25, dna: 3, gems: 1 } };
const STORE_SHOWS_AFTER_HOURS = (10 * MINUTE_MS) / HOUR_MS;

export function storageFigures(now: number) {
  const cap = storageHours(S);
  const hours = storageFillHours(S, now);
  const pending = pendingTotals(S, now);
  const isMuch =
    hours >= WORTH_COLLECTING.hours || GOODS.some((good) => pending[good] >= WORTH_COLLECTING.goods[good]);
  return { cap, hours, share: clamp01(hours / cap), pending, canCollect: anyGoods(pending) && isMuch };
}

/** What a facility holds in whole amounts; nothing while that is not worth showing. */
export function storeOf(facility: Facility, now: number): Goods {
  if (!own(STORES, facility.type) || !producing(facility, now)) return noGoods();
  const hours = facility.bankHr + accrualHours(S, facility, now);
  return hours < STORE_SHOWS_AFTER_HOURS ? noGoods() : pendingFor(S, facility, now);
}

export function facilitiesWithStore(now: number): Facility[] {
  return facilitiesOf(S).filter((facility) => anyGoods(storeOf(facility, now)));
}

/** "lit": today counts already. "due": collecting today carries it on. "off": collecting starts it anew. */
export function streakFigures(now: number) {
  const streak = S.sanctuary?.streak ?? newStreak();
  const tomorrow = { ...streak };
  const event = updateStreak(tomorrow, localDay(now));
  const isAlive = event === 'same' || event === 'next' || event === 'shield';
  const day = isAlive ? streak.day : 0;
  const state = event === 'same' ? 'lit' : isAlive ? 'due' : 'off';
  return {
    state,
    day,
    percent: percentOf(streakBonus(day)),
    next: { day: tomorrow.day, percent: percentOf(streakBonus(tomorrow.day)) },
  } as const;
}

function percentOf(share: number): number {
  return Math.round(share * 100);
}

export function rankFigures(now: number) {
  const rank = sanctuaryRank(S, now);
  const next = RANK_MILESTONES.find((milestone) => milestone.rank > rank);
  const previous = RANK_MILESTONES.findLast((milestone) => milestone.rank <= rank)?.rank ?? 0;
  return {
    rank,
    next,
    share: next ? clamp01((rank - previous) / (next.rank - previous)) : 1,
    claimable: claimableMilestones(S, now).length,
    last: RANK_MILESTONES[RANK_MILESTONES.length - 1].rank,
  };
}

export function canAfford(price: Price): boolean {
  return S.coins >= price.coins && S.dna >= price.dna;
}

/** What the wallet lacks of the price. */
export function lackingFor(price: Price): Price {
  return { coins: Math.max(0, price.coins - S.coins), dna: Math.max(0, price.dna - S.dna) };
}

/** Of the types that employ creatures. Of several islands' facilities of one type, the first counts. */
export function staffFigures() {
  const types = Object.keys(COSTS).filter((type) => !isPortal(type) && !isHiddenType(type));
  const present = types.flatMap((type) => facilitiesOf(S).find((facility) => facility.type === type) ?? []);
  const sum = (count: (facility: Facility) => number) =>
    present.reduce((total, facility) => total + count(facility), 0);
  const slots = sum(({ type, level }) => slotsAt(type, level));
  const working = sum(({ assignedUids }) => assignedUids.length);
  return { built: present.length, total: types.length, slots, working, open: Math.max(0, slots - working) };
}

/** The strongest that could work come first. */
export function freeCreatures(): CreatureRecord[] {
  const taken = occupations(S);
  return S.creatures.filter(({ uid }) => !taken.has(uid)).sort((first, second) => second.lvl - first.lvl);
}

/** Until it is resolved, the save holds it as under way. */
export function constructionHasEnded(now: number): boolean {
  return facilitiesOf(S).some(({ constructEnd }) => constructEnd !== null && constructEnd <= now);
}

/** The next to end comes first. */
export function constructionsUnderWay(now: number): Facility[] {
  return facilitiesOf(S)
    .filter((facility) => !isHiddenType(facility.type) && constructMsLeft(facility, now) > 0)
    .sort((first, second) => constructMsLeft(first, now) - constructMsLeft(second, now));
}

/** What waits behind a portal: eggs and a finished breeding, or species with enough copies to merge. */
export function portalReady(type: string, now: number): number {
  if (type === 'nursery') {
    // Eggs ripen by the device's own clock, and the trusted one may be ahead.
    const deviceNow = Math.min(now, Date.now());
    return readyEggs(S, deviceNow).length + Number(nurseryDone(S, deviceNow));
  }
  return [...mergeGroups(S).values()].filter(({ ready }) => ready).length;
}
