// Endless practice, with cover that can be shot to pieces and comes back.
import type { SimRule } from '../hooks/rule-types';
import type { ArenaObstacle, ObstacleKind, RuleConfigs } from '../types';

/**
 * Gives suitable obstacles health at the start, and mends those found broken once five seconds
 * have passed. The times of breaking are kept by obstacle index, so the obstacle list must keep
 * its order during a match.
 */
const COVER_HEALTH: Partial<Record<ObstacleKind, number>> = {
  crate: 140,
  rock: 240,
  tree: 160,
  stump: 110,
  log: 130,
  cactus: 100,
  ruins: 300,
};
const PINATA_HEALTH = 230;
const COVER_RESPAWN = 5;

export const noWin: SimRule<RuleConfigs['noWin']> = {
  init(state, config) {
    config.brokenAt = {};
    if (!config.breakCover) return;
    const cover = state.arena.obstacles.filter(canBeCover);
    // Only the first crate becomes the pinata, with 230 health where the other crates get 140.
    const pinata = cover.find((obstacle) => obstacle.kind === 'crate');
    for (const obstacle of cover) {
      obstacle.cover = true;
      obstacle.maxHp = obstacle === pinata ? PINATA_HEALTH : COVER_HEALTH[obstacle.kind];
      obstacle.hp = obstacle.maxHp;
    }
    if (pinata) pinata.pinata = true;
  },

  postTick(state, config) {
    if (!config.breakCover) return;
    state.arena.obstacles.forEach((obstacle, index) => {
      if (!obstacle.cover || !obstacle.broken) return;
      // Keeps the first time the damage was seen; later ticks must not push it back.
      config.brokenAt[index] ??= state.t;
      if (state.t - config.brokenAt[index] < COVER_RESPAWN) return;
      // Without this, the next break would count from the old time and mend at once.
      delete config.brokenAt[index];
      obstacle.broken = false;
      obstacle.hp = obstacle.maxHp;
      const { x, y, kind, r } = obstacle;
      state.events.push({ type: 'coverRespawn', x, y, kind, r });
    });
  },

  winCheck: () => true,
};

function canBeCover({ kind, poly, hw, hp }: ArenaObstacle): boolean {
  return kind in COVER_HEALTH && !poly && hw === undefined && hp === undefined;
}
