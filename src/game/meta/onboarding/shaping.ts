// How the first fights are tilted towards the player, and which wild creature they are sent after.
import { pickOne, type Random, shuffled } from '../../core/chance';
import { SPECIES, SPECIES_IDS, type SpeciesId } from '../../rules/creatures';
import type { ShowdownMode } from '../../rules/modes';
import type { RuleSettings } from '../../sim';
import { STARTERS } from '../new-save';
import type { CreatureRecord, SaveRecord } from '../save-record';
import { FOE_NAMES } from '../showdown-roster';
import { REGIONS, type RegionId } from '../world/regions';
import { readyRegions } from '../world/visits';
import { guidanceOf, isLedTo, STAGE } from './record';

/**
 * Keyed by place in the fight: 0 is the player's fighter, and the foes follow from 1.
 */
type StatMods = NonNullable<RuleSettings['statMods']>;

/**
 * A bound that is absent is not set, so an empty object leaves the bots unshaped.
 */
interface BotShaping {
  maxPower?: number;
  maxSkill?: number;
  minSkill?: number;
}

interface TameTarget {
  region: RegionId;
  sp: SpeciesId;
}

/**
 * A fighter of level 3 meets foes of level 1, which is also the lowest they can be.
 */
const FIRST_FOES = { count: 4, levelsBelow: 2, skill: 0.06 };
const UNTIL_FIRST_WIN = { speedMult: 0.88, aiSkill: 0.04 };
/** By the number of losses so far; the last row holds from then on. */
const MERCY = [
  { bots: 5, ownHealth: 1.5, foe: { hpMult: 0.6, dmgMult: 0.7, reloadMult: 1.35 } },
  { bots: 4, ownHealth: 1.8, foe: { hpMult: 0.53, dmgMult: 0.65, reloadMult: 1.4 } },
  { bots: 3, ownHealth: 2.1, foe: { hpMult: 0.46, dmgMult: 0.6, reloadMult: 1.45 } },
  { bots: 3, ownHealth: 2.4, foe: { hpMult: 0.4, dmgMult: 0.55, reloadMult: 1.5 } },
].map(({ bots, ownHealth, foe }) => ({
  bots,
  own: { hpMult: ownHealth, dmgMult: 1.1 },
  foe: { ...foe, ...UNTIL_FIRST_WIN },
}));
/**
 * An infinite count makes `slice` keep the whole list, however long.
 */
const AFTER_FIRST_WIN = {
  bots: Number.POSITIVE_INFINITY,
  own: { hpMult: 1.25 },
  foe: { hpMult: 0.8, dmgMult: 0.85, reloadMult: 1.15, speedMult: 1, aiSkill: 0.06 },
};
/**
 * Place 1 is the only foe that is weakened.
 */
const FIRST_TAMING: StatMods = {
  0: { hpMult: 1.6 },
  1: { hpMult: 0.55, reloadMult: 1.6, dmgMult: 0.6, speedMult: 0.8, aiSkill: 0.05 },
};

/** Fewer and weaker bots in a quick Showdown, until the second win. */
export function showdownMercy<Bot>(
  save: SaveRecord,
  mode: ShowdownMode,
  allBots: readonly Bot[],
): { bots: Bot[]; statMods: StatMods } | null {
  // Null means that nothing is changed, which differs from an empty list of bots.
  if (!guidanceOf(save) || mode !== 'quick' || !allBots.length || save.wins >= 2) return null;
  // Losses 0 to 3 pick rows 0 to 3, and 7 losses still give row 3.
  const tier = Math.min(MERCY.length - 1, Math.floor(save.losses));
  const mercy = save.wins >= 1 ? AFTER_FIRST_WIN : MERCY[tier];
  const bots = allBots.slice(0, mercy.bots);
  const statMods: StatMods = { 0: { ...mercy.own } };
  // Each bot gets its own copy, so a change to one cannot reach the others or the shared table.
  for (const index of bots.keys()) statMods[index + 1] = { ...mercy.foe };
  return { bots, statMods };
}

/** Gentle until the first win, and a little keener on the way to the third. */
export function botShaping({ ftue, wins }: SaveRecord): BotShaping {
  if (ftue.active && wins === 0) return { maxPower: 0.12, maxSkill: 0.06 };
  // With exactly one win there are no bounds at all.
  return ftue.active && wins === 2 ? { minSkill: 0.12 } : {};
}

export function tameShaping(save: SaveRecord): StatMods | undefined {
  return isLedTo(save, STAGE.taming) ? FIRST_TAMING : undefined;
}

export function firstFoes(fighter: Pick<CreatureRecord, 'sp' | 'lvl'>, chance: Random) {
  // The pool does not shrink as foes are drawn, so two of them can share a species.
  const pool = SPECIES_IDS.filter((sp) => SPECIES[sp].rarity === 'common' && sp !== fighter.sp);
  const lvl = Math.max(1, fighter.lvl - FIRST_FOES.levelsBelow);
  // Names are drawn before species from the same `chance`. Swapping the two would give other foes
  // for the same seed.
  const names = shuffled(chance, FOE_NAMES).slice(0, FIRST_FOES.count);
  return names.map((name) => ({
    name,
    sp: pickOne(chance, pool),
    lvl,
    stage: 0,
    dispStage: 0,
    isBot: true,
    skill: FIRST_FOES.skill,
  }));
}

/** Where possible, a starter that the player had to leave behind. */
export function tameTarget(save: SaveRecord, now: number): TameTarget | undefined {
  // The wider type lets `includes` take any species, not just a starter.
  const starters: readonly SpeciesId[] = STARTERS;
  // Keeps the order of the regions and of their pools, which decides between equal candidates
  // below.
  const all = readyRegions(save, now).flatMap((region) => REGIONS[region].pool.map((sp) => ({ region, sp })));
  const unowned = all.filter(({ sp }) => !save.creatures.some((creature) => creature.sp === sp));
  // Falls back to the first species not owned, then to the first of all. With no region ready the
  // list is empty and the result undefined.
  return unowned.find(({ sp }) => starters.includes(sp)) ?? unowned.at(0) ?? all.at(0);
}
