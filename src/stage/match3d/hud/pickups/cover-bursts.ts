// What flies when practice cover is hit, breaks or comes back, and the confetti of a break that hid a surprise.
import { Color, type Object3D } from 'three';
import { TAU } from '../../../../game/core/numbers';
import type { ArenaObstacle } from '../../../../game/sim';
import { between as drawn, pickOne, type Random } from '../../../kit3d/geometry';
import { SIDES } from '../../crates/crate-kit';
import { DebrisPool, type Fragment, type Toss } from '../../crates/debris';
import type { VfxSystem } from '../../effects';
import { between, random } from '../../effects/chance';
import { SUPPLY_CRATE_PAINT as PAINT, SUPPLY_CRATE_RADIUS } from '../../scene/walls/supply-crate';
import { flare } from '../feedback/flourishes';

/**
 * Turns what happens to a piece of cover into effects that are fired once and then run by
 * themselves. Sparks, rings and dust go to the shared effects system, while solid pieces go to two
 * debris pools that this class owns and that move only through its update. A break throws crate or
 * wall pieces, adds sparks common to both, and ends with the surprise if the cover held one. The
 * pieces draw on the random source handed in, the particles on the one shared by the effects.
 */
const CREAM = 0xfff1c2;
const SAND = 0xd8cfae;
const STONE = 0xd9d2c0;
const GOLD = 0xffd34d;
const WHITE = 0xffffff;
const ROCK_CHIPS = [0x8d8a84, 0xa8a49b, 0x6f6c66, 0xc2beb3, 0x9a8f7f];
const CONFETTI = [0xff5d73, 0xffd34d, 0x5ee0a0, 0x5bb8ff, 0xc084fc, 0xff9f45];
const GEMS = [0x7cf0ff, 0xff8ad4, 0xffe066, 0x9dff8a, 0xc8a2ff];
/**
 * Replaces only the two panel colours of a crate; bands, rope and splinters keep the usual paint.
 */
const PINATA_PAINT = { sage: 0xe8b923, sageDark: 0xb78a12 } as const;
/**
 * Length and width are half extents, since the panels stand almost that far out on either side;
 * height is the full height, where the lid lies. All hold for a crate of the standard radius and
 * are scaled when it bursts.
 */
const CRATE = { length: 38, width: 27, height: 30 } as const;
/**
 * The radius at which a wall's hit and return effects have their plain size: a hit ring reaches 46
 * at radius 40 and 69 at radius 60.
 */
const WALL_RADIUS = 40;
const TOSS: Toss = { scatter: 0.35, speed: [150, 400], lift: [260, 640], spin: 7.5, extraLife: 0.5 };
/**
 * Less sideways speed than the boards get and a higher least lift, so gems rise like a fountain
 * instead of spraying outward.
 */
const GEM_TOSS: Toss = { scatter: 0, speed: [70, 210], lift: [380, 600], spin: 6, extraLife: 0.7 };

export class CoverBursts {
  readonly debris: DebrisPool;
  readonly gems: DebrisPool;

  constructor(
    parent: Object3D,
    private readonly vfx: VfxSystem,
    private readonly chance: Random,
  ) {
    this.debris = DebrisPool.boards(parent, 200, TOSS, chance);
    this.gems = DebrisPool.gems(parent, 60, GEM_TOSS, chance);
  }

  /**
   * Moves the pools only; the effects system is not advanced from here.
   */
  update(dt: number): void {
    this.debris.update(dt);
    this.gems.update(dt);
  }

  /**
   * A crack adds dust to the usual ring and sparks; the cover itself is only read, never changed.
   */
  hit({ x, y, r }: ArenaObstacle, isCrate: boolean, cracked: boolean): void {
    const { vfx } = this;
    const colour = isCrate ? PAINT.mustard : STONE;
    vfx.ring(x, y, 10, isCrate ? (56 * r) / SUPPLY_CRATE_RADIUS : (46 * r) / WALL_RADIUS, 0.2, colour, 0.5);
    for (let left = vfx.count(4); left > 0; left--)
      vfx
        .sprite('spark_05', x, y, isCrate ? 0.56 * r : 30)
        .outward(between(130, 280))
        .rise(between(60, 180), 520)
        .life(0.28)
        .size(10, 2)
        .tint(isCrate ? CREAM : SAND, colour)
        .go();
    if (cracked) vfx.dust(x, y, vfx.count(isCrate ? 3 : 4), 0, 0, isCrate ? 60 : 0.9 * r);
  }

