// Who may see whom. Every layer that draws something on a fighter asks here, so that none betrays a hidden foe.

interface SeenFighter {
  readonly alive: boolean;
  readonly hidden?: boolean;
  readonly revealBushT?: number;
  readonly team?: number | string | null;
}

type Viewer = Pick<SeenFighter, 'team'> | null | undefined;

export function fighterShown(fighter: SeenFighter, viewer: Viewer, own: boolean): boolean {
  if (!fighter.alive) return false;
  return own || !fighter.hidden || (fighter.revealBushT ?? 0) > 0 || sameTeam(fighter, viewer);
}

export function allyShown(fighter: SeenFighter, viewer: Viewer, own: boolean): boolean {
  return fighter.alive && viewer != null && (own || sameTeam(fighter, viewer));
}

/** Dust, splashes and trails behind a fighter would give away a foe who hides. */
export function tracesShown(fighter: { hidden: boolean; invisibleT: number }, own: boolean): boolean {
  return own || !(fighter.hidden || fighter.invisibleT > 0);
}

function sameTeam(fighter: SeenFighter, viewer: Viewer): boolean {
  return viewer != null && fighter.team != null && fighter.team === viewer.team;
}
