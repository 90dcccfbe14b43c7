// The small pieces that the collection's screens share: a creature's figure, pips, and its colours and sounds.
import './looks.css';
import type { CreatureRecord } from '../../../base/save';
import { artSrcFor, artStageFor } from '../../../base/ui/art/creature-pictures';
import { prismaticArtHTML } from '../../../base/ui/art/prismatic';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { creatureArtHTML } from '../../../base/ui/markup';
import { times } from '../../../game/core/numbers';
import { MV } from '../../../game/core/registry';
import { t, td } from '../../../game/core/texts';
import { SPECIES, type SpeciesId } from '../../../game/rules/creatures';
import { BAL } from '../../../game/rules/prism';

type Form = Pick<CreatureRecord, 'sp' | 'stage' | 'prism'>;

/** Every picture fills its frame, so it is the screen that makes an evolved creature larger. */
const STAGE_SIZES = [0.8, 0.9, 1];

export function cry({ sp, stage }: Form): void {
  MV.sfx?.cry(sp, 'select', { type: SPECIES[sp].type, stage });
}

function stageSize(stage: number): number {
  return STAGE_SIZES[stage] ?? 1;
}

/** A square whose lower edge is the ground: `art` stands on it, in the size of its stage. */
export function figureHTML(form: Form, art: Content = thumbnailHTML(form)): Markup {
  const [across, down] = MV.podiumFeet?.offset(artSrcFor(form.sp, artStageFor(form))) ?? [0, 0];
  return html`<span class="figure" style="--size:${stageSize(form.stage)};--feet-x:${across};--feet-y:${down}"><span>${art}</span></span>`;
}

export function thumbnailHTML(form: Form): Markup {
  if (form.prism) return prismaticArtHTML(form.sp, artStageFor(form), { isLite: true, alt: '' });
  return creatureArtHTML(form, { isThumbnail: true, alt: '' });
}

export function stagePipsHTML(stage: number): Markup {
  const pips = STAGE_SIZES.map((_, index) => html`<i class="${index <= stage ? 'on' : ''}"></i>`);
  return html`<span class="stage-pips" title=${t('creature.card.form', { n: stage + 1 })}>${pips}</span>`;
}

/** One dot for each copy that a merge needs. Those beyond `free` are owned, but busy. */
export function copyDotsHTML(owned: number, free = owned): Markup {
  const stateOf = (index: number) => (index < free ? 'on' : index < owned ? 'busy' : '');
  return html`<span class="copy-dots">${times(BAL.COPIES, (index) => html`<i class=${stateOf(index)}></i>`)}</span>`;
}

/** A species' own echo, else that of its type. */
export function echoOf(sp: SpeciesId): { name: string; description: string } {
  const { type } = SPECIES[sp];
  return {
    name: td(`prism.echo.name.${sp}`, t(`prism.echo.name.${type}`)),
    description: td(`prism.echo.desc.${sp}`, t(`prism.echo.desc.${type}`)),
  };
}

export function centreOf(element: Element, down = 0.5): { x: number; y: number } {
  const { left, top, width, height } = element.getBoundingClientRect();
  return { x: left + width / 2, y: top + height * down };
}
