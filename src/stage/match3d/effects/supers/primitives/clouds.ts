// Primitives that fill an area: smoke, embers, whirls, spouts, and what falls from the sky.
import { lerp, TAU } from '../../../../../game/core/numbers';
import { anyAngle, between, plusMinus, withinDisc } from '../../chance';
import type { ColorRole } from '../../kit-tables';
import { kitSprites } from '../../kits';
import type { SpriteName } from '../../particles/sprites';
import { type CastContext, DARK, HOT, MID, SMOKE } from '../types';

/**
 * Everything one spout needs apart from its place. `geyser` fills it from its options and `erupt`
 * unpacks it, so a new setting has to pass through both.
 */
interface Spout {
  height: number;
  width: number;
  color: ColorRole;
  endColor: ColorRole;
  sprite: SpriteName;
  stretch: number;
  /** The opacity of the puff above it. */
  smoke: number;
}

/**
 * Seconds between two steps of a whirl, before `whirl` rounds them to a whole number of frames.
 */
const WHIRL_FRAME = 0.045;
/**
 * `speed` also sets how long a star falls, and `slant` is how far to the side it starts, so
 * `starfall` derives its timing from both.
 */
const STAR = { speed: 2200, slant: 90 } as const;
/**
 * These three belong together: 1500 × 0.34 = 510, so a drop has come down nearly all of its 520
 * when its life ends and the splash begins. Change one and the others must follow.
 */
const RAINDROP = { height: 520, speed: 1500, fallsFor: 0.34 } as const;

export function smoke(
  { vfx, x, y, reach, kit, at }: CastContext,
  { count = 8, color = SMOKE, ring = false, delay = 0, size = 80, alpha = 0.45, soft = false } = {},
): void {
  // Spacing uses the number really drawn, not the one asked for, so a reduced ring still closes.
  // With none drawn the loop is skipped and nothing is divided by zero.
  const drawn = vfx.count(count);
  for (let index = 0; index < drawn; index++) {
    // In a ring, 8 puffs stand 45 degrees apart at 0.35 of the reach and are pushed outward at
    // 250. Otherwise they lie anywhere within 0.7 of the reach and creep at 40.
    const angle = ring ? (index / drawn) * TAU : anyAngle();
    const distance = ring ? 0.35 * reach : withinDisc(0.7 * reach);
    at(delay + between(0, 0.15), () =>
      vfx
        .sprite(soft ? 'smoke_02' : 'smoke_05', x, y, 10)
        .solid()
        .away(angle, distance)
        .life(between(0.8, 1.3))
        .size(0.5 * size, 1.1 * size)
        .tint(kit[color])
        .alpha(alpha)
        .toward(angle, ring ? 250 : 40)
        .rise(between(20, 70))
        .drag(1.8)
        .tumble(1)
        .go(),
    );
  }
}

export function embers(
  { vfx, x, y, reach, kit, at }: CastContext,
  { count = 24, height = 120, color = HOT, endColor = MID, spread = 0.8, over = 0.5, life = 1 } = {},
): void {
  // Each ember picks its own moment within `over` seconds. Here `height` sets the speed of the
  // rise, not where an ember starts, and `life` multiplies a random span: 2 gives 1.4 to 2.8
  // seconds.
  for (let left = vfx.count(count); left > 0; left--)
    at(between(0, over), () =>
      vfx
        .sprite('spark_05', x, y, 10)
        .away(anyAngle(), withinDisc(spread * reach))
        .life(between(0.7, 1.4) * life)
        .size(between(12, 20), 2)
        .tint(kit[color], kit[endColor])
        .drift(20)
        .rise(between(0.4, 1.1) * height)
        .drag(0.4)
        .tumble()
        .go(),
    );
}

export function sparkles(
  { vfx, x, y, reach, kit, at }: CastContext,
  {
    count = 20,
    color = HOT,
    endColor = MID,
    spread = 0.9,
    over = 0.4,
    height = 90,
    sprite = 'star_04' as SpriteName,
  } = {},
): void {
  // Unlike in `embers`, `height` is the top of the range in which sparkles appear, from 8 upward.
  // Their rise does not depend on it.
  for (let left = vfx.count(count); left > 0; left--)
    at(between(0, over), () =>
      vfx
        .sprite(sprite, x, y, between(8, height))
        .away(anyAngle(), withinDisc(spread * reach))
        .life(between(0.6, 1.2))
        .size(between(18, 32), 3)
        .tint(kit[color], kit[endColor])
        .drift(15)
        .rise(between(20, 90))
        .tumble(3)
        .go(),
    );
}

export function ashfall({ vfx, x, y, reach, kit, at }: CastContext, { count = 20, area = 1 } = {}): void {
  // The negative rise makes the flakes sink. At 70 for 1.3 seconds that is 91 at most, less than
  // the 120 at which the lowest begin, so they go out in the air.
  for (let left = vfx.count(count); left > 0; left--)
    at(between(0, 0.8), () =>
      vfx
        .sprite('circle_05', x, y, between(120, 260))
        .solid()
        .away(anyAngle(), withinDisc(area * reach))
        .life(1.3)
        .size(between(8, 14), 5)
        .tint(kit.hot, kit.mid)
        .alpha(0.9)
        .drift(20)
        .rise(-between(30, 70))
        .drag(0.6)
        .go(),
    );
}

