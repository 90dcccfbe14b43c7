// What each field of a stored save may hold. A check gives back the sound value, or `undefined` for
// "nothing usable", so that the field is filled in afresh. Fields without a check pass untouched.
import { clamp } from '../core/numbers';
import { own } from '../core/own';
import { isRecord } from '../core/records';
import { MAXLVL } from '../rules/creatures';
import type { StoredRecord } from './migrations';
import type { SaveRecord } from './save-record';

/**
 * Small checks are combined into larger ones, up to the `SAVE` table that names a check for each
 * field. `soundFields` walks the stored record and lets `checkedEntries` apply the table, and
 * nested records and lists go through the same steps further down. At every level `undefined`
 * means that the entry is left out, so one bad value costs only itself and not the record around
 * it.
 */
type Check = (value: unknown) => unknown;
/**
 * Maps each field to its own name, or to `never` if its type admits undefined, and then takes the
 * union of what is left. `-?` keeps optional marks from adding undefined to that union. A field
 * that may be null still counts as required.
 */
type RequiredField = {
  [Field in keyof SaveRecord]-?: undefined extends SaveRecord[Field] ? never : Field;
}[keyof SaveRecord];

/** Far above anything play can earn, and far below where sums stop being exact. */
const LARGEST_AMOUNT = 1e9;
const LONGEST_TEXT = 200;

/**
 * Out-of-range numbers are pulled to the nearest bound, not refused: -5 becomes 0 and 2e9 becomes
 * 1e9. `between` and `fields` can be called above their definitions because function declarations
 * are hoisted.
 */
const amount = between(0, LARGEST_AMOUNT);
const anyNumber = between(-Number.MAX_SAFE_INTEGER, Number.MAX_SAFE_INTEGER);
/**
 * An unreadable balance becomes 0 instead of being dropped, so it is not filled in afresh.
 */
const balance: Check = (value) => amount(value) ?? 0;
const yesNo: Check = (value) => (typeof value === 'boolean' ? value : undefined);
const text: Check = (value) => (typeof value === 'string' ? value.slice(0, LONGEST_TEXT) : undefined);
const anyRecord = fields({});
const anyList: Check = (value) => (Array.isArray(value) ? value : undefined);

/**
 * Other creature fields, such as `nick` or `prism`, pass as they are. A creature with an unusable
 * field stays in the list without that field.
 */
const CREATURE = { uid: text, sp: text, lvl: whole(1, MAXLVL), xp: amount, stage: whole(0, 2), fav: yesNo };

/** A required field that is added to `SaveRecord` does not compile until it has its check here. */
const SAVE: Record<RequiredField, Check> & Partial<Record<keyof SaveRecord, Check>> = {
  _uid: whole(0, LARGEST_AMOUNT * 2),
  name: text,
  avatar: text,
  trainerPortrait: orNull(amount),
  lvl: whole(1, LARGEST_AMOUNT),
  xp: amount,
  coins: balance,
  gems: balance,
  dna: balance,
  trophies: balance,
  tutorialDone: yesNo,
  gemsV2: yesNo,
  device: (value) => (value === 'ipad' || value === 'phone' ? value : undefined),
  trainBumps: amount,
  evoBumps: amount,
  selectedSpecial: mapOf(amount),
  seenSpecialHint: yesNo,
  seenRenames2026: yesNo,
  creatures: listOf(fields(CREATURE)),
  team: listOf(text),
  unlocked: listOf(text),
  dexSeen: mapOf(amount),
  skins: fields({ owned: listOf(text), global: text }),
  daily: fields({
    last: anyNumber,
    streak: amount,
    cycleDay: amount,
    freezes: amount,
    milestonesClaimed: listOf(amount),
    titlesUnlocked: listOf(text),
    emergencySaveLast: anyNumber,
  }),
  regions: mapOf(fields({ explored: amount, lastVisit: anyNumber })),
  wins: amount,
  losses: amount,
  matchesPlayed: amount,
  resultsMeta: fields({ streak: amount, bestDmg: amount }),
  ftue: fields({
    active: yesNo,
    wins: amount,
    claims: mapOf(yesNo),
    choice: orNull(text),
    choiceClaimed: yesNo,
    dxp: yesNo,
  }),
  seasonXp: amount,
  seasonClaimed: listOf(amount),
  seasonV2: yesNo,
  battlePassClaimed: listOf(amount),
  welcomeDone: yesNo,
  musicOn: yesNo,
  battleTrack: text,
  nursery: orNull(fields({ startMs: anyNumber, durationMs: anyNumber, eggReady: yesNo })),
  eggs: listOf(fields({ hatchStartMs: anyNumber, hatchMs: anyNumber })),
  favoriteUid: orNull(text),
  profileTipShown: yesNo,
  navTutorialAsked: yesNo,
  navTutorialDone: yesNo,
  controlOffsets: anyRecord,
  schema: anyNumber,
  sfxOn: yesNo,
  creatureTrophies: mapOf(amount),
  equippedTitle: orNull(fields({ sp: text, tier: amount })),
  selectedFighter: orNull(text),
  lastBreedMs: orNull(anyNumber),
  roadLvlPaid: amount,
  creaturesSetAside: anyList,
};

/** A copy of the record without what is unusable in it. */
export function soundFields(record: StoredRecord): StoredRecord {
  return checkedEntries(record, (field) => own(SAVE, field));
}

/** Also reads a number that was stored as text. */
function between(low: number, high: number): (value: unknown) => number | undefined {
  return (value) => {
    // Blank text is left as text and so refused, since `Number('')` would turn it into 0. "12" is
    // read as 12, while "abc" gives NaN and is refused below.
    const number = typeof value === 'string' && value.trim() ? Number(value) : value;
    return typeof number === 'number' && !Number.isNaN(number) ? clamp(number, low, high) : undefined;
  };
}

function whole(low: number, high: number): Check {
  const bounded = between(low, high);
  return (value) => {
    const number = bounded(value);
    // Rounding down after the clamp stays in range as long as `low` is a whole number: with a low
    // of 1, 0.5 is first raised to 1, and 2.7 becomes 2.
    return number === undefined ? undefined : Math.floor(number);
  };
}

function orNull(check: Check): Check {
  // Null is a real value for these fields; the inner check alone would refuse it and the field
  // would be lost.
  return (value) => (value === null ? null : check(value));
}

function listOf(check: Check): Check {
  // Unusable entries are taken out and later ones move up, so positions in the list may shift.
  return (value) =>
    Array.isArray(value) ? value.map(check).filter((entry) => entry !== undefined) : undefined;
}

function mapOf(check: Check): Check {
  // Every key gets the same check here, whereas `fields` picks the check by the key's name.
  return (value) => (isRecord(value) ? checkedEntries(value, () => check) : undefined);
}

function fields(checks: Record<string, Check>): Check {
  return (value) => (isRecord(value) ? checkedEntries(value, (field) => own(checks, field)) : undefined);
}

function checkedEntries(record: StoredRecord, checkOf: (field: string) => Check | undefined): StoredRecord {
  const entries = Object.entries(record).map(([field, value]) => {
    const check = checkOf(field);
    return [field, check ? check(value) : value];
  });
  // Drops the key itself, so that the field is absent rather than present with undefined.
  return Object.fromEntries(entries.filter(([, value]) => value !== undefined));
}
