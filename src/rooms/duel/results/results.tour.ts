import { S } from '../../../base/save';
import type { Tour } from '../../../base/ui/testing/tour';
import { t } from '../../../game/core/texts';
import { rankOf } from '../../../game/meta/rank-ladder';
import { creaturePlate, trophyChange } from '../match/hand-off';
import { showRankUpAnimation, showResults } from '.';

const RIVALS = ['Rex', 'Luna', 'Maximiliana Wombat', 'Pip'];
const UNTIL_MEASURED_MS = 600_000;
const SEQUENCE_IS_OVER = '.rsqDone';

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
  const knockout = place > 1 ? { by: { name: 'Rex', sp: 'stonegolem' as const, stage: 1 }, kind } : null;
  showResults({
    place,
    kos: 3,
    reward: { coins: 90, dna: 4 },
    rankXp: 0,
    seasonXp: 60,
    pending: false,
    ...trophyChange(S.trophies - trophies, S.trophies),
    context: { modeLabel: t('results.mode.quick'), ...creaturePlate(S.creatures[3]), standings, knockout },
  });
}

export const TOUR: Tour = {
  'results-victory': { open: () => show(1, 30), waitsFor: SEQUENCE_IS_OVER },
  'results-loss': { open: () => show(8, -9), waitsFor: SEQUENCE_IS_OVER },
  'results-storm': { open: () => show(10, -12, 'gas'), waitsFor: SEQUENCE_IS_OVER },
  'results-details': { open: () => show(2, 18), taps: ['.rsqToggle'] },
  'rank-up': { open: () => showRankUpAnimation(rankOf(0), rankOf(S.trophies), undefined, UNTIL_MEASURED_MS) },
};
