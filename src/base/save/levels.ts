// Who hears of a new trainer level. Nothing is shown here.
import { Listeners } from '../../game/core/listeners';
import { S } from './store';

const listeners = new Listeners<[level: number]>('save.listener');

export function onLevelReached(listener: (level: number) => void): () => void {
  return listeners.add(listener);
}

export function announceLevels(gained: number): void {
  for (let level = S.lvl - gained + 1; level <= S.lvl; level++) listeners.tell(level);
}
