// The save's sound switch. The app hands in its live save; a frame has none and reads the stored one.
import { keys } from '../../../game/core/keys';
import { isRecord } from '../../../game/core/records';
import { localStore } from '../../platform/storage';

let liveSwitch: (() => boolean | undefined) | undefined;
let storedSwitch: boolean | undefined;

export function enabled(): boolean {
  return liveSwitch?.() ?? readStoredSwitch();
}

export function followSoundSwitch(read: () => boolean | undefined): void {
  liveSwitch = read;
}

/** Parsing the save for every shot would be felt, so the answer is kept until another page writes. */
function readStoredSwitch(): boolean {
  if (storedSwitch === undefined) {
    const stored = localStore.getJson(keys.save);
    storedSwitch = !isRecord(stored) || stored.sfxOn !== false;
    globalThis.addEventListener?.('storage', forgetStoredSwitch, { once: true });
  }
  return storedSwitch;
}

function forgetStoredSwitch(): void {
  storedSwitch = undefined;
}
