// @vitest-environment happy-dom
import { existsSync } from 'node:fs';
import { Color, Group, Light, PerspectiveCamera, Scene } from 'three';
import { afterEach, describe, expect, it } from 'vitest';
import { addZone } from '../../../game/sim/effects/zones';
import { beginFit, endFit, fitPoint, HitFit, projectileFit } from './fit/hit-fit';
import { EFFECT_SHEET_PATH } from './particles/atlas';
import { EffectBudget } from './particles/emitter';
import { stageMove } from './testing/effects-driver';
import { shownSprites, shownStones } from './testing/shown';
import { VfxSystem } from './vfx-system';

/**
 * Checks VfxSystem and its parts without a graphics card: budgets, particle lives, hit fitting,
 * spikes, ice, zone discs and disposal. The tests feed in fixed time steps and read back counts,
 * or the packed instance data through the shown helpers. An update of 0 packs a frame without
 * letting time pass.
 */
const RED = new Color(1, 0, 0);
const system = () => new VfxSystem(new Group());

// The hit fit and the class on the document outlive a test, so a leftover of either would change
// the results of the next one.
afterEach(() => {
  endFit();
  document.documentElement.classList.remove('mv-rm');
});

it('ships the picture of the atlas', () => {
  expect(existsSync(`public${EFFECT_SHEET_PATH}`)).toBe(true);
});

describe('budgets', () => {
  it.each([
    ['high', 1, 30, [3000, 1500, 500, 700, 900, 600]],
    ['low', 1, 14, [900, 450, 150, 210, 270, 180]],
    ['medium', 0.6, 13, [990, 495, 165, 231, 297, 198]],
  ] as const)('%s at power %d', (tier, power, count, limits) => {
    const vfx = system();
    vfx.powerK = power;
    vfx.quality = tier;
    expect(vfx.count(30)).toBe(count);
    // Even a tenth of a particle gives one, at each of these tiers, so a small effect does not
    // vanish.
    expect(vfx.count(0.1)).toBe(1);
    expect(vfx.buffers.map(({ limit }) => limit)).toEqual(limits);
  });

  it('grants priority requests half as much again, and counts what it refuses', () => {
    const budget = new EffectBudget();
    budget.used = 250;
    // From 250, a plain request for 30 gets 10 and so stops at 260; the other 20 are counted as
    // dropped. The priority request after it still gets its full 30.
    expect([budget.take(30, false), budget.take(30, true), budget.totalDropped]).toEqual([10, 30, 20]);
  });

  it('drops decoration first, then key particles, and still draws the body of a shot', () => {
    const vfx = new VfxSystem(new Group(), 'low');
    const flood = () => {
      for (let left = 4000; left > 0; left--) vfx.sprite('spark_05', 0, 0, 9).life(1).go();
      return vfx.add.count;
    };
    expect(flood()).toBe(900);
    // Priority lifts the low tier's 900 to the 3000 that the high tier has.
    vfx.setPriority(true);
    expect(flood()).toBe(3000);
    vfx.setPriority(false);
    // A sprite without a life goes into the separate buffer for bodies, so it finds room although
    // the other one is full.
    vfx.sprite('flare_01', 0, 0, 9).go();
    expect(vfx.bodiesAdd.count).toBe(1);
  });
});

