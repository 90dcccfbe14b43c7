// The progress meters of the sequence: the season pass, and the creature's level or mastery.

import { mvNow } from '../../../../base/platform/clock';
import {
  type CreatureRecord,
  creatureByUid,
  creatureTrophiesOf,
  displayName,
  S,
} from '../../../../base/save';
import { MVArt } from '../../../../base/ui/art/painted';
import { type Content, drawing, html, type Markup } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { currencyIconHTML, seasonXpIconHTML } from '../../../../base/ui/markup';
import { classes } from '../../../../base/ui/page';
import { rich } from '../../../../base/ui/rich-text';
import { fmtInt, t } from '../../../../game/core/texts';
import { SEASON_STEP } from '../../../../game/meta/progression/claimable';
import { passRewardAt } from '../../../../game/meta/progression/pass';
import { CURRENCIES } from '../../../../game/meta/save-record';
import { MAXLVL } from '../../../../game/rules/creatures';
import { matchCreatureXp, SEASON_MAX, xpNeeded } from '../../../../game/rules/economy';
import { type NextMasteryTier, nextTierInfo } from '../../../../game/rules/mastery';
import { barHTML, faceHTML } from '../pieces';
import type { ShownResult } from '../types';
import { goalHTML, type StopDisplay } from './stops';

/**
 * Works out the season and creature progress bars of the result story as plain data, then draws
 * them in their starting state. Each meter holds a bar position before and after the match, and
 * usually a to-go number for both moments. The save is read as already containing the match, so
 * the earlier state is found by subtracting the gain. The creature's meter follows its level until
 * the highest one and its mastery from then on, and a title close at hand can take over its goal.
 */
export interface ProgressMeter {
  kind: 'season' | 'cre';
  icon: Content;
  name: string;
  gain: string;
  from: number;
  to: number;
  /** Replaces the gain once the bar has passed its end. */
  crossed?: string;
  /** Absent when there is nothing left to reach. */
  toGo?: { from: number; to: number; unit: string };
  /** In place of the to-go line. */
  note?: Markup;
  next: StopDisplay;
}

/**
 * The part that differs between levelling and mastery; creatureMeter adds the kind, the face and
 * the name.
 */
type Course = Omit<ProgressMeter, 'kind' | 'icon' | 'name'>;

const SIZE = 40;
const GOAL_SIZE = 32;
/**
 * Either limit is enough: at most 60 trophies missing, or at least 75 percent of the tier done.
 */
const NEAR_TITLE = { trophies: 60, pct: 75 };
const ACCENTS = { season: '#c4a5ff', level: '#7ee7a8' };
const TIER_COLOURS = { bronze: '#e0995a', silver: '#d6e2f0', gold: '#ffd54a', mythic: '#d38cff' };

/**
 * The season comes first. A meter with nothing to show is undefined and falls out here.
 */
export function buildMeters(result: ShownResult): ProgressMeter[] {
  return [seasonMeter(result), creatureMeter(result)].filter((meter) => meter !== undefined);
}

/**
 * An experience of 0 in the context is kept; only an absent one is worked out from place and
 * knockouts. The chips use the same method, so both agree on the amount.
 */
export function creatureXpOf({ place, kos, context }: ShownResult): number {
  return context.creatureXp ?? matchCreatureXp(place, kos);
}

/**
 * Only the starting values are drawn: the bar stands at from and the number at toGo.from. A note
 * takes the place of the whole to-go line, and a missing toGo reads as complete.
 */
export function meterHTML({ kind, icon, name, gain, from, toGo, note, next }: ProgressMeter): Content {
  const rest = toGo
    ? html`<b class="rsqToGo">${fmtInt(toGo.from)}</b> ${toGo.unit}`
    : t('results.seq.complete');
  return html`<div class="${classes('rsqStep rsqMeter well', note && 'rsqMeterGold')}" data-rsq="${kind}">${icon}
    <div class="rsqTrack">
      <div><b class="rsqName" data-fit>${name}</b><b class="rsqGain">${gain}</b><small>${note ?? rest}</small></div>
      ${barHTML(from, kind === 'season' ? 'var(--storm)' : 'var(--yes)')}
    </div>${goalHTML(next)}
  </div>`;
}

function seasonMeter({ seasonXp, rankXp }: ShownResult): ProgressMeter | undefined {
  const earned = seasonXp + rankXp;
  if (earned <= 0) return undefined;
  const held = Math.min(SEASON_MAX, S.seasonXp);
  // The held amount already includes what was earned, so the old amount is the difference, never
  // below zero.
  const before = Math.max(0, held - earned);
  const from = (before % SEASON_STEP) / SEASON_STEP;
  const meter = {
    kind: 'season',
    icon: seasonXpIconHTML(SIZE),
    name: t('results.seq.season-pass'),
    gain: `+${earned}`,
    from,
  } as const;
  // At the cap there is no next tier: the bar runs to its end, and without toGo the meter reads as
  // complete.
  if (held >= SEASON_MAX) {
    const next = {
      icon: icon('crown', GOAL_SIZE),
      label: t('results.seq.pass-done'),
      accent: ACCENTS.season,
    };
    return { ...meter, to: 1, crossed: t('results.seq.pass-complete'), next };
  }
  const tier = Math.floor(held / SEASON_STEP);
  // With a step of 100, 230 held and 50 earned, before is 180. The bar starts at 0.8, crosses into
  // tier 2 and ends at 0.3. The goal is then 300, and the to-go number is 70 from the start, since
  // a count from the old amount would mix two tiers. With 270 held nothing is crossed, and it runs
  // from 80 to 30.
  const crosses = tier > Math.floor(before / SEASON_STEP);
  const goal = (tier + 1) * SEASON_STEP;
  // Takes the first currency, in the order of CURRENCIES, that the free track pays at the next
  // tier. If it pays none, a crown stands in.
  const currency = CURRENCIES.find((paid) => passRewardAt('free', tier + 1, mvNow())[paid]);
  const prize = currency ? currencyIconHTML(currency, GOAL_SIZE) : icon('crown', GOAL_SIZE);
  return {
    ...meter,
    to: (held % SEASON_STEP) / SEASON_STEP,
    crossed: crosses ? t('results.seq.tier', { n: tier }) : undefined,
    toGo: {
      from: goal - (crosses ? held : before),
      to: goal - held,
      unit: t('results.seq.xp-to-tier', { n: tier + 1 }),
    },
    next: { icon: prize, label: t('results.seq.tier', { n: tier + 1 }), accent: ACCENTS.season },
  };
}

