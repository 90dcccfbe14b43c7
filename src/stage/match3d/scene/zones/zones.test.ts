/*
 * Checks how match state becomes zone items, how those items become draw calls, and how minion
 * figures are loaded, rehearsed and reused. The item tests call `collectZoneItems` directly, the
 * draw-call tests run a whole `ZoneLayer` in a bare scene, and the pool tests feed collected
 * minions into `MinionModels`. Small builders supply complete rows, so a test spells out only what
 * matters to it. Minion templates live outside any one pool, so those tests preload them before
 * drawing and dispose of the pool at the end.
 */
import { Scene } from 'three';
import { afterEach, describe, expect, it, vi } from 'vitest';
import type { EffectRow, ZoneEffect } from '../../../../game/sim';
import { CREATURE_ACTORS } from '../../../kit3d/actor/creature-actors';
import { loadGlb } from '../../../kit3d/models/model-loader';
import { materialsIn } from '../../../kit3d/models/resources';
import { serveShippedFiles } from '../../../kit3d/testing/shipped-files';
import { MINION_SPECIES, minionKind, minionVariant } from './minions/kinds';
import { MinionModels } from './minions/minion-models';
import { minionClipWeights } from './minions/motion';
import { minionTemplates, preloadMinionModels, requestMinionTemplate } from './minions/templates';
import { collectZoneItems } from './zone-items';
import { ZoneLayer } from './zone-layer';

/**
 * Three teams of one at x 0, 100 and 200, the last one dead. A fighter's index equals its team,
 * and the effects refer to owners and link ends by that index.
 */
const fighters = [0, 1, 2].map((team) => ({
  x: team * 100,
  y: 0,
  team,
  alive: team < 2,
  sp: 'voltstag' as const,
  type: 'storm',
}));

/**
 * By default a blast of fighter 0 that is still pending: 0.5 of its 2 seconds have passed, and it
 * strikes after 1.
 */
function zone(changes: Partial<ZoneEffect>): ZoneEffect {
  return {
    kind: 'zone',
    mode: 'blast',
    o: 0,
    x: 0,
    y: 0,
    r: 50,
    t: 1.5,
    maxT: 2,
    delay: 1,
    type: 'fire',
    status: null,
    dps: 0,
    fired: false,
    cd: 0,
    ...changes,
  };
}

function minion(id: number, kd: Extract<EffectRow, { k: 'mn' }>['kd']): EffectRow {
  return {
    k: 'mn',
    id,
    o: 0,
    kd,
    x: 10,
    y: 10,
    a: 0,
    hp: 1,
    mh: 1,
    t: 1,
    r: 16,
    ty: 'fire',
    ai: 'chase',
    f: 0,
  };
}

// Fake timers left on by one test would keep the real waits of a later one from ever ending.
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

describe('zone items', () => {
  it('marks pending blasts, mines and marks, soonest first', () => {
    const effects = [
      zone({ o: 1, ex: { fl: 'star' } }),
      zone({ fired: true }),
      zone({ delay: 0 }),
      zone({ mode: 'mine', delay: 2 }),
      zone({ mode: 'mark', delay: 0 }),
    ];
    const { markers } = collectZoneItems({ fighters, effects }, 'high', 0);
    // The fired blast and the one without delay give no marker. The star is halfway through its
    // delay of 1 second, hence 0.5, and a foe's because its owner is 1 while the hero is 0. The
    // order does not follow `p`.
    expect(markers.map(({ fall, p, foe }) => [fall, p, foe])).toEqual([
      ['mark', 0.25, false],
      ['star', 0.5, true],
      ['mine', 0.4, false],
    ]);
  });

  it('draws a biting cub beside its victim, and one that is on its way where it is', () => {
    const [victim] = fighters;
    const at = (x: number) => ({ ...minion(x, 'cub'), x: victim.x + x, y: victim.y });
    const { minions } = collectZoneItems({ fighters: [victim], fx: [at(10), at(300)] }, 'high', 0);
    // The cub 10 units away counts as biting and is drawn at 74; the one 300 away keeps its own
    // place.
    expect(minions.map(({ x }) => Math.round(x - victim.x))).toEqual([74, 300]);
  });

  it('keeps every minion, the oldest first, and other things within the caps, and ties no rope to the dead', () => {
    const link = (b: number): EffectRow => ({ k: 'link', o: 0, b, md: 'pull', t: 1, mt: 1, len: 1 });
    const fx = [...[5, 4, 3, 2].map((id) => minion(id, 'cub')), minion(1, 'post'), link(2), link(1)];
    const low = collectZoneItems({ fighters, fx }, 'low', 0);
    // The ids go in as 5, 4, 3, 2 and come out ascending. The post, id 1, lands in its own list,
    // and the low tier leaves no rope at all.
    expect([low.minions.map(({ id }) => id), low.posts.length, low.ropes.length]).toEqual([
      [2, 3, 4, 5],
      1,
      0,
    ]);
    // Of the two links only the one to fighter 1 remains, since fighter 2 is dead. The link row
    // carries no type, so `storm` comes from the fighters.
    expect(collectZoneItems({ fighters, fx }, 'high', 0).ropes).toMatchObject([
      { x: 0, x2: 100, type: 'storm' },
    ]);
  });
});