describe('particles', () => {
  it('bounce off the ground, and end in the order of their lives without changing places', () => {
    const vfx = system();
    vfx.emit({ x: 1, z: 1, vz: -100, life: 1, startSize: 5 });
    vfx.emit({ x: 2, life: 0, startSize: 5 });
    vfx.emit({ x: 3, life: 1, startSize: 5 });
    vfx.emit({ x: 4, life: 1, startSize: 5 });
    vfx.update(0.1);
    vfx.update(0.1);
    const shown = shownSprites(vfx.add);
    // The particle with no life is gone, and the others keep their order. Filling the gap with the
    // last one would give 1, 4, 3.
    expect(shown.map(({ x }) => x)).toEqual([1, 3, 4]);
    expect(shown[0].height).toBeCloseTo(3);
  });

  it('that are puffs stay opaque and shrink away, where others break up or fade', () => {
    const vfx = system();
    vfx.sprite('smoke_05', 0, 0, 9).solid().life(1).size(40).alpha(0.6).go();
    // Looks at half and at 0.95 of the life: full size first, then less than a quarter of it, at
    // the same alpha.
    const looks = [0.5, 0.45].map((dt) => {
      vfx.update(dt);
      return shownSprites(vfx.norm)[0];
    });
    expect(looks.map(({ alpha }) => alpha)).toEqual([expect.closeTo(0.6), expect.closeTo(0.6)]);
    expect(looks[0].size).toBeCloseTo(40);
    expect(looks[1].size).toBeLessThan(10);
  });

  it('of one frame do not pile up while the view is held still', () => {
    const vfx = system();
    for (let frame = 0; frame < 5; frame++) {
      vfx.sprite('flare_01', 0, 0, 9).size(9).go();
      vfx.boltsAdd.span(0, 0, 9, 50, 0, 9).bolt(4, 4, RED);
      vfx.update(0);
    }
    // One sprite and the 13 pieces of one bolt, not five times as many.
    expect([vfx.bodiesAdd.layer.count, vfx.boltsAdd.layer.count]).toEqual([1, 13]);
  });

  it('point along a heading as the camera sees it, and are not emitted out of its sight', () => {
    const vfx = system();
    const camera = new PerspectiveCamera();
    camera.position.set(500, 500, 0);
    camera.lookAt(0, 0, 0);
    vfx.setView(camera);
    // From the larger x, the smaller x is up the screen and the smaller y is to the right.
    for (const heading of [Math.PI, -Math.PI / 2])
      vfx.sprite('slash_02', 0, 0, 9).size(9).point(heading).go();
    // Far outside the view, so it must add no third turn to the list below.
    vfx.sprite('slash_02', 0, 5000, 9).size(9).go();
    vfx.update(0);
    expect(shownSprites(vfx.bodiesAdd).map(({ turn }) => turn)).toEqual([
      expect.closeTo(0),
      expect.closeTo(-Math.PI / 2),
    ]);
  });
});

describe('the hit fitting', () => {
  it.each([
    ['all round', true, undefined, [120, 240]],
    ['across the axis only', false, undefined, [120, 220]],
    ['by a warp', true, [3, 0.5, 7], [105, 267]],
  ] as const)('scales %s', (_name, isotropic, warp, expected) => {
    // The point lies 10 across and 20 along the axis, which runs in y. All round, both double;
    // across only, just the 10 does. The warp gives 0.5 * 10 = 5 across and 3 * 20 + 7 = 67 along.
    beginFit(2, { x: 100, y: 200 }, Math.PI / 2, isotropic, warp);
    fitPoint(110, 220);
    expect([HitFit.outX, HitFit.outY]).toEqual(expected.map((value) => expect.closeTo(value)));
  });

  it("prefers the row of a shot's stage", () => {
    expect(projectileFit('briarblade', 'x', true, 2)).not.toEqual(projectileFit('briarblade', 'x', true, 0));
    expect(projectileFit('aquaserpent', 'x', true, 2)).toEqual([0.294, 0.589]);
    // Every plain object inherits a 'constructor', so a careless lookup would find something here;
    // an unknown species must get the neutral fit.
    expect(projectileFit('constructor', 'x', false, 0)).toEqual([1, 1]);
  });
});

