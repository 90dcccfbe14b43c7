// What the menus do without: movement, for whoever asks for less of it, and finery on a slow device.
import { MV } from '../../../game/core/registry';
import { rootHasClass } from '../page';

const systemPreference = matchMedia('(prefers-reduced-motion: reduce)');

export function reducedMotion(): boolean {
  return systemPreference.matches || rootHasClass('mv-rm');
}

/** The factor that screens apply to the size of a movement. */
export function motionScale(whenReduced = 0.25): number {
  return reducedMotion() ? whenReduced : 1;
}

/** True on a device that has trouble drawing, or whose player has chosen so. */
export function isLowQuality(): boolean {
  return Boolean(MV.render?.quality?.low);
}
