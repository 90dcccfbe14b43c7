// What stands on the two podiums beside the player's fighter.
import { PARTY_SEATS } from '../../wire/backend/sizes';
import type { InvitedFriend } from './invites';
import type { Member } from './members';

/**
 * The kinds stand in their order of precedence, which `podiumsFor` gets from the order of its
 * spreads.
 */
export type Podium<Friend> =
  | { kind: 'member'; member: Member }
  | { kind: 'returning'; member: Member }
  | { kind: 'inviting'; invite: InvitedFriend }
  | { kind: 'friend'; friend: Friend }
  | { kind: 'empty' };

interface Candidates<Friend> {
  /** Without the player. */
  members: readonly Member[];
  /**
   * These take a podium as members do, whether or not `canInvite` is set.
   */
  returning: readonly Member[];
  invites: readonly InvitedFriend[];
  onlineFriends: readonly Friend[];
  canInvite: boolean;
}

/** Left, then right; fewer for a guest, who has no free ones. Nobody stands there twice. */
export function podiumsFor<Friend extends { uid: string }>(candidates: Candidates<Friend>): Podium<Friend>[] {
  const { members, returning, invites, onlineFriends, canInvite } = candidates;
  const placed = new Set<string>();
  // It tests and records in one go: `add` returns the set, which is truthy. So the order of the
  // filters decides who wins, and somebody both returning and among the online friends shows as
  // returning.
  const isNew = ({ uid }: { uid: string }) => !placed.has(uid) && placed.add(uid);
  const taken: Podium<Friend>[] = [
    ...members.filter(isNew).map((member) => ({ kind: 'member', member }) as const),
    ...returning.filter(isNew).map((member) => ({ kind: 'returning', member }) as const),
  ];
  const free: Podium<Friend>[] = [
    ...invites.filter(isNew).map((invite) => ({ kind: 'inviting', invite }) as const),
    ...onlineFriends.filter(isNew).map((friend) => ({ kind: 'friend', friend }) as const),
    ...PARTY_SEATS.map(() => ({ kind: 'empty' }) as const),
  ];
  // `free` ends with as many empties as there are seats, so the cut leaves no gap for one who can
  // invite. With two seats, one member and no one else to show, the result is that member and one
  // empty.
  return [...taken, ...(canInvite ? free : [])].slice(0, PARTY_SEATS.length);
}
