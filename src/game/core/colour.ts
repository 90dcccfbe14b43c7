// Colours written as "#rrggbb": reading, writing and mixing them.
import { lerp } from './numbers';

const WARM_WHITE = '#fffcf0';
const OUTLINE_BROWN = '#2a1710';

export function isHexColour(colour: string): boolean {
  return /^#[0-9a-f]{6}$/i.test(colour);
}

/** Red, green and blue, each from 0 to 255. */
export function channelsOf(colour: string): [red: number, green: number, blue: number] {
  const channelAt = (start: number) => Number.parseInt(colour.slice(start, start + 2), 16);
  return [channelAt(1), channelAt(3), channelAt(5)];
}

export function hexOf(channels: readonly number[]): string {
  return `#${channels.map((channel) => Math.round(channel).toString(16).padStart(2, '0')).join('')}`;
}

/** 0xff8000 gives "#ff8000". */
export function cssHex(colour: number): string {
  return `#${(colour & 0xffffff).toString(16).padStart(6, '0')}`;
}

export function mixColours(from: string, to: string, share: number): string {
  const goal = channelsOf(to);
  return hexOf(channelsOf(from).map((channel, index) => lerp(channel, goal[index], share)));
}

/** From -1 (the outlines' brown) over 0 (unchanged) to 1 (warm white). */
export function shadeColour(colour: string, amount: number): string {
  return mixColours(colour, amount < 0 ? OUTLINE_BROWN : WARM_WHITE, Math.abs(amount));
}

export function withOpacity(colour: string, opacity: number): string {
  return `rgba(${channelsOf(colour)},${opacity})`;
}
