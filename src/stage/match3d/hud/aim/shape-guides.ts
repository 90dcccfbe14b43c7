// The guide of each shot shape, for attacks without a mechanic of their own. The numbers mirror the simulation's shots.
import { clamp, lerp, TAU } from '../../../../game/core/numbers';
import type { BasicAim, DuelState, Fighter } from '../../../../game/sim';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import { wrapAngle } from '../../../kit3d/rates';
import { bothSides, type GuideSketch, type SeedLash, times, travel } from './guide-sketch';

/**
 * Each rule turns a shot shape into floor strokes. It asks the sketch for distances, draws through
 * it, and often hands the end point of one stroke to the next, as when a ray ends in a disc. The
 * seed attack has two guides: `findSeedLash` works out from the duel whether a planted seed can be
 * used, and `seedline` draws a lash when its context holds one and a throw otherwise. All the seed
 * functions measure in the same unit, so their lengths agree.
 */
type GuideRule = (sketch: GuideSketch) => unknown;

const FAINT = { alpha: 0.53 } as const;
/** The seed attack measures in multiples of the fighter's radius. */
const SEED = { unitInRadii: 4.4, lashUnits: 3.2, bend: (65 * Math.PI) / 180 } as const;

export const plainArrow: GuideRule = (g) =>
  g.arrowhead(g.ray(g.reach(1, 0.06), 3.5, 0, { from: g.muzzle }), 15);

/**
 * Keys are plain strings, so the compiler does not notice a shape that has no entry.
 */
