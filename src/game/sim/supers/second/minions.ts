// The life of a minion: spawning under the caps, taking damage, leaving. How it acts is in `minion-step.ts`.
import { isFoe } from '../../combat/foes';
import { HIT_FLASH } from '../../constants';
import { placeAt } from '../../nav/clear-spot';
import { hundredths, tenths, wholePoint } from '../../rounding';
import type { DuelState, Fighter, Minion, MinionChange, MinionRow } from '../../types';
import { CAPS } from './caps';
import { safeSpot } from './jumps';

/**
 * The omitted fields are set by `addMinion` alone, with `life` standing in for `t` and `maxT`.
 * `hp` may be given, but only as a wish.
 */
interface MinionOptions extends Partial<Omit<Minion, 'id' | 'o' | 'max' | 't' | 'maxT'>> {
  life?: number;
}

const DEFAULTS = {
  kind: 'cub',
  ai: 'chase',
  r: 16,
  spd: 200,
  turn: 5,
  dmg: 10,
  every: 0.8,
  cd: 0,
  n: 0,
  flash: 0,
  seen: -1,
} as const;
const DEFAULT_LIFE = 6;

/** Null when the match has no room for another. */
export function addMinion(state: DuelState, owner: Fighter, options: MinionOptions): Minion | null {
  const { life = DEFAULT_LIFE, hp: wishedHp = Number.POSITIVE_INFINITY, ...fields } = options;
  // Comes before the id is taken, so a refused minion leaves `nextMinionId` unchanged.
  if (!makeRoom(state, owner, Boolean(fields.wall))) return null;
  const hp = Math.min(
    wishedHp,
    Math.round(owner.max * (fields.ai === 'static' ? CAPS.staticHpFrac : CAPS.roamHpFrac)),
  );
  // Order matters: options override the defaults and the owner's position and aim, while `hp` and
  // the timers come last so that the limits hold. `hit` gets a new array here, since one in
  // `DEFAULTS` would be shared by all minions.
  const minion: Minion = {
    id: state.nextMinionId++,
    o: owner.idx,
    x: owner.x,
    y: owner.y,
    a: owner.aim,
    ty: owner.type,
    type: owner.type,
    hit: [],
    ...DEFAULTS,
    ...fields,
    hp,
    max: hp,
    t: life,
    maxT: life,
  };
  // A lane runner keeps its exact start, even inside a wall, because walls don't stop it later
  // either.
  if (minion.ai !== 'lane') placeAt(minion, safeSpot(state, minion, minion));
  state.minions.push(minion);
  announce(state, minion, 'spawn');
  return minion;
}

export function killMinion(state: DuelState, minion: Minion, reason: Exclude<MinionChange, 'spawn'>): void {
  const index = state.minions.indexOf(minion);
  // A minion that has already left is ignored, so it announces its leaving only once.
  if (index < 0) return;
  state.minions.splice(index, 1);
  announce(state, minion, reason);
}

/** Never removes it: a minion without health still takes its next step. */
export function hurtMinion(state: DuelState, minion: Minion, amount: number): void {
  // Written this way round so that NaN is turned away together with zero and negative amounts.
  if (!(amount > 0)) return;
  minion.hp -= amount;
  minion.flash = HIT_FLASH;
  state.events.push({ type: 'mnhit', id: minion.id, ...wholePoint(minion), dmg: Math.round(amount) });
}

export function minionFoe(state: DuelState, fighterIdx: number, minion: Minion): boolean {
  return isFoe(state, fighterIdx, state.fighters[minion.o]);
}

export function snapMinion(minion: Minion): MinionRow {
  const { id, o, r, ty, ai } = minion;
  return {
    k: 'mn',
    id,
    o,
    kd: minion.kind,
    ...wholePoint(minion),
    a: hundredths(minion.a),
    hp: Math.max(0, Math.round(minion.hp)),
    mh: Math.round(minion.max),
    t: tenths(minion.t),
    r,
    ty,
    ai,
    f: minion.flash > 0 ? 1 : 0,
  };
}

function makeRoom(state: DuelState, owner: Fighter, wall: boolean): boolean {
  // A function and not a list, because the count has to be taken again after the evictions.
  const alike = () => state.minions.filter((minion) => Boolean(minion.wall) === wall);
  const owned = alike().filter((minion) => minion.o === owner.idx);
  // New minions are pushed at the end, so the front of the list holds the oldest. With three owned
  // and a cap of three the excess is 1. Evicting first also lets an owner at its cap replace one
  // in a full match.
  const excess = owned.length + 1 - (wall ? CAPS.wallPerOwner : CAPS.minionsPerOwner);
  for (const oldest of owned.slice(0, Math.max(0, excess))) killMinion(state, oldest, 'evict');
  return alike().length < (wall ? CAPS.wallTotal : CAPS.minionsTotal);
}

function announce(state: DuelState, minion: Minion, change: MinionChange): void {
  state.events.push({
    type: 'minion',
    k: change,
    id: minion.id,
    kd: minion.kind,
    o: minion.o,
    ...wholePoint(minion),
  });
}
