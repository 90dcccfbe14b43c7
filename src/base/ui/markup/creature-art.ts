// Pictures of creatures. Where there is no picture, the species' first letter stands in.
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import type { CreatureRecord } from '../../../game/meta/save-record';
import { SPECIES, TYPES } from '../../../game/rules/creatures';
import { displayName } from '../../save/roster';
import { artSrcFor, artStageFor, artThumbFor } from '../art/creature-pictures';
import { html, keyed, type Markup, nothing } from '../html';

interface ArtOptions {
  className?: string;
  /** Empty beside the creature's own name. */
  alt?: string;
  isThumbnail?: boolean;
  /** For the one large picture of a screen. */
  isEager?: boolean;
}

const NEUTRAL = '#64748b';
const FALLBACK_SIZE = 72;

/** Another picture is another element: stills, hats and pedestals keep notes on the one they were given. */
export function speciesArtHTML(sp: string, stageKey = 'a', options: ArtOptions = {}): Markup {
  const { className = 'cardart', alt = t('ui.art.creature'), isThumbnail, isEager } = options;
  const address = (isThumbnail ? artThumbFor : artSrcFor)(sp, stageKey);
  if (!address) return speciesFallbackHTML(sp, FALLBACK_SIZE);
  const scale = MV.render?.creatureArtScale?.(sp, stageKey) ?? 1;
  // A small picture that has arrived already is drawn together with its card.
  const picture = html`<img class="creature-art ${className}" loading=${isEager ? 'eager' : 'lazy'} decoding=${isThumbnail ? 'auto' : 'async'}
    src=${address} alt=${alt} style=${scale === 1 ? nothing : `--artk:${scale}`}>`;
  return html`${keyed(address, picture)}`;
}

export function creatureArtHTML(
  creature: Pick<CreatureRecord, 'sp' | 'stage'>,
  options?: ArtOptions,
): Markup {
  return speciesArtHTML(creature.sp, artStageFor(creature), { alt: displayName(creature), ...options });
}

/** As small as an icon. */
export function speciesThumbHTML(sp: string, size = 20, stageKey = 'a'): Markup {
  const address = artThumbFor(sp, stageKey);
  if (!address)
    return html`<span class="ico mv-letter-tile" style="--i:${size}" aria-hidden="true">${initialOf(own(SPECIES, sp)?.name)}</span>`;
  const picture = html`<img class="ico" loading="lazy" decoding="async" src=${address}
    alt="" width=${size} height=${size} style="--i:${size}">`;
  return html`${keyed(address, picture)}`;
}

export function initialBadgeHTML(text: string, colour = NEUTRAL, size = 48): Markup {
  return html`<span class="ico mv-initial-badge" style="--i:${size};--c:${colour}" aria-hidden="true">${initialOf(text)}</span>`;
}

function speciesFallbackHTML(sp: string, size?: number, label?: string): Markup {
  const species = own(SPECIES, sp);
  return initialBadgeHTML(label || species?.name || sp, species && TYPES[species.type].color, size);
}

export function rewardArtHTML(sp: string, stageKey = 'a'): Markup {
  return speciesArtHTML(sp, stageKey, { className: 'reward-art', alt: own(SPECIES, sp)?.name });
}

function initialOf(text = ''): string {
  const [first = '?'] = text.trim();
  return first.toUpperCase();
}
