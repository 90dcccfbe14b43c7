// Brings a record written by any earlier version up to date. `schema` counts the migrations a record has had,
// so a new migration goes at the end of `MIGRATIONS` and an old one is never changed.
import { finiteOr } from '../core/numbers';
import { isRecord, setFields } from '../core/records';
import { attempt } from '../core/report';
import { DAILY_TITLES } from './daily-titles';
import { filled } from './save/fields';
import { DAILY_STATE } from './save/parts/daily';
import { FIRST_WINS } from './save/parts/guidance';
import { DEFAULT_BATTLE_TRACK } from './save/parts/settings';

/** A record as it was stored: nothing about it is certain. */
export type StoredRecord = Record<string, unknown>;
type Step = (record: StoredRecord) => void;

const DAILY_CYCLE_DAYS = 30;
/** Tracks that were once the default, and so were never the player's choice. */
const FORMER_DEFAULT_TRACKS: unknown[] = ['shuffle', 'adventure-meme'];

const MIGRATIONS: readonly (readonly Step[])[] = [
  [ownEquippedAura, addDailyCycle, addCounters, addFirstWins, addSeason, addSettings, replaceEvoMark],
];
export const SAVE_SCHEMA = MIGRATIONS.length;

/** A step that fails is reported and the others still run: a damaged record must not stop the game. */
export function migrateSave<Value>(record: Value): Value {
  if (!isRecord(record)) return record;
  const stored: StoredRecord = record;
  for (let applied = schemaOf(stored); applied < SAVE_SCHEMA; applied++) {
    for (const step of MIGRATIONS[applied]) attempt('save.migrate', () => step(stored));
    stored.schema = applied + 1;
  }
  return record;
}

export function schemaOf(record: StoredRecord): number {
  return Math.max(0, finiteOr(record.schema, 0) | 0);
}

function ownEquippedAura(record: StoredRecord): void {
  const skins = subRecord(record, 'skins', {});
  const owned = Array.isArray(skins.owned) ? skins.owned : [];
  if (skins.global && skins.global !== 'none' && !owned.includes(skins.global)) owned.push(skins.global);
  skins.owned = owned;
}

function addDailyCycle(record: StoredRecord): void {
  const daily = subRecord(record, 'daily', { last: 0, streak: 0 });
  if (daily.cycleDay !== undefined) return;
  const streak = finiteOr(daily.streak, 0);
  const fresh = filled(DAILY_STATE, {});
  daily.cycleDay = Math.min(DAILY_CYCLE_DAYS, streak);
  daily.freezes ??= fresh.freezes;
  daily.milestonesClaimed ??= [];
  daily.emergencySaveLast ??= fresh.emergencySaveLast;
  daily.titlesUnlocked ??= DAILY_TITLES.filter(({ days }) => days <= streak).map(({ id }) => id);
}

function addCounters(record: StoredRecord): void {
  record.regions ??= {};
  record.trophies ??= 0;
  subRecord(record, 'creatureTrophies', {});
  record.equippedTitle ??= null;
  record.favoriteUid ??= null;
  ensureSwitch(record, 'profileTipShown', false);
  subRecord(record, 'resultsMeta', { streak: 0, bestDmg: 0 });
}

/** A player who already played does not get the first-wins guide. */
function addFirstWins(record: StoredRecord): void {
  const fresh = filled(FIRST_WINS, { active: !record.tutorialDone && !record.wins && !record.matchesPlayed });
  subRecord(subRecord(record, 'ftue', { ...fresh }), 'claims', fresh.claims);
  ensureSwitch(record, 'tutorialDone', false);
  ensureSwitch(record, 'welcomeDone', record.tutorialDone === true);
}

/** Season progress of the first scheme is dropped. */
function addSeason(record: StoredRecord): void {
  if (!record.seasonV2) setFields(record, { seasonXp: 0, seasonClaimed: [], seasonV2: true });
  record.seasonClaimed ??= [];
  record.battlePassClaimed ??= [];
}

function addSettings(record: StoredRecord): void {
  ensureSwitch(record, 'musicOn', true);
  ensureSwitch(record, 'sfxOn', true);
  const neverChosen = !record.battleTrackPicked && FORMER_DEFAULT_TRACKS.includes(record.battleTrack);
  if (neverChosen || typeof record.battleTrack !== 'string') record.battleTrack = DEFAULT_BATTLE_TRACK;
}

function replaceEvoMark({ creatures }: StoredRecord): void {
  if (!Array.isArray(creatures)) return;
  for (const creature of creatures.filter(isRecord)) {
    if (creature.stage !== undefined) continue;
    creature.stage = creature.evo ? 1 : 0;
    delete creature.evo;
  }
}

function subRecord(record: StoredRecord, field: string, fresh: StoredRecord): StoredRecord {
  const present = record[field];
  if (isRecord(present)) return present;
  record[field] = fresh;
  return fresh;
}

function ensureSwitch(record: StoredRecord, field: string, fresh: boolean): void {
  if (typeof record[field] !== 'boolean') record[field] = fresh;
}
