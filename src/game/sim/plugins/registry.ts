// Where rule plug-ins sign in, and how a match's `rules` option becomes its rule configurations.

import { isRecord } from '../../core/records';
import { hashText } from '../../core/rng';
import type { SimRule } from '../hooks/rule-types';
import { activeRules, ORDER, registeredRules } from '../hooks/rules';
import type { DuelState, RuleName, RuleOptions } from '../types';
import { ruleApi } from './api';

export const ruleRegistry = {
  ORDER,
  register: registerRule,
  normalize: normalizeRules,
  active: activeRules,
  salt: hashText,
};

/** A later rule of the same name replaces the earlier one for matches yet to start. */
export function registerRule<Config>(name: RuleName, rule: SimRule<Config>): void {
  registeredRules.set(name, { rule, api: ruleApi });
}

/** A private copy of each asked-for rule's settings with a stream of its own; null when none is active. */
export function normalizeRules(options: RuleOptions | null | undefined, seed: number): DuelState['rules'] {
  if (!options) return null;
  const names = ORDER.filter((name) => options[name] && registeredRules.has(name));
  if (names.length === 0) return null;
  const configs = names.map((name) => {
    const settings = isRecord(options[name]) ? JSON.parse(JSON.stringify(options[name])) : {};
    return [name, { ...settings, _rng: { a: (seed ^ hashText(name)) >>> 0 } }];
  });
  return Object.fromEntries(configs);
}
