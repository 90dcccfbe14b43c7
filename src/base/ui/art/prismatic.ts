// How a prismatic creature is shown and marked, wherever it appears.
import './prismatic.css';
import { t } from '../../../game/core/texts';
import { SPECIES, type SpeciesId } from '../../../game/rules/creatures';
import { formFor } from '../../../game/rules/prism';
import { assetUrl } from '../../platform/assets';
import { html, keyed, type Markup } from '../html';
import { speciesArtHTML } from '../markup/creature-art';
import { artSrcFor } from './creature-pictures';

interface PrismaticOptions {
  /** For lists: the small picture with its glow, and nothing that moves. */
  isLite?: boolean;
  className?: string;
  alt?: string;
  /**
   * Has no effect on the lite picture, which returns before any motes are drawn.
   */
  motes?: number;
}

const USUAL_MOTES = 7;

export function prismaticArtHTML(sp: SpeciesId, stageKey = 'a', options: PrismaticOptions = {}): Markup {
  const {
    isLite,
    className,
    alt = t('prism.forge.named', { name: SPECIES[sp].name }),
    motes = USUAL_MOTES,
  } = options;
  const picture = speciesArtHTML(sp, stageKey, { className: '', alt, isThumbnail: isLite, isEager: !isLite });
  // Leaves before the mask and the moving layers are built, so a long list pays for one thumbnail
  // per creature.
  if (isLite) return html`<span class="pz-art ${className}" style=${prismColours(sp)}>${picture}</span>`;
  // Made absolute, because a relative address inside a style variable can be resolved against the
  // stylesheet that uses it instead of the page.
  const mask = `url("${new URL(artSrcFor(sp, stageKey), location.href)}")`;
  const art = html`<span class="pz-art pz-full ${className}" data-particle=${formFor(SPECIES, sp).particle}
      style="${prismColours(sp)};--pz-src:${mask}">
    <i class="pz-aura"></i>${picture}<i class="pz-veins"></i><i class="pz-sheen"></i>
    ${Array.from({ length: motes }, (_, index) => html`<i class="pz-mote" style="--n:${index}"></i>`)}
  </span>`;
  // The key is the mask with the picture's address, so another species or stage counts as a new
  // element, while the same picture keeps its key between renderings.
  return html`${keyed(mask, art)}`;
}

/** The form's palette, as style variables. */
export function prismColours(sp: SpeciesId): string {
  const { glow, core, accent, prismA, prismB } = formFor(SPECIES, sp);
  return `--pz-glow:${glow};--pz-core:${core};--pz-accent:${accent};--pz-a:${prismA};--pz-b:${prismB}`;
}

export function prismGemHTML(size = 16): Markup {
  // The empty `alt` is deliberate: the badge has its text beside the gem, and the hexagon has its
  // own label.
  return html`<img class="ico" src=${assetUrl('assets/prism/gem.webp')} alt="" style="--i:${size}" draggable="false">`;
}

export function prismBadgeHTML(): Markup {
  return html`<span class="pz-badge">${prismGemHTML()}${t('prism.forge.prismatic')}</span>`;
}

export function prismHexHTML(size = 24): Markup {
  // The gem takes 0.7 of the frame, so a size of 24 holds a gem of 16.8.
  return html`<span class="ico pz-hex" style="--i:${size}" role="img" aria-label=${t('prism.forge.prismatic')}>${prismGemHTML(size * 0.7)}</span>`;
}
