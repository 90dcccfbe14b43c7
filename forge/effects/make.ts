// Paints the battle effects' 80 masks, and the sheet with the sprites of a 3D match.
// npm run forge -- effects [parts of mask names; "sheet" for the sheet alone]
import sharp from 'sharp';
import {
  ATLAS,
  PACK_SPRITES,
  PAINTED_SPRITES,
  type SpriteName,
} from '../../src/stage/match3d/effects/particles/sprites';
import { showProgress, writePublic } from '../kit/output';
import { FIRE_MASKS } from './masks/fire';
import { LIGHT_MASKS } from './masks/light';
import { MATTER_MASKS } from './masks/matter';
import { SIGN_MASKS } from './masks/signs';
import { STROKE_MASKS } from './masks/strokes';
import { GRID, type Paint } from './paint';
import { BLOWS } from './painted/blows';
import { FIRE_AND_ICE } from './painted/fire-ice';
import { EARTH_AND_NATURE } from './painted/ground';
import { RUNES } from './painted/runes';
import { SHADOWS } from './painted/shadow';
import { STORM_AND_WATER } from './painted/weather';

/**
 * Turns painter functions into WebP files in two passes: a file for each mask that the arguments
 * select, then one sheet with a cell for each name in PACK_SPRITES and PAINTED_SPRITES. Both
 * passes go through scaled, which brings the raw pixels of a Paint to the target size. The tables
 * hold functions, not pictures, so a painter runs only when its picture is needed.
 */
const MASK_SIZE = 512;
const MASKS = { ...LIGHT_MASKS, ...FIRE_MASKS, ...MATTER_MASKS, ...SIGN_MASKS, ...STROKE_MASKS };
/**
 * The Record type makes the compiler demand a painter for each SpriteName. Where two tables share
 * a key, the later one wins.
 */
const SPRITES: Record<SpriteName, () => Paint> = {
  ...MASKS,
  ...BLOWS,
  ...FIRE_AND_ICE,
  ...RUNES,
  ...STORM_AND_WATER,
  ...EARTH_AND_NATURE,
  ...SHADOWS,
};

export async function make(args: string[]): Promise<void> {
  const wanted = (name: string) => args.length === 0 || args.some((part) => name.includes(part));
  const masks = Object.entries(MASKS).filter(([name]) => wanted(name));
  for (const [index, [name, paint]] of masks.entries()) {
    const picture = scaled(paint(), MASK_SIZE).webp({ quality: 70, alphaQuality: 80 });
    writePublic(`assets/vfx/varnel/${name}.webp`, await picture.toBuffer());
    showProgress('masks', index + 1, masks.length);
  }
  if (wanted('sheet') || PACK_SPRITES.some(wanted)) writePublic('assets/vfx/p3d-sheet.webp', await sheet());
}

async function sheet(): Promise<Buffer> {
  const { cell, columns, rows, firstPainted } = ATLAS;
  const places: [SpriteName, number][] = [
    ...PACK_SPRITES.map((name, index): [SpriteName, number] => [name, index]),
    ...PAINTED_SPRITES.map((name, index): [SpriteName, number] => [name, firstPainted + index]),
  ];
  const cells = [];
  for (const [name, place] of places) {
    // PNG loses nothing, so the sheet is compressed with loss only once, at the end.
    const input = await scaled(SPRITES[name](), cell).png().toBuffer();
    // Places run row by row, counted from 0: with 8 columns, place 19 would go to column 3 of row
    // 2. If firstPainted were below the number of PACK_SPRITES, painted cells would cover theirs.
    cells.push({ input, left: (place % columns) * cell, top: Math.floor(place / columns) * cell });
    showProgress('sprites of the sheet', cells.length, places.length);
  }
  const whole = sharp({
    create: { width: columns * cell, height: rows * cell, channels: 4, background: '#0000' },
  });
  return whole.composite(cells).webp({ quality: 92, smartSubsample: true }).toBuffer();
}

function scaled(paint: Paint, size: number) {
  // Raw bytes carry no header, so sharp has to be told the size and the four channels.
  return sharp(paint.pixels(), { raw: { width: GRID, height: GRID, channels: 4 } }).resize(size, size, {
    kernel: 'mitchell',
  });
}
