// What the page knows of its trainer and of others. Small enough for the first script; `index.ts` has the deeds.
import { Listeners } from '../../game/core/listeners';
import type { Reach } from '../../game/meta/social/reach';
import type { Trainer } from '../../game/meta/social/trainer';
import { connectBackend, type Fields } from '../backend';
import type { End } from '../platform/lifetime';

export interface Account {
  uid: string;
  name: string;
  /** The four digits of the friend code. */
  tag: string | null;
  reqFrom: Reach;
}

type FriendRequest = Fields<'request'>;

/** What the player may want to be told. */
export type News =
  | { kind: 'request'; request: FriendRequest }
  | { kind: 'accepted'; friend: Trainer }
  | { kind: 'presence'; friends: readonly Trainer[] }
  | { kind: 'ping'; uid: string; name: string }
  | { kind: 'befriended' | 'started' | 'stopped' };

interface SocialState {
  /** Null until a trainer name is claimed. */
  account: Account | null;
  /** The backend is there, and a trainer name is all that the account lacks. */
  needsName: boolean;
  /** Neither of these two ever holds a blocked trainer. */
  friends: readonly Trainer[];
  requests: readonly FriendRequest[];
  /** Names by uid. */
  blocked: ReadonlyMap<string, string>;
  blockReady: boolean;
  friendsReady: boolean;
  /** When the current or the last online match began; 0 before the first. */
  matchStartedAt: number;
  inBattle: boolean;
  connect: typeof connectBackend;
}

export const social: SocialState = {
  account: null,
  needsName: false,
  friends: [],
  requests: [],
  blocked: new Map(),
  blockReady: false,
  friendsReady: false,
  matchStartedAt: 0,
  inBattle: false,
  connect: connectBackend,
};

const watchers = new Listeners('social.change');
const listeners = new Listeners<[News]>('social.news');

export function isBlocked(uid: string): boolean {
  return social.blocked.has(uid);
}

export function friendOf(uid: string): Trainer | undefined {
  return social.friends.find((friend) => friend.uid === uid);
}

export function requestFrom(uid: string): FriendRequest | undefined {
  return social.requests.find(({ fromUid }) => fromUid === uid);
}

/** The menus are drawn again by themselves; this is for whoever keeps lists of their own. */
export function onSocialChange(watcher: () => void): End {
  return watchers.add(watcher);
}

export function announceChange(): void {
  watchers.tell();
}

export function onNews(listener: (news: News) => void): End {
  return listeners.add(listener);
}

export function tell(news: News): void {
  listeners.tell(news);
}
