/*
 * Lists tour stops for the sanctuary's effects; a stop pairs a change to the save with a way to
 * open the screen and a selector to wait for. Two stops start from a player who has been away for
 * hours, and the others go through onMap, which opens the map, polls until it is ready and then
 * sets off one effect on it. Some effects are called directly, while finished buildings are only
 * queued and wait for the news layer's next tick to show them.
 */
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { go } from '../../../base/ui/navigation';
import type { Stop, Tour } from '../../../base/ui/testing/tour';
import { setFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import { HOUR_MS } from '../../../game/core/time-units';
import { collectAll } from '../../../game/meta/sanctuary/collecting';
import { START_ZONE } from '../../../game/meta/sanctuary/land';
import { facilitiesOf, progressOf } from '../../../game/meta/sanctuary/records';
import { localDay } from '../../../game/meta/sanctuary/work-streak';
import type { SaveRecord } from '../../../game/meta/save-record';
import { buildWholeSanctuary } from '../../../game/meta/testing/sanctuary';
import { type MapState, mapState } from '../map';
import { announceStreak } from './banners';
import { queueCelebrations } from './celebrations';
import { openEarnings } from './earnings';
import { reveal } from './reveal';
import { callWisp } from './wisp';

const SETTLED_MS = 1500;
const LOOK_AGAIN_MS = 100;
const AWAY_HOURS = 9;

/** Everything stands and works, and the player was here a moment ago. */
function busy(save: SaveRecord, now: number): void {
  buildWholeSanctuary(save, now - AWAY_HOURS * HOUR_MS);
  // The last counted day is the one before `now`, so today can carry the streak on from day 3. A
  // rankSeen of 999 keeps announceRise from finding news in any rank up to that number.
  const yesterday = { day: 3, lastDay: localDay(now) - 1, shieldDay: null };
  setFields(progressOf(save), { streak: yesterday, rankClaimed: [], rankSeen: 999 });
  for (const facility of facilitiesOf(save)) facility.lastCollectMs = now - AWAY_HOURS * HOUR_MS;
}

function away(save: SaveRecord, now: number): void {
  busy(save, now);
  save.gems = 500;
  progressOf(save).lastVisitMs = now - AWAY_HOURS * HOUR_MS;
}

const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));

function onMap(waitsFor: string, then: (map: MapState) => void): Stop {
  const open = async () => {
    go('sanctuarymap');
    // The map state may not exist yet just after go(), and even then it can still be waiting for
    // 3D, so both are checked every 100 ms.
    while (!mapState() || mapState()?.isWaitingFor3d) await wait(LOOK_AGAIN_MS);
    await wait(SETTLED_MS);
    // Read afresh, because the map may have closed during the 1500 ms of settling.
    const map = mapState();
    if (map) then(map);
  };
  return { change: busy, open, waitsFor };
}

function showFinds(map: MapState): void {
  for (const facility of facilitiesOf(S))
    facility.lastCollectMs = (facility.lastCollectMs ?? 0) - 4 * HOUR_MS;
  progressOf(S).crate = { x: START_ZONE.x - 210, y: START_ZONE.y + 60, at: 0 };
  callWisp(map, 2);
  // Added last, since this class is what the stop waits for: the crate and the wisp are then
  // already in place.
  map.outer.classList.add('is-rich');
}

/**
 * Takes at most one building of the type. An upgrade reports level 4, so the perks compare 3 with
 * 4; a new building reports level 1.
 */
const finished = (type: string, upgrade: boolean) =>
  queueCelebrations(
    facilitiesOf(S)
      .filter((each) => each.type === type)
      .slice(0, 1)
      .map(({ id }) => ({ facId: id, type, level: upgrade ? 4 : 1, upgrade })),
  );

/** Whoever can come upon something does. */
function showLuckyEarnings(): void {
  const earnings = collectAll(S, mvNow(), () => 0);
  if (earnings.ok) openEarnings(earnings);
}

export const TOUR: Tour = {
  'sanctuary-lucky': {
    change: away,
    open: () => {
      go('sanctuary');
      setTimeout(showLuckyEarnings, SETTLED_MS);
    },
    waitsFor: '.ew-find:last-child.is-shown',
  },
  'sanctuary-earnings': {
    change: away,
    open: () => go('sanctuarymap'),
    waitsFor: '[data-earnings]',
  },
  'sanctuary-finds': onMap('.is-rich', showFinds),
  'sanctuary-collected': { ...onMap('.is-rich', showFinds), taps: ['[data-control="all"]'] },
  'sanctuary-raised': onMap('[data-level-card]', () => finished('hq', true)),
  'sanctuary-built': onMap('[data-level-card]', () => finished('nursery', false)),
  'sanctuary-news': onMap('.se-find', (map) => {
    announceStreak(map, { event: 'next', day: 4, bonus: 0.15 }, 0);
    reveal(
      map,
      // Crates are washed up on the shore.
      { x: 0.27 * map.width, y: 0.75 * map.height },
      t('sanctuary.fx.crate'),
      { coins: 340, dna: 28, gems: 12 },
      { holdMs: 20_000 },
    );
  }),
};
