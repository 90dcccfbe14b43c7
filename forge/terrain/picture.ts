// A picture that the terrain forge can make, and how its pixels become a file.

import type { Canvas } from '@napi-rs/canvas';
import sharp from 'sharp';

export interface Picture {
  /** Under `public/`. */
  path: string;
  make(): Promise<Uint8Array>;
}

export function canvasToWebp(canvas: Canvas, quality: number): Promise<Uint8Array> {
  const { width, height } = canvas;
  const { data } = canvas.getContext('2d').getImageData(0, 0, width, height);
  return sharp(data, { raw: { width, height, channels: 4 } })
    .removeAlpha()
    .webp({ quality, smartSubsample: true })
    .toBuffer();
}
