// What a locked frame says about the way to it.
import { fmtInt, t } from '../../core/texts';
import { levelGateTrophies, oneRoadOn } from '../../rules/economy';
import { MASTERY_TIERS } from '../../rules/mastery';
import { fmtRounded, rankLabel } from '../rank-ladder';
import type { FrameDef } from './frames';
import { badgeInfo, type CardBadge } from './items';

interface UnlockHint {
  picture?: CardBadge['picture'];
  /** A word or two, under the frame. */
  text: string;
  /**
   * The whole sentence. Each kind of lock fills it, even where `text` stays empty.
   */
  long: string;
}

/** Null for a free frame. */
export function unlockHint({ id, unlock }: FrameDef): UnlockHint | null {
  // There is no default case on purpose of type checking: under strict null checks, a new kind of
  // unlock without a case fails to compile here.
  switch (unlock.by) {
    case 'free':
      return null;
    case 'level':
      return levelHint(unlock.lvl);
    case 'rank': {
      // The label is for reading, while the picture's path is built from the raw name in lower
      // case, so "Gold" leads to ranks/gold.
      const rank = rankLabel(unlock.rank);
      return {
        picture: `ranks/${unlock.rank.toLowerCase()}`,
        text: rank,
        long: t('pcard.hint.reach-rank', { rank }),
      };
    }
    case 'achievement': {
      // The achievement's badge lends its picture and name. If the id is not in the pool, the hint
      // still works, with the bare id as the name and no picture.
      const badge = badgeInfo(`a:${unlock.id}`);
      const long = t('pcard.hint.achievement', { name: badge?.name ?? unlock.id });
      return { picture: badge?.picture, text: '', long };
    }
    case 'badge':
      return {
        picture: `ranks/${unlock.id}`,
        text: t(`pcard.hint.${unlock.id}-text`),
        long: t(`pcard.hint.${unlock.id}`),
      };
    case 'mastery': {
      // The tier is an index into `MASTERY_TIERS`, counted from 0, so the laurel frame's tier 2 is
      // the third entry.
      const { label: tier, trophies: n } = MASTERY_TIERS[unlock.tier];
      return { text: t('pcard.hint.title-text', { tier }), long: t('pcard.hint.mastery', { tier, n }) };
    }
    case 'cosmetic': {
      // The frame's id matters here alone: the lantern has a sentence of its own, and the other
      // cosmetic frames share one.
      const long = t(id === 'lantern' ? 'pcard.hint.lantern' : 'pcard.hint.zizadeduv');
      return { picture: 'ranks/season2', text: t('pcard.hint.season2-text'), long };
    }
  }
}

function levelHint(n: number): UnlockHint {
  // The same lock is worded in two ways: as a level, or, when `oneRoadOn` holds, as the trophies
  // that stand for that level.
  if (!oneRoadOn()) return { text: t('mm.roster.level', { n }), long: t('pcard.hint.reach-level', { n }) };
  const gate = levelGateTrophies(n);
  return {
    picture: 'mode/ranked',
    text: fmtRounded(gate),
    long: t('pcard.hint.reach-trophies', { n: fmtInt(gate) }),
  };
}
