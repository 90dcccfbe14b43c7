// A theme's palette as colours in the renderer's linear space. Palettes are shared: never change their colours.
import type { Color } from 'three';
import { own } from '../../../../game/core/own';
import { mapValues } from '../../../../game/core/records';
import { hexColor } from '../../geometry/colors';
import {
  MEADOW_LISTS,
  MEADOW_TONES,
  MEADOW_TRAITS,
  type PaletteTraits,
  THEME_PALETTES,
} from './palette-table';

export interface PropPalette extends Record<keyof typeof MEADOW_TONES, Color>, PaletteTraits {
  id: string;
  /** Pairs of a crystal's foot and tip. */
  crys: Color[][];
  flowers: Color[];
  coral: Color[];
}

const palettes = new Map<string, PropPalette>();

/** An unknown theme gets the meadow's colours. */
export function propPalette(theme: string): PropPalette {
  const palette = palettes.get(theme) ?? resolvePalette(theme);
  palettes.set(theme, palette);
  return palette;
}

function resolvePalette(id: string): PropPalette {
  const entry = { ...MEADOW_TONES, ...MEADOW_LISTS, ...MEADOW_TRAITS, ...own(THEME_PALETTES, id) };
  return {
    ...entry,
    ...mapValues(MEADOW_TONES, (_, name) => hexColor(entry[name])),
    id,
    crys: entry.crys.map((pair) => pair.map(hexColor)),
    flowers: entry.flowers.map(hexColor),
    coral: entry.coral.map(hexColor),
  };
}
