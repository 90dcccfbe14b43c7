// Sound, haptics and the home pedestal, called so that a missing or failing one never stops a tap.
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { mvHaptic } from '../../platform/haptics';

export function feelHapticsOn(): boolean {
  return attempt('feel.read', () => MV.feel?.get('hapticsOn', true)) !== false;
}

export function hap(kind?: string): void {
  if (feelHapticsOn()) mvHaptic(kind);
}

export function sfxPlay(key: string, options?: { vol?: number }): void {
  attempt('sfx.play', () => MV.sfx?.play(key, options));
}

export function sfxDo(method: string, argument?: unknown): void {
  const member: unknown = MV.sfx && Reflect.get(MV.sfx, method);
  if (typeof member === 'function') attempt('sfx.call', () => member.call(MV.sfx, argument));
}

export function noteHomeGreet(result: unknown): void {
  attempt('pedestal.result', () => MV.MVPedestal?.noteResult(result));
}
