// What the intros are told about the fighters.
import type { Content } from '../../../base/ui/html';

export interface IntroCard {
  sp: string;
  stage?: number;
  name?: string;
  /** The species' name as it is shown. */
  species?: string;
  type?: string;
  color?: string;
  lvl?: number;
  /** The player's mastery title. */
  titleHTML?: Content;
  isLocal?: boolean;
  /** Cards with the same value form a team. */
  team?: number | string;
  trophies?: number | null;
}

export interface RitualCard {
  color?: string;
  iconSrc?: string;
  art: Content;
  name?: string;
  subtitle?: string;
  badge?: string;
  titleHTML?: Content;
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
