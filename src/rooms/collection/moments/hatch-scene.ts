// What a hatching shows: the egg in its nest while it is tapped, then the creature and who it is.
import './hatch.css';
import type { EggDesign } from '../../../base/ui/art/egg-designs';
import { eggHTML } from '../../../base/ui/art/eggs';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { RARITY_LABEL, speciesArtHTML } from '../../../base/ui/markup';
import { rich } from '../../../base/ui/rich-text';
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { isSpeciesId, SPECIES, TYPES } from '../../../game/rules/creatures';
import { newcomerHTML, newcomerInfoHTML, STARS } from './newcomer';
import { cracksHTML } from './shell';
import { nightHTML, skipButtonHTML, stageHTML, starBurstHTML } from './stage';

/**
 * The state of one hatching and the ways to move it on. hatch.ts changes cracked and phase in
 * place and redraws.
 */
export interface HatchScene {
  sp: string;
  design: EggDesign;
  /** From 0 to 1. */
  cracked: number;
  /**
   * Runs from left to right and does not go back. A skip leaps from 'tapping' to 'bursting';
   * 'finishing' is the short wait after the last tap, when further taps no longer count.
   */
  phase: 'tapping' | 'finishing' | 'bursting' | 'revealed' | 'collectable';
  tap(): void;
  skip(): void;
  allowCollecting(): void;
  collect(): void;
}

/**
 * The egg stays drawn through 'finishing' and 'bursting', because the shards are thrown from its
 * place; the creature replaces it at 'revealed'. The pointerup on the whole scene lets a touch
 * anywhere bring the collect button sooner. The tap on the egg passes through it too, but does
 * nothing there before the reveal.
 */
export function hatchSceneHTML(scene: HatchScene): Markup {
  const { sp, design, cracked, phase } = scene;
  // An id that is not in SPECIES still gets a full scene, with the land of 'nature' and the stars
  // of 'common'.
  const { type = 'nature', rarity = 'common' } = own(SPECIES, sp) ?? {};
  const isOut = phase === 'revealed' || phase === 'collectable';
  // An unknown species has no element to trust for the light, so the egg's own first colour is
  // used.
  const light = isSpeciesId(sp) ? TYPES[type].color : design.c1;
  return html`<div class="cx-scene r-${rarity} is-${phase} ${isOut && 'is-revealed is-told'}" style="--tc:${light};--cracked:${cracked}"
      @pointerup=${scene.allowCollecting}>
    ${nightHTML(type)}
    ${stageHTML(isOut ? [creatureHTML(sp), starBurstHTML(STARS[rarity])] : eggButtonHTML(scene))}
    ${isOut ? infoHTML(scene) : promptHTML(scene, RARITY_LABEL[rarity])}
    ${phase === 'tapping' && skipButtonHTML(t('nursery.hatch.skip'), scene.skip)}
    <i class="cx-flash"></i>
  </div>`;
}

/** Every finger counts, so taps are taken as they lift; a key's click has no pointer. */
function eggButtonHTML({ sp, design, cracked, tap }: HatchScene): Markup {
  // A click made by a pointer has a detail of 1 or more and was already counted when the pointer
  // lifted; without the test for 0, one touch would crack the egg twice.
  return html`<button type="button" id="_hew" class="hatch-ew" aria-label=${t('nursery.hatch.tapHint')}
    @pointerup=${tap} @click=${({ detail }: MouseEvent) => detail === 0 && tap()}>${eggHTML(sp, 1, 140)}${cracksHTML(cracked, design.c3)}</button>`;
}

/**
 * Also shown while finishing and bursting, with other words. After a skip the bar stays where the
 * taps had brought it.
 */
function promptHTML({ cracked, phase }: HatchScene, rarity: string): Markup {
  return html`<div class="hatch-prompt">
      <span class="kicker">${icon('egg', 18)} ${t('nursery.hatch.rarityEgg', { rarity })}</span>
      <h2 role="status">${t(phase === 'tapping' ? 'nursery.hatch.tapHint' : 'nursery.hatch.hatching')}</h2>
    </div>
    <span class="bar hatch-progress"><i style="--v:${cracked}"></i></span>`;
}

/**
 * An unknown species has no record to build a figure from, so it gets a bare picture with the same
 * classes, which bringToLife can still find.
 */
function creatureHTML(sp: string): Markup {
  if (isSpeciesId(sp)) return newcomerHTML({ sp, stage: 0 });
  return html`<div class="cx-figure">${speciesArtHTML(sp, 'a', { className: 'cx-crea', alt: '', isEager: true })}</div>`;
}

/**
 * Until the phase is 'collectable' the button is false, and the space for it stays empty.
 */
function infoHTML({ sp, phase, collect }: HatchScene): Content {
  return newcomerInfoHTML({
    sp,
    kicker: html`${icon('star', 18)} ${rich('nursery.hatch.newCreature')}`,
    line: t('nursery.hatch.added'),
    button:
      phase === 'collectable' &&
      html`<button type="button" class="btn yes" @click=${collect}>${icon('check', 24)}${t('nursery.hatch.collect')}</button>`,
  });
}
