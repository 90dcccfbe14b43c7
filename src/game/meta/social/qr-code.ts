// As much of the QR standard as a link needs: bytes, error correction level M, versions 1 to 10.

/** Rows of modules; true is dark. */
type QrMatrix = boolean[][];

/**
 * The index in `VERSIONS` is the version number less one.
 */
interface Version {
  /** The data codewords of each block, and the correction codewords that every block gets. */
  blocks: readonly number[];
  correction: number;
  /**
   * Rows and columns whose crossings are the centres of alignment patterns, except where a finder
   * already stands.
   */
  alignment: readonly number[];
}

const VERSIONS: readonly Version[] = [
  { blocks: [16], correction: 10, alignment: [] },
  { blocks: [28], correction: 16, alignment: [6, 18] },
  { blocks: [44], correction: 26, alignment: [6, 22] },
  { blocks: [32, 32], correction: 18, alignment: [6, 26] },
  { blocks: [43, 43], correction: 24, alignment: [6, 30] },
  { blocks: [27, 27, 27, 27], correction: 16, alignment: [6, 34] },
  { blocks: [31, 31, 31, 31], correction: 18, alignment: [6, 22, 38] },
  { blocks: [38, 38, 39, 39], correction: 22, alignment: [6, 24, 42] },
  { blocks: [36, 36, 36, 37, 37], correction: 22, alignment: [6, 26, 46] },
  { blocks: [43, 43, 43, 43, 44], correction: 26, alignment: [6, 28, 50] },
];

/**
 * True means that the data module is flipped. The index is the mask number written into the format
 * bits, so the order must not change.
 */
const MASKS: readonly ((row: number, column: number) => boolean)[] = [
  (row, column) => (row + column) % 2 === 0,
  (row) => row % 2 === 0,
  (_, column) => column % 3 === 0,
  (row, column) => (row + column) % 3 === 0,
  (row, column) => (Math.floor(row / 2) + Math.floor(column / 3)) % 2 === 0,
  (row, column) => ((row * column) % 2) + ((row * column) % 3) === 0,
  (row, column) => (((row * column) % 2) + ((row * column) % 3)) % 2 === 0,
  (row, column) => (((row + column) % 2) + ((row * column) % 3)) % 2 === 0,
];

const BYTE_MODE = '0100';
const PADDING = [236, 17];
const FIELD_POLYNOMIAL = 0x11d;
const FORMAT = { generator: 0x537, checkBits: 10, mask: 0x5412 };
const VERSION_INFO = { generator: 0x1f25, checkBits: 12, from: 7 };
/**
 * Both the row and the column with this index carry the alternating timing pattern.
 */
const TIMING_LINE = 6;

/** Null for a text of more than 213 bytes. */
export function qrMatrix(text: string): QrMatrix | null {
  const bytes = utf8(text);
  // Besides the text, one byte goes to the mode and the end mark together, and one or two to the
  // length. So 14 bytes need 16 and fit version 1, while 15 need version 2. No fit gives -1 + 1 =
  // 0.
  const number =
    VERSIONS.findIndex((version, index) => capacityOf(version) >= bytes.length + 1 + countBytes(index + 1)) +
    1;
  if (!number) return null;
  const bits = interleaved(dataCodewords(bytes, number), VERSIONS[number - 1])
    .map((byte) => bitsOf(byte, 8))
    .join('');
  // Each mask needs its own full symbol, because the format bits differ along with the data.
  const scored = MASKS.map((_, mask) => symbol(number, mask, bits)).map((matrix) => ({
    matrix,
    score: penalty(matrix),
  }));
  // On equal scores the lower mask number wins.
  return scored.reduce((best, next) => (next.score < best.score ? next : best)).matrix;
}

/** The dark modules as an SVG path, one unit each. */
export function qrPath(matrix: QrMatrix): string {
  return matrix.flatMap((row, y) => row.map((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : ''))).join('');
}

function utf8(text: string): number[] {
  // A percent sign in the text is itself escaped, so `%` always begins a three-character unit: `é`
  // becomes `%C3%A9` and then 195, 169. A lone surrogate makes `encodeURIComponent` throw.
  const escaped = encodeURIComponent(text).match(/%..|./g) ?? [];
  return escaped.map((unit) => (unit.length > 1 ? Number.parseInt(unit.slice(1), 16) : unit.charCodeAt(0)));
}

function capacityOf({ blocks }: Version): number {
  return blocks.reduce((sum, length) => sum + length);
}

