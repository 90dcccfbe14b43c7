// The small types that documents are made of. Everything has a size, so nobody can store more than the game needs. What an
// object doesn't list is left out and never refused: a newer page may be talking to an older server.
import * as v from 'valibot';
import { ID_FORM } from '../paths';
import { PARTY_SEATS } from '../sizes';

const LARGEST_COUNT = 1_000_000_000;

/**
 * What other players do with a text. "name": they read what a player calls themselves, so it must pass the one test for
 * names. "words": they read it as it stands, so it must pass the test for blocked words.
 * "id": the game looks it up, and finds the words itself. "connection": only the two browsers' connection reads it.
 * A text without a use is for its writer and the operator alone, and a test sees to that.
 */
export type TextUse = 'name' | 'words' | 'id' | 'connection';

const usedAs = (use: TextUse) => v.metadata<string, { use: TextUse }>({ use });

export const text = (longest: number) => v.pipe(v.string(), v.maxLength(longest));
export const shownText = (longest: number) => v.pipe(text(longest), usedAs('words'));
export const idText = (longest: number) => v.pipe(text(longest), usedAs('id'));
export const connectionText = (longest: number) => v.pipe(text(longest), usedAs('connection'));
export const whole = (least = 0, most = LARGEST_COUNT) =>
  v.pipe(v.number(), v.integer(), v.minValue(least), v.maxValue(most));
export const listOf = <Entry extends v.GenericSchema>(entry: Entry, most: number) =>
  v.pipe(v.array(entry), v.maxLength(most));
/** A record whose fields may all be absent, because several writers merge into it. */
export const someOf = <Entries extends v.ObjectEntries>(entries: Entries) => v.partial(v.object(entries));

export const id = v.pipe(v.string(), v.regex(ID_FORM), usedAs('id'));
/** The empty text stands for nobody. */
export const idOrNobody = v.union([v.literal(''), id]);
/** Milliseconds on the server's clock. */
export const time = v.pipe(v.number(), v.minValue(0), v.maxValue(Number.MAX_SAFE_INTEGER));
/** The server sets it at every write, whatever was sent. */
export const expireAt = v.optional(time);
const playerName = (longest: number) => v.pipe(text(longest), usedAs('name'));
export const name = playerName(24);
/** For sorting and searching. Some letters become two. */
export const lowerCaseName = playerName(48);
/** As its owner heard it. */
export const heardName = text(24);
export const tag = v.pipe(v.string(), v.regex(/^\d{4}$/), usedAs('id'));
/** Only its form is checked: a newer game may know more species. Look it up with `own`. */
export const species = v.pipe(v.string(), v.regex(/^[a-z0-9_]{1,32}$/), usedAs('id'));
export const catalogueId = idText(64);

export const creatureFields = {
  sp: species,
  lvl: whole(1, 999),
  stage: whole(0, 2),
  prism: v.optional(whole(0, 1)),
};

export const seatCreature = v.object({
  ...creatureFields,
  em: v.optional(shownText(32)),
  dispStage: v.optional(whole(0, 2)),
});

export const avatarFields = {
  trainerPortrait: v.nullable(whole(0, 999)),
  badgePic: v.nullable(catalogueId),
  /** A paint: `plainPaint` lets nothing else through. */
  iconBg: v.nullable(idText(200)),
};

export const quickChat = v.object({ m: whole(0, 255), n: time, s: v.optional(v.literal(1)) });
const suggestion = v.object({ to: id, sp: species, n: time });

/** One seat of a room. Stored as `guest1Uid`, `guest1Name` and so on. */
export const SEAT = {
  Uid: idOrNobody,
  Name: name,
  Creature: v.nullable(seatCreature),
  Ready: v.boolean(),
  Away: v.boolean(),
  TitleId: v.nullable(catalogueId),
  With: idOrNobody,
  /** So many of its party follow. */
  Grp: whole(0, PARTY_SEATS.length),
  Chat: quickChat,
  Sug: suggestion,
  Typ: time,
};

export type SeatFields = { [Field in keyof typeof SEAT]: v.InferOutput<(typeof SEAT)[Field]> };
export type SeatCreature = v.InferOutput<typeof seatCreature>;
