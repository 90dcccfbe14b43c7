/*
 * Checks the map's geometry, timing and rules on plain data, without drawing anything. Cameras are
 * built for given screen sizes and sanctuaries from a seeded random stream, so the expected
 * numbers repeat from run to run. The camera, pinch and island tests go from map to screen and
 * back, and expect the same land under the same point. The pacing test replaces the clock and the
 * frame requests, and the walker tests advance their creatures by hand in small steps.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { Lifetime } from '../../../base/platform/lifetime';
import { lerp } from '../../../game/core/numbers';
import { randomStream } from '../../../game/core/rng';
import { newSaveRecord } from '../../../game/meta/new-save';
import { enterSanctuary } from '../../../game/meta/sanctuary/entering';
import { ISLAND_IDS, ISLANDS, islandCenter } from '../../../game/meta/sanctuary/islands';
import { addFacility } from '../../../game/meta/sanctuary/records';
import { distance, gridOver, grown, type Point } from '../../../game/meta/sanctuary/shapes';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import {
  type Camera,
  centerOfView,
  flyTo,
  focusIsland,
  isOverview,
  overviewBlend,
  showWholeWorld,
  stepFlight,
  toggleOverview,
  updatePanBounds,
  zoomLimits,
  zoomTo,
} from './camera';
import { islandSignAt } from './draw/island-signs';
import { frameFor } from './draw/static-land';
import { pinchOf, pinchTo } from './input/pinch';
import { dropTarget, lockedIslandAt, targetAt } from './input/targets';
import { placeLabels } from './labels/places';
import { frameGap, runPaced } from './pacing';
import { toMap, toScreen, type Walker } from './state';
import { anchorAt, islandBeside, islandToScreen, islandUnder, zoomAround } from './view3d/stands';
import { seedOf, stepWalker, updateWalkers } from './walkers';

/**
 * A fixed time, so that nothing here depends on the real clock.
 */
const NOW = 1_800_000_000_000;
const HQ = { x: 1080, y: 840 };

/**
 * A camera at its home scale with HQ in the middle of the screen. The pan bounds start as zeros
 * and must be worked out before `zoomTo`, which moves the camera within them.
 */
function cameraOf(width: number, height: number): Camera {
  const limits = zoomLimits(width, height);
  const pan = { minX: 0, maxX: 0, minY: 0, maxY: 0 };
  const place = { scale: limits.home, stretch: 1, offsetX: 0, offsetY: 0 };
  const camera = { width, height, ...place, limits, pan, flight: null, isDrawnIn3d: false };
  updatePanBounds(camera);
  zoomTo(camera, limits.home, HQ, { x: width / 2, y: height / 2 });
  return camera;
}

/**
 * A sanctuary just after the first visit. The same seed gives the same one again; the throw also
 * tells the type checker that the map exists.
 */
function visited(seed = 1) {
  const save = newSaveRecord('Robin', 'phone');
  enterSanctuary(save, NOW, randomStream(seed));
  if (!save.sancMap) throw new Error('Entering made no map');
  return save.sancMap;
}

