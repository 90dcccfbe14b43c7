// What a guest gets for a match whose end it has not seen: the result that the host has left, or the pay for a match that
// broke off. Should that one come to an end after all, the rest is paid as soon as it is known.
import { doc, type Fields, whenBackendConnects } from '../../../base/backend';
import { mvNow } from '../../../base/platform/clock';
import { Lifetime } from '../../../base/platform/lifetime';
import { creatureByUid, S } from '../../../base/save';
import { chosenFighter } from '../../../base/save/duel-roster';
import { menusAreShown } from '../../../base/ui/navigation';
import { topLayer } from '../../../base/ui/overlays';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { type MatchSeat, openAdvances, RESULT_HOLDS_MS } from '../../../game/meta/matches/accounts';
import { payAndShowResults, showOver } from '../match/hand-off';
import { payMatch, showdownEnd } from '../match/rewards';
import { newMatch } from '../state';
import type { Finish, MatchTerms, PlayedMatch, RematchScope } from '../types';
import { resultsChat } from './chat';
import { clearGuestRecord, type GuestRecord, matchIdOf } from './guest-record';
import { online } from './state';

type FoundResult = Fields<'dropResult'>;

const LOOK_FOR_MENUS_MS = 1500;
const followed = new Set<string>();

/** The room may still hold the result of the match before. */
export function isResultOf(
  { beganAt }: Pick<MatchSeat, 'beganAt'>,
  found: FoundResult | null,
): found is FoundResult {
  return found !== null && found.t > beganAt;
}

/**
 * Pays what the host says of a match, in the moment when it is read: the server keeps it until it runs out, so a lost
 * answer loses nothing. False when the match is paid already.
 */
export function payFoundResult(match: PlayedMatch, found: FoundResult, makeWay = () => {}): boolean {
  const { place, placeTotal, draw } = found;
  const total = Math.max(2, found.total);
  const finish = { place: Math.min(place, total), total, placeTotal };
  if (!payMatch(match, 'showdown', showdownEnd(match, finish))) return false;
  clearGuestRecord();
  makeWay();
  showOver(match, () => payAndShowResults(match, finish, { draw }));
  return true;
}

/** Nothing is heard of the match any more, through no fault of the player. False where that pays nothing. */
export function payLostMatch(
  { standing, uid: player, roomId, beganAt }: GuestRecord,
  match: PlayedMatch,
  why = t('net.drop.lost'),
): boolean {
  const end = standing && showdownEnd(match, { ...standing, isCutShort: true });
  const isPaid = end !== null && payMatch(match, 'showdown', end, { player, roomId, beganAt }) !== null;
  clearGuestRecord();
  if (!standing || !isPaid) return false;
  followBrokenOff().catch((error) => report('match.results.claim', error));
  showOver(match, () => showBrokenOff(match, standing, why));
  return true;
}

export function showBrokenOff(match: PlayedMatch, finish: Finish, why: string): void {
  const { place, total, placeTotal } = finish;
  const texts = { draw: true, headline: t('net.drop.headline'), sub: why };
  payAndShowResults(match, { place, total, placeTotal, isCutShort: true }, texts);
}

/** Until its ten minutes are over. What has come in the meantime waits until the player is in the menus. */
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
      backend.watch(
        doc('dropResult', roomId, player),
        (found) => isResultOf(advance, found) && payRest(match, found, life),
      ),
    );
  }
}

async function payRest(match: PlayedMatch, found: FoundResult, life: Lifetime): Promise<void> {
  const isBusy = () => !menusAreShown() || topLayer() || online.activity?.ended === false;
  while (isBusy()) await life.wait(LOOK_FOR_MENUS_MS);
  if (life.ended) return;
  life.end();
  payFoundResult(match, found);
}

export function matchOf(record: GuestRecord, rematch: RematchScope | null = null): PlayedMatch {
  const { slot: mySlot, standing } = record;
  const match = newMatch(termsOf(record), { id: matchIdOf(record), mySlot });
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
