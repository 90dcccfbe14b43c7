// The cards of the roster: a creature, a species still to be found, and the way out into the world.
import {
  type CreatureRecord,
  commit,
  creatureNick,
  creatureTrophiesOf,
  dexHint,
  dexNo,
  displayName,
  S,
} from '../../../base/save';
import { prismGemHTML, prismHexHTML } from '../../../base/ui/art/prismatic';
import { sanctuaryIsHome } from '../../../base/ui/frame/locks';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import {
  iconImageHTML,
  masteryTitleHTML,
  RARITY_LABEL,
  speciesArtHTML,
  trophyIconHTML,
  typeIconHTML,
} from '../../../base/ui/markup';
import { render, type Visit } from '../../../base/ui/navigation';
import { classes } from '../../../base/ui/page';
import { rich } from '../../../base/ui/rich-text';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import type { MergeContext, MergeGroup } from '../../../game/meta/collection/copies';
import { toggleFavourite } from '../../../game/meta/collection/roster';
import { SPECIES, type SpeciesId, TYPES } from '../../../game/rules/creatures';
import { nextEvolve } from '../../../game/rules/growth';
import { BAL } from '../../../game/rules/prism';
import { copyDotsHTML, figureHTML, stagePipsHTML, thumbnailHTML } from '../common/looks';
import { openCreature } from '../common/sections';
import { home, world } from '../needs';

/** Worked out once for all cards. */
export interface CardContext extends MergeContext {
  /**
   * Keyed by species, so all plain copies of one species share a group and show the same merge
   * progress.
   */
  groups: ReadonlyMap<SpeciesId, MergeGroup>;
  is3d: boolean;
}

/** Cards beyond this one make their entrance together. */
const LAST_STAGGERED = 14;
/**
 * One entry for each value busy can have, since the card calls the entry without checking. They
 * are functions so that the texts are looked up when a card is drawn, not when the module loads.
 */
const BUSY_MARKS = {
  breeding: () => markHTML('heart', t('creature.card.breeding')),
  working: () => markHTML('hammer', t('creature.card.working')),
};

export function entranceOf(index: number): string {
  // The number goes to the style sheet as --n. Index 3 gives 3, while 14, 15 and 40 all give 14,
  // so a long roster does not keep its last cards waiting.
  return `--n:${Math.min(index, LAST_STAGGERED)}`;
}

export function creatureCardHTML(creature: CreatureRecord, index: number, context: CardContext): Markup {
  const { uid, sp, lvl, stage, prism } = creature;
  const { rarity, type } = SPECIES[sp];
  // Undefined for a creature that is free. The map comes from the shared context, so it is not
  // worked out again for each card.
  const busy = context.busy.get(uid);
  const isLead = uid === context.leadUid;
  // A breeding creature is not marked as ready to evolve even if it meets the conditions; a
  // working one is. The same answer drives both the mark and the is-evo class.
  const mayEvolve = busy !== 'breeding' && nextEvolve(S, creature).ok;
  // A prismatic creature shows no merge progress, even when other copies of its species form a
  // group.
  const group = prism ? undefined : context.groups.get(sp);
  const [nickname, trophies] = [creatureNick(creature), creatureTrophiesOf(uid)];
  const facts = { name: displayName(creature), type: TYPES[type].name, rarity: RARITY_LABEL[rarity], lvl };
  // The 3D picture is tried only in 3D mode, for a creature that is not prismatic, and if MVList3D
  // is registered. Any other outcome becomes undefined, so figureHTML is told plainly that there
  // is no special art.
  const art =
    (context.is3d && !prism && MV.MVList3D?.artHTML(creature, thumbnailHTML(creature))) || undefined;
  // Rarity always gives a class, and the others join on a condition. A prismatic card keeps its
  // rarity class and gets crx-r-prism in addition.
  const looks = classes(
    `crx-r-${rarity}`,
    funFlags.on('rarityFrames') && 'crx-frm',
    Boolean(prism) && 'crx-r-prism',
    mayEvolve && 'is-evo',
  );
  // The card is a div, not a button, because the star is a button too and buttons must not be
  // nested. The opening button has no content of its own, so its aria-label carries all the facts.
  // In 3D mode the nickname is left out, and merge progress appears only when the group is ready.
  return html`<div class="crx-card ${looks}" data-creature=${uid} style="--tc:${TYPES[type].color};${entranceOf(index)}">
    <button type="button" class="crx-open" @click=${() => openCreature(uid)}
      aria-label=${prism ? t('creature.card.ariaPrism', facts) : t('creature.card.aria', facts)}></button>
    <div class="crx-marks">
      ${typeIconHTML(type, 20)}
      ${isLead && markHTML('crown', t('creature.card.leadTitle'))}
      ${mayEvolve && markHTML('up', t('creature.card.evoReady'))}
      ${busy && BUSY_MARKS[busy]()}
    </div>
    ${favouriteHTML(creature)}
    <div class="crx-stand">${figureHTML(creature, art)}${isLead && html`<b class="crx-lead">${t('creature.card.lead')}</b>`}</div>
    <div class="crx-name">${Boolean(prism) && prismHexHTML(15)}<span data-fit>${facts.name}</span></div>
    ${nickname && !context.is3d && html`<div class="crx-nick">${t('creature.nick.quoted', { name: nickname })}</div>`}
    ${masteryTitleHTML(sp, trophies)}
    <div class="crx-chips">
      <span>${rich('creature.card.level', { lvl })}</span>
      ${trophies > 0 && html`<span title=${t('world.card.trophiesTitle', { n: trophies })}>${trophyIconHTML(14)}${trophies}</span>`}
      ${group && (group.ready || !context.is3d) && mergeProgressHTML(group)}
    </div>
    <div class="crx-foot">${stagePipsHTML(stage)}<span data-fit="7">${prism ? t('creature.rarity.prism') : facts.rarity}</span></div>
  </div>`;
}

