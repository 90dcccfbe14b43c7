// The forge's stage on its screen: what stands on the platforms, and the way from there to a merge.
import { type CreatureRecord, displayName, S } from '../../../base/save';
import { artStageFor } from '../../../base/ui/art/creature-pictures';
import { prismaticArtHTML, prismGemHTML } from '../../../base/ui/art/prismatic';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { classes } from '../../../base/ui/page';
import { t } from '../../../game/core/texts';
import { type MergeContext, mergeContext, pickBase, protections } from '../../../game/meta/collection/copies';
import { standing } from '../../../game/meta/collection/platforms';
import { SPECIES, typeColour } from '../../../game/rules/creatures';
import { BAL } from '../../../game/rules/prism';
import { clearForge, forge, takeOff } from './actions';
import { confirmMerge } from './confirm';
import { openSlotPicker, protectedStarHTML } from './picker';
import { cavernHTML, platformHTML } from './world';

/**
 * Draws the platforms from the save and offers the step that fits how many are filled.
 * `forgeStageHTML` reads who stands where and picks the base, which sets the stage's colour, the
 * tag on its platform, the pictured result and the wording of the hint. The filled count drives
 * the motes, the charge, the steps and the centre. Passing marks, for a creature just placed or
 * leaving, come from the shared `forge` object, and the buttons pass control to the picker, the
 * actions or the confirmation.
 */
const IDLE_COLOUR = '#8fb3ff';
/** By the number of filled platforms. */
const MOTES = [6, 9, 13, 19, 28];

export function forgeStageHTML(): Markup {
  const context = mergeContext(S);
  const platforms = standing(S);
  // Only the creatures are wanted for choosing the base and counting; `platforms` keeps its nulls,
  // because there the index is the slot.
  const present = platforms.filter((creature) => creature !== null);
  const base = pickBase(present, context);
  const filled = present.length;
  const platform = (creature: CreatureRecord | null, slot: number) => {
    // A creature on its way out is still drawn but no longer lit, so it gets `is-leaving` without
    // `is-lit` or `is-new`.
    const isLit = creature && !forge.leaving.has(slot);
    const looks = classes(
      isLit && 'is-lit',
      isLit && forge.justFilled === slot && 'is-new',
      forge.leaving.has(slot) && 'is-leaving',
    );
    // The base is recognised by identity, not by uid, so it has to be the same object as the one
    // in `platforms`.
    return platformHTML(
      slot,
      creature,
      looks,
      creature ? tagHTML(creature, slot, creature === base, context) : addButtonHTML(slot),
    );
  };
  // `MOTES` needs an entry for each count from 0 to 4: an empty stage gets 6 motes, a full one 28.
  // Without a base the idle colour stands in.
  return html`<section class="pz-world pz-stage" data-filled=${filled} aria-label=${t('prism.forge.title')}
      style="--tc:${base ? typeColour(base.sp) : IDLE_COLOUR};--charge:${filled}">
    <div class="pz-beams"></div>${cavernHTML(MOTES[filled])}${platforms.map(platform)}
    ${stepsHTML(filled, base)}
    <div class="pz-centre">${centreHTML(filled, base)}</div>
    ${filled > 0 && html`<button type="button" class="btn small plain pz-clear" @click=${clearForge}>${t('prism.forge.clear')}</button>`}
  </section>`;
}

/**
 * Slots count from 0 in the code and from 1 in the label: slot 0 is read out as 1, while the
 * picker still receives 0.
 */
function addButtonHTML(slot: number): Markup {
  return html`<button type="button" class="pz-add" data-may-overlap aria-label=${t('prism.forge.slot.add-aria', { n: slot + 1 })} @click=${() => openSlotPicker(slot)}>
    ${icon('plus', 24)}${t('prism.forge.slot.add')}
  </button>`;
}

/**
 * The label adds 1 to the slot for the reader; `takeOff` gets it unchanged.
 */
function tagHTML(creature: CreatureRecord, slot: number, isBase: boolean, context: MergeContext): Markup {
  const label = t('prism.forge.slot.remove-aria', { name: displayName(creature), n: slot + 1 });
  return html`<span class="pill pz-tag">
      ${isBase && html`<b title=${t('prism.forge.base.tip')}>${t('prism.forge.base')}</b>`}
      ${t('prism.forge.lv', { n: creature.lvl })}${protectedStarHTML(protections(creature, context))}
    </span>
    <button type="button" class="pz-remove" aria-label=${label} @click=${() => takeOff(slot)}>${icon('close', 14)}</button>`;
}

/**
 * The `on` mark moves from the count to the merge step once all copies stand. Until there is a
 * base, a plain gem and a general name take the place of the result.
 */
function stepsHTML(filled: number, base?: CreatureRecord): Markup {
  const isFull = filled === BAL.COPIES;
  const result = base
    ? [
        prismaticArtHTML(base.sp, artStageFor(base), { isLite: true, alt: '' }),
        t('prism.forge.named', { name: SPECIES[base.sp].name }),
      ]
    : [prismGemHTML(), t('prism.forge.prismatic')];
  return html`<div class="pz-steps" aria-hidden="true">
    <span class=${isFull ? '' : 'on'}>${isFull && icon('check', 14)}${filled} / ${BAL.COPIES}</span>›
    <span class=${isFull ? 'on' : ''}>${t('prism.forge.merge-btn')}</span>›<span>${result}</span>
  </div>`;
}

/**
 * The merge button exists only at exactly `BAL.COPIES`. Below that the hint gives the difference,
 * and names the species once a base settles it.
 */
function centreHTML(filled: number, base?: CreatureRecord): Content {
  if (filled === BAL.COPIES) {
    return html`<b class="title">${t('prism.forge.ready')}</b>
      <button type="button" class="btn primary want pz-merge" @click=${confirmMerge}>${t('prism.forge.merge-btn')}</button>`;
  }
  const missing = BAL.COPIES - filled;
  const hint = base
    ? t('prism.forge.hint.more', { n: missing, name: SPECIES[base.sp].name })
    : t('prism.forge.hint.place', { n: missing });
  return html`<b class="title">${filled} / ${BAL.COPIES}</b><p role="status">${hint}</p>`;
}
