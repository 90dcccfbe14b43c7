// Every number the game pays for a match. Works on plain records, stores nothing, and is handed time and chance.
import { register } from '../../core/registry';
import * as dailyCaps from './daily-caps';
import { oneRoadOn, rankedFoldOn, rankedLadderOn } from './ledger';
import * as levels from './levels';
import * as matchRewards from './match-rewards';
import * as prices from './prices';
import * as seasonXp from './season-xp';

export * from './daily-caps';
export type { Ledger } from './ledger';
export * from './levels';
export * from './match-rewards';
export * from './prices';
export * from './season-xp';
export { oneRoadOn, rankedFoldOn, rankedLadderOn };

export const economy = {
  oneRoadOn,
  rankedLadderOn,
  rankedFoldOn,
  ...levels,
  ...matchRewards,
  ...seasonXp,
  ...dailyCaps,
  ...prices,
};

declare module '../../core/registry' {
  interface Modules {
    economy: typeof economy;
  }
}
register('economy', economy);
