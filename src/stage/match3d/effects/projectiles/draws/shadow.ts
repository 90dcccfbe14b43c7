// The shots of the shadow species.
import { anyAngle, between, plusMinus } from '../../chance';
import { elementPalette } from '../../kits';
import { floorVortex, groundPool, voidOrb } from '../../motifs';
import type { DrawSet, Shot } from '../shot';
import { type Burst, scatter, starburst, underTrail } from './signature';
import { SIGNATURE_PALETTE as P } from './signature-palette';

/**
 * Looked up once when the module loads and handed to the groundPool, voidOrb and floorVortex
 * motifs. The sprites drawn directly here take their tints from P instead.
 */
const SHADOW = elementPalette('shadow');
/**
 * Upper limits for quillT and splitT: a flash shows only while the projectile's value is below its
 * entry here.
 */
const FLASHES_BEFORE = { launch: 0.14, split: 0.18 } as const;
const SOOT = 0x5a5450;
/**
 * Compared with shot.speed by a strict less-than, so a mine moving at exactly 30 still counts as
 * moving.
 */
const MINE_RESTS_BELOW = 30;

const FEATHERS: Burst = {
  sprite: 'slash_01',
  from: P.night,
  to: P.nightRim,
  speed: 140,
  life: 0.45,
  size: 24,
  solid: true,
  gravity: 300,
  lift: 40,
  spin: 8,
};
/**
 * Thrown on top of ravenDie's feathers by thornravenDie, for both thornraven entries.
 */
const QUILLS: Burst = { sprite: 'trace_06', from: P.quill, to: P.quill, speed: 170, life: 0.25, size: 14 };
const VENOM_DROPS: Burst = {
  sprite: 'circle_05',
  from: P.venom,
  to: P.mist,
  speed: 120,
  life: 0.45,
  size: 14,
  gravity: 800,
  lift: 120,
};
const CLAW_SPARKS: Burst = {
  sprite: 'trace_04',
  from: P.pantherRim,
  to: P.pink,
  speed: 190,
  life: 0.28,
  size: 20,
};
const FANG_SPARKS: Burst = {
  sprite: 'trace_04',
  from: P.fang,
  to: P.fangRim,
  speed: 185,
  life: 0.3,
  size: 21,
};
/**
 * VEIL_SPARKS spreads this burst, so a change to its sprite, life, size or spin changes the
 * emberveil sparks too.
 */
const EMBERS: Burst = {
  sprite: 'spark_05',
  from: P.ember,
  to: P.ash,
  speed: 75,
  life: 0.7,
  size: 12,
  gravity: -40,
  spin: 6,
};
/**
 * The spread has to come first, or the values of EMBERS would overwrite the ones set here. What
 * remains of EMBERS is the sprite, the life of 0.7, the size of 12 and the spin of 6.
 */
const VEIL_SPARKS: Burst = { ...EMBERS, from: P.veilHot, to: P.veil, speed: 90, gravity: -20, lift: 70 };
const MOTH_DUST: Burst = {
  sprite: 'circle_05',
  from: P.bone2,
  to: P.graveRim,
  speed: 80,
  life: 0.5,
  size: 12,
  lift: 50,
};

/**
 * Keys are a species name, or a species and a variant joined by a colon. Within the draws, a
 * sprite given a life is put behind pulse or ageStep, because draw adds to the scene on each call
 * and ungated lasting sprites would pile up. Sprites without a life are issued again on each call.
 * Keep to that split when adding a layer.
 */
