// Falling: the credit, the dropped shards, the wait of a duo member, and the placement.
import { cos, sin } from '../../core/exact-math';
import { TAU } from '../../core/numbers';
import { rng } from '../../core/rng';
import { applyShardLoss, SHARDS } from '../../rules/combat';
import { tellKill } from '../hooks/rules';
import type { DuelState, Fighter, TeamKey } from '../types';
import { countAlive } from './foes';
import { withBaseStats } from './modifiers';

const DUO_RESPAWN_WAIT = 8;
const DROP = { gap: 24, gapSpread: 36, speed: 40, speedSpread: 50 };

/**
 * The alive check makes a second call in the same step harmless. Shards drop before any team is
 * written off, because `matesOf` leaves out eliminated fighters and the mates would otherwise
 * escape their share of the loss.
 */
export function kill(state: DuelState, fighter: Fighter): void {
  if (!fighter.alive) return;
  fighter.alive = false;
  fighter.respawnT = 0;
  // Or the rope would drag whoever comes back to where it was held.
  fighter.tetherT = 0;
  const { idx, sp, lastHitBy: by, lastHitKind: kind } = fighter;
  state.events.push({ type: 'eliminate', idx, sp, bot: fighter.isBot ? 1 : 0, by, kind });
  // Nobody gets the credit when the last hit came from the fighter itself or from no fighter,
  // which is a negative index.
  const killer = by >= 0 && by !== idx ? state.fighters[by] : undefined;
  if (killer) {
    killer.kos++;
    killer.finalBlowKind = kind;
  }
  if (state.shardsOn && fighter.shards > 0) dropShards(state, fighter);

  if (!state.duos) {
    fighter.eliminated = true;
    // The fallen one no longer counts as alive here: with five standing, four remain and it places
    // fifth.
    fighter.placement = countAlive(state) + 1;
  } else if (standingMateOf(state, fighter)) {
    fighter.respawnT = DUO_RESPAWN_WAIT;
  } else {
    eliminateTeam(state, fighter.team);
  }
  tellKill(state, fighter);
}

export function killIfDown(state: DuelState, fighter: Fighter): void {
  if (fighter.hp <= 0) kill(state, fighter);
}

/** The other members of the team that are not out for good. */
export function matesOf(state: DuelState, fighter: Fighter): Fighter[] {
  return state.fighters.filter(
    (other) => other !== fighter && other.team === fighter.team && !other.eliminated,
  );
}

export function standingMateOf(state: DuelState, fighter: Fighter): Fighter | undefined {
  return matesOf(state, fighter).find((mate) => mate.alive);
}

/** Its members share one placement. */
export function eliminateTeam(state: DuelState, team: TeamKey): void {
  // All members are marked as out before the teams are counted, so of three teams the first to go
  // gets 2 + 1 = 3. A placement that a member already holds is kept.
  const members = state.fighters.filter((fighter) => fighter.team === team);
  for (const member of members) {
    member.alive = false;
    member.eliminated = true;
    member.respawnT = 0;
  }
  const placement = teamsLeft(state) + 1;
  for (const member of members) member.placement ||= placement;
}

export function teamsLeft(state: DuelState): number {
  return new Set(state.fighters.filter((fighter) => !fighter.eliminated).map((fighter) => fighter.team)).size;
}

function dropShards(state: DuelState, fighter: Fighter): void {
  const count = Math.ceil(fighter.shards * SHARDS.DROP_FRAC);
  for (let shard = 0; shard < count; shard++) {
    // Three draws per shard, in the order angle, gap, speed. Another order or number of draws
    // would shift all later ones from the match's stream.
    const angle = rng(state.rng) * TAU;
    const gap = DROP.gap + rng(state.rng) * DROP.gapSpread;
    const speed = DROP.speed + rng(state.rng) * DROP.speedSpread;
    const dx = cos(angle);
    const dy = sin(angle);
    state.shards.push({
      id: state.nextShardId++,
      x: fighter.x + dx * gap,
      y: fighter.y + dy * gap,
      vx: dx * speed,
      vy: dy * speed,
    });
  }
  // In team mode each remaining mate loses the full count too. The loss goes through
  // `withBaseStats`, since a change to derived stats would vanish when modifiers are next applied.
  for (const loser of state.teamMode ? [fighter, ...matesOf(state, fighter)] : [fighter]) {
    withBaseStats(loser, () => applyShardLoss(loser, count));
  }
}
