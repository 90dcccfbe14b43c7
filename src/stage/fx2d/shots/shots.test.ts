// @vitest-environment happy-dom
import { existsSync } from 'node:fs';
import { afterEach, expect, it, vi } from 'vitest';
import { funFlags } from '../../../game/core/flags';
import { keysOf } from '../../../game/core/records';
import { ELEMENT_IDS, PROJ_SHAPES, SPECIES, SPECIES_IDS } from '../../../game/rules/creatures';
import type { Pen } from '../canvas';
import { drawHostileShot, drawShot, hasPaintedShot, type Shot } from '.';
import { CORES, corePath, ELEMENT_CORES } from './cores';
import { LOOP_FRAMES, PAINTED_LOOPS, PAINTED_STILLS } from './painted-table';
import { SHOT_DRAWINGS } from './plain';
import { ELEMENT_SPARKLES, SPARKLES } from './sparkle-table';

/**
 * Hoisted because vi.mock is moved above the imports and its factory needs this object. Tests swap
 * areIn to decide which pictures count as loaded; until they do, none are.
 */
const files = vi.hoisted(() => ({ areIn: (_path: string): boolean => false }));
vi.mock('../../../base/ui/art/image-cache', () => ({
  cachedImage: (path: string) => ({ path, complete: true, naturalWidth: files.areIn(path) ? 64 : 0 }),
}));

afterEach(() => {
  files.areIn = () => false;
  vi.restoreAllMocks();
});

const SHOT: Shot = { x: 40, y: 30, radius: 12, shape: 'ball', element: 'fire', time: 0.3, stage: 1 };

/** What a shot puts on a canvas, whose state it must leave as it was. */
function drawn(options: Partial<Shot>, draw = drawShot): { pictures: string[]; marks: number } {
  const pictures: string[] = [];
  const saved: Record<PropertyKey, unknown>[] = [];
  // Starts away from the canvas default of 1, so a painter that sets the alpha to 1 instead of
  // restoring it fails the last check.
  let state: Record<PropertyKey, unknown> = { globalAlpha: 0.5 };
  let marks = 0;
  const methods: Record<PropertyKey, (...values: never[]) => unknown> = {
    save: () => saved.push({ ...state }),
    restore: () => {
      // One restore too many empties the state, which fails the last check as well.
      state = saved.pop() ?? {};
    },
    fill: () => marks++,
    stroke: () => marks++,
    drawImage: ({ path }: { path: string }) => pictures.push(path.replace(/.*\//, '')),
    createRadialGradient: () => ({ addColorStop: () => {} }),
    createLinearGradient: () => ({ addColorStop: () => {} }),
  };
  // Every name read from this pen gives a function, listed above or not, so painters may call any
  // canvas method. Reading a field such as globalAlpha gives a function too, not its value. What
  // is set goes into the current state.
  const pen = new Proxy({} as Pen, {
    get:
      (_, name) =>
      (...values: never[]) => {
        // Catches NaN and infinities, which the path methods of a real canvas ignore in silence.
        const wrong = values.filter((value) => typeof value === 'number' && !Number.isFinite(value));
        expect(wrong, `${options.shape}: ${String(name)}`).toEqual([]);
        return methods[name]?.(...values);
      },
    set: (_, name, value) => Reflect.set(state, name, value),
  });
  draw(pen, { ...SHOT, ...options });
  expect({ saved, state }).toEqual({ saved: [], state: { globalAlpha: 0.5 } });
  return { pictures, marks };
}

it('draws every shape and every element from lines, and leaves the pen as it was', () => {
  const shapes = [...keysOf(SHOT_DRAWINGS), 'ball'];
  expect(shapes).toHaveLength(63);
  // No picture counts as loaded here, so painted shots and cores give way to lines. The element
  // 'other' covers one that is unknown.
  for (const shape of shapes)
    for (const element of [...ELEMENT_IDS, 'other'])
      for (const time of [0, 0.37]) expect(drawn({ shape, element, time }).marks, shape).toBeGreaterThan(0);
  expect(drawn({ radius: 0 }).marks).toBe(0);
});

it('has every picture that it names', () => {
  const glints = Object.values(CORES).flatMap((core) => ('glint' in core ? [core.glint] : []));
  const masks = [...Object.values(SPARKLES), ...Object.values(ELEMENT_SPARKLES), ...glints];
  const loops = PAINTED_LOOPS.flatMap((name) =>
    Array.from({ length: LOOP_FRAMES }, (_, frame) => `${name}-f${frame}`),
  );
  const paths = [
    ...masks.map(({ mask }) => `assets/vfx/varnel/${mask}.webp`),
    ...[...PAINTED_STILLS, ...loops].map((name) => `assets/vfx/shots/${name}.webp`),
    ...[...keysOf(CORES), ...keysOf(ELEMENT_CORES)].map(corePath),
  ];
  // Compares lists so that a failure names the missing files. The paths start from the directory
  // the tests run in.
  expect(paths.filter((path) => !existsSync(`public/${path}`))).toEqual([]);
});

it('has a picture or a core of every species’ shot', () => {
  const plain = SPECIES_IDS.filter(
    (id) => !hasPaintedShot(PROJ_SHAPES[id], SPECIES[id].type) && !(PROJ_SHAPES[id] in CORES),
  );
  expect(plain).toEqual([]);
});

// At 0.59 seconds the frame due is floor(7.08) % 6 = 1, and at 0.5 it is 6 % 6 = 0. In the first
// row f4 is not in yet, so f0 shows although f1 is due and loaded.
it.each<[string, Partial<Shot>, (path: string) => boolean, string[]]>([
  ['its first frame while others are on their way', { time: 0.59 }, (path) => !path.includes('f4'), ['f0']],
  ['twelve frames a second', { time: 0.59 }, () => true, ['f1']],
  ['the same loop again after half a second', { time: 0.5 }, () => true, ['f0']],
  ['its first frame before its time', { time: -1 }, () => true, ['f0']],
])('a painted loop shows %s', (_, options, areIn, frames) => {
  files.areIn = areIn;
  expect(drawn(options).pictures).toEqual(frames.map((frame) => `ball-fire-${frame}.webp`));
});

it('falls back to a core, and from there to lines', () => {
  // With only the cores loaded the sparkle masks are absent too, so basicMeteor leaves one picture
  // and no marks.
  files.areIn = (path) => path.includes('cores/');
  expect(drawn({ shape: 'basicMeteor' })).toEqual({ pictures: ['meteor.webp'], marks: 0 });
  expect(drawn({ element: 'water' }).pictures).toEqual(['water.webp']);
  expect(drawn({ shape: 'slash' }).marks).toBe(3);
  files.areIn = () => true;
  // Kept before the spy takes its place, as the replacement would otherwise call itself.
  const isOn = funFlags.on;
  vi.spyOn(funFlags, 'on').mockImplementation((flag) => flag !== 'paintedShots' && isOn(flag));
  // With the flag on, the painted still would show as stomp-fire.webp, so the bare name proves
  // that the core was drawn.
  expect(drawn({ shape: 'stomp' }).pictures).toEqual(['stomp.webp']);
});

it('rings a foe’s shot', () => {
  expect(drawn({ shape: 'slash' }, drawHostileShot).marks).toBe(3 + 3);
});
