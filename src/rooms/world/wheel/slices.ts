// How the wheel's slices and its prizes are named and pictured.
import { assetUrl } from '../../../base/platform/assets';
import { artThumbFor } from '../../../base/ui/art/creature-pictures';
import { cachedImage } from '../../../base/ui/art/image-cache';
import { iconImageHTML, speciesThumbHTML } from '../../../base/ui/markup';
import type { ResultTile } from '../../../base/ui/markup/result-card';
import { shuffled } from '../../../game/core/chance';
import { t, tk } from '../../../game/core/texts';
import { WHEEL_SLICES, type WheelPrize, type WheelSlice } from '../../../game/meta/world/wheel';
import { SPECIES, type SpeciesId, typeColour } from '../../../game/rules/creatures';
import type { Sector } from './dial';

/**
 * Turns the wheel's slices and a claimed prize into what the player sees: sectors for the dial,
 * wording for titles, notes and toasts, and tiles for the result card. A slice either has an
 * amount, and is named by its currency, or a rarity, which picks its text keys from this table. A
 * prize carries only an index into WHEEL_SLICES, so the functions that take one look its slice up
 * first.
 */
const SPECIAL = {
  common: {
    key: 'eggcommon',
    contains: 'events.wheel.eggContains',
    tile: 'events.wheel.egg',
    full: 'events.wheel.fullCommon',
  },
  rare: {
    key: 'eggrare',
    contains: 'events.wheel.rareEggContains',
    tile: 'events.wheel.rareEgg',
    full: 'events.wheel.fullRare',
  },
  epic: { key: 'epic', contains: 'events.wheel.epicContains' },
} as const;
/**
 * Counts the winner too, so at most seven others stand beside it.
 */
const MOST_SPECIES = 8;
const WINNERS_COLOUR = '#ffc62e';
const TILE_SIZE = 38;

export function prizeSectors(): Sector[] {
  return WHEEL_SLICES.map((slice) => {
    const isAmount = 'amount' in slice;
    const path = isAmount
      ? `assets/icons/currencies/${slice.gives}.webp`
      : `assets/creatures/egg-art/still/rarity-${slice.rarity}.webp`;
    const text = isAmount ? String(slice.amount) : t(`events.wheel.short.${SPECIAL[slice.rarity].key}`);
    return { colour: slice.color, picture: cachedImage(assetUrl(path)), initial: slice.gives, text };
  });
}

/** The species that was won among some of those it might have been. */
export function speciesSectors(
  won: SpeciesId,
  pool: readonly SpeciesId[],
): { sectors: Sector[]; winner: number } {
  // The winner is taken out first so that it appears once. A small pool gives fewer sectors, and
  // an empty one leaves the winner alone.
  const others = shuffled(
    Math.random,
    pool.filter((sp) => sp !== won),
  ).slice(0, MOST_SPECIES - 1);
  // Shuffled again, or the winner would always be the first sector.
  const shown = shuffled(Math.random, [won, ...others]);
  const sectors = shown.map((sp) => ({
    colour: sp === won ? WINNERS_COLOUR : typeColour(sp),
    picture: cachedImage(artThumbFor(sp)),
    initial: SPECIES[sp].name,
  }));
  // The sectors keep the order of `shown`, so the index fits both.
  return { sectors, winner: shown.indexOf(won) };
}

export function sliceText(slice: WheelSlice): string {
  // Currency and number are joined: a slice giving dna with amount 50 would ask for
  // events.wheel.slice.dna50, so a changed amount needs a text of its own.
  const key = 'amount' in slice ? slice.gives + slice.amount : SPECIAL[slice.rarity].key;
  return tk(`events.wheel.slice.${key}`);
}

export function revealTitle(slice: WheelSlice): string {
  return 'rarity' in slice ? t(SPECIAL[slice.rarity].contains) : '';
}

/** Says why an egg became currency; empty for any other prize. */
export function noteOn({ idx, reward }: WheelPrize): string {
  const slice = WHEEL_SLICES[idx];
  return slice.gives === 'egg' && reward ? t(SPECIAL[slice.rarity].full) : '';
}

/** For a prize that the wheel never got to show. */
export function announcementOf(won: WheelPrize): string {
  const slice = WHEEL_SLICES[won.idx];
  // Without a reveal there is no species to name, and the slice's own words serve.
  const prize = slice.gives === 'creature' && won.reveal ? SPECIES[won.reveal.sp].name : sliceText(slice);
  const note = noteOn(won);
  return note ? t('events.wheel.prizeNote', { prize, note }) : t('events.wheel.prize', { prize });
}

export function tilesOf({ idx, reveal }: WheelPrize): ResultTile[] {
  const slice = WHEEL_SLICES[idx];
  if (!reveal) return [];
  if (slice.gives === 'egg')
    return [
      {
        picture: iconImageHTML('nav/nursery', TILE_SIZE),
        amount: '+1',
        label: t(SPECIAL[slice.rarity].tile),
      },
    ];
  // Reached by reveals that are not eggs, whose species may be named at once.
  return [
    {
      picture: speciesThumbHTML(reveal.sp, TILE_SIZE),
      amount: t('events.wheel.new'),
      label: SPECIES[reveal.sp].name,
    },
  ];
}
