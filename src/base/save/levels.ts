// Who hears of a new trainer level. Nothing is shown here.
import { attempt } from '../../game/core/report';
import { S } from './store';

const listeners = new Set<(level: number) => void>();

export function onLevelReached(listener: (level: number) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export function announceLevels(gained: number): void {
  for (let lvl = S.lvl - gained + 1; lvl <= S.lvl; lvl++) {
    for (const listener of [...listeners]) attempt('save.listener', () => listener(lvl));
  }
}
