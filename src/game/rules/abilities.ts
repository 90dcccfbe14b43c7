// The specials: their three tiers of strength, their descriptions, and the walk over their operations.
import { own } from '../core/own';
import { register } from '../core/registry';
import type { AbilityHandler, AbilityOp, AbilityTimers, SpecialOption, StatusTimer } from './ability-types';
import { ABILITIES, NAMES } from './data/specials';

export type * from './ability-types';
export { ABILITIES, NAMES };

export const ALL_FOES_RANGE = 420;
const DASH_DMG = 40;
/** Added to a foe's radius when a dash tests for a hit. */
const DASH_HIT_PAD = 22;

const STATUS_DESC: Readonly<Record<StatusTimer, string>> = {
  dizzyT: 'reversed controls',
  blindT: 'blindness',
  shrunkT: 'shrinking',
  slowT: 'a slow',
  frozenT: 'a freeze',
  burnT: 'a burn',
  poisonedT: 'poison',
  wetT: 'a soak (bonus shock dmg)',
  phaseT: 'intangibility',
  invisibleT: 'invisibility',
  invincibleT: 'invincibility',
  damageReductionT: 'damage reduction',
  flyT: 'flight',
  revealBushT: 'a bush-reveal',
  buffT: 'an attack boost',
};

const UPGRADES = {
  longer: { suffix: 'II', time: 1.4, damage: 1, note: 'Lasts noticeably longer.' },
  harder: { suffix: 'III', time: 1.15, damage: 1.6, note: 'Hits much harder.' },
  longest: { suffix: 'III', time: 1.7, damage: 1, note: 'Lasts even longer.' },
};

/** Each evolution stage unlocks one more tier. */
export function specialUnlockedCount(stage?: number): number {
  return Math.min(3, (stage || 0) + 1);
}

/** The three tiers of a species' special; none for an unknown species. */
export function specialOptionsFor(sp: string): SpecialOption[] {
  const ops = own(ABILITIES, sp);
  if (!ops) return [];
  const name = own(NAMES, sp) ?? 'Special';
  const third = ops.some((op) => op[0] === 'D') ? UPGRADES.harder : UPGRADES.longest;
  const upgraded = [UPGRADES.longer, third].map(({ suffix, time, damage, note }) => {
    const scaled = scaleOps(ops, time, damage);
    return { name: `${name} ${suffix}`, ops: scaled, desc: `${describeOps(scaled)} ${note}` };
  });
  return [{ name, ops, desc: describeOps(ops) }, ...upgraded];
}

export function applyOps(ops: readonly AbilityOp[] | null | undefined, handler: AbilityHandler): void {
  for (const op of ops ?? []) {
    if (op[0] === 'S') handler.selfBuff(op[1]);
    else if (op[0] === 'A') handler.allFoes(op[1]);
    else if (op[0] === 'N') handler.near(op[1], op[2]);
    else if (op[0] === 'D') handler.aoeDamage(op[1], op[2], op[3]);
    else handler.dash(op[1], DASH_DMG, DASH_HIT_PAD);
  }
}

/** Every value times `mult`, to one decimal. */
function scaleStatus(timers: AbilityTimers, mult: number): AbilityTimers {
  return Object.fromEntries(
    Object.entries(timers).map(([key, value]) => [key, Math.round(value * mult * 10) / 10]),
  );
}

/** Radii and dash distances are never scaled. */
export function scaleOps(ops: readonly AbilityOp[], mult: number, dmgMult: number): AbilityOp[] {
  return ops.map((op): AbilityOp => {
    if (op[0] === 'DASH') return op;
    if (op[0] === 'D') return ['D', op[1], Math.round(op[2] * dmgMult), op[3] && scaleStatus(op[3], mult)];
    if (op[0] === 'N') return ['N', op[1], scaleStatus(op[2], mult)];
    return [op[0], scaleStatus(op[1], mult)];
  });
}

export function describeOps(ops: readonly AbilityOp[]): string {
  const onFoes: string[] = [];
  const onSelf: string[] = [];
  let damage = 0;
  applyOps(ops, {
    selfBuff: (timers) => onSelf.push(...statusWords(timers)),
    allFoes: (timers) => onFoes.push(...statusWords(timers)),
    near: (_radius, timers) => onFoes.push(...statusWords(timers)),
    aoeDamage: (_radius, dealt, timers) => {
      damage += dealt;
      onFoes.push(...statusWords(timers));
    },
    dash: () => onSelf.push('a forward dash'),
  });

  const sentences: string[] = [];
  const withEffects = onFoes.length > 0 ? ` with ${joinWords(onFoes)}` : '';
  if (damage > 0) sentences.push(`Hits nearby foes for ${damage} damage${withEffects}`);
  else if (withEffects) sentences.push(`Afflicts nearby foes${withEffects}`);
  if (onSelf.length > 0) sentences.push(`${sentences.length > 0 ? 'you' : 'You'} gain ${joinWords(onSelf)}`);
  return sentences.length > 0 ? `${sentences.join('; ')}.` : 'A signature move.';
}

const abilities = {
  ABILITIES,
  NAMES,
  STATUS_DESC,
  ALL_FOES_RANGE,
  DASH_DMG,
  DASH_HIT_PAD,
  specialUnlockedCount,
  specialOptionsFor,
  scaleStatus,
  scaleOps,
  describeOps,
  applyOps,
};

declare module '../core/registry' {
  interface Modules {
    abilities: typeof abilities;
  }
}
register('abilities', abilities);

function statusWords(timers: AbilityTimers | null): string[] {
  return Object.keys(timers ?? {}).flatMap((key) => own(STATUS_DESC, key) ?? []);
}

function joinWords(words: readonly string[]): string {
  const distinct = [...new Set(words)];
  const last = distinct.pop() ?? '';
  return distinct.length > 0 ? `${distinct.join(', ')} and ${last}` : last;
}
