// Summoned crows: a clean crescent of moonlight under each dark bird, and a burst of feathers where it strikes.
import type { Minion, Point } from '../../../../game/sim';
import { anyAngle, between } from '../chance';
import type { EffectTools } from '../effect-tools';
import { flatColor, WHITE } from '../kits';
import type { Brush } from '../particles/brush';

const WINGS = { width: 165, beat: 0.08, edge: 1.14 } as const;
const CREAM = flatColor(0xfff6e0);
const MAGENTA = flatColor(0xff2fb4);
const FEATHERS = 9;

/** All edges lie under all wings, so that a flock has one outline. */
export function crowWings(vfx: EffectTools, minions: readonly Minion[], clock: number): void {
  for (const minion of minions)
    if (minion.kind === 'crow')
      wings(vfx, minion, WINGS.edge * WINGS.width, clock)
        .tint(MAGENTA)
        .go();
  for (const minion of minions)
    if (minion.kind === 'crow') wings(vfx, minion, WINGS.width, clock).tint(CREAM).unlined().go();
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

/** Where they come from, and where one strikes. */
export function featherBurst({ vfx, x, y }: Point & { vfx: EffectTools }): void {
  vfx.sprite('star_08', x, y, 40).life(0.16).size(120, 210).tint(WHITE).go();
  for (let left = vfx.count(FEATHERS); left > 0; left--)
    vfx
      .sprite('slash_01', x, y, 40)
      .solid()
      .life(between(0.45, 0.7))
      .size(34, 22)
      .tint(CREAM, MAGENTA)
      .toward(anyAngle(), between(180, 420))
      .rise(between(60, 220), 500)
      .drag(2.4)
      .tumble(9)
      .go();
}
