// A texture painted on a canvas when it is first needed.

import { CanvasTexture, SRGBColorSpace } from 'three';
import { setFields } from '../../../game/core/records';

export function blankPen(width: number, height = width): CanvasRenderingContext2D {
  const pen = setFields(document.createElement('canvas'), { width, height }).getContext('2d');
  if (!pen) throw new Error('no 2D canvas');
  return pen;
}

export function colorTexture({ canvas }: CanvasRenderingContext2D): CanvasTexture {
  return setFields(new CanvasTexture(canvas), { colorSpace: SRGBColorSpace, anisotropy: 4 });
}
