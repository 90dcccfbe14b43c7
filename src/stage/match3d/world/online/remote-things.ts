// Rebuilds projectiles, zones, links and minions from a record's rows. Each keeps its identity from record to record,
// because the effects hang their own state on it.
import { finiteOr } from '../../../../game/core/numbers';
import { isRecord, withFields } from '../../../../game/core/records';
import type {
  DuelEffect,
  DuelState,
  EffectRow,
  Minion,
  MinionRow,
  Projectile,
  ProjectileRow,
  ZoneExtras,
  ZoneRow,
} from '../../../../game/sim';
import { blankShot } from '../../../../game/sim';
import { allFinite, isIndexOf, rowsOf, takeNumbers } from './checked';

/** What only the simulation needs of them. */
const LINK_AT_REST = {
  ang: 0,
  sw: 0,
  stuck: 0,
  snapDmg: 0,
  pullSpd: 0,
  stopD: 0,
  root: 0,
  rad: 0,
  swingT: 0,
  w: 0,
  fling: 0,
};
const MINION_AT_REST = { spd: 0, turn: 0, dmg: 0, every: 0, cd: 0, n: 0, seen: 0 };
const MINION_FLASH = 0.12;
/**
 * A link whose mode is not listed here is dropped.
 */
const LINK_MODES = ['pull', 'leash', 'swing'] as const;

/**
 * Shots are matched by id, and a known one is updated in place. Those without a valid row in this
 * record disappear, since the list is built anew.
 */
export function takeProjectiles(state: DuelState, rows: readonly ProjectileRow[] | undefined): void {
  const known = new Map(state.projectiles.map((shot) => [shot.id, shot]));
  state.projectiles = rowsOf(rows)
    .filter((row) => isRecord(row) && allFinite(row.id, row.x, row.y))
    .map((row) => updateShot(known.get(row.id) ?? blankShot(), row));
}

/**
 * Effects and minions share one list of rows. The former ones are gathered before both lists are
 * emptied, or nothing could keep its identity.
 */
export function takeEffects(state: DuelState, rows: readonly EffectRow[]): void {
  const unclaimed = new Set(state.effects);
  const knownMinions = new Map(state.minions.map((minion) => [minion.id, minion]));
  state.effects = [];
  state.minions = [];
  for (const row of rowsOf(rows)) {
    // The owner is checked here for all kinds, so later code may use o as an index into the
    // fighters.
    if (!isRecord(row) || !isIndexOf(state.fighters, row.o) || !allFinite(row.t)) continue;
    if (row.k === 'mn') {
      if (allFinite(row.id, row.x, row.y, row.a, row.r, row.hp, row.mh))
        state.minions.push(withFields(knownMinions.get(row.id) ?? {}, minionOf(row)));
      continue;
    }
    const effect = effectOf(row, state);
    // The new values are written onto the former object, so whatever refers to it goes on seeing
    // the same effect.
    if (effect) state.effects.push(withFields(claimFormerSelf(effect, unclaimed) ?? {}, effect));
  }
}

function updateShot(shot: Projectile, row: ProjectileRow): Projectile {
  const { id, x, y, vx, vy, r } = row;
  // A velocity or radius that is not a finite number keeps the shot's earlier value, but an absent
  // hitR becomes 0.
  takeNumbers(shot, { id, x, y, vx, vy, r, ownerIdx: row.o, hitR: row.hitR ?? 0 });
  shot.type = String(row.type);
  shot.shape = String(row.shape);
  shot.wave = Boolean(row.w);
  return shot;
}

/**
 * Gives undefined for an unknown kind or an unusable measure, and takeEffects then leaves the row
 * out.
 */