describe('the camera', () => {
  test('keeps to its limits, and the middle of the screen to the world', () => {
    const camera = cameraOf(390, 844);
    expect([camera.limits.home, camera.limits.largest].map((scale) => scale.toFixed(2))).toEqual([
      '0.63',
      '1.30',
    ]);
    // Far beyond the largest scale: the zoom stops there, yet the given land still ends up at x
    // 10.
    zoomTo(camera, 99, HQ, { x: 10, y: 10 });
    expect(camera.scale).toBe(camera.limits.largest);
    expect(toScreen(camera, HQ).x).toBeCloseTo(10);
    // Asks for land far to the west; the middle of the view stops at the edge of the world
    // instead.
    zoomTo(camera, 1, { x: -99_999, y: HQ.y }, { x: 195, y: 422 });
    expect(centerOfView(camera).x).toBeCloseTo(-2100);
  });

  test('blends into the overview, and flies there and back', () => {
    const camera = cameraOf(844, 390);
    // The share is taken of the home scale. Spreading into a copy leaves the camera itself as it
    // was.
    const blendAt = (share: number) => {
      const scale = share * camera.limits.home;
      return [overviewBlend({ ...camera, scale }).toFixed(2), isOverview({ ...camera, scale })];
    };
    // The blend runs while the answer flips: 0.491 and 0.489 both round to half blended, but only
    // the lower one counts as the overview.
    expect([blendAt(0.62), blendAt(0.491), blendAt(0.489), blendAt(0.36)]).toEqual([
      ['0.00', false],
      ['0.50', false],
      ['0.50', true],
      ['1.00', true],
    ]);
    toggleOverview(camera);
    // After 0.3 seconds the flight is still under way; 5 more carry it past its end, where the
    // scale must be exactly the smallest and the flight gone.
    stepFlight(camera, 0.3);
    expect(camera.scale).toBeGreaterThan(camera.limits.smallest);
    stepFlight(camera, 5);
    expect([camera.flight, camera.scale]).toEqual([null, camera.limits.smallest]);
    toggleOverview(camera, HQ);
    // An endless step finishes the flight at once, however long it takes.
    stepFlight(camera, Infinity);
    expect([focusIsland(camera), camera.scale]).toEqual(['earth', camera.limits.home]);
    expect(centerOfView(camera).y).toBeCloseTo(HQ.y);
  });

  test('sees the whole world from higher up on an upright screen, and from flatter on a wide one', () => {
    const stretchFrom = (width: number, height: number) => {
      const camera = cameraOf(width, height);
      toggleOverview(camera);
      stepFlight(camera, Infinity);
      // Checked while stretched: both directions must use the same stretch, or the y would not
      // come back.
      expect(toMap(camera, toScreen(camera, HQ)).y).toBeCloseTo(HQ.y);
      const { stretch } = camera;
      toggleOverview(camera, HQ);
      stepFlight(camera, Infinity);
      return [stretch, camera.stretch];
    };
    // The second number is the stretch after flying home, which must be back at 1.
    expect(stretchFrom(390, 844)).toEqual([1.8, 1]);
    expect(stretchFrom(844, 390)).toEqual([expect.closeTo(0.68), 1]);
  });

  test('tells once that a flight has arrived, also when that starts the next', () => {
    const camera = cameraOf(844, 390);
    const home = vi.fn();
    // Starts another flight from within the arrival of the first. If that arrival then cleared the
    // flight, the second would be lost and `home` never called.
    const next = vi.fn(() => flyTo(camera, HQ, 1, home));
    flyTo(camera, islandCenter('fire'), 1, next);
    for (let frame = 0; frame < 3; frame++) stepFlight(camera, 1);
    expect([next.mock.calls.length, home.mock.calls.length, camera.flight]).toEqual([1, 1, null]);
  });

  test('a pinch keeps the land between the fingers', () => {
    const camera = cameraOf(844, 390);
    const fingers = new Map([
      [7, { x: 300, y: 200 }],
      [9, { x: 400, y: 200 }],
    ]);
    // Taken before the pinch, since the same screen point shows other land afterwards.
    const between = toMap(camera, { x: 350, y: 200 });
    const pinch = pinchOf(camera, fingers);
    const before = camera.scale;
    // The fingers go from 100 to 150 px apart, hence the factor 1.5, and their middle moves from
    // (350, 200) to (375, 100), where the land must follow.
    fingers.set(7, { x: 300, y: 100 }).set(9, { x: 450, y: 100 });
    if (pinch) pinchTo(camera, pinch, fingers);
    expect(camera.scale / before).toBeCloseTo(1.5);
    expect(toScreen(camera, between)).toEqual({ x: expect.closeTo(375), y: expect.closeTo(100) });
  });
});

