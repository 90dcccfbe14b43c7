// A whole school behind one address comes to the game for the first time: everybody must get in, stay, and be answered.
import { setTimeout as pause } from 'node:timers/promises';
import type { ServerProcess } from '../server/backend/testing/processes';
import { doc, query, serverTime } from '../src/base/backend';
import type { Client } from '../src/base/backend/client';
import { playerAt } from '../src/base/backend/testing/players';
import { FIGHTER, hostRoom, sitDown } from '../src/base/backend/testing/samples';
import { printFigure, printTiming } from './measure';

const ADDRESS = '192.0.2.7';
const FRIENDS = 30;
const HOLDS_MS = 60_000;
/** Much faster than a school bell: ten minutes' worth of newcomers in one. */
const COME_IN_MS = 60_000;
const MEET_MS = 20_000;
const BUDGET_MS = 50;
const CREATURES = new Array(100).fill({ ...FIGHTER, tro: 40, uid: 'c1234' });

export interface School {
  pupils: number;
  /** Each writes so often. */
  everyMs: number;
}

export async function school({ pupils, everyMs }: School, [server]: ServerProcess[]): Promise<Client[]> {
  let lost = 0;
  const comeIn = async (index: number) => {
    await pause((index / pupils) * COME_IN_MS);
    const pupil = await playerAt(server.origin, { address: ADDRESS });
    pupil.onStatus((status) => {
      if (status !== 'online') lost++;
    });
    const looks = { creatures: CREATURES, badges: new Array(60).fill('a badge of some length') };
    await pupil.set(doc('user', pupil.uid), { name: 'Ann', tag: '1234', ...looks });
    return pupil;
  };
  const players = await Promise.all(Array.from({ length: pupils }, (_, index) => comeIn(index)));
  // One process stands for all their devices, and must not be the one that reads too slowly.
  const heard = players.map(async (player, index) => {
    await pause((index / pupils) * MEET_MS);
    const uids = Array.from({ length: FRIENDS }, (_, ahead) => players[(index + ahead + 1) % pupils].uid);
    return new Promise((resolve) => player.watchList(query('usersByIds', { uids }), resolve));
  });
  await Promise.all(heard);

  const waits: number[] = [];
  const timed = async (work: Promise<unknown>) => {
    const askedAt = performance.now();
    await work;
    waits.push(performance.now() - askedAt);
  };
  const endsAt = performance.now() + HOLDS_MS;
  await Promise.all(
    players.map(async (player, index) => {
      await pause((index / pupils) * everyMs);
      if (index % 2 === 0) {
        const roomId = await hostRoom(player);
        await timed(sitDown(players[index + 1], roomId, 1));
      }
      while (performance.now() < endsAt) {
        await timed(player.merge(doc('user', player.uid), { online: true, lastSeen: serverTime() }));
        await pause(everyMs);
      }
    }),
  );
  const label = `a school of ${pupils}, ${Math.round(60_000 / everyMs)} writes a minute each`;
  printTiming(label, waits, BUDGET_MS);
  const { heapMegabytes } = await server.usage();
  printFigure(
    `${label}: lost connections`,
    `${lost}  budget 0  heap ${Math.round(heapMegabytes)} MB`,
    lost > 0,
  );
  return players;
}
