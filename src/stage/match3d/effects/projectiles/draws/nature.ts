// The shots of the nature species.
import { between, plusMinus, random } from '../../chance';
import { HitFit } from '../../fit/hit-fit';
import { ACROSS, type DrawSet, type Shot, SIDES } from '../shot';
import { type Burst, scatter, starburst, underTrail } from './signature';
import { SIGNATURE_PALETTE as P } from './signature-palette';

/**
 * Maps shot names to functions that draw a shot while it flies and to a closing effect when it
 * dies. Flight drawings layer streaks, glows and sprites, and timed conditions release loose
 * particles; many closing effects pass a shared Burst preset to starburst or scatter. The root
 * line, the boomerang and the thorn mine are drawn by functions further down. Lines that must
 * match simulation places go through trueLine, which briefly changes the shared HitFit.on. ROOTS
 * holds the distances and times by which a root creeps, strikes and withers.
 */
const ROOTS = {
  firstGap: 44,
  gap: 85,
  lineFades: 0.5,
  strongFor: 0.3,
  withersIn: 0.45,
  withered: 0.3,
} as const;

const ANTLER_POINTS: Burst = { sprite: 'star_06', from: P.bone, to: P.moss, speed: 180, life: 0.3, size: 22 };
const CLODS: Burst = {
  sprite: 'dirt_01',
  from: P.bark,
  to: P.bark,
  speed: 100,
  life: 0.5,
  size: 16,
  solid: true,
  gravity: 500,
  lift: 70,
  spin: 8,
};
const LEAVES: Burst = {
  sprite: 'slash_01',
  from: P.leaf,
  to: P.feather,
  speed: 110,
  life: 0.55,
  size: 19,
  solid: true,
  gravity: 230,
  spin: 12,
};
/**
 * Sprite, solid, gravity and spin come from LEAVES. The overrides have to follow the spread, or
 * the values of LEAVES would win.
 */
const CUT_LEAVES: Burst = { ...LEAVES, from: P.claw, to: P.leaf, speed: 90, life: 0.4, size: 14 };
const THORNS: Burst = {
  sprite: 'trace_06',
  from: P.bramble,
  to: P.brambleDk,
  speed: 180,
  life: 0.33,
  size: 17,
  solid: true,
};
const SPLINTERS: Burst = { ...THORNS, from: P.claw, to: P.bark, speed: 190, life: 0.28 };

/**
 * Every entry but thornwolf sets replace; keep that difference when copying an entry.
 */
