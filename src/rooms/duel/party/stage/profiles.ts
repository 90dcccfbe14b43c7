// What is known of the others: friends are followed anyway, and a stranger's profile is read again now and then.
import { friendOf, profileOf } from '../../../../base/social';
import { render } from '../../../../base/ui/navigation';
import { funFlags } from '../../../../game/core/flags';
import { memberOf } from '../../../../game/meta/party/members';
import type { Trainer } from '../../../../game/meta/social/trainer';
import { party } from '../state';

/** A match changes what it says. */
const READ_AGAIN_MS = 60_000;

const strangers = new Map<string, { trainer?: Trainer; readAt: number }>();

/** Undefined until it has been read; the menus are then drawn again. */
export function trainerOf(uid: string): Trainer | undefined {
  const friend = friendOf(uid);
  const known = strangers.get(uid);
  if (!friend && !(known && Date.now() - known.readAt < READ_AGAIN_MS))
    void readStranger(uid, known?.trainer);
  return friend ?? known?.trainer;
}

/** Before a 1v1 neither may choose against the other's fighter. */
export function hiddenPicksOn(): boolean {
  return party.lobby?.room.mode === 'versus' && funFlags.on('hiddenPicks');
}

export function pickHiddenFor(uid: string): boolean {
  const { lobby } = party;
  return hiddenPicksOn() && lobby !== null && uid !== lobby.uid && memberOf(lobby.room, uid) !== undefined;
}

export function withoutHiddenPick(friend: Trainer): Trainer {
  return pickHiddenFor(friend.uid) ? { ...friend, creature: null } : friend;
}

async function readStranger(uid: string, trainer?: Trainer): Promise<void> {
  const readAt = Date.now();
  strangers.set(uid, { trainer, readAt });
  const profile = await profileOf(uid, true).catch(() => null);
  if (!profile) return;
  strangers.set(uid, { trainer: profile, readAt });
  render();
}
