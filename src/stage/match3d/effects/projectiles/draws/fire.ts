// The shots of the fire species: flame, molten rock, steam and ash.
import { between, plusMinus, random } from '../../chance';
import { type Tone, WHITE } from '../../kits';
import { crescentReach } from '../plain-bodies';
import { ACROSS, type DrawSet, FOE_RED, type ProjectileFx, type Shot, type ShotDraw, SIDES } from '../shot';

/**
 * Maps shot names to the functions that draw them in flight, leave a trail and finish them off.
 * Species with several similar shots use factories (flameCrescent, molten, steam, sparking) that
 * keep their settings in closures, while the others combine shared helpers such as flame, horns
 * and ashOrb. Draw functions rebuild the picture from the shot's current radius, angle and time,
 * and trails ask shot.every whether a new particle is due. Colours come from the shot's own K
 * tones, mixed with the fixed ones below.
 */
const MOLTEN = 0xff5a14;
const CINDER = 0x2a1410;
const ASH = 0x8c8884;
const DARK_ASH = 0x3a3634;
const STEAM = 0xf4f8fb;
const STEAM_SHADE = 0x9fb4c4;
const FOXFIRE = 0xcfe6ff;

export const FIRE_DRAWS: DrawSet = {
  'blazelion:swipe': flameCrescent(3, 0.55, 1),
  'blazelion:swipe3': flameCrescent(5, 0.9, 1.5),
  'blazelion:slash': flameCrescent(3, 0.5, 0.8),
  'blazelion:solarorbit': flameCrescent(4, 0.8, 1.2),
  'embergecko:puff': molten({
    least: 34,
    radii: 3.4,
    pulse: 0.14,
    drips: 0.05,
    // Grows with the shot but not below 30: a radius of 8 gives 30 and one of 12 gives 38.4.
    splash: ({ r }) => Math.max(30, 3.2 * r),
  }),
  'embergecko:super': molten({ least: 30, radii: 3.4, pulse: 0.18, drips: 0.06, splash: ({ r }) => 3 * r }),
  'lavabeast:pellet': molten({ least: 24, radii: 4, pulse: 0.1, drips: 0.05, splash: () => 22, crust: true }),
  'lavabeast:heavy': molten({
    least: 48,
    radii: 5.5,
    pulse: 0.12,
    drips: 0.04,
    // Ignores the shot's radius, so the splash has the same size however large the ball was drawn.
    splash: () => 44,
    crust: true,
  }),
  'lavabeast:burst': molten({
    least: 26,
    radii: 4.2,
    pulse: 0.1,
    drips: 0.05,
    splash: () => 24,
    crust: true,
  }),
  'magmabull:stomp': { replace: true, draw: lavaStomp },
  'magmabull:antler': {
    replace: true,
    // The horns stay at 60 up to a radius of 20 and grow by three times the radius beyond it. The
    // trail's cracks use the same formula.
    draw: (shot) => horns(shot, Math.max(60, 3 * shot.r), 110, 0.5),
    trail(shot) {
      // Guards the crack and the drip together, so each trail step leaves one of both.
      if (!shot.every(0.045)) return;
      shot
        .sprite('ear_crack', -18)
        .height(2)
        .flat()
        .solid()
        .life(0.6)
        .size(Math.max(60, 3 * shot.r))
        .alpha(0.9)
        .tumble()
        .go();
      moltenDrip(shot);
    },
    die(shot) {
      shot.groundFlash(10, 90, 0.3, shot.K.hot, 0.9);
      for (let left = shot.v.cnt(6); left > 0; left--)
        shot
          .at('ear_rocks', 10)
          .solid()
          .life(0.7)
          .size(40, 24)
          .outward(160)
          .rise(between(220, 340), 800)
          .tumble(10)
          .go();
    },
  },
  'magmabull:super': {
    replace: true,
    draw(shot) {
      horns(shot, 3.6 * shot.r, 130, 0.8);
      // Drips are spawned from draw here, at a shorter interval than the scorched patches that
      // trail lays down.
      if (shot.every(0.03)) moltenDrip(shot);
    },
    trail(shot) {
      if (shot.every(0.04))
        shot
          .at('circle_05', 3)
          .flat()
          .life(0.9)
          .size(2.4 * shot.r, 2 * shot.r)
          .tint(shot.K.mid, CINDER)
          .alpha(0.7)
          .go();
    },
  },
  'steamdrake:twin': {
    replace: true,
    draw(shot) {
      // The wide, darker streak comes first and the narrow bright one after it, which gives the
      // jet a pale core with a shaded edge.
      shot.streak(170, 15, STEAM_SHADE);
      shot.streak(110, 7, STEAM);
      shot.glow(36, shot.K.mid, 0.9);
      shot
        .sprite('flare_01')
        .size(30)
        .tint(STEAM)
        .turn(6 * shot.t)
        .go();
    },
    trail(shot) {
      if (shot.every(0.035))
        shot
          .sprite('smoke_05', -20)
          .solid()
          .life(0.5)
          .size(8, 22)
          .tint(STEAM, STEAM_SHADE)
          .alpha(0.8)
          .toward(shot.a, -30)
          .rise(between(30, 60))
          .tumble()
          .go();
    },
    // At this scale each puff swells from 9.8 to 32.2, and the flash on the ground reaches 21.
    die: (shot) => steamBurst(shot, 0.7),
  },
  'steamdrake:jet': steam((shot) => steamJet(shot, 0.8), 0.05, 0.8),
  'steamdrake:super': steam((shot) => steamJet(shot, 1.5), 0.05, 1.6),
  'steamdrake:tidewave': steam(steamSurge, 0.04, 2.3),
  'ashblaze:halo': {
    replace: true,
    draw(shot) {
      ashOrb(shot);
      shot
        .at('circle_01', shot.h - 4)
        .flat()
        .size(90)
        .tint(shot.K.acc)
        .alpha(0.8)
        .go();
    },
    trail: sparking(0.05, 6, 0.8),
    die: (shot) => shot.groundFlash(8, 50, 0.3, shot.K.hot, 0.9),
  },
  'ashblaze:chainbolt': {
    replace: true,
    draw: ashOrb,
    trail(shot) {
      if (shot.every(0.05))
        shot
          .at('smoke_a', shot.h + 8)
          .solid()
          .life(0.7)
          .size(3 * shot.r, 1.5 * shot.r)
          .tint(ASH, DARK_ASH)
          .alpha(0.85)
          .rise(10, 90)
          .go();
    },
    die: (shot) => shot.groundFlash(4, 40, 0.25, shot.K.acc, 0.7),
  },
  'ashblaze:blaze': {
    replace: true,
    draw: ashOrb,
    // Flakes are scattered by jitter and drift, unlike the chainbolt's smoke, which rises in a
    // straight line of puffs.
    trail(shot) {
      if (shot.every(0.05))
        shot
          .at('dirt_01', shot.h + 8)
          .solid()
          .jitter(7)
          .life(0.7)
          .size(2 * shot.r, 0.8 * shot.r)
          .tint(ASH, DARK_ASH)
          .alpha(0.85)
          .drift(12)
          .rise(10, 90)
          .go();
    },
    die(shot) {
      for (let left = shot.v.cnt(4); left > 0; left--)
        shot
          .at('dirt_01', 20)
          .solid()
          .life(0.6)
          .size(14, 6)
          .tint(ASH, DARK_ASH)
          .alpha(0.9)
          .drift(45)
          .rise(60, 200)
          .go();
      shot.groundFlash(4, 34, 0.25, shot.K.acc, 0.6);
    },
  },
  'scorchtalon:boomerang': {
    replace: true,
    draw(shot) {
      talonStreak(shot);
      // The extra flare tells the way back from the way out, since the streak itself looks the
      // same in both directions.
      if (shot.p.returning) shot.glow(60, shot.K.hot, 0.9, 'flare_01');
    },
    trail: sparking(0.06, 4, 0.7),
    die: (shot) => shot.groundFlash(6, 60, 0.25, shot.K.hot),
  },
  'scorchtalon:dive': {
    replace: true,
    draw: talonStreak,
    trail: sparking(0.07, 4, 0.7),
    die(shot) {
      // Two slashes open to either side of the flight angle, 0.7 radians each, and shrink to under
      // half their size as they fade.
      for (const side of SIDES)
        shot
          .at('slash_02', 28)
          .life(0.2)
          .size(7 * shot.r, 3 * shot.r)
          .tint(shot.K.hot, shot.K.mid)
          .alpha(0.95)
          .point(shot.a + 0.7 * side)
          .go();
    },
  },
  'cinderfox:boomerang': {
    replace: true,
    draw: flameWheel,
    trail(shot) {
      if (shot.every(0.03))
        shot
          .at('circle_05', 6)
          .flat()
          .life(0.5)
          .size(4 * shot.r, 1.2 * shot.r)
          .tint(FOXFIRE, shot.K.mid)
          .alpha(0.55)
          .drift(10)
          .go();
    },
    die: (shot) => shot.groundFlash(6, 70, 0.3, FOXFIRE),
  },
  'cinderfox:embers': {
    replace: true,
    draw(shot) {
      const { r, K } = shot;
      // Computed once and given to both sprites, so the glow and the spark swing sideways as one
      // ember.
      const weave = 1.2 * r * shot.wave(34);
      shot
        .sprite('circle_05', 0, weave)
        .size(3 * r)
        .tint(K.mid)
        .alpha(0.6)
        .go();
      shot
        .sprite('spark_05', 0, weave)
        .size(1.8 * r)
        .tint(K.hot)
        .turn(9 * shot.t)
        .go();
    },
    trail: sparking(0.04, 6, 0.6),
  },
  'pyroclast:magma': {
    // This entry does not set replace, unlike the others in the table. Its sprites sit 15 and 16
    // above the shot's height, and the trail's smoke starts at that level too.
    draw(shot) {
      const { r, h } = shot;
      shot
        .at('circle_05', h + 15)
        .size(5 * r)
        .tint(shot.K.mid)
        .alpha(0.7)
        .go();
      shot
        .at('fire_scorch', h + 16)
        .size(Math.max(40, 3.6 * r))
        .turn(4 * shot.t)
        .go();
    },
    trail(shot) {
      if (!shot.every(0.05)) return;
      shot
        .at('smoke_a', shot.h + 16)
        .solid()
        .life(0.5)
        .size(1.4 * shot.r, 3 * shot.r)
        .tint(ASH)
        .alpha(0.45)
        .rise(40)
        .tumble(0.5)
        .go();
      if (shot.rich) emberSpark(shot, 8, 0.8);
    },
    // A missing or zero meteR becomes 52, and a smaller one such as 30 is raised to 40.
    die: (shot) => magmaCrater(shot, Math.max(40, shot.meteR || 52)),
  },
};

