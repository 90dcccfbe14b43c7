// What the gifts look like.
import { guard } from 'lit-html/directives/guard.js';
import { assetUrl } from '../../../base/platform/assets';
import { askSeasonTwo } from '../../../base/platform/season-two';
import { chestArtOf, chestClosedSrc, pumpkinArtOn } from '../../../base/ui/art/chests';
import { presentDrawing, pumpkinDrawing, seedDrawing } from '../../../base/ui/art/gift-drawings';
import { drawing, html, type Markup } from '../../../base/ui/html';
import { rootHasClass } from '../../../base/ui/page';
import type { GiftLook } from '../../../game/meta/progression/daily-gift';
import type { GiftTier } from '../../../game/meta/progression/rewards';

export const GIFT_COLOURS: Record<GiftTier, string> = {
  common: '#9fb0c8',
  rare: '#38bdf8',
  epic: '#a855f7',
  legendary: '#ffce4d',
};

/**
 * The present is asked for first, so it wins when the page also has the pumpkin's class. The chest
 * is what remains when neither holds.
 */
export function giftLook(): GiftLook {
  if (askSeasonTwo('xmasUiOn')) return 'present';
  return rootHasClass('mv-hallow') ? 'pumpkin' : 'chest';
}

/** Today's gift before it is opened. Like all art here, it fills the box that it is put into. */
export function dailyGiftArtHTML(): Markup {
  const look = giftLook();
  if (look === 'chest') return pictureHTML('icons/shop/chest-daily');
  return look === 'present' ? presentArtHTML('common') : pumpkinArtHTML(0);
}

export function chestArtHTML(tier: GiftTier): Markup {
  // Here `data-fb` carries the address of a second picture of the same tier, while `pictureHTML`
  // leaves it empty.
  return html`<img class="gift-art" src=${assetUrl(chestClosedSrc(tier))} data-fb=${assetUrl(chestArtOf(tier).closed)} alt="">`;
}

export function presentArtHTML(tier: GiftTier): Markup {
  return drawnHTML(`present ${tier}`, () => presentDrawing(tier));
}

/**
 * `cracks` counts the taps so far, from 0 to 3 in the smash. It picks the picture file, or else
 * the drawing and the name that guards it.
 */
export function pumpkinArtHTML(cracks: number): Markup {
  if (pumpkinArtOn()) return pictureHTML(`ui/pumpkin/pumpkin-${cracks}`);
  return drawnHTML(`pumpkin ${cracks}`, () => pumpkinDrawing(cracks));
}

/**
 * The picture ignores the colour. The drawing gets it only once the seed is open, so a closed seed
 * does not give its tier away by its shape's colour.
 */
export function seedArtHTML(isOpen: boolean, colour: string): Markup {
  if (pumpkinArtOn()) return pictureHTML(`ui/pumpkin/seed-${isOpen ? 'open' : 'closed'}`);
  return drawnHTML(`seed ${isOpen} ${colour}`, () => seedDrawing(isOpen, isOpen ? colour : undefined));
}

/**
 * `name` is a path below assets without its ending: "ui/pumpkin/smash" asks for
 * assets/ui/pumpkin/smash.webp.
 */
export function pictureHTML(name: string): Markup {
  return html`<img class="gift-art" src=${assetUrl(`assets/${name}.webp`)} data-fb="" alt="">`;
}

/** Moulded anew only when its name changes. */
function drawnHTML(name: string, draw: () => string): Markup {
  // The guard skips `draw` while the name equals the one last drawn in this place. Whatever the
  // drawing depends on must therefore be part of the name, or an old drawing would stay.
  return html`${guard([name], () => drawing(`<svg class="gift-art" viewBox="0 0 64 64" aria-hidden="true">${draw()}</svg>`))}`;
}
