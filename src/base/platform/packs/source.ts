// Where asset packs come from. Kept apart from the pack manager, so that a page can ask without loading it.
import { keys } from '../../../game/core/keys';
import { deployment } from '../deployment';
import { nativeBridge } from '../native-bridge';
import { localStore } from '../storage';

declare global {
  interface Window {
    MV_PACK_BASE?: string;
  }
}

/** The pack server's address; empty when there is none. Only a page that declares one lets the device override it. */
export function packBase(): string {
  const declared = document.querySelector<HTMLMetaElement>('meta[name="mv-pack-base"]');
  if (!declared) return deployment.packServer;
  return localStore.get(keys.packBase) || window.MV_PACK_BASE || declared.content;
}

/** Only the phone shells come with packs preinstalled. */
export function bundledPackBase(): string {
  return nativeBridge() ? '/packs/' : '';
}

/** Without packs, every file comes from the game's own server. */
export function packsAreOffered(): boolean {
  return Boolean(packBase() || bundledPackBase());
}
