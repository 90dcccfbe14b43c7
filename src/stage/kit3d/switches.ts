// The yes/no questions that several parts of the 3D code ask. Nothing is remembered: each call looks again.
import { urlSwitch } from '../../base/platform/address';
import { funFlags } from '../../game/core/flags';
import { smallScreen } from './power/power-caps';

/**
 * Stage also asks this before applying its phone pixel limits, so with the flag off a small screen
 * gets no phone caps.
 */
export const mapEffectsOn = (): boolean => funFlags.on('mapEff3d');
export const shadowLodOn = (): boolean => funFlags.on('shadowLod3d');
export const minions3dOn = (): boolean => funFlags.on('minions3d');
export const hats3dOn = (): boolean => funFlags.on('hats3d');
export const posts3dOn = (): boolean => funFlags.on('posts3d');
export const props3dOn = (): boolean => funFlags.on('props3d');
export const procProps3dOn = (): boolean => funFlags.on('procProps3d');
export const procLiquid3dOn = (): boolean => funFlags.on('procLiquid3d');
export const readSepOn = (): boolean => funFlags.on('readSep3d');
export const naturalAnimOn = (): boolean => funFlags.on('naturalAnim3d');
export const motionFeelOn = (): boolean => funFlags.on('motionFeel3d');
export const contactFxOn = (): boolean => funFlags.on('contactFx3d');
export const smoothMeshOn = (): boolean => funFlags.on('smoothMesh3d');
export const specialsFlagOn = (): boolean => funFlags.on('specials');
export const paintShadeOn = (): boolean => funFlags.on('paintShade3d');

/** Whether foes use their lighter models even on the high tier. */
export function matchLodOn(view: { innerWidth: number; innerHeight: number } = window): boolean {
  // Either the address or a small screen is enough to ask for the lighter models.
  const isWanted = urlSwitch('matchlod') === '1' || smallScreen(view.innerWidth, view.innerHeight);
  // The flag has the last word: with it off, even matchlod=1 in the address gives false.
  return isWanted && funFlags.on('matchLod3d');
}

/**
 * Unlike the flags above, these two follow classes on the document's root element, so whatever
 * sets or removes the class takes effect at the next call.
 */
export const reduceMotionOn = (): boolean => rootHasClass('mv-rm');
export const colorblindOn = (): boolean => rootHasClass('mv-cb');

function rootHasClass(name: string): boolean {
  // The typeof test comes first because naming an undeclared document would throw where there is
  // no DOM, as in plain Node; there the answer is false.
  return typeof document !== 'undefined' && document.documentElement.classList.contains(name);
}