export const NATURE_DRAWS: DrawSet = {
  thornstag: {
    replace: true,
    draw(shot) {
      const { r, stage } = shot;
      const length = 96 + 14 * stage;
      underTrail(shot, length, 10 + r, P.leafDk, 0.8);
      shot.streak(length, 10 + 1.1 * r, P.bone);
      if (stage >= 1) shot.streak(0.55 * length, 5, P.blade);
      shot.glow(r * (3.4 + 1.2 * shot.wave(34)), P.moss, 0.9, 'star_04');
      if (shot.ageStep(0.07))
        shot
          .sprite('dirt_01', -40)
          .solid()
          .life(0.5)
          .size(1.3 * r, 0.8 * r)
          .tint(P.bark)
          .drift(20)
          .rise(20, 500)
          .tumble()
          .spin(8)
          .go();
    },
    die(shot) {
      shot.groundFlash(4, 26 + 3 * shot.r, 0.3, P.moss);
      starburst(shot, shot.stage === 2 ? 6 : 4, ANTLER_POINTS);
    },
  },
  'thornstag:antler': {
    replace: true,
    draw(shot) {
      const { r } = shot;
      for (const side of SIDES) shot.streak(70 + 12 * shot.stage, 10, P.bone, 0.3 * side);
      shot
        .at('circle_03', 6)
        .size(4.4 * r * (1.05 + 0.05 * shot.wave(40)))
        .tint(P.moss)
        .alpha(0.55)
        .go();
      if (shot.pulse(0.04))
        shot
          .sprite('smoke_05', -r)
          .height(8)
          .solid()
          .life(0.55)
          .size(1.6 * r, 3.4 * r)
          .tint(P.bark)
          .alpha(0.5)
          .toward(shot.a, -60)
          .drift(30)
          .rise(30)
          .tumble()
          .go();
    },
    die(shot) {
      shot.groundFlash(6, 3.4 * shot.r, 0.3, P.moss);
      starburst(shot, 6, ANTLER_POINTS);
    },
  },
  'thornstag:rootline': {
    replace: true,
    draw(shot) {
      const { arm0, armT } = shot.p;
      const since = shot.age - arm0;
      // The arm0 check prevents a division by zero, and the other one ends the line before its
      // strength turns negative. With arm0 at 0.8 and armT at 0.2 the line has grown to 0.75.
      // Strength stays clamped to 1 until since passes zero, and is down to 0.5 when since is
      // 0.25.
      if (arm0 > 0 && since < ROOTS.lineFades)
        rootLine(shot, 1 - Math.max(0, armT) / arm0, Math.min(1, 1 - since / ROOTS.lineFades));
      // Spike and line overlap for a while, because the line fades only after arming. The max
      // keeps the spike's time from being negative if age is still short of arm0.
      if (armT <= 0) rootSpike(shot, Math.max(0, since));
    },
    die: (shot) =>
      shot
        .at('smoke_05', 8)
        .solid()
        .life(0.3)
        .size(3 * shot.r)
        .tint(P.bark)
        .alpha(0.4)
        .go(),
  },
  leafmantis: {
    replace: true,
    draw(shot) {
      const { r } = shot;
      const width = 9 + 1.2 * r;
      underTrail(shot, 140, width, P.leafDk, 0.85);
      for (const side of SIDES) shot.streak(52, 0.8 * width, P.leaf, 0.4 * side);
      if (shot.stage >= 1) shot.sideStreak(-18, 0, 90, 0.7 * width, P.leaf);
      shot.streak(140, width, P.blade);
      shot.glow(4 * r, P.leaf, 0.9, 'star_04');
      // Leaves come loose only at the very start of the flight, while age is below 0.08.
      if (shot.age < 0.08 && shot.ageStep(0.02))
        shot
          .sprite('slash_01')
          .solid()
          .life(0.55)
          .size(3 * r, 2 * r)
          .tint(P.leaf, P.feather)
          .toward(shot.a + ACROSS, plusMinus(120))
          .rise(50, 120)
          .tumble()
          .spin(12)
          .go();
    },
    die(shot) {
      for (const side of SIDES)
        shot
          .at('slash_02', 28)
          .life(0.2)
          .size(52, 36)
          .tint(P.blade, P.leaf)
          .point(shot.a + 0.8 * side)
          .go();
      if (shot.stage === 2)
        shot.at('slash_02', 28).life(0.2).size(40, 28).tint(P.leaf).alpha(0.9).point(shot.a).go();
      scatter(shot, 3, LEAVES);
    },
  },
  'leafmantis:boomerang': {
    replace: true,
    draw: spinningScythe,
    die(shot) {
      scatter(shot, 5, CUT_LEAVES);
      shot.groundFlash(6, 1.5 * shot.r, 0.3, P.claw);
    },
  },
  briarblade: {
    replace: true,
    draw(shot) {
      const { r, stage } = shot;
      const length = 80 + 12 * stage;
      underTrail(shot, length, 8 + 1.2 * r, P.brambleDk, 0.8);
      shot.streak(length, 8 + 1.2 * r, P.bramble);
      // A low qk cuts the crossbars to one whatever the stage. Otherwise stage 2 shows three and
      // lower stages two. At stage 2 they sit at -22, -48 and -74 with sizes 66, 56 and 46, so
      // they taper toward the back.
      const crosses = shot.v.qk < 0.75 ? 1 : stage === 2 ? 3 : 2;
      for (let cross = 0; cross < crosses; cross++)
        shot
          .sprite('trace_01', -22 - 26 * cross)
          .size(46 + 10 * stage - 10 * cross)
          .tint(P.bone)
          .point(shot.a + ACROSS)
          .go();
      shot
        .sprite('nat_leaf')
        .size(4.4 * r)
        .point(shot.a)
        .turn(Math.PI / 4)
        .go();
    },
    die(shot) {
      starburst(shot, 3, THORNS);
      shot.at('circle_05', 20).life(0.5).size(8, 5).tint(P.venom).alpha(0.9).go();
    },
  },
  'briarblade:thornmine': {
    replace: true,
    draw: thornMine,
    die(shot) {
      starburst(shot, 7, THORNS);
      shot.groundFlash(8, 50 + 2 * shot.r, 0.35, P.bramble);
    },
  },
  thornwolf: {
    draw(shot) {
      const { r, a } = shot;
      shot
        .sprite('flare_01', r)
        .size(3.2 * r)
        .tint(P.claw)
        .alpha(0.8)
        .go();
      shot
        .sprite('scratch_01', 1.2 * r)
        .size(110)
        .tint(P.claw)
        .point(a)
        .go();
      // The step shrinks as the stage rises: 0.035 at stage 0, 0.025 at stage 1 and about 0.019 at
      // stage 2.
      if (shot.ageStep(0.035 / (1 + 0.4 * shot.stage)))
        shot
          .sprite('trace_06')
          .solid()
          .life(0.32)
          .size(18, 6)
          .tint(P.bark)
          .toward(a + (random() < 0.5 ? ACROSS : -ACROSS), between(120, 260))
          .toward(a, 40)
          .rise(30, 300)
          .stretch(3)
          .drag(2)
          .go();
    },
    die: (shot) => starburst(shot, 4, SPLINTERS, shot.a + 0.78),
  },
  briarwing: {
    replace: true,
    draw(shot) {
      const { r, stage } = shot;
      // Swings between 0.5 and 1 and scales the streak widths like a wingbeat. The id shifts the
      // phase, so shots with neighbouring ids do not beat in unison.
      const beat = 0.75 + 0.25 * Math.sin(34 * shot.t + 1.7 * shot.id);
      const length = 56 + 10 * stage;
      underTrail(shot, length, (14 + 1.4 * r) * beat, P.leafDk, 0.8);
      shot.streak(length, (12 + 1.4 * r) * beat, P.leaf);
      if (stage >= 1) shot.sideStreak(-8, 0, 0.6 * length, 7 * beat, P.feather);
      shot
        .sprite('slash_01')
        .size(5 * r)
        .tint(P.feather)
        .point(shot.a + 0.5 * shot.wave(22))
        .go();
      // Only shots whose id is a multiple of five shed feathers, which keeps the particle count
      // down in a large flock.
      if (shot.id % 5 === 0 && shot.ageStep(0.06))
        shot
          .sprite('slash_01')
          .solid()
          .life(0.6)
          .size(2.6 * r, 1.8 * r)
          .tint(P.feather)
          .alpha(0.9)
          .drift(40)
          .rise(30, 100)
          .tumble()
          .spin(10)
          .go();
    },
    die: (shot) => scatter(shot, 4, LEAVES),
  },
};