export const SHAPE_GUIDES: Readonly<Record<string, GuideRule>> = {
  slash: (g) => g.fan(1, 0.3, g.reach(0.38), 3.5, 2),
  fork: (g) => g.pair(0.07, g.reach(1, 0.06), 3),
  feather: (g) => g.pair(0.06, g.reach(1, 0.06), 2.5),
  blade: (g) => g.ray(g.reach(1, 0.04, 2.5), 2),
  twin(g) {
    for (const aside of [-10, 10]) g.line(g.local(g.start, aside), g.local(g.reach(1, 0.06), aside), 2.5);
  },
  pierce: (g) => g.ray(g.reach(1, 0.08, 1.35), 2),
  lunge: (g) => g.ray(g.reach(0.62), 4),
  heavy: (g) => g.disc(g.ray(g.reach(1, 0.1, 0.42), 5), 14, 0),
  // The life is the time to cover the range plus 0.85: at speed 600 and range 660 the trace runs
  // at 660 for 1 + 0.85 = 1.85.
  bounce(g) {
    const speed = 1.1 * g.speed;
    g.disc(g.bounceTrace(0, 2.5, { speed, life: g.range / speed + 0.85, bounces: 1, margin: 8 }), 8, 0);
  },
  // The distance comes from the shot's speed and not from its range: at speed 400 the ray ends
  // 206.8 beyond the start.
  meteor: (g) => g.disc(g.ray(g.start + 0.517 * g.speed, 2.5), 54, 0.27),
  puff: (g) => cloud(g, g.reach(1, 0.1, 0.65), 32 + 16 * Math.sin(4 * g.context.clock)),
  ink: (g) => g.disc(g.ray(g.reach(1, 0.08, 0.48), 2.5), 20, 0.2),
  burst: (g) => g.fan(2, 0.28, g.reach(0.52, 0.04, 1.05), 2),
  dust: (g) => cloud(g, g.muzzle + travel(1.1, 0.44 * g.speed), 40 + 12 * Math.sin(3 * g.context.clock)),
  ashblast: (g) => cloud(g, g.reach(1, 0.08, 0.62), 32 + 12 * Math.sin(3 * g.context.clock)),
  howl: (g) => g.fan(3, 0.22, g.reach(0.72), 3, 1.8),
  stalk: (g) => g.disc(g.ray(g.reach(1, 0.07, 1.55), 3), 10, 0.27),
  wave: (g) => g.disc(g.ray(g.reach(1, 0.08, 0.58), 5), 18, 0.2),
  // Centres at 45, 150, 255 and 360, with radii growing from 13 to 22.
  stomp(g) {
    const steps = times(4).map((step) => g.at(45 + 105 * step));
    g.path(steps, 1, { alpha: 0.27 });
    for (const [step, point] of steps.entries()) g.disc(point, 13 + 3 * step, 0);
  },
  lob: (g) => g.disc(g.ray(g.start + 0.41 * g.speed, 2.5), 46, 0.2),
  // `||` lets a `dropMin` of zero fall back to 50 too. The cross is built from plain x and y
  // offsets, so it does not turn with the aim.
  drop(g) {
    const { x, y } = g.ray(g.byStick(g.context.attack.dropMin || 50, g.range), 1.5, 0, { alpha: 0.4 });
    g.line({ x: x - 22, y }, { x: x + 22, y }, 3, { solid: true });
    g.line({ x, y: y - 22 }, { x, y: y + 22 }, 3, { solid: true });
    g.disc({ x, y }, 15, 0);
  },
  spit: (g) => g.fan(1, 0.09, g.reach(1, 0.05, 1.38), 2.5, 1.5),
  // Turns count from the aim, so subtracting it keeps the eight spines at fixed angles on the
  // floor. The four rays of `blaze` leave it in and turn with the fighter.
  spinedive(g) {
    for (const spine of times(8)) g.ray(g.reach(0.55, 0.04, 0.92), 2, (spine * TAU) / 8 - g.context.aim);
  },
  frostclaw: (g) => g.fan(1, 0.28, g.reach(1, 0.04, 2.1), 2.5),
  bolt: (g) => g.disc(g.ray(g.reach(1, 0.03, 7.5), 3), 8, 1),
  rift(g) {
    const end = g.ray(g.reach(1, 0.08, 0.38), 2.5);
    g.disc(end, 22, 0.13);
    g.disc(end, 45, 0, 0.27);
  },
  embers: (g) => g.fan(2, 0.21, g.reach(0.54, 0.04, 1.08), 2),
  vine(g) {
    g.disc(g.at(75), 16, 0);
    g.disc(g.at(165), 18, 0);
    for (const turn of [-0.38, 0.38]) g.disc(g.at(130, turn), 14, 0);
  },
  dive: (g) => g.arrowhead(g.ray(g.reach(1, 0.05, 1.6), 4), 18),
  // Seven points at equal steps. The first and the last have no sideways shift, so the zigzag
  // begins and ends on the aim line.
  thunder(g) {
    const end = g.reach(1, 0.04, 2.2);
    g.path(
      [0, 12, -12, 12, -12, 12, 0].map((aside, bend) => g.local(lerp(g.start, end, bend / 6), aside)),
      3,
    );
  },
  veil(g) {
    for (const wisp of times(3)) g.disc(g.ray(g.reach(0.65), 2, 0.18 * wisp), 10 + 4 * wisp, 0, 0.53);
  },
  blaze(g) {
    for (const quarter of times(4)) g.ray(g.reach(0.5, 0.03, 0.9), 2.5, (quarter * TAU) / 4, { from: 0 });
  },
  torrent: (g) => g.fan(1, 0.12, g.reach(1, 0.06, 1.1), 4, 2.5),
  thornvolley(g) {
    for (const end of g.fan(1, 0.16, g.reach(0.68), 3, 2)) g.disc(end, 4, 1);
  },
  clawslash: (g) => g.fan(1, 0.36, g.reach(0.5), 4, 2.5),
  icebolt: (g) => g.pair(0.06, g.reach(1, 0.04, 2), 2.5),
  swampshot: (g) => g.disc(g.ray(g.reach(1, 0.1, 0.55), 3), 20, 0.13),
  phantom: (g) => g.ray(g.reach(1, 0.05, 1.8), 2.5, 0, { alpha: 0.67 }),
  surge: (g) => g.pair(0.06, g.reach(1, 0.03, 3.5), 3),
  seedline: (g) => (g.context.lash ? seedLash(g, g.context.lash) : seedThrow(g)),
  // Outer rays reach farther: the share is about 0.62 in the middle, 0.68 one step aside and 0.74
  // at two.
  wingblade(g) {
    for (const side of bothSides(2))
      g.ray(g.reach((0.68 * (1.05 + 0.1 * Math.abs(side))) / 1.15), side === 0 ? 3 : 2, 0.19 * side);
  },
  windblade(g) {
    g.ray(g.reach(0.7), 4);
    g.line(g.at(g.start), g.at(g.reach(0.52), 0.12), 2, FAINT);
  },
  voidlance: (g) => g.pair(0.06, g.reach(1, 0.05, 1.6), 3),
  spore(g) {
    for (const side of bothSides(1)) {
      const distance = g.muzzle + travel(0.9 + 0.2 * Math.abs(side), 0.48 * g.speed);
      g.disc(g.ray(distance, 1.5, 0.26 * side, FAINT), 12 + 4 * Math.abs(side), 0.09, 0.6);
    }
  },
  magma: (g) => g.disc(g.ray(g.start + (g.speed * 0.52 * 8) / 7, 3), 52, 0.2),
};