export const SHADOW_DRAWS: DrawSet = {
  nightraven: { replace: true, draw: (shot) => raven(shot, P.nightRim, P.night, 76), die: ravenDie },
  thornraven: { replace: true, draw: (shot) => raven(shot, P.quill, P.quillDk, 56), die: thornravenDie },
  'thornraven:quillring': {
    replace: true,
    draw(shot) {
      // While orbitShot is set the raven is drawn shorter, from a base of 44 instead of 56, and
      // gains the star below. Otherwise it looks just like a plain thornraven and the method stops
      // early.
      const { orbitShot, quillT } = shot.p;
      raven(shot, P.quill, P.quillDk, orbitShot ? 44 : 56);
      if (!orbitShot) return;
      shot.glow(shot.r * (4 + 1.4 * shot.wave(30)), P.bone, 0.7, 'star_04');
      // There is no lower bound, so the flare also shows when quillT is zero. The split flash of
      // ashpanther differs in this, as it needs a value above zero.
      if (quillT < FLASHES_BEFORE.launch) shot.glow(8 * shot.r, P.fang, 1, 'flare_01');
    },
    die: thornravenDie,
  },
  mistviper: {
    replace: true,
    draw(shot) {
      const { r } = shot;
      // Counts down so that the tail is issued first and the head last. Bead 3 sits at -51 with a
      // size of 3 radii, and bead 0 sits at 0 with 5.4 radii.
      for (let bead = 3; bead >= 0; bead--) {
        // Each bead lags its neighbour by 1.3 radians, which makes the bend run along the body
        // instead of shifting it as a whole. Adding the id keeps two snakes from weaving in step.
        // The sway stays within 7 either way.
        const weave = 7 * Math.sin(26 * shot.t + shot.id + 1.3 * bead);
        const size = r * (5.4 - 0.8 * bead);
        // A solid dark disc half as large again goes under each bead, at the same offset and
        // weave, so the glowing bead keeps a dark edge.
        shot
          .sprite('circle_05', -17 * bead, weave)
          .solid()
          .size(1.5 * size)
          .tint(P.mistDk)
          .alpha(0.9 - 0.1 * bead)
          .go();
        shot
          .sprite('circle_05', -17 * bead, weave)
          .size(size)
          .tint(P.venom)
          .alpha(1 - 0.15 * bead)
          .go();
      }
      shot.glow(2.6 * r, P.mist);
      if (shot.pulse(0.06))
        shot
          .sprite('smoke_05', -40)
          .solid()
          .life(0.6)
          .size(2 * r, 5 * r)
          .tint(P.mist)
          .alpha(0.3)
          .rise(24)
          .tumble()
          .go();
    },
    die(shot) {
      shot.groundFlash(4, 24 + 3 * shot.r, 0.3, P.venom, 0.7);
      scatter(shot, 5, VENOM_DROPS);
    },
  },
  shadowpanther: {
    replace: true,
    draw(shot) {
      const { r } = shot;
      shot.shade(9 * r, P.pantherRim, 0.8);
      shot.shade(6 * r, P.panther);
      shot.glow(5 * r, P.pink, 0.9, 'circle_01');
      // Only stage 2 gets the pink flare; the other stages share the veil colour.
      shot
        .sprite('flare_01', r)
        .size(2 * r)
        .tint(shot.stage === 2 ? P.pink : P.veil)
        .go();
      // Off the pulse the count is 0 and the loop is skipped. On it, stage 0 sheds one wisp and
      // any higher stage two. The 3.1 in the sine is close to half a turn, so the two wisps come
      // out on opposite sides of the path.
      for (let wisp = shot.pulse(0.022) ? Math.min(2, 1 + shot.stage) : 0; wisp > 0; wisp--)
        shot
          .sprite('smoke_05', -14, 1.8 * r * Math.sin(30 * shot.t + shot.id + 3.1 * wisp))
          .solid()
          .life(0.4)
          .size(2.4 * r, 5 * r)
          .tint(P.panther, P.pantherRim)
          .alpha(0.85)
          .toward(shot.a, -30)
          .tumble()
          .go();
    },
    die(shot) {
      // The claws have a fixed size, while the smoke below grows with the shot's radius.
      shot.at('sha_claws', 26).life(0.22).size(70, 46).point(shot.a).go();
      shot
        .at('smoke_05', 20)
        .solid()
        .life(0.45)
        .size(3 * shot.r, 9 * shot.r)
        .tint(P.panther)
        .alpha(0.9)
        .go();
    },
  },
  'shadowpanther:shadowpool': {
    replace: true,
    draw(shot) {
      const { r } = shot;
      // Scales only the alpha of the three flat layers. Their sizes do not depend on it, so the
      // pool covers its full area from the first draw and just becomes clearer.
      const strength = shot.grown(0.125);
      // The flat layers sit at heights 2, 3 and 4, which keeps scorch, ring and claws apart in
      // that order.
      shot
        .at('scorch_03', 2)
        .flat()
        .solid()
        .size(5.8 * r)
        .tint(P.panther)
        .alpha(0.85 * strength)
        .go();
      shot
        .at('sha_ring', 3)
        .flat()
        .size(5.4 * r)
        .alpha(0.9 * strength)
        .turn(0.8 * shot.t)
        .go();
      shot
        .at('sha_claws', 4)
        .flat()
        .size(3.2 * r)
        .alpha(0.9 * strength)
        .point(shot.a)
        .go();
      // Puffs start 1.6 radii out in a random direction, so the smoke rises from around the pool
      // and leaves the claw mark in the middle readable.
      if (shot.pulse(0.09))
        shot
          .at('smoke_05', 4)
          .solid()
          .away(anyAngle(), 1.6 * r)
          .life(0.7)
          .size(0.8 * r, 1.8 * r)
          .tint(P.panther)
          .alpha(0.8)
          .rise(36)
          .tumble()
          .go();
    },
    die: (shot) =>
      shot
        .at('smoke_05', 8)
        .solid()
        .life(0.35)
        .size(2.4 * shot.r)
        .tint(P.panther)
        .alpha(0.6)
        .go(),
  },
  'shadowpanther:pounceclaw': {
    replace: true,
    draw(shot) {
      shot.glow(3 * shot.r, P.pink, 0.6);
      shot
        .sprite('slash_03', 6)
        .size(2.6 * shot.r)
        .tint(P.pantherRim)
        .point(shot.a)
        .go();
      // The claws are a fixed 66 and do not follow the radius, unlike the glow and the slash
      // beneath them.
      shot.sprite('sha_claws').size(66).point(shot.a).go();
    },
    // The plain trail is measured in radii, and this shot's is a whole leap wide.
    trail(shot) {
      // Jitter and sizes are therefore plain numbers here, and none of them should be turned into
      // a multiple of shot.r.
      if (shot.every(0.04))
        shot
          .sprite('twirl_01')
          .jitter(16)
          .life(0.35)
          .size(34, 10)
          .tint(P.pink, P.panther)
          .alpha(0.85)
          .tumble(8)
          .go();
    },
    die: (shot) => starburst(shot, 3, CLAW_SPARKS, shot.a),
  },
  phantomfang: {
    replace: true,
    draw(shot) {
      const { r, stage } = shot;
      // Gives 130, 146 and 162 for stages 0, 1 and 2. The inner streak and the echoes are
      // fractions of it, so they lengthen along with it.
      const length = 130 + 16 * stage;
      shot.streak(length, 9 + 1.3 * r, P.fangRim);
      shot.streak(0.7 * length, 4 + 0.5 * r, P.fang);
      // Stage 0 leaves two echoes per step and higher stages three. The count ends at 1, so
      // dividing the alpha by echo is sound: 0.45, 0.225 and 0.15, fainter the further back they
      // lie.
      for (let echo = shot.ageStep(0.045) ? Math.min(3, 2 + stage) : 0; echo > 0; echo--)
        shot
          .sprite('trace_04', -16 * echo)
          .life(0.26)
          .size(0.2 * length, 0.14 * length)
          .tint(P.fang)
          .alpha(0.45 / echo)
          .toward(shot.a, 8)
          .stretch(3.5)
          .go();
    },
    die(shot) {
      shot
        .at('flare_01', 28)
        .life(0.2)
        .size(6 * shot.r, 2 * shot.r)
        .tint(P.fang, P.fangRim)
        .go();
      starburst(shot, 3, FANG_SPARKS, shot.a + 0.5);
    },
  },
  'phantomfang:boomerang': {
    replace: true,
    draw(shot) {
      const { r, stage } = shot;
      const { returning } = shot.p;
      // The colour tells the two legs apart: fangRim on the way out, veil on the way back. The
      // first blade, the twirl and the echoes all use it.
      const color = returning ? P.veil : P.fangRim;
      // Built from time and id, not from the heading, so the blades keep spinning evenly when the
      // shot turns round.
      const turn = 14 * shot.t + shot.id;
      const reach = 5.2 * r + 8 * stage;
      shot.shade(1.9 * reach, P.night, 0.8);
      shot.streak(reach, 14 + r, color, turn);
      // Same angle with a negative length, so this blade points away from the first one, and is a
      // fifth shorter.
      shot.streak(-0.8 * reach, 12 + 0.8 * r, P.fang, turn);
      // Turned by the opposite angle, so the twirl runs against the blades.
      shot
        .sprite('twirl_03')
        .size(1.3 * reach)
        .tint(color)
        .turn(-turn)
        .go();
      // The number of echoes per pulse is 1, plus 1 when returning, plus 1 from stage 1 upward. An
      // outbound shot at stage 0 leaves one, a returning shot at stage 1 or 2 leaves three.
      for (let echo = shot.pulse(0.04) ? 1 + Number(returning) + Math.min(1, stage) : 0; echo > 0; echo--)
        shot
          .sprite('star_08', -40 * echo)
          .life(0.28)
          .size(4.4 * r)
          .tint(color)
          .alpha(0.5 / echo)
          .go();
    },
    die(shot) {
      shot.groundFlash(8, 34 + 2 * shot.r, 0.35, P.fangRim);
      starburst(shot, 4, FANG_SPARKS);
    },
  },
  ashpanther: {
    replace: true,
    draw(shot) {
      const { r } = shot;
      const { splitT } = shot.p;
      shot.shade(14 * r, P.night, 0.6);
      shot
        .sprite('smoke_05')
        .solid()
        .size(9 * r)
        .tint(SOOT)
        .turn(5 * shot.t)
        .go();
      shot.glow(3.6 * r, P.ember, 1, 'spark_05');
      // A splitT of zero or less draws no flash. Inside the window the flare swells as splitT
      // falls: 14 - 40 * 0.18 gives 6.8 radii at the start, and it nears 14 radii close to zero.
      // Raising the split limit to 0.35 or more would let that size reach zero.
      if (splitT > 0 && splitT < FLASHES_BEFORE.split) {
        shot.glow(r * (14 - 40 * splitT), P.ember, 1, 'flare_01');
        shot.glow(6 * r, P.ashRim, 1, 'star_04');
      }
      // Sheds one spark per pulse at stage 0 and three at stage 2, each with its own random angle,
      // distance and rise.
      for (let left = shot.pulse(0.05) ? 1 + shot.stage : 0; left > 0; left--)
        shot
          .sprite('spark_05')
          .away(anyAngle(), between(0, 2.4 * r))
          .life(0.5)
          .size(2.4 * r, 2)
          .tint(P.ember, P.ash)
          .rise(between(40, 80))
          .tumble()
          .go();
    },
    die(shot) {
      shot
        .at('smoke_05', 24)
        .solid()
        .life(0.6)
        .size(8 * shot.r)
        .tint(P.ash)
        .alpha(0.5)
        .go();
      scatter(shot, 6, EMBERS);
    },
  },
  'ashpanther:ashember': {
    replace: true,
    draw(shot) {
      const { r } = shot;
      shot.shade(13 * r, P.night, 0.6);
      shot.glow(11 * r, P.ember);
      shot.glow(6 * r, P.ashRim, 1, 'flare_01');
      if (shot.pulse(0.04))
        shot
          .sprite('spark_05')
          .life(0.4)
          .size(2.6 * r, 2)
          .tint(P.ember, P.ash)
          .rise(30)
          .tumble()
          .go();
    },
    die: (shot) => scatter(shot, 3, EMBERS),
  },
  emberveil: {
    replace: true,
    draw(shot) {
      const { r } = shot;
      // Drives the flames and both glows together. With bloom at 0 the flames are 5 radii across,
      // with bloom at 1 they are 8.4.
      const bloom = shot.grown(1 / 3);
      shot
        .sprite('sha_flames')
        .size(r * (5 + 3.4 * bloom))
        .turn(-9 * shot.t)
        .go();
      shot.glow(r * (2.4 + 2.6 * bloom), P.veilHot, 0.7);
      // The outer ring belongs to stage 1 and above.
      if (shot.stage >= 1) shot.glow(r * (4.6 + 6 * bloom), P.veil, 0.5, 'circle_01');
      if (shot.pulse(0.05))
        shot
          .sprite('sha_wisp', -18)
          .life(0.45)
          .size(4 * r, 2 * r)
          .alpha(0.7)
          .rise(60)
          .go();
    },
    die(shot) {
      shot.groundFlash(4, 30 + 3 * shot.r, 0.35, P.veil);
      scatter(shot, 4, VEIL_SPARKS);
    },
  },
  'emberveil:veilbloom': {
    replace: true,
    draw(shot) {
      // The radius itself is scaled, so disc and flames spread outward together and keep their
      // proportion of 4.4 to 3. The small flames further down use the unscaled radius and can rise
      // over the full area at once.
      const size = shot.r * shot.grown(0.15);
      shot
        .at('circle_03', 3)
        .flat()
        .size(4.4 * size)
        .tint(P.veil)
        .alpha(0.85)
        .turn(shot.t)
        .go();
      // Turns against the disc and three times as fast, one height step above it.
      shot
        .at('sha_flames', 4)
        .flat()
        .size(3 * size)
        .alpha(0.85)
        .turn(-3 * shot.t)
        .go();
      if (shot.pulse(0.08))
        shot
          .at('flame_05', 10)
          .away(anyAngle(), between(0, 1.6 * shot.r))
          .life(0.6)
          .size(shot.r, 2)
          .tint(P.veilHot, P.veil)
          .rise(70)
          .go();
    },
    die: (shot) => shot.groundFlash(8, 40 + 2 * shot.r, 0.35, P.veil),
  },
  voidwyrm: {
    replace: true,
    draw: rift,
    // Two opposite movements: the ring closes from 12 to 1.5 radii while the flare opens from 2 to
    // 6. The flare is gone after 0.16, about half the ring's life.
    die(shot) {
      shot
        .at('sha_ring', 24)
        .life(0.3)
        .size(12 * shot.r, 1.5 * shot.r)
        .tint(P.voidRing)
        .alpha(0.9)
        .go();
      shot
        .at('flare_01', 26)
        .life(0.16)
        .size(2 * shot.r, 6 * shot.r)
        .tint(P.galeHot, P.voidRing)
        .go();
    },
  },
  gravemoth: {
    replace: true,
    draw(shot) {
      const { v, r, t } = shot;
      // A positive decel marks a shot that slows down. It gets a smaller shade and glow than one
      // that flies on, and later a pool on the ground.
      const settles = shot.p.decel > 0;
      shot.shade(r * (settles ? 6 : 10), P.bone2, 0.7, 'smoke_05');
      shot.glow(r * (settles ? 7 : 12), P.graveRim, 0.6, settles ? 'circle_05' : 'circle_03');
      // The pool waits until the shot is older than 0.4, and is then issued afresh on each draw at
      // the current position.
      if (settles && shot.age > 0.4) groundPool(v, shot.x, shot.y, 4.5 * r, SHADOW, t);
      // Two motes per pulse plus one per stage, spread by up to 10 above or below the shot's
      // height.
      for (let left = shot.pulse(0.06) ? 2 + shot.stage : 0; left > 0; left--)
        shot
          .at('circle_05', shot.h + plusMinus(10))
          .away(anyAngle(), between(0, 2.2 * r))
          .life(0.35)
          .size(1.4 * r, 2)
          .tint(P.bone2, P.graveRim)
          .rise(24)
          .go();
    },
    die(shot) {
      shot
        .at('smoke_05', 22)
        .solid()
        .life(0.7)
        .size(6 * shot.r)
        .tint(P.bone2)
        .alpha(0.45)
        .go();
      shot.groundFlash(2 * shot.r, 5 * shot.r, 0.5, P.graveRim, 0.3);
    },
  },
  'gravemoth:sporemine': {
    replace: true,
    draw: sporeMine,
    die(shot) {
      shot
        .at('smoke_05', 22)
        .solid()
        .life(0.5)
        .size(4 * shot.r)
        .tint(P.bone2)
        .alpha(0.5)
        .go();
      scatter(shot, 6, MOTH_DUST);
    },
  },
  voidgale: {
    replace: true,
    draw(shot) {
      const { r, stage } = shot;
      const length = 120 + 18 * stage;
      // The dark trail comes before the two bright streaks so that it lies under them. It has the
      // full length, while the hot core reaches only 0.65 of it.
      underTrail(shot, length, 14 + r, P.galeDk, 0.9);
      shot.streak(length, 13 + 1.6 * r, P.gale);
      shot.streak(0.65 * length, 7 + 0.8 * r, P.galeHot);
      shot.glow((stage === 2 ? 7 : 5) * r, P.galeHot, 0.9, 'star_04');
      // With v.qk below 0.75 only two twirls are drawn instead of four. Their sizes run 5.6, 4.5,
      // 3.4 and 2.3 radii; a seventh would come out negative, so the factor must change if the
      // count grows much.
      for (let twirl = 0; twirl < (shot.v.qk < 0.75 ? 2 : 4); twirl++)
        shot
          .sprite('twirl_01', -24 - 24 * twirl)
          .size(r * (5.6 - 1.1 * twirl))
          .tint(P.gale)
          .alpha(0.75 - 0.1 * twirl)
          .turn(8 * shot.t + twirl)
          .go();
    },
    die(shot) {
      shot.groundFlash(28 + 3 * shot.r, 3, 0.25, P.gale, 0.9);
      shot
        .at('flare_01', 28)
        .life(0.16)
        .size(4 * shot.r, 1.5 * shot.r)
        .tint(P.galeHot, P.gale)
        .go();
    },
  },
  'voidgale:voidnode': {
    replace: true,
    draw(shot) {
      const { v, x, y, h, r, t } = shot;
      // The shade and the vortex grow in with this size. The orb between them is given the plain
      // radius and so has its full size at once.
      const size = r * shot.grown(0.12);
      shot.shade(8 * size, P.voidCore);
      voidOrb(v, x, y, h, 3 * r, SHADOW, t);
      shot
        .sprite('sha_vortex')
        .size(6 * size)
        .alpha(0.9)
        .turn(-5 * t + shot.id)
        .go();
      // Everything below is the inward spark. A layer that should show on each draw has to go
      // above this return.
      if (!shot.pulse(0.05)) return;
      // Kept in a variable because the spark needs it twice: to be placed 3 radii out, and to be
      // sent back along the same line. The speed of -9.6 radii over a life of 0.3 comes to 2.88
      // radii, so it fades just short of the centre.
      const angle = anyAngle();
      shot
        .sprite('spark_05')
        .away(angle, 3 * r)
        .life(0.3)
        .size(0.9 * r, 2)
        .tint(P.galeHot, P.gale)
        .toward(angle, -9.6 * r)
        .go();
    },
    die(shot) {
      shot.groundFlash(4, 30 + 2 * shot.r, 0.25, P.gale, 0.9);
      shot
        .at('flare_01', 24)
        .life(0.14)
        .size(2 * shot.r, 5 * shot.r)
        .tint(P.galeHot, P.gale)
        .go();
    },
  },
};

