// @vitest-environment happy-dom
import { PerspectiveCamera, Vector3 } from 'three';
import { afterEach, describe, expect, it } from 'vitest';
import { setSetting } from '../../kit3d/page/settings';
import { BoomLift } from './boom-lift';
import { CameraRig } from './camera-rig';
import { fitDistance } from './fit';
import { inView, playView, viewZoom } from './view-size';

const STILL = { x: 0, y: 0 };
/**
 * Both super timers are zero, so these foes count only by where they stand.
 */
const foeAt = (x: number, y: number) => ({ x, y, superWindupT: 0, superActiveT: 0 });

/**
 * The window gets its size before the rig is built, with the same proportions as the camera. The
 * last two numbers are the arena's width and depth, whose far corner is tested below.
 */
function rigOn(width = 844, height = 390): CameraRig {
  Object.assign(window, { innerWidth: width, innerHeight: height });
  return new CameraRig(new PerspectiveCamera(36, width / height, 30, 7000), 4000, 2000);
}

/**
 * Runs 60 frames a second, 180 by default, without touching what setCombat was last told.
 */
function settle(rig: CameraRig, focus: { x: number; y: number }, seconds = 3): void {
  for (let frame = 0; frame < seconds * 60; frame++) rig.update(1 / 60, focus, STILL);
}

// The setting outlives a single rig, so it is put back for the tests that follow.
afterEach(() => setSetting('reduceMotion', false));

describe('the fit', () => {
  it.each([
    [0, 0, 0],
    [0.5, 300, -120],
    [-2, -80, 400],
  ])(
    'at yaw %d and offset %d, %d a real camera sees the outermost corner at 97 %%',
    (yaw, offsetX, offsetZ) => {
      const distance = fitDistance({ pitchDeg: 62, yaw, fovDeg: 36, aspect: 2 }, 1200, 560, offsetX, offsetZ);
      const camera = new PerspectiveCamera(36, 2, 1, 1e5);
      // The pitch is measured from the ground but three.js measures this angle from the vertical,
      // hence 90 - 62 = 28 degrees.
      camera.position.setFromSphericalCoords(distance, ((90 - 62) * Math.PI) / 180, yaw);
      camera.lookAt(0, 0, 0);
      camera.updateMatrixWorld();
      const corners = [-600, 600].flatMap((x) => [-280, 280].map((z) => new Vector3(x, 0, z)));
      const extents = corners.map((corner) => {
        // The corner is turned before it is shifted: the rectangle follows the yaw, while the
        // offset stays in world axes.
        const { x, y } = corner
          .applyAxisAngle(new Vector3(0, 1, 0), yaw)
          .add(new Vector3(offsetX, 0, offsetZ))
          .project(camera);
        return Math.max(Math.abs(x), Math.abs(y));
      });
      // Projected coordinates run from -1 to 1 on screen. Comparing the largest extent with 0.97
      // catches both a corner cut off and a camera farther away than it needs to be.
      expect(Math.max(...extents)).toBeCloseTo(0.97, 5);
    },
  );

  it('the fair view ends a margin and a radius beyond the standard view', () => {
    const view = viewZoom(844, 390);
    const edge = view.w / 2 + 80;
    const isSeen = (x: number) => inView(x, 0, { x: 0, y: 0 }, 0, view, 80);
    // Half a unit on either side of the edge pins it down from both directions.
    expect([edge - 0.5, edge + 0.5].map(isSeen)).toEqual([true, false]);
    expect(viewZoom(1024, 1366).zoom).toBeCloseTo(1.28);
  });

  it.each([
    ['a browser zoomed out to a quarter', [5464, 3072], [1366, 768]],
    ['a larger screen of the same shape', [2560, 1440], [1920, 1080]],
  ])('%s shows the same ground', (_, [width, height], [usualWidth, usualHeight]) => {
    // Both pairs keep their proportions, the first at four times the size. Zero digits in the
    // comparisons below allow a difference of less than half a unit.
    const [view, usual] = [playView(width, height), playView(usualWidth, usualHeight)];
    expect(view.w).toBeCloseTo(usual.w, 0);
    expect(view.h).toBeCloseTo(usual.h, 0);
  });

  it('a low strip of a window reaches no farther than the longest phone, and phones see all that is theirs', () => {
    // This shape is 2.5 times as wide as high, while the strip below is 6.4 times. The phone of
    // 844 by 340 stays just under 2.5 and so keeps its full view.
    const longest = playView(1400, 560).w;
    expect(playView(2560, 400).w).toBeLessThanOrEqual(longest);
    expect(playView(844, 340)).toEqual(viewZoom(844, 340));
    expect(playView(390, 844)).toEqual(viewZoom(390, 844));
  });
});

