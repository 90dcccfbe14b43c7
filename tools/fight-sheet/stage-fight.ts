// Runs in the match page: gathers a fight beside a bush and a wall, and lays the storm's edge across the picture.
import { setFields } from '../../src/game/core/records';
import { type DuelState, type Fighter, type Point, resolveObstacleCollision } from '../../src/game/sim';
import { distanceBetween } from '../../src/stage/kit3d/geometry/polygons';
import type { MatchController } from '../../src/stage/match3d/runtime/controller/match-controller';

/** Seconds: until the opening words are gone, of the fight itself, and the longest waits for a shot and for the end of a blink. */
const SECONDS = { opening: 3.2, fight: 0.5, shot: 2.5, blink: 0.3 };
const FRAME = 1 / 30;
/** Where the others stand, seen from the hero. */
const PLACES = [
  [190, -70],
  [-260, -20],
  [-130, 90],
] as const;
const HERO_BESIDE_BUSH = 110;
const SHOT = { away: 150, within: 60 };
const STORM = { edgeRightOfHero: 170, radius: 1100, noneBeyond: 50_000 };

export function stageFight(match: MatchController): void {
  const { game } = match;
  const { state, hero } = game;
  play(match, SECONDS.opening);
  const bush = busiestBush(state);
  put(state, hero, bush.x + HERO_BESIDE_BUSH, bush.y + HERO_BESIDE_BUSH);
  const others = state.fighters.filter((fighter) => fighter !== hero && fighter.alive);
  const foesFirst = others.sort((a, b) => Number(a.team === hero.team) - Number(b.team === hero.team));
  for (const [index, [x, y]] of PLACES.entries())
    if (foesFirst[index]) put(state, foesFirst[index], hero.x + x, hero.y + y);
  game.rig.target.set(hero.x, 0, hero.y);
  play(match, SECONDS.fight);
  for (let left = SECONDS.shot; left > 0 && !shotInSight(state, hero); left -= FRAME) play(match, FRAME);
  // For a twentieth of a second a hit turns the body white, which no player sees as a still.
  for (let left = SECONDS.blink; left > 0 && heroBlinks(match); left -= FRAME) play(match, FRAME);

  const hasStorm = state.ring.target < STORM.noneBeyond;
  if (hasStorm)
    setFields(state.ring, {
      cx: hero.x + STORM.edgeRightOfHero - STORM.radius,
      cy: hero.y,
      r: STORM.radius,
    });
  // Whether the storm is drawn is decided by where its ring lay a frame ago.
  game.frame(0);
  game.stage.hold = false;
  game.frame(0);
}

/** Undrawn, and nobody falls. */
function play({ game, loop, layers }: MatchController, seconds: number): void {
  game.stage.hold = true;
  // Panels turn see-through over a fighter by where they stand, which a timer measures, and no timer runs here.
  layers.hud.viewport.measure();
  for (let left = seconds; left > 0; left -= FRAME) {
    for (const fighter of game.state.fighters) fighter.hp = Math.max(fighter.hp, 0.7 * fighter.max);
    loop.frame(FRAME);
  }
}

function heroBlinks({ game }: MatchController): boolean {
  return game.views.some((view) => view.idx === game.hero.idx && view.blinks);
}

function shotInSight({ projectiles }: DuelState, hero: Fighter): boolean {
  return projectiles.some((shot) => Math.abs(distanceBetween(shot, hero) - SHOT.away) < SHOT.within);
}

/** The one nearest to the middle of the arena and to something that blocks. */
function busiestBush({ arena, W, H }: DuelState): Point {
  const middle = { x: W / 2, y: H / 2 };
  const remoteness = (bush: Point) =>
    distanceBetween(bush, middle) +
    3 * Math.min(W, ...arena.obstacles.map((obstacle) => distanceBetween(bush, obstacle)));
  return arena.bushes.toSorted((a, b) => remoteness(a) - remoteness(b))[0] ?? middle;
}

function put(state: DuelState, fighter: Fighter, x: number, y: number): void {
  const free = resolveObstacleCollision(state, x, y, fighter.r, fighter.type, false);
  fighter.x = free.x;
  fighter.y = free.y;
}