describe('the pace', () => {
  // Clock, globals and spies are shared, so they are put back even if a test fails.
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  test('follows what the player does', () => {
    // Nothing moves and the last input was 9 seconds ago, which gives the longest gap. Each other
    // case changes one fact.
    const idle = { isHandled: false, isLively: false, msSinceInput: 9000 };
    const cases = [
      idle,
      { ...idle, msSinceInput: 2999 },
      { ...idle, isLively: true },
      { ...idle, isHandled: true },
    ];
    // Milliseconds between frames: 66 at rest, 33 shortly after input or while something is
    // lively, and none while the map is handled.
    expect(cases.map(frameGap)).toEqual([66, 33, 33, 0]);
  });

  test('a failed frame costs itself alone, waking ends a pause at once, and leaving ends all', () => {
    vi.useFakeTimers();
    // A frame becomes a timer of 1 ms on the fake clock, so the count of timers at the end
    // includes frames still waiting.
    vi.stubGlobal('requestAnimationFrame', (frame: FrameRequestCallback) =>
      setTimeout(() => frame(Date.now()), 1),
    );
    vi.stubGlobal('cancelAnimationFrame', clearTimeout);
    // The failing frame below is reported as an error, which would clutter the test output.
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const lifetime = new Lifetime('test');
    let frames = 0;
    const wake = runPaced(lifetime, () => {
      frames += 1;
      // Only the first frame fails; the second must come all the same.
      if (frames === 1) throw new Error('lost');
      return 66;
    });
    // Long enough for two frames, but still within the pause of 66 ms that the second one asked
    // for.
    vi.advanceTimersByTime(62);
    expect(frames).toBe(2);
    wake();
    // Waking twice must bring one frame, not two.
    wake();
    vi.advanceTimersByTime(1);
    expect(frames).toBe(3);
    lifetime.end();
    // Waking after the end must start nothing, and no timer may remain.
    wake();
    vi.advanceTimersByTime(500);
    expect([frames, vi.getTimerCount()]).toEqual([3, 0]);
  });

  test('the kept picture of the land never outgrows its memory', () => {
    for (const [width, height] of [
      [390, 844],
      [1440, 900],
      [2560, 1440],
    ]) {
      const { margin, pixelRatio } = frameFor(width, height, 2);
      // Pixels of the picture with its margin on all sides, at the pixel ratio squared. The one
      // extra pixel allows for rounding.
      expect((width + 2 * margin) * (height + 2 * margin) * pixelRatio ** 2).toBeLessThanOrEqual(8_400_001);
    }
    // A small screen needs about 3.3 million pixels, well below the limit, so it keeps the full
    // margin and ratio.
    expect(frameFor(844, 390, 2)).toEqual({ margin: 160, pixelRatio: 2 });
  });
});

describe('the walkers', () => {
  // One stream for all walker tests: each draw shifts those that follow, in later tests too.
  const chance = randomStream(3);
  /** The activities of the next rounds, each with the way there. */
  function rounds(facility: Facility, walker: Walker, count: number): string[] {
    const seen: string[] = [];
    while (seen.length < count) {
      const before = walker.stepCount;
      stepWalker(walker, facility, 0.1, chance);
      // A higher count means that a new step has begun. What is done on the way stands before the
      // arrow and what is done on arrival after it; either may be empty.
      if (walker.stepCount > before) seen.push(`${walker.activity}>${walker.step?.activity}`);
    }
    return seen;
  }

  test('do the work of their facility, in its order', () => {
    const map = visited();
    const shrine = addFacility(map, 'gemshrine', { x: 900, y: 700 }, { assignedUids: ['a'] });
    const gate = addFacility(map, 'explorergate', { x: 1300, y: 700 }, { assignedUids: ['b'] });
    const [gatherer, scout] = updateWalkers([], [shrine, gate], NOW, chance);
    // Three steps make a round, and the fourth is the first again. The scout below has four, so it
    // is asked for five.
    expect(rounds(shrine, gatherer, 4)).toEqual(['>gather', 'carry>', '>loot', '>gather']);
    expect(rounds(gate, scout, 5)).toEqual(['>enter', '>away', '>exit', '>loot', '>enter']);
  });

  test('follow their facilities: builders come and go with the work, and a moved creature changes its job', () => {
    const map = visited();
    const [hq] = map.facilities;
    // Still being built for another second, which is what calls the builders.
    const lab = addFacility(map, 'research', { x: 800, y: 700 }, { constructEnd: NOW + 1000 });
    hq.assignedUids = ['a', 'b'];
    const walkers = updateWalkers([], map.facilities, NOW, chance);
    // Builders have no uid, so their job is shown instead.
    expect(walkers.map(({ uid, job }) => uid ?? job)).toEqual(['a', 'b', 'build', 'build']);
    const [left, right] = walkers.slice(2);
    stepWalker(left, lab, 0.1, chance);
    stepWalker(right, lab, 0.1, chance);
    // Opposite signs: the two builders head for different sides of the building.
    expect(Math.sign(left.targetX - lab.x)).toBe(-Math.sign(right.targetX - lab.x));

    // One creature moves over to the lab as its construction ends, so both builders must go.
    Object.assign(hq, { assignedUids: ['b'] });
    Object.assign(lab, { assignedUids: ['a'], constructEnd: null });
    const later = updateWalkers(walkers, map.facilities, NOW, chance);
    expect(later.map(({ uid, job }) => [uid, job])).toEqual([
      ['b', 'coins'],
      ['a', 'research'],
    ]);
    // The very same object: a creature that keeps its job is not created anew and goes on from
    // where it was.
    expect(later[0]).toBe(walkers[1]);
    // Worked out by hand from the character codes, 99 for c and 49 for 1.
    expect(seedOf('c1')).toBeCloseTo((99 * 31 + 49) / 9973);
  });
});

