// Draws a player card. The card may be a stranger's, so it is sanitised here, whoever did so before.
import './card.css';
import './frames.css';
import { finiteOr } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { fmtInt, t } from '../../../game/core/texts';
import {
  badgeInfo,
  type CardBadge,
  type CardTitle,
  cardWire,
  type FrameId,
  frameOf,
  type PlayerCardWire,
  plainCard,
  sanitizeCard,
  titleInfo,
} from '../../../game/meta/player-card';
import { rankOf } from '../../../game/meta/rank-ladder';
import type { CreatureRecord } from '../../../game/meta/save-record';
import { isSpeciesId, SPECIES, TYPES } from '../../../game/rules/creatures';
import { MASTERY_TIERS } from '../../../game/rules/mastery';
import { assetUrl } from '../../platform/assets';
import { creatureByUid, displayName } from '../../save/roster';
import { S } from '../../save/store';
import { artSrcFor, artStageFor } from '../art/creature-pictures';
import { reducedMotion } from '../feel/motion';
import { type Content, html, keyed, type Markup, styleMap } from '../html';
import { type IconName, icon } from '../icons';
import { iconImageHTML, masteryBadgeHTML, rankCrestHTML, speciesThumbHTML } from '../markup';
import { classes } from '../page';

/**
 * Every field may be missing: a name gives way to the general word for a trainer, a type to that
 * of the species, and a level to no level at all.
 */
export interface PlayerCardData {
  name?: string;
  sp?: string;
  stage?: number;
  lvl?: number;
  type?: string;
  /** Without them, neither rank nor count is drawn. */
  trophies?: number | null;
  /** As it came from elsewhere. */
  card?: unknown;
  /**
   * Marks the card as the player's own, by a class and a label.
   */
  isLocal?: boolean;
  /** The team's colour. */
  team?: string | null;
}

interface CardOptions {
  /** In pixels. Without it, the style sheet gives `--pc-w`. */
  width?: number;
  /**
   * Adds a back face to the markup; turning the card is left to others.
   */
  hasBack?: boolean;
  /**
   * Sets the same class that reduced motion sets, so either one is enough.
   */
  isStill?: boolean;
  /** Frame and creature only. */
  isSwatch?: boolean;
}

/**
 * For a type that `TYPES` does not list, the empty one included.
 */
const NO_TYPE_COLOUR = '#7c5cff';
const SPARKS = 6;
/** What sits on the frame's upper edge. */
const ORNAMENTS: Partial<Record<FrameId, IconName>> = {
  midnight: 'moon',
  sunset: 'burst',
  grove: 'leaf',
  tidal: 'drop',
  storm: 'spark',
  inferno: 'flame',
  bronze: 'shield',
  silver: 'sword',
  gold: 'trophy',
  laurel: 'medal',
  champion: 'swords',
  apex: 'target',
  explorer: 'map',
  devoted: 'heart',
  crystal: 'shard',
  diamond: 'gems',
  master: 'crown',
  mythic: 'egg',
  season1: 'star',
  haunted: 'pumpkin',
  frosted: 'shard',
  gingerbread: 'gift',
  lantern: 'bulb',
};

export function playerCardHTML(
  data: PlayerCardData,
  { width, hasBack, isStill, isSwatch }: CardOptions = {},
): Markup {
  // A card that cannot be read becomes the plain one, so everything below works on a valid card
  // and `data.card` is not touched again.
  const card = sanitizeCard(data.card) ?? plainCard();
  const { id, rarity } = frameOf(card.f);
  const ornament = ORNAMENTS[id];
  // The frame's id and rarity come from `frameOf`, not straight from the card, so only names the
  // game knows get into the class list.
  const look = classes(
    `pc pc-f-${id} pc-r-${rarity}`,
    data.isLocal && 'pc--you',
    isSwatch && 'pc--swatch',
    (isStill || reducedMotion()) && 'pc--still',
  );
  // `typeOf` has settled the type already, so the colour here is that of the type icon in the
  // card's window. A missing width leaves `--pc-w` to the style sheet.
  const style = {
    '--pc-el': typeColor(typeOf(data)),
    '--pc-w': width && `${width}px`,
    '--pc-team': data.team,
  };
  return html`<div class=${look} style=${styleMap(style)} data-ts-fixed>
    <div class="pc-front">
      <div class="pc-face">${pictureHTML(data, card)}${wordsHTML(data, card)}<span class="pc-foil"></span></div>
      ${data.team && html`<span class="pc-team"></span>`}
      ${ornament && html`<span class="pc-ornament">${icon(ornament)}</span>`}
      ${rarity === 'legendary' && Array.from({ length: SPARKS }, () => html`<i class="pc-spark"></i>`)}
    </div>
    ${hasBack && html`<div class="pc-back">${icon('shield')}</div>`}
    ${data.isLocal && html`<span class="pc-you">${t('pcard.you')}</span>`}
  </div>`;
}

