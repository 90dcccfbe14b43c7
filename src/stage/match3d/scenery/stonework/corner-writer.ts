// Writes down the corners of a part. All parts share the memory they are written in, since a match's start makes more
// than a thousand of them, and memory that is new to the page is slower than all that happens to the corners in it.
import { BufferAttribute, BufferGeometry } from 'three';
import type { FormationPart } from '../../../kit3d/geometry';
import { partMemory } from './part-memory';

/** What a corner has, and how many numbers that is. */
const COLUMNS = [
  ['position', 3],
  ['normal', 3],
  ['color', 3],
  ['aGlow', 1],
] as const;
const ROW = 10;
const LEAST_ROOM = 2 ** 12;

interface Memory {
  positions: Float32Array;
  normals: Float32Array;
  colors: Float32Array;
  glows: Float32Array;
}

const NO_MEMORY = memoryFor(0);
const spare: Memory[] = [];

export class CornerWriter {
  count = 0;
  private memory = spare.pop() ?? NO_MEMORY;

  /** Of the corners so far. They move when more are added. */
  get positions(): Float32Array {
    return this.memory.positions;
  }

  add(
    x: number,
    y: number,
    z: number,
    normalX: number,
    normalY: number,
    normalZ: number,
    red: number,
    green: number,
    blue: number,
    glow: number,
  ): void {
    if (this.count === this.memory.glows.length) this.grow();
    const { positions, normals, colors, glows } = this.memory;
    const at = 3 * this.count;
    positions[at] = x;
    positions[at + 1] = y;
    positions[at + 2] = z;
    normals[at] = normalX;
    normals[at + 1] = normalY;
    normals[at + 2] = normalZ;
    colors[at] = red;
    colors[at + 1] = green;
    colors[at + 2] = blue;
    glows[this.count++] = glow;
  }

  /** Keeps the corners between the two, and moves them to `to`, which lies before them. */
  move(to: number, from: number, until: number): void {
    const { positions, normals, colors, glows } = this.memory;
    for (const numbers of [positions, normals, colors]) numbers.copyWithin(3 * to, 3 * from, 3 * until);
    glows.copyWithin(to, from, until);
  }

  /** The corners as a part. The writer is empty again. */
  take(): FormationPart {
    const { count, memory } = this;
    const part = new BufferGeometry();
    const own = partMemory.lend(part, ROW * count);
    const { positions, normals, colors, glows } = memory;
    let start = 0;
    for (const [column, numbers] of [positions, normals, colors, glows].entries()) {
      const [name, size] = COLUMNS[column];
      const end = start + size * count;
      const kept = own.subarray(start, end);
      kept.set(numbers.subarray(0, size * count));
      part.setAttribute(name, new BufferAttribute(kept, size));
      start = end;
    }
    this.count = 0;
    this.memory = NO_MEMORY;
    if (memory !== NO_MEMORY) spare.push(memory);
    return part;
  }

  private grow(): void {
    const { positions, normals, colors, glows } = this.memory;
    this.memory = memoryFor(Math.max(LEAST_ROOM, 2 * this.count));
    this.memory.positions.set(positions);
    this.memory.normals.set(normals);
    this.memory.colors.set(colors);
    this.memory.glows.set(glows);
  }
}

function memoryFor(corners: number): Memory {
  const [positions, normals, colors] = [0, 1, 2].map(() => new Float32Array(3 * corners));
  return { positions, normals, colors, glows: new Float32Array(corners) };
}
