// The colours of the auras: 24 rainbow hues.
import { hexOf } from '../../../game/core/colour';
import { clamp } from '../../../game/core/numbers';

const RAINBOW = { step: 15, saturation: 0.95, lightness: 0.66 };

/** Few enough that each can have sprites of its own. */
const HUES = Array.from({ length: 360 / RAINBOW.step }, (_, step) => hueColour(step * RAINBOW.step));

export function rainbowColour(degrees: number): string {
  return HUES.at(Math.round(degrees / RAINBOW.step) % HUES.length) ?? HUES[0];
}

function hueColour(degrees: number): string {
  const reach = RAINBOW.saturation * Math.min(RAINBOW.lightness, 1 - RAINBOW.lightness);
  const channel = (offset: number) => {
    const sector = (offset + degrees / 30) % 12;
    return 255 * (RAINBOW.lightness - reach * clamp(Math.min(sector - 3, 9 - sector), -1, 1));
  };
  return hexOf([0, 8, 4].map(channel));
}
