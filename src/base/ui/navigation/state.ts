// Where the player is in the menus, which screens exist, and what the screens tell navigation.
import { funFlags } from '../../../game/core/flags';
import { isOwnKey } from '../../../game/core/own';

/**
 * The screens by view name; each gives its markup. A room opens a screen by adding it here, and only then do
 * its tab, its deep link and the taps that lead to it appear.
 */
export const VIEWS: Record<string, () => string> = {};

/** The views that show the bottom navigation. */
export const NAV_TAB_VIEWS: readonly string[] = [
  'home',
  'creatures',
  'world',
  'nursery',
  'sanctuary',
  'shop',
];

interface Navigation {
  view: string;
  /** A creature's uid for "creature", `{ currency }` for "shop". */
  viewArg: unknown;
  /** Rises with every change of screen. A delayed painter drops its work when this has moved on. */
  NAV_GEN: number;
}

export const nav: Navigation = { view: 'home', viewArg: null, NAV_GEN: 1 };

/** Set one just before `render` or `go`; it is cleared once it has had its effect. */
export const renderFlags = {
  noFadeOnce: false,
  /** Redraws the top bar later, so that a count-up on the creature's screen plays first. */
  topDefer: false,
  /** A tab switch inside one screen: scroll to the top and slide in. */
  swap: false,
  homeHandoff: false,
  creatureSwipe: false,
  /** Keeps the tab of the creatures view for one `go`. */
  crTabHold: false,
};

/** Tabs and choices that the taps write and the screens read. */
export const screenState = {
  crTab: 'collection',
  crFrom: '',
  crSort: '',
  cd2More: false,
  nxFrom: '',
  shopTab: '',
  shopPassPage: 0,
  shopCreaturePreview: '',
  shopCosmeticSkin: '',
  auraListScroll: 0,
  missionsTab: '',
};

export function hasView(name: unknown): name is string {
  return isOwnKey(VIEWS, name);
}

export function specialsOn(): boolean {
  return funFlags.on('specials');
}

/** When on, the nursery and the forge live inside the sanctuary tab. */
export function sanctuaryHomeOn(): boolean {
  return funFlags.on('sanctuaryHome');
}

export function forgeViewOn(): boolean {
  return nav.view === 'creatures' && screenState.crTab === 'merge' && sanctuaryHomeOn();
}