/** A line on the ground between two places of the simulation, which no fit may move. */
function trueLine(
  shot: Shot,
  fromX: number,
  fromY: number,
  toX: number,
  toY: number,
  z: number,
  width: number,
  color: number,
): void {
  // The flag is shared, so its previous value is put back instead of a plain true; a caller that
  // had already switched it off keeps it off. The push has to stay between the two assignments. It
  // takes the far end as its position and the vector leading there from the start.
  const fitted = HitFit.on;
  HitFit.on = false;
  shot.streaks.push(toX, z, toY, toX - fromX, 0, toY - fromY, width, color, false);
  HitFit.on = fitted;
}

/** The root creeps from the spike before to this one while it arms. */
function rootLine(shot: Shot, grown: number, strength: number): void {
  // The first root starts 44 behind its spike and later ones 85, measured backwards along rootA.
  // With a gap of 85 and grown at 0.5 the tip is 42.5 from the start; at 1 it reaches the shot's
  // own place.
  const { rootA, rootI } = shot.p;
  const gap = rootI === 0 ? ROOTS.firstGap : ROOTS.gap;
  const startX = shot.x - gap * Math.cos(rootA);
  const startY = shot.y - gap * Math.sin(rootA);
  const tipX = startX + gap * grown * Math.cos(rootA);
  const tipY = startY + gap * grown * Math.sin(rootA);
  // The wide dark line lies at height 2 and the narrow bright one at 3, so the second shows as a
  // core on top of the first.
  trueLine(shot, startX, startY, tipX, tipY, 2, 16 * strength, P.leafDk);
  trueLine(shot, startX, startY, tipX, tipY, 3, 6 * strength, P.moss);
  if (grown < 1 && shot.pulse(0.04)) scatter(shot, 2, CLODS);
}

/**
 * Combines two curves: risen goes from 0 to 1 within the first 0.1, and strength later falls from
 * 1 to a floor. Both shape the height and the side thorns, while opacity follows strength in most
 * layers, so the spike springs up fast and withers slowly without vanishing.
 */
