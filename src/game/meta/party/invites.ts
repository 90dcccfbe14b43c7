// An invite as its sender follows it, and the invites that a receiver keeps.
import { t } from '../../core/texts';
import type { Fields } from '../../wire/backend/documents';

export type InviteState = 'sent' | 'seen' | 'joining' | FinalState;
type FinalState = keyof typeof ANSWER_SHOW_MS;
export type ReplyStatus = Fields<'inviteReply'>['status'];
export type Invite = Fields<'invite'> & { id: string };

export interface InvitedFriend {
  uid: string;
  name: string;
  state: InviteState;
}

export const INVITE_TTL_MS = 300_000;
export const ANSWER_SHOW_MS = { busy: 120_000, noanswer: 60_000 };

const PROGRESS: readonly InviteState[] = ['sent', 'seen', 'joining'];
const PODIUM_LABELS = {
  sent: 'invite.state.invited',
  seen: 'invite.state.seen',
  joining: 'invite.state.joiningNow',
  busy: 'invite.state.busyNow',
  noanswer: 'invite.state.noanswer',
} as const;

export function isFinal(state: InviteState): state is FinalState {
  return !PROGRESS.includes(state);
}

/** Null when the reply changes nothing: a state never goes back. */
export function nextState(current: InviteState, status: ReplyStatus): InviteState | null {
  if (isFinal(current)) return null;
  if (status === 'declined') return 'busy';
  return PROGRESS.indexOf(status) > PROGRESS.indexOf(current) ? status : null;
}

export function stateLabel(name: string, state: InviteState): string {
  return t(`invite.state.${state}Long`, { name: name || t('invite.state.friend') });
}

export function shortState(state: InviteState): string {
  return t(`invite.state.${state}`);
}

export function podiumState(state: InviteState): string {
  return t(PODIUM_LABELS[state]);
}

/** One for each sender, the one that lives longest, in the order in which the senders first wrote. */
export function invitesWorthKeeping(invites: readonly Invite[], now: number): Invite[] {
  const bySender = new Map<string, Invite>();
  for (const invite of [...invites].sort((one, other) => one.createdAt - other.createdAt)) {
    const held = bySender.get(invite.fromUid);
    const livesLonger = !held || (invite.expireAt ?? 0) > (held.expireAt ?? 0);
    if (livesLonger && (invite.expireAt ?? now) >= now) bySender.set(invite.fromUid, invite);
  }
  return [...bySender.values()];
}
