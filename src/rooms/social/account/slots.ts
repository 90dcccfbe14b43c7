// Earlier versions kept a sign-in for each of a device's trainers. Every page starts with the main one.
import { localStore } from '../../../base/platform/storage';
import { keys } from '../../../game/core/keys';
import { isRecord } from '../../../game/core/records';

const MAIN = 'main';

/**
 * Does nothing when the owner is already the main one or was never noted.
 */
export function restoreMainSlot(): void {
  const owner = localStore.get(keys.authOwner) ?? MAIN;
  if (owner === MAIN) return;
  const live = localStore.get(keys.authToken);
  // The live token is filed in its owner's slot before the main one replaces it, or that sign-in
  // would be lost. A deleted owner gets no slot.
  if (live && owner !== 'deleted')
    localStore.setJson(keys.prefixes.authSlot + owner, { [keys.authToken]: live });
  const main = tokenOfSlot(MAIN);
  // Without a main token the live one must go too, or the main trainer would run under another's
  // account.
  if (main) localStore.set(keys.authToken, main);
  else localStore.remove(keys.authToken);
  localStore.set(keys.authOwner, MAIN);
}

export function tokenOfSlot(slot: string): string | undefined {
  const entries = localStore.getJson(keys.prefixes.authSlot + slot);
  const token = isRecord(entries) && entries[keys.authToken];
  return typeof token === 'string' ? token : undefined;
}

export function forgetSlot(slot = MAIN): void {
  localStore.remove(keys.prefixes.authSlot + slot);
}
