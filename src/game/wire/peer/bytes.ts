// Big-endian numbers and counted UTF-8 texts. The writer fits every value into its field; the reader throws at the end.

// Every engine has these two, but the language's own library does not declare them.
declare const TextEncoder: new () => {
  encodeInto(text: string, target: Uint8Array): { read: number; written: number };
};
declare const TextDecoder: new () => { decode(bytes: Uint8Array): string };

export type Bytes = Uint8Array<ArrayBuffer>;

const LONGEST = { word: 255, text: 65_535 };
const MOST_BYTES_PER_CODE_UNIT = 3;
const FIRST_SIZE = 4096;
/** The bit of a count that says that another byte follows; and where counts end. */
const MORE = 0x80;
const LARGEST_UNIT = MORE ** 4;

const encoder = new TextEncoder();
const decoder = new TextDecoder();

export class ByteWriter {
  private bytes = new Uint8Array(FIRST_SIZE);
  private view = new DataView(this.bytes.buffer);
  private length = 0;

  u8(value: number): void {
    const at = this.claim(1);
    this.view.setUint8(at, within(value, 0, 0xff));
  }

  i8(value: number): void {
    const at = this.claim(1);
    this.view.setInt8(at, within(value, -0x80, 0x7f));
  }

  u16(value: number): void {
    const at = this.claim(2);
    this.view.setUint16(at, within(value, 0, 0xffff));
  }

  i16(value: number): void {
    const at = this.claim(2);
    this.view.setInt16(at, within(value, -0x8000, 0x7fff));
  }

  u32(value: number): void {
    const at = this.claim(4);
    this.view.setUint32(at, within(value, 0, 0xffff_ffff));
  }

  i32(value: number): void {
    const at = this.claim(4);
    this.view.setInt32(at, within(value, -0x8000_0000, 0x7fff_ffff));
  }

  f32(value: number): void {
    const at = this.claim(4);
    this.view.setFloat32(at, value || 0);
  }

  /** A whole number from 0 in as few bytes as it needs, seven bits in each. */
  count(value: number): void {
    for (; value >= MORE; value = Math.floor(value / MORE)) this.u8((value % MORE) + MORE);
    this.u8(value);
  }

  /** A whole number of either sign, small when it is near 0. */
  difference(value: number): void {
    this.count(value < 0 ? -2 * value - 1 : 2 * value);
  }

  /** Bytes behind their count. */
  counted(part: Uint8Array): void {
    this.count(part.length);
    const at = this.claim(part.length);
    this.bytes.set(part, at);
  }

  /** A short text behind one byte of length. */
  word(text: string): void {
    const at = this.claim(1);
    const { written } = this.chars(text, LONGEST.word);
    this.view.setUint8(at, written);
  }

  /** A long text behind two bytes of length. Writes nothing and answers false when it does not fit. */
  text(text: string): boolean {
    const at = this.claim(2);
    const { written, isWhole } = this.chars(text, LONGEST.text);
    this.view.setUint16(at, written);
    if (!isWhole) this.length = at;
    return isWhole;
  }

  /** What was written, followed by `tail`. The writer is empty again. */
  finish(tail?: Uint8Array): Bytes {
    const whole = new Uint8Array(this.length + (tail?.length ?? 0));
    whole.set(this.bytes.subarray(0, this.length));
    if (tail) whole.set(tail, this.length);
    this.length = 0;
    return whole;
  }

  /** Forgets what a failed attempt has left. */
  restart(): this {
    this.length = 0;
    return this;
  }

  /** Cut between two characters when it is too long. */
  private chars(text: string, longest: number): { written: number; isWhole: boolean } {
    const room = Math.min(longest, text.length * MOST_BYTES_PER_CODE_UNIT);
    const at = this.claim(room);
    const { read, written } = encoder.encodeInto(text, this.bytes.subarray(at, at + room));
    this.length = at + written;
    return { written, isWhole: read === text.length };
  }

  private claim(size: number): number {
    const at = this.length;
    this.length += size;
    if (this.length > this.bytes.length) {
      const larger = new Uint8Array(2 * this.length);
      larger.set(this.bytes);
      this.bytes = larger;
      this.view = new DataView(larger.buffer);
    }
    return at;
  }
}

export class ByteReader {
  private readonly view: DataView;
  private at = 0;

  constructor(private readonly bytes: Uint8Array) {
    this.view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  }

  get left(): number {
    return this.bytes.length - this.at;
  }

  u8 = (): number => this.view.getUint8(this.pass(1));
  i8 = (): number => this.view.getInt8(this.pass(1));
  u16 = (): number => this.view.getUint16(this.pass(2));
  i16 = (): number => this.view.getInt16(this.pass(2));
  u32 = (): number => this.view.getUint32(this.pass(4));
  i32 = (): number => this.view.getInt32(this.pass(4));
  f32 = (): number => this.view.getFloat32(this.pass(4));

  count = (): number => {
    let [value, unit] = [0, 1];
    for (; unit < LARGEST_UNIT; unit *= MORE) {
      const byte = this.u8();
      value += (byte % MORE) * unit;
      if (byte < MORE) return value;
    }
    throw new RangeError('the count is too long');
  };

  difference = (): number => {
    const value = this.count();
    return value % 2 === 0 ? value / 2 : -(value + 1) / 2;
  };

  counted = (): Uint8Array => {
    const size = this.count();
    const at = this.pass(size);
    return this.bytes.subarray(at, at + size);
  };

  word = (): string => this.chars(this.u8());
  text = (): string => this.chars(this.u16());

  /** For the end of a record, which an older writer may have left out. */
  orElse<Value>(read: () => Value, fallback: Value): Value {
    try {
      return read();
    } catch {
      this.at = this.bytes.length;
      return fallback;
    }
  }

  private chars(size: number): string {
    const at = this.pass(size);
    return decoder.decode(this.bytes.subarray(at, at + size));
  }

  private pass(size: number): number {
    if (size > this.left) throw new RangeError('the packet ends too early');
    this.at += size;
    return this.at - size;
  }
}

function within(value: number, least: number, most: number): number {
  return value > most ? most : value < least ? least : value || 0;
}
