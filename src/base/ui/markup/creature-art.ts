// Pictures and cards of creatures. Where there is no picture, the species' first letter stands in.
import { esc } from '../../../game/core/escape';
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import type { CreatureRecord } from '../../../game/meta/save-record';
import { speciesOf, stageOf } from '../../../game/rules/combat';
import { SPECIES, TYPES } from '../../../game/rules/creatures';
import { creatureTrophiesOf, displayName } from '../../save/roster';
import { artSrcFor, artStageFor, artThumbFor } from '../art/creature-pictures';
import { icon } from '../icons';
import { classes } from '../page';
import { trophyIconHTML } from './icon-images';
import { masteryTitleHTML } from './titles';

const LAZY = 'loading="lazy" decoding="async"';
const NEUTRAL = '#64748b';

/** Empty without art. */
export function speciesArtHTML(
  sp: string,
  className = 'cardart',
  alt = t('ui.art.creature'),
  stageKey = 'a',
  thumbnail = false,
): string {
  const source = thumbnail ? thumbnailSource(sp, stageKey) : fullSource(sp, stageKey);
  if (!source) return '';
  const scale = MV.render?.creatureArtScale?.(sp, stageKey) ?? 1;
  const style = scale === 1 ? '' : ` style="--artk:${scale}"`;
  return `<img class="${classes('creature-art', className)}" ${source} alt="${esc(alt)}" ${LAZY}${style}>`;
}

export function creatureArtHTML(
  creature: Pick<CreatureRecord, 'sp' | 'stage'>,
  className = 'cardart',
  thumbnail = false,
): string {
  return speciesArtHTML(creature.sp, className, displayName(creature), artStageFor(creature), thumbnail);
}

export function speciesThumbHTML(sp: string, size = 20): string {
  const source = thumbnailSource(sp, 'a');
  if (source)
    return `<img class="ico" ${source} alt="" width="${size}" height="${size}" style="--i:${size}" ${LAZY}>`;
  return `<span class="ico mv-letter-tile" style="--i:${size}" aria-hidden="true">${initialOf(own(SPECIES, sp)?.name)}</span>`;
}

export function initialBadgeHTML(text: string, colour = NEUTRAL, size = 48): string {
  const style = `--i:${size};--c:${esc(colour)}`;
  return `<span class="ico mv-initial-badge" style="${style}" aria-hidden="true">${initialOf(text)}</span>`;
}

export function speciesFallbackHTML(sp: string, size?: number, label?: string): string {
  const species = own(SPECIES, sp);
  return initialBadgeHTML(label || species?.name || sp, species && TYPES[species.type].color, size);
}

export function rewardArtHTML(sp: string, stageKey = 'a'): string {
  return speciesArtHTML(sp, 'reward-art', own(SPECIES, sp)?.name, stageKey) || speciesFallbackHTML(sp, 96);
}

export function creatureCard(creature: CreatureRecord): string {
  const { rarity, type } = speciesOf(creature);
  const stars = '★'.repeat(stageOf(creature));
  const trophies = creatureTrophiesOf(creature.uid);
  return `<div class="ccard" data-creature="${esc(creature.uid)}" style="--tc:${TYPES[type].color}">
    <span class="rare r-${rarity}">${rarity}</span>
    ${favouriteButton(creature)}
    ${creatureArtHTML(creature) || speciesFallbackHTML(creature.sp, 72)}
    ${stars && `<span class="evobadge">${stars}</span>`}
    <div class="card-name">${esc(displayName(creature))}</div>
    ${masteryTitleHTML(creature.sp, trophies)}
    <div class="ctro">${trophyIconHTML(14)} ${trophies}</div>
    <div class="row-x">
      <span class="tchip">${TYPES[type].name}</span>
      <span class="pill">${t('creatures.card.lv', { n: creature.lvl })}</span>
    </div>
  </div>`;
}

function favouriteButton({ uid, fav }: CreatureRecord): string {
  const label = esc(t(fav ? 'creatures.card.unfav' : 'creatures.card.fav'));
  const marks = `data-fav="${esc(uid)}" aria-label="${label}" title="${label}"`;
  return `<button type="button" class="${classes('favstar', fav && 'on')}" ${marks}>${icon('star', 24)}</button>`;
}

function fullSource(sp: string, stageKey: string): string {
  const address = artSrcFor(sp, stageKey);
  return address && `src="${esc(address)}"`;
}

/** A thumbnail that fails to load falls back to `data-full`. */
function thumbnailSource(sp: string, stageKey: string): string {
  const address = artThumbFor(sp, stageKey);
  return address && `src="${esc(address)}" data-full="${esc(artSrcFor(sp, stageKey))}"`;
}

function initialOf(text = ''): string {
  const [first = '?'] = text.trim();
  return /[<>&"']/.test(first) ? '?' : first.toUpperCase();
}
