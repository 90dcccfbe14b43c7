// Mastery titles: their badges, the trail to the next one, and which one the player wears.
import { esc } from '../../../game/core/escape';
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { SPECIES } from '../../../game/rules/creatures';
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
import { trophyIconHTML } from './icon-images';

export interface OwnedTitle {
  sp: string;
  tier: number;
  text: string;
  tierObj: MasteryTier;
  badgeHTML: string;
}

const STARS = '<i class="mt-star"></i>'.repeat(2);
const MARKS = { bronze: '', silver: '', gold: STARS, mythic: STARS + '<i class="mt-drip"></i>'.repeat(3) };

/** Empty below the first tier. */
export function masteryTitleHTML(sp: string, trophies = 0): string {
  const tier = tierForTrophies(trophies);
  const title = titleFor(sp, trophies);
  return tier && title ? mtitleBadgeHTML(sp, tier, title, trophies) : '';
}

export function mtitleBadgeHTML(sp: string, tier: MasteryTier, title: string, trophies?: number): string {
  const family = animFor(own(SPECIES, sp)?.type ?? 'fire');
  const tip =
    trophies === undefined
      ? t('mastery.badge.tip', { tier: tier.label })
      : t('mastery.badge.tip-count', { tier: tier.label, n: trophies });
  return `<span class="mtitle mtitle-${family} mtier-${tier.id}" title="${esc(tip)}">${esc(title)}${MARKS[tier.id]}</span>`;
}

export function trophyTrailHTML(uid: string, trophies = creatureTrophiesOf(uid)): string {
  const sp = creatureByUid(uid)?.sp ?? '';
  const next = nextTierInfo(sp, trophies);
  if (!next) {
    const title = titleFor(sp, trophies);
    const words = `<span>${t('mastery.trail.max')}</span><b>${esc(title)}</b>`;
    return title ? `<div class="cd2-xpline trophytrail trophytrail-maxed">${words}</div>` : '';
  }
  const tip = esc(t('mastery.trail.next', { title: next.title, n: next.trophiesNeeded }));
  return `<div class="cd2-xpline trophytrail">
    <span title="${tip}">${trophyIconHTML(13)} ${t('mastery.trail.title', { title: esc(next.title) })}</span>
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
          badgeHTML: mtitleBadgeHTML(sp, tierObj, text),
        });
    }
  }
  return [...titles.values()];
}

/** A player's only title is put on by itself. */
export function getEquippedMasteryTitle(): OwnedTitle | null {
  const owned = ownedMasteryTitles();
  const worn = owned.find(({ sp, tier }) => sp === S.equippedTitle?.sp && tier === S.equippedTitle.tier);
  if (worn || owned.length !== 1) return worn ?? null;
  setEquippedMasteryTitle(owned[0].sp, owned[0].tier);
  return owned[0];
}

export function setEquippedMasteryTitle(sp: string | null, tier = 0): void {
  S.equippedTitle = sp === null ? null : { sp, tier };
  save();
}

export function equippedMasteryTitleHTML(): string {
  return getEquippedMasteryTitle()?.badgeHTML ?? '';
}
