// What the backend keeps of the player's ladder: the board's entry and the history. Nobody waits for either.
import { type Backend, doc, serverTime, whenBackendConnects } from '../../../base/backend';
import { mvNow } from '../../../base/platform/clock';
import { creatureByUid, S } from '../../../base/save';
import { social } from '../../../base/social/state';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { rpRankOf } from '../../../game/meta/ranked/ladder';
import { matchesThisSeason, seasonAt } from '../../../game/meta/ranked/seasons';
import type { Settlement } from '../../../game/meta/ranked/settle';
import { shownName } from '../../../game/meta/social/trainer';

export function ownName(): string {
  return shownName(social.account?.name || S.name || t('ranked.lb.trainer'));
}

export function publishStanding(): void {
  if (matchesThisSeason(S)) inBackground('ranked.board.write', writeStanding);
}

export function publishResult({ match, won, rpDelta, newRp }: Settlement): void {
  const { matchId, rivalUid, rivalName, mapId, startedAt } = match;
  const entry = {
    matchId,
    opponentUid: rivalUid,
    opponentName: shownName(rivalName),
    won,
    rpDelta,
    map: mapId,
    rpAfter: newRp,
    rankAfter: rpRankOf(newRp).label,
    playedAt: serverTime(),
    matchDurationMs: Math.max(1, Math.round(startedAt ? Date.now() - startedAt : 0)),
  };
  inBackground('ranked.history.write', (backend) =>
    backend.set(doc('rankedHistory', backend.uid, matchId), entry),
  );
  publishStanding();
}

function writeStanding(backend: Backend): Promise<void> {
  const {
    rankedRp: rp = 0,
    rankedWins: wins = 0,
    rankedLosses: losses = 0,
    rankedWinStreak: winStreak = 0,
  } = S;
  const [name, shown] = [ownName(), creatureByUid(S.favoriteUid) ?? S.creatures.at(0)];
  return backend.merge(doc('leaderboardEntry', seasonAt(mvNow()).id, backend.uid), {
    uid: backend.uid,
    name,
    nameLower: name.toLowerCase(),
    rp,
    wins,
    losses,
    winStreak,
    rank: rpRankOf(rp).label,
    peakRp: Math.max(rp, S.rankedPeakRp ?? 0),
    trophies: Math.floor(S.trophies),
    trainerPortrait: S.trainerPortrait ?? null,
    badgePic: S.badgePic ?? null,
    iconBg: S.iconBg ?? null,
    creature: shown ? { sp: shown.sp, lvl: shown.lvl, stage: shown.stage } : null,
    updatedAt: serverTime(),
  });
}

function inBackground(tag: string, work: (backend: Backend) => Promise<void>): void {
  whenBackendConnects()
    .then(work)
    .catch((error) => report(tag, error));
}
