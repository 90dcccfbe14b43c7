// A fixed number of records, made once. The live ones are `items[0]` to `items[count - 1]`, in no particular order.

export class Pool<Item> {
  readonly items: Item[];
  count = 0;

  constructor(capacity: number, make: () => Item) {
    this.items = Array.from({ length: capacity }, make);
  }

  /** A record with stale values, or nothing when all are in use. */
  take(): Item | undefined {
    return this.count < this.items.length ? this.items[this.count++] : undefined;
  }

  /** The last live record moves into the gap, so release while walking backwards. */
  release(index: number): void {
    const item = this.items[index];
    this.items[index] = this.items[--this.count];
    this.items[this.count] = item;
  }
}
