// What the latest matches have still to pay. Whatever a match has earned is noted in the save as soon as it is certain,
// and struck off in the step that books it: whatever ends the page in between, the next start pays.
import { type MatchAccount, type MatchEnds, type MatchSeat, soundAccount } from '../save/parts/matches';
import type { SaveRecord } from '../save-record';

export type { MatchEnds, MatchSeat };
export type MatchKind = keyof MatchEnds;

type Accounts = Pick<SaveRecord, 'matchAccounts'>;

/** As long as the server keeps a result that its player has yet to read. */
export const RESULT_HOLDS_MS = 3_600_000;
const MOST_KEPT = 40;

/** Once the match is paid, nothing more is noted. */
export function noteDue(save: Accounts, id: string, due: MatchEnds[MatchKind], now: number): void {
  const account = accountOf(save, id);
  const noted = soundAccount({ ...account, id, at: now, due });
  if (noted?.due && !isPaid(account)) keepAccount(save, noted);
}

export function openDues({ matchAccounts = [] }: Accounts) {
  return matchAccounts.flatMap(({ id, due }) => (due ? [{ id, due }] : []));
}

/** The matches that broke off and may yet come to an end. */
export function openAdvances({ matchAccounts = [] }: Accounts, now: number) {
  return matchAccounts.flatMap(({ id, at, advance }) =>
    advance && now - at < RESULT_HOLDS_MS ? [{ id, at, advance }] : [],
  );
}

/** The next match begins in a room: a result there that names no match is that one's from now on. */
export function closeUnnamed(save: Accounts, roomId: string, now: number): void {
  for (const { id, at, advance } of openAdvances(save, now))
    if (advance.roomId === roomId && !advance.match) keepAccount(save, { id, at });
}

/** Undefined for a match of which the save knows nothing yet. */
export function accountOf({ matchAccounts = [] }: Accounts, id: string): MatchAccount | undefined {
  return matchAccounts.find((account) => account.id === id);
}

export function isPaid(account: MatchAccount | undefined): boolean {
  return account !== undefined && !account.due && !account.advance;
}

/** One that owes nothing any more stays for as long as anything might pay it again. */
export function keepAccount(save: Accounts, account: MatchAccount): void {
  const others = (save.matchAccounts ?? []).filter(
    ({ id, at, due }) => id !== account.id && (due || account.at - at < RESULT_HOLDS_MS),
  );
  // A stranger's figures must not make the save look damaged at the next start.
  save.matchAccounts = [...others, soundAccount(account) ?? account].slice(-MOST_KEPT);
}
