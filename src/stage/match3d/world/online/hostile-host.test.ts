// @vitest-environment happy-dom
// The whole match page, fed a real match in which any one field of an event or a row may hold anything.
import { expect, it, onTestFinished } from 'vitest';
import { isRecord } from '../../../../game/core/records';
import { report } from '../../../../game/core/report';
import { makeRng, rng } from '../../../../game/core/rng';
import { type DuelEvent, FIXED_DT } from '../../../../game/sim';
import { SampleHost } from '../../testing/sample-host';
import { sampleRequest } from '../../testing/sample-matches';
import { TestPage } from '../../testing/test-page';

/**
 * The names 'length' and 'constructor' exist on lists and objects, so an unchecked lookup would
 * find something under them, and 1e308 is finite but overflows once it is multiplied by ten. The
 * markup string would turn into the image that the last check looks for.
 */
const ODD = [
  null,
  -1,
  99,
  0.5,
  1e7,
  1e308,
  'length',
  'constructor',
  '<img src=x>',
  [],
  [[]],
  {},
  true,
  undefined,
];
const STEPS = { unseen: 300, fed: 150 };

it.each(['quickmatch', 'heist'] as const)(
  'no frame of %s throws, and nothing becomes markup',
  async (mode) => {
    const page = new TestPage();
    onTestFinished(() => page.close());
    const request = sampleRequest(mode);
    const host = new SampleHost(request);
    const chance = makeRng(4);
    const any = <Item>(items: readonly Item[]) => items[Math.floor(rng(chance) * items.length)];
    // Overwrites one random field in place and skips whatever is no record, so a block that the
    // mode does not send needs no case of its own.
    const spoil = (record: unknown) =>
      isRecord(record) && Object.assign(record, { [any(Object.keys(record))]: any(ODD) });
    // Holds the latest event per type and k, so a kind seen once in the 300 unseen steps is still
    // fed in each of the 150 later ones.
    const samples = new Map<string, DuelEvent>();
    const play = () => {
      if (host.state.tick % 60 === 0) for (const fighter of host.state.fighters) fighter.superReady = true;
      const record = host.tick();
      for (const event of record.evs) samples.set(`${event.type} ${'k' in event && event.k}`, event);
      return record;
    };
    for (const fighter of host.state.fighters) Object.assign(fighter, { hp: 1e5, max: 1e5 });
    for (let step = 0; step < STEPS.unseen; step++) play();
    const run = await page.fight(request, { remote: { setup: host.setup } });
    // With the loop stopped, the test runs each frame itself, and the cleared report leaves out
    // whatever the start brought.
    page.match.loop.stop();
    report.clear();

    for (let step = 0; step < STEPS.fed; step++) {
      const { rs } = play();
      // Cloned because spoil writes in place: each step damages one field of an intact copy.
      const events = structuredClone([...samples.values()]);
      const shots = rs.projectiles ?? [];
      [...events, ...shots, ...(rs.fx ?? []), any(rs.fighters), rs.hs, rs.timed, rs.mf, rs.pace].forEach(
        spoil,
      );
      page.MV3D.remote()?.feed(
        rs,
        [...events, JSON.parse('{"type":"superWindup","idx":"length"}')],
        FIXED_DT,
      );
      page.match.loop.frame(FIXED_DT);
    }
    expect([run, report.list(), document.querySelector('img[src="x"]')]).toEqual([{}, [], null]);
  },
);
