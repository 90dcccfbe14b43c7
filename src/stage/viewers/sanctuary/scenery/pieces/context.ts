// What every builder of a piece gets, and the arithmetic of its colours.
// A piece stands on the origin at its own scale; the same request always gives the same mesh.
import { Color } from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { clamp01 } from '../../../../../game/core/numbers';
import type { Colourer, MeshBuilder } from '../../../../kit3d/props/mesh/mesh-builder';
import type { PropRandom } from '../../../../kit3d/props/mesh/prop-random';
import { CRYSTAL_COLOURS, LAVA_COLOURS, THEME_COLOURS, type Theme } from '../themes';

export interface Palette {
  leaf: readonly Color[];
  bark: readonly Color[];
  rock: readonly Color[];
  cap?: Color;
  accent: readonly Color[];
  glow: number;
  shade: number;
}

export interface PieceContext {
  builder: MeshBuilder;
  /** Its draws are the piece's shape, so their order is kept. */
  rng: PropRandom;
  /** 1, or 0.5 for pieces seen small or on weak devices. */
  density: number;
  /** Whether the density allows the finer form. */
  rich: boolean;
  palette: Palette;
  theme: Theme;
}

export type PieceBuilder = (context: PieceContext) => void;
export type Crystal = readonly [Color, Color, Color];

export const RICH_DENSITY = 0.75;
const PLAIN_SHADE = 0.55;

const palettes = new Map<Theme, Palette>();

export function paletteOf(theme: Theme): Palette {
  const known = palettes.get(theme);
  if (known) return known;
  const { leaf, bark, rock, cap, accent, glow = 0, shade = PLAIN_SHADE } = THEME_COLOURS[theme];
  const palette = {
    leaf: leaf.map(tone),
    bark: bark.map(tone),
    rock: rock.map(tone),
    accent: accent.map(tone),
    cap: cap === undefined ? undefined : tone(cap),
    glow,
    shade,
  };
  palettes.set(theme, palette);
  return palette;
}

export function tone(hex: number): Color {
  return new Color(hex);
}

/** A colour given in the renderer's own, linear space. */
export function raw(red: number, green: number, blue: number): Color {
  return new Color().setRGB(red, green, blue);
}

export function crystalOf(theme: Theme): Crystal {
  const [deep, middle, tip] = CRYSTAL_COLOURS[theme];
  return [tone(deep), tone(middle), tone(tip)];
}

export const WHITE = tone(0xffffff);
export const [DARK_LAVA, HOT_LAVA, BRIGHT_LAVA] = LAVA_COLOURS.map(tone);

/** The accent of that number, or the last one there is. */
export function accentAt({ accent }: Palette, index: number): Color {
  return accent[Math.min(index, accent.length - 1)];
}

/** How much a surface faces the sky, from 0 to 1. */
export function upward(normal: { y: number }): number {
  return clamp01(normal.y * 0.5 + 0.5);
}

/** Sets `colour` to a share of the way from one colour to another. Rules run for every vertex, so none is made anew. */
export function blend(colour: Color, from: Color, to: Color, share: number): Color {
  return colour.copy(from).lerp(to, share);
}

/** Breaks a surface up a little, as hand painting does. */
export function unevenness(p: { x: number; y: number; z: number }, frequency = 9, seed = 3): number {
  return 0.92 + 0.16 * fbm3(p.x * frequency + seed, p.y * frequency, p.z * frequency, seed, 2);
}

export function plain(paint: Color, glow = 0): Colourer {
  return (_at, colour) => {
    colour.copy(paint);
    return glow;
  };
}
