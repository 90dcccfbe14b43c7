// All that decides what can be done with a friend right now.
import { funFlags } from '../../game/core/flags';
import type { PlayContext } from '../../game/meta/social/friends-play';
import type { Trainer } from '../../game/meta/social/trainer';
import { isLive } from '../../game/meta/social/watch';
import { offered } from '../ui/slots';
import { isBlocked } from './state';
import './party';

/**
 * Joins the party's situation, or a plain refusal to invite when no party is offered, with the
 * block list and the test for watching.
 */
export function playContext(): PlayContext {
  return { ...(offered('party')?.situation() ?? { canInvite: false }), blocked: isBlocked, isLive: canWatch };
}

export function canWatch(friend: Trainer): boolean {
  // With the flag off, isLive gets a copy without watchable; the friend itself stays unchanged.
  return isLive(funFlags.on('watchFriends') ? friend : { ...friend, watchable: undefined });
}