/**
 * Shared by nightraven and the thornraven entries, which differ only in colours and base length.
 * The layers go from back to front: dark trail, main streak, wing, star. Each stage adds 12 to the
 * length, so a base of 76 becomes 100 at stage 2, and the shed feathers scale with it.
 */
function raven(shot: Shot, main: number, dark: number, baseLength: number): void {
  const { r, a, stage } = shot;
  const length = baseLength + 12 * stage;
  underTrail(shot, length, 12 + r, dark, 0.95);
  shot.streak(length, 8 + 1.4 * r, main);
  shot
    .sprite('slash_01', -r)
    .size(8 * r)
    .tint(main)
    .point(a)
    .go();
  // The star is the one part that depends on whose shot it is: veil for own shots, the main colour
  // for others.
  shot.glow(4 * r, shot.own ? P.veil : main, 0.9, 'star_04');
  if (shot.ageStep(0.03))
    shot
      .sprite('trace_04', -10)
      .solid()
      .life(0.3 + 0.05 * stage)
      .size(0.3 * length, 0.2 * length)
      .tint(dark, main)
      .alpha(0.7)
      .toward(a, 8)
      .stretch(3)
      .go();
}

/**
 * Serves as nightraven's ending and as the first half of thornravenDie, so changes here reach both
 * species.
 */
