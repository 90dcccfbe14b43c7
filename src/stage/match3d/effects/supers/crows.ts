// Summoned crows: dark wings with a rim of moonlight under each bird, and where it strikes, a magenta cut in the dark.
import type { Minion, Point } from '../../../../game/sim';
import { anyAngle, between, plusMinus } from '../chance';
import type { EffectTools } from '../effect-tools';
import { flatColor, WHITE } from '../kits';
import type { Brush } from '../particles/brush';

const WINGS = { width: 165, beat: 0.08, edge: 1.14, color: 0x4a1fa8, rim: flatColor(0xe9dcff) } as const;
const CREAM = flatColor(0xfff6e0);
const MAGENTA = flatColor(0xff2fb4);
const FEATHERS = { cast: 9, strike: 18 } as const;
/** Two fighters wide. */
const CUT = {
  width: 200,
  seconds: 0.24,
  layers: [
    ['slash_02', flatColor(0xf01fa8), 1],
    ['slash_03', flatColor(0xffd6f4), 0.84],
  ],
} as const;
const GLOOM = { width: 330, seconds: 0.2, color: 0x0a0320 } as const;

/** All edges lie under all wings, so that a flock has one outline. */
export function crowWings(vfx: EffectTools, minions: readonly Minion[], clock: number): void {
  for (const minion of minions)
    if (minion.kind === 'crow')
      wings(vfx, minion, WINGS.edge * WINGS.width, clock)
        .tint(WINGS.rim)
        .go();
  for (const minion of minions)
    if (minion.kind === 'crow') wings(vfx, minion, WINGS.width, clock).tint(WINGS.color).unlined().go();
}

function wings(vfx: EffectTools, { id, x, y, a }: Minion, width: number, clock: number): Brush {
  return vfx
    .sprite('slash_02', x, y, 3)
    .flat()
    .solid()
    .away(a, -0.1 * WINGS.width)
    .size(width * (1 + WINGS.beat * Math.sin(16 * clock + id)))
    .point(a);
}

/** Where they come from. */
export function featherBurst({ vfx, x, y }: Point & { vfx: EffectTools }): void {
  vfx.sprite('star_08', x, y, 40).life(0.16).size(120, 210).tint(WHITE).go();
  feathers(vfx, x, y, FEATHERS.cast);
}

/** Where one strikes. The cuts of a flock face away from whoever sent it, so that they stay one crescent. */
export function crowStrike({ vfx, x, y, sender }: Point & { vfx: EffectTools; sender: Point }): void {
  vfx
    .sprite('circle_05', x, y, 2)
    .flat()
    .solid()
    .life(GLOOM.seconds)
    .size(GLOOM.width)
    .tint(GLOOM.color)
    .alpha(0.9, 0.5)
    .go();
  const heading = Math.atan2(y - sender.y, x - sender.x) + plusMinus(0.3);
  for (const [sprite, tint, share] of CUT.layers)
    vfx
      .sprite(sprite, x, y, 40)
      .solid()
      .life(CUT.seconds)
      .size(0.8 * share * CUT.width, share * CUT.width)
      .tint(tint)
      .point(heading)
      .go();
  feathers(vfx, x, y, FEATHERS.strike);
}

function feathers(vfx: EffectTools, x: number, y: number, count: number): void {
  for (let left = vfx.count(count); left > 0; left--)
    vfx
      .sprite('slash_01', x, y, 40)
      .solid()
      .life(between(0.45, 0.7))
      .size(34, 22)
      .tint(left % 2 === 0 ? CREAM : WINGS.color, MAGENTA)
      .toward(anyAngle(), between(180, 420))
      .rise(between(60, 220), 500)
      .drag(2.4)
      .tumble(9)
      .go();
}
