// From a creature (species, level, stage, prismatic) to its battle numbers. Every device must get the same ones.
import { own } from '../core/own';
import { register } from '../core/registry';
import { report } from '../core/report';
import {
  type AbilityEntry,
  CYCLE,
  type ElementId,
  isSpeciesId,
  MAXLVL,
  MEGA_AB,
  PROJ_SHAPES,
  type ShotShape,
  SPECIES,
  SPECIES_IDS,
  SPEED_MOD,
  type SpeciesEntry,
  type SpeciesId,
  STAGE_MULT,
  type Stage,
} from './creatures';
import { EW_BONUS } from './data/elements';
import { SHAPE_DMG } from './data/shot-shapes';
import { BAL } from './prism';
import { applyShardLoss, applyShardPickup, SHARD_ABILITIES, SHARDS } from './shards';

export type { ShardHolder } from './shards';
export { applyShardLoss, applyShardPickup, EW_BONUS, SHAPE_DMG, SHARD_ABILITIES, SHARDS };

/** A stored creature, or any record with its fields. */
export interface CreatureLike {
  readonly sp: SpeciesId;
  readonly lvl: number;
  readonly stage?: number;
  /** Anything truthy marks a prismatic creature. */
  readonly prism?: unknown;
}

type SpecialKind = 'heal' | 'shield' | 'buff' | 'burst';

interface CreatureAttack {
  type: ElementId;
  power: number;
  special: SpecialKind;
  specialName: string;
}

interface FighterStats {
  sp: SpeciesId;
  lvl: number;
  stage: Stage;
  prism: 0 | 1;
  type: ElementId;
  /** The species' display name. */
  species: string;
  max: number;
  atk: number;
  r: number;
  speed: number;
  reload: number;
  range: number;
  projSpeed: number;
  projShape: ShotShape | 'ball';
  projDmg: number;
  special: SpecialKind;
  specialName: string;
  specialMax: number;
}

const PER_LEVEL = { hp: 14, atk: 4 };
const BODY = { radius: 22, radiusPerStage: 4, speed: 158, speedPerStage: 0.045 };
const SHOT = { reload: 0.14, range: 360, speed: 540 };
/** What a hit deals of the first ability's power: a fixed part, and one that grows with the creature's attack. */
const SHOT_DAMAGE = { fixed: 0.55, atkPerPower: 110, share: 0.52, least: 6 };
const RANGE_FACTOR: Readonly<Record<string, number>> = { blazelion: 1.5, frostbear: 1.5 };
const ADVANTAGE = { strong: 1.5, weak: 0.66, ice: 1.25 };
const SENIORITY = { prism: 100_000, perStage: 1000 };
const SECOND_ABILITY_LEVEL = 4;
const SPECIAL_COOLDOWN = 20;

/** The bars of a creature's numbers are drawn full from here on. */
export const FULL_BARS = { hp: 350, atk: 100 };

const reportedIds = new Set<string>();

/** An unknown id gives the first species, and is reported once. */
export function speciesOf({ sp }: Pick<CreatureLike, 'sp'>): SpeciesEntry {
  if (isSpeciesId(sp)) return SPECIES[sp];
  if (!reportedIds.has(sp)) {
    reportedIds.add(sp);
    report('combat.species', `Unknown species id, using fallback: ${sp}`);
  }
  return SPECIES[SPECIES_IDS[0]];
}

export function stageOf({ stage = 0 }: Pick<CreatureLike, 'stage'>): Stage {
  if (stage >= 2) return 2;
  return stage >= 1 ? 1 : 0;
}

export function stageMult(creature: Pick<CreatureLike, 'stage'>): number {
  return STAGE_MULT[stageOf(creature)];
}

/** The damage factor of one type against another; callers show anything above 1.2 as a critical hit. */
export function typeMult(attackType: string, targetType: string): number {
  const cycle: readonly string[] = CYCLE;
  const position = cycle.indexOf(attackType);
  if (position < 0) {
    return attackType === 'ice' && (targetType === 'water' || targetType === 'nature') ? ADVANTAGE.ice : 1;
  }
  if (targetType === cycle[(position + 1) % cycle.length]) return ADVANTAGE.strong;
  return targetType === cycle[(position + cycle.length - 1) % cycle.length] ? ADVANTAGE.weak : 1;
}

export function maxHp(creature: CreatureLike): number {
  const grown = speciesOf(creature).baseHp + PER_LEVEL.hp * (creature.lvl - 1);
  return Math.round(grown * stageMult(creature) * (creature.prism ? BAL.HP_MULT : 1));
}

