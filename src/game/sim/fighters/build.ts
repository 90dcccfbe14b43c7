// From a player's creature to its fighter.

import { clamp } from '../../core/numbers';
import { own } from '../../core/own';
import { setFields } from '../../core/records';
import { profileFor, SUPER_RATE } from '../../rules/attack-profiles';
import { fighterStats, stageMult } from '../../rules/combat';
import { BAL, formFor } from '../../rules/prism';
import { profiledShot } from '../shots/tuning';
import type { Switches } from '../switches';
import type { DuelPlayer, Fighter } from '../types';
import { blankFighter } from './blank';

/** A level 8 creature of the middle stage has scale 1. */
const ABILITY_SCALE = { level: 8, perLevel: 0.045, stage: 1.3, least: 0.45, most: 1.8 };
const SHORTEST_SPECIAL_COOLDOWN = 12;

/**
 * Order matters here. The sanctuary bonus and the prism changes act on the plain stats, health is
 * filled once `max` is settled, and the attack profile comes last because it is looked up and
 * computed from the fighter built so far. `team` starts as `idx`, so each fighter stands alone
 * until the caller sets another team.
 */
export function buildFighter(
  idx: number,
  player: DuelPlayer,
  place: Pick<Fighter, 'x' | 'y' | 'aim'>,
  { funAtk, starAtk }: Pick<Switches, 'funAtk' | 'starAtk'>,
): Fighter {
  const stats = fighterStats(player);
  const fighter = setFields(blankFighter(), stats, { idx, team: idx, ...place });
  fighter.abilityScale = abilityScaleFor(player);
  fighter.specialTier = player.specialTier ?? 0;
  if (player.sanc) applySanctuary(fighter, player.sanc);
  if (stats.prism) {
    const { echo, rider } = formFor({ [stats.sp]: stats }, stats.sp);
    // Multiplied after the clamp in `abilityScaleFor`, so the limits there don't bound a prism
    // fighter's final scale.
    fighter.abilityScale *= BAL.ABILITY_MULT;
    fighter.superMax = BAL.SUPER_MAX;
    fighter.prismEcho = echo;
    fighter.pzRider = rider;
  }
  // Must follow `applySanctuary`, which can raise `max`; filled any earlier, the fighter would
  // start below full health.
  fighter.hp = fighter.max;
  fighter.minHp = fighter.max;
  if (funAtk) applyAttackProfile(fighter, starAtk);
  return fighter;
}

function abilityScaleFor(player: Pick<DuelPlayer, 'lvl' | 'stage'>): number {
  const { level, perLevel, stage, least, most } = ABILITY_SCALE;
  // A missing or zero level counts as 1. With a stage multiplier of 1.3, level 10 gives (1 + 0.045
  // * 2) * 1.3 / 1.3 = 1.09, and level 1 gives 0.685.
  return clamp(((1 + perLevel * ((player.lvl || 1) - level)) * stageMult(player)) / stage, least, most);
}

function applyAttackProfile(fighter: Fighter, starAtk: boolean): void {
  const profile = profileFor(fighter.sp, fighter.projShape, starAtk);
  setFields(fighter, profiledShot(fighter, profile));
  fighter.reload = profile.reload;
  fighter.ammoMax = profile.ammoMax;
  fighter.ammo = profile.ammoMax;
  fighter.refillSec = profile.refillSec;
  fighter.atkDmgMult = profile.dmgMult;
  fighter.archetype = profile.archetype;
  fighter.mechanic = profile.mechanic ?? '';
  fighter.starP = profile.starParams ?? {};
  fighter.profReach = profile.botReach ?? 0;
  fighter.swipeHitR = profile.swipeHitR ?? 0;
  fighter.gritPierce = profile.gritPierce ?? 0;
  fighter.thorns = profile.thorns ?? 0;
  fighter.edgeResist = profile.edgeResist ?? 0;
  fighter.grit = profile.grit ?? 0;
  fighter.chargeDur = profile.chargeDur ?? 0;
  fighter.chargeTurn = profile.chargeTurn ?? 0;
  fighter.superRate = own(SUPER_RATE, fighter.sp) ?? 1;
  // Speed is multiplied where the fields above are assigned, so applying a profile twice would
  // compound it.
  fighter.speed *= profile.speedMult ?? 1;
}

function applySanctuary(
  fighter: Fighter,
  { atk = 0, hp = 0, magic = 0 }: NonNullable<DuelPlayer['sanc']>,
): void {
  // Bonuses are percentages: with `atk` 10, a `projDmg` of 50 becomes 55.
  if (atk > 0) fighter.projDmg = Math.round(fighter.projDmg * (1 + atk / 100));
  if (hp > 0) fighter.max = Math.round(fighter.max * (1 + hp / 100));
  // Magic shortens the cooldown, but not below the floor: 20 with `magic` 50 would be 10 and is
  // held at 12.
  if (magic > 0)
    fighter.specialMax = Math.max(
      SHORTEST_SPECIAL_COOLDOWN,
      Math.round(fighter.specialMax * (1 - magic / 100)),
    );
}
