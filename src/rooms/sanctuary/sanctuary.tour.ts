/*
 * Describes views of the sanctuary as named stops, each with a way to open it and often a selector
 * to wait for. Most stops share one prepared save, made by `settled` through the game's own
 * building, buying and assigning functions. `overTab` and `onMap` make the stops that need
 * something opened on top: they go to the screen, wait a fixed time, and then open the dialog or
 * move the map. The prepared save must therefore hold what the stops ask for, such as a worker in
 * the first facility and a habitat.
 */
import { S } from '../../base/save';
import { go } from '../../base/ui/navigation';
import type { Stop, Tour } from '../../base/ui/testing/tour';
import { setFields } from '../../game/core/records';
import { HOUR_MS } from '../../game/core/time-units';
import { buyIsland } from '../../game/meta/sanctuary/clearing';
import { build } from '../../game/meta/sanctuary/construction';
import { enterSanctuary } from '../../game/meta/sanctuary/entering';
import { facilityName } from '../../game/meta/sanctuary/footprints';
import { firstSpotFor } from '../../game/meta/sanctuary/placement';
import { facilitiesOf } from '../../game/meta/sanctuary/records';
import { localDay } from '../../game/meta/sanctuary/work-streak';
import { assign } from '../../game/meta/sanctuary/workers';
import type { SaveRecord } from '../../game/meta/save-record';
import { openBuildMenu } from './build/menu';
import { beginPlacing } from './build/placement';
import { openAssignList } from './facility/assign';
import { openManageList } from './facility/manage';
import { openSheetFromList } from './facility/sheet';
import { openWorkerCard } from './facility/worker-card';
import { askToClear } from './islands/clearing';
import { openIslandInfo } from './islands/info';
import { offerIsland } from './islands/purchase';
import { flyOut, flyToIsland, type MapState, mapState, placeAt } from './map';
import { openRankDialog } from './rank/dialog';

const TAB_IS_OPEN_MS = 400;
const MAP_IS_OPEN_MS = 1500;
/**
 * A chance that always gives the middle, so that the prepared save is the same each time.
 */
const plain = () => 0.5;
/**
 * For sheets that want a callback, where the tour has nothing to do.
 */
const stay = () => {};

/** A few days in: three facilities stand, a fourth is being built, and the store has been filling. */
function settled(save: SaveRecord, now: number): void {
  // All but the habitat and the work itself is dated 30 hours back.
  const before = now - 30 * HOUR_MS;
  // Plenty for everything bought below. The amounts meant to be seen are set at the very end,
  // after the prices are paid.
  setFields(save, { coins: 90_000, dna: 3000 });
  enterSanctuary(save, before, plain);
  // Clears the ground and adds the plots before anything is placed, since `place` searches the map
  // for a free spot.
  for (const obstacle of save.sancMap?.obstacles ?? []) obstacle.cleared = true;
  save.sancMap?.plots.push('w', 'n', 'e', 's');
  buyIsland(save, 'fire', before);
  for (const type of ['research', 'training', 'gemshrine'] as const) place(save, type, before);
  // Ends every construction so far. The habitat is placed only after this, or it would be finished
  // too.
  for (const facility of facilitiesOf(save)) facility.constructEnd = null;
  // The first two creatures go to the first facility, the third to the third one. Three hours of
  // work are what fills the store.
  save.creatures.slice(0, 3).forEach(({ uid }, index) => {
    assign(save, facilitiesOf(save)[index === 2 ? 2 : 0].id, uid, now - 3 * HOUR_MS, plain);
  });
  place(save, 'habitat', now - 60_000);
  if (save.sancMap) save.sancMap.tutStep = -1;
  // The last day counted is yesterday, which leaves a streak of three days that today can still
  // continue.
  const streak = { day: 3, lastDay: localDay(now) - 1, shieldDay: null };
  // These milestones are already claimed, so the rank page shows claimed tiles among the others.
  setFields(save.sanctuary ?? {}, { streak, rankClaimed: [3, 5, 7, 9] });
  setFields(save, { coins: 4350, dna: 140 });
}

/**
 * Looks for a spot on the earth island only, and builds nothing, without a word, if there is none.
 */
