// What a new player does not see yet. Without a room that says so, everything is open.
import { attempt } from '../../../game/core/report';
import type { PlainView } from '../navigation/types';
import { offered } from '../slots';

export type Feature = 'daily' | 'missions' | 'pass' | 'events' | 'nursery' | 'ranked' | 'modes' | 'prism';

declare module '../slots' {
  interface Offers {
    locks: { isLocked(feature: Feature): boolean; allowsTab(view: PlainView): boolean };
  }
}

export function isLocked(feature: Feature): boolean {
  return attempt('locks.feature', () => offered('locks')?.isLocked(feature)) ?? false;
}

export function tabIsAllowed(view: PlainView): boolean {
  return attempt('locks.tab', () => offered('locks')?.allowsTab(view)) ?? true;
}