describe('what a tap means', () => {
  test('the building in front, then decorations, obstacles and locked land', () => {
    const map = visited();
    const [hq] = map.facilities;
    // Only the headquarters and the obstacles of plots remain, so nothing placed at random gets in
    // the way of the taps.
    map.facilities = [hq];
    map.obstacles = map.obstacles.filter(({ plotId }) => plotId);
    const lab = addFacility(map, 'research', { x: hq.x + 20, y: hq.y + 60 });
    map.decor.push({ n: 'pond', x: 1400, y: 800, w: 120 });
    const flat = { isDrawnIn3d: false };
    const kindAt = (x: number, y: number) => targetAt(map, { x, y }, flat)?.kind;
    // The point is equally far from both buildings, so nearness cannot decide; the lab wins
    // because it stands 60 units lower.
    expect(targetAt(map, { x: hq.x + 10, y: hq.y + 30 }, flat)).toEqual({ kind: 'facility', facility: lab });
    expect([kindAt(1400, 740), kindAt(635, 889), kindAt(700, 860), kindAt(1250, 700)]).toEqual([
      'decoration',
      'obstacle',
      'lockedPlot',
      undefined,
    ]);
    // The 3D building has a higher roof.
    const roof = { x: hq.x, y: hq.y - 140 };
    expect([targetAt(map, roof, flat), targetAt(map, roof, { isDrawnIn3d: true })?.kind]).toEqual([
      null,
      'facility',
    ]);
    expect([lockedIslandAt(map, islandCenter('fire')), lockedIslandAt(map, hq)]).toEqual(['fire', undefined]);
    // Once owned, the same point has nothing left to buy.
    map.islands.fire = { owned: true };
    expect(lockedIslandAt(map, islandCenter('fire'))).toBeUndefined();
  });

  test.each([1, 4, 9, 16, 25])(
    'every obstacle of new sanctuary %i can be reached, and every building',
    (seed) => {
      const map = visited(seed);
      // Taps in a grid over a square, spaced a quarter of the reach: 40 gives one every 10 units,
      // over 80 by 80.
      const tappedAround = (spot: Point, reach: number) =>
        gridOver(grown({ x0: spot.x, y0: spot.y, x1: spot.x, y1: spot.y }, reach), reach / 4).map((at) =>
          targetAt(map, at, { isDrawnIn3d: true }),
        );
      const atHome = map.obstacles.filter(({ art, isl, cleared }) => !art && !isl && !cleared);
      // Collects the obstacles that no tap in the grid finds. Comparing this list with an empty
      // one makes a failure show which they are.
      const lost = atHome.filter(
        ({ id, x, y }) =>
          !tappedAround({ x, y }, 40).some((target) => target?.kind === 'obstacle' && target.id === id),
      );
      expect(lost).toEqual([]);
      for (const facility of map.facilities)
        expect(tappedAround(facility, 40)).toContainEqual({ kind: 'facility', facility });
    },
  );

  test('a creature is dropped at the nearest facility, if one is near', () => {
    const { facilities } = visited();
    const [hq] = facilities;
    const near = { ...hq, id: 99, x: hq.x + 60 };
    // 20 units from the copy and 40 from the headquarters: both are within reach, and the nearer
    // wins.
    expect(dropTarget([hq, near], { x: hq.x + 40, y: hq.y })).toBe(near);
    // One unit beyond the reach of 75.
    expect(dropTarget([hq], { x: hq.x + 76, y: hq.y })).toBeUndefined();
  });
});

