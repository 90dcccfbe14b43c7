// The places that one kind of label has taken in this frame. In a pile of fighters only the first shows its own.
import { setFields } from '../../../../game/core/records';
import { type Box, overlaps } from './viewport';

export class LabelSpace {
  private readonly taken: Box[] = [];
  private count = 0;

  clear(): void {
    this.count = 0;
  }

  /** Whether the place was free; it no longer is. */
  take(left: number, top: number, right: number, bottom: number): boolean {
    for (let index = 0; index < this.count; index++)
      if (overlaps(this.taken[index], left, top, right, bottom)) return false;
    this.taken[this.count] ??= { left, top, right, bottom };
    setFields(this.taken[this.count++], { left, top, right, bottom });
    return true;
  }
}
