// The ground that each super will strike, for its warning. A footprint draws itself around its caster.
import { lerp, TAU } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import type { SpeciesId } from '../../../../game/rules/creatures';
import type { Fighter, Point } from '../../../../game/sim';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import { angleTo } from '../../input/aim-helpers';
import { times } from './guide-sketch';

/**
 * Works out which pieces of ground a super covers, as discs, lanes and cones in arena coordinates.
 * Two tables give each species a footprint, made by small builders that fix sizes and relative
 * places. `superFootprint` picks one and calls it with the caster and the fighters, and only then
 * are positions computed, so the shapes follow the caster's present place and aim. Nothing is kept
 * between calls. The builders are function declarations, which lets the tables above call them
 * while the module loads.
 */
type FootprintShape = Point &
  (
    | { kind: 'disc'; radius: number }
    | { kind: 'lane'; angle: number; length: number; width: number }
    | { kind: 'cone'; angle: number; length: number }
  );

type Footprint = (caster: Fighter, fighters: readonly Fighter[]) => FootprintShape[];

/**
 * How far ahead the disc of `onFoe` lies when nobody is within its reach.
 */
const NO_FOE_DISTANCE = 190;

/**
 * A full `Record`, so the compiler demands an entry for every species. Distances and radii are
 * arena units, turns are radians from the caster's aim.
 */
const SUPER_AIM_SHAPES: Readonly<Record<SpeciesId, Footprint>> = {
  thornstag: around(200),
  stonegolem: around(190),
  lavabeast: around(190),
  gravemoss: around(180),
  cryswolf: around(130),
  galestrike: around(200),
  ashpanther: around(140),
  nightraven: around(150),
  frostbear: ahead(200, 100),
  glacieraptor: ahead(190, 112),
  boltpyrax: ahead(180, 110),
  scorchtalon: ahead(200, 110),
  irongrove: ahead(160, 100),
  swampserpent: ahead(160, 110),
  rootkin: ahead(150, 100),
  voidgale: ahead(160, 160),
  voidwyrm: ahead(190, 140),
  briarwing: ahead(60, 280),
  thundermane: ahead(70, 270),
  krakling: onFoe(520, 100),
  ashblaze: onFoe(520, 100),
  mudgolem: onFoe(520, 170),
  pyroclast: onFoe(520, 120),
  thornraven: onFoe(520, 90, 3),
  shadowpanther: onFoe(560, 24),
  mistviper: onFoe(520, 110),
  boulderawk: rowToFoe(75),
  blazelion: cone(220),
  leafmantis: cone(240),
  embergecko: lanes(900, 18, 0.26, 0.52),
  steamdrake: lanes(900, 16, 0.28, 0.56),
  voltstag: lanes(900, 16, 0.3, 0.6),
  torrentdrake: lanes(900, 18, 0.28, 0.56),
  shockglacer: lanes(900, 16, 0.3, 0.6),
  voltfox: lanes(900, 18, 0.35),
  cinderfox: lanes(260, 56),
  briarblade: lanes(260, 56),
  thornwolf: lanes(260, 56),
  sparkhorn: lanes(260, 56),
  emberveil: lanes(280, 100),
  phantomfang: both(lanes(260, 60), around(120)),
  magmabull: lanes(520, 52),
  gravemoth: lanes(440, 30),
  celestdragon: both(lanes(270, 80), ahead(270, 105)),
  aquaserpent: lanes(900, 130),
  tidewolf: lanes(900, 130),
};

/** Second-generation supers. A species that is not here keeps its footprint. */
const SUPER_AIM_SHAPES_2: Readonly<Partial<Record<SpeciesId, Footprint>>> = {
  blazelion: spots(26, [
    [-Math.PI / 2, 60],
    [Math.PI / 2, 60],
  ]),
  embergecko: spots(55, [
    [-0.75, 180],
    [-0.25, 240],
    [0.25, 300],
    [0.75, 240],
  ]),
  steamdrake: lanes(300, 90),
  cinderfox: ahead(380, 90),
  lavabeast: triangle(300, 140, Math.PI, 75),
  scorchtalon: around(90),
  stonegolem: spots(40, [
    [-0.7, 130],
    [0, 130],
    [0.7, 130],
  ]),
  irongrove: onFoe(520, 120),
  rootkin: lanes(360, 24),
  gravemoss: triangle(120, 110, 0, 32),
  nightraven: lanes(420, 14, 0.5),
  shadowpanther: onFoe(560, 24),
  ashpanther: onFoe(340, 60),
  mistviper: around(110),
  thornraven: onFoe(520, 85, 3),
  voidwyrm: ahead(190, 160),
  voidgale: ahead(320, 44),
  gravemoth: cone(560),
  emberveil: lanes(260, 56),
  phantomfang: around(90),
  thornstag: lanes(320, 20, 0.2),
  leafmantis: around(60),
  briarblade: lanes(600, 24),
  thornwolf: around(70),
  briarwing: ahead(60, 300),
  tidewolf: ahead(260, 150),
  frostbear: ahead(300, 200),
  glacieraptor: ahead(150, 100),
  torrentdrake: lanes(690, 260),
  swampserpent: lanes(320, 32),
  voltfox: lanes(900, 20),
  cryswolf: around(135),
  celestdragon: ahead(320, 210),
  boltpyrax: both(lanes(300, 60), ahead(300, 80)),
  voltstag: ahead(150, 90),
  shockglacer: ahead(260, 140),
  sparkhorn: lanes(600, 48, 0.35),
  galestrike: lanes(700, 260),
};

