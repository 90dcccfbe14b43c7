// Who has played with others. Accounts cost nothing, and a stranger's own can play each other. So a player is known only
// once people at several other addresses have been in an arena with them: one or two more are quickly had.
import { ADDRESSES_TO_BE_KNOWN } from './limits';
import type { Stored } from './store/kinds';

type Seeker = Stored['seeker'];

export function isKnown({ line, met = [] }: Seeker): boolean {
  return met.filter((other) => other !== line).length >= ADDRESSES_TO_BE_KNOWN;
}

/** Somebody at that address has been in an arena with the player. */
export function afterMeeting(seeker: Seeker, address: string | null): Seeker {
  const { met = [] } = seeker;
  if (!address || isKnown(seeker) || met.includes(address)) return seeker;
  return { ...seeker, met: [...met, address] };
}

/** Whoever lets others wait has to be met once more. */
export function afterLeaving(seeker: Seeker): Seeker {
  return { ...seeker, met: seeker.met?.slice(1) };
}
