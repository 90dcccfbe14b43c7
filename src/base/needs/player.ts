// What the shell asks of onboarding, prompts and the player's account.
import type { SaveRecord } from '../../game/meta/save-record';
import type { RuleSettings } from '../../game/sim';

export interface OneTimeNote {
  /** True when it shows; it then runs `next` once the player closes it. */
  maybeShow(next: () => void): boolean;
}

declare module '../../game/core/registry' {
  interface Modules {
    MVFtue2: {
      initSave(record: SaveRecord): void;
      boot(): void;
      locked(feature: 'ranked' | 'modes'): boolean;
      liveMatch(): boolean;
      /** Fewer and weaker bots for a new player's Showdown. */
      showdownMercy<Bot>(
        mode: string,
        bots: readonly Bot[],
      ): { bots: Bot[]; statMods: RuleSettings['statMods'] } | null;
      navAllowed(view: string): boolean;
      padNav(tiles: HTMLElement, hidden: number): void;
    };
    MVOnb: {
      onMark(step: string): void;
      renderer(kind: '3d' | 'fb'): void;
      tutStep(step: number): void;
      matchStart(kind: string): void;
      matchEnd(won: boolean | null): void;
    };
    prompts: { boot(): void };
    featureIntros: { boot(): void };
    maybeTutorial(): void;
    gemsNote: OneTimeNote & { migrate(record: SaveRecord): number };
    renameNote: OneTimeNote;
    cloudSave: { start(): void; pullPending(): boolean };
    friendOnlineBanner: { start(): void };
    /** Runs after every load and may adjust the save. */
    ownerLoadTouchUps(): void;
  }
}
