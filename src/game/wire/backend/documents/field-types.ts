// The small types that documents are made of. Everything has a size, so nobody can store more than the game needs.
import * as v from 'valibot';
import { ID_FORM } from '../paths';

const LARGEST_COUNT = 1_000_000_000;

export const text = (longest: number) => v.pipe(v.string(), v.maxLength(longest));
export const whole = (least = 0, most = LARGEST_COUNT) =>
  v.pipe(v.number(), v.integer(), v.minValue(least), v.maxValue(most));
export const listOf = <Entry extends v.GenericSchema>(entry: Entry, most: number) =>
  v.pipe(v.array(entry), v.maxLength(most));
/** A record whose fields may all be absent, because several writers merge into it. */
export const someOf = <Entries extends v.ObjectEntries>(entries: Entries) =>
  v.partial(v.strictObject(entries));

export const id = v.pipe(v.string(), v.regex(ID_FORM));
/** The empty text stands for nobody. */
export const idOrNobody = v.union([v.literal(''), id]);
/** Milliseconds on the server's clock. */
export const time = v.pipe(v.number(), v.minValue(0), v.maxValue(Number.MAX_SAFE_INTEGER));
/** The server sets it at every write, whatever was sent. */
export const expireAt = v.optional(time);
export const name = text(24);
export const tag = v.pipe(v.string(), v.regex(/^\d{4}$/));
/** Only its form is checked: a newer game may know more species. Look it up with `own`. */
export const species = v.pipe(v.string(), v.regex(/^[a-z0-9_]{1,32}$/));
export const catalogueId = text(64);

export const creatureFields = {
  sp: species,
  lvl: whole(1, 999),
  stage: whole(0, 2),
  prism: v.optional(whole(0, 1)),
};

export const seatCreature = v.strictObject({
  ...creatureFields,
  em: v.optional(text(32)),
  dispStage: v.optional(whole(0, 2)),
});

export const avatarFields = {
  trainerPortrait: v.nullable(whole(0, 999)),
  badgePic: v.nullable(catalogueId),
  iconBg: v.nullable(text(200)),
};

export const quickChat = v.strictObject({ m: whole(0, 255), n: time, s: v.optional(v.literal(1)) });
const suggestion = v.strictObject({ to: id, sp: species, n: time });

/** One seat of a room. Stored as `guest1Uid`, `guest1Name` and so on. */
export const SEAT = {
  Uid: idOrNobody,
  Name: name,
  Creature: v.nullable(seatCreature),
  Ready: v.boolean(),
  TitleId: v.nullable(catalogueId),
  With: idOrNobody,
  Grp: whole(0, 2),
  Chat: quickChat,
  Sug: suggestion,
  Typ: time,
};

export type SeatFields = { [Field in keyof typeof SEAT]: v.InferOutput<(typeof SEAT)[Field]> };
export type SeatCreature = v.InferOutput<typeof seatCreature>;