/**
 * Half the spread goes to jitter, so a spread of 22 scatters by 11. The start size follows the
 * shot's radius but the end size is a fixed 1.5, so sparks from large and small shots dwindle to
 * the same point.
 */
function emberSpark(shot: Shot, spread: number, scale: number): void {
  shot
    .sprite('spark_05')
    .jitter(spread / 2)
    .life(between(0.55, 0.85))
    .size(1.2 * shot.r * scale, 1.5)
    .tint(shot.K.hot, shot.K.mid)
    .drift(15)
    .rise(between(50, 120))
    .drag(0.7)
    .tumble()
    .go();
}

/**
 * Returns a trail function with its own settings. The scale is doubled on the way through: 0.8
 * becomes 1.6, so a spark starts at 1.92 times the shot's radius.
 */
function sparking(interval: number, spread: number, scale: number): ShotDraw {
  return (shot) => {
    if (shot.every(interval)) emberSpark(shot, spread, 2 * scale);
  };
}

/**
 * Does no timing of its own, so a caller has to check an interval first or it would shed a drip on
 * every call.
 */
function moltenDrip(shot: Shot): void {
  const { r } = shot;
  shot
    .at('circle_05', shot.h - 4)
    .jitter(r / 2)
    .life(0.5)
    .size(2.4 * r, 0.8 * r)
    .tint(MOLTEN, shot.K.dark)
    .drift(15)
    .rise(between(10, 50), 900)
    .go();
}