/** Give `isLocal` where the card stands among others. */
export function myCardData(
  creature: CreatureRecord | undefined = cardCreature(),
): PlayerCardData & { card: PlayerCardWire } {
  // With no creature at all the three fields stay undefined, and the card shows "?" in place of a
  // picture and no level.
  const { sp, stage, lvl } = creature ?? {};
  return { name: S.name, sp, stage, lvl, trophies: S.trophies, card: cardWire(S) };
}

/**
 * Looks at own keys only, so a stranger's type such as "constructor" finds nothing inherited and
 * gets the fallback colour.
 */
export function typeColor(type = ''): string {
  return own(TYPES, type)?.color ?? NO_TYPE_COLOUR;
}

/**
 * A string names an icon; otherwise the picture is a species at a stage, with a ring whose colour
 * goes to the styles as `--pc-mt`. The size goes there as a bare number.
 */
export function cardPictureHTML(picture: CardBadge['picture'], size: number): Markup {
  if (typeof picture === 'string') return iconImageHTML(picture, size);
  const art = speciesThumbHTML(picture.sp, size, picture.stage);
  return html`<span class="ico pc-mastery" style="--i:${size};--pc-mt:${picture.ring}">${art}</span>`;
}

/**
 * A title earned by mastery is drawn as the badge of its species and tier, with the title as its
 * text; others are plain words.
 */
export function cardTitleHTML({ text, mastery }: CardTitle): Markup {
  if (!mastery) return html`<span class="pc-atitle">${text}</span>`;
  return masteryBadgeHTML(mastery.sp, MASTERY_TIERS[mastery.tier], text);
}

function pictureHTML(data: PlayerCardData, card: PlayerCardWire): Markup {
  const { aura } = frameOf(card.f);
  // Level 12.9 is drawn as 12. Anything that comes out at 0 or below, a missing level too, draws
  // no level.
  const level = Math.trunc(finiteOr(data.lvl, 0));
  // Zero trophies is a number and still gets its crest and count; only null and undefined leave
  // the standing empty.
  const standing = typeof data.trophies === 'number' && standingHTML(finiteOr(data.trophies, 0));
  return html`<div class="pc-window">
    ${aura && html`<img class="pc-halo" src=${assetUrl(`assets/icons/aura/${aura}.webp`)} alt="">`}
    ${creatureHTML(data)}
    <span class="pc-standing">${standing}</span>
    ${level > 0 && html`<span class="pc-level"><small>${t('pcard.lv')}</small>${level}</span>`}
    <span class="pc-type">${iconImageHTML(`types/${typeOf(data)}`, 20)}</span>
  </div>`;
}

function standingHTML(trophies: number): Markup {
  return html`${rankCrestHTML(rankOf(trophies))}<b>${icon('trophy')}${fmtInt(trophies)}</b>`;
}

function creatureHTML({ sp = '', stage }: PlayerCardData): Content {
  // An unknown or missing species has no address and is drawn as a question mark.
  const address = artSrcFor(sp, artStageFor({ stage }));
  if (!address) return html`<span class="pc-creature">?</span>`;
  // A picture that fails to load is hidden, so no broken image shows on the card.
  const hide = ({ target }: Event) => target instanceof Element && target.setAttribute('hidden', '');
  // Keyed by address so that another picture gets a new element. A reused one would keep the
  // `hidden` that a failed load had set, and the next creature would stay invisible.
  return keyed(
    address,
    html`<img class="pc-creature" src=${address} alt="" draggable="false" @error=${hide}>`,
  );
}

function wordsHTML({ name, sp, stage = 0 }: PlayerCardData, card: PlayerCardWire): Markup {
  const title = titleInfo(card.t);
  // Stands in for a missing title. Without a known species this is false, and the line stays
  // empty.
  const species = isSpeciesId(sp) && displayName({ sp, stage });
  // An id that `badgeInfo` does not know becomes an empty list, which `flatMap` drops, so no gap
  // is left among the badges.
  const badges = card.b.flatMap((id) => badgeInfo(id) ?? []);
  // An empty name counts as missing too, hence `||` rather than `??`.
  return html`<span class="pc-name" data-fit="9" data-may-cut>${name || t('home.topbar.trainer')}</span>
    <span class=${classes('pc-ttl', !title && 'pc-ttl-sp')} data-fit="7" data-may-cut>${title ? cardTitleHTML(title) : species}</span>
    <span class="pc-badges">
      ${badges.map((badge) => html`<span title=${badge.name}>${cardPictureHTML(badge.picture, 20)}</span>`)}
    </span>`;
}

/**
 * A listed type wins, then the type of the species, then fire. An invented type with a known
 * species thus gives that species' type. The result goes into an image path, so a stranger's
 * string is returned only when it is a key of `TYPES`.
 */
function typeOf({ type = '', sp = '' }: PlayerCardData): string {
  return own(TYPES, type) ? type : (own(SPECIES, sp)?.type ?? 'fire');
}

/**
 * Prefers the chosen fighter, then the favourite, then the first creature owned. A uid that
 * matches no creature falls through to the next choice; an empty roster gives undefined.
 */
function cardCreature(): CreatureRecord | undefined {
  return creatureByUid(S.selectedFighter) ?? creatureByUid(S.favoriteUid) ?? S.creatures.at(0);
}
