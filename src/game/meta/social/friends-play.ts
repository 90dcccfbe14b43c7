// Friends together with something to do with them: who can be invited, watched or only waited for, in which order.
import { t, tn } from '../../core/texts';
import type { Trainer } from './trainer';

type FriendKind = 'seated' | 'pending' | 'offline' | 'watch' | 'busy' | 'play';
type Playmate = Pick<Trainer, 'uid' | 'name' | 'online' | 'inBattle' | 'lastSeen'>;

/** The player's party. Empty without one. */
export interface PartySituation {
  /** False for a member who does not lead. */
  canInvite?: boolean;
  /** Its members and open invites leave no place. */
  partyFull?: boolean;
  seated?: readonly string[];
  /** Who is invited and has not answered for good. */
  pending?: readonly string[];
}

export interface PlayContext<Friend extends Playmate = Trainer> extends PartySituation {
  blocked?(uid: string): boolean;
  /** Their match can be watched right now. */
  isLive?(friend: Friend): boolean;
}

export type HubAction = 'play' | 'full' | 'watch' | 'none';

const STRIP_MAX = 3;
export const ADD_ROWS = ['played', 'scan', 'qr', 'share', 'code'] as const;

const SHEET_ORDER = { pending: 0, play: 1, full: 1, watch: 2, busy: 3 };
const HUB_ORDER = { play: 0, full: 0, watch: 1, none: 2 };

/** Null for someone who is not shown at all. */
function kindOf<Friend extends Playmate>(friend: Friend, context: PlayContext<Friend>): FriendKind | null {
  if (context.blocked?.(friend.uid)) return null;
  if (context.seated?.includes(friend.uid)) return 'seated';
  if (context.pending?.includes(friend.uid)) return 'pending';
  if (!friend.online) return 'offline';
  if (context.isLive?.(friend)) return 'watch';
  return friend.inBattle ? 'busy' : 'play';
}

export function stripModel<Friend extends Playmate>(
  friends: readonly Friend[],
  context: PlayContext<Friend>,
) {
  const ofKind = (kind: 'play' | 'watch') =>
    friends
      .filter((friend) => context.canInvite !== false && kindOf(friend, context) === kind)
      .map((friend) => ({ friend, kind, name: friend.name || t('friends.name-default') }))
      .sort(byName);
  const candidates = [...ofKind('play'), ...ofKind('watch')];
  const chips = candidates.slice(0, STRIP_MAX).map((chip) => {
    const disabled = chip.kind === 'play' && context.partyFull === true;
    const playLabel = t(disabled ? 'friends.btn.party-full' : 'friends.btn.play');
    return { ...chip, disabled, label: chip.kind === 'watch' ? t('friends.btn.watch') : playLabel };
  });
  return { chips, more: candidates.length - chips.length, total: candidates.length };
}

/** Null when nobody can be invited or watched. */
export function onlinePill<Friend extends Playmate>(
  friends: readonly Friend[],
  context: PlayContext<Friend>,
) {
  const n = friends.filter((friend) => kindOf(friend, context) === 'play').length;
  const live = friends.filter((friend) => context.isLive?.(friend)).length;
  if (n > 0) {
    const name = live > 0 ? tn('friends.pill.aria-live', n, { live }) : tn('friends.pill.aria', n);
    return {
      kind: 'online',
      n,
      live,
      text: t('friends.pill.online', { n }),
      name,
      hasEye: live > 0,
    } as const;
  }
  if (live === 0) return null;
  const [text, name] = [t('friends.pill.live', { n: live }), t('friends.pill.aria-only-live', { n: live })];
  return { kind: 'live', n, live, text, name, hasEye: false } as const;
}

/** Whether a tap on a friend who is shown on an empty podium invites them at once. Otherwise it opens the sheet. */
export function invitesAtOnce<Friend extends Playmate>(
  friend: Friend | undefined,
  context: PlayContext<Friend>,
): boolean {
  if (!friend || context.canInvite === false || context.partyFull) return false;
  return kindOf(friend, context) === 'play';
}

/** The rows of the party's invite sheet. */
export function sheetModel<Friend extends Playmate>(
  friends: readonly Friend[],
  context: PlayContext<Friend>,
) {
  const online = friends.flatMap((friend) => {
    const kind = kindOf(friend, context);
    if (!kind || kind === 'seated' || kind === 'offline') return [];
    return [{ friend, kind: kind === 'play' && context.partyFull ? ('full' as const) : kind }];
  });
  online.sort(
    (one, other) => SHEET_ORDER[one.kind] - SHEET_ORDER[other.kind] || byName(one.friend, other.friend),
  );
  return { online, offline: offlineFriends(friends, context) };
}

/** The lists of the Friends screen, where a party mate stands by presence like anyone. */
export function hubFriendsModel<Friend extends Playmate>(
  friends: readonly Friend[],
  context: PlayContext<Friend>,
) {
  const unseated = { ...context, seated: [] };
  const online = friends.flatMap((friend) => {
    const kind = kindOf(friend, unseated);
    if (!kind || kind === 'offline') return [];
    const seated = context.seated?.includes(friend.uid) ?? false;
    return [{ friend, seated, action: seated ? 'none' : hubAction(kind, context) }];
  });
  online.sort(
    (one, other) => HUB_ORDER[one.action] - HUB_ORDER[other.action] || byName(one.friend, other.friend),
  );
  return { online, offline: offlineFriends(friends, unseated) };
}

export function byName(one: { name: string }, other: { name: string }): number {
  return one.name.localeCompare(other.name);
}

function hubAction(kind: FriendKind, { canInvite, partyFull }: PartySituation): HubAction {
  if (kind === 'watch') return 'watch';
  if (kind !== 'play' || canInvite === false) return 'none';
  return partyFull ? 'full' : 'play';
}

function offlineFriends<Friend extends Playmate>(
  friends: readonly Friend[],
  context: PlayContext<Friend>,
): Friend[] {
  return friends
    .filter((friend) => kindOf(friend, context) === 'offline')
    .sort((one, other) => other.lastSeen - one.lastSeen || byName(one, other));
}
