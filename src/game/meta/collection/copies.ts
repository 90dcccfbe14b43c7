// A species' copies as the Prism Forge sees them: which are free, which is furthest along, which to spend.
import { own } from '../../core/own';
import type { SpeciesId } from '../../rules/creatures';
import { BAL } from '../../rules/prism';
import type { CreatureRecord, SaveRecord } from '../save-record';
import { type Occupation, occupations } from './busy';
import { leadOf } from './roster';
import { DNA_COIN_VALUE } from './selling';

export interface MergeContext {
  readonly busy: ReadonlyMap<string, Occupation>;
  readonly leadUid: string | null;
  readonly favoriteUid: string | null;
  readonly team: readonly string[];
  readonly trophies: Readonly<Record<string, number>>;
}

export interface MergeGroup {
  sp: SpeciesId;
  /** The plain copies, furthest along first. */
  list: CreatureRecord[];
  total: number;
  available: number;
  ready: boolean;
}

/** Why a player might not want to lose a copy. It warns, and never blocks. */
export type Protection = 'favorite' | 'profile' | 'lead' | 'team';
export type BlockReason = 'prismatic' | Occupation;

export function mergeContext(save: SaveRecord): MergeContext {
  return {
    busy: occupations(save),
    leadUid: leadOf(save)?.uid ?? null,
    favoriteUid: save.favoriteUid,
    team: save.team,
    trophies: save.creatureTrophies ?? {},
  };
}

export function blockReason(creature: CreatureRecord, { busy }: MergeContext): BlockReason | null {
  return creature.prism ? 'prismatic' : (busy.get(creature.uid) ?? null);
}

export function protections({ uid, fav }: CreatureRecord, context: MergeContext): Protection[] {
  const kinds: [Protection, unknown][] = [
    ['favorite', fav],
    ['profile', uid === context.favoriteUid],
    ['lead', uid === context.leadUid],
    ['team', context.team.includes(uid)],
  ];
  return kinds.filter(([, holds]) => holds).map(([kind]) => kind);
}

/** Negative when `a` is further along. A higher stage beats any level. */
function cmpProgress(a: CreatureRecord, b: CreatureRecord, context: MergeContext): number {
  const [first, second] = [progressKey(a, context), progressKey(b, context)];
  return first.map((measure, index) => second[index] - measure).find((gap) => gap !== 0) ?? 0;
}

/** The copy that survives a merge; the earlier of two equal ones. */
export function pickBase(
  copies: readonly CreatureRecord[],
  context: MergeContext,
): CreatureRecord | undefined {
  return [...copies].sort((a, b) => cmpProgress(a, b, context)).at(0);
}

/** In the order in which the species first appear in the roster. */
export function mergeGroups(save: SaveRecord, context = mergeContext(save)): Map<SpeciesId, MergeGroup> {
  const groups = new Map<SpeciesId, MergeGroup>();
  for (const creature of save.creatures.filter(({ prism }) => !prism)) {
    const { sp } = creature;
    const group = groups.get(sp) ?? { sp, list: [], total: 0, available: 0, ready: false };
    groups.set(sp, group);
    group.total = group.list.push(creature);
    if (!blockReason(creature, context)) group.available += 1;
    group.ready = group.available >= BAL.COPIES;
  }
  for (const { list } of groups.values()) list.sort((a, b) => cmpProgress(a, b, context));
  return groups;
}

/** Busy ones count too. */
export function copiesOwned(save: SaveRecord, species: SpeciesId): number {
  return save.creatures.filter(({ sp, prism }) => sp === species && !prism).length;
}

/** How many species can be merged now. */
export function mergeReadyCount(save: SaveRecord): number {
  return [...mergeGroups(save).values()].filter(({ ready }) => ready).length;
}

/** Keeps the best copy and spends the least valuable, unprotected ones first. */
export function autoPick(save: SaveRecord, sp: SpeciesId, keep: readonly (string | null)[] = []): string[] {
  const context = mergeContext(save);
  const free = save.creatures.filter((creature) => creature.sp === sp && !blockReason(creature, context));
  const chosen = keep.flatMap((kept) => free.filter(({ uid }) => uid === kept));
  const base = pickBase(free, context);
  if (base && !chosen.includes(base) && chosen.length < BAL.COPIES) chosen.unshift(base);
  const guards = (creature: CreatureRecord) => protections(creature, context).length;
  const spare = free
    .filter((creature) => !chosen.includes(creature))
    .sort((a, b) => guards(a) - guards(b) || cmpProgress(b, a, context));
  return [...chosen, ...spare].slice(0, BAL.COPIES).map(({ uid }) => uid);
}

function progressKey(creature: CreatureRecord, { trophies }: MergeContext): number[] {
  const { uid, stage, lvl, xp, spentCoins = 0, spentDna = 0 } = creature;
  return [stage, lvl, xp, spentCoins + DNA_COIN_VALUE * spentDna, own(trophies, uid) ?? 0];
}
