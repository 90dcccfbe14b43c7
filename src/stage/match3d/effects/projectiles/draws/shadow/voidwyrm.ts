// How Voidwyrm's shots fly and end.
import { flatColor } from '../../../kits';
import type { DrawSet, Shot } from '../../shot';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';
import { MOONLIGHT } from './parts';

/** The hole in the shot's radii: its rim, what turns in its depth, and the light on its upper left. */
const HOLE = { width: 7.4, opensIn: 0.12, depth: 0.66, turns: 5, light: 0.46, aside: 0.25 } as const;
const RIM = flatColor(0xb49cff);
const DEPTH = 0x7d4ff0;
const UPPER_LEFT = -0.75 * Math.PI;
/** Once the shot slows down it draws fighters in, from as far as the swirl on the ground reaches. */
const PULL = { from: 0.5, reach: 110, alpha: 0.24, color: 0x5420c0, turns: 2.4 } as const;
const SHUTS_IN = 0.25;

export const VOIDWYRM_DRAWS: DrawSet = {
  voidwyrm: {
    replace: true,
    body: ({ radius }) => HOLE.width * radius,
    draw: rift,
    trail() {},
    impact(shot) {
      shot
        .at('sha_ring', 24)
        .life(0.2)
        .size(HOLE.width * shot.radius, shot.radius)
        .tint(PALETTE.voidRing)
        .alpha(0.9)
        .go();
    },
  },
};

function rift(shot: Shot): void {
  const { radius, clock, id } = shot;
  const open = shot.grown(HOLE.opensIn) * shot.fade(SHUTS_IN);
  const width = HOLE.width * radius * open;
  if (shot.projectile.decel > 0 && shot.age > PULL.from) drawIn(shot, open);
  shot.sprite('sha_pit').solid().size(width).tint(RIM).go();
  shot
    .sprite('twirl_02')
    .size(HOLE.depth * width)
    .tint(DEPTH)
    .turn(HOLE.turns * clock + id)
    .go();
  shot
    .sprite('slash_02')
    .away(UPPER_LEFT, HOLE.aside * width)
    .size(HOLE.light * width)
    .tint(MOONLIGHT)
    .unlined()
    .turn(Math.PI / 4)
    .go();
}

function drawIn(shot: Shot, open: number): void {
  shot
    .at('twirl_02', 2)
    .flat()
    .solid()
    .size((2 * PULL.reach * open) / shot.flightFit)
    .tint(PULL.color)
    .alpha(PULL.alpha)
    .turn(PULL.turns * shot.clock + shot.id)
    .go();
}
