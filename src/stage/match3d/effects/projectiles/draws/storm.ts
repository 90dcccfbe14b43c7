// The shots that look like lightning, wind and falling stars.
import { TAU } from '../../../../../game/core/numbers';
import { between, plusMinus, random } from '../../chance';
import { fitSize } from '../../fit/hit-fit';
import { type Tone, WHITE } from '../../kits';
import type { SpriteName } from '../../particles/sprites';
import { BACKING, type DrawSet, type Shot, type ShotDraw, SIDES } from '../shot';

const ORANGE = 0xffa31a;
const PALE_YELLOW = 0xfff0a0;
const GOLD = 0xffc93a;
const SPARK = 0xffe45a;
const BLUE = 0x4aa8ff;
const LILAC = 0xc4a0ff;
const PINK = 0xff4fd0;
const WIND = 0xb8ffe6;
const VIOLET = 0x9a6bff;
/**
 * The ball swells while its splitT is above zero and below this.
 */
const SWELLS_FOR = 0.25;

/**
 * Built once at load, so BLUE has to be declared above it. The voltstag bolt calls it from its own
 * die, after leaving a lingering bolt behind.
 */
const BLUE_BURST = stormDie(BLUE);

/**
 * The two celestdragon entries are the only ones here that leave out replace.
 */
