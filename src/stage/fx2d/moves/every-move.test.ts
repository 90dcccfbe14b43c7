// @vitest-environment happy-dom
// Every species' super, in both generations, and its special, from the first frame to the last.
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { report } from '../../../game/core/report';
import { SPECIES_IDS } from '../../../game/rules/creatures';
import { clearDecals, engineFigures, tickDecals } from '../engine';
import { runningEffects } from '../player/host';
import { quietStage, shownPieces } from '../testing/stage';
import { artReady, loadArt, type MoveOptions, playMove } from './index';

const FRAME = 1 / 60;
const LONGEST_FRAMES = 150;
const LONGEST_DECAL = 4;
const LEAST_WIDTH = 80;
const AT = { x: 240, y: 180 };

class LoadedPicture {
  src = '';
  width = 2048;
  height = 2048;
  decode = async () => {};
}

beforeAll(async () => {
  vi.stubGlobal('Image', LoadedPicture);
  await loadArt();
  expect(artReady()).toBe(true);
});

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
    for (; host.waiting > 0 && frames < LONGEST_FRAMES; frames++) {
      host.frame(FRAME);
      tickDecals(FRAME);
      const shown = shownPieces(host.stage);
      for (const piece of shown) {
        const { x, y, width, height } = piece.getBounds();
        expect([x, y, width, height, piece.alpha, piece.tint].every(Number.isFinite)).toBe(true);
        widest = Math.max(widest, width);
      }
    }
    tickDecals(LONGEST_DECAL);
    expect(widest).toBeGreaterThan(LEAST_WIDTH);
    expect(frames).toBeLessThan(LONGEST_FRAMES);
    expect({ left: host.stage.children.length, running: runningEffects().size }).toEqual({
      left: 0,
      running: 0,
    });
    expect(report.list()).toEqual([]);
    const { spritesMade, waitingSprites } = engineFigures();
    expect(waitingSprites).toBe(spritesMade);
  });
});

it('a drama goes with each move, and an end at any moment takes everything along', () => {
  const host = quietStage();
  for (const sp of SPECIES_IDS) playMove(host, 'super', sp, AT, { part: 'whole', stage: 2 });
  expect(runningEffects().size).toBe(2 * SPECIES_IDS.length);
  for (let frame = 0; frame < 20; frame++) host.frame(FRAME);
  for (const { root } of runningEffects()) root.removeFromParent();
  host.frame(FRAME);
  clearDecals();
  expect([host.waiting, host.stage.children.length, report.list()]).toEqual([0, 0, []]);
});
