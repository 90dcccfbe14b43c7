// The music and sound volumes, from 0 to 1: handed to whichever engine is loaded, and stored either way.
import { keys } from '../../../game/core/keys';
import { clamp01, finiteOr } from '../../../game/core/numbers';
import { MV, register } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { localStore } from '../../platform/storage';

interface VolumeControl {
  setVolume(volume: number): void;
  getVolume(): number;
}

export type VolumeKind = 'music' | 'sfx';

const STORAGE_KEYS = { music: keys.volMusic, sfx: keys.volSfx };
/** The sound bank's own level at full volume. */
const SFX_MASTER = 0.8;

export const vol = {
  get(kind: VolumeKind): number {
    const stored = Number.parseFloat(localStore.get(STORAGE_KEYS[kind]) ?? '');
    return clamp01(finiteOr(engineOf(kind)?.getVolume(), finiteOr(stored, 1)));
  },
  set(kind: VolumeKind, value: unknown): void {
    const volume = clamp01(finiteOr(value, 1));
    handOver(kind, volume);
    attempt('settings.vol', () => localStore.area().setItem(STORAGE_KEYS[kind], String(volume)));
  },
  hasApi: (kind: VolumeKind): boolean => engineOf(kind) !== undefined,
};

/** An engine reads its own stored volume; this covers a sound bank that has not loaded yet. */
export function applyStoredVolumes(): void {
  if (!vol.hasApi('sfx') && localStore.get(keys.volSfx)) handOver('sfx', vol.get('sfx'));
}

function handOver(kind: VolumeKind, volume: number): void {
  attempt('settings.vol', () => {
    const engine = engineOf(kind);
    if (engine) engine.setVolume(volume);
    else if (kind === 'sfx') MV.feel?.set('sfxMaster', SFX_MASTER * volume);
  });
}

function engineOf(kind: VolumeKind): VolumeControl | undefined {
  return kind === 'music' ? MV.MVMusic : MV.sfx;
}

declare module '../../../game/core/registry' {
  interface Modules {
    vol: typeof vol;
  }
}
register('vol', vol);
