// How Gravemoth's shots fly and end.
import { anyAngle, between, plusMinus } from '../../../chance';
import type { DrawSet, Shot } from '../../shot';
import { type Burst, scatter } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';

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

/**
 * Gas on the ground. In both layers the clouds of several spores melt into one, so that one line runs round all of them.
 * Widths are in the shot's radii; a faint puff drifts along the edge.
 */
const GAS = { rim: 3.5, body: 3.1, alpha: 0.5, turns: 0.5, growsIn: 0.25, thinsIn: 0.3 } as const;
const PUFF = { width: 1.2, away: 1.1, alpha: 0.3 } as const;

export const GRAVEMOTH_DRAWS: DrawSet = {
  gravemoth: {
    replace: true,
    draw(shot) {
      const { radius } = shot;
      shot.shade(10 * radius, PALETTE.paleBone, 0.7, 'smoke_05');
      shot.glow(12 * radius, PALETTE.graveRim, 0.6, 'circle_03');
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
        .life(0.7)
        .size(6 * shot.radius)
        .tint(PALETTE.paleBone)
        .alpha(0.45)
        .go();
      shot.groundFlash(2 * shot.radius, 5 * shot.radius, 0.5, PALETTE.graveRim, 0.3);
    },
  },
  'gravemoth:dust': {
    replace: true,
    draw: gas,
    trail() {},
    impact(shot) {
      shot
        .at('smoke_05', 8)
        .solid()
        .life(0.3)
        .size(2.2 * shot.radius, shot.radius)
        .tint(PALETTE.spore)
        .alpha(0.5)
        .rise(20)
        .go();
    },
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

function gas(shot: Shot): void {
  const { radius, clock, id } = shot;
  const size = radius * shot.grown(GAS.growsIn) * shot.fade(GAS.thinsIn);
  const turn = GAS.turns * clock + id;
  shot
    .at('smoke_08', 2)
    .flat()
    .solid()
    .size(GAS.rim * size)
    .tint(shot.warning(PALETTE.sporeRim))
    .alpha(GAS.alpha)
    .turn(turn)
    .go();
  shot
    .at('smoke_08', 2)
    .flat()
    .size(GAS.body * size)
    .tint(PALETTE.sporeGas)
    .alpha(GAS.alpha)
    .turn(turn)
    .go();
  shot
    .at('smoke_05', 8)
    .solid()
    .away(turn, PUFF.away * size)
    .size(PUFF.width * size)
    .tint(PALETTE.spore)
    .alpha(PUFF.alpha)
    .turn(id)
    .go();
}

/** Once at rest it shows a beacon, so that nobody walks into it unwarned. */
function sporeMine(shot: Shot): void {
  const { x, y, height, radius, clock, id } = shot;
  const size = 1.05 * Math.max(8, radius);
  const rests = shot.speed < MINE_RESTS_BELOW;
  const throb = 0.5 + 0.5 * shot.wave(6);
  shot
    .sprite('smoke_08')
    .solid()
    .size(4 * size)
    .tint(PALETTE.sporePod)
    .alpha(0.95)
    .turn(0.6 * clock + id)
    .go();
  shot.glow((3.4 + 0.5 * throb) * size, PALETTE.spore);
  shot
    .at('star_04', height + 6)
    .size((rests ? 4.2 : 2.4) * size)
    .tint(PALETTE.spore)
    .alpha(0.6 + 0.4 * throb)
    .go();
  if (rests) {
    shot.mark(x, y, 1.6 * size, shot.warning(PALETTE.sporeRim), 0.4 + 0.35 * throb);
    shot.streaks.push(x, height + 46, y, 0, 46, 0, 4 + 2 * throb, PALETTE.spore);
  }
}

function shedSpores(shot: Shot): void {
  if (!shot.pulse(0.12)) return;
  shot
    .sprite('circle_05')
    .away(anyAngle(), shot.radius)
    .life(0.6)
    .size(1.2 * shot.radius, 2)
    .tint(PALETTE.spore, PALETTE.sporeGas)
    .rise(30)
    .go();
}
