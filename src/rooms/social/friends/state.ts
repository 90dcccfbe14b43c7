// What the Friends screen and its sheets remember between two drawings.
import { profileOf } from '../../../base/social';
import { announceChange, friendOf } from '../../../base/social/state';
import type { Trainer } from '../../../game/meta/social/trainer';

export const hub = {
  /** Of the player's trainer, while the screen is open. */
  connection: 'waiting' as 'waiting' | 'ready' | 'failed' | 'nameless',
  areRequestsOpen: true,
  showsAllPlayed: false,
  /** The trainers for whom a request, an answer or an invite is under way. */
  busy: new Set<string>(),
};

const profiles = new Map<string, Trainer | null>();

/** For a row. Each is fetched once, and the row is drawn again when it has come. */
export function knownProfile(uid: string): Trainer | null {
  if (!profiles.has(uid)) {
    profiles.set(uid, null);
    profileOf(uid).then(
      (profile) => {
        if (!profiles.get(uid)) profiles.set(uid, profile);
        announceChange();
      },
      () => {},
    );
  }
  return friendOf(uid) ?? profiles.get(uid) ?? null;
}

export function keepProfile(profile: Trainer): void {
  profiles.set(profile.uid, profile);
}

/** Who could not be fetched gets another try with the next visit. */
export function forgetMissingProfiles(): void {
  for (const [uid, profile] of profiles) if (!profile) profiles.delete(uid);
}
