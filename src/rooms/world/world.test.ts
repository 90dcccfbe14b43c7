// @vitest-environment happy-dom
import { existsSync } from 'node:fs';
import { OrthographicCamera, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { groundArt } from '../../base/ui/art/ground-art';
import { TAU, times } from '../../game/core/numbers';
import { entriesOf } from '../../game/core/records';
import { EVENT_DEFS } from '../../game/meta/world/events';
import { REGIONS } from '../../game/meta/world/regions';
import { TIMED_ARENAS } from '../../game/meta/world/timed-arenas';
import { WHEEL_SLICES } from '../../game/meta/world/wheel';
import { layoutControls } from '../../stage/match3d/input/control-layout';
import { aimCamera } from '../../stage/viewers/explore/camera';
import { obstacleArt, pickupArt, TILT } from '../../stage/viewers/protocol/explore-art';
import { fadeCovers } from './walk/draw/covers';
import { fitPlan } from './walk/draw/creature-art';
import { pointerPlace } from './walk/draw/pointer';
import { project } from './walk/state';
import { landingAngle } from './wheel/dial';
import { sliceText } from './wheel/slices';

// Checks that separately written parts agree: the canvas projection with the 3D camera, the
// pointer and the fading covers with the control layout, the landing angle with the way the dial
// is painted, and the tables of places and slices with their pictures and texts. The tests build
// small plain states by hand instead of opening a walk or a wheel. The picture check reads the
// real public folder, relative to where the tests are started.
it.each([
  [640, 360],
  [844, 340],
  [360, 640],
  [1023, 767],
  [1440, 900],
])('at %d x %d the canvas and the 3D view put a spot on the same pixel', (width, height) => {
  // Fractions, so that rounding in just one of the two projections would show.
  const cam = { x: 412.5, y: 1203.25 };
  const camera = new OrthographicCamera();
  aimCamera(camera, cam, width, height);
  for (const spot of [cam, { x: 0, y: 0 }, { x: 700, y: 1500 }]) {
    // The walk's y is depth on the 3D ground, hence z here, with a height of 0.
    const seen = new Vector3(spot.x, 0, spot.y).project(camera);
    const drawn = project({ cam, tilt: Math.cos(TILT), view: { width, height } }, spot);
    // Turns the camera's range of -1 to 1 into pixels: 0 at a width of 640 is 320. The line below
    // flips y, which grows upwards in the camera's range.
    expect(((seen.x + 1) * width) / 2).toBeCloseTo(drawn.x, 3);
    expect(((1 - seen.y) * height) / 2).toBeCloseTo(drawn.y, 3);
  }
});

it.each([
  [640, 360],
  [844, 390],
  [360, 640],
  [1440, 900],
])('at %d x %d the pointer to a pickup lies over no control, panel or walker', (width, height) => {
  const controls = layoutControls(width, height, { offsets: null });
  // Where measureView puts the exit with a growth of 1 and no device edges: y is 24 + 18 = 42.
  const exit = { x: 32, y: 42, r: 20 * controls.s };
  const panel = { halfWidth: 85 * controls.s, bottom: 24 + 70 * controls.s };
  const stick = { ...controls.move, r: controls.baseR };
  const walker = { x: width / 2, y: height / 2, r: 40 };
  const reach = 17 * controls.s;
  // 126 steps of 0.05 reach 6.25 radians, just short of a full turn, so targets lie in every
  // direction.
  const farAway = times(126, (step) => ({
    x: width / 2 + 1500 * Math.cos(0.05 * step),
    y: height / 2 + 1500 * Math.sin(0.05 * step),
  }));
  // These targets are on the screen, but beneath the exit, the stick and the panel.
  const covered = [exit, stick, { x: width / 2 - 30, y: panel.bottom - 10 }];
  for (const target of [...farAway, ...covered]) {
    const at = pointerPlace({ width, height, safeBottom: 0, controls, exit }, target, panel, stick);
    for (const { x, y, r } of [exit, stick, walker])
      expect(Math.hypot(at.x - x, at.y - y)).toBeGreaterThan(r + reach);
    // Being clear of the panel on one axis is enough: beside it or below it.
    const isBeside = Math.abs(at.x - width / 2) > panel.halfWidth + reach;
    expect(isBeside || at.y > panel.bottom + reach).toBe(true);
    expect(at.x > reach && at.x < width - reach && at.y > reach && at.y < height - reach).toBe(true);
  }
});

it('the panel and the stick let a chest through softly, but never while a thumb holds the stick', () => {
  const [width, height] = [390, 844];
  const controls = layoutControls(width, height, { offsets: null });
  const view = { width, height, controls, pixelRatio: 1, safeTop: 0, safeBottom: 0, growth: 1 };
  const chest = { x: width / 2, y: 40, r: 22, kind: 'chest', taken: false } as const;
  // With the camera at the middle of the view and a tilt of 1, ground and screen coordinates are
  // the same, so a chest can be placed straight under a control.
  const walk = {
    ...{ covers: { panel: 1, stick: 1, at: Number.NEGATIVE_INFINITY }, t: 0, tilt: 1, roamers: [] },
    ...{ chests: [{ ...chest }], cam: { x: width / 2, y: height / 2 } },
    view: { ...view, exit: { x: 32, y: 42, r: 20 } },
  };
  // Each call changes the same walk and carries its covers over, so the order of the expectations
  // below matters.
  const shown = (changes: object = {}) => {
    fadeCovers(Object.assign(walk, changes), { halfWidth: 80, top: 20, bottom: 70 });
    return [walk.covers.panel, walk.covers.stick].map((opacity) => Math.round(10 * opacity) / 10);
  };
  // The first look jumps straight to the goal, as the last one was endlessly long ago.
  expect(shown()).toEqual([0.3, 1]);
  const underStick = [{ ...chest, ...controls.move }];
  // In 0.1 seconds each cover moves by 0.4: the panel from 0.3 to 0.7, the stick from 1 to 0.6.
  expect(shown({ chests: underStick, t: 0.1 })).toEqual([0.7, 0.6]);
  expect(shown({ t: 1 })).toEqual([1, 0.3]);
  const knob = { x: 0, y: 0 };
  // No time has passed since the last call, yet the stick is back at once, without a fade.
  expect(shown({ stick: { pointerId: 1, origin: knob, knob, deflection: knob } })).toEqual([1, 1]);
  expect(shown({ stick: undefined, chests: [{ ...underStick[0], taken: true }], t: 2 })).toEqual([1, 1]);
});

it('every place has its pictures', () => {
  const ofPlace = (id: string, kinds: readonly string[]) => [
    groundArt(id),
    `assets/loading/maps/region_${id}.webp`,
    ...kinds.map(obstacleArt),
  ];
  const paths = [
    ...entriesOf(REGIONS).flatMap(([id, { obstacle, clutter }]) => [
      ...ofPlace(id, [...obstacle, ...clutter]),
      `assets/worlds/${id}.webp`,
      `assets/worlds/cards/${id}.jpg`,
    ]),
    ...entriesOf(TIMED_ARENAS).flatMap(([id, { obstacle, pickup }]) => [
      ...ofPlace(id, [obstacle]),
      pickupArt(pickup),
      `models/pickups/${pickup}.glb`,
    ]),
    ...entriesOf(EVENT_DEFS).flatMap(([id, { art }]) => [art, `assets/worlds/events/${id}.webp`]),
  ];
  // Comparing lists makes a failure name the pictures that are absent.
  expect(paths.filter((path) => !existsSync(`public/${path}`))).toEqual([]);
});

it('every slice of the wheel has its text', () => {
  // A text that still begins with its key's prefix has found no words.
  expect(WHEEL_SLICES.map(sliceText).filter((text) => text.startsWith('events.'))).toEqual([]);
});

it.each([12, 8, 4])('a wheel of %d stops with the middle of the drawn sector at the top', (sectors) => {
  for (let sector = 0; sector < sectors; sector++) {
    const angle = landingAngle(sector, sectors, 9);
    // Angles grow clockwise from the right, so a sine of -1 is the top. Sector 0 of 4 lands at
    // 0.625 of a turn, and its middle adds 0.125, which makes 0.75.
    expect(Math.sin(angle + ((sector + 0.5) * TAU) / sectors)).toBeCloseTo(-1, 6);
    expect(Math.floor(angle / TAU)).toBe(9);
  }
});

it('a still takes the area, the middle and the feet of the painted art', () => {
  // The areas are 0.64 and 0.16, so the scale is the root of a quarter, 0.5. The middle goes from
  // 0.5 to 0.4 and the feet from 0.8 to 0.9.
  const { k, ox, oy } = fitPlan({ l: 0.1, r: 0.9, t: 0, b: 0.8 }, { l: 0.2, r: 0.6, t: 0.5, b: 0.9 });
  expect([k, ox + 0.5 * k, oy + 0.8 * k]).toEqual([0.5, 0.4, 0.9].map((share) => expect.closeTo(share)));
});
