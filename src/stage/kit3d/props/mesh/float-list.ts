// A list of numbers for the graphics card that grows as it is written. A mesh has hundreds of thousands, and an
// ordinary array would take ten times as long.

const FIRST_ROOM = 3072;

export class FloatList {
  private room = new Float32Array(FIRST_ROOM);
  length = 0;

  /** What is written so far; it goes stale at the next `push`. */
  get values(): Float32Array {
    return this.room.subarray(0, this.length);
  }

  push(value: number): void {
    if (this.length === this.room.length) this.grow(1);
    this.room[this.length++] = value;
  }

  push3(first: number, second: number, third: number): void {
    if (this.length + 3 > this.room.length) this.grow(3);
    const { room, length } = this;
    room[length] = first;
    room[length + 1] = second;
    room[length + 2] = third;
    this.length = length + 3;
  }

  extend(values: ArrayLike<number>): void {
    if (this.length + values.length > this.room.length) this.grow(values.length);
    this.room.set(values, this.length);
    this.length += values.length;
  }

  private grow(more: number): void {
    const wider = new Float32Array(Math.max(2 * this.room.length, this.length + more));
    wider.set(this.values);
    this.room = wider;
  }
}
