// The shots that look like ice.
import { clamp, clamp01 } from '../../../../../game/core/numbers';
import { between, plusMinus } from '../../chance';
import { elementPalette, type Tone, WHITE } from '../../kits';
import { frostShatter } from '../../motifs';
import { crescentReach } from '../plain-bodies';
import type { DrawSet, ProjectileFx, Shot, ShotDraw } from '../shot';

const FROST = 0x7fc4ff;
const DEEP_ICE = 0x3d8fe8;
const LILAC = 0xb59cff;
const PALE_LILAC = 0xeae6ff;
const CYAN = 0x35e0ff;
const TEAL = 0x35e8d0;
const SPARK = 0xffe45a;
/** An orb flickers for so many seconds before it bursts. */
const WARNS_FOR = 0.4;
/**
 * An icebolt slower than this is drawn as a charging orb and not as a flying bolt.
 */
const RESTS_BELOW = 60;

export const ICE_DRAWS: DrawSet = {
  'frostbear:stomp': {
    replace: true,
    // The 2.2 seconds only count when the projectile carries no remaining life; otherwise its life
    // sets the timing.
    draw: (shot) => chargingIceOrb(shot, 1.05 * shot.r, 2.2),
    trail(shot) {
      if (shot.every(0.18)) frostGlint(shot, FROST, 1.6 * shot.r, 1.2);
    },
    die: (shot) => iceShatter(shot, FROST, 5, 1.2, true),
  },
  'frostbear:slash': {
    replace: true,
    draw(shot) {
      iceFan(shot, 6, 0.8, FROST);
      // The launch burst and its frost decal belong to the fresh shot alone, while the fan is
      // redrawn as long as the shot is drawn.
      if (shot.fresh) frostLaunch(shot);
    },
    trail: glinting(0.05, FROST, 40, 1.4),
    die: (shot) => iceShatter(shot, FROST, 5, 1.1, true),
  },
  'frostbear:pellet': {
    replace: true,
    draw(shot) {
      const { life, maxLife } = shot.p;
      // Full size lasts until three quarters of the life remain, then it shrinks to a floor of
      // 0.4, reached at 15 percent. Half the life gives 0.75. A maxLife of zero skips the division
      // and counts as full.
      const left = maxLife > 0 ? clamp(life / maxLife + 0.25, 0.4, 1) : 1;
      // Only the streak shrinks, to 34.5 long at 0.75, because iceOrbBody sizes its glow and star
      // from shot.r.
      iceOrbBody(shot, FROST, 46 * left, (4 + shot.r) * left);
    },
    trail: glinting(0.06, FROST, 8, 1.1),
  },
  'cryswolf:howl': {
    replace: true,
    draw(shot) {
      iceOrbBody(shot, LILAC, 34, 5 + shot.r);
      shot
        .sprite('slash_03', 2)
        .size(8 * shot.r)
        .tint(LILAC)
        .point(shot.a)
        .go();
      // Only shots whose id divides by three send out rings, so a volley does not cover the ground
      // in flashes. The id is tested first, so the others never ask for the interval.
      if (shot.id % 3 === 0 && shot.every(0.14)) shot.groundFlash(shot.r, 4 * shot.r, 0.35, PALE_LILAC, 0.5);
    },
    trail: glinting(0.06, PALE_LILAC, 10, 1.1),
    die: (shot) => iceShatter(shot, PALE_LILAC, 3, 0.8, false),
  },
  'glacieraptor:frostclaw': {
    replace: true,
    draw: (shot) => iceOrbBody(shot, CYAN, 70, 4 + shot.r),
    trail: dripping(CYAN),
    // The claw slash comes on top of the usual shatter, which is kept small and leaves no frost.
    die(shot) {
      shot
        .at('slash_02', 28)
        .life(0.18)
        .size(9 * shot.r, 3 * shot.r)
        .tint(CYAN, WHITE)
        .alpha(0.95)
        .point(shot.a)
        .go();
      iceShatter(shot, CYAN, 3, 0.7, false);
    },
  },
  'glacieraptor:swipe': clawFan(3),
  'glacieraptor:swipe3': clawFan(5),
  'shockglacer:icebolt': {
    replace: true,
    draw(shot) {
      // Used for both the resting orb and the flying bolt, so the ice does not jump in size when
      // the speed crosses the limit.
      const size = 1.05 * Math.max(8, shot.r);
      // Returning here keeps the streak and the lightning off an orb that lies still.
      if (shot.speed < RESTS_BELOW) return chargingIceOrb(shot, size, 3);
      shot.streak(90, 2.2 * size, DEEP_ICE);
      shot.glow(4.4 * size, DEEP_ICE, 0.5);
      shot
        .sprite('ice_burst')
        .size(4 * size)
        .turn(5 * shot.t + shot.id)
        .go();
      // The last argument swings with the wave, so the lightning weaves across the ice and does
      // not sit on its axis.
      shot.bolt(56, 3, 7, SPARK, 0.5 * shot.r * shot.wave(40));
    },
    trail: glinting(0.05, SPARK, 14, 0.9),
    die(shot) {
      iceShatter(shot, DEEP_ICE, 4, 0.9, false);
      shot
        .at('spark_01', 30)
        .life(0.12)
        .size(6 * shot.r, 4 * shot.r)
        .tint(SPARK)
        .alpha(0.95)
        .go();
    },
  },
  'shockglacer:chainbolt': {
    replace: true,
    // There is no solid body here: the lightning over a blue streak and glow is the whole shot.
    draw(shot) {
      shot.streak(60, 12 + 2 * shot.r, DEEP_ICE);
      shot.glow(7 * shot.r, DEEP_ICE, 0.5);
      shot.bolt(46, 4, 8, SPARK, 2 * shot.r * shot.wave(40));
    },
  },
};

