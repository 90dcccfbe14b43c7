// The menus' one reduced-motion switch.
import { rootHasClass } from '../page';

const systemPreference = matchMedia('(prefers-reduced-motion: reduce)');

export function reducedMotion(): boolean {
  return systemPreference.matches || rootHasClass('mv-rm');
}

/** The factor that screens apply to the size of a movement. */
export function motionScale(whenReduced = 0.25): number {
  return reducedMotion() ? whenReduced : 1;
}
