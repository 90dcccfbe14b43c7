// One fighter's card, and the sounds with which cards arrive.

import { assetUrl } from '../../../base/platform/assets';
import { S } from '../../../base/save';
import { artSrcFor, artStageFor } from '../../../base/ui/art/creature-pictures';
import { fmtCurrency } from '../../../base/ui/format';
import { type Content, html, renderInto } from '../../../base/ui/html';
import { trophyIconHTML } from '../../../base/ui/markup';
import { classes } from '../../../base/ui/page';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { isElementId } from '../../../game/rules/creatures';
import type { IntroCard, RitualCard } from './types';

/**
 * Turns an intro fighter into a finished card element and plays the sounds that go with it.
 * `ritualCardOf` maps the fighter's data to what a card shows, filling the gaps with defaults, and
 * `buildRitualCard` renders that; `teamCardOf` chains the two for a card with trophies. The sound
 * functions keep no state: pitch, variant and stereo position follow from the card's index alone.
 * This list holds swell lengths in seconds, and a length's position in it is the `variant` played.
 */
const RITUAL_SWELL_LEN = [2.4, 3.4, 4.6];

const DEFAULT_COLOUR = '#7c5cff';
const ART_PIXELS = 256;
const TWINKLES = 11;
const CARD_PITCH = { perCard: 0.012, mostCards: 10 };

export function buildRitualCard(card: RitualCard): HTMLElement {
  const element = document.createElement('div');
  // Tested by type and not by truth, so that a fighter with 0 trophies still shows the number.
  const hasTrophies = typeof card.trophies === 'number';
  element.className = classes('sd-card', card.youBadge && 'sd-mine');
  element.style.setProperty('--tc', card.color ?? DEFAULT_COLOUR);
  const face = html`<span class="sd-ring"></span>
    <span class="sd-portrait">${card.art}</span>
    ${card.youBadge ? html`<span class="sd-you">${t('render.intro.you')}</span>` : ''}
    ${card.iconSrc ? html`<img class="sd-type" src="${card.iconSrc}" alt="">` : ''}
    <span class="card-name">${card.name || '???'}</span>
    ${card.titleHTML ?? ''}
    <span class="sd-facts">
      ${card.subtitle ? html`<span class="sd-sub">${card.subtitle}</span>` : ''}
      ${card.badge ? html`<b>${card.badge}</b>` : ''}
      ${hasTrophies ? html`<b>${trophyIconHTML(13)} ${fmtCurrency(card.trophies)}</b>` : ''}
    </span>`;
  renderInto(element, face);
  return element;
}

/**
 * An unknown type gets the fire icon and a missing level reads as 1, so incomplete data still
 * makes a whole card.
 */
export function ritualCardOf(card: IntroCard): RitualCard {
  return {
    color: card.color,
    iconSrc: assetUrl(`assets/icons/types/${isElementId(card.type) ? card.type : 'fire'}.webp`),
    art: fighterArtHTML(card),
    name: card.name,
    subtitle: card.species,
    badge: t('render.intro.level', { n: card.lvl ?? 1 }),
    titleHTML: card.titleHTML,
    youBadge: card.isLocal,
  };
}

export function teamCardOf(card: IntroCard): HTMLElement {
  return buildRitualCard({ ...ritualCardOf(card), subtitle: undefined, trophies: card.trophies });
}

/** Inside a card, a picture that fails gives way to the name's first letter. */
function fighterArtHTML(card: Pick<IntroCard, 'sp' | 'stage' | 'name'>): Content {
  // Only a plain Latin letter counts: "ann" gives "A", while "7up", an accented first letter or a
  // missing name gives "?".
  const initial = /^[a-z]/i.exec(card.name ?? '')?.[0].toUpperCase() ?? '?';
  const address = artSrcFor(card.sp, artStageFor({ stage: card.stage }), ART_PIXELS);
  const giveWay = ({ target }: Event) => target instanceof Element && target.replaceWith(initial);
  return address ? html`<img src=${address} alt="" @error=${giveWay}>` : initial;
}

/** The swell whose length is nearest; the shorter on a tie. */
export function ritualDrone(seconds = 3): void {
  // The default of 3 s lies 0.6, 0.4 and 1.6 away from the three lengths, so variant 1 plays.
  const distances = RITUAL_SWELL_LEN.map((length) => Math.abs(length - seconds));
  playWithMusic('intro_swell', { variant: distances.indexOf(Math.min(...distances)) });
}

/**
 * Each card sounds a little higher than the one before, up to index 10: index 5 plays at rate
 * 1.06, and everything from 10 on at 1.12.
 */
export function ritualCardHit(index: number, pan = panOf(index)): void {
  playWithMusic('intro_card', { rate: 1 + Math.min(index, CARD_PITCH.mostCards) * CARD_PITCH.perCard, pan });
}

export function ritualTwinkle(index: number, pan = panOf(index)): void {
  playWithMusic('intro_twinkle', { variant: index % TWINKLES, pan });
}

/** By the card's column in a row of five. */
function panOf(index: number): number {
  // Index 0 gives about -0.77, index 2 the centre and index 4 about 0.77; index 5 begins again on
  // the left.
  return ((index % 5) - 2) / 2.6;
}

function playWithMusic(key: string, options: { variant?: number; rate?: number; pan?: number }): void {
  // Only an explicit `false` silences these sounds, so a save without the setting plays them.
  if (S.musicOn !== false) MV.sfx?.play(key, options);
}
