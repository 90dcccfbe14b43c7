// The colours icons are moulded in, and the lit and shaded side of any of them.
import { channelsOf, hexOf, mixColours } from '../../../game/core/colour';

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
  storm: '#ffd21f',
  earth: '#e0a35e',
  shadow: '#9b6dff',
  ice: '#93c5fd',
} as const;

const WARM_WHITE = '#fffae0';

/** The shaded side of a colour: darker and richer, never greyer. */
export function deep(colour: string, power = 1.75): string {
  return hexOf(channelsOf(colour).map((value) => 255 * (value / 255) ** power * 0.86));
}

/** The lit side of a colour: toward warm white. */
export function lit(colour: string, amount = 0.4): string {
  return mixColours(colour, WARM_WHITE, amount);
}
