// The reward chips of the sequence.

import { mvNow } from '../../../../base/platform/clock';
import { creatureTrophiesOf, S } from '../../../../base/save';
import { type Content, html } from '../../../../base/ui/html';
import {
  currencyIconHTML,
  iconImageHTML,
  seasonXpIconHTML,
  trainerXpIconHTML,
} from '../../../../base/ui/markup';
import { funFlags } from '../../../../game/core/flags';
import { own } from '../../../../game/core/own';
import { attempt } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import { missionsOf } from '../../../../game/meta/progression/missions';
import { CURRENCIES } from '../../../../game/meta/save-record';
import { oneRoadOn } from '../../../../game/rules/economy';
import { nextTierInfo } from '../../../../game/rules/mastery';
import { barHTML, faceHTML } from '../pieces';
import type { RewardCard, ShownResult } from '../types';
import { creatureXpOf } from './meters';

/**
 * Turns one match result into small reward chips, first as ResultChip objects and then as markup.
 * buildChips gathers candidates from currencies, experience, season, creature and missions, and
 * drops the absent ones and those without a positive value. chipHTML draws the rest, while
 * bonusChipHTML draws ready-made reward cards that do not pass this filter. The creature and
 * mission helpers read trophies and progress from the save without adding this match's share, so
 * they count on a save that already holds it.
 */
interface ResultChip {
  kind: string;
  icon: Content;
  value: number;
  label: string;
  /** Highlighted, in place of the label. */
  badge?: string;
  percent?: number;
  /** Highlighted, in place of the bar. */
  done?: string;
}

const SIZE = 34;
const TOP_PLACES = 3;

/** With meters, the season and the creature have a row of their own instead of a chip. */
export function buildChips(result: ShownResult, withMeters: boolean): ResultChip[] {
  const { reward, trainerLeveled } = result;
  // Entries may be false or undefined, so that a condition can stand right beside its chip; the
  // last line of the method sorts them out.
  const chips: (ResultChip | false | undefined)[] = [
    ...CURRENCIES.map((kind) => ({
      kind,
      icon: currencyIconHTML(kind, SIZE),
      value: reward[kind] ?? 0,
      label: t(`results.seq.${kind}`),
    })),
    !oneRoadOn() && {
      kind: 'xp',
      icon: trainerXpIconHTML(SIZE),
      value: reward.xp ?? 0,
      label: t('results.seq.xp'),
      badge: trainerLeveled ? t('results.seq.lv-up') : undefined,
    },
    !withMeters && {
      kind: 'season',
      icon: seasonXpIconHTML(SIZE),
      value: result.seasonXp + result.rankXp,
      label: t('results.seq.season'),
    },
    ...(withMeters ? [] : creatureChips(result)),
    attempt('results.missions', () => missionsChip(result)),
  ];
  // A value of zero or below also removes a chip, so the mastery chip vanishes after a match that
  // cost trophies.
  return chips.flatMap((chip) => (chip && chip.value > 0 ? chip : []));
}

/**
 * The number is written as 0 with its real value in data-amount, so that it can be counted up
 * later. A percent of 0 still draws an empty bar; only undefined leaves it out.
 */
export function chipHTML({ kind, icon, value, label, badge, percent, done }: ResultChip): Content {
  const progress = percent === undefined ? '' : barHTML(percent);
  return html`<div class="rsqChip well" data-chip="${kind}">${icon}<div>
    <b>+<span data-amount="${value}">0</span></b><small class=${badge ? 'arCapGood' : ''}>${badge ?? label}</small>
    ${done ? html`<small class="arCapGood">${done}</small>` : progress}
  </div></div>`;
}

export function bonusChipHTML({ icon, amount, label }: RewardCard): Content {
  return html`<div class="rsqChip well">${icon}<div><b>${amount}</b><small>${label}</small></div></div>`;
}

function creatureChips(result: ShownResult): ResultChip[] {
  const { creatureSp, creatureStage, creatureUid } = result.context;
  if (!creatureSp) return [];
  const icon = faceHTML(creatureSp, creatureStage, SIZE);
  // Rounding comes before the filter in buildChips: 0.4 experience becomes 0 and shows no chip.
  const value = Math.round(creatureXpOf(result));
  const experience = { kind: 'cxp', icon, value, label: t('results.seq.creature-xp') };
  if (!creatureUid) return [experience];
  // With no further tier to reach, the fallback of 100 gives a full bar.
  const percent = (nextTierInfo(creatureSp, creatureTrophiesOf(creatureUid))?.pct ?? 100) / 100;
  const crown = iconImageHTML('missions/ic_crown', SIZE);
  return [
    experience,
    { kind: 'mastery', icon: crown, value: result.trophyDelta, label: t('results.seq.mastery'), percent },
  ];
}

function missionsChip({ win, place, kos, trophyDelta }: ShownResult): ResultChip | undefined {
  // What this match adds to each mission stat. A third place gives top3 a 1, a fourth place a 0.
  const added = {
    battles: 1,
    wins: Number(win),
    top3: Number(place <= TOP_PLACES),
    kos,
    trophies: trophyDelta,
  };
  // Keeps the missions that this match moved. A stat absent from the table counts as 0, and lost
  // trophies are negative, so neither passes.
  const advanced = missionsOf(S, 'daily', mvNow()).filter(({ stat }) => (own(added, stat) ?? 0) > 0);
  if (!advanced.length) return undefined;
  const ready = advanced.filter(({ progress, goal }) => progress >= goal).length;
  // Compares shares of the goal, not raw progress: 4 of 5 comes before 6 of 10. The empty case has
  // returned above, so there is a first entry.
  const [furthest] = advanced.toSorted((one, other) => other.progress / other.goal - one.progress / one.goal);
  return {
    kind: 'missions',
    icon: iconImageHTML('nav/missions', SIZE),
    value: advanced.length,
    label: t('results.seq.missions'),
    percent: funFlags.on('claimRoad') ? furthest.progress / furthest.goal : undefined,
    done: ready ? t('results.seq.ready', { n: ready }) : undefined,
  };
}
