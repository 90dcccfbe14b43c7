// How a wait for players looks with `readyScreen` switched off: how many are there, large, and who they are.
import './older.css';
import { assetUrl } from '../../../base/platform/assets';
import { artStageFor } from '../../../base/ui/art/creature-pictures';
import { seasonBackdrop } from '../../../base/ui/feel/transition';
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import { speciesArtHTML, typeIconHTML } from '../../../base/ui/markup';
import { t } from '../../../game/core/texts';
import { SPECIES, type SpeciesId, TYPES } from '../../../game/rules/creatures';
import { cancelHTML, countdownHTML, type ReadyFacts, statusHTML } from '.';

interface WaitingCreature {
  sp: SpeciesId;
  stage?: number;
  lvl: number;
}

/**
 * The picked fields keep the names and types of `ReadyFacts`, so the whole object can be passed on
 * to `countdownHTML` and `cancelHTML` as it is.
 */
interface OlderFacts extends Pick<ReadyFacts, 'status' | 'note' | 'countdown' | 'countLabel' | 'onCancel'> {
  title: string;
  /** How many players are there. */
  count: number;
  /** How many there will be. */
  size?: number;
  countNote: string;
  /** The host comes first. */
  players?: readonly WaitingCreature[];
  /** Fills the place of the players until there are any. */
  own: WaitingCreature;
  /**
   * The caller chooses the tip here, and without one its box is left out.
   */
  tip?: Content;
}

/**
 * Keeps nothing between renders, so it needs no counterpart to `createReadyPanel`. The large count
 * is keyed by its own value: going from 2 to 3 makes a new element, while a redraw with the same
 * count leaves the old one in place. An empty `players` list shows `own` instead of an empty list.
 */
export function olderWaitHTML(facts: OlderFacts): Markup {
  const { title, note, count, size, countNote, players = [], own, status, tip } = facts;
  return html`<div class="ready-panel older-wait">
    <img class="ready-scene" src=${assetUrl(seasonBackdrop())} alt="">
    <div class="panel glass">
      <header><h1>${title}</h1>${note && html`<small>${note}</small>`}</header>
      <p class="older-count title">${keyed(count, html`<b>${count}</b>`)}${size && html`<span>/ ${size}</span>`}<small>${countNote}</small></p>
      ${players.length > 0 ? html`<ul class="older-players">${players.map(playerHTML)}</ul>` : pictureOf(own)}
      ${statusHTML(status)}${countdownHTML(facts)}
      ${tip && html`<p class="ready-tip well"><span class="kicker">${t('ready.tip')}</span> ${tip}</p>`}
      ${cancelHTML(facts)}
    </div>
  </div>`;
}

/**
 * The role comes from the position in the list alone, so the order of `players` matters: place 0
 * is named as host, and place 1 becomes player 2.
 */
function playerHTML(creature: WaitingCreature, place: number): Markup {
  const { type } = SPECIES[creature.sp];
  const role = place === 0 ? t('mm.roster.host') : t('mm.roster.player', { n: place + 1 });
  return html`<li class="well" style="--tc:${TYPES[type].color}">
    <span>${pictureOf(creature)}</span><b data-fit="7">${role}</b>
    <small data-fit="8">${typeIconHTML(type, 14)}${t('mm.roster.level', { n: creature.lvl })}</small>
  </li>`;
}

/**
 * Shared by the rows and the single picture of `own`, so both pick the stage in the same way.
 */
function pictureOf(creature: WaitingCreature): Markup {
  return speciesArtHTML(creature.sp, artStageFor(creature), { alt: '', isEager: true });
}
