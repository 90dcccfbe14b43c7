// Phone or tablet: told from the user agent, the screen and the number of fingers it can follow.
import { urlSwitch } from './address';

const ANDROID_TABLET_SIDE = 600;
const TOUCH_TABLET_SIDE = 700;

/** The device class that the save records. */
export function autoDetectDevice(): 'ipad' | 'phone' {
  if (isNamedTablet()) return 'ipad';
  const isWide = Math.min(window.innerWidth, window.innerHeight) >= ANDROID_TABLET_SIDE;
  return /Android/.test(navigator.userAgent) && isWide ? 'ipad' : 'phone';
}

export function usesTabletLayout(): boolean {
  return isNamedTablet() || (isMultiTouch() && Math.min(screen.width, screen.height) >= TOUCH_TABLET_SIDE);
}

export function isMultiTouch(): boolean {
  return navigator.maxTouchPoints > 1;
}

/** Newer tablets call themselves a desktop, but have a touch screen. */
function isNamedTablet(): boolean {
  const agent = navigator.userAgent;
  return urlSwitch('device') === 'ipad' || /iPad/.test(agent) || (/Macintosh/.test(agent) && isMultiTouch());
}

/** The game is played with thumbs, not with keys and a mouse. */
export function coarsePointer(): boolean {
  return matchMedia('(pointer: coarse)').matches || 'ontouchstart' in window;
}
