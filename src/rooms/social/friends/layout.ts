// How the Friends screen is arranged.

import type { Content } from '../../../base/ui/html';
import type { Views } from '../../../base/ui/navigation';

export type FriendsArg = Views['friends'];

export interface Layout {
  title(): string;
  sub?(): string;
  enter(arg: FriendsArg): void;
  /** Beside the lists, or above them on an upright screen. It is there before the trainer is. */
  side?(isReady: boolean): Content;
  /** Above the lists, outside what scrolls. */
  bar?(): Content;
  lists(): Content;
}
