// Every mission can be finished: for each thing that missions count, a deed of the player that raises it.
import { expect, it } from 'vitest';
import { keysOf } from '../../core/records';
import { randomStream } from '../../core/rng';
import { HOUR_MS } from '../../core/time-units';
import { createTrustedClock } from '../../core/trusted-clock';
import { addCreature } from '../collection/eggs';
import { train } from '../collection/training';
import { newSaveRecord } from '../new-save';
import { buyIsland, completeClear, startClear } from '../sanctuary/clearing';
import { collectAll } from '../sanctuary/collecting';
import { build, upgrade } from '../sanctuary/construction';
import { enterSanctuary } from '../sanctuary/entering';
import { START_ZONE } from '../sanctuary/land';
import { firstSpotFor } from '../sanctuary/placement';
import { addFacility } from '../sanctuary/records';
import { assign } from '../sanctuary/workers';
import type { SaveRecord } from '../save-record';
import { openChest } from '../world/chests';
import { applyDailyClaim } from './daily-login';
import type { MissionStat } from './mission-pools';
import { missionStatValue } from './missions';
import { countMatch } from './stats';

/**
 * A fixed moment instead of the real time, so that a run gives the same result on any day.
 */
const NOW = 1_800_000_000_000;
const LATER = NOW + 24 * HOUR_MS;
const chance = randomStream(1);

/**
 * Costs are out of the way: with this much in hand, no deed is refused for want of coins, DNA or
 * gems.
 */
const player: SaveRecord = { ...newSaveRecord('Tess', 'phone'), coins: 99_999, dna: 9999, gems: 999 };
enterSanctuary(player, NOW, chance);
const [{ uid }, { uid: researcher }] = player.creatures;
const map = player.sancMap ?? expect.fail('entering made no map');
const [hq] = map.facilities;
// The second creature researches from NOW on, so a collection at LATER has 24 hours of its work to
// draw on. The first stays free to be trained and assigned.
addFacility(map, 'research', START_ZONE, { assignedUids: [researcher], lastCollectMs: NOW });

const win = (save: SaveRecord) => countMatch(save, { won: true, onPodium: true, kills: 1, tro: 8 });
const collect = (save: SaveRecord) => collectAll(save, LATER, chance);

/**
 * Typed as a Record, so a new stat does not compile until somebody names a deed that raises it.
 */
const DEEDS: Record<MissionStat, (save: SaveRecord) => unknown> = {
  battles: win,
  wins: win,
  top3: win,
  kos: win,
  trophies: win,
  trained: (save) => train(save, uid),
  explores: (save) => openChest(save, chance, true),
  dailyClaimed: (save) => applyDailyClaim(save, createTrustedClock({ clock: () => NOW }), chance),
  sancAssign: (save) => assign(save, hq.id, uid, NOW, chance),
  sancCollect: collect,
  sancDnaEarned: collect,
  sancUpgrade: (save) => upgrade(save, hq.id, NOW, chance),
  // The spot is looked up on the shared player's map. It fits the copy too, because no deed has
  // touched either before this one.
  sancPlace: (save) => build(save, 'training', firstSpotFor(map, 'training', 'earth') ?? START_ZONE, NOW),
  sancLand: (save) => buyIsland(save, 'fire', NOW),
  // The order matters: buying the island brings the obstacles marked `isl`, one of them must be
  // started before it can be completed, and LATER leaves the work a day to finish.
  sancClear(save) {
    buyIsland(save, 'fire', NOW);
    const { id } = save.sancMap?.obstacles.find(({ isl }) => isl) ?? expect.fail('the island is bare');
    startClear(save, id, NOW);
    completeClear(save, id, LATER);
  },
  legendaryOwned: (save) => addCreature(save, 'celestdragon'),
};

it.each(keysOf(DEEDS))('%s can be raised', (stat) => {
  // A deep copy for each stat, so that one deed neither uses up what another needs nor raises its
  // counter beforehand.
  const save = structuredClone(player);
  const before = missionStatValue(save, stat);
  DEEDS[stat](save);
  expect(missionStatValue(save, stat)).toBeGreaterThan(before);
});
