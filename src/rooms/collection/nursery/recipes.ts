// The pairs that are still to be tried, and those that have hatched.
import { dexSeenCount, S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { speciesThumbHTML } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { times } from '../../../game/core/numbers';
import { t } from '../../../game/core/texts';
import {
  discoveredRecipes,
  type OpenRecipe,
  recipesToDiscover,
} from '../../../game/meta/collection/breeding';
import type { Recipe } from '../../../game/meta/collection/breeding-tables';
import { breedingObstacle } from '../../../game/meta/collection/nursery';
import { SPECIES, type SpeciesId } from '../../../game/rules/creatures';
import { breedCombo } from './parents';

const GHOST_TILES = 4;
/**
 * Indexed by the number of lacking parents: 0 gives is-ready, 1 is-half and 2 no class. A recipe
 * has two parents, so three entries are enough.
 */
const STANDINGS = ['is-ready', 'is-half', ''];

/**
 * Kept outside the markup so that the choice survives redraws. The nursery screen sets it back to
 * false each time it is entered.
 */
export const recipeFilter = { onlyReady: false };

export function recipesHTML(): Content {
  const recipes = recipesToDiscover(S);
  // With nothing left to discover the whole section goes, heading and filter included.
  if (recipes.length === 0) return '';
  // Ready speaks only of the parents. Whether the breeding ground is free is a separate question,
  // answered by mayBreed, which affects just the look of the book.
  const ready = recipes.filter(({ lacking }) => lacking.length === 0);
  const mayBreed = breedingObstacle(S, Date.now()) === null;
  // The wish counts only while something is ready. If it is true and the last ready recipe goes,
  // all recipes are shown and the first tab is pressed, instead of an empty list. The wish itself
  // is kept and applies again later.
  const onlyReady = recipeFilter.onlyReady && ready.length > 0;
  // recipeFilter is a plain object that nothing watches, so a change becomes visible only through
  // this render.
  const filter = (wanted: boolean) => {
    recipeFilter.onlyReady = wanted;
    render();
  };
  return html`<section class="panel glass nx-book ${mayBreed && 'may-breed'}">
    <header>
      <h2>${icon('search', 20)} ${t('nursery.combo.title')} <span class="pill">${recipes.length}</span></h2>
      <div class="tabs">
        <button type="button" aria-pressed=${!onlyReady} @click=${() => filter(false)}>${t('nursery.combo.all')}</button>
        <button type="button" aria-pressed=${onlyReady} ?disabled=${ready.length === 0} @click=${() => filter(true)}>
          ${ready.length > 0 ? t('nursery.combo.readyN', { n: ready.length }) : t('nursery.timer.ready')}
        </button>
      </div>
    </header>
    <div class="nx-recipes">${(onlyReady ? ready : recipes).map(openRecipeHTML)}</div>
  </section>`;
}

export function historyHTML(): Markup {
  // Unlike the open recipes, this section stays when empty and fills the space with ghost tiles
  // and a sentence.
  const found = discoveredRecipes(S);
  const none = html`<div class="nx-none">
    <span class="row-x" aria-hidden="true">${times(GHOST_TILES, () => html`<span class="tile empty-slot title">?</span>`)}</span>
    <p class="sub">${t('nursery.hist.empty')}</p>
  </div>`;
  return html`<section class="panel glass nx-book">
    <header><h2>${icon('book', 20)} ${t('nursery.hist.title')} ${found.length > 0 && html`<span class="pill">${found.length}</span>`}</h2></header>
    ${found.length > 0 ? html`<div class="nx-recipes">${found.map(foundRecipeHTML)}</div>` : none}
  </section>`;
}

function openRecipeHTML(recipe: OpenRecipe): Markup {
  // The child is never named here. Its silhouette appears beside the question mark only if
  // dexSeenCount is above 0; otherwise the question mark stands alone.
  const { child, parents, lacking } = recipe;
  const parent = (sp: SpeciesId) =>
    html`<span class="nx-mate ${lacking.includes(sp) && 'missing'}">${speciesThumbHTML(sp, 34)}<small>${SPECIES[sp].name}</small></span>`;
  // The button remains pressable while parents are lacking, since breedCombo then says which ones
  // are needed. The title carries both names in full.
  return html`<button type="button" class="row nx-recipe ${STANDINGS[lacking.length]}" title=${namesOf(parents)} @click=${() => breedCombo(recipe)}>
    ${parent(parents[0])}<b>+</b>${parent(parents[1])}<b>=</b>
    <span class="nx-child">${dexSeenCount(child) > 0 && html`<span class="unknown-form">${speciesThumbHTML(child, 34)}</span>`}<b class="title">?</b></span>
    <small class="nx-tag">${lacking.length > 0 ? t('nursery.combo.need', { parents: namesOf(lacking) }) : t('nursery.combo.tap')}</small>
  </button>`;
}

function foundRecipeHTML({ child, parents }: Recipe): Markup {
  // A plain row without a press: a found pair is only shown here, not bred again.
  return html`<div class="row" title=${namesOf(parents)}>
    ${speciesThumbHTML(child, 40)}<b class="grow">${SPECIES[child].name}</b>${speciesThumbHTML(parents[0], 22)}+${speciesThumbHTML(parents[1], 22)}
  </div>`;
}

function namesOf(species: readonly SpeciesId[]): string {
  // One species gives just its name, two give both with a plus between, which suits the titles as
  // well as the list of lacking parents.
  return species.map((sp) => SPECIES[sp].name).join(' + ');
}
