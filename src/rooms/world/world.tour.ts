/*
 * Lists the scenes of a tour through the world's screens by name, each with an `open` that brings
 * its screen up. A scene may also carry a `change` that edits the save it is handed, with times
 * set relative to `now`. `waitsFor` and `taps` hold page selectors, and the callbacks that the
 * screens ask for do nothing here.
 */
import { leadCreature, S } from '../../base/save';
import { go } from '../../base/ui/navigation';
import type { Tour } from '../../base/ui/testing/tour';
import { HOUR_MS } from '../../game/core/time-units';
import type { WildCreature } from '../../game/meta/world/field';
import { earnSpin } from '../../game/meta/world/wheel';
import { showArenaLost, showArenaWon } from './hall/arenas';
import { openEventHall } from './hall/hall';
import { enterRegion } from './region/enter';
import { showTamingResult } from './region/taming';
import { showMutationWheel } from './wheel/wheel';

const WILD: WildCreature = { sp: 'thornstag', lvl: 5 };
const stay = () => {};

/**
 * The spin is earned before the wheel shows. The old count lies 20 below the present one, so 100
 * trophies give 80.
 */
function openWheel(): void {
  earnSpin(S);
  showMutationWheel({ oldTrophies: S.trophies - 20, close: stay, again: stay });
}

export const TOUR: Tour = {
  'world-map': {
    change(save, now) {
      save.regions.tidereef = { explored: 1, lastVisit: now - HOUR_MS };
    },
    open: () => go('world'),
  },
  'world-map-new': { save: 'new', open: () => go('world') },
  'region-walk': {
    // The selector matches `#battle` only while the body holds no `#regionLoadScreen`.
    open: () => enterRegion('verdant'),
    waitsFor: 'body:not(:has(#regionLoadScreen)) #battle',
  },
  'taming-won': { open: () => showTamingResult(WILD, leadCreature() ?? undefined, stay) },
  'taming-lost': { open: () => showTamingResult(WILD, undefined, stay) },
  'event-hall': {
    change(save, now) {
      save.event_coinrush_at = now - HOUR_MS;
      save.event_dnalab_at = now - HOUR_MS;
    },
    open: openEventHall,
  },
  'arena-won': { open: () => showArenaWon('speedtrial') },
  'arena-lost': { open: () => showArenaLost('crystalcave', 7) },
  'reward-wheel': { open: openWheel },
  'reward-wheel-card': {
    open() {
      document.documentElement.classList.add('mv-rm');
      openWheel();
    },
    taps: ['.rw .primary', '.rw .yes'],
    waitsFor: '.kit-card',
  },
};
