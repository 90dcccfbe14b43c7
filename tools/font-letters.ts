// Which letters the files of an installed typeface can draw, read from their tables. Style sheets only say which file
// to ask for a letter, not whether it is in there.
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliDecompressSync } from 'node:zlib';
import { ROOT } from './paths';

const HEADER_LENGTH = 48;
const TABLE_COUNT_AT = 12;
/** The places of these tables in the format's list of known names. 63 stands for a name written out. */
const KNOWN = { letters: 0, outlines: 10, places: 11, unlisted: 63 };

/** `typeface` is a package of Fontsource, `weight` one of its weights. */
export function lettersOf(typeface: string, weight: number): ReadonlySet<number> {
  const folder = join(ROOT, 'node_modules/@fontsource', typeface, 'files');
  const files = readdirSync(folder).filter((file) => file.endsWith(`-${weight}-normal.woff2`));
  return new Set(files.flatMap((file) => lettersIn(readFileSync(join(folder, file)))));
}

function lettersIn(file: Buffer): number[] {
  let at = HEADER_LENGTH;
  function readLength(): number {
    let length = 0;
    let byte: number;
    do {
      byte = file[at++];
      length = length * 128 + (byte & 127);
    } while (byte & 128);
    return length;
  }

  let offset = 0;
  let lettersAt = 0;
  for (let table = file.readUInt16BE(TABLE_COUNT_AT); table > 0; table--) {
    const flags = file[at++];
    const [name, version] = [flags & 63, flags >> 6];
    if (name === KNOWN.unlisted) at += 4;
    if (name === KNOWN.letters) lettersAt = offset;
    let length = readLength();
    const isOutline = name === KNOWN.outlines || name === KNOWN.places;
    if (isOutline ? version !== 3 : version !== 0) length = readLength();
    offset += length;
  }
  return mappedLetters(brotliDecompressSync(file.subarray(at)).subarray(lettersAt));
}

/** A font may hold several maps, for old systems too; together they name no letter that is not there. */
function mappedLetters(table: Buffer): number[] {
  return Array.from({ length: table.readUInt16BE(2) }).flatMap((_, index) => {
    const map = table.subarray(table.readUInt32BE(8 + 8 * index));
    const format = map.readUInt16BE(0);
    if (format === 4) return segments(map);
    return format === 12 ? groups(map) : [];
  });
}

function segments(map: Buffer): number[] {
  const size = map.readUInt16BE(6);
  return Array.from({ length: size / 2 }).flatMap((_, index) => {
    const last = map.readUInt16BE(14 + 2 * index);
    const first = map.readUInt16BE(16 + size + 2 * index);
    return first === 0xffff ? [] : span(first, last);
  });
}

function groups(map: Buffer): number[] {
  return Array.from({ length: map.readUInt32BE(12) }).flatMap((_, index) =>
    span(map.readUInt32BE(16 + 12 * index), map.readUInt32BE(20 + 12 * index)),
  );
}

function span(first: number, last: number): number[] {
  return Array.from({ length: last - first + 1 }, (_, index) => first + index);
}
