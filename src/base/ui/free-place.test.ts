// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { type Box, freestPlace, hidesNothing } from './free-place';

/**
 * The size of the tested places, 8,000 square pixels. A thing of the same size at the same spot
 * hides a share of 1.
 */
const PLACE = { left: 0, width: 200, height: 40 };
const floating = document.createElement('aside');

// The test environment lays nothing out, so hits are worked out from the rectangles that `lay`
// hands in. The first match in the body's order wins, not the topmost element, so the things in a
// test should not overlap.
beforeEach(() => {
  document.body.replaceChildren(floating);
  Object.assign(document, {
    elementFromPoint: (x: number, y: number) =>
      [...document.body.children].find((element) => {
        const { left, top, right, bottom } = element.getBoundingClientRect();
        return x > left && x < right && y > top && y < bottom;
      }) ?? null,
  });
});

function lay(tag: string, { left, top, width, height }: Box, className = ''): void {
  const element = document.createElement(tag);
  element.className = className;
  vi.spyOn(element, 'getBoundingClientRect').mockReturnValue(new DOMRect(left, top, width, height));
  document.body.append(element);
}

// Each row holds a name, the things as tag, top and width, and the `top` of the place that should
// win. In the second row the button hides a share of 1 and the picture 0.3, so 100 wins. In the
// third, 390 pixels exceed 24 rem of 16 pixels, so that button weighs 0.3 too.
it.each([
  ['a picture gives way to a free place', [['img', 0, 200]], 100],
  [
    'where all is taken, a picture is covered before a button',
    [
      ['button', 0, 200],
      ['img', 100, 200],
    ],
    100,
  ],
  [
    'of two buttons the wide one has room beside its words',
    [
      ['button', 0, 200],
      ['button', 100, 390],
    ],
    100,
  ],
  ['scenery is nothing to keep clear', [['img', 0, 1000]], 0],
] as const)('%s', (_, things, expected) => {
  // The width of 1000 stands for scenery: at a height of 700 it takes up more than a fifth of the
  // screen.
  for (const [tag, top, width] of things)
    lay(tag, { left: 0, top, width, height: width === 1000 ? 700 : 40 });
  const places = [0, 100].map((top) => ({ ...PLACE, top }));
  expect(freestPlace(places, floating).top).toBe(expected);
});

it('a line may cross pictures, but no bar and no portrait', () => {
  lay('img', { left: 0, top: 0, width: 100, height: 40 });
  lay('span', { left: 0, top: 100, width: 100, height: 8 }, 'bar');
  lay('img', { left: 0, top: 200, width: 100, height: 40 }, 'avatar-picture');
  // The three lines span 0 to 60, 60 to 120 and 200 to 260. The first crosses the plain picture,
  // the second the bar at 100, the third the portrait.
  const line = { left: 50, width: 1, height: 60 };
  expect([0, 60, 200].map((top) => hidesNothing({ ...line, top }, floating))).toEqual([true, false, false]);
});
