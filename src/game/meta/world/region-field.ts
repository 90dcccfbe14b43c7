// Rolls the field of one region walk: obstacles, clutter, wild creatures and chests, drawn in that order.
import { between, pickOne, type Random } from '../../core/chance';
import { clamp, TAU } from '../../core/numbers';
import { MAXLVL, type SpeciesId } from '../../rules/creatures';
import { rollWild } from '../collection/merge';
import type { CreatureRecord } from '../save-record';
import {
  anySpot,
  type Decoration,
  distance,
  drawUntilFree,
  exploreMe,
  type Field,
  isNearAny,
  type Obstacle,
  type Pickup,
  type Roamer,
  type Spot,
} from './field';
import { settled } from './reach';
import { paceIn, type Region } from './regions';
import { wildStage } from './taming';
import { CHEST_MAX } from './visits';

/**
 * Applies to each roamer on its own: 'rare' asks rollWild once per roamer, while 'always' settles
 * it without a roll.
 */
export type PrismaticOdds = 'never' | 'rare' | 'always';
type Lead = Pick<CreatureRecord, 'sp' | 'stage' | 'lvl'>;

const SIDE = 1500;
const CENTRE: Spot = { x: SIDE / 2, y: SIDE / 2 };
const SPEED = { base: 172, fast: 1.4, slow: 0.6, usual: 1 };
/** `clear` is kept free around the start; `draws` is how often a place is tried. */
const OBSTACLES = { tries: 16, margin: 90, clear: 150, draws: 20, smallest: 30, largest: 76 };
const DECORATIONS = { count: 32, margin: 60, smallest: 22, largest: 46 };
const ROAMERS = { chanceOfTwo: 0.3, margin: 200, clear: 250, draws: 20, r: 22, levelSpread: 3 };
const CHESTS = { margin: 130, clear: 170, gap: 44, draws: 12, r: 22 };
/**
 * The highest `req` in the region table. It scales wild levels so that a region opening at 70
 * starts them at MAXLVL - 1 or above; keep the two in step when a later region is added.
 */
const LAST_REGION_LEVEL = 70;

/**
 * Every roll takes from the one `chance`, so changing the order of these calls changes which field
 * a given sequence of numbers yields. Obstacles must come before chests, which keep away from
 * them. Roamers are placed without regard to obstacles, so `settled` comes last and moves those,
 * and the chests, that the walker could not get to.
 */
export function regionField(region: Region, lead: Lead, chance: Random, prismatic: PrismaticOdds): Field {
  const me = exploreMe(lead, SIDE, SPEED.base * SPEED[paceIn(region, lead.sp)]);
  const obstacles = rollObstacles(region, chance);
  const decos = Array.from({ length: DECORATIONS.count }, (_, seed) => rollDecoration(seed, chance));
  const roamers = rollRoamers(region, lead, chance, prismatic);
  const chests = Array.from({ length: CHEST_MAX }, () => rollChest(obstacles, chance));
  return settled({ W: SIDE, H: SIDE, me, obstacles, decos, roamers, chests });
}

/**
 * A `wanderTimer` of 0 makes a roamer turn in its first step unless it flees, so `aim` is only the
 * middle of that first turn. The velocity is worked out anew in each step.
 */
export function newRoamer(sp: SpeciesId, lvl: number, spot: Spot, aim: number): Roamer {
  return {
    sp,
    lvl,
    stage: wildStage(lvl),
    ...spot,
    vx: 0,
    vy: 0,
    aim,
    wanderTimer: 0,
    r: ROAMERS.r,
    hitFlash: 0,
  };
}

function rollObstacles(region: Region, chance: Random): Obstacle[] {
  const placed: Obstacle[] = [];
  // Measures to the obstacle's middle: one of radius 76 standing 150 away comes within 74 of the
  // start. `clear` has to exceed the largest radius plus the walker's radius and clearance, or the
  // flood in reach.ts begins on a blocked cell and finds no place at all.
  const crowdsStart = (spot: Spot) => distance(spot, CENTRE) < OBSTACLES.clear;
  for (let tried = 0; tried < OBSTACLES.tries; tried++) {
    const kind = pickOne(chance, region.obstacle);
    const r = between(chance, OBSTACLES.smallest, OBSTACLES.largest);
    // Rocks may lean on rocks and ponds run together, but nothing stands in the water.
    const unlike = placed.filter((other) => (other.kind === 'water') !== (kind === 'water'));
    const spot = drawUntilFree(
      OBSTACLES.draws,
      () => anySpot(chance, SIDE, OBSTACLES.margin),
      (drawn) => crowdsStart(drawn) || isNearAny(drawn, unlike, r),
    );
    if (!crowdsStart(spot)) placed.push({ ...spot, r, kind });
  }
  return placed;
}

function rollDecoration(seed: number, chance: Random): Decoration {
  const spot = anySpot(chance, SIDE, DECORATIONS.margin);
  return { ...spot, r: between(chance, DECORATIONS.smallest, DECORATIONS.largest), seed };
}

function rollRoamers(region: Region, lead: Lead, chance: Random, prismatic: PrismaticOdds): Roamer[] {
  const count = Math.min(chance() < ROAMERS.chanceOfTwo ? 2 : 1, region.pool.length);
  // A lead of level 12 in a region with `req` 0 meets levels 12 to 14; late regions raise the
  // floor for a weaker lead, and MAXLVL caps the sum.
  const leastLevel = Math.max(lead.lvl, Math.ceil((region.req / LAST_REGION_LEVEL) * (MAXLVL - 1)));
  return Array.from({ length: count }, () => {
    const sp = pickOne(chance, region.pool);
    const lvl = clamp(leastLevel + Math.floor(chance() * ROAMERS.levelSpread), 1, MAXLVL);
    const spot = drawUntilFree(
      ROAMERS.draws,
      () => anySpot(chance, SIDE, ROAMERS.margin),
      (drawn) => distance(drawn, CENTRE) < ROAMERS.clear,
    );
    const roamer = newRoamer(sp, lvl, spot, chance() * TAU);
    if (prismatic === 'always' || (prismatic === 'rare' && rollWild(chance))) roamer.prism = 1;
    return roamer;
  });
}

function rollChest(obstacles: readonly Obstacle[], chance: Random): Pickup {
  const spot = drawUntilFree(
    CHESTS.draws,
    () => anySpot(chance, SIDE, CHESTS.margin),
    (drawn) => distance(drawn, CENTRE) < CHESTS.clear || isNearAny(drawn, obstacles, CHESTS.gap),
  );
  return { ...spot, r: CHESTS.r, kind: 'chest', taken: false };
}