/** The fighter's planted seed while it is near enough to be used, with the nearest foe in reach of its lash. */
export function findSeedLash(
  state: DuelState,
  hero: Fighter,
  attack: Partial<BasicAim>,
): SeedLash | undefined {
  const unit = SEED.unitInRadii * hero.r;
  // With several seeds of the same owner, the first in the list counts.
  const marker = state.projectiles.find(
    ({ shape, ownerIdx }) => shape === 'seedmarker' && ownerIdx === hero.idx,
  );
  // Without a `seedLink` the limit is zero, and a seed at any distance from the fighter gives no
  // lash.
  if (!marker || distanceBetween(hero, marker) > (attack.seedLink ?? 0) * unit) return undefined;

  // The seed is stored relative to the fighter, but the foe relative to the seed. `seedLash`
  // relies on both.
  const lash: SeedLash = { seed: { x: marker.x - hero.x, y: marker.y - hero.y } };
  // Starts as the lash's length and shrinks with each foe found, so one value serves as reach and
  // as best so far. With a radius of 20 the unit is 88 and the default reach 281.6.
  let nearest = (attack.lashLen ?? SEED.lashUnits) * unit;
  for (const foe of state.fighters) {
    const seen = foe.alive && foe.team !== hero.team && (!foe.hidden || hero.revealBushT > 0);
    if (!seen || distanceBetween(marker, foe) >= nearest) continue;
    nearest = distanceBetween(marker, foe);
    lash.foe = { x: foe.x - marker.x, y: foe.y - marker.y };
  }
  return lash;
}

function cloud(g: GuideSketch, distance: number, radius: number): void {
  g.disc(g.ray(distance, 1.5, 0, FAINT), radius, 0.13);
}

function seedThrow(g: GuideSketch): void {
  const unit = SEED.unitInRadii * g.context.hero.r;
  g.ray(g.reach(1, 0, 1.25), 3);
  // The outer `Math.min` holds the landing disc within range even where the least distance is
  // greater than the range.
  g.disc(
    g.at(Math.min(g.range, g.byStick((g.context.attack.seedMin ?? 1) * unit, g.range))),
    0.2 * unit,
    0.2,
  );
}

function seedLash(g: GuideSketch, { seed, foe }: SeedLash): void {
  const { aim, attack, hero } = g.context;
  const unit = SEED.unitInRadii * hero.r;
  const length = (attack.lashLen ?? SEED.lashUnits) * unit;
  const bend = attack.lashBend ?? SEED.bend;
  // Wrapped to the shorter way round, since the clamp below compares it with the bend: an aim of
  // 3.1 and a seed at -3.1 differ by 0.08, not by -6.2.
  const toSeed = wrapAngle(Math.atan2(seed.y, seed.x) - aim);
  // With a foe the lash points straight at it, whatever the bend. Without one it turns from the
  // seed's direction back towards the aim, by the bend at most: a seed 90 degrees aside leaves 25
  // at the default 65, and one 40 aside leaves none.
  const turn = foe ? Math.atan2(foe.y, foe.x) - aim : toSeed + clamp(-toSeed, -bend, bend);
  const end = g.at(length, turn, seed);
  g.disc(seed, length, 0.08, 0.4);
  g.line(g.at(g.start, toSeed), seed, 4);
  g.line(seed, end, 3);
  g.arrowhead(end, 16, turn);
  g.disc(seed, 0.2 * unit, 0.4);
}
