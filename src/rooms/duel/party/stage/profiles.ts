// What is known of the others: friends are followed anyway, and a stranger's profile is read once.
import { friendOf, profileOf } from '../../../../base/social';
import { render } from '../../../../base/ui/navigation';
import { funFlags } from '../../../../game/core/flags';
import { memberOf } from '../../../../game/meta/party/members';
import type { Trainer } from '../../../../game/meta/social/trainer';
import { party } from '../state';

const strangers = new Map<string, Trainer | undefined>();

/** Undefined until it has been read; the menus are then drawn again. */
export function trainerOf(uid: string): Trainer | undefined {
  const friend = friendOf(uid);
  if (!friend && !strangers.has(uid)) void readStranger(uid);
  return friend ?? strangers.get(uid);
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

async function readStranger(uid: string): Promise<void> {
  strangers.set(uid, undefined);
  const profile = await profileOf(uid).catch(() => null);
  if (!profile) return;
  strangers.set(uid, profile);
  render();
}