describe('the rig', () => {
  it('lets the focus wander inside the dead zone', () => {
    const rig = rigOn();
    const anchors = [1000, 1020, 1040].map((x) => {
      rig.update(1 / 60, { x, y: 500 }, STILL);
      return rig.anchor.x;
    });
    // The first update places the anchor on the focus. A step of 20 leaves it there; at 40 it
    // follows by 12, so that the focus stays 28 away, at the edge of the zone.
    expect(anchors).toEqual([1000, 1000, 1012]);
  });

  it.each([
    [0, 0],
    [4000, 2000],
    [2000, 1000],
  ])('never loses a hero at %d, %d, whatever pulls at the view', (x, y) => {
    const rig = rigOn();
    rig.closer = true;
    // The foe is far off to one side and below, for the last two places even outside the arena or
    // close to its edge, so its pull competes with keeping the hero in view.
    rig.setCombat({ x, y }, [foeAt(x + 300, y + 800)]);
    settle(rig, { x, y });
    const onScreen = new Vector3(x, 0, y).project(rig.cam);
    expect(Math.max(Math.abs(onScreen.x), Math.abs(onScreen.y))).toBeLessThan(0.75);
  });

  it('tightens with the nearest foe, pulls back at once and closes in smoothly', () => {
    const rig = rigOn();
    const hero = { x: 2000, y: 1000 };
    rig.setCombat(hero, [foeAt(2780, 1000)]);
    expect(rig.fightZoomGoal).toBeCloseTo(0.82);
    settle(rig, hero);
    const near = rig.dbg.dist;
    // Doubling the zoom must carry the camera most of the way out in a single frame. Setting it
    // back may bring it in by less than 5 % in one frame.
    rig.zoom = 2;
    rig.update(1 / 60, hero, STILL);
    const far = rig.dbg.dist;
    rig.zoom = 1;
    rig.update(1 / 60, hero, STILL);
    expect(far).toBeGreaterThan(near * 1.6);
    expect(rig.dbg.dist).toBeGreaterThan(far * 0.95);
  });

  it.each([
    ['sideways', 844, 390],
    ['upright', 390, 844],
  ])('%s, it shows whom one fights, also beside a wall, and then rests', (_position, width, height) => {
    const places = [
      [400, 0],
      [0, -380],
      [0, 220],
      [-250, -250],
    ];
    // At 1980 the hero stands 20 units from the arena's edge, where the view cannot simply move
    // on.
    for (const y of [1000, 1980])
      for (const [aside, ahead] of places) {
        const rig = rigOn(width, height);
        rig.closer = true;
        const hero = { x: 2000, y };
        // The foe is kept inside the arena too. Beside the wall, the place 220 ahead therefore
        // puts it exactly on the hero.
        const foe = foeAt(2000 + aside, Math.min(1980, y + ahead));
        // Eight seconds of frames, with the combat told anew before each one. The distances are
        // kept to show at the end that the camera has come to rest.
        const distances = Array.from({ length: 480 }, () => {
          rig.setCombat(hero, [foe], [foe]);
          rig.update(1 / 60, hero, STILL);
          return rig.dbg.dist;
        });
        for (const [fighter, edge] of [
          [foe, 0.9],
          [hero, 0.75],
        ] as const) {
          const onScreen = new Vector3(fighter.x, 0, fighter.y).project(rig.cam);
          expect(Math.max(Math.abs(onScreen.x), Math.abs(onScreen.y)), `${aside}, ${ahead}`).toBeLessThan(
            edge,
          );
        }
        // Frames 400 and 479 are over a second apart, so a slow drift or a lasting swing would
        // show here.
        expect(distances[479]).toBeCloseTo(distances[400], 0);
      }
  });

  it('between two foes it does not swing when the other one comes nearer', () => {
    const rig = rigOn();
    rig.closer = true;
    const hero = { x: 2000, y: 1000 };
    // The same rig goes through all four situations, each for four seconds, so that the view
    // settles again before it is measured.
    const heroBeside = (left: number, right: number) => {
      const foes = [foeAt(2000 - left, 1000), foeAt(2000 + right, 1000)];
      for (let frame = 0; frame < 240; frame++) {
        rig.setCombat(hero, foes, foes);
        rig.update(1 / 60, hero, STILL);
      }
      return new Vector3(hero.x, 0, hero.y).project(rig.cam).x;
    };
    // A difference of one unit swaps which foe is nearest. A view that followed the nearest alone
    // would jump from side to side.
    expect(Math.abs(heroBeside(300, 301) - heroBeside(301, 300))).toBeLessThan(0.01);
    // A clear difference in distance must still move the view, so ignoring both foes would not
    // pass.
    expect(heroBeside(150, 500) - heroBeside(500, 150)).toBeGreaterThan(0.1);
  });

  it.each([
    [false, true],
    [true, false],
  ])('with reduced motion %s, impulses move the camera: %s; and they all die away', (reduced, moves) => {
    setSetting('reduceMotion', reduced);
    const rig = rigOn();
    const hero = { x: 2000, y: 1000 };
    settle(rig, hero);
    // Cloned, because the camera's position is changed in place.
    const rest = rig.cam.position.clone();
    rig.punch(2);
    rig.shake(5, 0.2);
    rig.kick(4);
    rig.push(1, 0.45);
    rig.event('ko', { x: 2300, y: 1000 });
    // Nine frames, short enough to catch the impulses while they still act; the five seconds
    // further down let them die away.
    settle(rig, hero, 0.15);
    expect(rig.cam.position.distanceTo(rest) > 5).toBe(moves);
    settle(rig, hero, 5);
    expect(rig.cam.position.distanceTo(rest)).toBeLessThan(0.5);
  });

  it('rises over a rock in its way at once, and comes down only after it has stayed clear', () => {
    // At 56 degrees the boom passes 38 units from the rock's centre, inside the 51 that block. At
    // 62 degrees it clears them, so the goal becomes 6.
    const boom = new BoomLift([{ x: 0, y: 150, r: 60 }]);
    boom.update(new Vector3(), 0, 56, 400, 0.1);
    expect(boom.liftGoal).toBeGreaterThan(0);
    const goals = [1, 2, 3, 4, 5].map(() => {
      boom.update(new Vector3(900, 0, 0), 0, 56, 400, 0.1);
      return boom.liftGoal > 0;
    });
    // The hold of 0.4 seconds runs out around the fourth step of 0.1, where rounding decides, so
    // only the third and fifth are checked.
    expect([goals[2], goals[4]]).toEqual([true, false]);
  });
});
