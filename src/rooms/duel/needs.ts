// What the match application asks of parts of the game that may be absent.
import type { Reward } from '../../game/meta/save-record';
import type { SantaOutcome } from '../../game/meta/seasons/santa';
import type { ArenaResultContext } from './results/types';

declare module '../../base/ui/slots' {
  interface Offers {
    /** May top up the reward that is shown, and add its own card and next action to the context. */
    guidedResults: { decorate(won: boolean, reward: Reward, context: ArenaResultContext): void };
    /** A coach speaks in this match, so the match itself says less. */
    coachedMatch: true;
  }
}

export interface SantaResult {
  outcome: SantaOutcome;
  iAmSanta: boolean;
  santaIdx: number;
  kills: number;
  santaName: string;
}

/** How the results of an event mode are left. */
export interface WaysOut extends Pick<ArenaResultContext, 'rematch' | 'chat'> {
  party?: boolean;
  close(): void;
  again(): void;
}
