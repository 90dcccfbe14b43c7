// How each kind is filed: whose it is, how long it lives after its last write, and by what queries find it.
import { DAY_MS, HOUR_MS, MINUTE_MS, SECOND_MS } from '../../../src/game/core/time-units';
import { RESULT_HOLDS_MS } from '../../../src/game/meta/matches/accounts';
import { INVITE_TTL_MS } from '../../../src/game/meta/party/invites';
import { ROOM_TTL_MS } from '../../../src/game/meta/party/persist';
import { DECLINE_COOLDOWN_MS } from '../../../src/game/meta/social/reach';
import { bandOf } from '../../../src/game/wire/backend/sizes';
import { UNUSED_ACCOUNT_LIFE_MS } from '../limits';
import type { Stored, StoredKind } from './kinds';

/** A query asks for one label, and gets its documents in the order of their numbers. */
type IndexEntry = readonly [label: string, number: number];

interface Written<Of extends StoredKind> {
  ids: readonly string[];
  fields: Stored[Of];
  writer: string | null;
  now: number;
}

interface Filing<Of extends StoredKind> {
  /** The owner, whose cap it counts against, and a second account that it names. It goes when either does. */
  accounts?(written: Written<Of>): readonly (string | null)[];
  lifeMs?: number;
  /** The document tells its expiry in `expireAt`. */
  showsExpiry?: true;
  index?(written: Written<Of>): { a?: IndexEntry; b?: IndexEntry };
}

/** The label of an index that holds a whole collection. */
export const ALL = '';
export const LABELS = { online: 'online', quick: 'quick', friendly: 'friendly', unlinked: 'unlinked' };
/** The label of a ranked match after its lobby, in which the account's id alone finds it. */
export const playedBy = (uid: string) => `played by ${uid}`;
/** The label of one band of the ranked queue. */
export const searchingIn = (band: number) => `band ${band}`;

type Ids = { ids: readonly string[] };

const firstId = ({ ids }: Ids) => [ids[0]];
const secondId = ({ ids }: Ids) => [ids[1]];
const bothIds = ({ ids }: Ids) => ids;
const senderFirst = ({ ids: [receiver, sender] }: Ids) => [sender, receiver];
const itsUid = ({ fields }: { fields: { uid: string } }) => [fields.uid];
const itsHost = ({ fields }: { fields: { hostUid: string } }) => [fields.hostUid];
const itsWriter = ({ writer }: { writer: string | null }) => [writer];
const personal = { accounts: firstId };

const signal: Filing<'hostSignal' | 'guestSignal'> = {
  accounts: itsWriter,
  lifeMs: 10 * MINUTE_MS,
  index: ({ fields }) => ({ a: [ALL, fields.ts] }),
};

