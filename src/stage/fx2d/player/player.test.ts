// @vitest-environment happy-dom
import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { report } from '../../../game/core/report';
import { loadArt, type Point } from '../engine';
import { quietStage } from '../testing/stage';
import { endEffects, runningEffects } from './host';
import { type PlayOptions, playSuper } from './play-super';
import { IMPACT } from './timing';
import type { SuperRecipe } from './types';

const FRAME = 1 / 60;

/**
 * Shared by the tests through `recipe`, hence emptied before each one.
 */
const seen: { times: number[]; events: string[]; from?: Readonly<Point> } = { times: [], events: [] };

/**
 * Lasts one second, so shares and seconds are the same number. It has no `trail`, so `from` can
 * come only from a gathering.
 */
const recipe: SuperRecipe = {
  label: 'Test',
  kit: 'fire',
  duration: 1,
  anchor: 'caster',
  hollow: 0.4,
  make(context) {
    seen.from = context.from;
    context.at(0, () => seen.events.push('gather'));
    context.at(IMPACT, () => {
      seen.events.push('strike');
      context.decal('fire_scorch', 0, 0, 50);
    });
    return (time) => void seen.times.push(time);
  },
};

// `playSuper` draws nothing until the art is ready, so the pictures are stubbed and loaded once
// for the whole run.
beforeAll(async () => {
  vi.stubGlobal(
    'Image',
    class {
      width = 2048;
      height = 2048;
      decode = async () => {};
    },
  );
  await loadArt();
});

beforeEach(() => {
  endEffects();
  report.clear();
  Object.assign(seen, { times: [], events: [], from: undefined });
});

function played(options: PlayOptions, frames: number) {
  const host = quietStage();
  playSuper(host, recipe, { x: 100, y: 50 }, options);
  for (let frame = 0; frame < frames; frame++) host.frame(FRAME);
  return { host, events: seen.events.join(), last: seen.times.at(-1) ?? 0 };
}

// The blow needs no frames: starting it takes a step of 0 seconds at `IMPACT`, which makes the
// strike due, while `skipTo` has dropped the earlier event.
it.each([
  ['whole', 30, 'gather,strike', 0.5],
  ['blow', 0, 'strike', IMPACT],
  // A third of a second for a fifth of the effect's own time.
  ['gathering', 20, 'gather', 0.19],
] as const)('the part "%s" shows its own events', (part, frames, events, last) => {
  const play = played({ part }, frames);
  expect(play.events).toBe(events);
  expect(play.last).toBeCloseTo(last, 2);
});

// The blow at 30 looks back to 0, which gives -30, farther than the least distance of 20. It uses
// the mark up, so the third super finds none.
it('a blow ends the gathering of its caster and comes from where that was', () => {
  const host = quietStage();
  playSuper(host, recipe, { x: 0, y: 0 }, { part: 'gathering', caster: 'me' });
  playSuper(host, recipe, { x: 30, y: 0 }, { caster: 'me' });
  expect([seen.from, runningEffects().size]).toEqual([{ x: -30, y: 0 }, 1]);
  playSuper(host, recipe, { x: 60, y: 0 }, { caster: 'me' });
  expect(seen.from).toBeUndefined();
});

// 200 frames are over three seconds, well past the duration of one.
it('a held effect stands still until it is ended', () => {
  const { host, last } = played({ part: 'whole', hold: 0.5 }, 200);
  expect([last, runningEffects().size]).toEqual([0.5, 1]);
  endEffects();
  expect(host.waiting).toBe(0);
});

it('a recipe that fails ends alone and is reported', () => {
  const host = quietStage();
  // `toFixed` takes at most 100 digits and throws a RangeError here, but only if `times` has an
  // entry, hence the push below.
  const failing = { ...recipe, make: () => () => void seen.times.concat().at(-1)?.toFixed(200) };
  seen.times.push(1);
  expect(playSuper(host, failing, { x: 0, y: 0 })).toBe(false);
  expect(playSuper(host, recipe, { x: 0, y: 0 })).toBe(true);
  // Two children: the second super's root and the mark its strike laid. The failed one left
  // neither.
  expect([host.stage.children.length, report.list().length]).toEqual([2, 1]);
});

it('an evolved creature plays larger', () => {
  const { host } = played({ stage: 2, scale: 1.4 }, 0);
  // 1.575 for stage 2 times 1.4 is 2.205. The largest scale is taken because the mark lies on the
  // stage too.
  expect(Math.max(...host.stage.children.map(({ scale }) => scale.x))).toBeCloseTo(2.205);
});
