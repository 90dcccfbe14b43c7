// The shots that look like water, ink and swamp.
import { anyAngle, between } from '../../chance';
import type { DecalKind } from '../../kit-tables';
import { type Tone, WHITE } from '../../kits';
import type { DrawSet, ProjectileFx, Shot, ShotDraw } from '../shot';

/**
 * Maps shot keys to functions that draw water, ink and swamp out of streaks, glows and sprites.
 * draw builds the flying shape, trail lets go of particles at intervals that shot.every keeps, and
 * die leaves a ring and a stain. dripping and wave are factories: they run while the table is
 * built and return functions that many shots share, so whatever differs between shots must be read
 * from the shot passed in.
 */
const LAGOON = 0x2fb7b0;
const OCEAN = 0x3fa8ff;
const DEEP_OCEAN = 0x1d4f9c;
const TORRENT = 0x35e8d0;
const FOAM = 0xa9dcff;
const INK = 0x2a2470;
const DEEP_INK = 0x0d0a26;
const INK_SHEEN = 0x6a5cff;
const SWAMP = 0x8aa63a;
const SCUM = 0xc8ec7a;
/** Waves begin as a drop and grow. */
const SMALLEST_WAVE = 14;

export const WATER_DRAWS: DrawSet = {
  'aquaserpent:jet': {
    replace: true,
    draw(shot) {
      const { r } = shot;
      shot.sideStreak(0, 0.9 * r * shot.wave(30), 150, 16 + 2 * r, LAGOON);
      shot.streak(120, 6 + r, FOAM);
      shot.glow(6 * r, LAGOON, 0.5);
    },
    trail: dripping(0.05, LAGOON, 1, 0.7),
    die: (shot) => waterSplash(shot, LAGOON, 24, 4),
  },
  'aquaserpent:tidewave': wave(LAGOON, 0.9, dripping(0.04, LAGOON, 2, 0.9)),
  'aquaserpent:super': wave(LAGOON, 1.1),
  'tidewolf:wave': wave(OCEAN, 0.8, dripping(0.05, OCEAN, 2, 0.8)),
  'tidewolf:super': wave(OCEAN, 1.2, dripping(0.03, OCEAN, 2.2, 0.9)),
  'tidewolf:boomerang': {
    replace: true,
    draw(shot) {
      const { r } = shot;
      // The colours change with the direction: OCEAN with beads of FOAM on the way out, DEEP_OCEAN
      // with beads of OCEAN on the way back.
      const { returning } = shot.p;
      shot
        .sprite('slash_02', -r)
        .size(10 * r)
        .tint(returning ? DEEP_OCEAN : OCEAN)
        .point(shot.a)
        .go();
      // Five beads bend into an arc: the middle one sits 2.2 r ahead, its neighbours 1.75 r and
      // the outer two 0.4 r, spread up to 3 r to either side.
      for (let bead = -1; bead <= 1; bead += 0.5)
        shot
          .sprite('smoke_08', r * (2.2 - 1.8 * bead * bead), 3 * r * bead)
          .size(2 * r)
          .tint(returning ? OCEAN : FOAM)
          .turn(9 * shot.t + 5 * bead)
          .go();
    },
    trail: dripping(0.05, FOAM, 4, 1),
  },
  'krakling:ink': {
    replace: true,
    draw(shot) {
      const { r } = shot;
      // One size feeds the flame, the smoke, the glow and the flare, so that they pulse together;
      // the shade keeps to r alone.
      const size = 4.4 * r * (1 + 0.15 * shot.wave(16));
      shot.shade(8 * r, INK_SHEEN, 0.9);
      shot
        .sprite('flame_05', -0.8 * r)
        .solid()
        .size(1.3 * size)
        .tint(INK)
        .point(shot.a + Math.PI)
        .go();
      shot
        .sprite('smoke_08')
        .solid()
        .size(0.8 * size)
        .tint(INK)
        .turn(4 * shot.t)
        .go();
      shot.glow(0.9 * size, INK_SHEEN, 1, 'circle_01');
      shot
        .sprite('flare_01', 0.3 * r)
        .size(0.5 * size)
        .tint(shot.K.acc)
        .alpha(0.8)
        .go();
    },
    trail(shot) {
      if (shot.every(0.04))
        shot
          .at('smoke_05', shot.h - 2)
          .solid()
          .jitter(4)
          .life(0.6)
          .size(1.8 * shot.r, 3.4 * shot.r)
          .tint(INK, DEEP_INK)
          .alpha(0.7)
          .rise(-10)
          .tumble()
          .go();
    },
    die(shot) {
      const { v, r } = shot;
      // Counts down from what v.fx.n returns for 4; at zero no puffs appear, but the ring and the
      // stain still do.
      for (let left = v.fx.n(4); left > 0; left--) {
        const angle = anyAngle();
        shot
          .at('smoke_05', 18)
          .solid()
          .away(angle, 14)
          .life(0.9)
          .size(2 * r, 6 * r)
          .tint(INK, DEEP_INK)
          .alpha(0.75)
          .toward(angle, 30)
          .tumble()
          .go();
      }
      shot.ring(6, 5 * r, 0.35, INK, 0.7);
      v.decal('wet', shot.x, shot.y, 3 * r, 1.2);
    },
  },
  'torrentdrake:torrent': {
    replace: true,
    draw(shot) {
      const { r } = shot;
      // The id shifts the phase, so that shots fired together do not weave in step. Streak and
      // swirl share the value and so stay together.
      const weave = 0.9 * r * Math.sin(26 * shot.t + 2.1 * shot.id);
      shot.sideStreak(0, weave, 90, 16 + 2 * r, TORRENT);
      shot
        .sprite('water_swirl', -r, weave)
        .size(4.2 * r)
        .turn(14 * shot.t)
        .go();
    },
    trail(shot) {
      if (shot.every(0.045))
        shot
          .sprite('smoke_05')
          .solid()
          .life(0.5)
          .size(1.4 * shot.r, 3 * shot.r)
          .tint(FOAM, TORRENT)
          .alpha(0.6)
          .rise(25)
          .tumble()
          .go();
    },
    die: (shot) => waterSplash(shot, TORRENT, 30, 4),
  },
  'torrentdrake:super': {
    replace: true,
    draw: (shot) => shot.streak(120, 12 + shot.r, TORRENT),
    trail: dripping(0.03, TORRENT, 1.6, 0.8),
    die: (shot) => waterSplash(shot, TORRENT, 36, 5),
  },
  'swampserpent:swampshot': {
    replace: true,
    draw(shot) {
      const size = (24 + 3 * shot.r) * (1 + 0.08 * shot.wave(12));
      shot.shade(1.7 * size, DEEP_INK, 0.6);
      shot.shade(size, SWAMP, 0.95, 'smoke_08');
      shot.glow(1.1 * size, SCUM, 0.9, 'circle_01');
      // A fixed angle, not the heading, keeps the glint on the same side of the blob however the
      // shot flies.
      shot
        .at('flare_01', shot.h + 4)
        .away(-2.55, 0.2 * size)
        .size(0.5 * size)
        .go();
    },
    trail(shot) {
      if (shot.every(0.06))
        shot
          .at('circle_03', shot.h - 4)
          .jitter(7)
          .life(0.6)
          .size(1.6 * shot.r, 2.2 * shot.r)
          .tint(SCUM, SWAMP)
          .alpha(0.8)
          .rise(between(45, 75))
          .drag(1)
          .go();
    },
    die: (shot) => waterSplash(shot, SWAMP, 3.4 * shot.r, 6, 'sludge'),
  },
};

