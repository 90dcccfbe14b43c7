// What a new player does not see yet, and where the nursery lies. Without a room that locks anything, all is open.
import { funFlags } from '../../../game/core/flags';
import { attempt } from '../../../game/core/report';
import { hasView } from '../navigation/rooms';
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

/** The nursery and the forge are then reached from the sanctuary, and are no tabs. */
export function sanctuaryIsHome(): boolean {
  return funFlags.on('sanctuaryHome') && hasView('sanctuary');
}
