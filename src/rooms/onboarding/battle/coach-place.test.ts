// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { localStore } from '../../../base/platform/storage';
import { keys } from '../../../game/core/keys';
import { layoutControls } from '../../../stage/match3d/input/control-layout';
import { standAtControl } from './coach-place';

// Puts the coach's words at the controls on several screens, upright and sideways, for either
// hand, and checks that they stay within the width and cover nothing. The DOM here does no layout,
// so `boxOf` works out the box from the inline styles that `standAtControl` sets.
afterEach(() => {
  vi.unstubAllGlobals();
  localStore.remove(keys.p3dSettings);
});

const LINE = 40;

/** The most room that one line of words may take. */
function boxOf({ style }: HTMLElement) {
  // `top` is a `calc()`, of which the first pixel length is taken. `auto` becomes NaN, which tells
  // below which side is in use.
  const [left, right, room, y] = [
    style.left,
    style.right,
    style.maxWidth,
    /-?[\d.]+px/.exec(style.top)?.[0],
  ].map((length) => Number.parseFloat(length ?? ''));
  const start = Number.isNaN(left) ? innerWidth - right - room : left;
  // For y = 200 the words span 160 to 200 when they stand on it, and 180 to 220 when level with
  // it.
  const top = y - LINE * (style.getPropertyValue('--up') === '-100%' ? 1 : 0.5);
  return { left: start, right: start + room, top, bottom: top + LINE };
}

it.each([
  [844, 390, false],
  [640, 360, false],
  [390, 844, false],
  [360, 640, true],
  [844, 390, true],
  [768, 1024, false],
])(
  'the words at a control cover none, nor the fighter (%i x %i, left-handed: %s)',
  (width, height, lefty) => {
    vi.stubGlobal('innerWidth', width);
    vi.stubGlobal('innerHeight', height);
    localStore.setJson(keys.p3dSettings, { leftHanded: lefty });
    const { move, aim, baseR, superB, dash } = layoutControls(width, height, { lefty, offsets: null });
    const fighter = { x: width / 2, y: height / 2, r: 30 };
    const taken = [{ ...move, r: baseR }, { ...aim, r: baseR }, superB, dash, fighter];
    const pill = document.createElement('div');
    for (const hint of ['move', 'aim', 'super'] as const) {
      standAtControl(pill, hint);
      const { left, right, top, bottom } = boxOf(pill);
      expect(left).toBeGreaterThanOrEqual(0);
      expect(right).toBeLessThanOrEqual(width);
      // Round controls are tested as squares, which is stricter at the corners. Edges that just
      // touch pass.
      const covered = taken.filter(
        ({ x, y, r }) => x + r > left && x - r < right && y + r > top && y - r < bottom,
      );
      expect(covered, hint).toEqual([]);
    }
  },
);
