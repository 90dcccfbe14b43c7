// Mastery titles: their badges, the trail to the next one, and which one the player wears.
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { type Mastery, ownedMasteries, wornMastery } from '../../../game/meta/mastery-titles';
import { SPECIES } from '../../../game/rules/creatures';
import {
  animFor,
  MASTERY_TIERS,
  type MasteryTier,
  nextTierInfo,
  tierForTrophies,
  titleFor,
} from '../../../game/rules/mastery';
import { creatureByUid, creatureTrophiesOf } from '../../save/roster';
import { S } from '../../save/store';
import { type Content, html, type Markup } from '../html';
import { trophyIconHTML } from './icon-images';

/**
 * Turns mastery data into badges and a progress trail. Every badge goes through
 * `masteryBadgeHTML`, whether it starts from a species and a trophy count or from a mastery
 * recorded in the save. The trail looks its creature up in the roster, while the owned and worn
 * titles are read from the save `S` on each call, so a caller has to ask again after a change.
 */
interface OwnedTitle extends Mastery {
  badgeHTML: Markup;
}

const STARS = html`<i class="mt-star"></i><i class="mt-star"></i>`;
const DRIP = html`<i class="mt-drip"></i>`;
/**
 * Keyed by tier id, so a new tier needs an entry here. Bronze and silver carry no marks beside the
 * title.
 */
const MARKS = { bronze: [], silver: [], gold: [STARS], mythic: [STARS, DRIP, DRIP, DRIP] };

/** Empty below the first tier. */
export function masteryTitleHTML(sp: string, trophies = 0): Content {
  const tier = tierForTrophies(trophies);
  const title = titleFor(sp, trophies);
  return tier && title ? masteryBadgeHTML(sp, tier, title, trophies) : '';
}

export function masteryBadgeHTML(sp: string, tier: MasteryTier, title: string, trophies?: number): Markup {
  // A species that `SPECIES` does not know takes the look of fire instead of failing.
  const family = animFor(own(SPECIES, sp)?.type ?? 'fire');
  // Compared with undefined rather than tested for truth, so a count of 0 still appears in the
  // tooltip.
  const tip =
    trophies === undefined
      ? t('mastery.badge.tip', { tier: tier.label })
      : t('mastery.badge.tip-count', { tier: tier.label, n: trophies });
  return html`<span class="mtitle mtitle-${family} mtier-${tier.id}" title=${tip}>${title}${MARKS[tier.id]}</span>`;
}

export function trophyTrailHTML(uid: string, trophies = creatureTrophiesOf(uid)): Content {
  // An unknown `uid` gives an empty species, and the lookups below go on with that.
  const sp = creatureByUid(uid)?.sp ?? '';
  const next = nextTierInfo(sp, trophies);
  // With no next tier there is no bar to fill, only the title reached. If there is no title
  // either, that empty value is returned and no trail is built.
  if (!next) {
    const title = titleFor(sp, trophies);
    const words = html`<span>${t('mastery.trail.max')}</span><b>${title}</b>`;
    return title && html`<div class="cd2-xpline trophytrail trophytrail-maxed">${words}</div>`;
  }
  const tip = t('mastery.trail.next', { title: next.title, n: next.trophiesNeeded });
  // The bar's `--v` is a fraction: a `pct` of 40 becomes 0.4.
  return html`<div class="cd2-xpline trophytrail">
    <span title="${tip}">${trophyIconHTML(13)} ${t('mastery.trail.title', { title: next.title })}</span>
    <span class="cd2-bar cd2-xp"><i style="--v:${next.pct / 100}"></i></span>
    <b>${trophyIconHTML(12)} ${trophies}/${next.trophiesNeeded}</b>
  </div>`;
}

export function ownedMasteryTitles(): OwnedTitle[] {
  return ownedMasteries(S).map(withBadge);
}

export function equippedMasteryTitleHTML(): Markup | undefined {
  const worn = wornMastery(S);
  return worn && withBadge(worn).badgeHTML;
}

function withBadge(title: Mastery): OwnedTitle {
  // No trophy count is passed, so the tooltip names the tier alone.
  return { ...title, badgeHTML: masteryBadgeHTML(title.sp, MASTERY_TIERS[title.tier], title.text) };
}
