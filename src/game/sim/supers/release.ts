// The end of a super's wind-up: its row is performed, announced, and echoed by a prismatic caster.
import { TAU } from '../../core/numbers';
import { own } from '../../core/own';
import { kitOf, type SuperRow } from '../hooks/super-kit';
import { spawn } from '../shots/spawn';
import type { DuelState, Fighter } from '../types';
import { SUPERS } from './classic';
import { castEcho } from './echo';

const SHOWN_ACTIVE_FOR = 3;
const NOVA_SHOTS = 12;

/** For a fighter whose species has no super of its own. */
const NOVA: SuperRow = {
  name: 'Nova',
  fn(state, caster) {
    const shot = { r: 9, spd: caster.projSpeed * 0.9, dmg: Math.round(caster.projDmg * 1.5) };
    for (let k = 0; k < NOVA_SHOTS; k++) spawn(state, caster, (k / NOVA_SHOTS) * TAU, shot);
  },
};

export function superRowOf(state: DuelState, fighter: Fighter): SuperRow {
  const kit = kitOf(state);
  return (kit ? own(kit.SUPERS2, fighter.sp) : undefined) ?? own(SUPERS, fighter.sp) ?? NOVA;
}

export function useSuper(state: DuelState, caster: Fighter): void {
  if (!caster.alive) return;
  caster.superReady = false;
  caster.superCharge = 0;
  caster.superActiveT = SHOWN_ACTIVE_FOR;
  const row = superRowOf(state, caster);
  row.fn(state, caster);
  const { x, y } = caster._superVfxPos ?? caster;
  caster._superVfxPos = null;
  state.events.push({
    type: 'super',
    nv: row.nv ?? 0,
    idx: caster.idx,
    name: row.name,
    x,
    y,
    prism: caster.prism,
  });
  // A super that was given back has no echo, or it could be echoed for free again and again.
  if (caster.prismEcho.length > 0 && !caster.superReady) castEcho(state, caster, { x, y });
}
