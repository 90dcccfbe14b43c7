// Telling saves apart, and deciding between the device's and the cloud's. Saves are taken as they are stored: unchecked.
import { finiteOr } from '../../core/numbers';
import { isRecord } from '../../core/records';
import type { Fields } from '../../wire/backend/documents';
import type { StoredRecord } from '../migrations';
import { type ChoicePrints, choicesIn } from './cloud-choices';

export type CloudDocument = Fields<'cloudSave'>;
export type CloudSummary = CloudDocument['summary'];

/** What tells one state of a player's progress from another. Earlier versions noted the fingerprint alone. */
interface Progress {
  fp: string;
  /** A ranked match that was left changes this alone, and must not be undone by another device. */
  ladder?: string;
  /** The latest match. Two devices may have earned the very same, and neither's must vanish unasked. */
  match?: string;
  /** What the fingerprint misses, such as a breeding, or who was trained. */
  acts?: string;
  /** The same as earlier versions noted it. They also took a creature's name and hat for progress. */
  deeds?: string;
  /** No progress, and nothing to ask about. */
  choices?: ChoicePrints;
}

/** The last state that was the same on both sides. */
export interface CloudMeta extends Progress {
  rev: number;
  at: number;
  /** The device's save does not descend from it, so the next push keeps a copy of the cloud's. */
  needsCopy?: boolean;
}

/** "pull" needs no question, because the device has nothing to lose; "offer" does. */
type CloudAction = 'nothing' | 'adopt' | 'push' | 'pull' | 'offer' | 'conflict';

/** A match belongs to the device that plays it: any other would take it for one that was left, or pay it as well. */
const DEVICE_FIELDS = ['device', 'controlOffsets', 'rankedPending', 'matchAccounts'];
/** In a cloud save: by device, the print of the last that it had sent of all that this one has grown out of. */
const GROWN_FROM = 'cloudGrownFrom';
const MOST_DEVICES = 20;
const NEVER_SENT = [...DEVICE_FIELDS, 'devMode', 'unlockAll', GROWN_FROM];
const LONGEST_NAME = 24;
const STARTERS = 3;
const WEIGHT = { lvl: 7, stage: 31, prism: 101 };

const number = (value: unknown) => finiteOr(value, 0);
const list = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);
const record = (value: unknown) => (isRecord(value) ? value : {});

/** Changes with progress, not with settings. */
function fingerprint(save: StoredRecord | null): string {
  if (!save) return '';
  const weightOf = ({ lvl, stage, prism }: StoredRecord) =>
    number(lvl) * WEIGHT.lvl + number(stage) * WEIGHT.stage + (prism ? WEIGHT.prism : 0);
  const creatures = list(save.creatures).map(record);
  const { streak, last } = record(save.daily);
  const values = [
    save.name ?? '',
    ...[
      save.lvl,
      save.xp,
      save.coins,
      save.gems,
      save.dna,
      save.trophies,
      save.wins,
      save.losses,
      save.matchesPlayed,
    ].map(number),
    creatures.length,
    creatures.reduce((sum, creature) => sum + weightOf(creature), 0),
    ...[list(save.eggs).length, list(save.unlocked).length, number(save.seasonXp)],
    ...[list(save.seasonClaimed).length, list(save.battlePassClaimed).length, number(streak), number(last)],
    ...[save.welcomeDone ? 1 : 0, list(save.team).length],
  ];
  return textHash(values.join('|'));
}

export function progressOf(save: StoredRecord | null): Progress {
  return { ...beyondPrint(save), fp: fingerprint(save) };
}

export function progressIn({ fp, data }: Pick<CloudDocument, 'fp' | 'data'>): Progress {
  return { ...beyondPrint(saveIn({ data })), fp };
}

export function saveIn({ data }: Pick<CloudDocument, 'data'>): StoredRecord | null {
  try {
    return record(JSON.parse(data));
  } catch {
    return null;
  }
}

function beyondPrint(save: StoredRecord | null): Omit<Progress, 'fp'> {
  const { rankedSeasonId = '', rankedRp, rankedWins, rankedLosses, lastMatch } = save ?? {};
  return {
    ladder: [rankedSeasonId, ...[rankedRp, rankedWins, rankedLosses].map(number)].join('|'),
    match: typeof lastMatch === 'string' ? lastMatch : undefined,
    ...actsIn(save ?? {}),
    choices: choicesIn(save ?? {}),
  };
}

function actsIn(save: StoredRecord): Pick<Progress, 'acts' | 'deeds'> {
  const { eggs, nursery, sancMap, haunted } = save;
  const creatures = list(save.creatures).map(record);
  const looks = creatures.map(({ nick, hat }) => [nick || 0, hat || 0]);
  // Two devices may have paid the same, each for another creature.
  const roster = creatures.map(({ uid, sp, lvl, stage, prism }) => [
    uid,
    sp,
    number(lvl) || 1,
    number(stage),
    Boolean(prism),
  ]);
  const inNests = list(eggs).map((egg) => record(egg).sp);
  const { uid1, uid2 } = record(nursery);
  const { facilities, decor } = record(sancMap);
  // The first look at the sanctuary puts up buildings, without workers.
  const workers = list(facilities)
    .map((facility) => list(record(facility).assignedUids))
    .filter(({ length }) => length > 0);
  const places = list(decor)
    .map(record)
    .map(({ x, y }) => [x, y]);
  const { flags } = record(record(haunted).run);
  const elsewhere = [workers, places, record(flags)];
  return {
    acts: textHash(JSON.stringify([roster, inNests, uid1, uid2, ...elsewhere])),
    deeds: textHash(JSON.stringify([uid1, uid2, looks, ...elsewhere])),
  };
}

