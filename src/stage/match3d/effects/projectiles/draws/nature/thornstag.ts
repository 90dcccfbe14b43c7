// How Thornstag's shots fly and end.
import { SIDES } from '../../../directions';
import type { DrawSet, Shot } from '../../shot';
import { type Burst, scatter, starburst, underTrail } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';
import { IVORY, trueLine } from './parts';

const ROOTS = {
  firstGap: 44,
  gap: 85,
  lineFades: 0.5,
  strongFor: 0.3,
  withersIn: 0.45,
  withered: 0.3,
} as const;

const ANTLER_POINTS: Burst = {
  sprite: 'star_06',
  from: PALETTE.bone,
  to: PALETTE.moss,
  speed: 180,
  life: 0.3,
  size: 22,
};
const CLODS: Burst = {
  sprite: 'dirt_01',
  from: PALETTE.bark,
  to: PALETTE.bark,
  speed: 100,
  life: 0.5,
  size: 16,
  solid: true,
  gravity: 500,
  lift: 70,
  spin: 8,
};

export const THORNSTAG_DRAWS: DrawSet = {
  thornstag: {
    replace: true,
    draw(shot) {
      const { radius, stage } = shot;
      const length = 96 + 14 * stage;
      underTrail(shot, length, 10 + radius, PALETTE.leafDark, 0.8);
      shot.streak(length, 10 + 1.1 * radius, PALETTE.bone);
      if (stage >= 1) shot.streak(0.55 * length, 5, PALETTE.blade);
      shot.glow(radius * (3.4 + 1.2 * shot.wave(34)), PALETTE.moss, 0.9, 'star_04');
      if (shot.ageStep(0.07))
        shot
          .sprite('dirt_01', -40)
          .solid()
          .life(0.5)
          .size(1.3 * radius, 0.8 * radius)
          .tint(PALETTE.bark)
          .drift(20)
          .rise(20, 500)
          .tumble()
          .spin(8)
          .go();
    },
    impact(shot) {
      shot.groundFlash(4, 26 + 3 * shot.radius, 0.3, PALETTE.moss);
      starburst(shot, shot.stage === 2 ? 6 : 4, ANTLER_POINTS);
    },
  },
  'thornstag:antler': {
    replace: true,
    draw(shot) {
      const { radius } = shot;
      for (const side of SIDES) shot.streak(70 + 12 * shot.stage, 10, PALETTE.bone, 0.3 * side);
      shot
        .at('circle_03', 6)
        .size(4.4 * radius * (1.05 + 0.05 * shot.wave(40)))
        .tint(PALETTE.moss)
        .alpha(0.55)
        .go();
      if (shot.pulse(0.04))
        shot
          .sprite('smoke_05', -radius)
          .height(8)
          .solid()
          .life(0.55)
          .size(1.6 * radius, 3.4 * radius)
          .tint(PALETTE.bark)
          .alpha(0.5)
          .toward(shot.heading, -60)
          .drift(30)
          .rise(30)
          .tumble()
          .go();
    },
    impact(shot) {
      shot.groundFlash(6, 3.4 * shot.radius, 0.3, PALETTE.moss);
      starburst(shot, 6, ANTLER_POINTS);
    },
  },
  'thornstag:rootline': {
    replace: true,
    draw(shot) {
      const { arm0, armT } = shot.projectile;
      const since = shot.age - arm0;
      if (arm0 > 0 && since < ROOTS.lineFades)
        rootLine(shot, 1 - Math.max(0, armT) / arm0, Math.min(1, 1 - since / ROOTS.lineFades));
      if (armT <= 0) rootSpike(shot, Math.max(0, since));
    },
    impact: (shot) =>
      shot
        .at('smoke_05', 8)
        .solid()
        .life(0.3)
        .size(1.4 * shot.radius, 2.6 * shot.radius)
        .tint(shot.vfx.ground.raised, shot.vfx.ground.settled)
        .alpha(0.8)
        .go(),
  },
};

/** The root creeps from the spike before to this one while it arms. */
function rootLine(shot: Shot, grown: number, strength: number): void {
  const { rootA, rootI } = shot.projectile;
  const gap = rootI === 0 ? ROOTS.firstGap : ROOTS.gap;
  const startX = shot.x - gap * Math.cos(rootA);
  const startY = shot.y - gap * Math.sin(rootA);
  const tipX = startX + gap * grown * Math.cos(rootA);
  const tipY = startY + gap * grown * Math.sin(rootA);
  trueLine(shot, startX, startY, tipX, tipY, 2, 16 * strength, PALETTE.leafDark);
  trueLine(shot, startX, startY, tipX, tipY, 3, 6 * strength, PALETTE.moss);
  if (grown < 1 && shot.pulse(0.04)) scatter(shot, 2, CLODS);
}

function rootSpike(shot: Shot, time: number): void {
  const { x, y, radius } = shot;
  const risen = Math.min(1, time / 0.1);
  const strength = Math.max(ROOTS.withered, Math.min(1, 1 - (time - ROOTS.strongFor) / ROOTS.withersIn));
  const height = radius * (3.6 + 0.5 * shot.stage) * (0.4 + 0.6 * risen) * (0.6 + 0.4 * strength);
  shot.hazard(radius * (0.9 + 0.6 * strength));
  shot
    .at('ear_spikes', 0.35 * height)
    .solid()
    .size(1.1 * height)
    .tint(IVORY)
    .go();
  const thorn = (2.2 * radius + 12) * risen * (0.35 + 0.65 * strength);
  for (let index = 0; index < 5; index++) {
    const outX = Math.cos(1.2566 * index + 0.3);
    const outY = Math.sin(1.2566 * index + 0.3);
    // The streak's thin tail is the thorn's point.
    shot.streaks.push(
      x + 0.6 * radius * outX,
      4,
      y + 0.6 * radius * outY,
      -0.5 * thorn * outX,
      -0.8 * thorn,
      -0.5 * thorn * outY,
      6 + 0.12 * radius + 3 * strength,
      PALETTE.bone,
      false,
    );
  }
  shot
    .at('star_04', 0.6 * height)
    .size(1.8 * radius)
    .tint(PALETTE.fang)
    .alpha(0.8 * (1 - 0.4 * risen) * strength ** 2)
    .go();
  if (time < 0.04 && shot.dt > 0) scatter(shot, 5, CLODS);
}
