// Where the camera leans in a heist: towards home with the egg, and towards the action while the hero is down.
import { lerp } from '../../../game/core/numbers';
import type { DuelState, Fighter, Point } from '../../../game/sim';

export interface HeistCameraGoal {
  at: Point | null;
  /** Above 1 is closer. */
  zoomK: number;
}

type Heist = NonNullable<NonNullable<DuelState['rules']>['heist']>;

const ZOOM = { celebrate: 1.12, kickoff: 0.92, nearHome: 0.9, down: 0.86 } as const;
const HOME = { leanWithin: 650, lean: 0.28, zoomWithin: 700 } as const;
/**
 * Two mates who both stand this close to a carried egg both count as its carrier, as only distance
 * decides.
 */
const CARRY_REACH = 90;

export function heistCameraGoal(state: DuelState, hero: Fighter | undefined): HeistCameraGoal {
  const heist = state.rules?.heist;
  if (!heist || !hero) return { at: null, zoomK: 1 };
  // Celebration and kickoff set the zoom even while the hero is down or near home; only the point
  // still depends on the hero.
  const phaseZoom = heist.ph === 'celebrate' || heist.ph === 'kickoff' ? ZOOM[heist.ph] : undefined;
  if (!hero.alive) return { at: actionToWatch(state, heist, hero), zoomK: phaseZoom ?? ZOOM.down };

  const home = heist.v[Number(hero.team)];
  // An infinite gap stands for "no home or no egg", which rules out both the lean and the closer
  // zoom below.
  const gap =
    home && carries(heist, hero) ? Math.hypot(home.x - hero.x, home.y - hero.y) : Number.POSITIVE_INFINITY;
  // The rig follows the returned point in full, so the share is applied here: 0.14 at a gap of
  // 325, nothing from 650 on.
  const lean = HOME.lean * (1 - gap / HOME.leanWithin);
  return {
    at: lean > 0 ? { x: lerp(hero.x, home.x, lean), y: lerp(hero.y, home.y, lean) } : null,
    zoomK: phaseZoom ?? (gap < HOME.zoomWithin ? ZOOM.nearHome : 1),
  };
}

function actionToWatch({ fighters }: DuelState, heist: Heist, hero: Fighter): Point | null {
  const team = Number(hero.team);
  const isMate = (fighter: Fighter) => fighter.alive && fighter.team === hero.team;
  // Order is priority: a carrying mate, a carrying opponent, a loose egg with the opposing index
  // first, a living mate, then home.
  return (
    fighters.find((fighter) => isMate(fighter) && carries(heist, fighter)) ??
    fighters.find((fighter) => fighter.alive && carries(heist, fighter)) ??
    [heist.e[1 - team], heist.e[team]].find((egg) => egg?.st === 'dropped' || egg?.st === 'flying') ??
    fighters.find(isMate) ??
    heist.v[team] ??
    null
  );
}

function carries(heist: Heist, fighter: Fighter): boolean {
  const egg = heist.e[1 - Number(fighter.team)];
  return egg?.st === 'carried' && Math.hypot(egg.x - fighter.x, egg.y - fighter.y) < CARRY_REACH;
}
