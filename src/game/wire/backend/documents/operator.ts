// The operator's switches, and what only the operator reads.
import * as v from 'valibot';
import { catalogueId, heardName, id, listOf, someOf, text, time, whole } from './field-types';
import { chatMessage } from './rooms';

/**
 * One to 48 letters, digits or underscores. An empty key, or one with a dot, slash or hyphen,
 * makes the whole record fail.
 */
const counterName = v.pipe(v.string(), v.regex(/^\w{1,48}$/));
/** Counters or milestones under any plain names. */
const named = <Value extends v.GenericSchema>(value: Value, most: number) =>
  v.pipe(v.record(counterName, value), v.maxEntries(most));
/**
 * Shared by the total and the daily play time, so both stop at the default ceiling of `whole`, a
 * billion seconds.
 */
const seconds = v.object({ sec: whole(), updatedAt: time });

/**
 * Configs are wrapped in `someOf`, so a reader must cope with any field being absent. `report`
 * mixes both: its first five fields are required, while the spread `.entries` of `someOf` adds
 * three that may be missing. `usageDay` borrows `time` merely as a number from 0 up to the largest
 * safe integer.
 */
export const OPERATOR_DOCUMENTS = {
  chatConfig: someOf({
    enabled: v.boolean(),
    freeTextEnabled: v.boolean(),
    maxChars: whole(1, 500),
    disabledPresets: listOf(catalogueId, 200),
  }),
  seasonConfig: someOf({ s2Start: v.nullable(text(40)), s2End: v.nullable(text(40)) }),
  /** The 3D gate sanitises it. */
  render3dConfig: v.record(v.string(), v.unknown()),

  funnel: named(v.union([time, v.boolean(), text(24)]), 64),
  usageDay: named(time, 600),
  playTime: seconds,
  playTimeDay: seconds,
  deviceInfo: someOf({
    kind: v.picklist(['ipad', 'iphone', 'other']),
    model: text(40),
    os: text(40),
    app: text(40),
    tz: text(40),
    lang: text(40),
    origin: v.object({ host: text(64), shell: v.picklist(['ios', 'android', 'web']), ua: text(80) }),
    updatedAt: time,
  }),
  report: v.object({
    reporterUid: id,
    targetUid: id,
    targetName: heardName,
    reason: text(24),
    createdAt: time,
    ...someOf({ roomId: id, note: text(200), messages: listOf(chatMessage, 10) }).entries,
  }),
  clientError: v.object({
    msg: text(2000),
    where: text(300),
    ts: time,
    role: v.nullable(text(8)),
    roomId: v.nullable(id),
    ua: text(400),
  }),
};
