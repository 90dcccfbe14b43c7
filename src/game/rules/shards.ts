// Power shards: each one held adds health and damage, and the fifth unlocks the ability of the fighter's type.

export const SHARDS = {
  ABILITY_AT: 5,
  /** The largest count a snapshot carries; the count held has no cap. */
  NET_MAX: 255,
  HP_PCT: 0.1,
  DMG_PCT: 0.1,
  CRATE_COUNT: 9,
  CRATE_HP: 40,
  /** Share of the shards dropped on elimination. */
  DROP_FRAC: 0.5,
} as const;

/** Fire, ice and nature act while the match runs; the others change the fighter once, at the pickup. */
export const SHARD_ABILITIES = {
  fire: { name: 'Overheat', desc: 'Attacks burn enemies', burnSec: 2 },
  water: { name: 'Tidal Reach', desc: '+20% attack range', rangeMult: 1.2 },
  nature: { name: 'Regrowth', desc: 'Heals 3% HP/sec', regenPctPerSec: 0.03 },
  storm: { name: 'Tempest Pace', desc: '+15% move speed', speedMult: 1.15 },
  earth: { name: 'Bulwark', desc: 'Gains a stone shield', shieldPct: 0.25 },
  shadow: { name: 'Night Clip', desc: '+1 ammo, faster reload', ammoBonus: 1, reloadMult: 0.85 },
  ice: { name: 'Frost Touch', desc: 'Attacks slow enemies', slowSec: 1.2 },
} as const;

/** What the shard rules read and write on a fighter. */
export interface ShardHolder {
  type: string;
  hp: number;
  max: number;
  projDmg: number;
  range: number;
  speed: number;
  reload: number;
  shield?: number;
  ammoMax?: number;
  shards?: number;
  /** Damage factor for area and super damage. */
  shardDmg?: number;
  shardAbility?: string | null;
  /** `max` and `projDmg` at the first pickup; null before it. */
  _shardBaseMax?: number | null;
  _shardBaseDmg?: number | null;
}

interface ShardPickup {
  shards: number;
  /** True only on the pickup that unlocks the ability. */
  unlocked: boolean;
  ability: string | null;
}

const DEFAULT_CLIP = 3;

export function applyShardPickup(fighter: ShardHolder): ShardPickup {
  fighter._shardBaseMax ||= fighter.max;
  fighter._shardBaseDmg ||= fighter.projDmg;
  const shards = (fighter.shards ?? 0) + 1;
  const oldMax = fighter.max;
  holdShards(fighter, shards);
  if (fighter.max > oldMax) fighter.hp = Math.min(fighter.max, fighter.hp + (fighter.max - oldMax));

  const unlocked = shards >= SHARDS.ABILITY_AT && !fighter.shardAbility;
  if (unlocked) unlockAbility(fighter);
  return { shards, unlocked, ability: fighter.shardAbility || null };
}

/** Returns the new count. An unlocked ability stays. */
export function applyShardLoss(fighter: ShardHolder, lost: number): number {
  const held = fighter.shards ?? 0;
  const shards = Math.max(0, held - lost);
  if (shards === held) return held;
  holdShards(fighter, shards);
  fighter.hp = Math.min(fighter.hp, fighter.max);
  return shards;
}

function holdShards(fighter: ShardHolder, shards: number): void {
  fighter.shards = shards;
  if (!fighter._shardBaseMax || !fighter._shardBaseDmg) return;
  fighter.max = Math.round(fighter._shardBaseMax * (1 + SHARDS.HP_PCT * shards));
  fighter.shardDmg = 1 + SHARDS.DMG_PCT * shards;
  fighter.projDmg = Math.round(fighter._shardBaseDmg * fighter.shardDmg);
}

function unlockAbility(fighter: ShardHolder): void {
  const { water, storm, earth, shadow } = SHARD_ABILITIES;
  fighter.shardAbility = fighter.type;
  switch (fighter.type) {
    case 'water':
      fighter.range = Math.round(fighter.range * water.rangeMult);
      break;
    case 'storm':
      fighter.speed *= storm.speedMult;
      break;
    case 'earth':
      fighter.shield = (fighter.shield ?? 0) + Math.round(fighter.max * earth.shieldPct);
      break;
    case 'shadow':
      fighter.ammoMax = (fighter.ammoMax || DEFAULT_CLIP) + shadow.ammoBonus;
      fighter.reload *= shadow.reloadMult;
      break;
  }
}
