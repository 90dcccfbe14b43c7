// Finds its way to the nearest chest or wild creature of a region, by the arrow keys.
import type { Registry } from '../../src/game/core/registry';
import type { Point } from '../../src/game/sim';
import { fight, MATCH, type Player, sees } from './player';

/** The page's own, for code that is sent into it. */
declare const MV: Registry;

const WALK_LIMIT_MS = 45_000;
const STEP_MS = 250;
/** Where a rock is in the way, a few steps to one side lead past it, or else to the other. */
const STUCK_BELOW = 4;
const DETOUR_STEPS = 5;
const NEAR = 12;

/** Gives whether it met somebody. */
export async function walkToCreature(player: Player): Promise<boolean> {
  const { page } = player;
  const giveUpAt = Date.now() + WALK_LIMIT_MS;
  let before: Point | undefined;
  let detour = 0;
  while (Date.now() < giveUpAt && !(await sees(player, MATCH))) {
    const seen = await page.evaluate(lookRound);
    if (!seen) {
      await page.waitForTimeout(STEP_MS);
      continue;
    }
    const isStuck = before && Math.hypot(seen.me.x - before.x, seen.me.y - before.y) < STUCK_BELOW;
    before = seen.me;
    if (isStuck) detour = detour > 0 ? -DETOUR_STEPS : DETOUR_STEPS;
    const side = Math.sign(detour);
    await press(player, side ? { x: side * seen.way.y, y: -side * seen.way.x } : seen.way);
    detour -= side;
  }
  const hasMet = await sees(player, MATCH);
  if (hasMet) await fight(player);
  return hasMet;
}

function lookRound(): { me: Point; way: Point } | undefined {
  const walk = MV.world.walk();
  if (!walk) return undefined;
  const { x, y } = walk.me;
  const distance = (spot: Point) => Math.hypot(spot.x - x, spot.y - y);
  const [nearest] = walk.roamers.toSorted((one, other) => distance(one) - distance(other));
  return nearest && { me: { x, y }, way: { x: nearest.x - x, y: nearest.y - y } };
}

async function press({ page }: Player, { x, y }: Point): Promise<void> {
  const keys = [
    Math.abs(x) > NEAR && (x > 0 ? 'ArrowRight' : 'ArrowLeft'),
    Math.abs(y) > NEAR && (y > 0 ? 'ArrowDown' : 'ArrowUp'),
  ].filter((key) => key !== false);
  for (const key of keys) await page.keyboard.down(key);
  await page.waitForTimeout(STEP_MS);
  for (const key of keys) await page.keyboard.up(key);
}
