// The colours of the auras: 24 rainbow hues, and lighter and darker shades of a colour.
import { clamp, lerp } from '../../../game/core/numbers';

const RAINBOW = { step: 15, saturation: 0.95, lightness: 0.66 };
const WARM_WHITE = [255, 252, 240];
const OUTLINE_BROWN = [42, 23, 16];

/** Few enough that each can have sprites of its own. */
const HUES = Array.from({ length: 360 / RAINBOW.step }, (_, step) => hueColour(step * RAINBOW.step));

export function rainbowColour(degrees: number): string {
  return HUES.at(Math.round(degrees / RAINBOW.step) % HUES.length) ?? HUES[0];
}

/** From -1 (the outline's brown) over 0 (unchanged) to 1 (warm white). */
export function shadeColour(colour: string, amount: number): string {
  const goal = amount < 0 ? OUTLINE_BROWN : WARM_WHITE;
  return hexOf(channelsOf(colour).map((channel, index) => lerp(channel, goal[index], Math.abs(amount))));
}

export function withOpacity(colour: string, opacity: number): string {
  return `rgba(${channelsOf(colour)},${opacity})`;
}

export function isHexColour(colour: string): boolean {
  return /^#[0-9a-f]{6}$/i.test(colour);
}

function channelsOf(colour: string): number[] {
  return [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16));
}

function hexOf(channels: readonly number[]): string {
  return `#${channels.map((channel) => Math.round(channel).toString(16).padStart(2, '0')).join('')}`;
}

function hueColour(degrees: number): string {
  const reach = RAINBOW.saturation * Math.min(RAINBOW.lightness, 1 - RAINBOW.lightness);
  const channel = (offset: number) => {
    const sector = (offset + degrees / 30) % 12;
    return 255 * (RAINBOW.lightness - reach * clamp(Math.min(sector - 3, 9 - sector), -1, 1));
  };
  return hexOf([0, 8, 4].map(channel));
}
