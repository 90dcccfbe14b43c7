// What a region's card says: how it stands, what opens it, and whether the lead creature likes its ground.
import { assetUrl } from '../../../base/platform/assets';
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { type Content, drawing, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { trophyIconHTML, typeIconHTML } from '../../../base/ui/markup';
import { rich } from '../../../base/ui/rich-text';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { fmtInt, t } from '../../../game/core/texts';
import { paceIn, REGION_IDS, REGIONS, type RegionId } from '../../../game/meta/world/regions';
import { CHEST_MAX, regionCooldownText, regionState } from '../../../game/meta/world/visits';
import { SPECIES, type SpeciesId, TYPES } from '../../../game/rules/creatures';
import { levelGateTrophies, oneRoadOn } from '../../../game/rules/economy';
import { regionCode } from '../on-demand';
import type { CardLook } from './card';

/**
 * The common shape of lockedStatus and openStatus, so that regionCard can lay out either without
 * knowing which it got. The words in `spoken` go into the card's label, while `chip` is what is
 * drawn.
 */
interface Status {
  spoken: string;
  chip: Markup;
  /**
   * Counted in levels or in trophies, whichever lockedStatus measures by. An open region leaves it
   * out, and regionCard then takes 0.
   */
  toGo?: number;
}

/**
 * Cards after the tenth share its place in the order: index 4 gives 4, but index 9 and index 14
 * both give 9.
 */
const LAST_STAGGERED = 9;
/**
 * Indexes 0 to 3 load their art eagerly, and from index 4 on the browser may wait until a card
 * comes near the view.
 */
const LOADED_AT_ONCE = 4;
const SNAIL = `<svg viewBox="0 0 20 16" stroke="#2a1710" stroke-width="1.4" stroke-linecap="round" aria-hidden="true">
  <path d="M1 14.5h14q3.5 0 3.5-4V7q-2-2-4 0v4H4z" fill="#ffefcc"/><circle cx="8" cy="7.5" r="5.5" fill="#e0a35e"/>
  <path d="M8 7.5q2-1 2 1t-3 1.5-1-4.5M15.5 6l-1-3m3 3 1-3" fill="none"/></svg>`;
/**
 * Keyed by what paceIn answers, apart from 'usual', which has no entry: a caller must rule that
 * out before it looks here. `label` is the text for the whole card and takes the region and its
 * state, while `title` takes the name of the lead's type.
 */
const PACES = {
  fast: {
    label: 'world.card.ariaFast',
    badge: 'world.card.fastHere',
    title: 'world.card.fasterTitle',
    mark: () => icon('bolt', 14),
  },
  slow: {
    label: 'world.card.ariaSlow',
    badge: 'world.card.slowHere',
    title: 'world.card.slowerTitle',
    mark: () => drawing(SNAIL),
  },
} as const;

export function regionCard(id: RegionId, lead: SpeciesId, isNextUnlock: boolean): CardLook {
  const region = REGIONS[id];
  const index = REGION_IDS.indexOf(id);
  const name = t(`region.name.${id}`);
  const state = regionState(S, id, mvNow());
  const pace = paceIn(region, lead);
  // Every state but 'locked' goes to openStatus, which tells a resting region from a ready one by
  // itself.
  const { spoken, chip, toGo = 0 } = state === 'locked' ? lockedStatus(region.req) : openStatus(id);
  // A locked card has no onPress. A resting one keeps it, and enterRegion then answers the press
  // with the time that is left. The note and the count of what is still to go appear on the next
  // unlock alone, so other locked cards show just their gate.
  return {
    id,
    state,
    name,
    accent: region.color,
    order: Math.min(index, LAST_STAGGERED),
    art: regionArt(id, index),
    emblem: html`<img class="ico wm-emblem" src=${assetUrl(`assets/worlds/${id}.webp`)} alt="" style="--i:64">`,
    label: t(pace === 'usual' ? 'world.card.aria' : PACES[pace].label, { region: name, state: spoken }),
    top: html`${pace !== 'usual' && paceHTML(pace, lead)}${typeIconHTML(region.fast, 20)}`,
    foot: html`${chip}${isNextUnlock && html`<small>${t('world.card.toGo', { n: fmtInt(toGo) })}</small>`}`,
    lockNote: isNextUnlock ? t('world.card.nextUnlock') : undefined,
    onPress: state === 'locked' ? undefined : () => regionCode.use((code) => code.enterRegion(id)),
  };
}

export function chestHTML(): Markup {
  return html`<img class="ico" src=${assetUrl('assets/chests/chest-common-closed.webp')} alt="" style="--i:20">`;
}

/**
 * With oneRoadOn the level is turned into its trophy gate, and the chip, the spoken text and toGo
 * all speak of trophies. Otherwise all three speak of levels, so the units never mix within one
 * card.
 */
function lockedStatus(lvl: number): Status {
  if (!oneRoadOn()) {
    const chip = chipHTML(
      icon('lock', 14),
      t('world.card.level', { lvl }),
      t('world.card.levelTitle', { lvl }),
    );
    // Level 12 with the player at 9 leaves 3. No floor is needed where it is shown: the map marks
    // a region as the next unlock only while S.lvl is below its level.
    return { spoken: t('world.card.lockedLevel', { lvl }), chip, toGo: lvl - S.lvl };
  }
  const gate = levelGateTrophies(lvl);
  const n = fmtInt(gate);
  const chip = chipHTML(trophyIconHTML(16), n, t('world.card.trophiesTitle', { n }));
  // The lock and the trophies are separate values, so the gate may be passed already: a gate of
  // 400 leaves 50 at 350 trophies, and 0 instead of -20 at 420.
  return { spoken: t('world.card.lockedTrophies', { n }), chip, toGo: Math.max(0, gate - S.trophies) };
}

function openStatus(id: RegionId): Status {
  // The text doubles as the test: where there is no time to show, the chests count as ready.
  const time = regionCooldownText(S, id, mvNow());
  const spoken = time ? t('world.card.resets', { time }) : t('world.card.chestsReady', { n: CHEST_MAX });
  // The spoken sentence is also the chip's title, since the chip itself holds no more than a
  // picture and a few characters.
  const chip = time
    ? chipHTML(icon('timer', 16), time, spoken)
    : chipHTML(chestHTML(), rich('world.card.ready', { n: CHEST_MAX }), spoken);
  return { spoken, chip };
}

function chipHTML(picture: Content, text: Content, title: string): Markup {
  return html`<span class="chip" title=${title}>${picture}<span>${text}</span></span>`;
}

function paceHTML(pace: keyof typeof PACES, lead: SpeciesId): Markup {
  const { badge, title, mark } = PACES[pace];
  // The pill carries the type of the lead creature. The icon that regionCard sets beside it is the
  // region's own fast type, so the two can differ.
  const { type } = SPECIES[lead];
  return html`<span class="pill wm-pace is-${pace}" title=${t(title, { type: TYPES[type].name })}>${typeIconHTML(type, 14)}${mark()}${t(badge)}</span>`;
}

/** The photograph of its arena where there is one, else the painting. */
function regionArt(id: RegionId, index: number): Markup {
  const painting = assetUrl(`assets/worlds/cards/${id}.jpg`);
  // The still needs the flag, a registered MVMapStill and an address from it. If one of them is
  // lacking, this is falsy and the painting becomes the source.
  const still = funFlags.on('regionStills') && MV.MVMapStill?.url(`region:${id}`);
  return html`<img class="wm-art" loading=${index < LOADED_AT_ONCE ? 'eager' : 'lazy'} decoding="async" src=${still || painting} data-fb=${painting} alt="">`;
}
