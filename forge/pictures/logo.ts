// The game's logo: bouncing clay letters with a leaf sprouting from the last one.
import { createRequire } from 'node:module';
import { createCanvas, GlobalFonts, Path2D, type SKRSContext2D } from '@napi-rs/canvas';
import { INK } from '../../src/base/ui/icons/palette';
import { LEAF } from '../../src/base/ui/icons/silhouettes';

/**
 * Paints the word letter by letter on a canvas and returns it as PNG bytes. The sprout goes first,
 * so the letters lie over it where they meet. After that the whole word is painted once per coat,
 * from the wide ink outline up to the gradient face, and the vertical shifts between coats give
 * the letters their thickness. The font has to be registered before text is measured or drawn.
 */
const FONT_FILE = '@fontsource/lilita-one/files/lilita-one-latin-400-normal.woff2';
const SIZE = { width: 960, height: 340 };
const BASELINE = 262;
const LETTERS = [
  { letter: 'M', size: 268, lift: 0, tilt: -0.06 },
  { letter: 'o', size: 226, lift: 8, tilt: 0.04 },
  { letter: 'r', size: 226, lift: 16, tilt: -0.04 },
  { letter: 'v', size: 226, lift: 16, tilt: 0.03 },
  { letter: 'a', size: 226, lift: 14, tilt: -0.03 },
  { letter: 'l', size: 236, lift: 8, tilt: 0.05 },
  { letter: 'o', size: 226, lift: 0, tilt: 0.07 },
];
/** Each coat goes over all letters before the next, so the outline is one shape. */
const COATS = [
  { drop: 15, width: 38, colour: INK },
  { drop: 0, width: 38, colour: INK },
  { drop: 12, width: 5, colour: '#c4500f' },
  { drop: 7, width: 5, colour: '#d96a12' },
  { drop: -2, width: 5, colour: '#fffbe0' },
];

export function paintLogo(): Buffer {
  GlobalFonts.registerFromPath(createRequire(import.meta.url).resolve(FONT_FILE), 'Logo');
  const canvas = createCanvas(SIZE.width, SIZE.height);
  const sheet = canvas.getContext('2d');
  // The 38-pixel outline would throw out long spikes at sharp letter corners with the default
  // mitred joins.
  sheet.lineJoin = 'round';
  sheet.lineCap = 'round';
  paintSprout(sheet);
  for (const coat of COATS) paintLetters(sheet, coat.drop, coat.width, coat.colour);
  // A gradient follows the transform in force while filling, so these heights count from a
  // letter's own baseline: pale 170 pixels above it, orange on it.
  const face = sheet.createLinearGradient(0, -170, 0, 0);
  face.addColorStop(0, '#fff3b0');
  face.addColorStop(0.5, '#ffd040');
  face.addColorStop(1, '#ff9d1c');
  paintLetters(sheet, 2, 1, face);
  return canvas.toBuffer('image/png');
}

function paintLetters(
  sheet: SKRSContext2D,
  drop: number,
  width: number,
  paint: SKRSContext2D['fillStyle'],
): void {
  let left = 44;
  for (const { letter, size, lift, tilt } of LETTERS) {
    sheet.font = `${size}px Logo`;
    const advance = sheet.measureText(letter).width;
    sheet.save();
    // The origin moves to the middle of the letter's foot, so the tilt turns it there. For the "r"
    // in the first coat the height is 262 - 16 + 15 = 261.
    sheet.translate(left + advance / 2, BASELINE - lift + drop);
    sheet.rotate(tilt);
    sheet.strokeStyle = paint;
    sheet.fillStyle = paint;
    sheet.lineWidth = width;
    sheet.strokeText(letter, -advance / 2, 0);
    sheet.fillText(letter, -advance / 2, 0);
    sheet.restore();
    left += advance + 5;
  }
}

function paintSprout(sheet: SKRSContext2D): void {
  const leaf = new Path2D(LEAF);
  const green = sheet.createLinearGradient(20, 10, 44, 56);
  green.addColorStop(0, '#c4f070');
  green.addColorStop(1, '#38a040');
  sheet.save();
  // From here on lengths are in leaf units: the line of 13 comes out 27.3 pixels wide.
  sheet.translate(812, 14);
  sheet.scale(2.1, 2.1);
  sheet.strokeStyle = INK;
  sheet.lineWidth = 13;
  sheet.stroke(leaf);
  sheet.fillStyle = green;
  sheet.fill(leaf);
  sheet.strokeStyle = '#1f7a3a';
  sheet.lineWidth = 3.5;
  sheet.stroke(new Path2D('M14 52C20 42 29 32 42 22'));
  sheet.restore();
}
