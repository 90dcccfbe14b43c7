// What trainers write to and about each other.
import * as v from 'valibot';
import {
  catalogueId,
  expireAt,
  heardName,
  id,
  listOf,
  name,
  shownText,
  text,
  time,
  whole,
} from './field-types';

/**
 * Spread into the one table of all documents, so its keys must differ from those of the other
 * groups. `matchMates` takes 2 to 10 ids and does not look for duplicates. In `ping`, `win` may be
 * null but not absent, whereas `code` in `request` may be absent but not null.
 */
export const FRIEND_DOCUMENTS = {
  blocked: v.object({ name: heardName, at: time }),
  declined: v.object({ at: time }),
  request: v.object({
    fromUid: id,
    fromName: name,
    createdAt: time,
    code: v.optional(id),
    matchRoomId: v.optional(id),
    matchAt: v.optional(time),
  }),
  friend: v.object({ name, since: time }),
  invite: v.object({
    fromUid: id,
    fromName: name,
    roomId: id,
    code: shownText(8),
    mode: v.picklist(['versus', 'trio']),
    fromTitleId: v.nullish(catalogueId),
    createdAt: time,
    expireAt,
  }),
  inviteReply: v.object({ roomId: id, status: v.picklist(['seen', 'joining', 'declined']), at: time }),
  ping: v.object({ fromName: name, at: time, n: whole(1, 3), win: v.nullable(time) }),
  matchMates: v.object({
    uids: v.pipe(listOf(id, 10), v.minLength(2)),
    mode: text(16),
    at: time,
    expireAt,
  }),
};
