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
import type { ShownResult } from '../types';
import { creatureXpOf } from './meters';

interface ResultChip {
  k: string;
  ic: Content;
  v: number;
  lab: string;
  /** Highlighted, in place of the label. */
  badge?: string;
  pct?: number;
}

const SIZE = 34;
const TOP_PLACES = 3;

/** With meters, the season and the creature have a row of their own instead of a chip. */
export function buildChips(result: ShownResult, withMeters: boolean): ResultChip[] {
  const { reward, trainerLeveled } = result;
  const chips: (ResultChip | false | undefined)[] = [
    ...CURRENCIES.map((k) => ({
      k,
      ic: currencyIconHTML(k, SIZE),
      v: reward[k] ?? 0,
      lab: t(`results.seq.${k}`),
    })),
    !oneRoadOn() && {
      k: 'xp',
      ic: trainerXpIconHTML(SIZE),
      v: reward.xp ?? 0,
      lab: t('results.seq.xp'),
      badge: trainerLeveled ? t('results.seq.lv-up') : undefined,
    },
    !withMeters && {
      k: 'season',
      ic: seasonXpIconHTML(SIZE),
      v: result.seasonXp + result.rankXp,
      lab: t('results.seq.season'),
    },
    ...(withMeters ? [] : creatureChips(result)),
    attempt('results.missions', () => missionsChip(result)),
  ];
  return chips.flatMap((chip) => (chip && chip.v > 0 ? chip : []));
}

export function chipHTML({ k, ic, v, lab, badge, pct }: ResultChip): Content {
  return html`<div class="rsqChip well" data-chip="${k}">${ic}<div>
    <b>+<span data-amount="${v}">0</span></b><small class=${badge ? 'arCapGood' : ''}>${badge ?? lab}</small>
    ${pct === undefined ? '' : barHTML(pct)}
  </div></div>`;
}

/** What a caller adds of its own, such as presents. */
export function bonusChipHTML({ ic, num, lab }: { ic: Content; num: string; lab: string }): Content {
  return html`<div class="rsqChip well">${ic}<div><b>${num}</b><small>${lab}</small></div></div>`;
}

function creatureChips(result: ShownResult): ResultChip[] {
  const { creatureSp, creatureStage, creatureUid } = result.ctx;
  if (!creatureSp) return [];
  const ic = faceHTML(creatureSp, creatureStage, SIZE);
  const experience = { k: 'cxp', ic, v: Math.round(creatureXpOf(result)), lab: t('results.seq.creature-xp') };
  if (!creatureUid) return [experience];
  const pct = (nextTierInfo(creatureSp, creatureTrophiesOf(creatureUid))?.pct ?? 100) / 100;
  const crown = iconImageHTML('missions/ic_crown', SIZE);
  return [experience, { k: 'mastery', ic: crown, v: result.trophyDelta, lab: t('results.seq.mastery'), pct }];
}

function missionsChip({ win, place, kos, trophyDelta }: ShownResult): ResultChip | undefined {
  const added = {
    battles: 1,
    wins: Number(win),
    top3: Number(place <= TOP_PLACES),
    kos,
    trophies: trophyDelta,
  };
  const advanced = missionsOf(S, 'daily', mvNow()).filter(({ stat }) => (own(added, stat) ?? 0) > 0);
  if (!advanced.length) return undefined;
  const ready = advanced.filter(({ prog, goal }) => prog >= goal).length;
  const [furthest] = advanced.toSorted((one, other) => other.prog / other.goal - one.prog / one.goal);
  return {
    k: 'missions',
    ic: iconImageHTML('nav/missions', SIZE),
    v: advanced.length,
    lab: t('results.seq.missions'),
    badge: ready ? t('results.seq.ready', { n: ready }) : undefined,
    pct: funFlags.on('claimRoad') ? furthest.prog / furthest.goal : undefined,
  };
}
