// The arena of each element, where its attacks are hardest to see: its own colours on its own ground.
import type { LookId } from '../../src/game/arenas/ids';
import { own } from '../../src/game/core/own';
import type { ElementId } from '../../src/game/rules/data/elements';
import { createDuel, type DuelState, type Point } from '../../src/game/sim';
import { ORIGIN } from '../../src/game/sim/testing/range';
import { distanceBetween } from '../../src/stage/kit3d/geometry/polygons';
import { prefetchTextures } from '../../src/stage/kit3d/page/prefetch';
import type { Stage } from '../../src/stage/kit3d/stage';
import { prepareDressing } from '../../src/stage/match3d/dressing';
import { scatterSpriteUrls } from '../../src/stage/match3d/dressing/scatter/recipes';
import { arenaLook, arenaTextureUrls, PLATE_SIZES } from '../../src/stage/match3d/looks';
import { type ArenaBuilder, buildArena } from '../../src/stage/match3d/scene';
import { arenaChoices } from '../arena-view/arenas';

export interface Home {
  arena: ArenaBuilder;
  look: LookId;
  /** The middle of its widest open place. */
  middle: Point;
}

/**
 * `satisfies` makes the compiler demand an arena for each element, while `as const` keeps the
 * exact names.
 */
const HOMES = {
  fire: 'duel_emberfield',
  water: 'duel_tidepool',
  nature: 'duel_verdant',
  storm: 'duel_stormpeak',
  earth: 'duel_canyon',
  shadow: 'duel_nightfall',
  ice: 'duel_frostspire',
} as const satisfies Record<ElementId, LookId>;
const PLAYERS = [0, 1].map((team) => ({ sp: 'blazelion' as const, lvl: 1, team }));
const GRID = 50;
const FROM_EDGE = 300;

/**
 * Keyed by quality and element. The stage itself is not in the key, so callers must keep to one
 * stage per quality, as `stageOf` in strips.ts does.
 */
const homes = new Map<string, Home>();

export async function homeOf(stage: Stage, element: string): Promise<Home> {
  const key = `${stage.quality} ${element}`;
  const home = homes.get(key) ?? (await build(stage, own(HOMES, element) ?? HOMES.earth));
  homes.set(key, home);
  // Needed for a cached home too: `playStrip` takes the arena's group out of the scene again when
  // its strip is done.
  stage.scene.add(home.arena.group);
  return home;
}

/** Moves a staged fight to the home's open place. `ahead` leads from its hero to its middle. */
export function goHome({ fighters }: DuelState, { middle }: Home, ahead: Point): void {
  for (const fighter of fighters) {
    // Both fighters shift by the same amount, which keeps their distance and aim. With `middle.x`
    // 1000 and `ahead.x` 145, a hero at ORIGIN lands at 855 and a dummy 290 further along x at
    // 1145.
    fighter.x += middle.x - ORIGIN.x - ahead.x;
    fighter.y += middle.y - ORIGIN.y - ahead.y;
  }
}

async function build(stage: Stage, look: LookId): Promise<Home> {
  const choice = arenaChoices().get(look);
  if (!choice) throw new Error(`there is no arena ${look}`);
  await prepareDressing(look, stage.quality);
  const state = createDuel({ seed: 1, players: PLAYERS, ...choice.options });
  await prefetchTextures([...arenaTextureUrls(look, arenaLook(look)), ...scatterSpriteUrls(look)], {
    tier: stage.quality,
    plateSize: PLATE_SIZES[stage.quality],
  });
  const arena = buildArena(stage.scene, state, arenaLook(look), look, stage.quality);
  return { arena, look, middle: openPlace(state) };
}

function openPlace({ arena, W, H }: DuelState): Point {
  const things = [...arena.obstacles, ...arena.bushes];
  // The centre stands if no grid point has room above 0, or if the arena is too small for the
  // loops to run.
  let best = { x: W / 2, y: H / 2, room: 0 };
  for (let x = FROM_EDGE; x <= W - FROM_EDGE; x += GRID)
    for (let y = FROM_EDGE; y <= H - FROM_EDGE; y += GRID) {
      // The room of a point is set by its nearest obstacle or bush: a distance of 200 to one with
      // radius 60 leaves 140. The border is not among the things, which is why the loops keep
      // FROM_EDGE away from it.
      const room = Math.min(...things.map((thing) => distanceBetween(thing, { x, y }) - thing.r));
      if (room > best.room) best = { x, y, room };
    }
  return best;
}