/** `spread` and `size` are in radii of the shot. */
function dripping(interval: number, color: Tone, spread: number, size: number): ShotDraw {
  return (shot) => {
    const { r } = shot;
    // With r 10, spread 2 and size 0.9, the drops get a jitter of 10 and shrink from 18 to 9.
    if (shot.every(interval))
      shot
        .sprite('circle_05')
        .jitter((spread * r) / 2)
        .life(0.45)
        .size(2 * r * size, r * size)
        .tint(color)
        .alpha(0.95)
        .toward(shot.a, -40)
        .drift(25)
        .rise(between(50, 130), 700)
        .go();
  };
}

/**
 * A radius of 30 gives a ring that grows from 9 to 30 and a stain of 24. The number of drops is
 * what v.fx.n returns for the count, while ring and stain come regardless.
 */
function waterSplash(shot: Shot, color: Tone, radius: number, count: number, stain: DecalKind = 'wet'): void {
  const { v } = shot;
  shot.ring(0.3 * radius, radius, 0.3, color, 0.75);
  for (let left = v.fx.n(count); left > 0; left--)
    shot
      .at('circle_05', 20)
      .life(0.45)
      .size(16, 6)
      .tint(WHITE, color)
      .alpha(0.95)
      .outward(130)
      .rise(between(110, 230), 800)
      .go();
  v.decal(stain, shot.x, shot.y, 0.8 * radius, 2);
}

/**
 * Without a trail the field stays undefined, as for aquaserpent:super. The splash takes the shot's
 * own r, not the least size that the crest is drawn with.
 */
function wave(color: Tone, bow: number, trail?: ShotDraw): ProjectileFx {
  return {
    draw: (shot) => waveCrest(shot, color, bow),
    trail,
    die: (shot) => waterSplash(shot, color, 2.4 * shot.r, 6),
  };
}

/** A wall of water with a rolling crest of foam. Its fit narrows it, so lengths along the flight are kept short. */
function waveCrest(shot: Shot, color: Tone, bow: number): void {
  const { a, t } = shot;
  const r = Math.max(SMALLEST_WAVE, shot.r);
  const full = shot.v.qk === 1;
  const size = r * (full ? 1 : 1.3);
  // With v.qk at 1 there are seven places, from -3 to 3; otherwise four, at -3, -1, 1 and 3, with
  // sprites 1.3 times as large to cover the wider gaps.
  for (let place = -3; place <= 3; place += full ? 1 : 2) {
    const side = place / 3;
    // A parabola bows the front: for bow 0.9 and r 20 the middle runs 8.1 ahead and the ends 0.
    const ahead = (1 - side * side) * bow * 0.45 * r;
    shot
      .sprite('flame_05', ahead - 0.5 * r, 2.6 * r * side)
      .height(8)
      .solid()
      .size(4.6 * size)
      .tint(color)
      .alpha(0.9)
      .point(a + Math.PI)
      .go();
    shot
      .sprite('smoke_05', ahead, 2.8 * r * side)
      .height(22 - 10 * side * side)
      .size(size * (2.2 + 0.3 * Math.sin(13 * t + 2 * place)))
      .tint(FOAM)
      .turn(6 * t + place)
      .go();
  }
  // Outside the loop, so that the spray comes once per interval and not once for each place.
  if (shot.every(0.06))
    shot
      .sprite('smoke_05', 0.45 * bow * r)
      .height(24)
      .solid()
      .life(0.4)
      .size(0.8 * r, 1.4 * r)
      .tint(color, FOAM)
      .alpha(0.6)
      .toward(a, 50)
      .rise(60)
      .tumble()
      .go();
}
