// Four copies become one prismatic creature, which keeps the best of each. Rarely one is met in the wild instead.
import { own } from '../../core/own';
import { atkStat, type CreatureLike, maxHp, powerScore } from '../../rules/combat';
import { BAL } from '../../rules/prism';
import { milestone } from '../../rules/tiers';
import type { CreatureRecord, SaveRecord } from '../save-record';
import {
  type BlockReason,
  blockReason,
  mergeContext,
  type Protection,
  pickBase,
  protections,
} from './copies';
import { type Refusal, refuse } from './outcome';
import { emptyPlatforms } from './platforms';
import { creatureOf, markFormSeen } from './roster';

export type MergeRefusal = Refusal<'count' | 'duplicate' | 'missing' | 'species' | BlockReason>;

export interface MergePlan {
  ok: true;
  /** The survivor as it was, and as it will be. */
  base: CreatureRecord;
  result: CreatureRecord;
  /** In the order of their platforms. */
  consumed: CreatureRecord[];
  warnings: { creature: CreatureRecord; kinds: Protection[] }[];
  /** Coins, DNA or sanctuary bonuses carry over. */
  keepsUpgrades: boolean;
  firstOfSpecies: boolean;
}

interface StatPreviewRow {
  stat: 'health' | 'attack' | 'power';
  plain: number;
  prismatic: number;
  percent: number;
}

const STATS = [
  ['health', maxHp],
  ['attack', atkStat],
  ['power', powerScore],
] as const;

/** Changes nothing. */
export function planMerge(
  save: SaveRecord,
  uids: readonly (string | null)[],
  now: number,
): MergePlan | MergeRefusal {
  if (uids.length !== BAL.COPIES || !uids.every(Boolean)) return refuse('count');
  if (new Set(uids).size < uids.length) return refuse('duplicate');
  const copies = uids.flatMap((uid) => creatureOf(save, uid) ?? []);
  const context = mergeContext(save);
  const base = pickBase(copies, context);
  if (!base || copies.length < uids.length) return refuse('missing');
  if (copies.some(({ sp }) => sp !== base.sp)) return refuse('species');
  const blocked = copies.map((copy) => blockReason(copy, context)).find((reason) => reason !== null);
  if (blocked) return refuse(blocked);

  const consumed = copies.filter((copy) => copy !== base);
  const warnings = consumed
    .map((creature) => ({ creature, kinds: protections(creature, context) }))
    .filter(({ kinds }) => kinds.length > 0);
  const isUpgraded = ({ uid, spentCoins, spentDna }: CreatureRecord) =>
    spentCoins || spentDna || own(save.sancBonuses ?? {}, uid);
  return {
    ok: true,
    base,
    result: fused(base, copies, now),
    consumed,
    warnings,
    keepsUpgrades: copies.some(isUpgraded),
    firstOfSpecies: own(save.prismDex, base.sp) === undefined,
  };
}

export function merge(
  save: SaveRecord,
  uids: readonly (string | null)[],
  now: number,
): MergePlan | MergeRefusal {
  const plan = planMerge(save, uids, now);
  if (!plan.ok) return plan;
  const { base, result, consumed } = plan;
  save.creatures = save.creatures
    .filter((creature) => !consumed.includes(creature))
    .map((creature) => (creature === base ? result : creature));
  handOver(
    save,
    consumed.map(({ uid }) => uid),
    base.uid,
  );
  for (const creature of consumed) markFormSeen(save, creature);
  save.prismDex[base.sp] ??= now;
  save.prismMerges += 1;
  emptyPlatforms(save);
  return plan;
}

/** The first merged creature whose reveal was not watched to its end. */
export function pendingReveal(save: SaveRecord): CreatureRecord | undefined {
  return save.creatures.find(({ prism, prismReveal }) => prism && prismReveal);
}

export function markRevealed(save: SaveRecord, uid: string): { ok: true } {
  delete creatureOf(save, uid)?.prismReveal;
  return { ok: true };
}

export function statPreview(creature: CreatureLike): StatPreviewRow[] {
  return STATS.map(([stat, measure]) => {
    const [plain, prismatic] = [measure({ ...creature, prism: 0 }), measure({ ...creature, prism: 1 })];
    return { stat, plain, prismatic, percent: plain ? Math.round((prismatic / plain - 1) * 100) : 0 };
  });
}

/** Whether a wild creature is prismatic. The onboarding's scripted one never is, and draws nothing. */
export function rollWild(chance: () => number, { ftue = false } = {}): boolean {
  return !ftue && chance() < BAL.WILD_CHANCE;
}

/** For a tamed or granted creature, which has no reveal. True for the first of its species. */
export function makePrismatic(save: SaveRecord, creature: CreatureRecord, now: number): boolean {
  const isFirst = own(save.prismDex, creature.sp) === undefined;
  creature.prism = 1;
  creature.prismAt = now;
  save.prismDex[creature.sp] ??= now;
  return isFirst;
}

function fused(base: CreatureRecord, copies: readonly CreatureRecord[], now: number): CreatureRecord {
  const { fav: _, ...kept } = base;
  const sum = (amount: (copy: CreatureRecord) => number | undefined) =>
    copies.reduce((total, copy) => total + (amount(copy) ?? 0), 0);
  return {
    ...kept,
    prism: 1,
    prismAt: now,
    prismReveal: 1,
    lvl: Math.max(...copies.map(({ lvl }) => lvl)),
    stage: Math.max(...copies.map(({ stage }) => stage)),
    xp: Math.max(...copies.filter(({ lvl }) => lvl === base.lvl).map(({ xp }) => xp)),
    spentCoins: sum(({ spentCoins }) => spentCoins),
    spentDna: sum(({ spentDna }) => spentDna),
    ...(copies.some(({ fav }) => fav) && { fav: true }),
  };
}

/** Whatever named a consumed copy names the survivor; of bonuses and trophies it gets the highest. */
function handOver(save: SaveRecord, consumed: readonly string[], heir: string): void {
  const { sancBonuses = {}, creatureTrophies = {}, tierSeen = {} } = save;
  const all = [heir, ...consumed];
  // With the trophies comes what was celebrated for them. A tier that was never noted counts as seen.
  if (save.tierSeen) {
    const seenOf = (uid: string) => own(tierSeen, uid) ?? milestone(own(creatureTrophies, uid));
    tierSeen[heir] = Math.max(...all.map(seenOf));
  }
  const bonuses = all.flatMap((uid) => own(sancBonuses, uid) ?? []);
  const best = (stat: 'atk' | 'hp' | 'magic') => Math.max(...bonuses.map((bonus) => bonus[stat] ?? 0));
  if (bonuses.length > 0) sancBonuses[heir] = { atk: best('atk'), hp: best('hp'), magic: best('magic') };
  const trophies = Math.max(...all.map((uid) => own(creatureTrophies, uid) ?? 0));
  if (trophies > 0) creatureTrophies[heir] = trophies;
  for (const uid of consumed) {
    delete sancBonuses[uid];
    delete creatureTrophies[uid];
    delete tierSeen[uid];
    if (save.selectedFighter === uid) save.selectedFighter = heir;
    if (save.favoriteUid === uid) save.favoriteUid = heir;
  }
  save.team = [...new Set(save.team.map((uid) => (consumed.includes(uid) ? heir : uid)))];
}
