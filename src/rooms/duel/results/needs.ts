// What the results ask of other rooms, beyond what the shell declares in `base/needs`.
import type { Reward } from '../../../game/meta/save-record';

declare module '../../../game/core/registry' {
  interface Modules {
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
