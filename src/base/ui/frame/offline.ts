// Controls that need the network are greyed out while the device has none, and a tap on one says why.
import { t } from '../../../game/core/texts';
import { backendIsConfigured } from '../../backend';
import { toast } from '../overlays/toast';
import { closestTo, findAll } from '../page';

export const NET_ONLY_SEL = '#onlineBtn, #mpchips [data-m="rooms"], #friendsBtn, #homeSocialBtn';

export function updateNetPill(): void {
  const cutOff = isCutOff();
  for (const control of findAll(NET_ONLY_SEL)) {
    if (control.classList.contains('no-net') === cutOff) continue;
    control.classList.toggle('no-net', cutOff);
    if (cutOff) control.setAttribute('aria-disabled', 'true');
    else control.removeAttribute('aria-disabled');
  }
}

export function guardNetworkControls(): void {
  window.addEventListener('online', updateNetPill);
  window.addEventListener('offline', updateNetPill);
  document.addEventListener('click', refuseTap, true);
}

function refuseTap(event: Event): void {
  if (!isCutOff() || !closestTo(event, NET_ONLY_SEL)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  toast(t('nav.offline.needNet'));
}

/** Without a backend, PLAY goes straight to bots and needs no network. */
function isCutOff(): boolean {
  return !navigator.onLine && backendIsConfigured();
}
