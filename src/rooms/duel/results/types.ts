// What the results screen is told about a match.
import type { Content } from '../../../base/ui/html';
import type { IconName } from '../../../base/ui/icons';
import type { RankInfo } from '../../../game/meta/rank-ladder';
import type { MatchStanding, MatchStats } from '../../../game/meta/result-state';
import type { Reward } from '../../../game/meta/save-record';
import type { ResultOutcome } from '../../../game/meta/streak';
import type { Tone } from './backdrop';

/** A goal that the player is working toward. */
export interface UnlockProgress {
  sp: string;
  name: string;
  have: number;
  need: number;
  unit?: string;
  title?: string;
  silhouette?: boolean;
}

/** Replaces the label of the again button, and its press when it has an action. */
export interface NextAction {
  label: string;
  /** The swords of another match when absent. */
  icon?: IconName;
  action?(): void;
}

export interface KnockedOutBy {
  /** Null when the closing zone did it. */
  by: { name?: string; sp: string; stage?: number; type?: string } | null;
  kind?: string;
}

/** A search for players. It closes the results itself when it has found its match. */
export interface QueuedSearch {
  secondsLeft(): number | null;
  /** Leaves the results for the search's own screen. */
  showScreen(): void;
  cancel(): void;
}

/** What a caller adds of its own, such as presents. */
export interface RewardCard {
  icon: Content;
  amount: string;
  label: string;
}

export interface ArenaResultContext {
  /** Players in the match, 10 unless given; 2 means two sides. */
  total?: number;
  /** Teams in a team match; as many as players unless given. */
  places?: number;
  modeLabel?: string;
  draw?: boolean;
  drawSub?: string;
  headline?: string;
  sub?: string;
  score?: { a: number | string; b: number | string; label: string };
  extraTiles?: { value: number | string; label: string }[];
  rewardCards?: RewardCard[];
  noteHTML?: Content;

  creatureSp?: string;
  creatureStage?: number;
  creatureName?: string;
  creatureLevel?: number;
  creatureUid?: string;
  creatureNick?: string;
  /** The XP that the creature was paid, where a mode does not pay by place and knock-outs. */
  creatureXp?: number;

  standings?: readonly (MatchStanding | null)[] | null;
  knockout?: KnockedOutBy | null;
  matchStats?: MatchStats | null;
  /** What the player's place will bring once a match that still runs has ended. */
  pendingTro?: number;

  /** Each of these three only closes the results unless given. */
  onClose?(): void;
  onAgain?(): void;
  onSpectate?(): void;
  /** Starts the search for the next match behind the results; null when it cannot. */
  queueAgain?(): QueuedSearch | null;
  againLabel?: string;
  closeLabel?: string;
  hideAgain?: boolean;
  /** Both return the function that detaches them. */
  rematch?: { attach(againButton: HTMLElement, onStart: () => void): () => void } | null;
  chat?: { attach(dialog: HTMLElement): () => void } | null;

  nextAction?: NextAction;
  unlockProgress?: UnlockProgress | false;
  ftueCardHTML?: Content;
  /** Once: when the story at the top has been told, or when the player leaves before that. */
  afterStory?(resultsAreUp: boolean): void;
  /** Written by the screen. */
  lossTip?: string;
}

/** What the match paid. All of it is in the save already. */
export interface PaidResult {
  place: number;
  kos: number;
  reward: Reward;
  trophyDelta: number;
  oldTrophies: number;
  newTrophies: number;
  rankedUp: RankInfo | null;
  rankXp: number;
  seasonXp: number;
  /** Absent in the modes that count for no streak. */
  outcome?: ResultOutcome;
  /** The match goes on without the player, and pays at its end. */
  pending: boolean;
  context: ArenaResultContext;
}

export interface VictoryClass {
  id: 'first' | 'comeback' | 'flawless' | 'pb' | 'streak' | 'dominating' | 'close' | 'win';
  title: string;
}

/** A result with everything that the screen derives from it. */
export interface ShownResult extends PaidResult {
  total: number;
  places: number;
  win: boolean;
  draw: boolean;
  twoSided: boolean;
  tone: Tone;
  reduced: boolean;
  lowQuality: boolean;
  trainerLeveled: boolean;
  victory?: VictoryClass;
  unlock: UnlockProgress | null;
  nextAction: NextAction | null;
}
