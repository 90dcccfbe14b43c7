// The shots of the earth species: stone, mud, iron, roots and spores.
import { clamp, clamp01 } from '../../../../../game/core/numbers';
import { between, random } from '../../chance';
import { endFit } from '../../fit/hit-fit';
import { elementKit } from '../../kits';
import type { Brush } from '../../particles/brush';
import { crescentReach, markLanding } from '../plain-bodies';
import { ACROSS, type DrawSet, type ProjectileFx, type Shot, type ShotDraw, SIDES } from '../shot';

const STONE_SMOKE = 0x3c352e;
const MUD = 0x6a4a28;
const LIGHT_MUD = 0xa07c48;
const DARK_MUD = 0x2a1a0c;
const IRON = 0x8a9aa0;
const DARK_IRON = 0x2e3a38;
const SHADOW = 0x120a06;
const SEED = 0xc8e86a;
const DARK_GREEN = 0x3a5a22;
const SPORE = 0x7fbe3c;
const VENOM = elementKit('venom');

/**
 * Keys join the species and its shot. The calls to rockTrail and ironFan run while this table is
 * being built, which works although they stand further down because function declarations are
 * hoisted; turned into const arrows they would fail on load. Shared helpers such as rockChunk
 * leave the brush chain open, and the caller adds the motion and ends it with go().
 */