/** What one of them does not know tells no difference. */
export function isSameProgress(one: Progress, other: Progress): boolean {
  const agree = (mine?: string, theirs?: string) => (mine ?? theirs) === (theirs ?? mine);
  const { fp, ladder, match, acts, deeds } = other;
  const didSame = one.acts && acts ? one.acts === acts : agree(one.deeds, deeds);
  return one.fp === fp && agree(one.ladder, ladder) && agree(one.match, match) && didSame;
}

export function printOf(progress: Progress): string {
  const { fp, ladder, match, acts, choices } = progress;
  return textHash(JSON.stringify([fp, ladder, match, acts, choices]));
}

export function isSameChoice(one: Progress, other: Progress): boolean {
  return JSON.stringify(one.choices ?? other.choices) === JSON.stringify(other.choices ?? one.choices);
}

export function textHash(text: string): string {
  let hash = 5381;
  for (let index = 0; index < text.length; index++) hash = (hash * 33 + text.charCodeAt(index)) >>> 0;
  return hash.toString(36);
}

export function isPristine(save: StoredRecord | null): boolean {
  if (!save) return true;
  const hasFought = [save.matchesPlayed, save.wins, save.losses, save.trophies].some(number);
  return (
    !hasFought &&
    list(save.creatures).length <= STARTERS &&
    number(save.lvl) <= 1 &&
    number(record(save.daily).streak) <= 1
  );
}

export function summarize(save: StoredRecord): CloudSummary {
  return {
    name: String(save.name || 'Trainer').slice(0, LONGEST_NAME),
    lvl: number(save.lvl) || 1,
    trophies: number(save.trophies),
    creatures: list(save.creatures).length,
    coins: number(save.coins),
    gems: number(save.gems),
    wins: number(save.wins),
  };
}

export function forCloud(save: StoredRecord): StoredRecord {
  return Object.fromEntries(Object.entries(save).filter(([field]) => !NEVER_SENT.includes(field)));
}

/** `print` is the sender's of this very save. Without `before`, the save has nothing to do with the cloud's last one. */
export function textForCloud(
  save: StoredRecord,
  sender: { deviceId: string; print: string },
  before?: Pick<CloudDocument, 'data'> | null,
): string {
  const others = Object.entries(before ? grownFrom(before) : {}).filter(([id]) => id !== sender.deviceId);
  const latest = [...others, [sender.deviceId, sender.print]].slice(-MOST_DEVICES);
  return JSON.stringify({ ...forCloud(save), [GROWN_FROM]: Object.fromEntries(latest) });
}

export function grownFrom(cloud: Pick<CloudDocument, 'data'>): StoredRecord {
  return record(saveIn(cloud)?.[GROWN_FROM]);
}

/** The counter behind creature ids only rises, so that no id is ever given twice. */
export function mergeForLocal(cloud: StoredRecord, local: StoredRecord | null): StoredRecord {
  const kept = Object.entries(local ?? {}).filter(([field]) => DEVICE_FIELDS.includes(field));
  return {
    ...forCloud(cloud),
    ...Object.fromEntries(kept),
    _uid: Math.max(number(cloud._uid), number(local?._uid)),
  };
}

/** `isRescued`: the device's save was repaired or lost, so however it differs, that is no progress. */
export function decide(
  local: StoredRecord | null,
  meta: CloudMeta | null,
  cloud: Pick<CloudDocument, 'fp' | 'pristine' | 'data' | 'rev' | 'updatedAt'> | null,
  isRescued = false,
): CloudAction {
  const isUntouched = isPristine(local);
  if (!cloud) return isUntouched ? 'nothing' : 'push';
  if (!local) return 'pull';
  if (isRescued && !cloud.pristine) return isUntouched ? 'pull' : 'conflict';
  const [here, there] = [progressOf(local), progressIn(cloud)];
  if (isSameProgress(here, there)) return 'adopt';
  // The earliest notes say nothing of deeds, so the cloud's may be newer.
  const knowsCloud = meta && (meta.deeds !== undefined || meta.rev === cloud.rev);
  if (knowsCloud && isSameProgress(meta, there)) return 'push';
  // The server was set back to a backup: its save is an earlier one, unless another device has written since.
  if (meta && cloud.rev < meta.rev && !isUntouched) return cloud.updatedAt <= meta.at ? 'push' : 'conflict';
  if (meta && isSameProgress(meta, here)) return 'offer';
  // A game that was begun anew on purpose is not given up for the one before.
  if (isUntouched) return meta?.needsCopy ? 'conflict' : 'pull';
  return !meta && cloud.pristine ? 'push' : 'conflict';
}
