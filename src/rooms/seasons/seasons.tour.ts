/*
 * Lists the winter screens as stops of a tour, as plain data for whatever runs it. A stop fixes
 * the time, may change the save, opens a screen and may tap its way further in. Where `waitsFor`
 * is given, it names the element that shows the stop is ready.
 */
import { S } from '../../base/save';
import { go } from '../../base/ui/navigation';
import type { Stop, Tour } from '../../base/ui/testing/tour';
import { openGifts, openHatPicker, openSantaSheet } from './winter';

const time = '2026-12-15T12:00Z';

/**
 * Twelve doors are already open, so at the tour's date 13 to 15 are still to be taken.
 */
const dressed: Stop['change'] = (save) => {
  save.cosmetics = {
    hats: ['santa', 'elf', 'beanie'],
    ko: ['snowglobe'],
    trails: [],
    frames: [],
    koOn: 'snowglobe',
  };
  for (const creature of save.creatures) creature.hat = 'santa';
  save.s2 = { advent: [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12] };
};
const winter = { time, change: dressed };

export const TOUR: Tour = {
  'winter-lobby': { ...winter, open() {}, waitsFor: '.s2-snow' },
  'winter-shop': { ...winter, open: () => go('shop', { tab: 'pass' }), waitsFor: '.s2-chip' },
  'winter-calendar': { ...winter, open: openGifts, waitsFor: '.s2-tray' },
  'winter-wheel': {
    time: '2026-12-25T12:00Z',
    open: openGifts,
    taps: ['[data-door="25"]'],
    waitsFor: '.rv-collect',
  },
  'winter-thanks': { time: '2026-11-27T12:00Z', open: openGifts, waitsFor: '#thanksGift' },
  'winter-collection': {
    ...winter,
    open: () => go('pass'),
    taps: ['.s2-collection-button'],
    waitsFor: '.s2-shelf',
  },
  'winter-hats': { ...winter, open: () => openHatPicker(S.creatures[0].uid), waitsFor: '.hat-options' },
  'winter-effect': {
    ...winter,
    // The save has no trails and only the snow globe as knock-out, so this previews an effect that
    // is not owned.
    open: () => go('pass'),
    taps: ['.s2-collection-button', '[data-effect="snowsparkle"]'],
    waitsFor: '.effect-room',
  },
  'winter-santa': { ...winter, open: openSantaSheet },
};