export const STORM_DRAWS: DrawSet = {
  'voltfox:bounce': {
    replace: true,
    draw(shot) {
      shot.shade(56, BACKING, 0.5);
      shot.streak(70, 12, ORANGE);
      shot.bolt(110, 4, 8, ORANGE);
      shot.sprite('storm_orb').size(50).tumble().go();
    },
    trail(shot) {
      // The negative speed throws the sparks back along the path, and the range from -15 to 35
      // lets some sink while more of them climb.
      if (shot.every(0.03))
        shot
          .sprite('trace_04')
          .life(0.22)
          .size(10, 3)
          .tint(SPARK, ORANGE)
          .toward(shot.a, -160)
          .drift(25)
          .rise(between(-15, 35))
          .stretch(4)
          .drag(2)
          .go();
    },
    die(shot) {
      shot.at('spark_01', 30).life(0.12).size(40, 26).tint(WHITE, ORANGE).alpha(0.95).go();
      shot.ring(shot.r, 3 * shot.r, 0.25, ORANGE);
    },
  },
  'voltfox:chainbolt': {
    replace: true,
    draw(shot) {
      boltTrail(shot, PALE_YELLOW, 60, 3, 12, true);
      stormGlow(shot, PALE_YELLOW, 3.4);
    },
    die: stormDie(ORANGE, 1, 0.9),
  },
  'voltfox:super': {
    replace: true,
    draw(shot) {
      // Only the wide orange bolt forks; the thin pale one inside it stays a single line.
      boltTrail(shot, ORANGE, 90, 5, 14, true);
      boltTrail(shot, PALE_YELLOW, 50, 2.5, 10);
      stormGlow(shot, GOLD, 5);
    },
    die: stormDie(ORANGE, 2),
  },
  'boltpyrax:pierce': {
    replace: true,
    draw(shot) {
      // Grows with the distance flown until the cap. At speed 400 and age 0.1 the gold streak is
      // 70 long and the white core 60; they stop growing after 230 and 130 units of flight.
      shot.streak(Math.min(260, 30 + shot.age * shot.speed), 4 + 0.6 * shot.r, GOLD);
      shot.streak(Math.min(150, 20 + shot.age * shot.speed), 2, WHITE);
      if (shot.fresh) shot.ring(3, 22, 0.22, PALE_YELLOW, 0.85);
    },
    trail(shot) {
      if (shot.every(0.05))
        shot
          .sprite('spark_05')
          .life(0.25)
          .size(1.2 * shot.r, 1)
          .tint(PALE_YELLOW, GOLD)
          .alpha(0.9)
          .tumble()
          .go();
    },
    die: stormDie(PALE_YELLOW),
  },
  'boltpyrax:boomerang': {
    replace: true,
    draw(shot) {
      const { returning } = shot.p;
      // Only the lengths change sign on the way back. The widths stay positive, and the outer
      // streak turns white to mark the return.
      const way = returning ? -1 : 1;
      shot.streak(240 * way, 5 + shot.r, returning ? WHITE : PALE_YELLOW);
      shot.streak(140 * way, 2, WHITE);
      shot.glow(7 * shot.r, GOLD, 0.45);
      if (shot.every(0.2)) shot.ring(4, 36, 0.2, PALE_YELLOW, 0.7);
    },
  },
  'voltstag:bolt': {
    replace: true,
    draw(shot) {
      boltTrail(shot, BLUE, 320, 8 + 0.6 * shot.r, 20, true);
      boltTrail(shot, WHITE, 320, 3, 24);
      stormGlow(shot, BLUE, 5);
      if (shot.fresh)
        shot
          .sprite('flare_01')
          .life(0.12)
          .size(6 * shot.r, 3 * shot.r)
          .tint(BLUE)
          .alpha(0.9)
          .go();
    },
    die(shot) {
      // The lingering bolt covers the whole flight, because a shot this quick may be gone before
      // its own trail has been seen.
      afterBolt(shot, BLUE);
      BLUE_BURST(shot);
    },
  },
  'voltstag:super': {
    replace: true,
    draw(shot) {
      boltTrail(shot, BLUE, 100, 5, 13, true);
      stormGlow(shot, BLUE, 4.4);
    },
    die: stormDie(BLUE, 2),
  },
  'thundermane:thunder': {
    replace: true,
    draw(shot) {
      boltTrail(shot, LILAC, 100, 10 + 0.5 * shot.r, 22);
      boltTrail(shot, WHITE, 100, 3, 14);
      stormGlow(shot, WHITE, 3.4, 'flare_01');
      // Strokes needed on every call belong above this return; the two rings below are for a fresh
      // shot only.
      if (!shot.fresh) return;
      shot.ring(6, 60, 0.25, LILAC);
      shot.ring(6, 95, 0.35, WHITE, 0.6);
    },
    die: stormDie(LILAC, 2, 1.2),
  },
  'thundermane:ball': {
    replace: true,
    draw(shot) {
      // Both bounds matter: a splitT of zero is also below the limit but must not count as
      // splitting. At 0.1 the glow is white and 6 radii wide; at 0 or 0.4 it is lilac and 4.
      const splitting = shot.p.splitT > 0 && shot.p.splitT < SWELLS_FOR;
      shot.shade(6 * shot.r, VIOLET, 0.8);
      stormGlow(shot, splitting ? WHITE : LILAC, splitting ? 6 : 4);
      boltTrail(shot, VIOLET, 30, 2, 8);
    },
    die: stormDie(LILAC, 1, 0.8),
  },
  'sparkhorn:surge': {
    replace: true,
    draw(shot) {
      // Shifts the sine into 0 to 1, about six beats a second, with the id keeping shots out of
      // step. Bolt width then runs from 4 to 8 and the glow from 3.4 to 5.4 radii.
      const surge = 0.5 + 0.5 * Math.sin(38 * shot.age + shot.id);
      // Yellow in the upper half of the beat, pink in the lower, with forks only near the peak, so
      // a forked bolt is always yellow.
      boltTrail(shot, surge > 0.5 ? SPARK : PINK, 170, 4 + 4 * surge, 14, surge > 0.8);
      stormGlow(shot, PINK, 3.4 + 2 * surge);
      if (shot.fresh) shot.ring(6, 40, 0.2, PINK);
    },
    die: stormDie(PINK),
  },
  'galestrike:windblade': {
    replace: true,
    draw(shot) {
      // A radius below 8 counts as 8, so the blade is never sized from less than 8.4. The trail
      // and the closing ring use the raw radius.
      const size = 1.05 * Math.max(8, shot.r);
      shot.streak(150, 9, WIND);
      for (const side of SIDES) shot.sideStreak(-8, 1.2 * size * side, 100, 4, WHITE);
      shot.shade(5 * size, BACKING, 0.4);
      shot
        .sprite('slash_02', -0.5 * size)
        .size(4 * size)
        .tint(WIND)
        .point(shot.a)
        .go();
    },
    trail(shot) {
      if (shot.every(0.04))
        shot
          .sprite('trace_01', 0, plusMinus(shot.r))
          .life(0.3)
          .size(18, 3)
          .tint(WHITE, WIND)
          .alpha(0.9)
          .toward(shot.a, -90)
          .stretch(4)
          .drag(2)
          .go();
    },
    die: (shot) => shot.ring(shot.r, 2.6 * shot.r, 0.25, WIND),
  },
  'celestdragon:meteor': {
    draw(shot) {
      const { r, h } = shot;
      // The tail begins 16 above the shot's height, the same lift that the orb, the star and the
      // trail use. Change one and the others must follow, or the tail comes away from the star.
      starTail(shot, 80);
      shot
        .at('circle_05', h + 16)
        .size(6 * r)
        .tint(VIOLET)
        .go();
      shot
        .at('star_01', h + 16)
        .size(4 * r)
        .tint(GOLD)
        .turn(4 * shot.t)
        .go();
    },
    trail(shot) {
      if (shot.every(0.035))
        shot
          .at('star_04', shot.h + 16)
          .jitter(5)
          .life(0.5)
          .size(2.2 * shot.r, 1)
          .tint(random() < 0.5 ? GOLD : VIOLET, VIOLET)
          .toward(shot.a, -30)
          .rise(-10)
          .drag(1)
          .tumble()
          .spin(5)
          .go();
    },
    die(shot) {
      // A landing radius of zero also falls back to 54, which gives a ring from 27 to 54 and a
      // flash from 75.6 to 108.
      const radius = shot.meteR || 54;
      // The spacing below divides by the granted number, not by six, so a smaller grant still
      // makes an even circle: three stars leave 120 degrees apart. With none granted the loop
      // never divides.
      const stars = shot.v.fx.n(6);
      shot.ring(0.5 * radius, radius, 0.3, GOLD, 0.9);
      shot
        .at('star_08', 24)
        .life(0.2)
        .size(1.4 * radius, 2 * radius)
        .tint(WHITE, LILAC)
        .alpha(0.85)
        .go();
      for (let star = 0; star < stars; star++)
        shot
          .at('star_01', 20)
          .life(0.45)
          .size(18, 4)
          .tint(GOLD, VIOLET)
          .toward((TAU * star) / stars, 140)
          .rise(50)
          .drag(2)
          .tumble()
          .go();
    },
  },
  'celestdragon:super': {
    draw(shot) {
      starTail(shot, 240);
      shot
        .at('star_01', shot.h + 10)
        .size(2.8 * shot.r)
        .tint(GOLD)
        .turn(3 * shot.t)
        .go();
    },
    trail(shot) {
      if (shot.every(0.02))
        shot
          .at('star_04', shot.h + 10)
          .jitter(24)
          .life(0.7)
          .size(0.9 * shot.r, 1)
          .tint(GOLD, VIOLET)
          .rise(-20)
          .tumble()
          .go();
    },
    // Fixed sizes: neither the radius nor meteR changes this ring.
    die: (shot) => shot.ring(10, 180, 0.5, GOLD, 0.9),
    plainImpact: true,
  },
};

