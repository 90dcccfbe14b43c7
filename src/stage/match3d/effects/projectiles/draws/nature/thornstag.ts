// How Thornstag's shots fly and end.
import { clamp01, lerp } from '../../../../../../game/core/numbers';
import { SIDES } from '../../../directions';
import { HitFit } from '../../../fit/hit-fit';
import { besideFighters } from '../../../ice-pillars';
import { standing } from '../../../solids/clusters';
import type { DrawSet, Shot } from '../../shot';
import { type Burst, scatter, starburst, underTrail } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';

/**
 * Draws the stag's shots, from streaked antlers to roots that break out of the ground. A root line
 * first opens a furrow while it arms, then raises a thorn that holds, sinks to a stub and stays
 * dangerous; ROOTS sets the distances, times and sizes of this. The thorn's body goes to the
 * shared vfx.thorns, and its clods take their colours from the current ground. The furrow switches
 * the shared HitFit.on off while it draws and then restores it.
 */
const ROOTS = {
  firstGap: 44,
  gap: 85,
  furrowWidth: 16,
  furrowFades: 0.5,
  strongFor: 0.3,
  sinksIn: 0.25,
  /** In radii of what it hits. */
  size: 1.15,
  smallest: 0.6,
  stub: { own: 0.42, foes: 0.62, height: 0.7 },
} as const;

const ANTLER_POINTS: Burst = {
  sprite: 'star_06',
  from: PALETTE.bone,
  to: PALETTE.moss,
  speed: 180,
  life: 0.3,
  size: 22,
};
/**
 * The colours are left out of the type because they depend on the ground and are filled in when
 * the clods are scattered.
 */
const CLODS: Omit<Burst, 'from' | 'to'> = {
  sprite: 'dirt_01',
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
  'thornstag:super': {
    replace: true,
    draw(shot) {
      const { radius } = shot;
      shot.streak(110, 6 + 0.3 * radius, PALETTE.moss);
      shot
        .sprite('nat_leaf')
        .size(3.4 * radius)
        .point(shot.heading)
        .turn(Math.PI / 4)
        .go();
    },
    impact: (shot) => shot.groundFlash(4, 26 + 3 * shot.radius, 0.3, PALETTE.moss),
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
      // A zero arm0 would break the division, and past 0.5 the strength would be negative. With
      // arm0 at 1 and armT at 0.25 the furrow has grown to 0.75.
      if (arm0 > 0 && since < ROOTS.furrowFades)
        furrow(shot, 1 - Math.max(0, armT) / arm0, Math.min(1, 1 - since / ROOTS.furrowFades));
      // The furrow is still fading when the thorn comes up, so both are drawn for a time.
      if (armT <= 0) thorn(shot, Math.max(0, since));
    },
    impact: (shot) =>
      shot
        .at('smoke_05', 8)
        .solid()
        .life(0.3)
        .size(0.8 * shot.radius, 1.4 * shot.radius)
        .tint(shot.vfx.ground.raised, shot.vfx.ground.settled)
        .alpha(0.5)
        .go(),
  },
};

/** The ground breaks open from the thorn before to this one while it arms. */
function furrow(shot: Shot, grown: number, strength: number): void {
  const { rootA, rootI } = shot.projectile;
  const gap = rootI === 0 ? ROOTS.firstGap : ROOTS.gap;
  // The length never drops below the width, so the stretch stays at 1 or more. Half grown with a
  // gap of 85, it is 42.5 long and centred 63.75 behind the shot, so its rear end stays put while
  // the front creeps forward.
  const length = Math.max(ROOTS.furrowWidth, gap * grown);
  const fitted = HitFit.on;
  HitFit.on = false;
  shot
    .at('trace_04', 2)
    .flat()
    .solid()
    .away(rootA, length / 2 - gap)
    .size(ROOTS.furrowWidth)
    .stretch(length / ROOTS.furrowWidth)
    .tint(shot.backing)
    .alpha(0.45 * strength)
    .point(rootA)
    .go();
  // Puts back the earlier value, which may already have been false.
  HitFit.on = fitted;
}

/** It shoots up, and sinks back to a stub that still hurts. The own ones make room for whoever stands at them. */
function thorn(shot: Shot, time: number): void {
  const { x, y, radius, own, vfx, projectile } = shot;
  // Stays 1 until time 0.3, is 0.5 at 0.425 and 0 from 0.55 on, when only the stub is left.
  const strength = clamp01(1 - (time - ROOTS.strongFor) / ROOTS.sinksIn);
  // Own thorns shrink to as little as 0.6 of their size beside fighters; those of foes keep full
  // size, so their threat is not understated.
  const room = own ? lerp(ROOTS.smallest, 1, besideFighters(vfx.state, shot)) : 1;
  // Even a sunken thorn keeps a hazard of 0.9 radii, as the stub still hurts.
  if (!own) shot.hazard(radius * (0.9 + 0.3 * strength));
  // Even seeds lean to the right, odd ones to the left.
  const leansLeft = Math.cos(projectile.rootA) < 0;
  // Doubling rootI frees the lowest bit for the lean: root 3 gets seed 6 or 7. For a foe's thorn
  // of radius 10 the size falls from 11.5 to 7.13 as it sinks.
  vfx.thorns.add({
    x,
    y,
    size: radius * ROOTS.size * room * lerp(own ? ROOTS.stub.own : ROOTS.stub.foes, 1, strength),
    growth: standing(time) * shot.fade(0.2) * lerp(ROOTS.stub.height, 1, strength),
    seed: 2 * projectile.rootI + Number(leansLeft),
  });
  // Clods fly only just after the strike, and a halted clock adds none.
  if (time < 0.04 && shot.dt > 0)
    scatter(shot, 3, { ...CLODS, from: vfx.ground.raised, to: vfx.ground.settled });
}
