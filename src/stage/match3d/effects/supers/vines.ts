// The vine that Swampserpent throws at a foe, and swings it round by.
import type { DuelState, Fighter, Point } from '../../../../game/sim';
import { ACROSS } from '../directions';
import type { EffectTools } from '../effect-tools';
import { elementKit } from '../kits';

const VINE = { width: 10, sway: 4, height: 34 } as const;
/** The painted leaf lies slantwise; `upright` turns its tip to the top. */
const LEAVES = { apart: 30, size: 44, lean: 0.9, off: 20, upright: Math.PI / 4 } as const;

export function catchingVines(vfx: EffectTools, { fighters, projectiles, effects }: DuelState): void {
  for (const { shape, ownerIdx, x, y } of projectiles)
    if (shape === 'super') throwVine(vfx, fighters[ownerIdx], { x, y });
  for (const effect of effects)
    if (effect.kind === 'link') throwVine(vfx, fighters[effect.o], fighters[effect.b]);
}

function throwVine(vfx: EffectTools, holder: Fighter | undefined, end: Point): void {
  if (holder?.sp !== 'swampserpent') return;
  const { x, y } = holder;
  const heading = Math.atan2(end.y - y, end.x - x);
  const length = Math.hypot(end.x - x, end.y - y);
  vfx.strandsSolid
    .span(x, y, VINE.height, end.x, end.y, VINE.height)
    .bolt(VINE.width, VINE.sway, elementKit('mud').accent);
  for (let along = LEAVES.apart, side = 1; along < length; along += LEAVES.apart, side = -side)
    vfx
      .sprite('nat_leaf', x, y, VINE.height)
      .solid()
      .away(heading, along)
      .away(heading + side * ACROSS, LEAVES.off)
      .size(LEAVES.size)
      .point(heading + side * LEAVES.lean)
      .turn(LEAVES.upright)
      .go();
}
