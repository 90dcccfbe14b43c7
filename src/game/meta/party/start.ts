// When a party may start. Usually its leader decides; in the older style it starts by itself once all are ready.
import { faultOfName } from '../../core/player-names';
import { t } from '../../core/texts';
import type { Member, RoomWrite } from './members';
import type { PartyMode } from './modes';

export interface PartyStartInput {
  guests: readonly Pick<Member, 'name' | 'ready'>[];
  /** Those invited who may still come. */
  pendingNames: readonly string[];
  /** Guests whose build cannot play the mode. */
  blockedCount: number;
  /** Guests who are in a match of their own, or not back yet from the party's last. */
  awayNames: readonly string[];
  connectedSlots: number;
  /** A rematch waits for its voters. */
  rmHold: boolean;
}

interface PartyStartState {
  enabled: boolean;
  label: string;
  /** Why not, in a sentence. */
  reason: string;
  /** The one whom the label names. */
  waitsFor?: string;
  /** The guests who are not ready. */
  holding: string[];
}

type StartPress =
  | { action: 'blocked'; toast: string }
  | { action: 'confirm'; prompt: string }
  | { action: 'go'; write: RoomWrite };

export const AWAY_UNREADY_MS = 30_000;
const GO_BEAT_MS = 1000;
export const OLD_COUNTDOWN_MS = 3000;

/** The team modes show their reveal first. */
const GUEST_START_WAIT_MS = { team: 36_000, versus: 8000 };

export function hostStartState(input: PartyStartInput): PartyStartState {
  const { guests, pendingNames, awayNames } = input;
  if (guests.length === 0) {
    return pendingNames.length > 0
      ? waitingFor(pendingNames[0], 'party.lstart.waiting-join')
      : blocked(t('party.lstart.start'), t('party.lstart.invite-hint'));
  }
  if (input.blockedCount > 0) return blocked(t('party.lstart.update-label'), t('party.lstart.update-reason'));
  if (awayNames.length > 0) return waitingFor(awayNames[0], 'party.lstart.waiting-back');
  if (input.connectedSlots < guests.length)
    return blocked(t('party.lstart.connecting-label'), t('party.hint.connecting'));
  if (input.rmHold) return blocked(t('party.lstart.waiting-short'), t('party.hint.rematch'));
  const holding = guests.filter(({ ready }) => !ready).map(({ name }) => orFriend(name));
  return { enabled: true, label: t('party.lstart.start'), reason: '', holding };
}

export function pressStart(state: PartyStartState, isConfirmed: boolean, now: number): StartPress {
  if (!state.enabled) return { action: 'blocked', toast: state.reason };
  if (state.holding.length > 0 && !isConfirmed)
    return { action: 'confirm', prompt: promptFor(state.holding) };
  return { action: 'go', write: { hostReady: true, countdownAt: now + GO_BEAT_MS } };
}

/** Whether a countdown may go on. Who is ready matters only in the older style. */
export function mayCountDown(input: PartyStartInput): boolean {
  const { guests, connectedSlots, blockedCount, awayNames, rmHold } = input;
  const allAreHere = connectedSlots >= guests.length && awayNames.length === 0;
  return guests.length > 0 && allAreHere && blockedCount === 0 && !rmHold;
}

export function cancelToast(name: string | undefined): string {
  return name === undefined ? t('party.lstart.canceled') : t('party.lstart.left', { name: orFriend(name) });
}

export function pillFor({ place, ready }: Pick<Member, 'place' | 'ready'>, leaderStart: boolean) {
  if (leaderStart && place === 'host') return { label: t('party.pill.leader'), on: true };
  if (ready) return { label: t('party.pill.ready'), on: true };
  return { label: t(leaderStart ? 'party.pill.holding' : 'party.pill.notready'), on: false };
}

export function countdownText(msLeft: number, leaderStart: boolean): string {
  const seconds = Math.ceil(msLeft / 1000);
  return leaderStart && seconds <= 1 ? t('party.lstart.go') : String(seconds);
}

/** How long after the countdown a guest waits for the match. */
export function guestStartWaitMs(mode: PartyMode): number {
  return GUEST_START_WAIT_MS[mode === 'versus' ? 'versus' : 'team'];
}

export function orFriend(name: string | undefined): string {
  return name && !faultOfName(name) ? name : t('party.member.friend');
}

function blocked(label: string, reason: string): PartyStartState {
  return { enabled: false, label, reason, holding: [] };
}

function waitingFor(given: string, why: 'party.lstart.waiting-join' | 'party.lstart.waiting-back') {
  const name = orFriend(given);
  const waitsFor = name.toUpperCase();
  return { ...blocked(t('party.lstart.waiting-label', { name: waitsFor }), t(why, { name })), waitsFor };
}

function promptFor(holding: readonly string[]): string {
  if (holding.length === 1) return t('party.lstart.not-ready.one', { name: holding[0] });
  return t('party.lstart.not-ready.many', {
    names: holding.reduce((a, b) => t('friends.banner.two', { a, b })),
  });
}