/** A spiral, drawn over `seconds` from `fromShare` to `toShare` of the reach. */
export function whirl(
  { vfx, x, y, reach, kit, at }: CastContext,
  {
    seconds = 0.8,
    arms = 3,
    color = MID,
    endColor = DARK,
    fromShare = 0.2,
    toShare = 0.95,
    turns = 2.2,
    inward = false,
    lift = 40,
    size = 34,
    alpha = 0.8,
    sprite = 'smoke_05' as SpriteName,
    shines = true,
  } = {},
): void {
  // 0.8 seconds give 0.8 / 0.045 = 17.8, so 18 frames. At least four keep a very short whirl from
  // falling apart into single puffs.
  const frames = Math.max(4, Math.round(seconds / WHIRL_FRAME));
  const drawnArms = vfx.count(arms);
  const drawArms = (share: number) => {
    // `inward` runs the same path backwards, from `toShare` to `fromShare`. The share stops one
    // frame short of 1: with 18 frames the last radius is about 0.91 of the reach, not 0.95.
    const radius = lerp(fromShare, toShare, inward ? 1 - share : share) * reach;
    for (let arm = 0; arm < drawnArms; arm++) {
      // Halfway through, 2.2 turns have carried every arm 1.1 turns round, and the second of three
      // arms is a further third ahead.
      const angle = (turns * share + arm / drawnArms) * TAU;
      // The push at a right angle grows with the radius, so inner and outer puffs circle at the
      // same rate. The smaller push along the radius then draws them in or lets them spread.
      vfx
        .sprite(sprite, x, y, 8 + between(0, lift))
        .solid(!shines)
        .away(angle, radius)
        .life(between(0.35, 0.6))
        .size(size, 1.6 * size)
        .tint(kit[color], kit[endColor])
        .alpha(alpha)
        .toward(angle + Math.PI / 2, 2.2 * radius)
        .toward(angle, inward ? -90 : 30)
        .rise(between(20, 90))
        .drag(1.4)
        .tumble(6)
        .go();
    }
  };
  // Each frame draws one puff per arm, so the sprites add up to frames × arms: 18 × 3 = 54 by
  // default, if all arms are drawn. Raise `seconds` or `arms` with that in mind.
  for (let frame = 0; frame < frames; frame++) at((frame / frames) * seconds, () => drawArms(frame / frames));
}

/** Spouts over the area, or along the aim within the half-angle `cone`. */
export function geyser(
  context: CastContext,
  {
    count = 6,
    color = MID,
    endColor = MID,
    spread = 0.8,
    height = 420,
    cone = 0,
    stagger = 0.05,
    width = 38,
    sprite = 'flame_05' as SpriteName,
    stretch = 2.4,
    smoke = 0.3,
  } = {},
): void {
  const { vfx, reach, at } = context;
  const drawn = vfx.count(count);
  for (let spout = 0; spout < drawn; spout++) {
    // A `cone` of 0 means no aim at all, not a narrow line: the spouts then scatter over the disc.
    const angle = cone ? context.aim + plusMinus(cone) : anyAngle();
    // Along the aim the spouts stand in the middle of equal slices, from near to far. With 6 of
    // them and a reach of 300 the first is at 80 and the last at 280, and the stagger makes them
    // march outward.
    const distance = cone ? lerp(60, reach, (spout + 0.5) / drawn) : withinDisc(spread * reach);
    const x = context.x + Math.cos(angle) * distance;
    const y = context.y + Math.sin(angle) * distance;
    // The foot was chosen before the delay, so `erupt` gets a copy of the context with only its
    // place changed. `smoke` is a number in here and hides the function of that name.
    at(stagger * spout, () =>
      erupt({ ...context, x, y }, { height, width, color, endColor, sprite, stretch, smoke }),
    );
  }
}

function erupt(
  { vfx, x, y, kit }: CastContext,
  { height, width, color, endColor, sprite, stretch, smoke }: Spout,
): void {
  vfx.sprite('circle_03', x, y, 2).flat().life(0.35).size(20, 70).tint(kit[endColor]).alpha(0.8).go();
  for (let left = vfx.count(3); left > 0; left--)
    vfx
      .sprite(sprite, x, y, 6)
      .solid()
      .jitter(12)
      .life(between(0.5, 0.8))
      .size(width, 0.5 * width)
      .tint(kit[color], kit[endColor])
      .alpha(0.95)
      .drift(35)
      .rise(between(0.55, 1) * height, 520)
      .stretch(stretch)
      .drag(0.5)
      .go();
  // Zero leaves out the puff altogether, so no invisible sprite is spent on it.
  if (smoke === 0) return;
  vfx
    .sprite('smoke_05', x, y, 0.25 * height)
    .solid()
    .life(0.7)
    .size(30, 66)
    .tint(kit.smoke)
    .alpha(smoke)
    .rise(60)
    .tumble()
    .go();
}

