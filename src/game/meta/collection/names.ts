// Names that players type and others read: a creature's nickname and a trainer's name. The server checks by the same rules.
import { isBlocked } from '../../core/blocked-words';
import { funFlags } from '../../core/flags';
import { claimsToBeOperator, faultOfName, withPlainSigns } from '../../core/player-names';
import type { CreatureRecord, SaveRecord } from '../save-record';
import { type Refusal, refuse } from './outcome';
import { creatureOf } from './roster';

/**
 * Both checks run raw input through `normalised` and answer with the cleaned value or the first
 * reason to refuse it, so the returned value is the one to store, not what was typed. `rename`
 * writes to the creature only after its check has passed, and `nicknameOf` runs the same check
 * again each time a nickname is read.
 */
type NicknameIssue = 'long' | 'chars' | 'blocked';
export type TrainerNameIssue = NicknameIssue | 'short' | 'reserved';
type NameCheck<Issue extends string> = { ok: true; value: string } | Refusal<Issue>;

export const NICKNAME_MAX = 12;
export const TRAINER_MAX = 18;
const TRAINER_MIN = 2;
const NICKNAME_CHARACTERS = /^[A-Za-z0-9 '-]+$/;

/** An empty nickname is fine: it means none. */
export function checkNickname(typed: unknown): NameCheck<NicknameIssue> {
  const value = normalised(typed);
  if (!value) return { ok: true, value };
  if (value.length > NICKNAME_MAX) return refuse('long');
  if (!NICKNAME_CHARACTERS.test(value)) return refuse('chars');
  return isBlocked(value) ? refuse('blocked') : { ok: true, value };
}

export function checkTrainerName(typed: unknown): NameCheck<TrainerNameIssue> {
  const value = normalised(typed);
  const fault = faultOfName(value);
  // A reserved name is reported as such even when its length is wrong too. Any other fault waits
  // until the length has passed, so a one-letter name with a bad character answers 'short'.
  if (fault === 'reserved') return refuse(fault);
  if (value.length < TRAINER_MIN) return refuse('short');
  if (value.length > TRAINER_MAX) return refuse('long');
  return fault ? refuse(fault) : { ok: true, value };
}

export function isReserved(name: unknown): boolean {
  return claimsToBeOperator(normalised(name));
}

export function nicknamesOn(): boolean {
  return funFlags.on('creatureNicknames');
}

/** Empty without one. A stored nickname that today's rules refuse is hidden, not deleted. */
export function nicknameOf({ nick }: Pick<CreatureRecord, 'nick'>): string {
  // Switching nicknames off hides them here and leaves the save alone, so they show again once the
  // switch is back on.
  if (!nick || !nicknamesOn()) return '';
  const check = checkNickname(nick);
  return check.ok ? check.value : '';
}

export function rename(save: SaveRecord, uid: string, typed: string): NameCheck<NicknameIssue | 'missing'> {
  const creature = creatureOf(save, uid);
  if (!creature) return refuse('missing');
  const check = checkNickname(typed);
  if (!check.ok) return check;
  if (check.value) creature.nick = check.value;
  else delete creature.nick;
  return check;
}

function normalised(typed: unknown): string {
  // Null and undefined become an empty text, not the words "null" and "undefined". Trimming before
  // any length check means spaces at the ends don't count.
  return withPlainSigns(String(typed ?? '')).trim();
}
