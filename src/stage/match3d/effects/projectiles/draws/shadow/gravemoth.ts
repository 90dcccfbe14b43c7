// How Gravemoth's shots fly and end.
import { anyAngle, between, plusMinus } from '../../../chance';
import { fitSize } from '../../../fit/hit-fit';
import { colorOf } from '../../../kits';
import type { Brush } from '../../../particles/brush';
import type { DrawSet, Shot } from '../../shot';
import { type Burst, scatter } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';

/**
 * The limit for shot.speed below which sporeMine stops the spin and shows its warning.
 */
const MINE_RESTS_BELOW = 30;
const MOTH_DUST: Burst = {
  sprite: 'circle_05',
  from: PALETTE.spore,
  to: PALETTE.sporeGas,
  speed: 80,
  life: 0.5,
  size: 12,
  lift: 50,
};

/** It settles to a pool, darker than snow and grass and duller than all who fight. */
const POISON = { radius: 1.4, color: colorOf(0x1c8a56), cover: 0.96, growsIn: 0.25, driesIn: 0.3 } as const;

/** Sizes are in its radii; `length` is over the sprite's own. */
const POD = { size: 3, seam: 1.5, length: 0.7, spin: 7, restsAt: 7 } as const;

export const GRAVEMOTH_DRAWS: DrawSet = {
  gravemoth: {
    replace: true,
    draw(shot) {
      const { radius } = shot;
      shot.shade(10 * radius, PALETTE.paleBone, 0.7, 'smoke_05');
      shot.glow(12 * radius, PALETTE.graveRim, 0.6, 'circle_03');
      // The count is taken once per pulse: two motes at stage 0, four at stage 2.
      for (let left = shot.pulse(0.06) ? 2 + shot.stage : 0; left > 0; left--)
        shot
          .at('circle_05', shot.height + plusMinus(10))
          .away(anyAngle(), between(0, 2.2 * radius))
          .life(0.35)
          .size(1.4 * radius, 2)
          .tint(PALETTE.paleBone, PALETTE.graveRim)
          .rise(24)
          .go();
    },
    impact(shot) {
      shot
        .at('smoke_05', 22)
        .solid()
        .life(0.4)
        .size(4 * shot.radius, 2 * shot.radius)
        .tint(PALETTE.paleBone)
        .alpha(0.45)
        .go();
      shot.groundFlash(2 * shot.radius, 5 * shot.radius, 0.5, PALETTE.graveRim, 0.3);
    },
  },
  'gravemoth:dust': {
    replace: true,
    draw: poison,
    // Deliberately empty along with impact: the pool neither sheds anything nor bursts, since
    // poison itself shrinks it at the end.
    trail() {},
    impact() {},
  },
  'gravemoth:sporemine': {
    replace: true,
    draw: sporeMine,
    trail: shedSpores,
    impact(shot) {
      shot
        .at('smoke_05', 22)
        .solid()
        .life(0.3)
        .size(4 * shot.radius, 2 * shot.radius)
        .tint(PALETTE.spore)
        .alpha(0.6)
        .go();
      scatter(shot, 4, MOTH_DUST);
    },
  },
};

/**
 * Issues the pool anew on each draw into the shared danger zones instead of painting sprites. The
 * id as seed gives each pool a value that stays the same from one draw to the next.
 */
function poison(shot: Shot): void {
  const { radius, cover, color, growsIn, driesIn } = POISON;
  // Growth and fading are multiplied, so either one at zero brings the pool to nothing. Fully
  // grown, a shot of radius 20 makes a pool of 28 before fitSize.
  const size = radius * shot.radius * shot.grown(growsIn) * shot.fade(driesIn);
  shot.vfx.zones.dangers.add(shot.x, shot.y, fitSize(size), color, { cover, seed: shot.id, foes: !shot.own });
}

/** A pod with a glowing seam. Once at rest it lies on its shade and glints, so that nobody walks into it unwarned. */
function sporeMine(shot: Shot): void {
  const { radius, clock, id } = shot;
  const rests = shot.speed < MINE_RESTS_BELOW;
  const throb = 0.5 + 0.5 * shot.wave(6);
  // In flight the angle follows the clock. At rest only the id remains, so pods lie still, each at
  // its own angle.
  const turn = rests ? id : id + POD.spin * clock;
  if (rests) {
    // Writes to the shot itself, and must come before the pod and the star are drawn, as the star
    // reads the height again.
    shot.height = POD.restsAt;
    shot.hazard(radius);
    // That says it already, and a pod is small.
    shot.vfx.foeShot = false;
  }
  // Body first, then the seam at half its size with the same turn, so the seam stays centred on
  // the pod.
  podPart(shot, POD.size, turn).tint(PALETTE.sporePod).go();
  podPart(shot, POD.seam, turn).tint(PALETTE.spore).unlined().go();
  // The throb moves size and alpha together, and the star lies 4 above the pod.
  shot
    .at('star_04', shot.height + 4)
    .size((1.4 + throb) * radius)
    .tint(PALETTE.spore)
    .alpha(0.4 + 0.4 * throb)
    .go();
}

/**
 * Returns an unfinished brush. The caller has to add the tint and call go.
 */
function podPart(shot: Shot, size: number, turn: number): Brush {
  return shot
    .sprite('slash_01')
    .solid()
    .size(size * shot.radius)
    .stretch(POD.length)
    .turn(turn);
}

/**
 * Does not look at the speed, so nothing here stops the spores once the mine rests.
 */
function shedSpores(shot: Shot): void {
  if (!shot.pulse(0.12)) return;
  shot
    .sprite('circle_05')
    .away(anyAngle(), shot.radius)
    .life(0.35)
    .size(0.8 * shot.radius, 2)
    .tint(PALETTE.spore, PALETTE.sporeGas)
    .rise(30)
    .go();
}
