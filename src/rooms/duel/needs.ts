// What the match application asks of parts of the game that may be absent.
import type { MatchResultState } from '../../game/meta/result-state';
import type { Reward, SaveRecord } from '../../game/meta/save-record';
import type { DuelOptions, DuelPlayer, TeamKey } from '../../game/sim';
import type { ArenaResultContext } from './results/types';

/** Limits on the bots of a player's first matches. */
export interface BotShaping {
  maxPower?: number;
  maxSkill?: number;
  minSkill?: number;
}

/** The guided first three wins. */
export interface FirstWins {
  botShaping(): BotShaping | null;
  /** True once, when a match's XP is to be doubled. */
  consumeDoubleXp(record: SaveRecord): boolean;
  /** May top up the reward that is shown, and add its own card and next action to the context. */
  decorate(won: boolean, place: number, reward: Reward, context: ArenaResultContext): void;
}

export interface SantaResult {
  outcome: 'santa' | 'elves' | 'draw';
  iAmSanta: boolean;
  santaIdx: number;
  kills: number;
  santaName: string;
  rs: MatchResultState;
}

export interface SantaOutcomeReward {
  tro: number;
  presents: number;
  coal: boolean;
  won: boolean;
}

export interface SantaPresent {
  reward: Reward;
}

/** The winter season's rules of Zuzud Oduvavur. */
export interface SantaRules {
  PLAYERS: number;
  isOpen(): boolean;
  pickSanta(seed: number, fighters: number): number;
  duelOpts(input: { seed: number; players: readonly DuelPlayer[] }): DuelOptions;
  outcomeOf(winningTeam: TeamKey): SantaResult['outcome'];
  rewardFor(outcome: SantaResult['outcome'], iAmSanta: boolean): SantaOutcomeReward;
  rollPresent(rng: () => number): SantaPresent;
  sumRewards(rewards: readonly Reward[]): Reward;
}

export interface SantaWheelRequest {
  names: readonly string[];
  santa: number;
  mySlot: number;
  onTick(): void;
  onReveal(): void;
  onDone(): void;
}

/** How the results of an event mode are left. */
export interface WaysOut extends Pick<ArenaResultContext, 'rematch' | 'chat'> {
  party?: boolean;
  close(): void;
  again(): void;
}
