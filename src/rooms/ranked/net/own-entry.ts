// What the backend keeps of the player's ladder: the board's entry and the history. Nobody waits for either.
import { type Backend, doc, errorCodeOf, serverTime, whenBackendConnects } from '../../../base/backend';
import { mvNow } from '../../../base/platform/clock';
import { commit, creatureByUid, S } from '../../../base/save';
import { social } from '../../../base/social/state';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { rpRankOf } from '../../../game/meta/ranked/ladder';
import { shownRival } from '../../../game/meta/ranked/names';
import { matchesThisSeason, seasonAt } from '../../../game/meta/ranked/seasons';
import { shownName } from '../../../game/meta/social/trainer';

/**
 * The tail of the queue that both kinds of job share. Each job ends in a catch, so one that fails
 * doesn't hold up the next.
 */
let lastJob = Promise.resolve();

export function ownName(): string {
  return shownName(social.account?.name || S.name || t('ranked.lb.trainer'));
}

export function publishStanding(): void {
  // The season is checked when the job is queued, but the values are read when it runs.
  if (matchesThisSeason(S)) inTurn('ranked.board.write', writeStanding);
}

/** Those that the backend doesn't have yet. They wait in the save. */
export function publishResults(): void {
  if (!S.rankedUnsent?.length) return;
  inTurn('ranked.history.write', writeResults);
  publishStanding();
}

async function writeResults(backend: Backend): Promise<void> {
  // `at` is this device's time and stays out of the entry, which gets `playedAt` instead.
  for (const { at, ...result } of S.rankedUnsent ?? []) {
    const { matchId, rpAfter } = result;
    // The match's age by the local clock is taken off the server's time: at 5,000,000 there, a
    // match 3,000 ms old gets 4,997,000. A negative age counts as 0, so no match lies in the
    // future.
    const entry = {
      ...result,
      opponentName: shownRival(result),
      rankAfter: rpRankOf(rpAfter).label,
      playedAt: Math.round(backend.serverNow() - Math.max(0, mvNow() - at)),
    };
    // One that is refused would be refused again.
    await backend.set(doc('rankedHistory', backend.uid, matchId), entry).catch(reportRefusal);
    // Reached after a write or a reported refusal. When the backend is unavailable the error skips
    // this, and the result stays in the save.
    commit((save) => {
      save.rankedUnsent = save.rankedUnsent?.filter((unsent) => unsent.matchId !== matchId);
      return { ok: true };
    });
  }
}

function writeStanding(backend: Backend): Promise<void> {
  const {
    rankedRp: rp = 0,
    rankedWins: wins = 0,
    rankedLosses: losses = 0,
    rankedWinStreak: winStreak = 0,
  } = S;
  // Without a favourite that still exists the first creature is shown, and with no creatures at
  // all the field is null.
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

function reportRefusal(error: unknown): void {
  // Thrown on so that `inTurn` waits and repeats the job. Swallowing it here would lose the
  // result.
  if (errorCodeOf(error) === 'unavailable') throw error;
  report('ranked.history.write', error);
}

/** One job after the other. What the backend cannot take now, it gets when it is back. */
function inTurn(tag: string, work: (backend: Backend) => Promise<void>): void {
  // A repeat starts the work from the beginning. Results already taken have left the save by then,
  // so only the rest are sent.
  const untilTaken = (backend: Backend): Promise<void> =>
    work(backend).catch(async (error) => {
      if (errorCodeOf(error) !== 'unavailable') throw error;
      await untilOnline(backend);
      return untilTaken(backend);
    });
  // While one job waits for the backend, those behind it wait too, which keeps their order.
  lastJob = lastJob
    .then(whenBackendConnects)
    .then(untilTaken)
    .catch((error) => report(tag, error));
}

async function untilOnline(backend: Backend): Promise<void> {
  // The line may have come back since the write failed, and then no change of status would be
  // heard.
  if (backend.status === 'online') return;
  await new Promise<void>((resolve) => {
    const stop = backend.onStatus((status) => {
      if (status !== 'online') return;
      stop();
      resolve();
    });
  });
}