function countBytes(number: number): number {
  // Version 10 has a 16-bit length field; the smaller ones have 8 bits, enough for the 182 data
  // bytes of version 9.
  return number < VERSIONS.length ? 1 : 2;
}

function bitsOf(value: number, length: number): string {
  return value.toString(2).padStart(length, '0');
}

function dataCodewords(bytes: readonly number[], number: number): number[] {
  const payload = bytes.map((byte) => bitsOf(byte, 8)).join('');
  // The four bits of the mode and the four that end the data make whole bytes together.
  const stream = `${BYTE_MODE}${bitsOf(bytes.length, 8 * countBytes(number))}${payload}0000`;
  const words = (stream.match(/.{8}/g) ?? []).map((byte) => Number.parseInt(byte, 2));
  const missing = capacityOf(VERSIONS[number - 1]) - words.length;
  // The chosen version has room for the words, so `missing` is at least 0. The filler alternates,
  // starting with 236.
  return [...words, ...Array.from({ length: missing }, (_, index) => PADDING[index % 2])];
}

function interleaved(words: number[], { blocks, correction }: Version): number[] {
  // `splice` empties the caller's array, so `words` must not be needed afterwards.
  const data = blocks.map((length) => words.splice(0, length));
  // Takes the first byte of every block, then the second, and so on. The last block sets the
  // number of columns, so it must be among the longest; shorter blocks add nothing to the final
  // column.
  const byColumn = (rows: number[][]) =>
    rows[rows.length - 1].flatMap((_, column) => rows.flatMap((row) => row[column] ?? []));
  return [...byColumn(data), ...byColumn(data.map((block) => reedSolomon(block, correction)))];
}

function reedSolomon(block: readonly number[], degree: number): number[] {
  let generator = [1];
  // Each round multiplies the generator by (x + root), with roots 1, 2, 4 and so on: [1] becomes
  // [1, 1], then [1, 3, 2]. It ends with `degree` + 1 terms.
  for (let root = 1; generator.length <= degree; root = multiply(root, 2)) {
    generator = [...generator, 0].map((term, index, terms) => term ^ multiply(terms[index - 1] ?? 0, root));
  }
  // Long division of the block by the generator, where subtracting is XOR. The generator's leading
  // term is always 1 and cancels the front byte, so only the terms after it are applied.
  let remainder = new Array<number>(degree).fill(0);
  for (const word of block) {
    const factor = word ^ remainder[0];
    remainder = [...remainder.slice(1), 0].map(
      (term, index) => term ^ multiply(generator[index + 1], factor),
    );
  }
  return remainder;
}

function multiply(one: number, other: number): number {
  let product = 0;
  for (let bit = 7; bit >= 0; bit--) {
    // Goes from the highest bit down, doubling the product each time. A product that would pass
    // 255 is reduced by the polynomial: 128 times 2 gives 256 ^ 285 = 29.
    product = (product << 1) ^ ((product >> 7) * FIELD_POLYNOMIAL) ^ (((other >> bit) & 1) * one);
  }
  return product;
}

function withCheckBits(
  value: number,
  { generator, checkBits }: { generator: number; checkBits: number },
): number {
  // Shifts in one zero per check bit and takes off the generator whenever the top bit falls out.
  // With `FORMAT`, the value 1 leaves 0x137 and yields 0x537.
  let remainder = value;
  for (let bit = 0; bit < checkBits; bit++)
    remainder = (remainder << 1) ^ ((remainder >> (checkBits - 1)) * generator);
  return (value << checkBits) | remainder;
}

function symbol(number: number, mask: number, bits: string): QrMatrix {
  const modules = fixedModules(number, mask);
  const size = modules.length;
  let next = 0;
  let goesUp = true;
  // Data runs in column pairs from the right edge. After columns 8 and 7 the step is 3, which
  // skips the timing column and goes on with 5 and 4.
  for (let right = size - 1; right > 0; right -= right === TIMING_LINE + 2 ? 3 : 2) {
    for (let step = 0; step < size; step++) {
      const row = goesUp ? size - 1 - step : step;
      // `??=` evaluates its right side only for an empty module, so fixed modules use up no bits.
      // Once the bits run out, the modules left over count as 0 and are still masked.
      for (const column of [right, right - 1])
        modules[row][column] ??= (bits[next++] === '1') !== MASKS[mask](row, column);
    }
    goesUp = !goesUp;
  }
  return modules.map((row) => row.map(Boolean));
}