export const EARTH_DRAWS: DrawSet = {
  'stonegolem:pellet': {
    replace: true,
    draw(shot) {
      const { life, maxLife } = shot.p;
      // Full size holds until a quarter of the life is gone, then the rock shrinks to 0.35 of it
      // at the last tenth. With r = 10 and half the life left it is 90 * 0.75 = 67.5. A maxLife of
      // 0 skips the division and keeps full size.
      const size = Math.max(64, 9 * shot.r) * (maxLife > 0 ? clamp(life / maxLife + 0.25, 0.35, 1) : 1);
      shot.shade(1.9 * size, STONE_SMOKE, 0.8);
      // Adding the id sets shots that fly together at different angles, so they do not tumble in
      // step.
      shot
        .sprite('ear_rocks')
        .solid()
        .size(1.3 * size)
        .turn(9 * shot.t + shot.id)
        .go();
      shot.glow(3.6 * shot.r, shot.K.mid, 0.22);
    },
    trail: rockTrail(0.05),
    die: (shot) => rockImpact(shot, 2, 7),
  },
  'stonegolem:heavy': {
    replace: true,
    draw(shot) {
      // The floors of 170 and 130 keep a small shot looking heavy; r takes over only from about 13
      // for the shade and 14.4 for the rock.
      shot.shade(Math.max(170, 13 * shot.r), STONE_SMOKE, 0.7);
      shot
        .sprite('ear_rocks')
        .solid()
        .size(Math.max(130, 9 * shot.r))
        .turn(4 * shot.t)
        .go();
      groundShadow(shot, 3.2 * shot.r, 0.35);
    },
    trail: rockTrail(0.035),
    die: (shot) => rockImpact(shot, 6, 16),
  },
  'mudgolem:lob': {
    replace: true,
    draw(shot) {
      const size = 1.05 * Math.max(8, shot.r);
      // A shot without an arc has no height to follow and stays at 16. The landing mark below is
      // tied to the same flag.
      const z = shot.p.useHeightArc ? shot.h : 16;
      groundShadow(shot, 4 * size, 0.6);
      shot
        .at('smoke_a', z)
        .solid()
        .size(3.3 * size * (1 + 0.08 * shot.wave(18)))
        .tint(DARK_MUD)
        .turn(3 * shot.t + shot.id)
        .go();
      // The light lump lies just above the dark one and is smaller, 2.5 against 3.3 sizes, so the
      // dark mud stays visible as a border. They turn opposite ways, which makes the ball seem to
      // churn.
      shot
        .at('smoke_a', z + 1)
        .solid()
        .size(2.5 * size)
        .tint(LIGHT_MUD)
        .turn(-2 * shot.t)
        .go();
      // The angle is a constant, about three quarters of a half turn, so the highlight stays on
      // one side while the lumps turn beneath it.
      shot
        .at('flare_01', z + 3)
        .away(-2.36, 0.42 * size)
        .size(1.4 * size)
        .tint(shot.K.acc)
        .go();
      if (shot.p.useHeightArc) markLanding(shot, shot.p.meterR || 46);
    },
    trail(shot) {
      const { r } = shot;
      // This one timer paces both the stain and the drops; calling it a second time for the drops
      // could upset the rhythm.
      if (!shot.every(0.04)) return;
      shot
        .at('scorch_03', 1.5)
        .flat()
        .solid()
        .life(0.6)
        .size(2.2 * r, 2.4 * r)
        .tint(MUD)
        .alpha(0.6)
        .tumble()
        .go();
      // The stain is part of the plain look too; only the flying drops are kept for rich effects.
      if (shot.rich)
        shot
          .at('circle_05', 12)
          .solid()
          .life(0.4)
          .size(r, 0.5 * r)
          .tint(MUD, LIGHT_MUD)
          .alpha(0.9)
          .drift(20)
          .rise(60, 700)
          .go();
    },
    die(shot) {
      const size = 2.6 * Math.max(8, shot.r);
      shot.groundFlash(4, size, 0.35, LIGHT_MUD, 0.7);
      // Taking the turn from shot.x gives stains at different places different angles without a
      // random number.
      shot
        .at('scorch_01', 1.5)
        .flat()
        .solid()
        .life(0.7)
        .size(1.6 * size, 1.8 * size)
        .tint(MUD)
        .alpha(0.8)
        .turn(shot.x)
        .go();
      for (let left = shot.v.cnt(5); left > 0; left--)
        shot
          .at('smoke_08', 14)
          .solid()
          .life(0.4)
          .size(12, 5)
          .tint(MUD, LIGHT_MUD)
          .outward(between(60, 90))
          .rise(between(110, 190), 800)
          .go();
    },
  },
  'boulderawk:drop': {
    replace: true,
    draw: fallingRock,
    trail(shot) {
      if (shot.every(0.03))
        rockChunk(atRock(shot).jitter(shot.r / 2), 0.5 * shot.r)
          .drift(30)
          .rise(between(30, 80), 750)
          .go();
    },
    // The shot is moved to its landing place first, because what follows is drawn from the shot's
    // position. The landing functions add the rest of the fall to x and y, so calling them again
    // after the move would count that rest twice while life remains. The radius is passed on as
    // the ring, in place of the 3.4 * 11 = 37.4 that rockImpact would choose.
    die(shot) {
      const radius = shot.meteR || 48;
      shot.x = landingX(shot);
      shot.y = landingY(shot);
      endFit();
      shot.groundFlash(8, radius, 0.35, shot.K.hot, 0.9);
      rockImpact(shot, 8, 11, radius);
    },
  },
  'irongrove:vine': { replace: true, draw: ironVine },
  'irongrove:swipe': ironFan(3, 0.55, 0.05, 8),
  'irongrove:swipe3': ironFan(5, 0.9, 0.04, 10),
  'rootkin:thornline1': { replace: true, draw: (shot) => thornLine(shot, 1) },
  'rootkin:thornline2': { replace: true, draw: (shot) => thornLine(shot, 1.4) },
  'rootkin:seedmarker': {
    replace: true,
    draw(shot) {
      const size = Math.max(14, shot.p.r || 16);
      shot
        .at('nat_moss', 2)
        .flat()
        .solid()
        .size(2.4 * size)
        .go();
      shot
        .at('circle_05', 10)
        .size(3 * size)
        .tint(SEED)
        .alpha(0.5)
        .go();
      // The star climbs from height 12 by 40 for each unit of age and stops at 32, once age
      // reaches 0.5.
      shot
        .at('star_04', 12 + Math.min(20, 40 * shot.age))
        .size(2.4 * size * (0.7 + 0.3 * shot.wave(6)))
        .tint(SEED)
        .turn(shot.t)
        .go();
    },
  },
  'gravemoss:spore': {
    replace: true,
    draw: sporeCloud,
    trail(shot) {
      if (shot.every(0.07))
        shot
          .sprite('circle_05')
          .life(0.8)
          .size(22, 6)
          .tint(VENOM.mid, VENOM.acc)
          .alpha(0.9)
          .drift(13)
          .rise(between(24, 54))
          .go();
    },
    die(shot) {
      for (let left = shot.v.cnt(3); left > 0; left--)
        shot
          .at('smoke_05', 18)
          .solid()
          .jitter(6)
          .life(0.9)
          .size(16, 50)
          .tint(VENOM.mid, VENOM.dark)
          .alpha(0.35)
          .rise(24)
          .tumble()
          .go();
    },
  },
};

function groundShadow(shot: Shot, size: number, alpha: number): void {
  shot.at('circle_05', 1.5).flat().solid().size(size).tint(SHADOW).alpha(alpha).go();
}

