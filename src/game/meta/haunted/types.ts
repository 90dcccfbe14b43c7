// How the hall is described: things, and the rules by which they answer. Places are in map units, from the top left.
import type { PlainTextKey } from '../../core/texts';
import type { HauntedRun } from '../save/parts/haunted';
import type { Friend, HallLine } from './cast';
import type { HallPicture, ItemId } from './items';
import type { HallSound, LockId, Turn } from './turn';

/** Flags that must be set; with a leading "!", flags that must not be. */
export type Conditions = readonly string[];

export interface Point {
  x: number;
  y: number;
}

export type Rectangle = readonly [x: number, y: number, width: number, height: number];

/** Its effects happen in the order of these fields. */
export interface HallRule {
  /** The items or dragged things that it answers; without any it answers a tap. */
  item?: readonly string[];
  when?: Conditions;
  take?: ItemId;
  give?: readonly ItemId[];
  set?: readonly string[];
  say?: PlainTextKey;
  sound?: HallSound;
  free?: Friend;
  puzzle?: LockId;
  more?(turn: Turn): void;
}

/** Stands on its anchor, the middle of its lower edge. */
export interface Sprite extends Point {
  width: number;
  picture(run: HauntedRun): HallPicture | undefined;
  layer?: number;
  /** The colour of a socket. */
  ring?: string;
}

export interface HallObject {
  id: string;
  label(): string;
  /** A rectangle lies over something that is painted on the map. */
  place: Rectangle | Sprite;
  show?: Conditions;
  /** It can be dragged while these hold. */
  dragWhen?: Conditions;
  needsLight?: boolean;
  /** A style class. */
  state?(run: HauntedRun): string;
  /** Written on it. */
  inscription?(run: HauntedRun): string;
  rules?: readonly HallRule[];
  /** Said at a tap that no rule answers. */
  look(run: HauntedRun): HallLine;
  /** Said for an item that no rule answers. */
  nope?: PlainTextKey | ((run: HauntedRun, used: string) => string);
}
