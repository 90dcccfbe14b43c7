// The player's accessibility choices on a 3D page: the address first, then the settings, then the system.
// They are published as classes on the root element, where styles and per-frame code read them cheaply.
import { urlSwitch } from '../../../base/platform/address';
import { TEXT_SIZES, type TextSize } from '../../../game/wire/match-request';
import { onSettingsChange, viewerSettings } from './settings';

let motionQuery: MediaQueryList | undefined;
let following = false;

export function colorblindPref(): boolean {
  return addressChoice('cb') ?? viewerSettings().colorblind;
}

function textSizePref(): TextSize {
  const asked = urlSwitch('textsize');
  return TEXT_SIZES.find((size) => size === asked) ?? viewerSettings().textSize;
}

export function reduceMotionPref(): boolean {
  return addressChoice('rm') ?? (viewerSettings().reduceMotion || systemMotionQuery()?.matches === true);
}

/** Sets the root's classes and, from the first call on, keeps them in step. */
export function installA11yClasses(): void {
  toggleClasses();
  if (following) return;
  following = true;
  onSettingsChange(toggleClasses);
  systemMotionQuery()?.addEventListener('change', toggleClasses);
}

function toggleClasses(): void {
  const { classList } = document.documentElement;
  classList.toggle('mv-cb', colorblindPref());
  classList.toggle('mv-text-l', textSizePref() === 'large');
  classList.toggle('mv-text-xl', textSizePref() === 'xl');
  classList.toggle('mv-rm', reduceMotionPref());
}

function addressChoice(name: string): boolean | undefined {
  const value = urlSwitch(name);
  return value === '1' || value === '0' ? value === '1' : undefined;
}

function systemMotionQuery(): MediaQueryList | undefined {
  motionQuery ??= globalThis.matchMedia?.('(prefers-reduced-motion: reduce)');
  return motionQuery;
}
