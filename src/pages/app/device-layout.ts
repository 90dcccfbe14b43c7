// What the page must know of the device before anything is drawn: tablet layout, 3D creature art, no pinch zoom.

import { usesTabletLayout } from '../../base/platform/device';
import { localStore } from '../../base/platform/storage';
import { funFlags } from '../../game/core/flags';
import { keys } from '../../game/core/keys';
import { clamp } from '../../game/core/numbers';

/**
 * Sets classes and custom properties on the root element, and listeners that keep them up to date.
 * On a tablet one scale is worked out from the window and multiplied into every zoom, again at
 * each resize; elsewhere these properties stay unset. The 3D class starts from stored choices and
 * then follows a page event.
 */
const TABLET = { long: 1180, short: 820, smallestScale: 0.9, largestScale: 1.3 };
const TABLET_ZOOMS = { '--pad-r': 1, '--pad-zm': 1.3, '--pad-zp': 1.4, '--pad-zt': 1.8, '--pad-zs': 1.15 };
const FLAGS_OF_3D_ART = ['creature3d', 'still3d', 'stills3d'] as const;

export function adaptToDevice(): void {
  const { classList } = document.documentElement;
  const isTablet = usesTabletLayout();
  classList.add('pilot-landscape');
  classList.toggle('mv-pad', isTablet);
  classList.toggle('mv-padui', isTablet && funFlags.on('padUi'));
  if (isTablet) {
    scaleForTablet();
    window.addEventListener('resize', scaleForTablet);
  }
  follow3dChoice();
  blockPinchZoom();
}

export function tabletScale(width: number, height: number): number {
  // The tighter side decides, and turning the device changes nothing. 1366 by 1024 gives 1.158 and
  // 1.249, so the scale is 1.158; 1024 by 768 gives 0.868, which is raised to 0.9.
  const fit = Math.min(Math.max(width, height) / TABLET.long, Math.min(width, height) / TABLET.short);
  return thousandths(clamp(fit, TABLET.smallestScale, TABLET.largestScale));
}

function scaleForTablet(): void {
  const { style } = document.documentElement;
  // A window that reports 0 falls back to the screen; otherwise the page would be given a size of
  // 0px.
  const [width, height] = [innerWidth || screen.width, innerHeight || screen.height];
  const scale = tabletScale(width, height);
  for (const [name, zoom] of Object.entries(TABLET_ZOOMS))
    style.setProperty(name, String(thousandths(zoom * scale)));
  style.setProperty('--pad-vw', `${width}px`);
  style.setProperty('--pad-vh', `${height}px`);
}

function follow3dChoice(): void {
  // Read once: if one flag is off here, no later event can switch 3D on.
  const allowed = FLAGS_OF_3D_ART.every((flag) => funFlags.on(flag));
  const show3d = (wanted: unknown) =>
    document.documentElement.classList.toggle('mv-3d', allowed && Boolean(wanted));
  // A default that was never stored counts as 1.
  show3d(localStore.getJson(keys.r3dPref) === '3d' || (localStore.getJson(keys.r3dDef) ?? 1) === 1);
  window.addEventListener('mv3d-pref', (event) => event instanceof CustomEvent && show3d(event.detail?.on));
}

function blockPinchZoom(): void {
  const block = (event: Event) => event.preventDefault();
  document.addEventListener('gesturestart', block);
  document.addEventListener('gesturechange', block);
  // Browsers may treat touch listeners on the document as passive and ignore preventDefault, hence
  // the explicit option. Moves with one finger pass, so scrolling still works.
  document.addEventListener('touchmove', (event) => event.touches.length > 1 && block(event), {
    passive: false,
  });
}

function thousandths(value: number): number {
  return Math.round(value * 1000) / 1000;
}
