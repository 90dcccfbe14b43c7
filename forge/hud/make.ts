// The pictures of the match interface, moulded from the same clay as the game's icons.
import sharp from 'sharp';
import { keysOf } from '../../src/game/core/records';
import { writePublic } from '../kit/output';
import { badgeDrawings } from './badges';
import { BAND, band, GEM_SYMBOLS, gem, MEDALS, medal, stickBase, stickKnob } from './medals';

const PIXELS = { badge: 80, gem: 160, medal: 192, stick: 256 } as const;

export async function make(): Promise<void> {
  for (const [name, shapes] of badgeDrawings())
    await writeSquare(`vfx/fx/badge-${name}`, shapes, PIXELS.badge);
  for (const type of keysOf(GEM_SYMBOLS)) await writeSquare(`hud/gems/${type}`, gem(type), PIXELS.gem);
  // Both states come from the same drawing; `off` is the one that loses part of its colour.
  for (const name of keysOf(MEDALS)) {
    await writeSquare(`hud/medal_${name}_on`, medal(name, true), PIXELS.medal);
    await writeSquare(`hud/medal_${name}_off`, medal(name, false), PIXELS.medal);
  }
  await writeSquare('hud/medal_stick_base', stickBase(), PIXELS.stick);
  await writeSquare('hud/medal_stick_knob', stickKnob(), PIXELS.stick);
  // The band is drawn in its own pixels and is not square, so it goes straight to `write` without
  // a viewBox.
  await write('ui/killstreak-band', band(), `width="${BAND.width}" height="${BAND.height}"`);
}

/**
 * The viewBox stretches the 64 grid over the picture, so one unit is 1.25 px in a badge and 4 px
 * in a stick.
 */
function writeSquare(name: string, shapes: string, pixels: number): Promise<void> {
  return write(name, shapes, `viewBox="0 0 64 64" width="${pixels}" height="${pixels}"`);
}

/**
 * Each picture is an SVG document of its own, so ids such as `dull` or `open` need to be unique
 * only within one drawing.
 */
async function write(name: string, shapes: string, measures: string): Promise<void> {
  const svg = Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" ${measures}>${shapes}</svg>`);
  writePublic(`assets/${name}.webp`, await sharp(svg).webp({ quality: 88, effort: 6 }).toBuffer());
}
