// The prismatic gallery: every species, from those the player has made to those not even seen.
import '../roster/cards.css';
import '../roster/roster.css';
import { type CreatureRecord, dexHint, dexNo, dexSeenCount, displayName, S } from '../../../base/save';
import { prismGemHTML, prismHexHTML } from '../../../base/ui/art/prismatic';
import { html, type Markup } from '../../../base/ui/html';
import { go, type Screen } from '../../../base/ui/navigation';
import { own } from '../../../game/core/own';
import { locale, t } from '../../../game/core/texts';
import { copiesOwned } from '../../../game/meta/collection/copies';
import { SPECIES, SPECIES_IDS, type SpeciesId } from '../../../game/rules/creatures';
import { copyDotsHTML, echoOf, figureHTML } from '../common/looks';
import { openCreature, sectionsHeaderHTML } from '../common/sections';
import { entranceOf, showArrivals, silhouetteHTML } from '../roster/card';
import { replayPendingReveal } from './cinematic';

/**
 * Draws one card for each species id, ranked by how far the player has got with its prismatic.
 * `entryOf` reads the save and dex into an `Entry`, `inGalleryOrder` sorts the entries, and
 * `cardHTML` turns them into markup: a button for an owned prismatic, a locked picture for the
 * rest. The order of `STANDINGS` drives both the sorting and the totals in the heading. Nothing is
 * kept between renders, so the entries follow the save each time.
 */
interface Entry {
  sp: SpeciesId;
  standing: (typeof STANDINGS)[number];
  copies: number;
  /** The prismatic of the highest stage. */
  best?: CreatureRecord;
}

/**
 * The order carries meaning: a position here is the rank used for sorting and for the cumulative
 * counts, so moving a word changes both.
 */
const STANDINGS = ['owned', 'made', 'seen', 'unknown'] as const;

export const galleryScreen: Screen = {
  enter(visit) {
    showArrivals(visit);
    replayPendingReveal(visit.lifetime);
  },

  render() {
    const entries = SPECIES_IDS.map(entryOf).sort(inGalleryOrder);
    // Counts are cumulative, since a better standing includes the lesser ones. With 2 owned, 1
    // made, 4 seen and 10 unknown, `made` shows 3, `found` 7 and the total 17.
    const upTo = (last: Entry['standing']) =>
      entries.filter(({ standing }) => STANDINGS.indexOf(standing) <= STANDINGS.indexOf(last)).length;
    return html`${sectionsHeaderHTML()}
      <div class="crx fills crx-fresh">
        <div class="crx-intro">
          ${prismHexHTML(32)}
          <div><h2>${t('prism.forge.gallery.title')}</h2>
          <p>${t('prism.forge.gallery.sub', { made: upTo('made'), found: upTo('seen'), total: entries.length })}</p></div>
        </div>
        <div class="crx-scroll" tabindex="0"><div class="crx-grid">${entries.map(cardHTML)}</div></div>
      </div>`;
  },

  back: () => go('creatures'),
};

function entryOf(sp: SpeciesId): Entry {
  // `filter` gives a new array, so sorting by stage leaves the order of the save's creatures
  // alone.
  const best = S.creatures
    .filter((creature) => creature.sp === sp && creature.prism)
    .sort((a, b) => b.stage - a.stage)
    .at(0);
  // Comparing with `undefined` lets a falsy dex value, such as 0, still count as made. This
  // standing only matters when no prismatic is held now.
  const known = own(S.prismDex, sp) !== undefined ? 'made' : dexSeenCount(sp) > 0 ? 'seen' : 'unknown';
  return { sp, best, standing: best ? 'owned' : known, copies: copiesOwned(S, sp) };
}

/**
 * Each difference of 0 falls through to the next key: standing, then more copies first, then the
 * name in the player's language.
 */
function inGalleryOrder(a: Entry, b: Entry): number {
  const byStanding = STANDINGS.indexOf(a.standing) - STANDINGS.indexOf(b.standing);
  return byStanding || b.copies - a.copies || SPECIES[a.sp].name.localeCompare(SPECIES[b.sp].name, locale());
}

function cardHTML({ sp, standing, copies, best }: Entry, index: number): Markup {
  if (best) return ownedCardHTML(best, index);
  const { name } = SPECIES[sp];
  const card = (label: string, riddle: string, words: Markup) =>
    html`<div class="crx-card crx-locked" style=${entranceOf(index)} role="img" aria-label=${label}>
      <span class="crx-stand">${silhouetteHTML(sp)}<b class="crx-riddle">${riddle}</b></span>${words}
    </div>`;
  // Both the visible words and the spoken label give only number and hint, so the name stays
  // hidden.
  if (standing === 'unknown') {
    const texts = { no: dexNo(sp), hint: dexHint(sp) };
    return card(
      t('prism.forge.gallery.locked-aria', texts),
      '?',
      html`<span class="crx-name">${texts.no}</span><small>${texts.hint}</small>`,
    );
  }
  // The word completes two text keys, as in `gallery.was` and `gallery.aria-was`, so it must match
  // the texts.
  const past = standing === 'made' ? 'was' : 'not';
  const words = html`<span class="crx-name"><span data-fit>${name}</span></span><small>${t(`prism.forge.gallery.${past}`)}</small>${copyDotsHTML(copies)}`;
  return card(t(`prism.forge.gallery.aria-${past}`, { name }), '', words);
}

function ownedCardHTML(creature: CreatureRecord, index: number): Markup {
  const name = displayName(creature);
  return html`<button type="button" class="crx-card crx-r-prism" style=${entranceOf(index)} data-creature=${creature.uid}
      title=${t('prism.forge.named', { name })} @click=${() => openCreature(creature.uid)}>
    <span class="crx-stand">${figureHTML(creature)}</span>
    <span class="crx-name"><span data-fit>${name}</span></span>
    <span class="crx-chips">${prismGemHTML(13)}${t('prism.forge.gallery.unlocked')}</span>
    <span class="crx-foot">${echoOf(creature.sp).name}</span>
  </button>`;
}
