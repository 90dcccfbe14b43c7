// A trainer's own documents: profile, cloud save, devices, and the claims on a name and a friend code.
import * as v from 'valibot';
import { LONGEST_SAVE } from '../sizes';
import {
  avatarFields,
  catalogueId,
  creatureFields,
  heardName,
  id,
  idText,
  listOf,
  name,
  seatCreature,
  shownText,
  someOf,
  tag,
  text,
  time,
  whole,
} from './field-types';

/**
 * Used by both `user` and `privateProfile`, each through `someOf`, so a change here alters both
 * documents, and in both the fields may be absent.
 */
const privateFields = { tag, matchRoomId: v.nullable(id), watchers: whole() };
/**
 * Looser than `whole`: negative numbers and fractions pass, and only infinities and NaN are
 * refused. It serves the summary of a cloud save.
 */
const amount = v.pipe(v.number(), v.finite());
/**
 * `quietStart` and `quietEnd` are not compared with each other, so 22 and 7 pass as a span over
 * midnight; 24 does not pass.
 */
const hour = whole(0, 23);

/**
 * One schema for the save and its backup, so either can be stored as the other unchanged. `data`
 * is checked for its length alone and never parsed here. `summary` must be present, though it may
 * be empty, and both `v` and `rev` start at 1.
 */
const cloudSave = v.object({
  v: whole(1),
  rev: whole(1),
  fp: text(32),
  pristine: v.boolean(),
  updatedAt: time,
  deviceId: text(40),
  deviceName: text(40),
  summary: someOf({
    name: heardName,
    lvl: amount,
    trophies: amount,
    creatures: amount,
    coins: amount,
    gems: amount,
    wins: amount,
  }),
  data: text(LONGEST_SAVE),
});

/**
 * `user` is partial, while `username` and `friendCode` need all their fields. `nameLower` gets 36
 * characters, twice the 18 of `name`, since lowercasing can lengthen a text.
 */
export const TRAINER_DOCUMENTS = {
  user: someOf({
    name: shownText(18),
    nameLower: shownText(36),
    reqFrom: v.picklist(['anyone', 'played', 'code']),
    createdAt: time,
    online: v.boolean(),
    lastSeen: time,
    inBattle: v.boolean(),
    matchMode: v.nullable(idText(24)),
    matchStartedAt: v.nullable(time),
    watchable: v.boolean(),
    trophies: whole(),
    wins: whole(),
    losses: whole(),
    creature: v.nullable(seatCreature),
    creatures: listOf(v.object({ ...creatureFields, uid: catalogueId, tro: whole() }), 100),
    favoriteUid: v.nullable(catalogueId),
    badges: listOf(catalogueId, 500),
    trainerLvl: whole(),
    dailyTitleId: v.nullable(catalogueId),
    card: v.nullable(v.object({ f: catalogueId, b: listOf(catalogueId, 3), t: v.nullable(catalogueId) })),
    ...avatarFields,
    ...privateFields,
  }),
  privateProfile: someOf(privateFields),
  noticePreferences: someOf({
    requests: v.boolean(),
    invites: v.boolean(),
    pings: v.boolean(),
    quiet: v.boolean(),
    quietStart: hour,
    quietEnd: hour,
    tz: text(64),
  }),
  cloudSave,
  cloudSaveBackup: cloudSave,
  device: v.object({
    token: text(512),
    kind: text(16),
    env: v.picklist(['sandbox', 'production']),
    tz: text(64),
    lang: v.optional(text(12)),
    updatedAt: time,
  }),
  username: v.object({ uid: id, name, createdAt: time }),
  friendCode: v.object({ uid: id, name, tag, createdAt: time }),
  gameServiceLink: v.object({ uid: id, at: time, code: v.optional(id) }),
};
