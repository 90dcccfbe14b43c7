// Paints the battle effects' 80 masks and the sheet of 44 painted sprites.
// npm run forge -- effects [parts of mask names; "sheet" for the painted ones]
import sharp from 'sharp';
import {
  ATLAS,
  PAINTED_SPRITES,
  type PaintedSprite,
} from '../../src/stage/match3d/effects/particles/sprites';
import { showProgress, writePublic } from '../kit/output';
import { FIRE_MASKS } from './masks/fire';
import { LIGHT_MASKS } from './masks/light';
import { MATTER_MASKS } from './masks/matter';
import { SIGN_MASKS } from './masks/signs';
import { STROKE_MASKS } from './masks/strokes';
import { GRID, type Paint } from './paint';
import { FIRE_AND_ICE } from './painted/fire-ice';
import { EARTH_AND_NATURE } from './painted/ground';
import { RUNES } from './painted/runes';
import { SHADOWS } from './painted/shadow';
import { STORM_AND_WATER } from './painted/weather';

const MASK_SIZE = 512;
const SHEET_ROWS = 6;
const MASKS = { ...LIGHT_MASKS, ...FIRE_MASKS, ...MATTER_MASKS, ...SIGN_MASKS, ...STROKE_MASKS };
const PAINTED: Record<PaintedSprite, () => Paint> = {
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
  if (wanted('sheet')) writePublic('assets/vfx/p3d-painted.webp', await paintedSheet());
}

async function paintedSheet(): Promise<Buffer> {
  const { cell, columns } = ATLAS;
  const cells = [];
  for (const [index, name] of PAINTED_SPRITES.entries()) {
    const input = await scaled(PAINTED[name](), cell).png().toBuffer();
    cells.push({ input, left: (index % columns) * cell, top: Math.floor(index / columns) * cell });
    showProgress('painted sprites', index + 1, PAINTED_SPRITES.length);
  }
  const sheet = sharp({
    create: { width: columns * cell, height: SHEET_ROWS * cell, channels: 4, background: '#0000' },
  });
  return sheet.composite(cells).webp({ quality: 92, smartSubsample: true }).toBuffer();
}

function scaled(paint: Paint, size: number) {
  return sharp(paint.pixels(), { raw: { width: GRID, height: GRID, channels: 4 } }).resize(size, size, {
    kernel: 'mitchell',
  });
}