function place(save: SaveRecord, type: 'research' | 'training' | 'gemshrine' | 'habitat', now: number): void {
  const spot = save.sancMap && firstSpotFor(save.sancMap, type, 'earth');
  if (spot) build(save, type, spot, now);
}

/**
 * Gives 0 when no facility of the type stands. The stops rely on `settled` having built the types
 * they name.
 */
const facilityId = (type: string) => facilitiesOf(S).find((facility) => facility.type === type)?.id ?? 0;

/** As most players see the buildings. */
const STILLS = 'sanc3d=1';

/**
 * `then` runs only after a delay, so that the tab is there before something opens over it. `more`
 * is spread last and can replace the defaults: the rank stop gives its own `switches` and
 * therefore has to repeat `STILLS`.
 */
function overTab(waitsFor: string, then: () => void, more?: Partial<Stop>): Stop {
  const open = () => {
    go('sanctuary');
    setTimeout(then, TAB_IS_OPEN_MS);
  };
  return { change: settled, switches: STILLS, open, waitsFor, ...more };
}

/**
 * The map's state is asked for only after the delay. If there is none by then, `then` is not
 * called and the awaited selector has to come from elsewhere.
 */
function onMap(waitsFor: string, then: (map: MapState) => void): Stop {
  const open = () => {
    go('sanctuarymap');
    setTimeout(() => {
      const map = mapState();
      if (map) then(map);
    }, MAP_IS_OPEN_MS);
  };
  return { change: settled, open, waitsFor };
}

/**
 * Needs the prepared save, where the first facility has workers; a new game may have none there.
 */
function openFirstWorker(): void {
  const [hq] = facilitiesOf(S);
  openWorkerCard(hq.assignedUids[0], hq.id);
}

export const TOUR: Tour = {
  'sanctuary-new': { switches: STILLS, open: () => go('sanctuary') },
  'sanctuary-settled': { change: settled, switches: STILLS, open: () => go('sanctuary') },
  'sanctuary-tiles': {
    change: settled,
    switches: `${STILLS}&funoff=sanctuaryhome`,
    open: () => go('sanctuary'),
  },
  'sanctuary-manage': overTab('.ml', openManageList),
  'sanctuary-hq': overTab('.fs', () => openSheetFromList(facilityId('hq'), stay)),
  'sanctuary-building': overTab('.fs', () => openSheetFromList(facilityId('habitat'), stay)),
  'sanctuary-assign': overTab('.al', () => openAssignList(facilityId('research'))),
  'sanctuary-worker': overTab('.sxd', openFirstWorker),
  'sanctuary-build': overTab('.bm', openBuildMenu),
  'sanctuary-build-info': overTab('.sxd', openBuildMenu, { taps: ['.bm-info'] }),
  'sanctuary-info': overTab('.ii', openIslandInfo),
  'sanctuary-rank': overTab('.rk', openRankDialog, { switches: `${STILLS}&funoff=sancrankless` }),
  'sanctuary-island': overTab('.sxd', () => offerIsland('storm')),
  'sanctuary-clear': overTab('.sxd', () => askToClear('fire_0')),
  'sanctuary-map-first': { open: () => go('sanctuarymap'), waitsFor: '.sc-card' },
  'sanctuary-map': { change: settled, open: () => go('sanctuarymap'), waitsFor: '.sc' },
  'sanctuary-map-sheet': onMap('.fs', (map) => {
    map.selected = facilityId('research');
  }),
  'sanctuary-map-world': onMap('.sc', flyOut),
  'sanctuary-map-locked': onMap('[data-control="unlock"]', (map) => flyToIsland(map, 'water')),
  'sanctuary-map-crowded': onMap('.is-bad', (map) => {
    // The new building is laid right on the first facility, whose ground is taken. That brings up
    // the `.is-bad` mark this stop waits for, and placing must have begun before `placeAt` can
    // move it.
    const hq = facilitiesOf(S)[0];
    beginPlacing(
      { kind: 'new', type: 'explorergate', cost: { coins: 550, dna: 15 } },
      facilityName('explorergate'),
    );
    placeAt(map, hq);
  }),
};