/** A flame whose round end leads. */
function flame(
  shot: Shot,
  angle: number,
  distance: number,
  heading: number,
  size: number,
  color: Tone,
): void {
  // Position and direction are separate angles. The crescent passes the same one for both, so its
  // flames point outwards, while the horns sit beside the shot and point mostly forwards.
  shot
    .sprite('flame_05')
    .away(angle, distance)
    .size(size)
    .tint(color)
    .alpha(0.95)
    .toward(heading, 1)
    .stretch(1.9)
    .go();
}

function flameCrescent(count: number, spread: number, scale: number): ProjectileFx {
  return {
    replace: true,
    draw(shot) {
      const { a, r, K } = shot;
      // Scale is damped so that it changes the reach only a little: 1.5 gives a factor of 1.1, and
      // 0.8 gives 0.96.
      const reach = crescentReach(shot) * (0.8 + 0.2 * scale);
      // Shots that are not rich get at most three flames. The count must not drop below two,
      // because the fan below divides by flames - 1.
      const flames = shot.rich ? count : Math.min(count, 3);
      if (shot.rich) shot.shade(2.6 * reach, K.dark, 0.5);
      for (let index = 0; index < flames; index++) {
        // Maps the index to -1 through 1 and multiplies by the spread. Four flames at 0.8 land at
        // about -0.8, -0.27, 0.27 and 0.8 from the flight angle. Fewer flames keep the outer two
        // in place and widen the gaps.
        const heading = a + ((2 * index) / (flames - 1) - 1) * spread;
        flame(shot, heading, 0.6 * reach, heading, 2.8 * r, MOLTEN);
      }
      shot
        .sprite('slash_02', -0.1 * reach)
        .size(1.9 * reach)
        .tint(K.mid)
        .point(a)
        .go();
      shot
        .sprite('slash_02', -0.3 * reach)
        .size(1.4 * reach)
        .tint(K.acc)
        .alpha(0.9)
        .point(a)
        .go();
    },
    trail(shot) {
      if (!shot.every(0.045)) return;
      emberSpark(shot, 22, 1);
      if (shot.rich)
        shot
          .sprite('flame_05', -20)
          .jitter(12)
          .life(0.35)
          .size(2.4 * shot.r, 0.8 * shot.r)
          .tint(shot.K.mid, shot.K.dark)
          .alpha(0.8)
          .toward(shot.a, -40)
          .rise(60)
          .stretch(1.9)
          .go();
    },
  };
}

