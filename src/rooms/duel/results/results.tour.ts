/*
 * Defines tour stops that open the results dialog or the rank-up scene in chosen states. A
 * `change` function edits a save record, while `open` takes trophies and a creature from the
 * shared `S` and passes a made-up match to `showResults`. Stops for the finished sequence wait for
 * its end mark.
 */
import { S } from '../../../base/save';
import type { Stop, Tour } from '../../../base/ui/testing/tour';
import { setFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import { PRIZE } from '../../../game/meta/onboarding/first-wins';
import { refreshMissions } from '../../../game/meta/progression/missions';
import { bumpStat } from '../../../game/meta/progression/stats';
import { rankOf } from '../../../game/meta/rank-ladder';
import type { SaveRecord } from '../../../game/meta/save-record';
import { creaturePlate, trophyChange } from '../match/hand-off';
import { showRankUpAnimation, showResults } from '.';

const RIVALS = ['Rex', 'Luna', 'Maximiliana Wombat', 'Pip'];
/**
 * Passed as the display time, these ten minutes keep the rank-up scene from closing by itself
 * after six seconds.
 */
const UNTIL_MEASURED_MS = 600_000;
const SEQUENCE_IS_OVER = '.rsqDone';

/**
 * Builds four rows, with the player in the row of their place or, beyond fourth, in the last. For
 * place 8 the rows read 1, 2, 3 and 8. `trophies` is the change: the save holds the balance
 * afterwards, so -9 means the match began with nine more.
 */
function show(place: number, trophies: number, kind = 'super'): void {
  const standings = RIVALS.map((name, index) => {
    const isMe = index === Math.min(place, RIVALS.length) - 1;
    return {
      name,
      sp: 'frostbear' as const,
      stage: 1,
      place: isMe ? place : index + 1,
      kills: 3 - index,
      isMe,
    };
  });
  // A winner was not knocked out, so first place has no rival to show.
  const knockout = place > 1 ? { by: { name: 'Rex', sp: 'stonegolem' as const, stage: 1 }, kind } : null;
  showResults({
    place,
    kos: 3,
    reward: { coins: 290, gems: 5, dna: 18 },
    rankXp: 0,
    seasonXp: 60,
    pending: false,
    ...trophyChange(S.trophies - trophies, S.trophies),
    context: { modeLabel: t('results.mode.quick'), ...creaturePlate(S.creatures[3]), standings, knockout },
  });
}

function withMissionsDone(save: SaveRecord, now: number): void {
  // The missions are refreshed before the counts go up, so the progress lands on the current ones.
  // The constant callback gives the same result on each run.
  refreshMissions(save, now, () => 0);
  for (const stat of ['wins', 'battles', 'kos'] as const) bumpStat(save, stat, 30);
}

function pastRoadStop(save: SaveRecord): void {
  // With a win of 30 the match runs from 620 to 650 trophies.
  save.trophies = 650;
}

/** A player whom the guide still leads, with the milestones before this win paid. */
function newcomer(wins: number): Stop['change'] {
  return (save) => {
    // The prize creature is taken out of the team so that it can still arrive as new.
    save.creatures = save.creatures.filter(({ sp }) => sp !== PRIZE.sp);
    // For two wins `m2` is still unclaimed; for three it is claimed and `m3` is the one left open.
    const claims = { m1: true, m2: wins > 2, m3: false };
    pastRoadStop(save);
    setFields(save, {
      wins,
      tutorialDone: true,
      seasonXp: 230,
      ftue: { ...save.ftue, active: true, wins, claims },
    });
  };
}

export const TOUR: Tour = {
  'results-victory': { change: withMissionsDone, open: () => show(1, 30), waitsFor: SEQUENCE_IS_OVER },
  'results-loss': { open: () => show(8, -9), waitsFor: SEQUENCE_IS_OVER },
  'results-storm': { open: () => show(10, -12, 'gas'), waitsFor: SEQUENCE_IS_OVER },
  'results-details': { open: () => show(2, 18), taps: ['.rsqToggle'] },
  'results-road-stop': { change: pastRoadStop, open: () => show(1, 30), waitsFor: SEQUENCE_IS_OVER },
  'results-third-road-stop': { change: pastRoadStop, open: () => show(3, 30), waitsFor: SEQUENCE_IS_OVER },
  'results-second-win': { change: newcomer(2), open: () => show(1, 30), waitsFor: SEQUENCE_IS_OVER },
  'results-new-creature': { change: newcomer(3), open: () => show(1, 30), waitsFor: '#arrival .btn' },
  'rank-up': { open: () => showRankUpAnimation(rankOf(0), rankOf(S.trophies), undefined, UNTIL_MEASURED_MS) },
};
