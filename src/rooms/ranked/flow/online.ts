// A match against a person. The document leads up to the gauntlet; from there each device believes its own rounds.
import { S } from '../../../base/save';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { pickMap } from '../../../game/meta/ranked/maps';
import { rosterOf } from '../../../game/meta/ranked/picks';
import { shownName } from '../../../game/meta/social/trainer';
import type { Pairing } from '../net/pairing';
import { type Breakdown, closeMatch, followPhases } from '../net/phases';
import { keepPlace } from '../net/place';
import { chooseBan, chooseTeam } from './choices';
import { Gauntlet } from './gauntlet';
import { introduceRival } from './introduction';
import { RankedMatch, type Terms } from './match';

/**
 * Joins three parts: `followPhases` reports what the document says, `match` holds the stake and
 * the outcome, and the gauntlet takes over at `fight`. Until `ban` nothing is at stake, and a
 * close or a decline just leads back to the search.
 */
export function playOnline(venue: Pick<Terms, 'arena' | 'searchAgain'>, pairing: Pairing): void {
  const { backend, matchId: id } = pairing;
  const rival = { ...pairing.rival, name: shownName(pairing.rival.name) };
  const tellWinner = (isMe: boolean) => void closeMatch(backend, id, isMe ? backend.uid : rival.uid);
  const match = new RankedMatch({ ...venue, id, kind: 'online', rival, map: pickMap(id), tellWinner });
  keepPlace(match.life, async () => backend, { ...match.me, creatureIds: [], matchId: id });
  const roster = rosterOf(S.creatures);
  const introduced = introduceRival(match, { subtitle: t('ranked.reveal.opponent'), rp: rival.rp });
  let counts = false;
  let gauntlet: Gauntlet | undefined;

  function searchAgain(): void {
    match.breakDown();
    venue.searchAgain();
  }

  function onBreakdown(why: Breakdown): void {
    if (why === 'declined') searchAgain();
    // Who cannot reach the backend has left, and it will tell the rival so.
    else if (why === 'cutOff' && counts) match.finish('left');
    else match.breakDown(t(why === 'disputed' ? 'ranked.match.disputed' : 'ranked.match.failed'));
  }

  followPhases(match.life, pairing, {
    roster,
    onBreakdown,
    onClosed(winnerUid, isFoughtOut) {
      // The gauntlet is asked first, because `counts` is true by then as well. Before it exists, a
      // close that names anyone but this player counts as having left.
      if (gauntlet) gauntlet.onClosed(winnerUid, isFoughtOut);
      else if (counts) match.finish(winnerUid === backend.uid ? 'won' : 'left');
      else searchAgain();
    },
    async ban(rivals, ms) {
      // The deadline is fixed before the introduction is awaited, so that time comes off the
      // choice: of 20 s, an introduction with 3 s to go leaves 17.
      const endsAt = Date.now() + ms;
      counts = true;
      match.stake();
      // Closing the page gives the win to the rival, unless the result is booked already.
      match.life.listen(window, 'pagehide', () => match.isBooked || tellWinner(false));
      await introduced;
      return chooseBan(match, rivals, endsAt - Date.now());
    },
    draft: (banned, ms) => chooseTeam(match, roster, banned, ms),
    fight(mine, theirs) {
      match.field(mine, theirs);
      // Set before it connects, so a close during the connecting already reaches it.
      gauntlet = new Gauntlet(match, pairing);
      gauntlet.connect().catch((error) => {
        report('ranked.connect', error);
        onBreakdown('failed');
      });
    },
  });
}
