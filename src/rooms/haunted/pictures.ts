// The house's pictures and colours.
import { assetUrl } from '../../base/platform/assets';
import { leadCreature } from '../../base/save';
import { artSrcFor, creatureArtSrc } from '../../base/ui/art/creature-pictures';
import { type Content, html, type Markup } from '../../base/ui/html';
import type { Speaker } from '../../game/meta/haunted/cast';
import type { HallPicture } from '../../game/meta/haunted/items';

/**
 * Turns the names of things, species and speakers into image markup for the house's screens.
 * Friends and the hero go through the creature art, while items and other pictures are files
 * addressed by path.
 */
export const HOUSE_PICTURE = 'assets/haunted/house.webp';
export const ACCENT = '#ff8a1f';
export const CONFETTI_COLOURS = [ACCENT, '#ffb347', '#a855f7', '#fff3e6'];
export const STAND_IN_SPECIES = 'blazelion';

export function pictureHTML(path: string, className = ''): Markup {
  return html`<img class=${className} src=${assetUrl(path)} alt="" draggable="false">`;
}

/**
 * An object stands for a friend and is drawn as a creature, a string names an item's file, and
 * undefined is handed back so that nothing is drawn.
 */
export function thingHTML(picture: HallPicture | undefined): Content {
  if (typeof picture === 'object') return artHTML(picture.friend);
  return picture && pictureHTML(`assets/haunted/items/${picture}.webp`);
}

export function speakerHTML(speaker: Speaker): Content {
  if (speaker !== 'hero') return artHTML(speaker);
  const lead = leadCreature();
  return lead ? creatureHTML(creatureArtSrc(lead)) : artHTML(STAND_IN_SPECIES);
}

export function artHTML(sp: string): Content {
  return creatureHTML(artSrcFor(sp));
}

function creatureHTML(address: string): Content {
  return address && html`<img class="hh-art" src=${address} alt="" draggable="false">`;
}