function rootSpike(shot: Shot, time: number): void {
  const { x, y, r } = shot;
  const risen = Math.min(1, time / 0.1);
  // Full strength lasts until time 0.3. At 0.525 it is 0.5, and from about 0.615 on the floor of
  // 0.3 holds.
  const strength = Math.max(ROOTS.withered, Math.min(1, 1 - (time - ROOTS.strongFor) / ROOTS.withersIn));
  // For a radius of 10 at stage 0 the height starts at 14.4, reaches 36 once risen, and settles
  // near 25.9 when withered.
  const height = r * (3.6 + 0.5 * shot.stage) * (0.4 + 0.6 * risen) * (0.6 + 0.4 * strength);
  shot
    .at('circle_05', 2)
    .flat()
    .solid()
    .size(4.4 * r)
    .tint(P.leafDk)
    .alpha(0.5 + 0.45 * strength)
    .go();
  shot.mark(x, y, r / shot.flightFit, shot.warning(P.moss), 0.45);
  shot
    .at('ear_spikes', 0.35 * height)
    .solid()
    .size(height)
    .tint(P.leaf)
    .go();
  // This is zero at time 0, so the side thorns grow out of nothing, whereas the spike itself
  // starts at 40 percent of its height.
  const thorn = (2.2 * r + 12) * risen * (0.35 + 0.65 * strength);
  for (let index = 0; index < 5; index++) {
    // Five steps of 1.2566 make one full turn, so the thorns stand evenly around the spike; 0.3
    // only rotates the whole ring. Changing the count of five means changing this angle too.
    const outX = Math.cos(1.2566 * index + 0.3);
    const outY = Math.sin(1.2566 * index + 0.3);
    // The streak's thin tail is the thorn's point.
    shot.streaks.push(
      x + 0.6 * r * outX,
      4,
      y + 0.6 * r * outY,
      -0.5 * thorn * outX,
      -0.8 * thorn,
      -0.5 * thorn * outY,
      6 + 0.12 * r + 3 * strength,
      P.bone,
      false,
    );
  }
  shot
    .at('star_04', 0.6 * height)
    .size(1.8 * r)
    .tint(P.fang)
    .alpha(0.8 * (1 - 0.4 * risen) * strength ** 2)
    .go();
  // Clods fly only in the first 0.04 after the strike. The dt check stops a halted clock from
  // adding five more on each redraw.
  if (time < 0.04 && shot.dt > 0) scatter(shot, 5, CLODS);
}

/**
 * Two crescents half a turn apart form the saw, and a thinner trace joins them from stage 1 on.
 * The first crescent, the glow and the shed particles change colour when the shot is returning, so
 * the way back can be told from the way out.
 */
function spinningScythe(shot: Shot): void {
  const { r } = shot;
  const { returning } = shot.p;
  // Derived from time and id alone, so no angle needs storing, and shots thrown together start at
  // different angles.
  const turn = 22 * shot.t + shot.id;
  const reach = 1.05 * r;
  const color = returning ? P.claw : P.leaf;
  shot.shade(3.6 * reach, P.leafDk, 0.8);
  shot
    .sprite('slash_02')
    .size(2.4 * reach)
    .tint(color)
    .turn(turn)
    .go();
  shot
    .sprite('slash_02')
    .size(2.4 * reach)
    .tint(P.blade)
    .turn(turn + Math.PI)
    .go();
  if (shot.stage >= 1)
    shot
      .sprite('trace_01')
      .size(1.9 * reach)
      .tint(P.leaf)
      .turn(turn)
      .go();
  shot.glow(1.6 * r, returning ? P.claw : P.blade, 0.9, 'star_04');
  if (shot.pulse(0.03))
    shot
      .at('slash_02', shot.h - 1)
      .life(0.2)
      .size(2.4 * reach, 2.2 * reach)
      .tint(color, P.leafDk)
      .alpha(0.55)
      .turn(turn)
      .go();
  // The same angle places the leaf at the rim, sends it off and turns it, so it appears to fly
  // from the blade's edge.
  if (shot.pulse(0.06))
    shot
      .sprite('slash_01')
      .solid()
      .away(turn, reach)
      .life(0.5)
      .size(0.9 * r, 0.6 * r)
      .tint(color, P.feather)
      .alpha(0.95)
      .toward(turn, 40)
      .rise(20, 90)
      .turn(turn)
      .spin(10)
      .go();
}

/**
 * Draws the mine flat on the ground first, then its spikes and a throbbing star, and last the wire
 * to a partner. A wireTo of 0 means there is no partner, and a partner place of (0, 0) counts as
 * not yet known; in both cases the mine is drawn without a wire.
 */
function thornMine(shot: Shot): void {
  const { x, y, r, p } = shot;
  const throb = 0.5 + 0.5 * shot.wave(5);
  shot
    .at('circle_05', 2)
    .flat()
    .solid()
    .size(9 * r)
    .tint(P.brambleDk)
    .alpha(0.9)
    .go();
  // The ring grows from 6 to 7.2 radii as throb goes from 0 to 1, and its tint tells own mines
  // from those of others.
  shot
    .at('nat_ring', 4)
    .flat()
    .size(r * (6 + 1.2 * throb))
    .tint(shot.own ? P.bramble : P.ember)
    .turn(0.3 * shot.t)
    .go();
  shot
    .at('ear_spikes', 1.4 * r)
    .size(4.6 * r)
    .tint(P.bramble)
    .go();
  shot
    .at('star_04', 30)
    .size(4 * r)
    .tint(P.fang)
    .alpha(0.54 + 0.36 * throb)
    .go();
  // The partner's place is known from the first step on.
  if (p.wireTo === 0 || (p.wx === 0 && p.wy === 0)) return;
  // A streak thins toward its tail, so a second one in the opposite direction gives the wire the
  // same look at both ends.
  trueLine(shot, x, y, p.wx, p.wy, 14, 7, P.bone);
  trueLine(shot, p.wx, p.wy, x, y, 14, 7, P.bone);
}