export function lockedCardHTML(sp: SpeciesId, index: number): Markup {
  // Number and hint take the place of the name, which this card does not give away.
  const texts = { no: dexNo(sp), hint: dexHint(sp) };
  // Nothing else on this card can be pressed, so the whole card is one button, unlike that of an
  // owned creature.
  return html`<button type="button" class="crx-card crx-locked" style=${entranceOf(index)}
      title=${t('creature.list.lockAria', texts)} @click=${home.openMissingCreatures}>
    <span class="crx-stand">${silhouetteHTML(sp)}<b class="crx-riddle">?</b></span>
    <span class="crx-name">${texts.no}</span><small>${texts.hint}</small>
  </button>`;
}

/**
 * An empty list of ghosts leaves a question mark, and a missing count of 0 changes the words to
 * all found. The card still leads into the world then. Because map also passes an index,
 * silhouetteHTML must not gain a second parameter without a change here.
 */
export function discoverCardHTML(ghosts: readonly SpeciesId[], missing: number, index: number): Markup {
  return html`<button type="button" class="crx-card crx-locked crx-discover" style=${entranceOf(index)}
      title=${t('creature.list.discoverAria')} @click=${world.open}>
    <span class="crx-stand">${ghosts.length > 0 ? ghosts.map(silhouetteHTML) : html`<b class="crx-riddle">?</b>`}</span>
    <span class="crx-name">${missing > 0 ? t('creature.list.toFind', { n: missing }) : t('creature.list.allFound')}</span>
    <span class="chip">${icon('map', 16)}${t('creature.list.explore')}</span>
  </button>`;
}

/** Until a card's picture has come, a shadow stands in for the creature. */
export function showArrivals({ root, lifetime }: Pick<Visit<unknown>, 'root' | 'lifetime'>): void {
  // The event's target is the picture itself, so the search goes upwards to its stand. A picture
  // outside any stand loads without effect.
  const show = ({ target }: Event) =>
    target instanceof Element && target.closest('.crx-stand')?.classList.add('crx-here');
  // A load event does not bubble, so a listener on the root hears it only in the capture phase.
  // One listener also serves cards drawn later, and it lives as long as the visit.
  lifetime.listen(root, 'load', show, { capture: true });
}

export function silhouetteHTML(sp: SpeciesId): Markup {
  // The alt text is empty on purpose: naming the species here would tell screen readers what the
  // silhouette hides.
  return speciesArtHTML(sp, 'a', { className: 'unknown-form', alt: '', isThumbnail: true });
}

function markHTML(name: 'crown' | 'up' | 'heart' | 'hammer', title: string): Markup {
  // The title is given twice, as a tooltip on the mark and to the icon itself.
  return html`<span class="crx-mark-${name}" title=${title}>${icon(name, 20, title)}</span>`;
}

function favouriteHTML(creature: CreatureRecord): Markup {
  const { uid, fav } = creature;
  // The label names what a press will do, not the present state: a favourite offers to be removed.
  const label = t(fav ? 'creature.card.unfav' : 'creature.card.fav');
  // The change is made by uid on the save that commit hands over, not on the record the card was
  // drawn from. A redraw follows only if the commit succeeded.
  const toggle = () => commit((save) => toggleFavourite(save, uid)).ok && render();
  return html`<button type="button" class="favstar ${fav && 'on'}" title=${label}
    aria-label=${t('text.caption', { name: label, words: displayName(creature) })} data-may-overlap @click=${toggle}>${iconImageHTML('ui/star', 20)}</button>`;
}

function mergeProgressHTML({ ready, total }: MergeGroup): Content {
  // Copies beyond the need are cut off, so the count never exceeds its goal. If COPIES were 5, a
  // total of 3 would read 3/5 and a total of 7 would be held at 5.
  const [have, need] = [Math.min(total, BAL.COPIES), BAL.COPIES];
  // The group itself says whether it is ready; a full count alone does not bring the badge. Until
  // then dots and numbers show the progress.
  if (!ready)
    return html`<span title=${t('prism.forge.progress', { have, need })}>${copyDotsHTML(have)}<span class="crx-count">${have}/${need}</span></span>`;
  // The hint depends on whether the sanctuary is home, while the badge looks the same in both
  // cases.
  const tip = t(sanctuaryIsHome() ? 'prism.forge.ready-tip.home' : 'prism.forge.ready-tip.merge', { need });
  return html`<span class="pz-badge crx-merge" title=${tip}>${prismGemHTML(12)}${t('prism.forge.prismatic-ready')}</span>`;
}
