// The scene greys and flattens a floor so that fighters stand out. The plates are painted for that already,
// so most of it is undone beforehand and the ground reaches the screen as warm as it was painted.

import type { Canvas } from '@napi-rs/canvas';
import { own } from '../../../src/game/core/own';
import { FLOOR_GRADES } from '../../../src/stage/match3d/looks/map-tables';

/** What the scene leaves of the saturation of every floor, besides the map's own grade. */
const READABILITY_SATURATION = 0.87;
const CONTRAST_PIVOT = 0.2;
const UNDONE_SHARE = 0.8;
const LEVELS = 4095;

const TO_LIGHT = Float32Array.from({ length: 256 }, (_, byte) => (byte / 255) ** 2.2);
const TO_BYTE = Uint8Array.from({ length: LEVELS + 1 }, (_, level) =>
  Math.round(255 * (level / LEVELS) ** (1 / 2.2)),
);

export function ungraded(plate: Canvas, mapId: string): Canvas {
  const [, saturation, contrast] = own(FLOOR_GRADES, mapId) ?? [1, 1, 1];
  const vividness = (saturation * READABILITY_SATURATION) ** -UNDONE_SHARE;
  const spread = contrast ** -UNDONE_SHARE;
  const pen = plate.getContext('2d');
  const image = pen.getImageData(0, 0, plate.width, plate.height);
  const { data } = image;
  for (let at = 0; at < data.length; at += 4) {
    const grey =
      0.2126 * TO_LIGHT[data[at]] + 0.7152 * TO_LIGHT[data[at + 1]] + 0.0722 * TO_LIGHT[data[at + 2]];
    for (let channel = at; channel < at + 3; channel++) {
      const painted = TO_LIGHT[data[channel]];
      const wanted = (grey + (painted - grey) * vividness - CONTRAST_PIVOT) * spread + CONTRAST_PIVOT;
      // A channel that would run out keeps a part of its light, and with it the detail in the shadows.
      data[channel] = TO_BYTE[Math.round(LEVELS * Math.min(1, Math.max(painted * 0.3, wanted)))];
    }
  }
  pen.putImageData(image, 0, 0);
  return plate;
}
