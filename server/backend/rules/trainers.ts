// A trainer's own documents, the claims on names and codes, and what only the operator reads or writes.
import { DAY_MS, HOUR_MS, MINUTE_MS } from '../../../src/game/core/time-units';
import { checkTrainerName } from '../../../src/game/meta/collection/names';
import type { OPERATOR_DOCUMENTS } from '../../../src/game/wire/backend/documents/operator';
import type { TRAINER_DOCUMENTS } from '../../../src/game/wire/backend/documents/trainers';
import { doc } from '../../../src/game/wire/backend/paths';
import type { Reader } from '../store';
import { hiddenDoc } from '../store/kinds';
import {
  type Access,
  anyone,
  areFriends,
  type Change,
  firstInPath,
  isNow,
  isRecent,
  nobody,
  OWN,
  type Removal,
  type Rules,
} from './rule';

type Claim = 'username' | 'friendCode' | 'gameServiceLink';

/** A name is claimed a moment before the profile that bears it is written. */
const CLAIM_GRACE_MS = MINUTE_MS;
/** The last and the first places on earth in which a day begins. */
const BEHIND_UTC_MS = 12 * HOUR_MS;
const AHEAD_OF_UTC_MS = 14 * HOUR_MS;

const cloudSave = {
  ...OWN,
  write: async (access: Access) => firstInPath(access) && (await isLinked(access)),
};

export const TRAINER_RULES: Rules<keyof typeof TRAINER_DOCUMENTS> = {
  user: { ...OWN, read: anyone, write: (change) => firstInPath(change) && keepsTheNameRules(change) },
  privateProfile: {
    ...OWN,
    read: ({ uid, ids: [owner], reader }) => uid === owner || areFriends(reader, owner, uid),
  },
  noticePreferences: OWN,
  cloudSave,
  cloudSaveBackup: cloudSave,
  device: OWN,
  username: {
    read: anyone,
    async write(change) {
      const { uid, ids, after, reader } = change;
      const isSound =
        after.uid === uid && ids[0] === after.name.toLowerCase() && isNow(after.createdAt, reader);
      return (
        isSound && checkTrainerName(after.name).ok && (isFreeOrOwn(change) || (await isAbandoned(change)))
      );
    },
    delete: isFreeOrOwn,
  },
  friendCode: {
    read: anyone,
    write(change) {
      const { uid, ids, after } = change;
      const key = `${after.name.toLowerCase().replaceAll(' ', '')}#${after.tag}`;
      return after.uid === uid && ids[0] === key && isFreeOrOwn(change);
    },
    // Not one that nobody has: the answer would tell which.
    delete: ({ uid, before }) => before?.uid === uid,
  },
  gameServiceLink: {
    read: anyone,
    write: (change) =>
      change.after.uid === change.uid && /^[0-9a-f]{64}$/.test(change.ids[0]) && isFreeOrOwn(change),
    delete: isFreeOrOwn,
  },
};

const SWITCH = { read: anyone, write: nobody, delete: nobody };
const MEASUREMENT = { read: nobody, write: firstInPath, delete: nobody };
const DAILY_MEASUREMENT = {
  ...MEASUREMENT,
  write: (access: Access) => firstInPath(access) && isTodayOrYesterday(access.ids[1], access.reader),
};

export const OPERATOR_RULES: Rules<keyof typeof OPERATOR_DOCUMENTS> = {
  chatConfig: SWITCH,
  seasonConfig: SWITCH,
  render3dConfig: SWITCH,
  funnel: MEASUREMENT,
  usageDay: DAILY_MEASUREMENT,
  playTime: MEASUREMENT,
  playTimeDay: DAILY_MEASUREMENT,
  deviceInfo: MEASUREMENT,
  // Only the server quotes messages, so that none can be made up.
  report: {
    read: nobody,
    write: ({ uid, before, after }) => !before && after.reporterUid === uid && !after.messages,
    delete: nobody,
  },
  clientError: { read: nobody, write: ({ before }) => !before, delete: nobody },
};

/** Of the player's own calendar, wherever that player is. */
function isTodayOrYesterday(date: string, { now }: Reader): boolean {
  const dateAt = (time: number) => new Date(time).toISOString().slice(0, date.length);
  const isDate = /^\d{4}-\d\d-\d\d$/.test(date);
  return isDate && date >= dateAt(now - DAY_MS - BEHIND_UTC_MS) && date <= dateAt(now + AHEAD_OF_UTC_MS);
}

async function isLinked({ uid, reader }: Access): Promise<boolean> {
  return Boolean((await reader.read(hiddenDoc('account', uid)))?.linked.length);
}

/** A name that later rules refuse stays with the trainer who has it. */
function keepsTheNameRules({ before, after: { name, nameLower } }: Change<'user'>): boolean {
  if (nameLower !== undefined && nameLower !== name?.toLowerCase()) return false;
  return (
    name === undefined || name.toLowerCase() === before?.name?.toLowerCase() || checkTrainerName(name).ok
  );
}

function isFreeOrOwn({ uid, before }: Removal<Claim>): boolean {
  return !before || before.uid === uid;
}

async function isAbandoned({ ids, before, reader }: Change<'username'>): Promise<boolean> {
  if (!before || isRecent(before.createdAt, CLAIM_GRACE_MS, reader)) return false;
  return (await reader.read(doc('user', before.uid)))?.nameLower !== ids[0];
}
