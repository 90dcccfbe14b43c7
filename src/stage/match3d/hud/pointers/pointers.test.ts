// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { avoidHudRects, edgePoint, screenBearing } from './edge-frame';
import { pickTargets } from './foe-arrows';
import { type Arc, addArc } from './hit-arcs';

/**
 * The centre is the middle of an 844 by 390 screen. The frame's own middle lies lower, at 213,
 * because its top is set in further than its bottom.
 */
const FRAME = { left: 44, top: 96, right: 800, bottom: 330 };
const CENTRE = { x: 422, y: 195 };

test('an arrow sits where its ray leaves the frame, on the far side for what is behind the camera', () => {
  expect(edgePoint(CENTRE, 0, FRAME)).toEqual({ x: 800, y: 195 });
  // Up and to the right the top edge is nearer, 99 pixels away against 378 to the side, so x moves
  // by the same 99, from 422 to 521.
  expect(edgePoint(CENTRE, -Math.PI / 4, FRAME)).toEqual({ x: expect.closeTo(521), y: expect.closeTo(96) });
  expect(screenBearing({ x: 900, y: 195, ok: false }, { width: 844, height: 390 })).toBeCloseTo(Math.PI);
});

test('an arrow slides off a button to the nearest free place, or stays when there is none', () => {
  const button = { left: 760, top: 190, right: 820, bottom: 250 };
  expect(avoidHudRects({ x: 800, y: 200 }, [button], FRAME, 24)).toEqual({ x: 800, y: 165.5 });
  // The second box rules out 165.5 and adds 194.5, which still touches the button. Its other
  // place, 65.5, is above the frame, so 274.5 is left.
  expect(avoidHudRects({ x: 800, y: 200 }, [button, { ...button, top: 90, bottom: 170 }], FRAME, 24).y).toBe(
    274.5,
  );
  // Both places beside this box, -24.5 and 414.5, fall outside the frame.
  expect(avoidHudRects({ x: 800, y: 200 }, [{ ...button, top: 0, bottom: 390 }], FRAME, 24).y).toBe(200);
});

test.each([
  [0.3, 1],
  [0.5, 2],
])('foes %f rad apart get %i arrows, the nearer first', (apart, arrows) => {
  // Listed second on purpose, so that only sorting by distance can bring it to the front.
  const near = { x: 300, y: 0 };
  const targets = pickTargets(
    { x: 0, y: 0 },
    [{ x: 500 * Math.cos(apart), y: 500 * Math.sin(apart) }, near],
    3,
  );
  expect(targets).toHaveLength(arrows);
  expect(targets[0]).toBe(near);
});

test('close blows share an arc, even across the half turn; a fourth side replaces the oldest', () => {
  const arcs: Arc[] = [
    { angle: 3, age: 0.2 },
    { angle: 1, age: 0.5 },
    { angle: -1, age: 0.1 },
  ];
  // From 3 to -3 is about 0.28 across the half turn, and half of that added to 3 gives pi.
  addArc(arcs, -3);
  expect(arcs[0]).toEqual({ angle: expect.closeTo(Math.PI), age: 0 });
  // 0 is a full radian from both 1 and -1, too far to merge, so the arc aged 0.5 goes.
  addArc(arcs, 0);
  expect(arcs.slice(1).map(({ angle }) => angle)).toEqual([-1, 0]);
});