  /**
   * Both kinds get a ring and dust sized to the cover, but only a crate also flares.
   */
  respawn(cover: ArenaObstacle, isCrate: boolean): void {
    const { vfx } = this;
    const { x, y, r } = cover;
    const scale = r / (isCrate ? SUPPLY_CRATE_RADIUS : WALL_RADIUS);
    vfx.ring(x, y, 8, 90 * scale, 0.35, isCrate ? PAINT.mustard : STONE, 0.7);
    vfx.dust(x, y, vfx.count(2), 0, 0, isCrate ? 50 : 0.8 * r);
    if (isCrate)
      flare(vfx, cover, { height: 15 * scale, life: 0.2, from: 20, to: 90 * scale, colour: CREAM });
  }

  /**
   * One call gives one ring and one spark, so a lasting glimmer takes repeated calls.
   */
  sparkle({ x, y }: ArenaObstacle): void {
    this.vfx.ring(x, y, 20, 66, 0.9, GOLD, 0.5);
    this.vfx.sprite('spark_05', x, y, 27).jitter(20).rise(70).life(0.9).size(13, 3).tint(CREAM, GOLD).go();
  }

  shatter(cover: ArenaObstacle, isCrate: boolean): void {
    const { vfx } = this;
    const { x, y, sur = 0 } = cover;
    if (isCrate) this.shatterCrate(cover);
    else this.shatterWall(cover);
    for (let left = vfx.count(16); left > 0; left--)
      vfx
        .sprite('spark_05', x, y, 30)
        .outward(between(220, 520))
        .rise(between(120, 380), 900)
        .life(between(0.34, 0.54))
        .size(11, 3)
        .tint(CREAM, SAND)
        .go();
    // A missing value counts as 0 and gives no surprise; 1 gives the small one, 2 or more the big
    // one with gems.
    if (sur >= 1) this.surprise(cover, sur >= 2);
  }

  private shatterCrate(cover: ArenaObstacle): void {
    const { vfx } = this;
    const { x, y, r, pinata } = cover;
    // The pieces are built at standard size, so the burst needs the ratio of the radii to fit them
    // to this crate.
    this.debris.burst(
      cover,
      crateFragments(this.chance, pinata ? PINATA_PAINT : PAINT),
      r / SUPPLY_CRATE_RADIUS,
    );
    flare(vfx, cover, {
      height: 0.56 * r,
      life: 0.24,
      from: 60,
      to: 300,
      colour: WHITE,
      endColour: PAINT.mustard,
    });
    vfx.sprite('circle_03', x, y, 2).flat().life(0.34).size(36, 220).tint(PAINT.mustard).alpha(0.85).go();
    vfx.ring(x, y, 12, 150, 0.4, CREAM, 0.9);
    vfx.ring(x, y, 7, 95, 0.28, PAINT.mustard, 0.8);
    vfx.dust(x, y, vfx.count(6), 0, 0, 90);
  }

  private shatterWall(cover: ArenaObstacle): void {
    const { vfx } = this;
    const { x, y, r } = cover;
    // The chips are already sized from the radius, so no ratio is passed as it is for a crate;
    // adding one would count the radius twice.
    this.debris.burst(cover, rockChips(this.chance, r));
    flare(vfx, cover, { height: r / 2, life: 0.22, from: r, to: 4.6 * r, colour: WHITE, endColour: SAND });
    vfx.ring(x, y, 12, 3.2 * r, 0.42, STONE, 0.85);
    vfx.ring(x, y, 7, 1.9 * r, 0.3, CREAM, 0.55);
    vfx.dust(x, y, vfx.count(9), 0, 0, 1.5 * r);
  }

  private surprise(cover: ArenaObstacle, big: boolean): void {
    const { vfx } = this;
    const { x, y } = cover;
    // Confetti picks a colour for each piece, so one burst mixes the whole palette. Drag and
    // tumbling let it flutter long after the sparks of the break, which live 0.54 s at most.
    for (let left = vfx.count(big ? 60 : 36); left > 0; left--)
      vfx
        .sprite('star_04', x, y, between(26, 56))
        .outward(between(90, big ? 390 : 300))
        .rise(between(240, 540), 380)
        .life(between(1.2, 2.1))
        .size(between(20, 34), 12)
        .tint(pickOne(random, CONFETTI))
        .solid()
        .drag(1.3)
        .tumble()
        .go();
    for (let left = vfx.count(big ? 12 : 7); left > 0; left--)
      vfx
        .sprite('spark_05', x, y, 20)
        .jitter(25)
        .rise(between(90, 210))
        .life(between(0.9, 1.5))
        .size(15, 3)
        .tint(CREAM, GOLD)
        .drag(2)
        .go();
    vfx.ring(x, y, 10, big ? 230 : 150, big ? 0.7 : 0.55, GOLD, 0.8);
    flare(vfx, cover, {
      height: 40,
      life: 0.3,
      from: 40,
      to: big ? 260 : 170,
      colour: WHITE,
      endColour: GOLD,
    });
    // The small surprise ends here; the pale blue ring and the gems belong to the big one.
    if (!big) return;
    vfx.ring(x, y, 8, 140, 0.5, 0x9fe8ff, 0.7);
    this.gems.burst(cover, surpriseGems(this.chance));
  }
}

