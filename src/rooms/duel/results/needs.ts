// What the results ask of other rooms, beyond what the shell declares in `base/needs`.
import type { Reward } from '../../../game/meta/save-record';

export type RoadClaim =
  | { kind: 'creature'; sp: string }
  | { kind: 'egg'; rarity: string; ok: boolean; gems: number }
  | { kind: 'currency'; r: Reward; gems: number };

declare module '../../../game/core/registry' {
  interface Modules {
    /** Answers only when claiming in place; otherwise it shows the reward itself. */
    claimTrophyRoad(
      stopKey: string,
      button?: HTMLElement,
      options?: { inPlace: boolean },
    ): RoadClaim | null | undefined;
    seasonReward(tier: number): Reward;
    missionsCapped(): boolean;
    /** The species that the shop offers for gems today. */
    shopCreatureOffers(): string[];
    MVReview: { noteWin(wins: number, tutorialDone: boolean): void };
  }
}

declare module '../../../base/needs/progression' {
  interface MissionEntry {
    stat: string;
    goal: number;
    /** Capped at the goal. */
    prog: number;
    reward: Reward;
  }
}
