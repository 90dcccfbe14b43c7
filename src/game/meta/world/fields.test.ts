/*
 * Builds regions and arenas from fixed seeds and searches each for a way from the walker to its
 * chests and roamers. `region` and `arena` turn a seed into a field, `canWalkTo` looks for a path
 * to one target, and `outOfReach` collects the targets without one, so an empty list is the good
 * result. A failing search test lists the seeds to build again. The later tests check what regions
 * contain: clearance, sizes, levels, numbers and walking speed.
 */
import { describe, expect, it } from 'vitest';
import { keysOf } from '../../core/records';
import { randomStream } from '../../core/rng';
import { distance, exploreMe, type Field, isPool, REACH, type Round, type Spot } from './field';
import { settled } from './reach';
import { newRoamer, regionField } from './region-field';
import { REGION_IDS, REGIONS, type RegionId } from './regions';
import { type ArenaId, arenaField, TIMED_ARENAS } from './timed-arenas';

const LEAD = { sp: 'blazelion', stage: 0, lvl: 1 } as const;
const SEEDS = Array.from({ length: 300 }, (_, seed) => seed + 1);
const STRIDE = 10;

const region = (id: RegionId, seed: number, lead: Parameters<typeof regionField>[1] = LEAD) =>
  regionField(REGIONS[id], lead, randomStream(seed), 'rare');
const arena = (id: ArenaId, seed: number) => arenaField(id, LEAD, randomStream(seed));

/** Heads for the target in strides, round whatever is in the way, until it is there or has been everywhere. */
function canWalkTo({ me, W, H, obstacles }: Field, target: Spot, reach: number): boolean {
  // Squares are compared with squares, which spares a root for each obstacle at each step.
  const squareTo = (spot: Spot, x: number, y: number) => (spot.x - x) ** 2 + (spot.y - y) ** 2;
  const seen = new Set<number>();
  const open: Spot[] = [me];
  // `open` is a stack, so this goes deep along one path first. It answers whether there is a way,
  // not which is shortest, and ends when no spot is left.
  for (let at = open.pop(); at; at = open.pop()) {
    const { x, y } = at;
    // Spots outside the field are dropped here before they are noted. That keeps `y * W + x`
    // distinct for the noted ones, since their x stays between 0 and W.
    if (seen.has(y * W + x) || Math.min(x, y, W - x, H - y) < me.r) continue;
    seen.add(y * W + x);
    // Checked before the target, so a target counts as reached just from a spot where the walker
    // can stand.
    if (obstacles.some((obstacle) => squareTo(obstacle, x, y) < (obstacle.r + me.r) ** 2)) continue;
    if (squareTo(target, x, y) < reach ** 2) return true;
    const [across, down] = [target.x > x ? STRIDE : -STRIDE, target.y > y ? STRIDE : -STRIDE];
    const nearer = [
      { x: x + across, y },
      { x, y: y + down },
    ];
    // What is pushed last is tried first, so the step along the larger gap has to come last. With
    // the target 100 to the right and 30 down, the pair is turned round and the step to the right
    // is taken first. The steps away from the target lie deepest and serve for going round
    // obstacles.
    if (Math.abs(target.x - x) > Math.abs(target.y - y)) nearer.reverse();
    open.push({ x: x - across, y }, { x, y: y - down }, ...nearer);
  }
  return false;
}

function outOfReach(field: Field): Spot[] {
  // Mirrors the reach in play: a walker of 24 gets a gem of 20 from closer than 24 + 20 + 8 = 52.
  const missed = (things: Round[], extra: number) =>
    things.filter((thing) => !canWalkTo(field, thing, field.me.r + thing.r + extra));
  return [...missed(field.chests, REACH.pickup), ...missed(field.roamers, REACH.roamer)];
}

