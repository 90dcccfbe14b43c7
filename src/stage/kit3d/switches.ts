// Every yes/no question that 3D code asks about optional behaviour. Nothing is remembered: each call looks again.
import { urlSwitch } from '../../base/platform/address';
import { type FlagName, funFlags } from '../../game/core/flags';
import { smallScreen } from './power/power-caps';

/** A flag is on unless it is switched off, or the `funoff` list of this page or its host names it or "all". */
export function flagOn(name: FlagName): boolean {
  const lists = [urlSwitch('funoff'), parentSwitch('funoff')];
  const listed = lists.some((list) => list?.split(',').some((item) => item === name || item === 'all'));
  return !listed && funFlags.on(name);
}

export const mapEffectsOn = (): boolean => looseFlagOn('mapEff3d');
export const shadowLodOn = (): boolean => looseFlagOn('shadowLod3d');
export const minions3dOn = (): boolean => looseFlagOn('minions3d');
export const hats3dOn = (): boolean => looseFlagOn('hats3d', 'hats3d');
export const posts3dOn = (): boolean => looseFlagOn('posts3d', 'posts3d');
export const props3dOn = (): boolean => looseFlagOn('props3d');
export const procProps3dOn = (): boolean => looseFlagOn('procProps3d', 'procProps3d');
export const procLiquid3dOn = (): boolean =>
  !funoffMentions('all') && looseFlagOn('procLiquid3d', 'procLiquid3d');
export const readSepOn = (): boolean => flagOn('readSep3d');
export const naturalAnimOn = (): boolean => flagOn('naturalAnim3d');
export const motionFeelOn = (): boolean => flagOn('motionFeel3d');
export const contactFxOn = (): boolean => flagOn('contactFx3d');
export const smoothMeshOn = (): boolean => flagOn('smoothMesh3d');
export const specialsFlagOn = (): boolean => funFlags.on('specials');
export const paintShadeOn = (): boolean => flagOn('paintShade3d');

/** Whether foes use their lighter models even on the high tier. */
export function matchLodOn(view: { innerWidth: number; innerHeight: number } = window): boolean {
  if (funoffMentions('matchLod3d')) return false;
  if (urlSwitch('matchlod') === '1') return true;
  return smallScreen(view.innerWidth, view.innerHeight) && funFlags.on('matchLod3d');
}

export const reduceMotionOn = (): boolean => rootHasClass('mv-rm');
export const colorblindOn = (): boolean => rootHasClass('mv-cb');

/** Whether the page's own `funoff` value holds the text anywhere; "all" does not count. */
export function funoffMentions(name: string): boolean {
  return urlSwitch('funoff')?.includes(name) ?? false;
}

/** A flag that `funoff` can turn off by mention, and that the address can force on by `<forcedBy>=1`. */
export function looseFlagOn(name: FlagName, forcedBy?: string): boolean {
  if (funoffMentions(name)) return false;
  return (forcedBy !== undefined && urlSwitch(forcedBy) === '1') || funFlags.on(name);
}

/** A switch of this page's address or, when that lacks it, of the host page's. */
export function sharedSwitch(name: string): string | null {
  return urlSwitch(name) ?? parentSwitch(name);
}

/** The page that frames this one, when there is one and it may be read. */
export function hostWindow(): Window | undefined {
  if (typeof window === 'undefined' || window.parent === window) return undefined;
  try {
    return window.parent.location.href ? window.parent : undefined;
  } catch {
    return undefined; // a host of another origin is no host of ours
  }
}

function parentSwitch(name: string): string | null {
  const host = hostWindow();
  return host ? new URLSearchParams(host.location.search).get(name) : null;
}

function rootHasClass(name: string): boolean {
  return typeof document !== 'undefined' && document.documentElement.classList.contains(name);
}