export function pool(context: CastContext, { reach = context.reach, life = 2.5, glow = 0.5 } = {}): void {
  const { vfx, x, y, kit } = context;
  // Sprite sizes are scaled by `sizeFactor`, so dividing by it first ties the pool to the reach
  // whatever the factor is.
  const size = reach / vfx.sizeFactor;
  // The three layers lie at 1, 1.3 and 1.6, so the dark stain stays under the glow and the mark on
  // top. All share one life and end together.
  vfx
    .sprite('scorch_03', x, y, 1)
    .flat()
    .solid()
    .life(life)
    .size(2 * size, 2.4 * size)
    .tint(kit.dark)
    .alpha(0.75)
    .tumble()
    .go();
  vfx
    .sprite('circle_05', x, y, 1.3)
    .flat()
    .life(life)
    .size(1.5 * size, 1.9 * size)
    .tint(kit.mid, kit.dark)
    .alpha(glow)
    .go();
  vfx
    .sprite(kitSprites(kit.id).mark, x, y, 1.6)
    .flat()
    .solid()
    .life(life)
    .size(1.7 * size, 1.75 * size)
    .alpha(0.85)
    .tumble()
    .go();
}

export function starfall(
  context: CastContext,
  { count = 8, area = 1, height = 900, seconds = 0.8, width = 26, color = HOT } = {},
): void {
  const { vfx, reach, kit, at } = context;
  const drawn = vfx.count(count);
  // 900 / 2200 is about 0.41 seconds. It is a divisor below, so `height` must be above zero.
  const fallsFor = height / STAR.speed;
  for (let star = 0; star < drawn; star++) {
    const angle = anyAngle();
    const distance = withinDisc(area * reach);
    const x = context.x + Math.cos(angle) * distance;
    const y = context.y + Math.sin(angle) * distance;
    // Eight stars over 0.8 seconds leave 0.1 apart, the last at 0.7. Its impact comes after
    // `seconds` has run out, by the time of the fall less that gap.
    const leaves = (star / drawn) * seconds;
    // The star starts 90 to the side and moves back 90 during its fall, so it comes down exactly
    // on `x`, where the impact is drawn.
    at(leaves, () =>
      vfx
        .sprite('trace_04', x + STAR.slant, y, height)
        .life(fallsFor)
        .size(width)
        .tint(kit[color], kit.mid)
        .alpha(1, 1)
        .move(-STAR.slant / fallsFor, 0)
        .rise(-STAR.speed)
        .stretch(5)
        .go(),
    );
    // The same `fallsFor` is the star's life, so the flash takes over in the moment the star ends.
    at(leaves + fallsFor, () => {
      vfx.sprite('flare_01', x, y, 12).life(0.3).size(90, 34).tint(kit.hot, kit.mid).go();
      vfx.sprite('circle_03', x, y, 1.5).flat().life(0.35).size(10, 80).tint(kit.mid).alpha(0.9).go();
      for (let left = vfx.count(4); left > 0; left--)
        vfx
          .sprite('star_04', x, y, 8)
          .life(0.4)
          .size(12, 3)
          .tint(kit.hot, kit.mid)
          .outward(200)
          .rise(between(80, 200), 500)
          .drag(2)
          .go();
    });
  }
}

export function rain(
  { vfx, x, y, aim, reach, kit, at }: CastContext,
  {
    seconds = 1,
    count = 40,
    area = 1,
    ahead = 0,
    sprite = 'trace_04' as SpriteName,
    width = 12,
    stretch = 5,
  } = {},
): void {
  // Angle, distance and start are drawn once per drop and shared by both callbacks. Drawn inside
  // them, the splash would appear away from its drop.
  for (let left = vfx.count(count); left > 0; left--) {
    const angle = anyAngle();
    const distance = withinDisc(area * reach);
    const leaves = between(0, seconds);
    // Two steps place the drop: `ahead` along the aim moves the middle of the shower, then the
    // random one scatters round it. The splash repeats both.
    at(leaves, () =>
      vfx
        .sprite(sprite, x, y, RAINDROP.height)
        .away(aim, ahead)
        .away(angle, distance)
        .life(RAINDROP.fallsFor)
        .size(width)
        .tint(kit.hot, kit.mid)
        .alpha(0.9, 0.9)
        .rise(-RAINDROP.speed)
        .stretch(stretch)
        .go(),
    );
    at(leaves + RAINDROP.fallsFor, () =>
      vfx
        .sprite('circle_01', x, y, 1.5)
        .flat()
        .away(aim, ahead)
        .away(angle, distance)
        .life(0.3)
        .size(6, 36)
        .tint(kit.hot)
        .alpha(0.8)
        .go(),
    );
  }
}
