// What the match application asks of parts of the game that may be absent.
import type { Reward, SaveRecord } from '../../game/meta/save-record';
import type { DuelPlayer } from '../../game/sim';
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

declare module '../../game/core/registry' {
  interface Modules {
    MVFtue: FirstWins;
    MVSeason2: {
      localHatForSp(record: SaveRecord, sp: string, uid?: string): string | null;
      equipped(record: SaveRecord, kind: 'trail' | 'ko'): string | null;
      botHat(id: string): string | null;
    };
    /** The signed-in account. */
    accountUid(): string | undefined;
    /** False when the creature could not be taken off its work. */
    sancRecallWorker(uid: string): boolean;
    startSantaShowdown(): void;
    showMutationWheel(change: number, oldTrophies: number, close: () => void, again: () => void): void;
  }
}

declare module '../../game/meta/save-record' {
  interface SaveRecord {
    /** By creature. */
    sancBonuses?: Record<string, DuelPlayer['sanc']>;
    /** The hints inside a match that the player has seen. */
    hintTypeAdv?: number;
    hintShards?: number;
    hintShardsSeen?: number;
  }
}