/**
 * Settings for a ball of molten matter, read by the closures that molten returns.
 */
interface Molten {
  /**
   * Smallest drawn size before pulsing, used while radii times the shot's radius is below it.
   */
  least: number;
  radii: number;
  /**
   * Share of the size that the wave adds or takes away.
   */
  pulse: number;
  /**
   * Interval between drips, handed to shot.every.
   */
  drips: number;
  /**
   * Size of the pool left at the end. It is called with the dying shot, so it may depend on the
   * radius or ignore it.
   */
  splash(shot: Shot): number;
  /** Black rock with glowing cracks, rather than a ball of flame. */
  crust?: boolean;
}

function molten({ least, radii, pulse, drips, splash, crust }: Molten): ProjectileFx {
  return {
    replace: true,
    draw(shot) {
      const { K, t } = shot;
      // With least 48 and radii 5.5, a radius of 8 gives 48 and one of 10 gives 55, before the
      // pulse.
      const size = Math.max(least, radii * shot.r) * (1 + pulse * shot.wave(24));
      shot.shade(3 * size, MOLTEN, 0.8);
      // Crusted balls spin at a quarter of the speed of flaming ones. The id shifts the starting
      // angle, so balls thrown together don't turn in step.
      shot
        .sprite(crust ? 'fire_scorch' : 'fire_burst')
        .solid()
        .size(2.2 * size)
        .turn(2.3 * shot.id - (crust ? 3 : 12) * t)
        .go();
      shot
        .sprite('flare_01')
        .size(0.9 * size)
        .tint(K.hot)
        .alpha(0.9)
        .turn(3 * t)
        .go();
    },
    trail(shot) {
      if (shot.every(drips)) moltenDrip(shot);
    },
    die(shot) {
      const { K } = shot;
      // The flash, scorch and droplets all scale from this one number. A splash of 44 leaves a
      // scorch growing from 114.4 to 123.2, with droplets shrinking from 26.4 to 8.8.
      const size = splash(shot);
      shot.groundFlash(0.3 * size, size, 0.28, K.mid);
      shot
        .at('fire_scorch', 2)
        .flat()
        .solid()
        .life(0.9)
        .size(2.6 * size, 2.8 * size)
        .alpha(0.95)
        .turn(shot.x)
        .go();
      for (let left = shot.v.cnt(6); left > 0; left--)
        shot
          .at('circle_05', 14)
          .life(0.5)
          .size(0.6 * size, 0.2 * size)
          .tint(K.hot, K.mid)
          .outward(between(90, 240))
          .rise(between(100, 240), 800)
          .go();
    },
  };
}