function ravenDie(shot: Shot): void {
  shot
    .at('circle_05', 22)
    .solid()
    .life(0.4)
    .size(3 * shot.r, 8 * shot.r)
    .tint(P.night)
    .alpha(0.9)
    .go();
  shot.groundFlash(4, 26 + 3 * shot.r, 0.3, P.nightRim);
  scatter(shot, 3, FEATHERS);
}

function thornravenDie(shot: Shot): void {
  ravenDie(shot);
  // The 0.78 is about an eighth of a turn, which sets the quills off the line of flight.
  starburst(shot, 4, QUILLS, shot.a + 0.78);
}

/**
 * The shades go first as a dark backing, then the orb, then the rings and sparks over it. Turning
 * angles include the id, so rifts side by side are not in step.
 */
function rift(shot: Shot): void {
  const { v, x, y, h, r, t, stage } = shot;
  shot.shade((stage === 2 ? 16 : 13) * r, P.voidRing, 0.75);
  shot.shade(9 * r, P.voidCore);
  shot.shade(5.6 * r, P.voidCore, 1, 'smoke_08');
  voidOrb(v, x, y, h, 6 * r, SHADOW, t);
  // Only a slowing rift older than 0.5 opens a vortex on the floor. Its size is a fixed 110,
  // whatever the radius.
  if (shot.p.decel > 0 && shot.age > 0.5) floorVortex(v, x, y, 110, SHADOW, t);
  shot
    .sprite('sha_ring')
    .size(9 * r)
    .turn(6 * t + shot.id)
    .go();
  // The second ring is wider, fainter and turns the other way, and appears from stage 1.
  if (stage >= 1)
    shot
      .sprite('sha_ring')
      .size(11 * r)
      .tint(P.voidRing)
      .alpha(0.7)
      .turn(-4 * t + shot.id)
      .go();
  // One spark with v.qk below 0.75, otherwise three. The step of 2.09 radians is a third of a
  // turn, so three sparks circle evenly spaced, each breathing between 3 and 4.2 radii from the
  // centre.
  for (let spark = v.qk < 0.75 ? 1 : 3; spark > 0; spark--)
    shot
      .sprite('spark_05')
      .away(7 * t + 2.09 * spark, r * (3.6 - 0.6 * Math.sin(3 * t + spark)))
      .size(2.2 * r)
      .tint(P.galeHot)
      .go();
}