it('hail stays out of sight until it drops, and only a foe is warned of it before', () => {
  const layer = new ZoneLayer(new Scene(), 'low');
  const callsFor = (o: number, t: number) => {
    layer.update({ fighters, effects: [zone({ o, t, ex: { fl: 'hail' } })] }, 0, 0.1, 0);
    return layer.calls;
  };
  // It strikes when 1 second is left.
  const [own, foes] = [0, 1].map((owner) => [1.9, 1.4, 1.1].map((left) => callsFor(owner, left)));
  // The foe's hail already costs a call at 1.9 seconds left, which is the warning; the hero's own
  // costs none yet. From 1.4 on both cost the same.
  expect({ own, foes }).toEqual({ own: [0, 1, 2], foes: [1, 1, 2] });
  layer.dispose();
});

it('draws each kind of thing in one call, and nothing for an empty state', () => {
  const scene = new Scene();
  const layer = new ZoneLayer(scene, 'low');
  const beams = Array.from({ length: 12 }, () => zone({ mode: 'beam' }));
  layer.update(
    {
      fighters,
      effects: [...beams, zone({ ex: { fl: 'star' } }), zone({ mode: 'portal' }), zone({ mode: 'fence' })],
    },
    0,
    0.1,
    0,
  );
  // Fifteen zones make five calls. Drawn one by one, the twelve beams alone would exceed that.
  expect(layer.calls).toBe(5);
  layer.update({ fighters }, 0.1, 0.1, 0);
  expect(layer.calls).toBe(0);
  layer.dispose();
  expect(scene.children).toEqual([]);
});