/**
 * Draws the cracked ground on each call, then adds a burst on the fresh one. Size grows quickly
 * and drives the ground sprites, while the plain radius sizes the warning mark and the burst, so
 * these have their full extent at once.
 */
function lavaStomp(shot: Shot): void {
  const { v, x, y, K, owner } = shot;
  const radius = Math.max(20, shot.p.r || 34);
  const size = radius * shot.grown(0.12);
  // A slower growth used as a cooling measure: the glow changes from hot to molten at the halfway
  // point, and its alpha falls from 0.95 towards 0.57.
  const cooled = shot.grown(0.5);
  shot
    .at('ear_crack', 2)
    .flat()
    .solid()
    .size(3 * size)
    .alpha(0.95)
    .turn(1.7 * shot.id)
    .go();
  shot
    .at('spark_01', 3)
    .flat()
    .size(2.1 * size)
    .tint(cooled < 0.5 ? K.hot : MOLTEN)
    .alpha(0.95 - 0.38 * cooled)
    .turn(1.7 * shot.id)
    .go();
  if (owner) {
    const heading = Math.atan2(y - owner.y, x - owner.x);
    // The trace ends at the stomp and runs back towards the owner, hence the negative offset. At a
    // distance of 200 it covers the last 105, and at 60 it reaches all the way.
    const length = Math.min(105, Math.hypot(x - owner.x, y - owner.y));
    shot
      .at('trace_04', 3)
      .flat()
      .away(heading, -length / 2)
      .size(30)
      .tint(MOLTEN)
      .alpha(0.9)
      .point(heading)
      .stretch(length / 30)
      .go();
  }
  // Marks the danger area for stomps that are not the player's own, using the final radius rather
  // than the growing one.
  if (!shot.own) shot.mark(x, y, radius, FOE_RED, 0.5);
  // What follows spawns particles with a life of their own, so it must run once. Without this
  // return each call would add another burst.
  if (!shot.fresh) return;
  shot.groundFlash(0.4 * radius, 1.5 * radius, 0.3, K.hot);
  for (let left = v.cnt(5); left > 0; left--)
    shot
      .at('dirt_01', 8)
      .solid()
      .life(0.6)
      .size(14, 8)
      .tint(CINDER, K.dark)
      .outward(110)
      .rise(between(220, 380), 800)
      .tumble(10)
      .go();
  shot
    .at('flame_05', 26)
    .life(0.25)
    .size(0.8 * radius, 2.2 * radius)
    .tint(K.hot, K.mid)
    .alpha(0.9)
    .go();
}

