// The two audio settings kept on the device: music volume, and whether to mix with other apps' audio.
import { keys } from '../../../game/core/keys';
import { clamp01, finiteOr } from '../../../game/core/numbers';
import { isRecord } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { localStore } from '../../platform/storage';

/**
 * Both settings live in local storage, but the mix choice is also held here once it is set, and
 * from then on this value wins over the stored one. A change of it goes straight to the browser's
 * audio session.
 */
let mixing: boolean | undefined;

/**
 * An old value moves to the new key only if that is empty, and its own key goes either way. A
 * missing or unreadable volume counts as 1.
 */
export function storedVolume(): number {
  const legacy = localStore.get(keys.musicVolumeLegacy);
  if (legacy && !localStore.get(keys.volMusic)) localStore.set(keys.volMusic, legacy);
  localStore.remove(keys.musicVolumeLegacy);
  return clamp01(finiteOr(Number.parseFloat(localStore.get(keys.volMusic) ?? ''), 1));
}

export function storeVolume(volume: number): void {
  attempt('music.vol.write', () => localStore.area().setItem(keys.volMusic, String(volume)));
}

export function mixOn(): boolean {
  return mixing ?? localStore.get(keys.audioMix) === '1';
}

export function setMix(on: boolean): boolean {
  // Set before the write, so the choice holds for this page even if storage refuses it.
  mixing = on;
  attempt('music.mix.write', () => {
    if (on) localStore.area().setItem(keys.audioMix, '1');
    else localStore.area().removeItem(keys.audioMix);
  });
  applyAudioSession();
  return on;
}

function audioSessionMode(): 'ambient' | 'playback' {
  return mixOn() ? 'ambient' : 'playback';
}

export function applyAudioSession(): void {
  // Not all browsers have an audio session, so it is looked up as an unknown value and skipped
  // when absent.
  const session: unknown = Reflect.get(navigator, 'audioSession');
  if (isRecord(session) && session.type !== audioSessionMode()) session.type = audioSessionMode();
}
