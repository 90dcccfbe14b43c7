// What a guest gets for a match whose end it has not seen: the result that the host has left, or the pay for a match that
// broke off. Should that one come to an end after all, the rest is paid as soon as it is known.
import { connectBackend, doc, type Fields, whenBackendConnects } from '../../../base/backend';
import { Lifetime } from '../../../base/platform/lifetime';
import { creatureByUid } from '../../../base/save';
import { chosenFighter } from '../../../base/save/duel-roster';
import { menusAreShown } from '../../../base/ui/navigation';
import { topLayer } from '../../../base/ui/overlays';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { guardResults } from '../match/failures';
import { payAndShowResults } from '../match/hand-off';
import { showMatchScreen } from '../screens';
import { duel, newMatch, takeMatchToken } from '../state';
import type { Finish, MatchTerms, PlayedMatch, RematchScope } from '../types';
import { resultsChat } from './chat';
import {
  clearGuestRecord,
  forgetUnfinished,
  type GuestRecord,
  noteUnfinished,
  RECORD_HOLDS_MS,
  readUnfinished,
} from './guest-record';
import { online } from './state';

const LOOK_FOR_MENUS_MS = 1500;
const followed = new Set<string>();

/** True when there was one, and it is being shown. Only whoever takes the document away is paid. */
export async function claimDropResult(
  record: GuestRecord,
  match = matchOf(record),
  makeWay = () => {},
): Promise<boolean> {
  const claimed = await takeResult(record).catch((error) => report('match.results.claim', error));
  if (!claimed) return false;
  const { place, placeTotal, draw } = claimed;
  const total = Math.max(2, claimed.total);
  clearGuestRecord();
  forgetUnfinished(record.roomId);
  makeWay();
  showOver(match, () =>
    payAndShowResults(match, { place: Math.min(place, total), total, placeTotal }, { draw }),
  );
  return true;
}

/** Nothing is heard of the match any more, through no fault of the player. False where that pays nothing. */
export function payLostMatch(
  record: GuestRecord,
  match = matchOf(record),
  why = t('net.drop.lost'),
): boolean {
  const { standing } = record;
  clearGuestRecord();
  if (!standing) return false;
  noteUnfinished(record);
  followUnfinished().catch((error) => report('match.results.claim', error));
  showOver(match, () => showBrokenOff(match, standing, why));
  return true;
}

export function showBrokenOff(match: PlayedMatch, finish: Finish, why: string): void {
  const { place, total, placeTotal } = finish;
  const texts = { draw: true, headline: t('net.drop.headline'), sub: why };
  payAndShowResults(match, { place, total, placeTotal, isCutShort: true }, texts);
}

/** Until its ten minutes are over. What has come in the meantime waits until the player is in the menus. */
export async function followUnfinished(): Promise<void> {
  if (readUnfinished().length === 0) return;
  const backend = await whenBackendConnects();
  for (const record of readUnfinished()) {
    const { roomId, uid, ts } = record;
    if (followed.has(roomId) || uid !== backend.uid) continue;
    const life = new Lifetime('match.results.claim');
    followed.add(roomId);
    life.add(() => followed.delete(roomId));
    life.after(Math.max(0, ts + RECORD_HOLDS_MS - Date.now()), () => life.end());
    life.add(backend.watch(doc('dropResult', roomId, uid), (found) => found && payRest(record, life)));
  }
}

async function payRest(record: GuestRecord, life: Lifetime): Promise<void> {
  const isBusy = () => !menusAreShown() || topLayer() || online.activity?.ended === false;
  while (isBusy()) await life.wait(LOOK_FOR_MENUS_MS);
  if (life.ended) return;
  life.end();
  await claimDropResult(record, matchOf(record, { isPaid: true }));
}

/** `isPaid`: as broken off, so that only the rest is due. */
export function matchOf(
  record: GuestRecord,
  { isPaid = false, rematch = null }: { isPaid?: boolean; rematch?: RematchScope | null } = {},
): PlayedMatch {
  const { standing, slot } = record;
  const advance = (isPaid && standing) || undefined;
  const match = newMatch({ ...termsOf(record), advance }, slot);
  match.kills = standing?.kills ?? 0;
  match.rematch = rematch;
  match.chat = resultsChat(rematch);
  return match;
}

export function termsOf({ isFunMatch, isPartyMatch, creature }: GuestRecord): MatchTerms {
  const origin = (isPartyMatch && 'party') || (isFunMatch && 'friendly') || 'quick';
  return { origin, fighter: creatureByUid(creature) ?? chosenFighter(), forTrophies: !isFunMatch };
}

function showOver(match: PlayedMatch, showResults: () => void): void {
  takeMatchToken();
  duel.match = match;
  showMatchScreen();
  guardResults(showResults);
}

async function takeResult({ roomId, uid }: GuestRecord): Promise<Fields<'dropResult'> | null> {
  const backend = await connectBackend();
  if (backend.uid !== uid) return null;
  const ref = doc('dropResult', roomId, uid);
  return backend.transaction(async (step) => {
    const result = await step.read(ref);
    if (result) step.delete(ref);
    return result;
  });
}