/** A bull's head of lava: a streak with two horns that splay by `splay`. */
function horns(shot: Shot, size: number, length: number, splay: number): void {
  const { a, r, K } = shot;
  shot.streak(length, 0.8 * size, K.mid);
  // Each horn is placed one radius out to the side, then turned from the flight angle by the splay
  // on that same side, so the pair opens forwards like a V.
  for (const side of SIDES) flame(shot, a + side * ACROSS, r, a + side * splay, size, K.mid);
  shot
    .sprite('fire_burst')
    .size(0.8 * size)
    .turn(-14 * shot.t)
    .go();
}

/**
 * Everything scales from the size given: at 52 the flash spreads from 26 to 52, and the scorch
 * from 98.8 to 104. The rocks are the exception, with fixed sizes and speeds.
 */
function magmaCrater(shot: Shot, size: number): void {
  const { K } = shot;
  shot.groundFlash(0.5 * size, size, 0.3, K.hot, 0.95);
  shot.ring(0.95 * size, size, 0.5, K.mid, 0.7);
  shot
    .at('fire_burst', 18)
    .life(0.25)
    .size(1.1 * size, 1.7 * size)
    .tint(WHITE, K.mid)
    .tumble()
    .go();
  shot
    .at('fire_scorch', 2)
    .flat()
    .solid()
    .life(0.7)
    .size(1.9 * size, 2 * size)
    .alpha(0.75)
    .turn(shot.x)
    .go();
  for (let left = shot.v.cnt(4); left > 0; left--)
    shot
      .at('dirt_01', 12)
      .solid()
      .life(0.5)
      .size(14, 8)
      .tint(CINDER, DARK_ASH)
      .outward(110)
      .rise(between(160, 260), 700)
      .tumble(8)
      .go();
}

/**
 * Wraps a draw function with a shared steam trail and ending. The scale applies to the trail puffs
 * and the final burst but not to draw, so callers set the size of the jet separately.
 */
function steam(draw: ShotDraw, interval: number, scale: number): ProjectileFx {
  return {
    replace: true,
    draw,
    trail(shot) {
      const { r } = shot;
      if (!shot.every(interval)) return;
      shot
        .sprite('smoke_05')
        .solid()
        .life(0.6)
        .size(2 * r * scale, 5 * r * scale)
        .tint(STEAM, STEAM_SHADE)
        .alpha(0.8)
        .toward(shot.a, -20)
        .drift(12)
        .rise(between(40, 80))
        .tumble(0.5)
        .go();
      // Drawn by lot after the interval check, so about half of the rich trail steps also throw a
      // falling droplet.
      if (shot.rich && random() < 0.5)
        shot
          .sprite('circle_05')
          .life(0.45)
          .size(0.7 * r, 0.3 * r)
          .tint(STEAM, STEAM_SHADE)
          .alpha(0.9)
          .drift(20)
          .rise(20, 800)
          .go();
    },
    die: (shot) => steamBurst(shot, scale),
  };
}

function steamJet(shot: Shot, scale: number): void {
  const { r } = shot;
  // Varies the jet's width and glow but leaves its length steady.
  const pulse = 0.8 + 0.2 * shot.wave(50);
  shot.streak(70 * scale, (10 + 1.4 * r) * pulse, STEAM);
  shot.shade(6 * r * scale, STEAM_SHADE, 0.45);
  shot.glow(4.2 * r * scale * pulse, shot.K.acc, 0.9);
}

