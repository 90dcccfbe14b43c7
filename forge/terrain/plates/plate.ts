// Paints one ground plate: a single picture for the whole floor of an arena.

import { type Canvas, createCanvas } from '@napi-rs/canvas';
import { hashSeed, randomStream } from '../../../src/game/core/rng';
import { strewDetails } from './details';
import { groundOf } from './ground';
import type { Place } from './places';
import { survey } from './sites';
import { drawSnowSigns } from './snow-signs';

const WIDEST = 2560;
/** Small arenas gain nothing from more pixels than this for each unit. */
const MOST_PIXELS_PER_UNIT = 1.36;

/** The floor redraws an edge on snow from its slope. One that a pen leaves has hardly any, and would come out in steps. */
const SIGN_EDGE = 0.6;

/** `withWater` is for pictures in which no mesh will cover the ponds. */
export function paintPlate(
  id: string,
  { site: siteOf, look }: Place,
  { withWater = false, widest = WIDEST } = {},
): Canvas {
  const site = survey(siteOf());
  const seed = hashSeed(id) % 10_000;
  const width = Math.min(widest, Math.round(site.width * MOST_PIXELS_PER_UNIT));
  const unit = site.width / width;
  const height = Math.round(site.height / unit);
  const ground = groundOf(site, look, seed, { unit, withWater });
  const canvas = createCanvas(width, height);
  const pen = canvas.getContext('2d');
  const image = pen.createImageData(width, height);
  const pixels = image.data.fill(255);
  for (let index = 0; index < width * height; index++) {
    const colour = ground.colourAt(((index % width) + 0.5) * unit, (Math.floor(index / width) + 0.5) * unit);
    pixels[index * 4] = colour[0];
    pixels[index * 4 + 1] = colour[1];
    pixels[index * 4 + 2] = colour[2];
  }
  pen.putImageData(image, 0, 0);
  if (look.material.surface === 'powder') {
    const signs = createCanvas(width, height);
    const signPen = signs.getContext('2d');
    signPen.scale(1 / unit, 1 / unit);
    drawSnowSigns(signPen, site, look, ground, randomStream(seed + 1));
    pen.filter = `blur(${SIGN_EDGE}px)`;
    pen.drawImage(signs, 0, 0);
    pen.filter = 'none';
  }
  pen.save();
  pen.scale(1 / unit, 1 / unit);
  strewDetails(pen, site, look, ground, randomStream(seed));
  pen.restore();
  return canvas;
}