describe('everything can be reached', () => {
  it.each(REGION_IDS)('in 300 walks through %s', (id) => {
    // Each region gets its own 300 seeds: 1 to 300 for the first, 301 to 600 for the second. The
    // list shows the seed before this shift.
    expect(
      SEEDS.filter((seed) => outOfReach(region(id, seed + 300 * REGION_IDS.indexOf(id))).length > 0),
    ).toEqual([]);
  });

  it.each(keysOf(TIMED_ARENAS))('in 300 races through %s', (id) => {
    const isSound = (field: Field) =>
      field.chests.length === TIMED_ARENAS[id].goal && outOfReach(field).length === 0;
    expect(SEEDS.filter((seed) => !isSound(arena(id, seed)))).toEqual([]);
  });

  it('also what was buried or walled in, while the rest stays where it fell', () => {
    // Eight pools about 45 degrees apart form a closed ring round (300, 300). Neighbours are some
    // 115 apart, and each keeps the walker's centre 70 + 24 = 94 away, so there is no gap between
    // them.
    const wall = [0, 1, 2, 3, 4, 5, 6, 7].map((step) => ({
      x: 300 + 150 * Math.cos(step * 0.785),
      y: 300 + 150 * Math.sin(step * 0.785),
      r: 70,
      kind: 'lava',
    }));
    const gem = (x: number, y: number) => ({ x, y, r: 20, kind: 'gem', taken: false }) as const;
    const field: Field = {
      W: 1300,
      H: 1300,
      me: exploreMe(LEAD, 1300, 205),
      decos: [],
      obstacles: [...wall, { x: 1000, y: 1000, r: 42, kind: 'crystal' }],
      chests: [gem(1000, 1000), gem(1000, 1040)],
      roamers: [newRoamer('voltfox', 1, { x: 300, y: 300 }, 0)],
    };
    // The two are the roamer in the ring and the gem inside the crystal, which keeps the walker 66
    // away while the gem needs less than 52. The gem at y 1040 can be taken from below, so it must
    // not be moved.
    expect(outOfReach(field)).toHaveLength(2);
    expect(outOfReach(settled(field))).toEqual([]);
    expect(settled(field).chests[1]).toEqual(gem(1000, 1040));
  });
});

describe('a region', () => {
  const walks = (id: RegionId, lead?: Parameters<typeof regionField>[1]) =>
    SEEDS.slice(0, 25).map((seed) => region(id, seed, lead));
  // Distinct pairs of level and stage, sorted as text.
  const levels = (fields: Field[]) =>
    [...new Set(fields.flatMap(({ roamers }) => roamers.map(({ lvl, stage }) => `${lvl}/${stage}`)))].sort();

  it('keeps the start clear, and only pools large', () => {
    const obstacles = REGION_IDS.flatMap((id, seed) => region(id, seed).obstacles);
    // Measured to the centre of an obstacle, not to its edge.
    expect(
      Math.min(...obstacles.map((obstacle) => distance(obstacle, { x: 750, y: 750 }))),
    ).toBeGreaterThanOrEqual(150);
    expect(Math.max(...obstacles.filter((obstacle) => !isPool(obstacle)).map(({ r }) => r))).toBe(42);
    expect(Math.max(...obstacles.filter(isPool).map(({ r }) => r))).toBeGreaterThan(60);
  });

  it('holds creatures as strong as the lead or as the place, whichever is more', () => {
    // The lead is level 1 here, so 10 and 11 come from the place. In verdant a lead of level 4
    // sets the lower end.
    expect(levels(walks('stormcolosseum'))).toEqual(['10/2', '11/2']);
    expect(levels(walks('verdant', { ...LEAD, lvl: 4 }))).toEqual(['4/0', '5/1', '6/1']);
  });

  it('holds a second creature only where more than one species lives', () => {
    const counts = (id: RegionId) => new Set(walks(id).map(({ roamers }) => roamers.length));
    expect([counts('stonepeak'), counts('verdant')]).toEqual([new Set([1]), new Set([1, 2])]);
  });

  // Against the 172 of thunder, emberwild is 1.4 times as fast and tidereef 0.6 times.
  it.each([
    ['emberwild', 240.8],
    ['tidereef', 103.2],
    ['thunder', 172],
  ] as const)('%s lets a fire creature walk at %d', (id, speed) => {
    expect(region(id, 1).me.speed).toBeCloseTo(speed);
  });
});
