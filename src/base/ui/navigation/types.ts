// What a room hands in. `base/ui` knows these shapes, and no room.
import type { Currency } from '../../../game/meta/save-record';
import type { Lifetime } from '../../platform/lifetime';
import type { Content } from '../html';
import type { IconName } from '../icons';

/** The screens by view name, each with the type of its argument. A room adds its own by `declare module`. */
export interface Views {
  home: undefined;
}

export type ViewName = keyof Views;

/** The views that can be opened without an argument. */
export type PlainView = { [View in ViewName]: undefined extends Views[View] ? View : never }[ViewName];

/** One stay on a screen. */
export interface Visit<Arg> {
  arg: Arg;
  /** The screen's own element. */
  root: HTMLElement;
  /** Ends when the player leaves, or a match covers the menus. */
  lifetime: Lifetime;
}

/** The body of a screen, loaded when it is first opened. */
export interface Screen<Arg = undefined> {
  /** Called for every redraw: it reads the save and changes nothing. Taps are `@click` listeners. */
  render(visit: Visit<Arg>): Content;
  /** Once, before the first drawing: the place to reset state and to start timers on `visit.lifetime`. */
  enter?(visit: Visit<Arg>): void;
  /** After every drawing. */
  afterRender?(visit: Visit<Arg>): void;
  /** What Back, Escape, the edge swipe and the back button do. They lead home unless this says otherwise. */
  back?(visit: Visit<Arg>): void;
}

/** The little of a screen that the first script carries. */
export interface ScreenFace<Arg = undefined> {
  /** `() => import('./shop').then(({ shopScreen }) => shopScreen)` */
  load(): Screen<Arg> | Promise<Screen<Arg>>;
  /** The tab that is lit. Without one, the bottom navigation is hidden. */
  tab?: PlainView;
  /** The picture behind the screen, as a path for `assetUrl`. */
  backdrop?: string;
  music?: 'sanctuary' | 'forge';
  /** Its element outlives a visit, hidden, so that its live viewers need not start again. */
  isKept?: boolean;
  /** Makes "#view" and "#view:text" in the address lead here. Checks the text; null refuses the link. */
  fromLink?(text: string): { arg: Arg } | null;
}

export interface Tab {
  /** Also names its picture, under assets/icons/nav. */
  view: PlainView;
  /** From left to right; home is 0. */
  position: number;
  label(): string;
  /** 0 shows none. */
  badge?(): number;
  isShown?(): boolean;
}

/** Something that waits for the player, as the bell lists it. */
export interface Notice {
  /** The heading under which it stands. */
  section: 'friendreq' | 'daily' | 'season' | 'mission' | 'nursery' | 'sanctuary';
  icon: IconName;
  title: string;
  detail: string;
  actionLabel: string;
  /** What it adds to the bell's number. */
  count: number;
  open(): void;
}

/** Start-up steps by the tag under which their failure is reported. */
export type Steps = Readonly<Record<string, () => unknown>>;

export interface Room {
  screens?: { [View in ViewName]?: ScreenFace<Views[View]> };
  tabs?: readonly Tab[];
  notices?(): Notice[];
  /** Makes the wallet's amounts buttons. */
  onWalletTap?(currency: Currency): void;
  /** Worth fetching in idle time, as paths for `assetUrl`. */
  pictures?(): string[];
  /** The save is open and nothing is drawn yet: registering on `MV`, mending and settling the save. */
  beforeFirstScreen?: Steps;
  afterFirstScreen?: Steps;
  /** The splash stays until these have settled: only for what the first screen would be wrong without. */
  behindSplash?: Steps;
  /** The first screen is usable: loading ahead, connecting. */
  inBackground?: Steps;
}
