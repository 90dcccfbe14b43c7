// Members of `MV` that some code asks for already, and that no room provides yet. Whoever builds one declares it
// beside itself, or imports it where the bands allow, and deletes it here. This list may only shrink: a journey
// finds every other member on the started game.
import type { Reminder } from '../base/save/reminders';
import type { CreatureRecord, SaveRecord } from '../game/meta/save-record';
import type { SpeciesId } from '../game/rules/creatures';
import type { RuleSettings } from '../game/sim';
import type { TutorialPlanner } from '../stage/creatures2d/needs';
import type {
  FirstWins,
  SantaOutcomeReward,
  SantaPresent,
  SantaResult,
  SantaRules,
  SantaWheelRequest,
  WaysOut,
} from './duel/needs';

declare module '../game/core/registry' {
  interface Modules {
    // The winter season
    MVSeason2UI: { pedestalHat(key: string, sp: SpeciesId): string | null };

    // The first ten minutes
    tutorial3d: TutorialPlanner;
    /** `current` names the hint that is being shown. */
    liveCoach: { current(): string | null };
    MVFtue: FirstWins;
    MVFtue2: {
      initSave(record: SaveRecord): void;
      locked(feature: 'ranked' | 'modes'): boolean;
      liveMatch(): boolean;
      lockedKeys(): string[];
      teachesTraining(): boolean;
      /** The changed stats of the first taming, while that is due. */
      tameShaping(): RuleSettings['statMods'] | null;
      onTame(won: boolean): void;
      onTrain(creature: CreatureRecord, levelBefore: number): void;
      /** Fewer and weaker bots for a new player's Showdown. */
      showdownMercy<Bot>(
        mode: string,
        bots: readonly Bot[],
      ): { bots: Bot[]; statMods: RuleSettings['statMods'] } | null;
    };
    MVOnb: {
      onMark(step: string): void;
      renderer(kind: '3d' | 'fb'): void;
      tutStep(step: number): void;
      matchStart(kind: string): void;
      matchEnd(won: boolean | null): void;
    };
    MVReview: { noteWin(wins: number, tutorialDone: boolean): void };

    // The sanctuary
    MVSanct3D: { warm(ms: number): void };
    mvSancNotifPlan(): Reminder[];

    // The seasons
    MVSanta: SantaRules;
    santaWheel: { show(request: SantaWheelRequest): void };
    showSantaResult(
      result: SantaResult,
      earned: SantaOutcomeReward,
      presents: readonly SantaPresent[],
      oldTrophies: number,
      options: WaysOut & { ref: CreatureRecord | null; seasonXpGain: number },
    ): void;
  }
}
