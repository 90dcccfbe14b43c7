// The points at which the simulation calls the active rules, always in the order of `ORDER`.
import type { DuelInput, DuelSnapshot, DuelState, Fighter, RuleConfig, RuleName } from '../types';
import type { RuleApi, SimRule } from './rule-types';

export const ORDER: readonly RuleName[] = [
  'statMods',
  'placement',
  'santa',
  'noWin',
  'dummies',
  'crates',
  'tutorial',
  'mutation',
  'heist',
  'timed',
  'bushWiggle',
  'livingArena',
  'mapFeatures',
];

/** The helpers travel with each rule because they are built on the very functions that call the hooks. */
interface RegisteredRule {
  rule: SimRule<unknown>;
  api: RuleApi;
}

interface ActiveRule extends RegisteredRule {
  name: RuleName;
  config: RuleConfig;
}

export const registeredRules = new Map<RuleName, RegisteredRule>();

const activeLists = new WeakMap<object, readonly ActiveRule[]>();
const NO_RULES: readonly ActiveRule[] = [];

/**
 * The list is built on the first call for a rules object and then looked up by that object's
 * identity. Putting a rule into the same object later, or taking one out, therefore changes
 * nothing. Edits inside a rule's configuration are seen, because the list holds the configuration
 * object itself.
 */
export function activeRules({ rules }: Pick<DuelState, 'rules'>): readonly ActiveRule[] {
  if (!rules) return NO_RULES;
  let active = activeLists.get(rules);
  if (!active) {
    active = ORDER.flatMap((name) => {
      const registered = registeredRules.get(name);
      const config = rules[name];
      // A rule runs if it is registered and has a truthy configuration; a name with just one of
      // the two is skipped without an error.
      return registered && config ? [{ ...registered, name, config }] : [];
    });
    activeLists.set(rules, active);
  }
  return active;
}

export function runRules(state: DuelState, hook: 'init' | 'preTick' | 'postTick'): void {
  for (const { rule, config, api } of activeRules(state)) rule[hook]?.(state, config, api);
}

/**
 * The first input in `ORDER` wins and later rules are not asked. Null means that no rule drives
 * this bot.
 */
export function ruleBotInput(state: DuelState, bot: Fighter): DuelInput | null {
  for (const { rule, config, api } of activeRules(state)) {
    const input = rule.botInput?.(state, config, api, bot);
    if (input) return input;
  }
  return null;
}

/**
 * The answers are chained: each rule receives what the one before it returned, and null or
 * undefined passes the input on unchanged.
 */
export function filterInput(state: DuelState, fighter: Fighter, given: DuelInput): DuelInput {
  let input = given;
  for (const { rule, config, api } of activeRules(state)) {
    input = rule.inputFilter?.(state, config, api, fighter, input) ?? input;
  }
  return input;
}

/**
 * Whatever a rule returns is ignored and `amount` is a plain number, so a rule can change the
 * outcome only through the victim or the state.
 */
export function tellDamage(state: DuelState, victim: Fighter, amount: number, byIdx: number): void {
  for (const { rule, config, api } of activeRules(state))
    rule.damageFilter?.(state, config, api, victim, amount, byIdx);
}

export function tellKill(state: DuelState, fighter: Fighter): void {
  for (const { rule, config, api } of activeRules(state)) rule.onKill?.(state, config, api, fighter);
}

/**
 * Stops at the first rule that answers true, so a `winCheck` further down `ORDER` is not called
 * that time and must not count on running.
 */
export function ruleDecidesEnd(state: DuelState): boolean {
  return activeRules(state).some(({ rule, config, api }) => rule.winCheck?.(state, config, api));
}

export function addRuleFields(state: DuelState, snapshot: DuelSnapshot): void {
  for (const { rule, config, api } of activeRules(state)) rule.snapshot?.(state, config, api, snapshot);
}
