// Element kits and palettes as colour objects. They are shared: never change one.
import { Color } from 'three';
import { isOwnKey, own } from '../../../game/core/own';
import { TYPE_COLORS } from '../../kit3d/element-colors';
import type { Tone } from '../../kit3d/geometry/colors';
import {
  type ColorRole,
  type DecalKind,
  ELEMENT_KITS,
  FX_PALETTES,
  KIT_SPRITES,
  type KitSprites,
  type PaletteRow,
} from './kit-tables';

export type { Tone };
export type FxPalette = Readonly<Record<ColorRole, Color>>;

export interface ElementKit extends FxPalette {
  readonly id: string;
  readonly decal: DecalKind;
}

export const WHITE = new Color(1, 1, 1);
const CLEAR_GAIN = 1.7;
const FLAT_GAIN = 4;
/** Says "this hurts you", whatever the element. */
export const FOE_RED = 0xf02418;
const ZONE_LUMA_CAP = 0.3;

const kits = new Map<string, ElementKit>();
const palettes = new Map<string, FxPalette>();
const clearColors = new Map<Tone, Color>();
const colors = new Map<number, Color>();

/** A name without a row gets the fire colours. */
export function elementKit(name: string): ElementKit {
  let kit = kits.get(name);
  if (!kit) {
    const row = own(ELEMENT_KITS, name) ?? ELEMENT_KITS.fire;
    kit = { id: name, ...paletteOf(row), decal: row.decal };
    kits.set(name, kit);
  }
  return kit;
}

export function typeKit(type: string | undefined): ElementKit {
  return elementKit(isOwnKey(TYPE_COLORS, type) ? type : 'fire');
}

export function kitSprites(name: string): KitSprites {
  return own(KIT_SPRITES, name) ?? KIT_SPRITES.fire;
}

/** The mark that a blow leaves, also for a kit whose casts leave none. */
export function blowDecal(kit: ElementKit): DecalKind {
  return kit.decal === 'none' ? 'scorch' : kit.decal;
}

export function elementPalette(element: string): FxPalette {
  let palette = palettes.get(element);
  if (!palette) {
    palette = paletteOf(own(FX_PALETTES, element) ?? FX_PALETTES.fire);
    palettes.set(element, palette);
  }
  return palette;
}

/** A hex number is converted once and then shared. */
export function colorOf(tone: Tone): Color {
  if (typeof tone !== 'number') return tone;
  let color = colors.get(tone);
  if (!color) {
    color = new Color(tone);
    colors.set(tone, color);
  }
  return color;
}

/** Brighter than its tint, so that the grey tones of a mask shade the colour and do not dull it. Made once for each. */
export function clearColor(tone: Tone): Color {
  let color = clearColors.get(tone);
  if (!color) {
    color = colorOf(tone).clone().multiplyScalar(CLEAR_GAIN);
    clearColors.set(tone, color);
  }
  return color;
}

/** Far brighter than white, which drowns the grey tones of a mask: the whole sprite has one flat colour. */
export function flatColor(hex: number): Color {
  return new Color(hex).multiplyScalar(FLAT_GAIN);
}

/** Dims a colour in place, so that a pale zone does not white out the floor. */
export function capZoneLuma(color: Color): Color {
  const luma = 0.3 * color.r + 0.59 * color.g + 0.11 * color.b;
  return luma > ZONE_LUMA_CAP ? color.multiplyScalar(ZONE_LUMA_CAP / luma) : color;
}

function paletteOf({ hot, mid, dark, accent, smoke }: PaletteRow): FxPalette {
  return {
    hot: colorOf(hot),
    mid: colorOf(mid),
    dark: colorOf(dark),
    accent: colorOf(accent),
    smoke: colorOf(smoke),
  };
}
