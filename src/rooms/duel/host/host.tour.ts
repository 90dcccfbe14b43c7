// What covers the menus while a match page loads.
import { openLayer } from '../../../base/ui/overlays';
import type { Stop, Tour } from '../../../base/ui/testing/tour';
import { SPECIES_IDS } from '../../../game/rules/creatures';
import type { Match3dSetup } from './state';
import { hideVeil, showVeil } from './veil';

const LION = { sp: 'blazelion' as const, stage: 1, name: 'Rex', lvl: 9 };
const STAG = { sp: 'thornstag' as const, stage: 2, name: 'Thornstag', lvl: 8 };
/**
 * `slice(3, 12)` gives at most nine species, so with `LION` the quick match lists at most ten
 * players. Stages cycle by seat: 0, 1, 2, 0 and so on.
 */
const CROWD = SPECIES_IDS.slice(3, 12).map((sp, seat) => ({ sp, stage: seat % 3, name: sp, lvl: 8 }));

export const TOUR: Tour = {
  'match-loads': whileLoading({ kind: 'quick', players: [LION, ...CROWD], opts: { mapId: 'rubble' } }),
  'taming-loads': whileLoading({
    kind: 'tame',
    players: [LION, STAG],
    opts: { biome: 'region_emberwild' },
  }),
};

/**
 * Draws the veil from a bare setup and starts no match, so no launch will hide it later. The empty
 * layer is opened only for its `onClose`, which calls `hideVeil`.
 */
function whileLoading(setup: Omit<Match3dSetup, 'trophies'>): Stop {
  const open = () => {
    showVeil({ ...setup, trophies: 0 }, { instant: true });
    // The tour closes what it opened.
    openLayer({ content: () => null, isStill: true, onClose: () => hideVeil() });
  };
  return { open, waitsFor: '.mvLV-foe.in' };
}