export function atkStat(creature: CreatureLike): number {
  const grown = speciesOf(creature).baseAtk + PER_LEVEL.atk * (creature.lvl - 1);
  return Math.round(grown * stageMult(creature) * (creature.prism ? BAL.ATK_MULT : 1));
}

export function powerScore(creature: CreatureLike): number {
  return powerOf(maxHp(creature), atkStat(creature), creature.lvl);
}

/** Of a fighter, whose numbers may have risen during its match. */
export function powerOf(max: number, atk: number, lvl: number): number {
  return max + 3 * atk + 8 * lvl;
}

/** Which of two creatures has come further, whatever their species: a prismatic one, else the stage, else the level. */
export function seniorityOf({ prism, stage = 0, lvl }: Omit<CreatureLike, 'sp'>): number {
  return (prism ? SENIORITY.prism : 0) + SENIORITY.perStage * stage + lvl;
}

/** Pixels per second. */
function fighterSpeed(creature: Pick<CreatureLike, 'sp' | 'stage'>): number {
  return (
    BODY.speed * (SPEED_MOD[speciesOf(creature).type] ?? 1) * (1 + BODY.speedPerStage * stageOf(creature))
  );
}

/** The species' two abilities and its mega ability, unlocked or not. */
export function fullAbs(creature: Pick<CreatureLike, 'sp'>): AbilityEntry[] {
  const [first, second] = speciesOf(creature).ab;
  const mega = own(MEGA_AB, creature.sp);
  return mega ? [first, second, mega] : [first, second];
}

export function abilityCount(creature: CreatureLike): number {
  if (stageOf(creature) === 2 && creature.lvl >= MAXLVL && isSpeciesId(creature.sp)) return 3;
  return creature.lvl >= SECOND_ABILITY_LEVEL ? 2 : 1;
}

function abilitiesOf(creature: CreatureLike): AbilityEntry[] {
  return fullAbs(creature).slice(0, abilityCount(creature));
}

/** The first ability is always the attack; the second is the special once unlocked, if it supports. */
export function attackProfile(creature: CreatureLike): CreatureAttack {
  const [attack, second] = speciesOf(creature).ab;
  const { type, power } = attack;
  const { effect } = second;
  if (abilityCount(creature) > 1 && (effect === 'heal' || effect === 'shield' || effect === 'buff')) {
    return { type, power, special: effect, specialName: second.name };
  }
  return { type, power, special: 'burst', specialName: attack.name };
}

function projDmg(creature: CreatureLike): number {
  const { power } = speciesOf(creature).ab[0];
  const { fixed, atkPerPower, share, least } = SHOT_DAMAGE;
  return Math.max(least, Math.round(power * (fixed + atkStat(creature) / atkPerPower) * share));
}

export function fighterRadius(stage: number): number {
  return BODY.radius + BODY.radiusPerStage * stage;
}

export function fighterStats(creature: CreatureLike): FighterStats {
  const species = speciesOf(creature);
  const stage = stageOf(creature);
  const { special, specialName } = attackProfile(creature);
  return {
    sp: creature.sp,
    lvl: creature.lvl,
    stage,
    prism: creature.prism ? 1 : 0,
    type: species.type,
    species: species.name,
    max: maxHp(creature),
    atk: atkStat(creature),
    r: fighterRadius(stage),
    speed: fighterSpeed(creature),
    reload: SHOT.reload,
    range: Math.round(SHOT.range * (own(RANGE_FACTOR, creature.sp) ?? 1)),
    projSpeed: SHOT.speed,
    projShape: own(PROJ_SHAPES, creature.sp) ?? 'ball',
    projDmg: projDmg(creature),
    special,
    specialName,
    specialMax: SPECIAL_COOLDOWN,
  };
}

export function shapeDmgMult(shape: string): number {
  return own(SHAPE_DMG, shape) ?? 1;
}

const combat = {
  SHARDS,
  SHARD_ABILITIES,
  EW_BONUS,
  SHAPE_DMG,
  speciesOf,
  stageOf,
  stageMult,
  typeMult,
  maxHp,
  atkStat,
  powerScore,
  fighterSpeed,
  fullAbs,
  abilityCount,
  abilitiesOf,
  attackProfile,
  projDmg,
  fighterStats,
  shapeDmgMult,
  applyShardPickup,
  applyShardLoss,
};

declare module '../core/registry' {
  interface Modules {
    combat: typeof combat;
  }
}
register('combat', combat);