it('lets a spike wait, rise, sink, and then shed debris', () => {
  const vfx = system();
  vfx.spikes.add({ x: 0, y: 0, radius: 9, height: 90, color: RED, delay: 0.3 });
  const heightAfter = (seconds: number) => {
    vfx.update(seconds);
    return vfx.spikes.spikes.pool.items[0].height;
  };
  // The looks fall at 0.29, 0.43, 0.93 and 1.23 s: still waiting, shot past its height of 90,
  // settled, and sinking.
  expect([0.29, 0.14, 0.5, 0.3].map(heightAfter).map(Math.round)).toEqual([0, 100, 90, 51]);
  vfx.update(0.13);
  expect([vfx.spikes.spikes.pool.count, vfx.spikes.crystalShards.pool.count]).toEqual([0, 1]);
  // Its zone is over before it could rise.
  vfx.spikes.add({ x: 0, y: 0, radius: 9, height: 90, color: RED, delay: 0.3, hold: -0.4 });
  vfx.update(0.29);
  // The one shard is left from the first spike; the second went without shedding any.
  expect([vfx.spikes.spikes.pool.count, vfx.spikes.crystalShards.pool.count]).toEqual([0, 1]);
});

it('draws far ice before near ice, that of one frame once, and lets the rest sink back', () => {
  const { ice } = system();
  ice.add({ x: 0, y: 300, size: 20, seed: 0 }, 1);
  // Without a duration the stone lasts for a single update, so 200 is missing from the second look
  // on.
  ice.add({ x: 0, y: 200, size: 20, seed: 1 });
  ice.add({ x: 0, y: 100, size: 20, seed: 2 }, 1);
  const shownAfter = (seconds: number) => {
    ice.update(seconds);
    return shownStones(ice.layer).map(({ y }) => y);
  };
  // The smaller y is the farther and comes first, although it was added last.
  expect([0.5, 0.1, 0.3].map(shownAfter)).toEqual([
    [100, 200, 300],
    [100, 300],
    [100, 300],
  ]);
  // At 0.9 of its second the stone is already sinking, before it leaves the list.
  expect(ice.pool.items[0].growth).toBeLessThan(0.9);
  expect(shownAfter(0.2)).toEqual([]);
});

it("keeps a zone's disc while it is listed and fades it after, at once with reduced motion", () => {
  const { state, hero } = stageMove('mudgolem', 'attack', 0, 300);
  addZone(state, hero, 'field', { r: 90, t: 3 });
  // One of the zone's three seconds has passed.
  state.effects[0].t = 2;
  const discs = (vfx: VfxSystem) =>
    [state.effects, state.effects, [], []].map((effects, frame) => {
      vfx.effects(effects, 0.1 * frame, state.fighters);
      return vfx.zones.layer.count;
    });
  // Listed for two frames, fading in the third, gone in the fourth. Reduced motion skips the
  // fading frame.
  expect(discs(system())).toEqual([1, 1, 1, 0]);
  document.documentElement.classList.add('mv-rm');
  expect(discs(system())).toEqual([1, 1, 0, 0]);
});

it('shows dangerous ground for one frame, with the zones', () => {
  const vfx = system();
  vfx.zones.dangers.add(0, 0, 20, new Color(), { cover: 1, foes: true });
  // The danger is added once, before the first call, so the second must find nothing left of it.
  const shown = [0, 1].map((clock) => {
    vfx.effects([], clock, []);
    return vfx.zones.layer.count;
  });
  expect(shown).toEqual([1, 0]);
});

it('takes its light and its delayed steps along when it ends', () => {
  const scene = new Scene();
  const vfx = new VfxSystem(scene);
  const { hero } = stageMove('blazelion', 'super', 0, 300);
  // The cast has to leave both a light and waiting steps behind, or the zeros after dispose would
  // prove nothing.
  vfx.supers.cast({ idx: 0, x: 0, y: 0 }, hero);
  expect(vfx.supers.light).toBeInstanceOf(Light);
  expect(vfx.supers.pending).toBeGreaterThan(0);
  vfx.dispose();
  expect([scene.children.length, vfx.supers.pending]).toEqual([0, 0]);
});