/** Once at rest it shows a beacon, so that nobody walks into it unwarned. */
function sporeMine(shot: Shot): void {
  const { x, y, h, r, t, id } = shot;
  // Small mines are drawn as if their radius were 8, so they stay visible: a radius of 5 gives
  // 8.4, a radius of 10 gives 10.5.
  const size = 1.05 * Math.max(8, r);
  // Worked out again on each draw and stored nowhere, so a mine that is set moving again loses its
  // beacon at once.
  const rests = shot.speed < MINE_RESTS_BELOW;
  const throb = 0.5 + 0.5 * shot.wave(6);
  shot.shade(6 * size, P.night, 0.75);
  shot
    .sprite('smoke_05')
    .solid()
    .size(3.8 * size)
    .tint(P.nightRim)
    .turn(0.6 * t + id)
    .go();
  shot
    .at('smoke_05', h + 3)
    .solid()
    .size(2.7 * size)
    .tint(P.bone2)
    .turn(-0.8 * t + id)
    .go();
  shot
    .at('star_04', h + 6)
    .size((rests ? 4.2 : 2.4) * size)
    .tint(P.bone2)
    .alpha(0.6 + 0.4 * throb)
    .go();
  // The beacon is a throbbing mark on the ground and an upright streak 46 tall. The streak is
  // pushed with raw numbers in which height is the second of each three.
  if (rests) {
    shot.mark(x, y, 1.6 * size, shot.warning(P.graveRim), 0.4 + 0.35 * throb);
    shot.streaks.push(x, h + 46, y, 0, 46, 0, 4 + 2 * throb, P.graveRim);
  }
  // A resting mine gives off spores half as often or less, but they last longer and only rise. In
  // flight they are also sent backwards by 30.
  if (shot.pulse(rests ? 0.12 : 0.05))
    shot
      .sprite('circle_05')
      .away(anyAngle(), 0.8 * size)
      .life(rests ? 0.9 : 0.5)
      .size(1.4 * r, 2)
      .tint(P.bone2, P.graveRim)
      .toward(shot.a, rests ? 0 : -30)
      .rise(30)
      .go();
  // The wake of smoke is for flight only and stops once the mine rests.
  if (!rests && shot.pulse(0.07))
    shot
      .sprite('smoke_05')
      .solid()
      .life(0.6)
      .size(2 * size, 3.4 * size)
      .tint(P.bone2)
      .alpha(0.35)
      .tumble()
      .go();
}
