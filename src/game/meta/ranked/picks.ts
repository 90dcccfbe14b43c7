// Who may fight: rosters, teams of three, and the check of a rival's team.
import { powerScore, seniorityOf } from '../../rules/combat';
import { isSpeciesId, MAXLVL, type SpeciesId } from '../../rules/creatures';
import { MAX_STAGE } from '../../rules/growth';

export interface PickRecord {
  uid: string;
  sp: SpeciesId;
  lvl: number;
  stage: number;
  prism?: 1;
}

interface Claimed {
  uid: string;
  sp: string;
  lvl: number;
  stage?: number;
  prism?: unknown;
}

export const TEAM_SIZE = 3;
/** One of them may be banned. */
export const RANKED_MIN_SPECIES = TEAM_SIZE + 1;

/** Leaves out what this game does not know or allow. */
export function rosterOf(creatures: readonly Claimed[]): PickRecord[] {
  return creatures.flatMap(({ uid, sp, lvl, stage = 0, prism }) =>
    isSpeciesId(sp) && lvl <= MAXLVL && stage <= MAX_STAGE
      ? [{ uid, sp, lvl: Math.max(1, Math.trunc(lvl)), stage, ...(prism ? { prism: 1 as const } : {}) }]
      : [],
  );
}

export function speciesIn(roster: readonly Pick<PickRecord, 'sp'>[]): SpeciesId[] {
  return [...new Set(roster.map(({ sp }) => sp))];
}

/** One creature for each species, in the order in which they first appear. */
export function bestOfEachSpecies(
  roster: readonly PickRecord[],
  score: (creature: PickRecord) => number = seniorityOf,
): PickRecord[] {
  const best = new Map<SpeciesId, PickRecord>();
  for (const creature of roster) {
    const held = best.get(creature.sp);
    if (!held || score(creature) > score(held)) best.set(creature.sp, creature);
  }
  return [...best.values()];
}

export function strongestTeam(roster: readonly PickRecord[], banned?: string | null): PickRecord[] {
  return bestOfEachSpecies(roster, powerScore)
    .filter(({ sp }) => sp !== banned)
    .sort((one, other) => powerScore(other) - powerScore(one))
    .slice(0, TEAM_SIZE);
}

/** Null unless it is three different species, each exactly as in the published roster, and none of them banned. */
export function checkedTeam(
  claimed: readonly Claimed[],
  roster: readonly PickRecord[],
  banned: string | null,
): PickRecord[] | null {
  const isOwned = (pick: PickRecord) =>
    roster.some((owned) => owned.uid === pick.uid && isSameFighter(owned, pick));
  const team = rosterOf(claimed).filter((pick) => pick.sp !== banned && isOwned(pick));
  return claimed.length === TEAM_SIZE && speciesIn(team).length === TEAM_SIZE ? team : null;
}

export function isSameFighter(pick: PickRecord, other: Omit<Claimed, 'uid'>): boolean {
  const { sp, lvl, stage = 0, prism } = other;
  return pick.sp === sp && pick.lvl === lvl && pick.stage === stage && Boolean(pick.prism) === Boolean(prism);
}