function creatureMeter(result: ShownResult): ProgressMeter | undefined {
  const creature = creatureByUid(result.context.creatureUid);
  if (!creature) return undefined;
  const gained = creatureXpOf(result);
  // Below the highest level a match without experience has nothing to show. At the highest level
  // the mastery meter appears regardless.
  if (creature.lvl < MAXLVL && gained <= 0) return undefined;
  const trophies = creatureTrophiesOf(creature.uid);
  // Lost trophies count as none won, so the mastery bar does not move backwards.
  const won = Math.max(0, result.trophyDelta);
  const tier = nextTierInfo(creature.sp, trophies);
  const course = creature.lvl >= MAXLVL ? masteryCourse(tier, trophies, won) : levelCourse(creature, gained);
  const name = (result.context.creatureName || displayName(creature)).toUpperCase();
  const meter = { kind: 'cre', icon: faceHTML(creature.sp, creature.stage, SIZE), name, ...course } as const;
  // Needs trophies won in this match as well as a near tier: with 500 needed and 450 held, 50 are
  // missing, which is within the limit.
  const isNearTitle =
    tier && won > 0 && (tier.trophiesNeeded - trophies <= NEAR_TITLE.trophies || tier.pct >= NEAR_TITLE.pct);
  if (!isNearTitle) return meter;
  const note = rich('results.seq.toward', { n: won, title: html`<b>${tier.title}</b>` });
  // The note already names the trophies won, so at the highest level the gain would repeat it.
  // Below that the gain is experience and stays, as does the level bar; only the goal changes to
  // the title.
  return { ...meter, note, next: masteryGoal(tier), gain: creature.lvl >= MAXLVL ? '' : meter.gain };
}

function masteryCourse(tier: NextMasteryTier | null, trophies: number, won: number): Course {
  const gain = won ? `+${won}` : '';
  // Past the last tier the bar stands full at both ends.
  if (!tier) return { gain, from: 1, to: 1, next: masteryGoal(null) };
  // The trophies already include the won ones. With a tier from 100 to 300, 180 held and 30 won,
  // the bar starts at 50 / 200 = 0.25 and the to-go number falls from 150 to 120.
  const missing = tier.trophiesNeeded - trophies;
  return {
    gain,
    from: (trophies - won - tier.prevTrophies) / (tier.trophiesNeeded - tier.prevTrophies),
    to: tier.pct / 100,
    toGo: {
      from: missing + won,
      to: missing,
      unit: t('results.seq.to-title', { tier: tier.tier.label.toUpperCase() }),
    },
    next: masteryGoal(tier),
  };
}

function levelCourse({ lvl, xp }: CreatureRecord, gained: number): Course {
  // xp counts within the present level, so less of it than was gained means that a level was
  // passed. With 20 xp after a gain of 50, and 100 needed for the previous level, the bar starts
  // at 1 - 30 / 100 = 0.7. The check on lvl keeps level 1 from asking for a level before it.
  const leveled = xp < gained && lvl > 1;
  const missing = Math.max(0, xpNeeded(lvl) - xp);
  // Shows at least 1, so a small fraction does not read as no gain.
  return {
    gain: t('results.seq.xp-gain', { n: Math.max(1, Math.round(gained)) }),
    from: leveled ? 1 + (xp - gained) / xpNeeded(lvl - 1) : (xp - gained) / xpNeeded(lvl),
    to: xp / xpNeeded(lvl),
    crossed: leveled ? t('results.seq.level', { n: lvl }) : undefined,
    toGo: {
      from: Math.ceil(leveled ? missing : missing + gained),
      to: Math.ceil(missing),
      unit: t('results.seq.xp-to-lv', { n: lvl + 1 }),
    },
    next: { icon: icon('up', GOAL_SIZE), label: t('results.seq.lv', { n: lvl + 1 }), accent: ACCENTS.level },
  };
}

/**
 * Null stands for mastery completed, which takes the mythic colour and its own label.
 */
function masteryGoal(next: NextMasteryTier | null): StopDisplay {
  const accent = TIER_COLOURS[next?.tier.id ?? 'mythic'];
  const label = next ? next.tier.label.toUpperCase() : t('results.seq.mastered');
  return { icon: drawing(MVArt.crown(GOAL_SIZE, accent)), label, accent };
}