/** Null where data goes. */
function fixedModules(number: number, mask: number): (boolean | null)[][] {
  const size = 17 + 4 * number;
  const modules = Array.from({ length: size }, () => new Array<boolean | null>(size).fill(null));
  // Colours a square by the distance from its centre, `areDark[0]` being the middle, and cuts it
  // off at the symbol's edge. The finders' last ring is their light border.
  const rings = (row: number, column: number, areDark: readonly boolean[]) => {
    const reach = areDark.length - 1;
    for (let y = Math.max(0, row - reach); y <= Math.min(size - 1, row + reach); y++) {
      for (let x = Math.max(0, column - reach); x <= Math.min(size - 1, column + reach); x++)
        modules[y][x] = areDark[Math.max(Math.abs(y - row), Math.abs(x - column))];
    }
  };
  for (const [row, column] of [
    [3, 3],
    [3, size - 4],
    [size - 4, 3],
  ])
    rings(row, column, [true, true, false, true, false]);
  const { alignment } = VERSIONS[number - 1];
  // Finders must be drawn before this and timing lines after it. In version 2 three of the four
  // crossings lie in finders and are skipped; from version 7 on, some centres lie on the timing
  // lines and would look taken.
  for (const row of alignment) {
    for (const column of alignment)
      if (modules[row][column] === null) rings(row, column, [true, false, true]);
  }
  for (let along = 0; along < size; along++) {
    modules[TIMING_LINE][along] ??= along % 2 === 0;
    modules[along][TIMING_LINE] ??= along % 2 === 0;
  }
  // Format and version must be in place before `symbol` lays the data, which fills whatever is
  // still null.
  writeFormat(modules, mask);
  if (number >= VERSION_INFO.from) writeVersion(modules, number);
  return modules;
}

function writeFormat(modules: (boolean | null)[][], mask: number): void {
  const size = modules.length;
  // Level M is 00 in front of the three mask bits, so the mask number alone is the value. The
  // final XOR keeps mask 0 from giving an all-light word.
  const word = withCheckBits(mask, FORMAT) ^ FORMAT.mask;
  // The 15 format bits are written twice, lowest first. Both lists leave out index 6, which
  // belongs to the timing lines.
  const downTheColumn = [0, 1, 2, 3, 4, 5, 7, 8, ...[7, 6, 5, 4, 3, 2, 1].map((back) => size - back)];
  const backAlongTheRow = [...[1, 2, 3, 4, 5, 6, 7, 8].map((back) => size - back), 7, 5, 4, 3, 2, 1, 0];
  for (const [bit, row] of downTheColumn.entries()) {
    const isDark = Boolean((word >> bit) & 1);
    modules[row][8] = isDark;
    modules[8][backAlongTheRow[bit]] = isDark;
  }
  // This module is dark in every symbol and carries no format bit.
  modules[size - 8][8] = true;
}

function writeVersion(modules: (boolean | null)[][], number: number): void {
  const word = withCheckBits(number, VERSION_INFO);
  for (let bit = 0; bit < 18; bit++) {
    // The 18 bits fill a block of six by three beside the top right finder, and its mirror image
    // beside the bottom left one.
    const [near, far] = [Math.floor(bit / 3), modules.length - 11 + (bit % 3)];
    modules[near][far] = Boolean((word >> bit) & 1);
    modules[far][near] = modules[near][far];
  }
}

/** Long runs, solid squares and an uneven share of dark all make a code harder to read. */
function penalty(matrix: QrMatrix): number {
  const columns = matrix.map((_, column) => matrix.map((row) => row[column]));
  // A run of five costs 3 and each further module 1 more, counted over rows and columns.
  const runs = [...matrix, ...columns].flatMap(
    (line) =>
      line
        .map(Number)
        .join('')
        .match(/0{5,}|1{5,}/g) ?? [],
  );
  // Past the right or bottom edge the neighbour is undefined and never equal. Squares may overlap,
  // so a solid three by three area counts as four.
  const isSquare = (y: number, x: number) =>
    [matrix[y][x + 1], matrix[y + 1]?.[x], matrix[y + 1]?.[x + 1]].every((other) => other === matrix[y][x]);
  const squares = matrix.flatMap((row, y) => row.filter((_, x) => isSquare(y, x))).length;
  const darkPercent = (100 * matrix.flat().filter(Boolean).length) / matrix.length ** 2;
  return (
    runs.reduce((sum, run) => sum + run.length - 2, 0) +
    3 * squares +
    10 * Math.floor(Math.abs(darkPercent - 50) / 5)
  );
}
