// How the lists of the Friends screen are arranged.

import type { Content } from '../../../base/ui/html';
import type { Views } from '../../../base/ui/navigation';

export type FriendsArg = Views['friends'];

export interface Layout {
  enter(arg: FriendsArg): void;
  /** Above the lists, outside what scrolls. */
  bar?(): Content;
  lists(): Content;
  add(): void;
}
