// The vine that Swampserpent throws at a foe, and swings it round by.
import type { DuelState, Fighter, Point } from '../../../../game/sim';
import { ACROSS } from '../directions';
import type { EffectTools } from '../effect-tools';
import { elementKit } from '../kits';

const VINE = { width: 10, sway: 4, height: 34 } as const;
/** The painted leaf lies slantwise; `upright` turns its tip to the top. */
const LEAVES = { apart: 44, size: 40, lean: 0.9, off: 18, upright: Math.PI / 4 } as const;
/** Leaves like fingers at the vine's end: spread as it flies, and closed round what it holds. */
const HAND = { leaves: 5, size: 84, off: 34, open: 0.52, closed: 0.95 } as const;
/** Two fighters wide. */
const SPLASH = { after: 0.36, from: 70, to: 170, crown: 120 } as const;

/** When a fighter was last held. */
const heldAt = new WeakMap<Fighter, number>();

export function catchingVines(
  vfx: EffectTools,
  { fighters, projectiles, effects }: DuelState,
  clock: number,
): void {
  for (const { shape, ownerIdx, x, y } of projectiles)
    if (shape === 'super' && throwsVines(fighters[ownerIdx]))
      throwVine(vfx, fighters[ownerIdx], { x, y }, HAND.open);
  for (const effect of effects) {
    if (effect.kind !== 'link' || !throwsVines(fighters[effect.o])) continue;
    const held = fighters[effect.b];
    throwVine(vfx, fighters[effect.o], held, HAND.closed);
    heldAt.set(held, clock);
  }
  for (const fighter of fighters) {
    if (!(clock - (heldAt.get(fighter) ?? clock) > SPLASH.after)) continue;
    heldAt.delete(fighter);
    splash(vfx, fighter);
  }
}

function throwsVines(fighter: Fighter | undefined): boolean {
  return fighter?.sp === 'swampserpent';
}

/** Where the fighter lands that was flung away. */
function splash(vfx: EffectTools, { x, y }: Fighter): void {
  vfx.sprite('water_foam', x, y, 3).flat().solid().life(0.5).size(SPLASH.from, SPLASH.to).alpha(1).go();
  vfx
    .sprite('water_crown', x, y, 24)
    .solid()
    .life(0.3)
    .size(0.6 * SPLASH.crown, SPLASH.crown)
    .go();
}

function throwVine(vfx: EffectTools, holder: Fighter, end: Point, grip: number): void {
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
  for (let leaf = 0; leaf < HAND.leaves; leaf++) {
    const side = leaf - (HAND.leaves - 1) / 2;
    vfx
      .sprite('nat_leaf', end.x, end.y, VINE.height)
      .solid()
      .away(heading + side * grip, HAND.off)
      .size(HAND.size)
      .point(heading + side * grip)
      .turn(LEAVES.upright)
      .go();
  }
}
