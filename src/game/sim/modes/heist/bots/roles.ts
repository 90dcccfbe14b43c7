// Who runs, who guards and who breaks; and along which lane.
import type { Fighter, HeistRole, Point } from '../../../types';
import { distance } from '../../../world/geometry';
import { type HeistMatch, isCarrying, livingOf, rivalOf, teamOf } from '../match';

const ROLES: readonly HeistRole[] = ['runner', 'guardian', 'breaker'];
/** No lane is worth it for a goal nearer than `needlessWithin`; one is left early at `crowded` foes. */
const LANE = { needlessWithin: 420, watchedWithin: 300, crowded: 2, leastSeconds: 3, moreSeconds: 2 };
const COST = { foe: 1.4, foeWhileCarrying: 3, flank: 0.6, habit: 0.3, whim: 0.5 };

/** The fastest runs and the sturdiest of the rest guards, unless that is a human. */
export function assignRoles({ state, heist, arena, api }: HeistMatch): void {
  for (const team of [0, 1]) {
    const members = state.fighters.filter((fighter) => teamOf(fighter) === team);
    const bySpeed = [...members].sort((a, b) => b.speed - a.speed);
    const ranked = [...bySpeed.slice(0, 1), ...bySpeed.slice(1).sort((a, b) => b.max - a.max)];
    const guardian = ROLES.indexOf('guardian');
    const standIn = members.find((fighter) => fighter.isBot);
    if (standIn && ranked[guardian]?.isBot === false) {
      ranked[ranked.indexOf(standIn)] = ranked[guardian];
      ranked[guardian] = standIn;
    }
    for (const [rank, fighter] of ranked.entries()) heist.fs[fighter.idx].role = ROLES[rank] ?? null;
  }
  const lanes = Object.keys(arena.lanes);
  for (const record of heist.fs) record.lane = lanes[Math.floor(api.rng(heist) * lanes.length)];
}

/** Keeps its lane for some seconds, then takes the one that the fewest foes watch. */
export function chooseLane(
  { state, heist, arena, api }: HeistMatch,
  bot: Fighter,
  goal: Point,
): string | null {
  if (Math.abs(goal.x - bot.x) < LANE.needlessWithin) return null;
  const record = heist.fs[bot.idx];
  const foes = livingOf(state, rivalOf(bot));
  const pressure = (lane: string) =>
    foes.filter((foe) => arena.lanes[lane].some((point) => distance(point, foe) < LANE.watchedWithin)).length;
  if (record.lane && record.laneT > 0 && pressure(record.lane) < LANE.crowded) return record.lane;

  const lanes = Object.keys(arena.lanes);
  const perFoe = isCarrying(heist, bot) ? COST.foeWhileCarrying : COST.foe;
  const costs = lanes.map(
    (lane) =>
      pressure(lane) * perFoe +
      (lane === 'center' ? 0 : COST.flank) -
      (lane === record.lane ? COST.habit : 0) +
      COST.whim * api.rng(heist),
  );
  record.lane = lanes[costs.indexOf(Math.min(...costs))];
  record.laneT = LANE.leastSeconds + LANE.moreSeconds * api.rng(heist);
  return record.lane;
}
