// Packs the art of the 2D supers into two sheets: `npm run forge -- effects-2d`. Most of it is what the 3D
// effects show, so that a species' super looks alike in both.
import sharp, { type OverlayOptions } from 'sharp';
import { FRAMES, type FrameName, SHEETS, type SheetName } from '../../src/stage/fx2d/engine/frames';
import { layOutSheet, SHEET_WIDTH } from '../../src/stage/fx2d/engine/sheet-layout';
import { GRID, type Paint } from '../effects/paint';
import { FIRE_AND_ICE } from '../effects/painted/fire-ice';
import { EARTH_AND_NATURE } from '../effects/painted/ground';
import { RUNES } from '../effects/painted/runes';
import { SHADOWS } from '../effects/painted/shadow';
import { STORM_AND_WATER } from '../effects/painted/weather';
import { showProgress, writePublic } from '../kit/output';
import { EXTRAS } from './extras';
import { SIDE_VIEWS } from './side-views';

const ART: Record<FrameName, () => Paint> = {
  ...FIRE_AND_ICE,
  ...RUNES,
  ...STORM_AND_WATER,
  ...EARTH_AND_NATURE,
  ...SHADOWS,
  ...EXTRAS,
  ...SIDE_VIEWS,
};

/** Supers give lightning and splashes many tints, so these lose their yellow and most of their blue. */
const GREY = /^(storm_|rune_storm)/;
const PALE = /^water_(crown|spray)$/;

export async function make(): Promise<void> {
  for (const sheet of Object.keys(SHEETS) as SheetName[])
    writePublic(`assets/vfx/${sheet}.webp`, await packSheet(sheet));
}

async function packSheet(sheet: SheetName): Promise<Buffer> {
  const { height, places } = layOutSheet(sheet);
  const pieces: OverlayOptions[] = [];
  for (const [name, { x, y }] of places) {
    pieces.push({ input: await fitted(name), left: x, top: y });
    showProgress(sheet, pieces.length, places.size);
  }
  const empty = { width: SHEET_WIDTH, height, channels: 4, background: '#0000' } as const;
  return sharp({ create: empty }).composite(pieces).webp({ quality: 88, smartSubsample: true }).toBuffer();
}

/** Cut to what is painted, then given the frame's size. */
async function fitted(name: FrameName): Promise<Buffer> {
  const [width, height] = FRAMES[name];
  const raw = { width: GRID, height: GRID, channels: 4 } as const;
  const trimmed = await sharp(ART[name]().pixels(), { raw })
    .trim({ background: '#0000', threshold: 4 })
    .png()
    .toBuffer();
  const piece = sharp(trimmed).resize(width, height, { fit: 'fill', kernel: 'mitchell' });
  if (GREY.test(name)) piece.modulate({ saturation: 0, brightness: 1.08 });
  if (PALE.test(name)) piece.linear([0.6, 0.6, 0.6, 1], [102, 102, 102, 0]);
  return piece.png().toBuffer();
}
