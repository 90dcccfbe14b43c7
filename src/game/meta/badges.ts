// Trainer badges: the first season's, and two drawings of a crest for each milestone level.
import { own } from '../core/own';
import { fmtInt, t } from '../core/texts';
import { levelGateTrophies, oneRoadOn } from '../rules/economy';

interface Badge {
  /** Name and description follow the language and the economy. */
  readonly name: string;
  readonly desc: string;
  /** A path under assets/icons, without its ending. */
  picture: string;
  /** Only a crest has these two. */
  lvl?: number;
  gender?: 'm' | 'f';
}

export const LEVEL_BADGE_LEVELS: readonly number[] = [
  1, 5, 10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 65, 70, 75, 80, 85, 90, 100,
];

const SEASON_ONE: Badge = {
  picture: 'ranks/season1',
  get name() {
    return t('road.badge.season1.name');
  },
  get desc() {
    return t('road.badge.season1.desc');
  },
};

export const BADGES: Readonly<Record<string, Badge>> = Object.fromEntries([
  ['season1', SEASON_ONE],
  ...LEVEL_BADGE_LEVELS.flatMap((lvl) => [crest(lvl, 'm'), crest(lvl, 'f')]),
]);

/** The id may be another player's. */
export function badgeOf(id: string | null | undefined): Badge | undefined {
  return id ? own(BADGES, id) : undefined;
}

function crest(lvl: number, gender: 'm' | 'f'): [string, Badge] {
  const id = `lvl${lvl}_${gender}`;
  const badge = {
    lvl,
    gender,
    picture: `levels/${id}`,
    get name() {
      return t(oneRoadOn() ? 'road.badge.crestName' : 'road.badge.levelName', { n: lvl });
    },
    get desc() {
      if (!oneRoadOn()) return t('road.badge.levelDesc', { n: lvl });
      return t('road.badge.crestDesc', { n: fmtInt(levelGateTrophies(lvl)) });
    },
  };
  return [id, badge];
}