// Wherever the newest come first, a time counts as now at the latest: a lie must not hold the top of a list.
export const FILING: { [Of in StoredKind]: Filing<Of> } = {
  chatConfig: {},
  seasonConfig: {},
  render3dConfig: {},

  user: {
    accounts: firstId,
    index: ({ fields: { online, lastSeen = 0 }, now }) =>
      online ? { a: [LABELS.online, Math.min(lastSeen, now)] } : {},
  },
  privateProfile: personal,
  noticePreferences: personal,
  cloudSave: personal,
  cloudSaveBackup: personal,
  device: personal,
  username: { accounts: itsUid },
  friendCode: { accounts: itsUid },
  gameServiceLink: { accounts: itsUid },

  blocked: { accounts: bothIds },
  declined: { accounts: bothIds, lifeMs: DECLINE_COOLDOWN_MS },
  request: { accounts: senderFirst, index: ({ now }) => ({ a: [ALL, now] }) },
  friend: { accounts: bothIds },
  invite: {
    accounts: ({ ids, fields }) => [fields.fromUid, ids[0]],
    lifeMs: INVITE_TTL_MS,
    showsExpiry: true,
    index: ({ now }) => ({ a: [ALL, now] }),
  },
  inviteReply: { accounts: senderFirst, lifeMs: INVITE_TTL_MS },
  ping: { accounts: senderFirst, lifeMs: DAY_MS, index: ({ now }) => ({ a: [ALL, now] }) },
  matchMates: { accounts: itsWriter, lifeMs: 2 * DAY_MS, showsExpiry: true },

  room: {
    accounts: itsHost,
    lifeMs: ROOM_TTL_MS,
    showsExpiry: true,
    index({ fields, now }) {
      if (fields.status !== 'open' || fields.private) return {};
      const seenAt = Math.min(fields.seenAt ?? fields.createdAt, now);
      const label = fields.quickMatch ? LABELS.quick : LABELS.friendly;
      return { a: [label, seenAt - (fields.setBackMs ?? 0)], b: [fields.code, seenAt] };
    },
  },
  dropResult: { accounts: ({ ids, writer }) => [writer, ids[1]], lifeMs: RESULT_HOLDS_MS },
  rejoin: { accounts: secondId, lifeMs: HOUR_MS },
  spectator: { accounts: secondId, lifeMs: HOUR_MS },
  hostSignal: signal,
  guestSignal: signal,
  rematch: { accounts: itsHost, lifeMs: 2 * MINUTE_MS, showsExpiry: true },
  matchLeavers: { accounts: itsWriter, lifeMs: HOUR_MS, showsExpiry: true },
  matchChat: { accounts: itsWriter, lifeMs: HOUR_MS, showsExpiry: true },
  // Not the sender's: whoever reports a message needs it, also when its sender is gone.
  chatMessage: {
    accounts: secondId,
    lifeMs: DAY_MS,
    index: ({ fields }) => ({ a: [ALL, fields.at] }),
  },

  rankedQueue: {
    accounts: firstId,
    lifeMs: 90 * SECOND_MS,
    showsExpiry: true,
    index({ fields, now }) {
      if (fields.status !== 'searching') return {};
      const joinedAt = Math.min(fields.queuedAt, now);
      return { a: [ALL, joinedAt], b: [searchingIn(bandOf(fields.rp)), joinedAt] };
    },
  },
  rankedMatch: {
    accounts: ({ fields }) => [fields.p1Uid, fields.p2Uid],
    lifeMs: 15 * MINUTE_MS,
    showsExpiry: true,
    index({ fields: { phase, p1Uid, p2Uid, createdAt } }) {
      if (phase === 'done') return {};
      const [p1, p2] = phase === 'lobby' ? [p1Uid, p2Uid] : [p1Uid, p2Uid].map(playedBy);
      return { a: [p1, createdAt], b: [p2, createdAt] };
    },
  },
  rankedHistory: { accounts: firstId, index: ({ fields }) => ({ a: [ALL, fields.playedAt] }) },
  leaderboardEntry: {
    accounts: secondId,
    index: ({ fields }) => ({ a: [ALL, fields.rp], b: [ALL, fields.trophies ?? 0] }),
  },
  hauntedSpeed: { accounts: firstId, index: ({ fields }) => (fields.ms > 0 ? { a: [ALL, fields.ms] } : {}) },
  hauntedDone: personal,

  funnel: personal,
  usageDay: { accounts: firstId, lifeMs: 90 * DAY_MS },
  playTime: personal,
  playTimeDay: { accounts: firstId, lifeMs: 90 * DAY_MS },
  deviceInfo: personal,
  // The operator's, whoever of the two deletes their account.
  report: { lifeMs: 90 * DAY_MS },
  clientError: { accounts: itsWriter, lifeMs: 14 * DAY_MS },

  account: {
    accounts: firstId,
    index: ({ fields: { linked, isSpared, seenAt } }) =>
      linked.length || isSpared ? {} : { a: [LABELS.unlinked, seenAt + UNUSED_ACCOUNT_LIFE_MS] },
  },
  token: { accounts: itsUid },
  identity: { accounts: itsUid },
  signIn: { accounts: itsWriter, lifeMs: 10 * MINUTE_MS },
  pace: { accounts: itsWriter, lifeMs: DAY_MS },
  roster: { accounts: itsHost, lifeMs: 2 * DAY_MS },
  sitting: { accounts: firstId, lifeMs: 2 * DAY_MS },
  seeker: { accounts: firstId, lifeMs: 30 * DAY_MS },
  address: { lifeMs: HOUR_MS },
  partyMate: { accounts: bothIds, lifeMs: 2 * DAY_MS },
};
