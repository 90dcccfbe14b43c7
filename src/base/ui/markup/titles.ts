// Mastery titles: their badges, the trail to the next one, and which one the player wears.
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { SPECIES, type SpeciesId } from '../../../game/rules/creatures';
import {
  animFor,
  MASTERY_TIERS,
  type MasteryTier,
  nextTierInfo,
  tierForTrophies,
  tierIndexForTrophies,
  titleAtTier,
  titleFor,
} from '../../../game/rules/mastery';
import { creatureByUid, creatureTrophiesOf } from '../../save/roster';
import { S, save } from '../../save/store';
import { type Content, html, type Markup } from '../html';
import { trophyIconHTML } from './icon-images';

export interface OwnedTitle {
  sp: SpeciesId;
  tier: number;
  text: string;
  tierObj: MasteryTier;
  badgeHTML: Markup;
}

const STARS = html`<i class="mt-star"></i><i class="mt-star"></i>`;
const DRIP = html`<i class="mt-drip"></i>`;
const MARKS = { bronze: [], silver: [], gold: [STARS], mythic: [STARS, DRIP, DRIP, DRIP] };

/** Empty below the first tier. */
export function masteryTitleHTML(sp: string, trophies = 0): Content {
  const tier = tierForTrophies(trophies);
  const title = titleFor(sp, trophies);
  return tier && title ? masteryBadgeHTML(sp, tier, title, trophies) : '';
}

export function masteryBadgeHTML(sp: string, tier: MasteryTier, title: string, trophies?: number): Markup {
  const family = animFor(own(SPECIES, sp)?.type ?? 'fire');
  const tip =
    trophies === undefined
      ? t('mastery.badge.tip', { tier: tier.label })
      : t('mastery.badge.tip-count', { tier: tier.label, n: trophies });
  return html`<span class="mtitle mtitle-${family} mtier-${tier.id}" title=${tip}>${title}${MARKS[tier.id]}</span>`;
}

export function trophyTrailHTML(uid: string, trophies = creatureTrophiesOf(uid)): Content {
  const sp = creatureByUid(uid)?.sp ?? '';
  const next = nextTierInfo(sp, trophies);
  if (!next) {
    const title = titleFor(sp, trophies);
    const words = html`<span>${t('mastery.trail.max')}</span><b>${title}</b>`;
    return title && html`<div class="cd2-xpline trophytrail trophytrail-maxed">${words}</div>`;
  }
  const tip = t('mastery.trail.next', { title: next.title, n: next.trophiesNeeded });
  return html`<div class="cd2-xpline trophytrail">
    <span title="${tip}">${trophyIconHTML(13)} ${t('mastery.trail.title', { title: next.title })}</span>
    <span class="cd2-bar cd2-xp"><i style="--v:${next.pct / 100}"></i></span>
    <b>${trophyIconHTML(12)} ${trophies}/${next.trophiesNeeded}</b>
  </div>`;
}

/** Once for each species and tier, however many copies of the species reached it. */
export function ownedMasteryTitles(): OwnedTitle[] {
  const titles = new Map<string, OwnedTitle>();
  for (const { sp, uid } of S.creatures) {
    const reached = MASTERY_TIERS.slice(0, tierIndexForTrophies(creatureTrophiesOf(uid)) + 1);
    for (const [tier, tierObj] of reached.entries()) {
      const text = titleAtTier(sp, tier);
      if (text)
        titles.set(`${sp}-${tier}`, {
          sp,
          tier,
          text,
          tierObj,
          badgeHTML: masteryBadgeHTML(sp, tierObj, text),
        });
    }
  }
  return [...titles.values()];
}

/** A player's only title is put on by itself. */
export function getEquippedMasteryTitle(): OwnedTitle | null {
  const owned = ownedMasteryTitles();
  const worn = owned.find(({ sp, tier }) => sp === S.equippedTitle?.sp && tier === S.equippedTitle.tier);
  return worn ?? (owned.length === 1 ? owned[0] : null);
}

export function setEquippedMasteryTitle(sp: SpeciesId | null, tier = 0): void {
  S.equippedTitle = sp === null ? null : { sp, tier };
  save();
}

export function equippedMasteryTitleHTML(): Markup | undefined {
  return getEquippedMasteryTitle()?.badgeHTML;
}
