// @vitest-environment happy-dom
import { existsSync } from 'node:fs';
import { beforeEach, expect, it, vi } from 'vitest';
import { elementOf, html } from '../../../base/ui/html';
import { SPECIES_IDS, STAGE_KEY } from '../../../game/rules/creatures';
import { modelVariantId } from '../../kit3d/models/catalog';
import { HAT_ANCHORS } from '../measured/hat-anchors';
import { podiumFeetData } from '../measured/podium-feet';
import { artFacesLeft } from '../sprite/sizes';
import { openPage, recordingPen, settle, switchOff, withoutPictures } from '../testing/page';
import { hats } from '.';
import type { HatWrapping } from './markup';
import { iconPath } from './pictures';
import type { HatAnchor } from './seats';

// Adds an invented form, facing left, beside the real measures, which the last test still needs.
vi.mock('../measured/hat-anchors', async (original) => {
  const measured = await original<{ HAT_ANCHORS: object }>();
  return { HAT_ANCHORS: { ...measured.HAT_ANCHORS, 'sample-a': [0.2539, 0.2833, -0.1255, 0.3043, -1] } };
});
vi.useFakeTimers();
beforeEach(() => {
  openPage();
  // Empties the kept pictures and copies, including those that importing the module began to load,
  // so no test inherits a loaded hat.
  hats.setBase();
});

it.each<[string, HatAnchor, object]>([
  [
    'santa',
    [0.2539, 0.2833, -0.1255, 0.3043, -1],
    { x: 0.2539, y: 0.2833, s: 0.001296, sy: 0.001296, rot: -0.234125, face: -1 },
  ],
  [
    'earmuffs',
    [0.7667, 0.2732, 0.2103, 0.2371, 0],
    { x: 0.6587, y: 0.3164, s: 0.00084, sy: 0.00105, rot: 0.157725, face: 1 },
  ],
])('places the %s', (id, anchor, expected) => {
  const placement = hats.place(id, anchor) ?? {};
  // Only the listed fields are compared; the seat in `st` is left out.
  for (const [name, value] of Object.entries(expected))
    expect(Reflect.get(placement, name), name).toBeCloseTo(value, 6);
});

it('lays a hat over painted art, puts a badge on a still, and else leaves the art alone', () => {
  const art = html`<img alt="">`;
  const santa = { species: 'sample', stage: 0, hat: 'santa' };
  const shown = (wrapping: HatWrapping) => elementOf(hats.wrapHTML(art, wrapping)).outerHTML;
  // The left edge is 0.2539 - 258 × 0.001296 = -0.0805, where 258 is the seat's x in the picture.
  expect(shown(santa)).toContain(
    'left:-8.05%;top:-3.55%;width:50.80%;height:41.47%;transform-origin:65.8% 76.9%;transform:rotate(-0.234rad) scaleX(-1)"',
  );
  // Stage 3 does not exist and falls back to "a". Mirroring a hat that faces left cancels the
  // flip, so the pattern ends right after the rotation.
  expect(shown({ ...santa, stage: 3, mirror: true })).toMatch(/left:41\.17%.*rotate\(0\.234rad\)"/);
  expect(shown({ ...santa, isStill: true, badge: true })).toMatch(/data-s3d-hat="1".*mv-hat-badge/);
  // A letter is taken as it is, so "B" finds no anchor, and the very same markup object must come
  // back.
  expect(hats.wrapHTML(art, { ...santa, stage: 'B' })).toBe(art);
  expect(hats.wrapHTML(art, { ...santa, hat: 'constructor' })).toBe(art);
  switchOff('s2Hats');
  expect(hats.wrapHTML(art, { ...santa, isStill: true })).toBe(art);
});

// The span is 64.8 on a sprite of 200. The hat faces left, so flying backwards raises x. At 0.25 s
// it is half flown: 0.35 spans back and 0.65 - 0.45 = 0.2 spans up.
it.each([
  [null, { x: -49.22, y: -55.34, alpha: 1 }],
  [0.25, { x: -49.22 + 0.35 * 64.8, y: -55.34 - 0.2 * 64.8, alpha: 1 }],
  [0.5, { x: -49.22 + 0.7 * 64.8, y: -55.34 + 0.5 * 64.8, alpha: 0.4 }],
  [0.61, undefined],
])('draws the seat of a hat %s s after a knock-out', async (deadT, expected) => {
  // Without loaded pictures nothing would be drawn.
  hats.preload();
  await settle();
  const { pen, strokes } = recordingPen();
  hats.drawOnSprite(pen, { sp: 'sample', hat: 'santa', deadT }, 200);
  const seats = strokes.map(({ matrix, alpha }) => {
    // (258, 246) is the seat in picture pixels, the pivot of the turn, so rotation does not shift
    // it.
    const { x, y } = matrix.transformPoint({ x: 258, y: 246 });
    return { x: expect.closeTo(x, 2), y: expect.closeTo(y, 2), alpha: expect.closeTo(alpha, 2) };
  });
  // The drawn values carry the tolerance, hence their place as the argument. Past 0.6 s both lists
  // are empty.
  expect(expected ? [expected] : []).toEqual(seats);
});

it('asks once more for a picture that failed', async () => {
  withoutPictures('elf');
  expect(hats.ready('elf')).toBe(false);
  await settle();
  openPage();
  // The failed image is kept, so asking again does not reload it; only the timer does, after 30 s.
  expect(hats.ready('elf')).toBe(false);
  await vi.advanceTimersByTimeAsync(30_100);
  expect(hats.ready('elf')).toBe(true);
});

it('has every picture, and measures for every form that agree with the way its art faces', () => {
  // Lists the ids without a file, so a failure names them.
  expect(hats.ids.filter((id) => !existsSync(`public/${iconPath(id)}`))).toEqual([]);
  for (const species of SPECIES_IDS) {
    STAGE_KEY.forEach((letter, stage) => {
      const key = `${species}-${letter}`;
      const [x, y, , , facing] = HAT_ANCHORS[key];
      expect([facing < 0, Math.abs(x - 0.5) < 0.4, y > 0 && y < 0.7], key).toEqual([
        artFacesLeft(species),
        true,
        true,
      ]);
      // A missing first entry makes the whole expression undefined, which fails the length check
      // too.
      expect(podiumFeetData.a[key] && podiumFeetData.s[modelVariantId(species, stage)], key).toHaveLength(2);
    });
  }
});
