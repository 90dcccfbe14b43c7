// The bold shape of a super that stays: under a summoned helper, along a fence, round a fighter who changed form.
// The things themselves are small, and without it such a super would look weaker than a plain attack.
import type { DuelState, Fighter, Minion, ZoneEffect } from '../../../../game/sim';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { SIDES } from '../directions';
import type { EffectTools } from '../effect-tools';
import { elementKit } from '../kits';
import type { SpriteName } from '../particles/sprites';
import { crowWings } from './crows';
import { form } from './forms';
import { herdStreaks } from './herd';
import { magmaMine } from './mines';
import { drawStrikes } from './strikes';
import { catchingVines } from './vines';

/** Widths on the ground; a fighter with its ring is about 80 wide. */
const WIDTH = {
  turret: 210,
  totem: 300,
  crown: 84,
  ghost: 112,
  shroom: 112,
  postInRadii: 3.6,
  cageInRadii: 2.35,
  cageBar: 104,
  fenceBolt: 190,
  fenceEnd: 92,
} as const;
const TURRET_TOP = 96;
const FENCE_FLICKERS = 9;

export function drawPresences(vfx: EffectTools, state: DuelState, clock: number): void {
  const { minions, fighters, effects } = state;
  let cage: Minion['cage'];
  for (const minion of minions) {
    if (minion.kind === 'turret' || minion.kind === 'totem') turret(vfx, minion, clock);
    else if (minion.kind === 'post') {
      if (fighters[minion.o].sp === 'irongrove') cageBar(vfx, minion);
      // Another player's page is not told of the cage that a post belongs to.
      if (!minion.cage) onGround(vfx, 'shock_ring', minion, WIDTH.postInRadii * minion.r, minion.id);
      else if (minion.cage.x !== cage?.x || minion.cage.y !== cage.y) cageFloor(vfx, minion.cage);
      cage = minion.cage;
    } else if (minion.kind === 'shroom') onGround(vfx, 'nat_moss', minion, WIDTH.shroom, minion.id);
    else if (minion.kind === 'ghost') onGround(vfx, 'sha_ring', minion, WIDTH.ghost, 4 * clock + minion.id);
  }
  for (const fighter of fighters) {
    const seen = fighter.alive && ((!fighter.hidden && fighter.invisibleT <= 0) || fighter.idx === heroRef.i);
    if (seen && fighter.formT > 0) form(vfx, state, fighter, clock);
  }
  crowWings(vfx, minions, clock);
  herdStreaks(vfx, minions, clock);
  catchingVines(vfx, state, clock);
  drawStrikes(vfx, state);
  for (const effect of effects)
    if (effect.kind !== 'zone') continue;
    else if (effect.mode === 'fence') fence(vfx, effect, clock);
    else if (effect.mode === 'mine') magmaMine(vfx, state, effect, clock);
}

function onGround(
  vfx: EffectTools,
  sprite: SpriteName,
  at: Minion | Fighter,
  width: number,
  turn: number,
): void {
  vfx.sprite(sprite, at.x, at.y, 3).flat().solid().size(width).turn(turn).go();
}

function turret(vfx: EffectTools, minion: Minion, clock: number): void {
  const beat = 1 + 0.05 * Math.sin(7 * clock);
  // The one totem is a crystal, whatever its owner's element, and its rune covers what it heals and slows.
  if (minion.kind === 'totem') {
    vfx
      .sprite('rune_ice', minion.x, minion.y, 3)
      .flat()
      .solid()
      .size(WIDTH.totem)
      .alpha(0.7)
      .turn(0.6 * clock)
      .go();
    return;
  }
  const stormy = minion.ty === 'storm';
  onGround(vfx, stormy ? 'storm_orb' : 'nat_burst', minion, WIDTH.turret * beat, 0.9 * clock);
  vfx
    .sprite(stormy ? 'storm_orb' : 'nat_burst', minion.x, minion.y, TURRET_TOP)
    .solid()
    .size(WIDTH.crown / beat)
    .turn(-2 * clock)
    .go();
}

/** One ring under all posts of a cage. */
function cageFloor(vfx: EffectTools, { x, y, r }: NonNullable<Minion['cage']>): void {
  vfx
    .sprite('circle_03', x, y, 3)
    .flat()
    .solid()
    .size(WIDTH.cageInRadii * r)
    .go();
}

function cageBar(vfx: EffectTools, { x, y }: Minion): void {
  vfx
    .sprite('star_06', x, y, 0.45 * WIDTH.cageBar)
    .solid()
    .size(WIDTH.cageBar)
    .tint(elementKit('iron').hot)
    .go();
}

function fence(vfx: EffectTools, { x, y, x2 = x, y2 = y }: ZoneEffect, clock: number): void {
  const along = Math.atan2(y2 - y, x2 - x);
  const flipped = Math.floor(FENCE_FLICKERS * clock) % 2;
  const { hot } = elementKit('storm');
  for (const side of SIDES) {
    const [endX, endY] = side < 0 ? [x, y] : [x2, y2];
    vfx
      .sprite('storm_orb', endX, endY, 46)
      .solid()
      .size(WIDTH.fenceEnd)
      .turn(4 * side * clock)
      .go();
    vfx
      .sprite('storm_bolt', (x + x2) / 2, (y + y2) / 2, 30 + 12 * side)
      .solid()
      .size(WIDTH.fenceBolt)
      .tint(hot)
      .point(along + Math.PI * (flipped + side / 2))
      .go();
  }
}
