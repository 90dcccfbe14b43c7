// From PLAY to a rival, or from the board to a ghost.
import { connectBackend } from '../../../base/backend';
import { Lifetime } from '../../../base/platform/lifetime';
import { claimTabLock } from '../../../base/platform/tab-locks';
import { S } from '../../../base/save';
import { profileOf } from '../../../base/social/profiles';
import { toast } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { rosterOf, speciesIn, strongestTeam, TEAM_SIZE } from '../../../game/meta/ranked/picks';
import { botFallbackMs } from '../../../game/meta/ranked/points';
import { shownName } from '../../../game/meta/social/trainer';
import { rollRankedSeason } from '../booking';
import { ownsEnoughSpecies, TOAST_MS } from '../door';
import { settleLeftMatch } from '../dues';
import type { BoardEntry } from '../net/boards';
import { ownName } from '../net/own-entry';
import { search } from '../net/search';
import { showQueueScreen } from '../screens/queue';
import { playBot, playGhost } from './local';
import { playOnline } from './online';

/**
 * Starts a ranked match, either by searching for an opponent or from a board entry, and hands it
 * to the code that plays it. Both ways in run through one guard, so a second call does nothing
 * while a start is under way. The match itself is not awaited: the guard opens again once the
 * match has begun, and a failure inside a bot or ghost match is reported apart from a failed
 * start.
 */
let isStarting = false;

/** `visit` is the stay on the ranked home: leaving it ends the search. */
export function joinQueue(visit: Lifetime, searchAgain: () => void): Promise<void> {
  return startOnce(t('ranked.queue.failed'), async (searching) => {
    // Goes before the check of `rankedPending`: a match that is still pending afterwards stops the
    // start with the error below, which `startOnce` turns into a toast.
    await settleLeftMatch();
    // Two tabs would land in one match, and either could end it. From here the lock passes to the match without a gap.
    if (S.rankedPending || !(await claimTabLock('mv-ranked-match', searching)))
      throw new Error('another tab is playing ranked');
    rollRankedSeason();
    const venue = { arena: await MV.online.load(), searchAgain };
    // The player may have left the ranked home during the waits above, so `visit` is asked again
    // before a queue screen opens.
    if (!ownsEnoughSpecies() || visit.ended) return;
    const life = visit.child();
    // Another of the account's devices may take the search over.
    searching.add(() => life.end());
    const rp = S.rankedRp ?? 0;
    const searchesLong = funFlags.on('rankedLongSearch');
    // Without the flag, everyone gets the patience of a player with 0 points, whatever their own
    // `rp`.
    const patienceMs = botFallbackMs(searchesLong ? rp : 0);
    const showCount = showQueueScreen(life, Date.now() + patienceMs, venue.arena.createReadyPanel);
    const pairing = await search(life, connectBackend(), {
      name: ownName(),
      rp,
      patienceMs,
      creatureIds: S.creatures.map(({ uid }) => uid),
      onCount: searchesLong ? showCount : undefined,
    });
    // Has to come before `life.end()`, after which it would hold every time. If the player has
    // left, the answer of the search is dropped, and not even the bot starts.
    if (life.ended) return;
    life.end();
    if (pairing === 'elsewhere') toast(t('ranked.queue.elsewhere'), TOAST_MS.refusal);
    else if (pairing) playOnline(venue, pairing);
    else playBot(venue).catch((error) => report('ranked.bot', error));
  });
}

export function challengeGhost(visit: Lifetime, { uid, name: givenName, rp }: BoardEntry): Promise<void> {
  return startOnce(t('ranked.ghost.failed'), async () => {
    // Refusals return normally instead of throwing, so the general failure toast does not come on
    // top of them.
    if (speciesIn(S.creatures).length < TEAM_SIZE) return toast(t('ranked.ghost.species'), TOAST_MS.refusal);
    const [arena, profile] = await Promise.all([MV.online.load(), profileOf(uid)]);
    const name = shownName(givenName);
    // The creatures get ids by their place, `ghost-0`, `ghost-1` and so on, in place of those from
    // the profile. Without a profile the list is empty, which ends in the `noteam` refusal.
    const listed = (profile?.creatures ?? []).map((creature, place) => ({
      ...creature,
      uid: `ghost-${place}`,
    }));
    const ghosts = strongestTeam(rosterOf(listed));
    if (ghosts.length < TEAM_SIZE) return toast(t('ranked.ghost.noteam', { name }), TOAST_MS.refusal);
    if (!visit.ended)
      playGhost({ arena, searchAgain() {} }, { uid, name, rp }, ghosts).catch((error) =>
        report('ranked.ghost', error),
      );
  });
}

/** What `start` is given lasts until it is done. */
async function startOnce(failure: string, start: (starting: Lifetime) => Promise<void>): Promise<void> {
  // Nothing is awaited between this check and the next line, so two quick calls cannot both get
  // through.
  if (isStarting) return;
  isStarting = true;
  const starting = new Lifetime('ranked.start');
  try {
    await start(starting);
  } catch (error) {
    report('ranked.start', error);
    toast(failure, TOAST_MS.refusal);
  } finally {
    // Runs after a failure or an early return too, so that whatever is bound to `starting` is let
    // go and the next start is possible.
    starting.end();
    isStarting = false;
  }
}
