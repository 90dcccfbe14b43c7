// The public face of the battle simulation: create a match, step it, take pictures of it.
import { register } from '../core/registry';
import * as members from './members';
import { ruleRegistry } from './plugins/registry';
import { SUPERS2 } from './supers/second';

export * from './members';
export * from './modes';
export * from './supers/second';
export type * from './types';

const sim = { ...members, SUPERS2 };

declare module '../core/registry' {
  interface Modules {
    sim: typeof sim;
    simRules: typeof ruleRegistry;
  }
}
register('sim', sim);
register('simRules', ruleRegistry);