export function superFootprint(
  caster: Fighter,
  fighters: readonly Fighter[],
  secondGeneration: boolean,
): FootprintShape[] {
  // The second table is asked only for the second generation, and a miss falls through to the
  // first: `boulderawk` keeps its row of discs in both. The circle of 190 catches a species found
  // in neither.
  const redesigned = secondGeneration ? own(SUPER_AIM_SHAPES_2, caster.sp) : undefined;
  return (redesigned ?? own(SUPER_AIM_SHAPES, caster.sp) ?? around(190))(caster, fighters);
}

/**
 * At distance zero the aim no longer matters, and the disc is centred on the caster.
 */
function around(radius: number): Footprint {
  return ahead(0, radius);
}

function ahead(distance: number, radius: number): Footprint {
  return spots(radius, [[0, distance]]);
}

/**
 * All places share one radius. With an aim of 0, a place of [0.7, 130] lies about 99 along x and
 * 84 along y from the caster.
 */
function spots(radius: number, places: readonly (readonly [turn: number, distance: number])[]): Footprint {
  return (caster) =>
    places.map(([turn, distance]) => disc(offset(caster, caster.aim + turn, distance), radius));
}

/** Three discs whose centres lie `side` apart; `turn` is the direction of the first from their middle. */
function triangle(distance: number, side: number, turn: number, radius: number): Footprint {
  return (caster) => {
    const middle = offset(caster, caster.aim, distance);
    // The centre of an equilateral triangle is side / sqrt(3) from its corners. For 300, 140 and a
    // turn of pi that is 80.8: the first disc lies 219 ahead of the caster, and the other two are
    // level with each other behind it.
    return times(3).map((corner) =>
      disc(offset(middle, caster.aim + turn + (corner * TAU) / 3, side / Math.sqrt(3)), radius),
    );
  };
}

/**
 * The shape carries no opening angle. The telegraph gives one half angle to all cones, so a change
 * there changes each of them.
 */
function cone(length: number): Footprint {
  return ({ x, y, aim }) => [{ kind: 'cone', x, y, angle: aim, length }];
}

/** One lane straight ahead, and one to each side for every turn. */
function lanes(length: number, width: number, ...turns: number[]): Footprint {
  // Turns of 0.26 and 0.52 make five lanes: 0, -0.26, 0.26, -0.52 and 0.52. A turn of 0 would lay
  // two more lanes over the middle one.
  const all = [0, ...turns.flatMap((turn) => [-turn, turn])];
  return ({ x, y, aim }) => all.map((turn) => ({ kind: 'lane', x, y, angle: aim + turn, length, width }));
}

/**
 * The lists are joined and not merged, so ground that both cover appears in two shapes.
 */
function both(first: Footprint, second: Footprint): Footprint {
  return (caster, fighters) => [...first(caster, fighters), ...second(caster, fighters)];
}

/** On the nearest fighter of any side, with more discs around it when asked. */
function onFoe(within: number, radius: number, satellites = 0): Footprint {
  return (caster, fighters) => {
    const target = nearestOther(caster, fighters, within) ?? offset(caster, caster.aim, NO_FOE_DISTANCE);
    const ring = times(satellites).map((index) => {
      // The first satellite lies on the side opposite to the aim, the others at equal angles from
      // there. With no satellites the callback never runs, so nothing is divided by zero.
      const angle = caster.aim + Math.PI + (TAU * index) / satellites;
      // An ellipse along the arena's axes, 95 by 80. The aim shifts the discs along it but does
      // not tilt it.
      return { x: target.x + 95 * Math.cos(angle), y: target.y + 80 * Math.sin(angle) };
    });
    return [target, ...ring].map((centre) => disc(centre, radius));
  };
}

/** Five discs in a row towards the nearest fighter, the last a little beyond it. */
function rowToFoe(radius: number): Footprint {
  return (caster, fighters) => {
    const target = nearestOther(caster, fighters, 560);
    const angle = target ? angleTo(caster.x, caster.y, target.x, target.y) : caster.aim;
    // A target beyond 330 does not stretch the row. At full reach the centres lie at 70, 135, 200,
    // 265 and 370, the last with its extra 40; for a target at 200 they lie at 70, 102.5, 135,
    // 167.5 and 240.
    const reach = target ? Math.min(330, distanceBetween(caster, target)) : 330;
    return times(5).map((index) =>
      disc(offset(caster, angle, lerp(70, reach, index / 4) + (index === 4 ? 40 : 0)), radius),
    );
  };
}

/**
 * Both limits are strict: a fighter exactly at `within` is not found, and of two equally near the
 * earlier in the list stays. The caster is told apart by identity, so it must be the same object
 * as in the list; a copy would find itself at distance zero.
 */
function nearestOther(caster: Fighter, fighters: readonly Fighter[], within: number): Fighter | undefined {
  let nearest: Fighter | undefined;
  for (const other of fighters) {
    const limit = nearest ? distanceBetween(caster, nearest) : within;
    if (other !== caster && other.alive && distanceBetween(caster, other) < limit) nearest = other;
  }
  return nearest;
}

function offset({ x, y }: Point, angle: number, distance: number): Point {
  return { x: x + Math.cos(angle) * distance, y: y + Math.sin(angle) * distance };
}

/**
 * Takes only the position out of its centre, which may be a whole fighter, as in `onFoe`.
 */
function disc({ x, y }: Point, radius: number): FootprintShape {
  return { kind: 'disc', x, y, radius };
}