function crateFragments(chance: Random, { sage, sageDark }: { sage: number; sageDark: number }): Fragment[] {
  const { length, width, height } = CRATE;
  // Colours alternate by index, which makes five sage and four mustard splinters. They lie on a
  // ring of radius 10 at half the crate's height.
  const splinters = Array.from({ length: 9 }, (_, index): Fragment => {
    const at = scattered(chance, 10, height / 2);
    const size = drawn(chance, 3, 6.5);
    return {
      at,
      size: [1.8 * size, size / 2, size],
      force: 1.6,
      colour: index % 2 ? PAINT.mustard : PAINT.sage,
      life: 1.1,
    };
  });
  // Each side contributes a long panel, an end panel, a steel band and a bit of rope, mirrored by
  // multiplying the offset with the side. Lid and floor get the weakest force, so the walls fly
  // apart around them.
  return [
    ...SIDES.flatMap((side): Fragment[] => [
      {
        at: [0, 0.5 * height, 0.9 * width * side],
        size: [1.7 * length, 0.55 * height, 3],
        force: 1,
        colour: sage,
        life: 1.7,
      },
      {
        at: [0.85 * length * side, 0.45 * height, 0],
        size: [3, 0.5 * height, 1.6 * width],
        force: 1.1,
        colour: sageDark,
        life: 1.7,
      },
      {
        at: [(length - 8) * side, 0.6 * height, 0],
        size: [5.5, 0.9 * height, 1.9 * width],
        force: 1.2,
        colour: PAINT.steel,
        life: 1.7,
      },
      {
        at: [(length + 1) * side, 0.55 * height, 0],
        size: [2.4, 9, 9],
        force: 1.5,
        colour: PAINT.rope,
        life: 1.5,
      },
    ]),
    { at: [0, height, 0], size: [1.7 * length, 5, 1.7 * width], force: 0.7, colour: sageDark, life: 1.8 },
    { at: [0, 4, 0], size: [1.6 * length, 4, 1.5 * width], force: 0.45, colour: sageDark, life: 1.6 },
    ...splinters,
  ];
}

function rockChips(chance: Random, radius: number): Fragment[] {
  // Bigger walls break into more chips, up to a limit: radius 40 gives 10 + 8 = 18, and from about
  // 78 on it stays at 26.
  return Array.from({ length: Math.min(26, 10 + Math.round(radius / 5)) }, () => {
    const size = radius * drawn(chance, 0.1, 0.3);
    return {
      at: scattered(chance, 0.55 * radius * chance(), radius * drawn(chance, 0.3, 0.9)),
      size: [size * drawn(chance, 0.8, 1.7), size * drawn(chance, 0.6, 1.3), size * drawn(chance, 0.8, 1.7)],
      force: 0.9 + radius / 120,
      colour: pickOne(chance, ROCK_CHIPS),
      life: 1.5,
    };
  });
}

function surpriseGems(chance: Random): Fragment[] {
  // Nine gems over five colours: the first four colours come twice, the last once.
  return Array.from({ length: 9 }, (_, index) => {
    const size = drawn(chance, 9, 13);
    // The factor lifts strong channels above 1, brighter than a plain hex colour can be. Each gem
    // gets its own Color, so the palette stays untouched.
    const colour = new Color(GEMS[index % GEMS.length]).multiplyScalar(1.25);
    return {
      at: scattered(chance, 14 * chance(), 18),
      size: [size, 1.35 * size, size],
      force: 1,
      colour,
      life: 2.3,
    };
  });
}

/**
 * Picks a random direction but keeps the distance exactly; callers that want the disc filled
 * multiply the distance by a random share first. The middle number of the result is the height.
 */
function scattered(chance: Random, distance: number, height: number): Fragment['at'] {
  const angle = TAU * chance();
  return [distance * Math.cos(angle), height, distance * Math.sin(angle)];
}
