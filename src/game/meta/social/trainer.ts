// Another trainer as the game shows them. Profiles are written by strangers, so they all come through `trainerFrom`.
import { faultOfName, LONGEST_SHOWN_NAME } from '../../core/player-names';
import { t } from '../../core/texts';
import { isSpeciesId, type SpeciesId } from '../../rules/creatures';
import type { Fields } from '../../wire/backend/documents';
import { ONLINE_WINDOW_MS } from '../../wire/backend/sizes';

type Profile = Fields<'user'>;

export interface ShownCreature {
  sp: SpeciesId;
  lvl: number;
  stage: number;
  prism?: number;
  /** These two only in a roster. */
  uid?: string;
  tro?: number;
}

export interface Trainer extends Omit<Profile, 'creature' | 'creatures'> {
  uid: string;
  /** May be empty or unfit: show it through `shownName`. */
  name: string;
  /** Already judged by the last heartbeat. */
  online: boolean;
  /** On the server's clock; 0 when never seen. */
  lastSeen: number;
  creature: ShownCreature | null;
  creatures: ShownCreature[];
  /** The key of the friend code by which they were found. */
  code?: string;
}

export function trainerFrom(uid: string, profile: Profile, now: number): Trainer {
  return {
    ...profile,
    uid,
    name: profile.name ?? '',
    online: isOnline(profile, now),
    lastSeen: profile.lastSeen ?? 0,
    creature: knownCreatures(profile.creature ? [profile.creature] : []).at(0) ?? null,
    creatures: knownCreatures(profile.creatures ?? []),
  };
}

export function isOnline(
  { online, lastSeen = 0 }: Pick<Profile, 'online' | 'lastSeen'>,
  now: number,
): boolean {
  return online === true && now - lastSeen < ONLINE_WINDOW_MS;
}

/** Also what this page may write in the player's own name: one that older rules let pass is kept, and told to nobody. */
export function shownName(name: string | null | undefined): string {
  const cut = (name ?? '').slice(0, LONGEST_SHOWN_NAME);
  return cut && !faultOfName(cut) ? cut : t('friends.trainer');
}

/** A newer game may know more species. */
function knownCreatures(creatures: readonly (Omit<ShownCreature, 'sp'> & { sp: string })[]): ShownCreature[] {
  return creatures.flatMap(({ sp, ...rest }) => (isSpeciesId(sp) ? [{ ...rest, sp }] : []));
}
