// The end of a Showdown: pays it, and gives the results screen all that it shows and does.
import { hap, noteHomeGreet, sfxDo } from '../../../base/ui/feel';
import { hideOverlay, mvSetOverlayDismiss } from '../../../base/ui/overlays';
import { byId } from '../../../base/ui/page';
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { type RankInfo, rankOf } from '../../../game/meta/rank-ladder';
import { type MatchResultState, placeOf, standingsOf, statsOf } from '../../../game/meta/result-state';
import { showArenaModal } from '../results';
import type { ArenaResultContext } from '../results/types';
import { currentTurn, duel } from '../state';
import type { OwnFighter } from '../types';
import { ownNick, speciesName } from '../util';
import { exitMatch } from './exit';
import { applyMatchRewards } from './rewards';

const MODE_LABELS = {
  quick: 'results.mode.quick',
  ranked: 'results.mode.ranked',
  elite: 'results.mode.elite',
  elementwar: 'results.mode.elementwar',
  livingarena: 'results.mode.livingarena',
} as const;
/** The lobby's creature sulks only about places worse than this. */
const LAST_DECENT_PLACE = 4;

export function finishLocalPlace(rs: MatchResultState): void {
  const place = placeOf(rs);
  const total = rs.fighters.length;
  const paid = applyMatchRewards(place, total) ?? duel.rewardsPaid;
  if (!paid) throw new Error('the match could not be booked');
  const { kills, reward, tro, oldTro, newTro, rankXp, seasonXp } = paid;
  soundOutcome(place === 1);
  noteHomeGreet(place > 1 && place <= LAST_DECENT_PLACE && total > 2 ? 'neutral' : place === 1);
  showResults(
    place,
    kills,
    reward,
    tro,
    oldTro,
    newTro,
    rankGained(oldTro, newTro),
    rankXp,
    seasonXp,
    false,
    {
      total,
      modeLabel: t(own(MODE_LABELS, duel.localShowdownMode) ?? 'results.mode.solo'),
      ...creaturePlate(duel.myFighter),
      standings: standingsOf(rs, kills, speciesName),
      knockout: duel.myKnockout,
      matchStats: statsOf(rs, kills, (performance.now() - duel.matchStartedAt) / 1000),
      onClose: leaveResults,
      onAgain: () => playAgain(replayShowdown),
    },
  );
}

/** Whatever else closes the overlay presses Home: beneath it lies only the empty match screen. */
export function showResults(...result: Parameters<typeof showArenaModal>): void {
  showArenaModal(...result);
  mvSetOverlayDismiss(() => byId('arClose')?.click());
}

export function soundOutcome(won: boolean): void {
  if (won) hap('success');
  sfxDo('matchEnd', won);
}

export function rankGained(oldTrophies: number, newTrophies: number): RankInfo | null {
  const rank = rankOf(newTrophies);
  return rank.idx > rankOf(oldTrophies).idx ? rank : null;
}

export function creaturePlate(creature: OwnFighter | null | undefined): ArenaResultContext {
  if (!creature) return {};
  const { sp, stage = 0, lvl, uid } = creature;
  return {
    creatureSp: sp,
    creatureStage: stage,
    creatureName: speciesName(sp),
    creatureNick: ownNick(uid),
    creatureLevel: lvl,
    creatureUid: uid,
  };
}

export function leaveResults(): void {
  hideOverlay({ empty: true });
  exitMatch();
}

/** A start that refuses has told why, and the player goes back to the menus. */
export function playAgain(start: () => void): void {
  const hasNotStarted = currentTurn();
  hideOverlay({ empty: true });
  start();
  if (hasNotStarted()) exitMatch();
}

function replayShowdown(): void {
  if (duel.localShowdownMode) MV.launchShowdown?.(duel.localShowdownMode);
}
