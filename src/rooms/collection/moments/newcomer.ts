// A creature that has just joined the player: on the plinth, and in words beside it.
import './hatch.css';
import { type CreatureRecord, displayName } from '../../../base/save';
import { artStageFor } from '../../../base/ui/art/creature-pictures';
import { prismaticArtHTML } from '../../../base/ui/art/prismatic';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { RARITY_LABEL, speciesArtHTML, typeIconHTML } from '../../../base/ui/markup';
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { isSpeciesId, SPECIES, TYPES } from '../../../game/rules/creatures';
import { figureHTML } from '../common/looks';

type Form = Pick<CreatureRecord, 'sp' | 'stage' | 'prism'>;

/**
 * The words beside the creature, for an arrival and a hatching alike.
 */
interface NewcomerInfo {
  /** A species that this build does not know is "Unknown". */
  sp: string;
  /**
   * Left out, it counts as 0, the stage of a hatchling.
   */
  stage?: number;
  kicker: Content;
  line: Content;
  more?: Content;
  /** Keeps its place until it comes. */
  button: Content;
}

/**
 * The class matters beyond its style: bringToLife finds the picture by img.cx-crea.
 */
const PICTURE = { className: 'cx-crea', alt: '' };

/**
 * How many stars fly out, by rarity. The keys must cover the rarities in SPECIES, since the scenes
 * look the count up without a fallback.
 */
export const STARS = { common: 10, rare: 14, epic: 20, legend: 28 };

/**
 * Takes only what the picture depends on, so a hatching can pass a species and stage 0 without a
 * whole record.
 */
export function newcomerHTML(form: Form): Markup {
  const stage = artStageFor(form);
  const art = form.prism
    ? prismaticArtHTML(form.sp, stage, PICTURE)
    : speciesArtHTML(form.sp, stage, { ...PICTURE, isEager: true });
  return html`<div class="cx-figure">${figureHTML(form, art)}</div>`;
}

/**
 * An id missing from SPECIES gives no type, so the pill with the element is left out, while the
 * rarity falls back to 'common'. The --after times grow from 250 to 680 ms down the panel, so the
 * parts follow one another.
 */
export function newcomerInfoHTML({ sp, stage = 0, kicker, line, more, button }: NewcomerInfo): Markup {
  const { type, rarity = 'common' } = own(SPECIES, sp) ?? {};
  const name = isSpeciesId(sp) ? displayName({ sp, stage }) : t('nursery.hatch.unknown');
  return html`<div class="cx-info">
    <span class="kicker" style="--after:250ms">${kicker}</span>
    <h2 class="cx-name" style="--after:380ms" data-fit="18">${name}</h2>
    <div class="row-x" style="--after:560ms">
      <span class="chip hatch-rarity">${RARITY_LABEL[rarity]}</span>
      ${type && html`<span class="pill">${typeIconHTML(type, 20)}${TYPES[type].name}</span>`}${more}
    </div>
    <p style="--after:680ms">${line}</p>
    <div class="cx-close">${button}</div>
  </div>`;
}
