// What the intros are told about the fighters.
import type { Content } from '../../../base/ui/html';

export type CardIntroKind = 'solo' | 'found' | 'versus' | 'duos' | 'trios';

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
  /** A human. Who is neither this nor local gets a bot's card. */
  isReal?: boolean;
  /** Their player card, as it came from elsewhere. */
  card?: unknown;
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
  /** Takes the place of the mode's name. */
  label?: string;
  /** Asked once, before the cards leave. They wait for a promise. */
  gate?(): unknown;
  progress?(): { frac: number; label: string };
}