/** Dresses an "ear_rocks" sprite as a flying chip. */
function rockChunk(brush: Brush, size: number): Brush {
  // The chip shrinks over its life: a size of 10 starts at 22 and ends at 16. No motion is set
  // here, so the caller adds drift, outward or rise.
  return brush
    .solid()
    .life(between(0.7, 1))
    .size(2.2 * size, 1.6 * size)
    .tumble(7);
}

/**
 * The returned function holds nothing but the interval and takes its timing from the shot, so a
 * single trail can serve many shots at once.
 */
function rockTrail(interval: number): ShotDraw {
  return (shot) => {
    const { r } = shot;
    if (!shot.every(interval)) return;
    // The negative speed sends the chips back against the heading, so they fall behind the rock.
    rockChunk(shot.at('ear_rocks', shot.h - 4).jitter(r / 2), 1.4 * r)
      .drift(30)
      .toward(shot.a, -30)
      .rise(between(30, 80), 750)
      .go();
    // Because rich is tested first, no random number is drawn for plain effects; otherwise about
    // every second chip brings a puff.
    if (shot.rich && random() < 0.5)
      shot
        .at('smoke_05', shot.h - 6)
        .solid()
        .life(0.6)
        .size(3 * r, 7 * r)
        .tint(shot.K.smoke)
        .alpha(0.35)
        .rise(20)
        .tumble()
        .go();
  };
}

/**
 * Without a ring the flash follows the chip size: 7 gives 23.8 and 16 gives 54.4. Chips vary from
 * half to just over the given size so that the burst does not look uniform.
 */
function rockImpact(shot: Shot, count: number, size: number, ring = 3.4 * size): void {
  const { v } = shot;
  shot.groundFlash(4, ring, 0.3, shot.K.smoke, 0.5);
  v.dust(shot.x, shot.y, v.cnt(3), 0, 0, 3 * size);
  for (let left = v.cnt(count); left > 0; left--)
    rockChunk(shot.at('ear_rocks', 12), size * between(0.5, 1.1))
      .outward(between(80, 210))
      .rise(between(140, 290), 750)
      .go();
}

/** In the simulation it falls along y. Online neither its life nor its goal is known: it is drawn where it is. */
function landingX({ p, x }: Shot): number {
  // With a steady velocity the sum stays put while the shot moves: x = 100, vx = 20 and life 0.5
  // give 110, and so do x = 105 and life 0.25. A negative life counts as 0, so an overdue shot is
  // not thrown back.
  return p.landOnly ? p.lx : x + p.vx * Math.max(0, p.life);
}

function landingY({ p, y }: Shot): number {
  return p.landOnly ? p.ly : y + p.vy * Math.max(0, p.life);
}

/**
 * The distance still to fall along y is shown as height: life 0.5 at vy = 400 gives 220, sinking
 * to 20 at the end. Without life left or downward speed it is 20 at once.
 */
function rockHeight({ p }: Shot): number {
  return 20 + Math.max(0, p.life) * Math.max(0, p.vy);
}

function atRock(shot: Shot): Brush {
  return shot.v.sprite('ear_rocks', landingX(shot), landingY(shot), rockHeight(shot));
}

function fallingRock(shot: Shot): void {
  const { v, p, age, r } = shot;
  const x = landingX(shot);
  const y = landingY(shot);
  // Age plus remaining life is the whole duration, so maxLife is not needed: age 0.3 with 0.9 left
  // gives 0.25. With no life left the mark is full at once, which also avoids 0 / 0.
  const progress = p.life > 0 ? clamp01(age / (age + p.life)) : 1;
  const radius = (p.meterR || 48) * (0.35 + 0.65 * progress);
  v.sprite('circle_05', x, y, 1.5)
    .flat()
    .solid()
    .size(2 * radius)
    .tint(SHADOW)
    .alpha(0.25 + 0.5 * progress)
    .go();
  shot.mark(x, y, radius, shot.warning(), 0.35 + 0.4 * progress);
  atRock(shot)
    .solid()
    .size(Math.max(60, 4.4 * r))
    .turn(7 * shot.t)
    .go();
  shot.streaks.push(x, rockHeight(shot) + 50, y, 0, -130, 0, 2 * r, shot.K.smoke, false);
}