/**
 * Spawns one glint without checking an interval; glinting adds that check. Glints start no smaller
 * than 18, so they stay visible on tiny shots, and then shrink to 1.
 */
function frostGlint(shot: Shot, color: Tone, spread: number, scale: number): void {
  shot
    .at('star_04', shot.h + between(0, 14))
    .jitter(spread / 2)
    .life(between(0.55, 0.85))
    .size(Math.max(18, shot.r * scale), 1)
    .tint(color, DEEP_ICE)
    .rise(between(8, 26))
    .drag(1.5)
    .tumble(2)
    .go();
}

function glinting(interval: number, color: Tone, spread: number, scale: number): ShotDraw {
  return (shot) => {
    if (shot.every(interval)) frostGlint(shot, color, spread, scale);
  };
}

/**
 * The interval is fixed, so callers choose only the colour. Drops fade to DEEP_ICE and shrink to
 * 0.5 whatever their starting size.
 */
function dripping(color: Tone): ShotDraw {
  return (shot) => {
    if (shot.every(0.03))
      shot
        .sprite('circle_05')
        .jitter(4)
        .life(0.35)
        .size(1.6 * shot.r, 0.5)
        .tint(color, DEEP_ICE)
        .drift(20)
        .rise(between(20, 40), 600)
        .go();
  };
}

/**
 * Length and width shape only the streak, whose width is 1.9 times the one passed in. The glow and
 * the star follow shot.r.
 */
function iceOrbBody(shot: Shot, color: Tone, length: number, width: number): void {
  shot.streak(length, 1.9 * width, color);
  shot.glow(6 * shot.r, color, 0.5);
  shot
    .sprite('star_06')
    .size(5.5 * shot.r)
    .tint(PALE_LILAC)
    .point(shot.a)
    .go();
}

/**
 * Lays count blades along an arc at the distance crescentReach gives. Each gets a soft blue disc
 * slightly nearer the shot and then a brighter star over it.
 */
function iceFan(shot: Shot, count: number, spread: number, color: Tone): void {
  const reach = crescentReach(shot);
  for (let index = 0; index < count; index++) {
    // Spaces the blades evenly from -spread to +spread. Three blades at 0.6 point to -0.6, 0 and
    // 0.6; six at 0.8 stand 0.32 apart. Count must be at least 2, since a single blade would
    // divide zero by zero.
    const heading = shot.a + ((2 * index) / (count - 1) - 1) * spread;
    shot
      .at('circle_05', shot.h - 6)
      .away(heading, 0.8 * reach)
      .size(5 * shot.r)
      .tint(DEEP_ICE)
      .alpha(0.5)
      .go();
    shot
      .at('star_06', shot.h - 4)
      .away(heading, 0.98 * reach)
      .size(5.2 * shot.r)
      .tint(color)
      .alpha(0.95)
      .point(heading)
      .go();
  }
}

