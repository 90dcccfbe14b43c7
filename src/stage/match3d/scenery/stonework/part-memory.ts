// What parts keep their corners in until they are packed. A match's start makes more than a thousand parts, and memory
// that is new to the page is slower than all that happens to the corners in it, so packed parts leave theirs to later ones.
import type { FormationPart } from '../../../kit3d/geometry';

/** In numbers. A larger part gets its own. */
const BLOCK_SIZE = 2 ** 17;

interface Block {
  readonly numbers: Float32Array;
  used: number;
  /** Parts that are not packed yet. */
  parts: number;
}

class PartMemory {
  private readonly blockOf = new WeakMap<FormationPart, Block>();
  private readonly free: Block[] = [];
  private current = newBlock();

  /** Its numbers are left over from others. */
  lend(part: FormationPart, size: number): Float32Array {
    if (size > BLOCK_SIZE) return new Float32Array(size);
    if (this.current.used + size > BLOCK_SIZE) this.current = this.free.pop() ?? newBlock();
    const block = this.current;
    this.blockOf.set(part, block);
    block.parts++;
    block.used += size;
    return block.numbers.subarray(block.used - size, block.used);
  }

  giveBack(part: FormationPart): void {
    const block = this.blockOf.get(part);
    if (!block) return;
    this.blockOf.delete(part);
    block.parts--;
    if (block.parts > 0) return;
    block.used = 0;
    if (block !== this.current) this.free.push(block);
  }
}

function newBlock(): Block {
  return { numbers: new Float32Array(BLOCK_SIZE), used: 0, parts: 0 };
}

export const partMemory = new PartMemory();
