// The haunted house: the run in progress with its secrets, the best time, and the pumpkins of the first escape.
import {
  anyNumber,
  anything,
  count,
  listOf,
  mapOf,
  oneOf,
  orNull,
  text,
  textUpTo,
  whole,
  yesNo,
} from '../checks';
import { essential, field, optional, recordOf, type Shape } from '../fields';
import { PENDING_PUMPKIN, reward } from './daily';

export const RUN_VERSION = 2;
export const SYMBOLS = ['moon', 'bat', 'star', 'pumpkin', 'skull'] as const;

const LONGEST_NOTE = 2000;
const indexes = (highest: number) => essential(listOf(whole(0, highest)));

/** `t` is the kind of statement; `a` and `b` are the plates, or the friends, that it is about. */
const PLATE_CLUE = {
  t: essential(oneOf(['first', 'notfirst', 'last', 'notlast', 'before', 'right'])),
  a: essential(whole(0, 2)),
  b: optional(whole(0, 2)),
};
export interface PlateClue extends Shape<typeof PLATE_CLUE> {}

const RING_CLUE = {
  t: essential(oneOf(['top', 'next', 'adj', 'far'])),
  a: essential(whole(0, 4)),
  b: optional(whole(0, 4)),
};
export interface RingClue extends Shape<typeof RING_CLUE> {}

const HALL_DATA = {
  plates: essential(
    recordOf({ order: indexes(2), clues: field(listOf<PlateClue>(recordOf(PLATE_CLUE)), []) }),
  ),
  dials: essential(listOf(oneOf(SYMBOLS))),
  /** The portrait's code, bottom stair first. */
  paw: indexes(9),
  melody: indexes(3),
  /** `perm` gives the friend of each seat; `clues` what each friend tells. */
  ring: essential(
    recordOf({ perm: indexes(4), clues: field(mapOf(listOf<RingClue>(recordOf(RING_CLUE))), {}) }),
  ),
};
export interface HallData extends Shape<typeof HALL_DATA> {}

const RUN = {
  v: essential(oneOf([RUN_VERSION])),
  seed: field(anyNumber, 1),
  /** A speed run, which began at `t0` and took `ms` once it is won. */
  replay: field(yesNo, false),
  t0: field(anyNumber, 0),
  ms: field(anyNumber, 0),
  flags: field(mapOf(oneOf([1])), {}),
  /** The bag. */
  inv: field(listOf(text), []),
  notes: field(listOf(recordOf({ id: essential(text), text: essential(textUpTo(LONGEST_NOTE)) })), []),
  /** Things that were moved from their place. */
  pos: field(mapOf(recordOf({ x: essential(anyNumber), y: essential(anyNumber) })), {}),
  /** The medallion in each seat of the pedestal. */
  sock: field(mapOf(orNull(text)), {}),
  pressed: field(listOf(count), []),
  /** How often a hint was asked at each step. */
  hintAt: field(mapOf(count), {}),
  data: essential<HallData>(recordOf(HALL_DATA)),
  freed: field(count, 0),
  hush: field(count, 0),
};
export interface HauntedRun extends Shape<typeof RUN> {}

const BANK = {
  left: field(count, 0),
  total: field(count, 0),
  pending: field(orNull(recordOf(PENDING_PUMPKIN)), null),
  got: field(reward, {}),
};

const HOUSE = {
  run: optional(orNull<HauntedRun>(recordOf(RUN))),
  escaped: optional(yesNo),
  /** Six or more entries count as an escape, too. */
  clearDays: optional(listOf(anything)),
  /** How many friends have paid their reward, over all story runs. */
  friendsPaid: optional(count),
  best: optional(anyNumber),
  /** The best time that the leaderboard has, and whether the backend knows of the escape. */
  sent: optional(anyNumber),
  marker: optional(oneOf([1])),
  bank: optional(recordOf(BANK)),
};
export interface HauntedRecord extends Shape<typeof HOUSE> {}

export const HAUNTED = { haunted: optional<HauntedRecord>(recordOf(HOUSE)) };
