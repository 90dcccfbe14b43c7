// From PLAY to a rival, or from the board to a ghost.
import { connectBackend } from '../../../base/backend';
import type { Lifetime } from '../../../base/platform/lifetime';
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

let isStarting = false;

/** `visit` is the stay on the ranked home: leaving it ends the search. */
export function joinQueue(visit: Lifetime, searchAgain: () => void): Promise<void> {
  return startOnce(t('ranked.queue.failed'), async () => {
    await settleLeftMatch();
    if (S.rankedPending) throw new Error('a ranked match is still being played');
    rollRankedSeason();
    const venue = { arena: await MV.online.load(), searchAgain };
    if (!ownsEnoughSpecies() || visit.ended) return;
    const life = visit.child();
    const rp = S.rankedRp ?? 0;
    const searchesLong = funFlags.on('rankedLongSearch');
    const patienceMs = botFallbackMs(searchesLong ? rp : 0);
    const showCount = showQueueScreen(life, Date.now() + patienceMs, venue.arena.createReadyPanel);
    const pairing = await search(life, connectBackend(), {
      name: ownName(),
      rp,
      patienceMs,
      creatureIds: S.creatures.map(({ uid }) => uid),
      onCount: searchesLong ? showCount : undefined,
    });
    if (life.ended) return;
    life.end();
    if (pairing) playOnline(venue, pairing);
    else playBot(venue).catch((error) => report('ranked.bot', error));
  });
}

export function challengeGhost(visit: Lifetime, { uid, name: givenName, rp }: BoardEntry): Promise<void> {
  return startOnce(t('ranked.ghost.failed'), async () => {
    if (speciesIn(S.creatures).length < TEAM_SIZE) return toast(t('ranked.ghost.species'), TOAST_MS.refusal);
    const [arena, profile] = await Promise.all([MV.online.load(), profileOf(uid)]);
    const name = shownName(givenName);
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

async function startOnce(failure: string, start: () => Promise<void>): Promise<void> {
  if (isStarting) return;
  isStarting = true;
  try {
    await start();
  } catch (error) {
    report('ranked.start', error);
    toast(failure, TOAST_MS.refusal);
  } finally {
    isStarting = false;
  }
}