function effectOf(row: Exclude<EffectRow, MinionRow>, state: DuelState): DuelEffect | undefined {
  const { o, t } = row;
  switch (row.k) {
    case 'zone':
      return allFinite(row.x, row.y, row.r, row.mt) ? zoneOf(row) : undefined;
    case 'prismfield': {
      const { x, y, r, mt } = row;
      return allFinite(x, y, r, mt)
        ? { kind: row.k, o, t, x, y, r, maxT: mt, type: String(row.ty), dps: 0, status: null }
        : undefined;
    }
    case 'link': {
      // Gives the entry of the fixed list or undefined, so whatever text the row holds goes no
      // further.
      const mode = LINK_MODES.find((known) => known === row.md);
      const sound = mode && isIndexOf(state.fighters, row.b) && allFinite(row.mt);
      return sound
        ? { ...LINK_AT_REST, kind: row.k, o, t, b: row.b, mode, maxT: row.mt, len: finiteOr(row.len, 0) }
        : undefined;
    }
    case 'firebreath':
    case 'poisonmist': {
      // The row has no direction, so it is read from the owner's aim. The fighter rows must
      // therefore be copied first, or the cone points where the owner aimed one record ago.
      const cone = { kind: row.k, o, t, coneLen: row.len, half: row.ha, lastDir: state.fighters[o].aim };
      return allFinite(row.len, row.ha)
        ? { ...cone, dps: 0, immuneInvinc: false, expire: {}, victims: [] }
        : undefined;
    }
  }
}

function zoneOf(row: ZoneRow): DuelEffect {
  const { o, t, x, y, r, x2, y2, w } = row;
  const delay = finiteOr(row.dt, 0);
  // A blast with dl at 0.4 is neither on nor fired, and at 0 it is both. An absent dl counts as 0.
  const armed = finiteOr(row.dl, 0) <= 0;
  const zone = {
    o,
    t,
    x,
    y,
    r,
    delay,
    mode: row.md,
    maxT: row.mt,
    type: String(row.ty),
    // Only whether it leaves one decides its look.
    status: isRecord(row.status) ? {} : null,
    dps: finiteOr(row.dps, 0),
    cd: 0,
  };
  return {
    kind: 'zone',
    ...zone,
    fired: armed && row.md === 'blast',
    on: armed,
    ex: extrasOf(row.ex),
    ...(allFinite(x2, y2, w) && { x2, y2, w }),
  };
}

/**
 * Keeps texts and finite numbers and drops the rest, including nested objects and booleans.
 */
function extrasOf(extras: ZoneExtras | undefined): ZoneExtras | undefined {
  if (!isRecord(extras)) return undefined;
  return Object.fromEntries(
    Object.entries(extras).filter(([, value]) => typeof value === 'string' || Number.isFinite(value)),
  );
}

function minionOf({ id, o, kd, ai, x, y, a, r, hp, mh, t, ty, f }: MinionRow): Minion {
  const look = { kind: kd, ty, type: ty, flash: f ? MINION_FLASH : 0, wall: kd === 'post' };
  // The row gives no total life, so maxT follows the time that is left.
  return { ...MINION_AT_REST, ...look, id, o, ai, x, y, a, r, hp, max: mh, t, maxT: t, hit: [] };
}

/** Effects have no ids: an effect's former self is the nearest one of its kind, owner, mode and total life. */
function claimFormerSelf(effect: DuelEffect, unclaimed: Set<DuelEffect>): DuelEffect | undefined {
  let former: DuelEffect | undefined;
  for (const candidate of unclaimed) {
    // The strict comparison lets the earlier candidate win a tie.
    if (familyOf(candidate) === familyOf(effect) && (!former || gap(candidate, effect) < gap(former, effect)))
      former = candidate;
  }
  // Once claimed, an effect is out of the running, so two alike zones in one record cannot end up
  // as one object.
  if (former) unclaimed.delete(former);
  return former;
}

/**
 * A field that the kind lacks adds false to the key, so such effects still match each other.
 */
function familyOf(effect: DuelEffect): string {
  return [
    effect.kind,
    effect.o,
    'mode' in effect && effect.mode,
    'maxT' in effect && effect.maxT,
    'b' in effect && effect.b,
  ].join();
}

/**
 * Adds seconds to distance: 0.1 apart in time and 3 by 4 in place makes 5.1. Kinds without a
 * position are compared by time alone.
 */
function gap(a: DuelEffect, b: DuelEffect): number {
  return Math.abs(a.t - b.t) + ('x' in a && 'x' in b ? Math.hypot(a.x - b.x, a.y - b.y) : 0);
}
