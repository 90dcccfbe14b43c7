// What the intros are told about the fighters.

export interface IntroCard {
  sp: string;
  stage?: number;
  name?: string;
  /** The species' name as it is shown. */
  species?: string;
  type?: string;
  color?: string;
  lvl?: number;
  /** The player's mastery title, as markup. */
  titleHTML?: string;
  isLocal?: boolean;
  /** Cards with the same value form a team. */
  team?: number | string;
  trophies?: number | null;
}

/** `art` and `titleHTML` are markup; all else is text. */
export interface RitualCard {
  color?: string;
  iconSrc?: string;
  art: string;
  name?: string;
  subtitle?: string;
  badge?: string;
  titleHTML?: string;
  youBadge?: boolean;
  trophies?: number | null;
}

/** Handed on to the player-card intro; the card intros use only the backdrop. */
export interface IntroOptions {
  mode?: string;
  /** The address of a picture of the arena. */
  backdrop?: string;
  online?: boolean;
  showcase?: boolean;
  gate?(): unknown;
  progress?(): unknown;
}

declare module '../../../game/core/registry' {
  interface Modules {
    /** True when it takes the intro over; it then calls `done` itself. */
    PlayerCardIntro: {
      play(kind: string, cards: readonly IntroCard[], options: IntroOptions, done: () => void): boolean;
    };
  }
}
