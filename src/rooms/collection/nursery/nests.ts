// The three nests, each with its egg and what can be done with it.
import { assetUrl } from '../../../base/platform/assets';
import { S } from '../../../base/save';
import { eggHTML } from '../../../base/ui/art/eggs';
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { ticking } from '../../../base/ui/markup';
import { times } from '../../../game/core/numbers';
import { t } from '../../../game/core/texts';
import { EGG_SLOTS, eggMsLeft, eggProgress, eggSkipCost } from '../../../game/meta/collection/eggs';
import type { EggRecord } from '../../../game/meta/save-record';
import { hatchEgg, speedUpHatch } from './actions';
import { countdownHTML, filling, gemPriceHTML } from './waits';

/** The progress at which the light over a nest grows warmer. */
const HEAT_STEPS = [0, 0.5, 0.85, 1];

export function nestsHTML(): Markup {
  const slotHTML = (slot: number) => {
    // An egg's place in the array is its nest, and slots past the end give undefined and are drawn
    // empty. The key is the egg's id, so when eggs move up a slot, markup is tied to the egg and
    // not to the place.
    const egg = S.eggs.at(slot);
    return keyed(egg?.id, egg ? filledNestHTML(egg) : emptyNestHTML());
  };
  return html`<section class="nx-nests" aria-label=${t('nursery.nest.title')}>${times(EGG_SLOTS, slotHTML)}</section>`;
}

/** In two layers, so that what it holds sits inside it. */
export function nestHTML(held: Content = '', progress = 0): Markup {
  const layer = (name: string, className: string) =>
    html`<img class=${className} src=${assetUrl(`assets/ui/nursery/nest-${name}.webp`)} alt="" draggable="false">`;
  // Counts the steps already reached. Progress 0.6 passes 0 and 0.5 and gives 2, a full 1 gives 4,
  // and a fresh egg at 0 already gives 1. Only a nest that holds nothing has heat 0.
  const heat = held ? HEAT_STEPS.filter((step) => progress >= step).length : 0;
  return html`<div class="nx-stage" style="--heat:${heat}">
    <i class="nx-lamp"></i>${layer('back', 'nx-nest-b')}${held}${layer('front', 'nx-nest-f')}
  </div>`;
}

function emptyNestHTML(): Markup {
  return html`<div class="nx-nest">${nestHTML()}<span class="pill sub">${t('nursery.nest.empty')}</span></div>`;
}

function filledNestHTML(egg: EggRecord): Markup {
  const progress = eggProgress(egg, Date.now());
  const nest = nestHTML(eggHTML(egg.sp, progress), progress);
  // Readiness goes by the time left, not by the progress. The test is for exactly 0, so it relies
  // on eggMsLeft stopping there and not running below.
  if (eggMsLeft(egg, Date.now()) === 0) {
    // Both the nest and the button hatch the egg. While it is still waiting, the nest has no press
    // of its own and only the button acts.
    return html`<div class="nx-nest is-ready">
      <div @click=${() => hatchEgg(egg.id)}>${nest}</div>
      <span class="pill">${icon('burst', 14)}${t('nursery.timer.ready')}</span>
      <button type="button" class="btn yes" data-takes @click=${() => hatchEgg(egg.id)}><span data-fit>${t('nursery.nest.hatch')}</span></button>
    </div>`;
  }
  // Ticking, because the price depends on the time left and the title should agree with the price
  // shown inside the button.
  const label = ticking(() => t('nursery.nest.hatchNow', { gems: eggSkipCost(egg, Date.now()) }));
  // Ring and countdown start from the same two numbers, hatchStartMs and hatchMs, so they end
  // together. This markup stays until a redraw finds no time left.
  return html`<div class="nx-nest">
    ${nest}
    <span class="pill"><i class="nx-ring" style=${filling(egg.hatchStartMs, egg.hatchMs)}></i>${countdownHTML(egg.hatchStartMs + egg.hatchMs)}</span>
    <button type="button" class="btn small" title=${label} @click=${() => speedUpHatch(egg.id)}>
      <span data-fit>${t('nursery.breed.skip')}</span>${gemPriceHTML((now) => eggSkipCost(egg, now))}
    </button>
  </div>`;
}