describe('minion models', () => {
  // Ghosts are left out because they borrow a creature's figure, as the `ghost` option below
  // shows.
  it.each(Object.entries(MINION_SPECIES).filter(([, [kind]]) => kind !== 'ghost'))(
    "ships the file of %s's minion, with its clips",
    async (_, [kind, key]) => {
      serveShippedFiles();
      const model = await loadGlb(minionVariant(kind, key)?.url ?? '');
      // Compares names and their order. A file that fails to load gives undefined, which does not
      // pass for an empty list either.
      expect(model?.clips.map(({ name }) => name)).toEqual(minionKind(kind)?.clips ?? []);
    },
  );

  it('lets a vanished minion finish its attack, reuses its figure, and frees the templates at the end', async () => {
    serveShippedFiles();
    const pool = new MinionModels();
    await preloadMinionModels(['blazelion'], 'high');
    // Runs one frame of 0.15 seconds with just these cubs in the state and returns the ids the
    // pool still draws.
    const drawn = (...ids: number[]): number[] => {
      const { minions } = collectZoneItems({ fighters, fx: ids.map((id) => minion(id, 'cub')) }, 'high', 0);
      return [...pool.update(minions, [1], 0, 0.15, 'high')];
    };
    expect(drawn(1)).toEqual([1]);
    pool.noteClawAt(16, 4);
    // The claw is 6 units off the cub on both axes and still counts as its attack. The cub
    // outlives its row by two frames, and by the third its figure is back in the pool. The entries
    // are evaluated left to right, so `pooled` is read last.
    expect([drawn(), drawn(), drawn(), pool.pooled]).toEqual([[1], [1], [], 1]);
    expect([drawn(2), pool.pooled]).toEqual([[2], 0]);
    pool.noteClawAt(17, 10);
    // A claw 7 units off along x is not taken for this cub's, so it vanishes at once.
    expect(drawn()).toEqual([]);
    pool.dispose();
    expect(minionTemplates()).toEqual([]);
  });

  it('draws the first minions with the figures that were rehearsed, in the look that was compiled', async () => {
    serveShippedFiles();
    const pool = new MinionModels({ ghost: () => CREATURE_ACTORS.blazelion({ cls: 'foe' }) });
    await preloadMinionModels(['blazelion'], 'high');
    const rehearsed = await pool.rehearse(['blazelion', 'phantomfang', 'aquaserpent'], 'high');
    // three.js raises a material's `version` when it is marked for update, so an equal id, version
    // and transparency mean that drawing did not call for a new shader.
    const looks = () =>
      rehearsed.map((figure) =>
        [...materialsIn(figure)].map(({ id, version, transparent }) => [id, version, transparent]),
      );
    const before = looks();
    const fx = [minion(1, 'cub'), minion(2, 'ghost')];
    const { minions } = collectZoneItems({ fighters, fx }, 'high', 0);
    expect([...pool.update(minions, [1, 1], 0, 0.1, 'high')]).toEqual([1, 2]);
    expect(pool.group.children.every((figure) => rehearsed.includes(figure))).toBe(true);
    expect(looks()).toEqual(before);
    pool.dispose();
  });

  it('shows a ghost once its creature has loaded, and gives ghosts up when there is none', async () => {
    serveShippedFiles();
    const { minions } = collectZoneItems({ fighters, fx: [minion(1, 'ghost')] }, 'high', 0);
    const drawnBy = (pool: MinionModels): number => pool.update(minions, [1], 0, 0.1, 'high').size;
    const actor = CREATURE_ACTORS.blazelion({ cls: 'foe' });
    const noGhost = vi.fn(() => undefined);
    const [haunted, broken] = [() => actor, noGhost].map((ghost) => new MinionModels({ ghost }));
    // The haunted pool's actor is still loading, and the broken pool's factory returns nothing.
    expect([drawnBy(haunted), drawnBy(broken)]).toEqual([0, 0]);
    await actor.settled;
    // Two updates but a single call of the factory: the pool remembers that there is no ghost to
    // be had.
    expect([drawnBy(haunted), drawnBy(broken), noGhost.mock.calls.length]).toEqual([1, 0, 1]);
    expect([...materialsIn(actor.root)].map(({ opacity }) => opacity)).toEqual([0.55, 0.55]);
    for (const pool of [haunted, broken]) pool.dispose();
  });

  it('asks for a failed file again only after 90 seconds', async () => {
    vi.useFakeTimers();
    const load = vi.fn(() => Promise.reject(new Error('offline')));
    const loadsAfter = async (ms: number): Promise<number> => {
      vi.advanceTimersByTime(ms);
      requestMinionTemplate('/broken.glb', load);
      // Lets the rejection settle, so the next request meets a finished failure and not a load
      // under way.
      await vi.runAllTimersAsync();
      return load.mock.calls.length;
    };
    // The waits add up: at 89 seconds the request is ignored, at 90 it loads a second time.
    expect([await loadsAfter(0), await loadsAfter(89_000), await loadsAfter(1000)]).toEqual([1, 1, 2]);
  });

  it('walks only once it is born', () => {
    // A moving minion with no attack running, so only `birth` decides between standing and the
    // even blend with walking.
    const weights = (birth: number) =>
      minionClipWeights({ idle: true, walk: true }, { speed: 20, birth, attackLeft: 0, attackLength: 1 });
    expect([weights(0.9), weights(1)]).toMatchObject([
      { idle: 1, walk: 0 },
      { idle: 0.5, walk: 0.5 },
    ]);
  });
});
