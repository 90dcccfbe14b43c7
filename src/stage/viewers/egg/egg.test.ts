/*
 * Checks the eggs without a renderer. One breaking of the shell, made when the module loads,
 * serves both the test that counts open edges and the one that samples the cracks at four stages.
 * The other two build their eggs through `eggsOf`, then look at the palette's fallback and at the
 * box an egg is drawn in.
 */
import { type BufferGeometry, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { eggsOf } from '../protocol/eggs';
import { breakShell } from './fragments';
import { crackLevel, resolveEggPalette } from './palettes';
import { drawingBox } from './pose';
import { shellGeometry } from './shell';
import { crackedSegments } from './shell-paint';

const { fragments, borders } = breakShell(shellGeometry());

/** In a closed surface whose faces all look outward, every edge is walked once in each direction. */
function openEdges({ attributes: { position } }: BufferGeometry): number {
  const walks = new Map<string, number>();
  // Triangles share no vertices, so corners are matched by their coordinates.
  const placeOf = (index: number) => new Vector3().fromBufferAttribute(position, index).toArray().join();
  for (let index = 0; index < position.count; index++) {
    const ends = [placeOf(index), placeOf(index % 3 === 2 ? index - 2 : index + 1)];
    const edge = ends.toSorted().join('|');
    // One direction adds 1 and the other takes 1 away: two neighbours that both look outward sum
    // to 0, while a hole or a flipped face leaves a remainder.
    walks.set(edge, (walks.get(edge) ?? 0) + (ends[0] < ends[1] ? 1 : -1));
  }
  return [...walks.values()].filter((balance) => balance !== 0).length;
}

test('the shell breaks into 14 closed fragments, which loosen from 0.12 to 0.84', () => {
  expect(fragments.map(({ geometry }) => openEdges(geometry))).toEqual(Array(14).fill(0));
  const releases = fragments.map(({ release }) => release);
  expect([Math.min(...releases), Math.max(...releases).toFixed(2)]).toEqual([0.12, '0.84']);
});

test('cracks only grow, and are whole at the last tap', () => {
  const lengths = [0.1, 0.4, 0.7, 1].map(
    (progress) => borders.flatMap((border) => crackedSegments(border, progress)).length,
  );
  expect(lengths[0]).toBeGreaterThan(0);
  expect(lengths).toEqual(lengths.toSorted((a, b) => a - b));
  expect(lengths[3]).toBe(borders.flatMap(({ segments }) => segments).length);
  expect([0.04, 0.041, 1].map(crackLevel)).toEqual([0, 1, 14]);
});

test('a list from outside is cleaned, and a bad colour falls back to its tier', () => {
  const eggs = eggsOf([
    null,
    { cx: 1 },
    { id: 2, cx: 'x', p: 7, clip: [0, 0], rarity: 'rare', pal: { c1: 'red', c2: '#AABBCC' } },
  ]);
  expect(eggs).toMatchObject([{ id: 2, cx: 0, p: 1, clip: null }]);
  expect(resolveEggPalette(eggs[0])).toEqual({ c1: '#3b9cf0', c2: '#AABBCC', c3: '#bae6fd', pat: 'icy' });
});

test('an egg is not drawn outside its clip box, nor after its burst', () => {
  const [egg] = eggsOf([{ id: 1, cx: 300, cy: 100, ew: 50, clip: [0, 0, 240, 200] }]);
  // Before the burst the box would span 250 to 350, beyond the clip's right edge at 240, so there
  // is none. At 0.5 it widens to 205 to 395 and is cut at 240; at 1 the burst is over.
  expect([null, 0.5, 1].map((burst) => drawingBox(egg, burst)?.right)).toEqual([undefined, 240, undefined]);
});
