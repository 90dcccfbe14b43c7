// What the shell asks of rewards, missions, passes, the shop and the ranked ladder.
import type { Currency, Reward, SaveRecord } from '../../game/meta/save-record';
import type { EconomyHooks } from './match';

/**
 * Only the id is promised to the shell. The claiming functions below take such ids and not the
 * entries.
 */
export interface MissionEntry {
  id: string;
}

/**
 * Check the kind first: a currency item has an amount, while a creature or an egg has art, rarity
 * and a label instead.
 */
export type RevealItem =
  | { kind: keyof Reward; amount: number }
  | { kind: 'creature' | 'egg'; art: string; rarity: string; label: string };

/**
 * What can be read depends on the kind: gems exist on an egg and on a currency, but not on a
 * creature, and only an egg has the ok flag.
 */
export type RoadClaim =
  | { kind: 'creature'; sp: string }
  | { kind: 'egg'; rarity: string; ok: boolean; gems: number }
  | { kind: 'currency'; r: Reward; gems: number };

/**
 * The payment may be null or left out, so a roll can be reported without one.
 */
export interface SeasonRoll {
  paid?: Reward | null;
  endedNum: number;
  endedLabel: string;
  seasonNum: number;
  toLabel: string;
  began: boolean;
}

declare module '../../game/core/registry' {
  interface Modules {
    claim: {
      queueGift(name: string, priority: number, show: () => void, delayMs: number): void;
      revealOn(): boolean;
      /**
       * Gives a boolean, so the caller can tell whether the reveal was accepted. The items are
       * passed together as one moment, with a single onCollect for them all.
       */
      reveal(moment: { items: RevealItem[]; tier: string; title: string; onCollect(): void }): boolean;
    };
    showInsufficientResourceScreen(currency: Currency, amount: number): void;
    /**
     * The hook is optional in EconomyHooks, so its type there includes undefined. NonNullable
     * takes that off: here the function is required, and its signature follows the hook's by
     * itself.
     */
    bumpStat: NonNullable<EconomyHooks['bumpStat']>;
    trackCreatureTrophies: NonNullable<EconomyHooks['trackCreatureTrophies']>;

    canClaimDaily(): boolean;
    claimDaily(): void;
    maybeDailyLoginScreen(): void;
    canClaimDailyChest(): boolean;
    openDailyChest(): void;
    /** Pays a chest roll that was interrupted; null when there was none. */
    settleDailyChest(): unknown;

    missionCount(): number;
    missionDefs(): MissionEntry[];
    weeklyMissionDefs(): MissionEntry[];
    achievementDefs(): MissionEntry[];
    msnReady(missions: MissionEntry[]): MissionEntry[];
    /**
     * Takes a list of ids along with the kind, while the three functions that follow take a single
     * id and have the kind in their names.
     */
    msnClaim(kind: string, ids: string[], button: HTMLElement): void;
    claimMission(id: string, button: HTMLElement): void;
    claimWeeklyMission(id: string, button: HTMLElement): void;
    claimAchievement(id: string, button: HTMLElement): void;
    MISSION_POOL: readonly { id: string; stat: string; goal: number }[];

    syncPassSeason(): void;
    seasonClaimable(): boolean;
    openPassScreen(kind: 'season' | 'battlepass'): void;
    claimSeason(stop: number, button: HTMLElement): void;
    claimBattlePass(stop: number, button: HTMLElement): void;
    openBattleRoad(stopKey?: string, options?: { fromHud: boolean }): void;
    /** Answers only when claiming in place; otherwise it shows the reward itself. */
    claimTrophyRoad(
      stopKey: string,
      button?: HTMLElement,
      options?: { inPlace: boolean },
    ): RoadClaim | null | undefined;

    selectLeadFromProfile(uid: string): void;
    openFighterPicker(): void;
    openMissingCreatures(): void;
    buySkin(auraId: string): void;
    shopUnlockCreature(sp: string): void;
    auraShopMount(screen: HTMLElement): void;
    MVShopTrade: { wire(screen: HTMLElement): void };

    ranked: {
      /**
       * Null stands apart from a roll whose paid is null: in the first case there is no SeasonRoll
       * to read at all.
       */
      rollSeason(
        record: SaveRecord,
        now: number,
        options: { fold: boolean; rankUpRewardsLive: boolean },
      ): SeasonRoll | null;
      /**
       * Like the season gift below, this may give null, so check before reading the coins or gems.
       */
      settleRankUpRewards(record: SaveRecord): { coins: number; gems: number } | null;
      makeUpSeasonGift(record: SaveRecord): { label: string; reward: Reward } | null;
      ladder(): { minRp: number }[];
    };
    /**
     * The values are unknown to the type checker, so a misspelt key compiles, and the receiver has
     * to check each value it reads.
     */
    RankedMenuView: { showResults(result: Record<string, unknown>): void };
  }
}

declare module '../../game/meta/save-record' {
  interface SaveRecord {
    /**
     * The type promises a number for any stat, but a key that isn't there gives undefined, and
     * adding to that gives NaN. Use a fallback of 0.
     */
    lifeStats?: Record<string, number>;
    activeMissions?: { id: string; base: number }[];
  }
}
