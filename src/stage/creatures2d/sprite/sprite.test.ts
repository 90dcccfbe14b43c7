// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { frameClock } from '../../fx2d/frame-clock';
import { hats } from '../hats';
import { imageIn, layOut, openPage, recordingPen, settle } from '../testing/page';
import { drawCreatureArtSprite, drawCreatureShadow } from '.';
import { faceAndTurn } from './facing';
import { figureOf } from './figure';
import type { ArtSpriteRecord } from './types';

/**
 * Gives the page's one image for whatever species is asked for.
 */
const artFor = () => imageIn();

// The painter forgets a creature by a timer, which a test can then run forward without waiting.
vi.useFakeTimers();
beforeEach(() => {
  openPage('<img>');
  layOut(imageIn());
});

// The changes of a case add up on one record. In the last step of the first case, `{}` leaves the
// walk and the aim as they were, so only the passing of time turns the creature.
it.each<[string, [time: number, Partial<ArtSpriteRecord>, facing: number][]]>([
  [
    'holds its aim, then follows its walk',
    [
      [0, { vx: -50 }, 1],
      [0.5, { aim: 0.03 }, 1],
      [0.7, {}, -1],
    ],
  ],
  [
    'ignores a walk that is hardly sideways',
    [
      [0, {}, 1],
      [1, { vx: -10, vy: 90 }, 1],
    ],
  ],
  [
    'does not turn at the start of a lunge',
    [
      [0, {}, 1],
      [1.1, { lungeT: 1, aim: Math.PI }, 1],
      [1.13, {}, -1],
    ],
  ],
])('%s', (stateKey, steps) => {
  // The case's title is the key, so no case sees the facing remembered from another.
  const record: ArtSpriteRecord = { sp: 'cinderfox', stateKey };
  for (const [time, change, facing] of steps)
    expect(faceAndTurn(Object.assign(record, change), time).facing, `at ${time}`).toBe(facing);
});

it('narrows in a turn, mirrors art by the way it was painted, and forgets a creature after a minute', async () => {
  const at = (t: number, sp: string, aim: number) =>
    figureOf(imageIn(), 0, 0, 20, { sp, aim, stateKey: sp }, { t });
  // Both aim to the left, yet get opposite mirrors, because their art was painted facing opposite
  // ways.
  expect([at(0, 'cinderfox', Math.PI).mirror, at(0, 'voltfox', Math.PI).mirror]).toEqual([-1, 1]);
  expect(at(1 / 60, 'cinderfox', 0).turnWidth).toBeCloseTo(0.55 + 0.45 * 0.34);
  await vi.advanceTimersByTimeAsync(121_000);
  // The clock in `t` is again only a sixtieth of a second past the first call, so the full width
  // shows that the earlier facing is gone, not that a turn has ended.
  expect(at(1 / 60, 'voltfox', 0).turnWidth).toBe(1);
});

it('brightens a hit creature, but not its hat', async () => {
  hats.setBase();
  hats.preload();
  await settle();
  const { pen, strokes } = recordingPen();
  expect(drawCreatureArtSprite(pen, 0, 0, 20, { sp: 'voltfox' }, {})).toBe(false);
  drawCreatureArtSprite(pen, 0, 0, 20, { sp: 'voltfox', hitFlash: 0.11, hat: 'elf' }, { artFor });
  const passes = strokes.map(({ blend, alpha }) => `${blend} ${alpha}`);
  // Twelve strokes for the art, twelve for the flash at 0.55 * 0.5, then the hat at normal blend
  // and full opacity.
  expect(passes).toEqual([
    ...Array(12).fill('source-over 1'),
    ...Array(12).fill('lighter 0.275'),
    'source-over 1',
  ]);
});

it('gives a cast shadow to a sprite that follows its own shadow, and rim light only near the player', () => {
  const { pen, strokes } = recordingPen();
  // Counts what is drawn besides the 12 strokes of the figure: 3 are the cast shadow, the halo and
  // the crescent, and 1 is the cast shadow alone. The ground shadow's own stroke is cleared first.
  const extraPictures = (x: number, record: ArtSpriteRecord, radius = 20) => {
    drawCreatureShadow(pen, x, 0, 20, record, { artFor });
    strokes.length = 0;
    drawCreatureArtSprite(pen, x, 0, radius, record, { artFor });
    return strokes.length - 12;
  };
  const frame = () => {
    frameClock.beginFrame();
    // The foes are out of order, so that being drawn early cannot be mistaken for being near.
    return [500, 0, 100, 400, 200, 300].map((x) =>
      extraPictures(x, { sp: 'voltfox', stateKey: `at ${x}`, isPlayer: x === 0 }),
    );
  };
  expect(frame()).toEqual([3, 3, 3, 3, 3, 3]);
  // Now the first frame can be ranked from the player at 0: the foes at 100, 200 and 300 are lit,
  // those at 500 and 400 are not.
  expect(frame()).toEqual([1, 3, 3, 1, 3, 3]);
  expect(extraPictures(0, { sp: 'voltfox', isPlayer: true, hidden: true })).toBe(1);
  // A radius of 21 does not match the shadow's 20, so the two are not paired and nothing extra is
  // drawn.
  expect(extraPictures(0, { sp: 'voltfox', isPlayer: true }, 21)).toBe(0);
});
