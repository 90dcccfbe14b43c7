// Where the fighters start: on a map's spawn points, else on a circle around the centre; always on open ground.
import { pickSpawns, type SpawnPoint } from '../../arenas';
import { TAU } from '../../core/numbers';
import { duelTheme, THEMED_SPAWN_SHARE } from '../arena/themes';
import { placeAt, settle } from '../nav/clear-spot';
import { navSnapToMain, searchSpawn } from '../nav/placing';
import { neighbourhoodStarts } from '../pacing/neighbourhoods';
import type { Circle, Fighter, Point, TeamKey, World } from '../types';
import { angleTo } from '../world/geometry';

const CIRCLE_SHARE = { pair: 0.28, crowd: 0.37 };
/** In a paced match without a map, nobody starts this near to another. */
const PACED_GAP = 380;

/** `pacingSeed` is null without pacing. Answers each fighter's neighbourhood when they start in neighbourhoods. */
export function placeFighters(
  world: World,
  fighters: readonly Fighter[],
  inTeams: boolean,
  pacingSeed: number | null,
): number[] | null {
  const teams = fighters.map((fighter) => fighter.team);
  const mode = spawnMode(inTeams, teams);
  const points = world.mapId
    ? pickSpawns(world.mapId, { mode, count: fighters.length, seed: world.seed })
    : [];
  // No map, or a map that offers no points, leads to the circle, where nobody has a neighbourhood.
  if (points.length === 0) {
    placeOnCircle(world, fighters, pacingSeed !== null);
    return null;
  }
  // Neighbourhoods need both pacing and a free-for-all; otherwise the map's points are dealt out
  // by team.
  const neighbourhoods =
    pacingSeed !== null && mode === 'ffa' ? neighbourhoodStarts(world, fighters, pacingSeed) : null;
  placeOnPoints(world, fighters, neighbourhoods ?? assignSpawns(teams, points));
  return neighbourhoods?.map((point) => point.hood ?? 0) ?? null;
}

function spawnMode(inTeams: boolean, teams: readonly TeamKey[]): 'versus' | 'ffa' | 'duos' | 'trios' {
  if (!inTeams) return teams.length === 2 ? 'versus' : 'ffa';
  // One team of three or more makes the whole match trios; the other teams need not be that large.
  return teams.some((team) => teams.filter((other) => other === team).length >= 3) ? 'trios' : 'duos';
}

/** One point per fighter; mates get consecutive ones. */
export function assignSpawns<Spawn>(teams: readonly TeamKey[], points: readonly Spawn[]): Spawn[] {
  // Fighters are ordered by where their team first appears, and the stable sort keeps mates in
  // their own order. Teams a, b, a, b are served as 0, 2, 1, 3, so fighter 2 gets the second point
  // and fighter 1 the third.
  const served = teams.map((_, idx) => idx).sort((a, b) => teams.indexOf(teams[a]) - teams.indexOf(teams[b]));
  // When points run short, the remaining fighters all get the last one. The list must not be
  // empty.
  return teams.map((_, idx) => points[Math.min(served.indexOf(idx), points.length - 1)]);
}

function placeOnPoints(world: World, fighters: readonly Fighter[], points: readonly SpawnPoint[]): void {
  const taken: Circle[] = [];
  for (const fighter of fighters) {
    // Points are looked up by `idx`, though `assignSpawns` orders them by position in the list, so
    // the two must agree.
    const { x, y, facing } = points[fighter.idx];
    stand(world, fighter, navSnapToMain(world, x, y, fighter.r, fighter.type, taken));
    // A point's facing suits only that exact spot. A fighter that ended up elsewhere looks at the
    // ring's centre instead.
    const wasMoved = fighter.x !== x || fighter.y !== y;
    fighter.aim = wasMoved ? angleTo(fighter, { x: world.ring.cx, y: world.ring.cy }) : facing;
    taken.push(roomOf(fighter));
  }
}

function placeOnCircle(world: World, fighters: readonly Fighter[], isPaced: boolean): void {
  const isThemed = duelTheme(world.arenaKind) !== null;
  const share = fighters.length <= 2 ? CIRCLE_SHARE.pair : CIRCLE_SHARE.crowd;
  // A themed arena measures by its width alone, others by their shorter side: at 800 by 600, two
  // fighters stand 168 from the centre and a larger group 222.
  const r = isThemed ? world.W * THEMED_SPAWN_SHARE : Math.min(world.W, world.H) * share;
  const circle = { x: world.ring.cx, y: world.ring.cy, r };
  const taken: Circle[] = [];
  for (const fighter of fighters) {
    // Fighters are spread evenly by `idx`. Outside themed arenas the circle begins a quarter turn
    // earlier.
    const angle = (fighter.idx / fighters.length) * TAU + (isThemed ? 0 : -Math.PI / 2);
    stand(world, fighter, searchSpawn(world, circle, angle, fighter.r, fighter.type, taken));
    fighter.aim = angleTo(fighter, circle);
    // Recorded after placing, so the circle surrounds where the fighter really stands and applies
    // to those placed after it.
    taken.push(isPaced ? { x: fighter.x, y: fighter.y, r: PACED_GAP } : roomOf(fighter));
  }
}

/** Navigation sees no power crates, but nobody starts inside one. */
function stand(world: World, fighter: Fighter, spot: Point): void {
  placeAt(fighter, spot);
  // Settling may shift the body off `spot`, so callers must read the position from the fighter
  // afterwards.
  settle(world, fighter);
}

function roomOf({ x, y, r }: Fighter): Circle {
  // For two bodies of radius 20 this gives 44: their touching distance of 40 and 4 to spare.
  return { x, y, r: 2 * r + 4 };
}