/**
 * Count sets how dense the claw is, not how wide: 3 and 5 blades fill the same arc of 0.6 to
 * either side.
 */
function clawFan(count: number): ProjectileFx {
  return { draw: (shot) => iceFan(shot, count, 0.6, TEAL), trail: dripping(TEAL) };
}

function frostLaunch({ v, x, y, h, dx, dy, a, r }: Shot): void {
  // Both the distance and the size of the frost decal come from this reach. With r at 20 it is
  // 240, so the decal lies 132 ahead with a size of 60.
  const reach = 120 + 6 * r;
  frostShatter(v, x + 40 * dx, y + 40 * dy, h, a, 3.4 * r, elementPalette('ice'), 1.2);
  v.decal('frost', x + 0.55 * reach * dx, y + 0.55 * reach * dy, 0.25 * reach, 1.5);
}

/** Calm until just before it bursts; then it flickers, cracks the ground and sends up a beam. */
function chargingIceOrb(shot: Shot, size: number, chargeTime: number): void {
  const { v, x, y, h, p, age } = shot;
  // Remaining life is preferred; the charge time less the age stands in when life is not positive.
  const left = p.life > 0 ? p.life : chargeTime - age;
  // Stays at 0 until 0.4 seconds are left and then climbs to 1: with 0.1 seconds left it is 0.75.
  // The flicker, beam, crack and brighter mark all hang on it.
  const charge = clamp01(1 - left / WARNS_FOR);
  // The sine is moved into the range 0 to 1 and quickens as the charge rises. At zero charge it is
  // exactly 0, so the orb neither swells nor flashes while calm.
  const flicker = charge > 0 ? 0.5 + 0.5 * Math.sin(age * (20 + 60 * charge)) : 0;
  const swollen = size * (1 + 0.15 * charge * flicker);
  const bright = flicker > 0.5;
  shot.glow(4.4 * swollen, bright ? WHITE : DEEP_ICE, 0.5 + 0.4 * charge);
  shot
    .at('ice_burst', h + 6)
    .size(3.4 * swollen)
    .tint(bright ? WHITE : FROST)
    .turn(age * (1.2 + 6 * charge) + shot.id)
    .go();
  // The mark takes the plain size and not the swollen one, so its edge holds still while the orb
  // throbs.
  shot.mark(x, y, 1.6 * size, charge > 0 ? WHITE : shot.warning(DEEP_ICE), 0.5 + 0.4 * charge);
  if (charge > 0) {
    const beam = 30 + 50 * charge;
    shot
      .at('ice_crack', 2.8)
      .flat()
      .size(2 * size * (1 + charge))
      .alpha(0.9 * charge)
      .turn(1.3 * shot.id)
      .go();
    // Height goes second, between x and y. The beam is lifted by its own length above the orb,
    // which grows from 30 to 80 with the charge.
    shot.streaks.push(x, h + beam, y, 0, beam, 0, 4 + 6 * flicker, bright ? WHITE : FROST);
  }
  // Sparks come faster as the burst nears, the interval falling from 0.12 to 0.04 seconds. Each
  // runs from the centre to a random point within 0.8 sizes on both axes.
  if (shot.every(0.12 - 0.08 * charge))
    v.boltsAdd
      .span(x, y, h, x + plusMinus(0.8 * size), y + plusMinus(0.8 * size), h + 6)
      .bolt(2, 4, SPARK, 0.08);
}

function iceShatter(shot: Shot, color: Tone, count: number, scale: number, frost: boolean): void {
  const { v } = shot;
  // Flash, splinters and frost all scale from this: with shot.r at 10 and a scale of 1.2 it is 12,
  // so the frost decal measures 36.
  const size = shot.r * scale;
  shot
    .at('flare_01', 28)
    .life(0.16)
    .size(5 * size, 2 * size)
    .tint(WHITE, color)
    .alpha(0.9)
    .go();
  // Count is a request: the loop runs as often as v.fx.n returns, and the flash and frost do not
  // depend on it.
  for (let left = v.fx.n(count); left > 0; left--)
    shot
      .at('star_06', 24)
      .life(0.45)
      .size(2.4 * size, 0.8 * size)
      .tint(color, DEEP_ICE)
      .outward(200)
      .rise(70)
      .stretch(2.4)
      .drag(2.2)
      .go();
  if (frost) v.decal('frost', shot.x, shot.y, 3 * size, 1.6);
}
