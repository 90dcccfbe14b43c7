// The basalt style: a field of columns with sloped tops, and lava glowing in the cracks between them.
import { smoothstep } from '../../../../game/core/numbers';
import { colorMix, hash3, vnoise3 } from '../../../kit3d/geometry';
import type { ShapeBuilder } from './workbench';

interface BasaltCell {
  /** How much nearer this cell's centre is than the next one's: 0 on a crack. */
  gap: number;
  id: number;
  cx: number;
  cz: number;
}

const CRACK_HEIGHT = 5;

export const basaltShape: ShapeBuilder = (bench, obstacle) => {
  const outline = bench.wobble(obstacle, 8);
  const cellAt = cellLookup(bench.between(30, 38), bench.between(0, 90));
  return bench.mound(outline, {
    step: bench.byDetail(3.8, 5),
    faceted: 30,
    maxVerts: bench.byDetail(9000, 5000),
    fn: (x, z, depth) => columnHeight(cellAt(x, z), x, z, depth),
    col: (x, y, z, ny) => {
      const grain = vnoise3(0.3 * x, 0.05 * y, 0.3 * z);
      const stone = colorMix(
        colorMix(0x211f28, 0x57505e, cellAt(x, z).id),
        0x8a6a58,
        ny > 0.8 ? 0.22 * grain : 0,
      );
      const lavaLight = 0.75 * Math.max(0, 1 - (y - CRACK_HEIGHT) / 22);
      return colorMix(stone, 0xc2501a, lavaLight).multiplyScalar(0.82 + 0.3 * grain);
    },
    glow: (x, y, z) =>
      y >= 34 ? 0 : (1 - smoothstep(0.2, 6.5, cellAt(x, z).gap)) * (1 - smoothstep(8, 34, y)),
  }).top;
};

function columnHeight({ gap, id, cx, cz }: BasaltCell, x: number, z: number, depth: number): number {
  const edge = smoothstep(0, 16, depth);
  const spire = id > 0.9 ? 18 + 420 * (id - 0.9) : 0;
  const height = 20 + 78 * smoothstep(4, 80, depth) ** 0.7 * (0.2 + 0.95 * id) + spire;
  const slopedTop = height + (x - cx) * 0.3 * (id - 0.5) + (z - cz) * 0.22 * (hash3(id, 1, 2) - 0.5);
  return CRACK_HEIGHT + (slopedTop * edge - CRACK_HEIGHT) * smoothstep(0.8, 3.4, gap) * edge;
}

function cellLookup(size: number, seed: number): (x: number, z: number) => BasaltCell {
  const centres = new Map<number, Omit<BasaltCell, 'gap'>>();
  const centreOf = (i: number, j: number) => {
    const key = i * 4096 + j;
    const known = centres.get(key);
    if (known) return known;
    const centre = {
      cx: (i + 0.18 + 0.64 * hash3(i, j, seed)) * size,
      cz: (j + 0.18 + 0.64 * hash3(i, j, seed + 9)) * size,
      id: hash3(i, j, seed + 3),
    };
    centres.set(key, centre);
    return centre;
  };

  return (x, z) => {
    const column = Math.floor(x / size);
    const row = Math.floor(z / size);
    let nearest = centreOf(column, row);
    let first = Infinity;
    let second = Infinity;
    for (let i = column - 1; i <= column + 1; i++) {
      for (let j = row - 1; j <= row + 1; j++) {
        const centre = centreOf(i, j);
        const squared = (x - centre.cx) ** 2 + (z - centre.cz) ** 2;
        second = Math.min(second, Math.max(first, squared));
        if (squared < first) nearest = centre;
        first = Math.min(first, squared);
      }
    }
    return { cx: nearest.cx, cz: nearest.cz, id: nearest.id, gap: Math.sqrt(second) - Math.sqrt(first) };
  };
}
