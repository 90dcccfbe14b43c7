// A one-on-one arena: a little cover and a few bushes, mirrored through the centre so that neither side is favoured.
import { pickOne, type Random } from '../../core/chance';
import { clamp } from '../../core/numbers';
import { sideStream } from '../streams';
import type { ArenaLayout, ArenaObstacle, Circle, ObstacleKind, Point } from '../types';
import { distance } from '../world/geometry';
import { openPockets } from './scattered';
import { type DuelTheme, THEMED_SPAWN_SHARE } from './themes';

/** Each spot as shares of the half height and the half width. */
// biome-ignore format: one pattern a row
const COVER_PATTERNS = [
  [[0.42, 0.18], [0.3, 0.52]],
  [[0.62, 0.1], [0.62, 0.4], [0.18, 0.62]],
  [[0.3, 0.28], [0.62, 0.55]],
  [[0.48, 0], [0.2, 0.48], [0.56, 0.58]],
];
const COVER_RADIUS: Partial<Record<ObstacleKind, readonly [least: number, spread: number]>> = {
  log: [40, 14],
  crate: [32, 8],
};
const USUAL_RADIUS = [34, 18];
/**
 * `movedSpawnGap` has to exceed `spawnGap`: a piece that was moved away from a spawn must then
 * pass the strict test of isClearOfSpawns.
 */
const COVER = { jitter: 44, edgeGap: 120, spawnGap: 190, movedSpawnGap: 200, bushGap: 36 };
/** What lies this near to the centre is its own mirror image. */
const CENTRAL = 30;
const MIRROR_TOLERANCE = 1.5;
const TRIES_PER_BUSH_PAIR = 5;

interface Ground {
  W: number;
  H: number;
  centre: Point;
  spawnOffset: number;
  draw: Random;
}

export function themedArena(seed: number, W: number, H: number, theme: DuelTheme): ArenaLayout {
  const ground = {
    W,
    H,
    centre: { x: W / 2, y: H / 2 },
    spawnOffset: W * THEMED_SPAWN_SHARE,
    draw: sideStream(seed, 'themedArena'),
  };
  const obstacles = placeCover(ground, theme);
  // The theme counts single bushes and placeBushes counts pairs: the default of 4 makes two pairs.
  const bushes = placeBushes(ground, (theme.bushes ?? 4) / 2, obstacles);
  const arena: ArenaLayout = { obstacles, bushes, water: [], kind: 'duel', biome: theme.biome };
  openPockets(arena, W, H);
  // The mirror filter runs after the repair, so that a piece whose twin was removed or shifted
  // goes as well and neither side keeps an advantage. Taking pieces away cannot close a way that
  // is open.
  return {
    ...arena,
    obstacles: keepMirrored(ground, arena.obstacles),
    bushes: keepMirrored(ground, arena.bushes),
  };
}

function placeCover(ground: Ground, theme: DuelTheme): ArenaObstacle[] {
  const { W, H, centre, draw } = ground;
  const pattern = pickOne(draw, COVER_PATTERNS);
  // Drawn once for the whole pattern, which is turned upside down as one and keeps its shape.
  const flip = drawSide(draw);
  return pattern.flatMap(([down, across]) => {
    const kind = pickOne(draw, theme.cover);
    const [least, spread] = COVER_RADIUS[kind] ?? USUAL_RADIUS;
    const r = least + draw() * spread;
    const margin = r + COVER.edgeGap;
    // On a width of 1600, an `across` of 0.52 lies 416 right of the centre at 800, so at 1216,
    // give or take 22 of jitter.
    let x = clamp(centre.x + (across * W) / 2 + (draw() - 0.5) * COVER.jitter, margin, W - margin);
    const y = clamp(centre.y + (flip * down * H) / 2 + (draw() - 0.5) * COVER.jitter, margin, H - margin);
    if (!isClearOfSpawns(ground, { x, y, r })) {
      // Pushed outwards past the spawn on its own side, with y kept. On a width of 1600 a radius
      // of 40 lands at 800 + 272 + 40 + 200 = 1312, which is 240 from the spawn where more than
      // 230 is needed.
      x = centre.x + (x < centre.x ? -1 : 1) * (ground.spawnOffset + r + COVER.movedSpawnGap);
    }
    const obstacle = { x, y, r, kind, rot: draw() * Math.PI };
    // Mirroring through a point is a half turn, so the twin's rotation gains PI along with its new
    // place.
    const twin = { ...obstacle, ...mirror(ground, obstacle), rot: obstacle.rot + Math.PI };
    return distance(centre, obstacle) > CENTRAL ? [obstacle, twin] : [obstacle];
  });
}

function placeBushes(ground: Ground, pairs: number, obstacles: readonly Circle[]): Circle[] {
  const { W, H, centre, draw } = ground;
  const bushes: Circle[] = [];
  // The tries can run out on crowded ground. The arena then has fewer bushes, but still whole
  // pairs.
  for (let tried = 0; tried < pairs * TRIES_PER_BUSH_PAIR && bushes.length < pairs * 2; tried++) {
    const r = 48 + draw() * 18;
    const x = centre.x + (((0.12 + draw() * 0.45) * W) / 2) * drawSide(draw);
    // Here the side is drawn before the share, for x after it. Swapping them would change the
    // bushes that a seed gives.
    const y = centre.y + (drawSide(draw) * (0.18 + draw() * 0.5) * H) / 2;
    const bush = { x, y, r };
    const isClearOfCover = obstacles.every(
      (obstacle) => distance(obstacle, bush) > obstacle.r + r + COVER.bushGap,
    );
    // The twin needs no test of its own: the spawns mirror each other, and so does cover outside
    // CENTRAL.
    if (isClearOfCover && isClearOfSpawns(ground, bush)) bushes.push(bush, { ...mirror(ground, bush), r });
  }
  return bushes;
}

function keepMirrored<Item extends Point>(ground: Ground, items: readonly Item[]): Item[] {
  // Looks for the twin among all items, not just those kept so far, so both halves of a pair get
  // the same verdict.
  const hasTwin = (item: Item) =>
    items.some((other) => other !== item && distance(other, mirror(ground, item)) < MIRROR_TOLERANCE);
  return items.filter((item) => distance(ground.centre, item) <= CENTRAL || hasTwin(item));
}

function isClearOfSpawns({ centre, spawnOffset }: Ground, circle: Circle): boolean {
  return [-1, 1].every(
    (side) => distance({ x: centre.x + side * spawnOffset, y: centre.y }, circle) > circle.r + COVER.spawnGap,
  );
}

function mirror({ centre }: Ground, { x, y }: Point): Point {
  return { x: 2 * centre.x - x, y: 2 * centre.y - y };
}

function drawSide(draw: Random): number {
  return draw() < 0.5 ? -1 : 1;
}
