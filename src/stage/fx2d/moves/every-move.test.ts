// @vitest-environment happy-dom
// Every species' super, in both generations, and its special, from the first frame to the last.
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { connectFlags, type FlagName } from '../../../game/core/flags';
import { report } from '../../../game/core/report';
import { SPECIES_IDS } from '../../../game/rules/creatures';
import { clearDecals, engineFigures, tickDecals } from '../engine';
import { endEffects, runningEffects } from '../player/host';
import { quietStage, shownPieces } from '../testing/stage';
import { artReady, loadArt, type Move, type MoveOptions, playMove } from './index';

const FRAME = 1 / 60;
/**
 * 2.5 seconds at `FRAME`; a move still running by then fails the test.
 */
const LONGEST_FRAMES = 150;
const LONGEST_DECAL = 4;
const LEAST_WIDTH = 80;
const AT = { x: 240, y: 180 };

/**
 * Stands in for the browser's Image: it has a size at once and `decode` resolves without reading a
 * file.
 */
class LoadedPicture {
  src = '';
  width = 2048;
  height = 2048;
  decode = async () => {};
}

beforeAll(async () => {
  // Must come before `loadArt`, which is to find the stub in place.
  vi.stubGlobal('Image', LoadedPicture);
  await loadArt();
  expect(artReady()).toBe(true);
});

// Otherwise the reports of one case would fail the next, which expects an empty list.
beforeEach(() => report.clear());

const MOVES = [
  ['painted super', 'super', { generation: 'painted' }],
  ['classic super', 'super', { generation: 'classic' }],
  ['special', 'special', {}],
] as const satisfies [string, 'super' | 'special', MoveOptions][];

describe.each(MOVES)('%s', (_name, move, options) => {
  it.each(SPECIES_IDS)('of %s shows something, ends by itself and leaves nothing', (sp) => {
    const host = quietStage();
    const common = { part: 'whole', stage: 2, aim: 0.4, seed: 5, ...options } as const;
    // Its drama shows something at any rate.
    expect(playMove(host, move, sp, AT, { ...common, hasDrama: false })).toBe(true);
    let widest = 0;
    let frames = 0;
    // Stops when the host has no more work, or at the limit, where `frames` equals
    // `LONGEST_FRAMES` and the check below fails.
    for (; host.waiting > 0 && frames < LONGEST_FRAMES; frames++) {
      host.frame(FRAME);
      // Marks on the ground age apart from the host's frames, so they are moved on here as the
      // real canvas does.
      tickDecals(FRAME);
      const shown = shownPieces(host.stage);
      for (const piece of shown) {
        const { x, y, width, height } = piece.getBounds();
        // A NaN or infinity from a recipe's arithmetic would show up here.
        expect([x, y, width, height, piece.alpha, piece.tint].every(Number.isFinite)).toBe(true);
        widest = Math.max(widest, width);
      }
    }
    // One large step outlasts the marks that are still on the ground, so that their sprites are
    // back before the count below.
    tickDecals(LONGEST_DECAL);
    expect(widest).toBeGreaterThan(LEAST_WIDTH);
    expect(frames).toBeLessThan(LONGEST_FRAMES);
    expect({ left: host.stage.children.length, running: runningEffects().size }).toEqual({
      left: 0,
      running: 0,
    });
    expect(report.list()).toEqual([]);
    const { spritesMade, waitingSprites } = engineFigures();
    // Each sprite ever made must be waiting for reuse; one that an effect kept would leave this
    // number short.
    expect(waitingSprites).toBe(spritesMade);
  });
});

it('a drama goes with each move, and an end at any moment takes everything along', () => {
  const host = quietStage();
  for (const sp of SPECIES_IDS)
    playMove(host, 'super', sp, AT, { part: 'whole', stage: 2, isShowcase: true });
  // One super and one drama for each species. The showcase option is what lets them all run
  // together, as the crowd limit would refuse the fourth super.
  expect(runningEffects().size).toBe(2 * SPECIES_IDS.length);
  for (let frame = 0; frame < 20; frame++) host.frame(FRAME);
  // Takes the pictures away without ending the effects; the next frame has to notice and clean up
  // by itself.
  for (const { root } of runningEffects()) root.removeFromParent();
  host.frame(FRAME);
  clearDecals();
  expect([host.waiting, host.stage.children.length, report.list()]).toEqual([0, 0, []]);
});

describe('a move that nobody asked to see', () => {
  // Running effects, flags and the page's class are shared by all tests, and each of them decides
  // whether a later move is welcome.
  afterEach(() => {
    endEffects();
    connectFlags(undefined);
    document.documentElement.classList.remove('mv-rm');
  });

  // Every call gets a new host, yet the crowd is counted over all hosts.
  const plays = (move: Move, isShowcase = false) =>
    playMove(quietStage(), move, 'blazelion', AT, { isShowcase });

  it.each([
    ['super', 'superVfx', 3],
    ['special', 'specialVfx', 5],
  ] as const)('a %s stays away without its flag, for calm eyes and in a crowd', (move, flag, crowd) => {
    switchOff(flag);
    expect([plays(move), plays(move, true)]).toEqual([false, true]);
    connectFlags(undefined);
    document.documentElement.classList.add('mv-rm');
    expect([plays(move), plays(move, true)]).toEqual([false, true]);
    document.documentElement.classList.remove('mv-rm');
    // The showcased moves above still run and would use up places in the crowd.
    endEffects();
    // For a super this gives true, true, true, false: dramas run too but don't count towards the
    // 3.
    const wanted = Array.from({ length: crowd + 1 }, () => plays(move));
    expect(wanted).toEqual([...Array(crowd).fill(true), false]);
    expect(plays(move, true)).toBe(true);
  });
});

/**
 * Overrides this one flag and leaves the others at their defaults.
 */
function switchOff(flag: FlagName): void {
  connectFlags({
    readOverrides: () => ({ [flag]: false }),
    writeOverrides() {},
    switchedOff: () => null,
    warn() {},
  });
}