/** It never reaches back past where the shot was fired. */
function boltTrail(
  shot: Shot,
  color: Tone,
  fullLength: number,
  width: number,
  jitter: number,
  fork = false,
): void {
  const { v, x, y, h, dx, dy } = shot;
  // Starts at 30 and grows with the distance flown: at speed 600 and age 0.1 it is 90, unless
  // fullLength is less.
  const length = Math.min(fullLength, 30 + shot.age * shot.speed);
  shot.bolt(length, 1.8 * width, jitter, color);
  if (!fork) return;
  // The fork leaves the bolt 35 to 65 percent of the way back, and its tip lies a further 10
  // percent back, so it leans away from the flight.
  const joint = length * between(0.35, 0.65);
  const back = joint + 0.1 * length;
  // Picks a side at random. For length 100 and r 10, aside is 40, the smaller of 40 and 54. Flying
  // along x with the joint at 50, the fork runs from 50 behind to 60 behind and 40 to the side.
  const aside = Math.min(0.4 * length, 24 + 3 * shot.r) * (random() < 0.5 ? -1 : 1);
  v.boltsAdd
    .span(x - dx * joint, y - dy * joint, h, x - dx * back - dy * aside, y - dy * back + dx * aside, h - 4)
    .bolt(0.6 * width, 0.8 * jitter, color);
}

/** A shot that is over in three frames stays in the air a moment longer, all the way back to where it began. */
function afterBolt({ v, x, y, h, dx, dy, age, speed }: Shot, color: Tone): void {
  // Unlike boltTrail there is no starting 30 and no cap, since the bolt has to span the entire
  // flight.
  const length = (age * speed) / fitSize(1);
  v.boltsAdd.span(x - dx * length, y - dy * length, h, x, y, h).bolt(12, 24, color, 0.2);
}

function stormGlow(shot: Shot, color: Tone, radii: number, sprite: SpriteName = 'spark_01'): void {
  // Three layers share one measure: with radii 5 and r 10 the soft glow is 75, the sprite 50 and
  // the white core 30.
  shot.glow(1.5 * radii * shot.r, color, 0.5);
  shot
    .sprite(sprite)
    .size(radii * shot.r)
    .tint(color)
    .tumble()
    .go();
  shot.glow(0.6 * radii * shot.r, WHITE);
}

/**
 * Returns a stroke with its colour, ring count and scale already fixed; the shot's radius is read
 * only when that stroke runs.
 */
function stormDie(color: Tone, rings = 1, scale = 1): ShotDraw {
  return (shot) => {
    const { r } = shot;
    shot
      .at('spark_01', 30)
      .life(0.14)
      .size(7 * r * scale, 4 * r * scale)
      .tint(WHITE, color)
      .alpha(0.95)
      .go();
    // Each further ring starts wider, ends wider and lasts longer. With two rings at scale 1 they
    // run from 2r to 8r in 0.3 and from 4r to 12r in 0.4. Scale changes the end but not the start,
    // so at 0.25 the first ring would not grow at all.
    for (let ring = 0; ring < rings; ring++)
      shot.ring(r * (2 + 2 * ring), r * (8 + 4 * ring) * scale, 0.3 + 0.1 * ring, color, 0.6);
  };
}

function starTail({ streaks, x, y, h, dx, dy, r }: Shot, length: number): void {
  // The position goes in as x, height, y, with height in the middle, and the three values after it
  // follow the same order. They are an extent scaled by length, not an end point.
  streaks.push(x, h + 16, y, dx * length, -length / 8, dy * length, 1.3 * r, VIOLET, false);
}
