// What a guest gets for a match whose end it has not seen: the result that the host has left, or the pay for a match that
// broke off. Should that one come to an end after all, the rest is paid as soon as it is known.
import { doc, type Fields, whenBackendConnects } from '../../../base/backend';
import { mvNow } from '../../../base/platform/clock';
import { Lifetime } from '../../../base/platform/lifetime';
import { creatureByUid, S } from '../../../base/save';
import { chosenFighter } from '../../../base/save/duel-roster';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import {
  type MatchEnds,
  type MatchKind,
  type MatchSeat,
  openAdvances,
  RESULT_HOLDS_MS,
} from '../../../game/meta/matches/accounts';
import { payAndShowResults, showOver } from '../match/hand-off';
import { queueBooked, showBooked } from '../match/left-over';
import { ownEnd } from '../match/party-results';
import { payMatch, showdownEnd } from '../match/rewards';
import { newMatch } from '../state';
import type { Finish, MatchTerms, PlayedMatch, RematchScope } from '../types';
import { resultsChat } from './chat';
import { clearGuestRecord, type GuestRecord, matchIdOf, readGuestRecord } from './guest-record';

type FoundResult = Fields<'dropResult'>;

const followed = new Set<string>();

/**
 * A party keeps its room, which may hold the result of another match. Hosts of earlier versions don't say of which one a
 * result is: then it is that of the latest.
 */
export function isResultOf(
  { match, beganAt }: Pick<MatchSeat, 'match' | 'beganAt'>,
  found: FoundResult | null,
): found is FoundResult {
  if (!found) return false;
  return match ? found.match === match : found.t > beganAt;
}

/**
 * Pays what the host says of a match, in the moment when it is read: the server keeps it until it runs out, so a lost
 * answer loses nothing. False when the match is paid already.
 */
export function payFoundResult(match: PlayedMatch, found: FoundResult, makeWay = () => {}): boolean {
  const end = endOf(match, found);
  if (!payMatch(match, end.kind, end)) return false;
  clearGuestRecord();
  makeWay();
  showOver(match, () => showBooked(match, end, { draw: found.draw }));
  return true;
}

function endOf(match: PlayedMatch, found: FoundResult): MatchEnds[MatchKind] {
  const { place, placeTotal, end } = found;
  const total = Math.max(2, found.total);
  const finish = { place: Math.min(place, total), total, placeTotal };
  match.kills = end?.kills ?? match.kills;
  return end ? ownEnd(match, finish, end) : showdownEnd(match, finish);
}

/** Nothing is heard of the match any more, through no fault of the player. False where that pays nothing. */
export function payLostMatch(record: GuestRecord, match: PlayedMatch, why = t('net.drop.lost')): boolean {
  const { standing } = record;
  const isPaid = bookLostMatch(record, match);
  // Only a party still expects a player whose page is reloaded.
  if (!record.isPartyMatch) clearGuestRecord();
  if (!standing || !isPaid) return false;
  showOver(match, () => showBrokenOff(match, standing, why));
  return true;
}

function bookLostMatch(record: GuestRecord, match: PlayedMatch): boolean {
  const { standing, uid: player, roomId, beganAt, match: name } = record;
  const end = standing && showdownEnd(match, { ...standing, isCutShort: true });
  if (!end || !payMatch(match, 'showdown', end, { player, roomId, beganAt, match: name })) return false;
  followBrokenOff().catch((error) => report('match.results.claim', error));
  return true;
}

export function showBrokenOff(match: PlayedMatch, finish: Finish, why: string): void {
  const { place, total, placeTotal } = finish;
  // An event has two sides, however many fight there.
  const texts = { draw: true, headline: t('net.drop.headline'), sub: why, ...(match.kind && { total: 2 }) };
  payAndShowResults(match, { place, total, placeTotal, isCutShort: true }, texts);
}

/** For as long as the server keeps a result. It is paid as soon as it is here, and shown when the screen is free. */
export async function followBrokenOff(): Promise<void> {
  if (openAdvances(S, mvNow()).length === 0) return;
  const backend = await whenBackendConnects();
  for (const { id, at, advance } of openAdvances(S, mvNow())) {
    const { player, roomId, uid, origin, forTrophies, kills } = advance;
    if (followed.has(id) || player !== backend.uid) continue;
    const match = newMatch({ origin, fighter: fighterOf(uid), forTrophies }, { id });
    match.kills = kills;
    const life = new Lifetime('match.results.claim');
    followed.add(id);
    life.add(() => followed.delete(id));
    life.after(Math.max(0, at + RESULT_HOLDS_MS - mvNow()), () => life.end());
    life.add(
      backend.watch(doc('dropResult', roomId, player), (found) => {
        if (life.ended || !isResultOf(advance, found)) return;
        life.end();
        payLate(match, found);
      }),
    );
  }
}

/** For notes of a match that can only be over. */
export async function claimLate(record: GuestRecord): Promise<void> {
  const { roomId, uid, ts } = record;
  const backend = await whenBackendConnects();
  const found = backend.uid === uid ? await backend.read(doc('dropResult', roomId, uid)) : null;
  const match = matchOf(record);
  if (isResultOf(record, found)) payLate(match, found);
  else if (backend.uid === uid) bookLostMatch(record, match);
  // The next match may have begun, and keeps notes of its own.
  if (readGuestRecord()?.ts === ts) clearGuestRecord();
}

function payLate(match: PlayedMatch, found: FoundResult): void {
  const end = endOf(match, found);
  if (payMatch(match, end.kind, end)) queueBooked(match, end, { draw: found.draw });
}

export function matchOf(record: GuestRecord, rematch: RematchScope | null = null): PlayedMatch {
  const { slot: mySlot, standing, event: matchKind } = record;
  const match = newMatch(termsOf(record), { id: matchIdOf(record), mySlot, matchKind });
  match.kills = standing?.kills ?? 0;
  match.rematch = rematch;
  match.chat = resultsChat(rematch);
  return match;
}

export function termsOf({ isFunMatch, isPartyMatch, creature }: GuestRecord): MatchTerms {
  const origin = (isPartyMatch && 'party') || (isFunMatch && 'friendly') || 'quick';
  return { origin, fighter: fighterOf(creature), forTrophies: !isFunMatch };
}

function fighterOf(uid: string | undefined) {
  return creatureByUid(uid) ?? chosenFighter();
}
