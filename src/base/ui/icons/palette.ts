// The colours icons are moulded in, and the lit and shaded side of any of them.

export const INK = '#2a1710';
export const GOLD = '#ffc62e';
export const RED = '#f2503f';
export const BLUE = '#3aa8f0';
export const GREEN = '#63c94d';
export const WOOD = '#c07d45';
export const CREAM = '#ffefcc';
export const STEEL = '#cfdbe2';
export const PINK = '#ff5c9f';
export const TEAL = '#2fd0ae';

export const TYPE_COLOURS = {
  fire: '#ff7a3c',
  water: '#37bdf8',
  nature: '#56d97a',
  storm: '#b07cff',
  earth: '#e0a35e',
  shadow: '#9b6dff',
  ice: '#93c5fd',
} as const;

const WARM_WHITE = [255, 250, 224];

/** The shaded side of a colour: darker and richer, never greyer. */
export function deep(colour: string, power = 1.75): string {
  return toHex(channelsOf(colour).map((value) => 255 * (value / 255) ** power * 0.86));
}

/** The lit side of a colour: toward warm white. */
export function lit(colour: string, amount = 0.4): string {
  return toHex(channelsOf(colour).map((value, index) => value + (WARM_WHITE[index] - value) * amount));
}

function channelsOf(colour: string): number[] {
  return [1, 3, 5].map((start) => Number.parseInt(colour.slice(start, start + 2), 16));
}

function toHex(channels: number[]): string {
  return `#${channels.map((value) => Math.round(value).toString(16).padStart(2, '0')).join('')}`;
}
