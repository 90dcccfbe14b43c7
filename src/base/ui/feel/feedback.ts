// Sound and haptics, called so that a missing or failing one never stops a tap.
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { mvHaptic } from '../../platform/haptics';

function feelHapticsOn(): boolean {
  return attempt('feel.read', () => MV.feel?.get('hapticsOn', true)) !== false;
}

export function haptic(kind?: string): void {
  if (feelHapticsOn()) mvHaptic(kind);
}

export function sfxPlay(key: string, options?: { vol?: number; rate?: number }): void {
  attempt('sfx.play', () => MV.sfx?.play(key, options));
}