function ironVine(shot: Shot): void {
  const { v, x, y, owner } = shot;
  const radius = Math.max(18, shot.p.r || 22);
  const grown = shot.grown(0.09);
  const fade = shot.fade(0.1);
  if (owner) {
    const heading = Math.atan2(y - owner.y, x - owner.x);
    // The tendril is centred halfway along and stretched to length / 40 at size 40, so it reaches
    // exactly from the owner to its tip: a length of 200 is centred at 100 with a stretch of 5.
    // Without an owner only this link is left out.
    const length = grown * Math.hypot(x - owner.x, y - owner.y);
    v.sprite('trace_01', owner.x, owner.y, 3)
      .flat()
      .solid()
      .away(heading, length / 2)
      .size(40)
      .tint(DARK_IRON)
      .alpha(0.7)
      .point(heading)
      .stretch(length / 40)
      .go();
  }
  shot.mark(x, y, radius, shot.warning(IRON), 0.45);
  shot
    .at('nat_vine', 24 * grown)
    .solid()
    .size(3 * radius * grown)
    .tint(IRON)
    .alpha(0.9 * fade)
    .go();
  // Steps of 1.57 are quarter turns: four spikes close the circle, while the plain look has two at
  // right angles.
  for (let spike = shot.rich ? 4 : 2; spike > 0; spike--)
    shot
      .at('trace_06', 30 * grown)
      .solid()
      .away(shot.id + 1.57 * spike, 0.6 * radius)
      .size(2.4 * radius * grown * fade)
      .tint(IRON)
      .go();
  // Drawing happens again and again, so the chips are tied to fresh; without that test each pass
  // would throw another handful.
  for (let left = shot.fresh ? v.cnt(5) : 0; left > 0; left--)
    rockChunk(shot.at('ear_rocks', 6), 8).outward(100).rise(between(150, 250), 750).go();
}

function ironFan(count: number, spread: number, interval: number, chip: number): ProjectileFx {
  return {
    replace: true,
    draw(shot) {
      const reach = crescentReach(shot);
      const spikes = shot.rich ? count : 3;
      for (let index = 0; index < spikes; index++) {
        // The index is mapped to -1 up to 1 and scaled by spread: three spikes at 0.55 point to a
        // - 0.55, a and a + 0.55. The plain look cuts five spikes to three but keeps the full
        // width. One spike would divide by zero, so count must be at least 2.
        const heading = shot.a + ((2 * index) / (spikes - 1) - 1) * spread;
        shot
          .sprite('ear_spikes')
          .solid()
          .away(heading, 0.65 * reach)
          .size(4 * shot.r)
          .tint(IRON)
          .point(heading)
          .go();
      }
      shot
        .sprite('slash_02', -0.1 * reach)
        .size(1.9 * reach)
        .tint(IRON)
        .alpha(0.9)
        .point(shot.a)
        .go();
    },
    trail(shot) {
      if (shot.every(interval))
        rockChunk(shot.sprite('ear_rocks'), chip)
          .drift(4 * chip)
          .rise(10 * chip, 750)
          .go();
    },
  };
}

function thornLine(shot: Shot, scale: number): void {
  const { a, r } = shot;
  shot.streak(70, (36 + 3 * r) * scale, DARK_GREEN);
  // The thorns grow with scale, but their distance of 1.6 * r from the middle does not, so the
  // larger line has thorns closer together for their size.
  for (const side of SIDES)
    shot
      .sprite('ear_spikes', -14)
      .away(a + side * ACROSS, 1.6 * r)
      .size(7 * r * scale)
      .tint(SEED)
      .point(a + 0.9 * side)
      .go();
  shot
    .sprite('trace_06', -4)
    .size(10 * r * scale)
    .tint(SEED)
    .point(a)
    .go();
}

function sporeCloud(shot: Shot): void {
  const size = Math.max(80, 9 * shot.r);
  shot.shade(1.5 * size, VENOM.dark, 0.7);
  shot
    .sprite('smoke_a')
    .solid()
    .size(size)
    .tint(SPORE)
    .alpha(0.95)
    .turn(0.6 * shot.t + shot.id)
    .go();
  shot.glow(0.4 * size, shot.p.poison ? VENOM.acc : VENOM.mid, 0.9);
  for (let mote = shot.rich ? 3 : 0; mote > 0; mote--) {
    // 2.094 is a third of a full turn, which spaces the three motes evenly. Since the height uses
    // twice the angle, each bobs two times per round, between 2 and 10 above the shot's h.
    const angle = 3 * shot.t + 2.094 * mote + shot.id;
    shot
      .at('circle_05', shot.h + 6 + 4 * Math.sin(2 * angle))
      .away(angle, 0.55 * size)
      .size(22)
      .tint(VENOM.hot)
      .go();
  }
}