test('the whole world fits a screen that has turned, and each island answers where the 3D view shows it', () => {
  for (const { width, height, iceIsNamedAt } of [
    { width: 844, height: 390, iceIsNamedAt: { x: 106, y: 226 } },
    { width: 390, height: 844, iceIsNamedAt: { x: 56, y: 390 } },
    { width: 360, height: 640, iceIsNamedAt: { x: 51, y: 328 } },
    { width: 768, height: 1024, iceIsNamedAt: { x: 101, y: 708 } },
  ]) {
    const camera = { ...cameraOf(width, height), isDrawnIn3d: true };
    showWholeWorld(camera);
    for (const id of ISLAND_IDS) {
      // The middle of each island must keep away from the edges of the screen, with most room at
      // the top.
      const { x, y } = islandToScreen(camera, id, islandCenter(id));
      expect(x > 40 && x < width - 40 && y > 64 && y < height - 20, `${id} at ${width}`).toBe(true);
      const coast = ISLANDS[id].outline.map((corner) => islandToScreen(camera, id, corner));
      // Just inside the coast, 95 percent of the way from the middle to each corner, since the
      // outline itself could go either way.
      const answers = coast.map((corner) =>
        islandUnder(camera, { x: lerp(x, corner.x, 0.95), y: lerp(y, corner.y, 0.95) }),
      );
      // The set folds equal answers together, so a single wrong one shows up as a second entry.
      expect(new Set(answers), `${id} at ${width}`).toEqual(new Set([id]));
    }
    const storm = islandToScreen(camera, 'storm', islandCenter('storm'));
    // A copy, because the checks of the signs below still need the view of the whole world.
    const closer = { ...camera };
    for (let turn = 0; turn < 20; turn++)
      zoomAround(closer, 1.1 * closer.scale, anchorAt(closer, storm), storm);
    // It has moved to its place on the map meanwhile, and still lies under the pointer.
    expect(distance(toMap(closer, storm), islandCenter('storm')), `at ${width}`).toBeLessThan(5);
    expect(islandSignAt(camera, visited(), iceIsNamedAt)).toBe('ice');
    // Open sea at the lower left: neither a sign nor a nearby island may answer there.
    const corner = { x: 5, y: height - 5 };
    expect(islandSignAt(camera, visited(), corner)).toBeUndefined();
    expect(islandBeside(camera, corner)).toBeUndefined();
  }
});

test('labels keep clear of each other and of the other buildings', () => {
  // By default this label covers x 60 to 140 and y 100 to 120, just under its building.
  const wish = {
    x: 100,
    below: 100,
    top: 20,
    width: 80,
    height: 20,
    art: { x0: 60, x1: 140, y0: 20, y1: 96 },
  };
  // Its building starts at x 150, clear of the first label with its margin. Its own label would
  // overlap the first one, so it drops by the height of 20 plus 3, to 123.
  const beside = { ...wish, x: 150, art: { x0: 150, x1: 190, y0: 20, y1: 96 } };
  // This building fills y 104 to 396 and blocks all four places around the lower edge. The next
  // one lies above: 20 - 20 - 4 = -4.
  const under = { ...wish, x: 100, below: 400, top: 104, art: { x0: 60, x1: 140, y0: 104, y1: 396 } };
  expect(placeLabels([wish], 4)).toEqual([100]);
  // Just below is taken, so the second goes one further down.
  expect(placeLabels([wish, beside], 4)).toEqual([100, 123]);
  // Another building stands below, so the name moves above its own.
  expect(placeLabels([wish, under], 4)[0]).toBe(-4);
});