function steamSurge(shot: Shot): void {
  // The floor of 60 holds up to a radius of about 13. At 20 the size is 90, which makes the cloud
  // 216 wide.
  const size = Math.max(60, 4.5 * shot.r);
  shot
    .sprite('smoke_a')
    .solid()
    .size(2.4 * size)
    .tint(STEAM)
    .alpha(0.7)
    .turn(0.4 * shot.t + shot.id)
    .go();
  shot.glow(1.5 * size * (0.85 + 0.15 * shot.wave(40)), STEAM, 0.55);
  shot
    .sprite('slash_03', 0.4 * size)
    .size(2.6 * size)
    .tint(STEAM)
    .alpha(0.8)
    .point(shot.a)
    .go();
}

function steamBurst(shot: Shot, scale: number): void {
  // The count is read once at the start, and the loop then runs down to zero, so a count of 0
  // leaves just the flash.
  for (let left = shot.v.cnt(2); left > 0; left--)
    shot
      .at('smoke_05', 20)
      .solid()
      .jitter(6)
      .life(0.7)
      .size(14 * scale, 46 * scale)
      .tint(STEAM, STEAM_SHADE)
      .alpha(0.55)
      .rise(50)
      .tumble()
      .go();
  shot.groundFlash(4, 30 * scale, 0.25, STEAM, 0.6);
}

function flameWheel(shot: Shot): void {
  const { r, K } = shot;
  const { returning } = shot.p;
  shot
    .sprite('fire_ring')
    .size(11 * r)
    .turn(-18 * shot.t)
    .go();
  for (let blade = 0; blade < 3; blade++) {
    // The step of 2.094 is a third of a full turn, which spaces the three blades evenly. Adding
    // the id keeps two wheels from showing the same pose.
    const angle = 18 * shot.t + shot.id + blade * 2.094;
    // Taking ACROSS from the blade's angle points each flame along the rim instead of outwards.
    // The flames lengthen on the way back, from 5.6 to 6.5 radii.
    flame(shot, angle, 2.6 * r, angle - ACROSS, (returning ? 6.5 : 5.6) * r, K.mid);
  }
  shot.glow(5 * r, returning ? K.hot : FOXFIRE);
}

function talonStreak(shot: Shot): void {
  const { r, K } = shot;
  shot.streak(190, 14 + 1.5 * r, K.mid);
  shot.streak(120, 6 + 0.7 * r, K.hot);
  shot
    .sprite('slash_02', -r)
    .size(6 * r)
    .tint(K.acc)
    .point(shot.a)
    .go();
  // The streaks and slash above are drawn on each call, while the smoke below is an extra for rich
  // shots and has to wait for its pulse.
  if (!shot.rich || !shot.pulse(0.03)) return;
  for (const side of SIDES)
    shot
      .sprite('smoke_05', -34, side * 2.2 * r + plusMinus(4))
      .solid()
      .life(0.2)
      .size(1.4 * r, 3.4 * r)
      .tint(DARK_ASH)
      .alpha(0.4)
      .tumble()
      .go();
}

function ashOrb(shot: Shot): void {
  const { K } = shot;
  // Small shots are drawn as if their radius were 12, which gives a smoke ball of 72 around a fire
  // core of 40.8.
  const size = Math.max(shot.r, 12);
  shot.shade(9 * size, K.mid, 0.7);
  shot
    .sprite('smoke_a')
    .solid()
    .size(6 * size)
    .tint(ASH)
    .turn(2 * shot.t + shot.id)
    .go();
  shot
    .sprite('fire_burst')
    .size(3.4 * size)
    .turn(-6 * shot.t)
    .go();
  // The ring on the ground is left once, when the shot is fresh, and lives on by itself for 0.45.
  if (shot.fresh) shot.at('spark_02', 2).flat().life(0.45).size(140).tint(K.acc).alpha(0.35).go();
}
