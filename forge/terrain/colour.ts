// Colours of the terrain forge: written as 0xRRGGBB the way they look on the screen, mixed as byte triples.

export type Rgb = [red: number, green: number, blue: number];
/** Shaded, plain, sunlit. */
export type Tones = readonly [dark: number, middle: number, light: number];

export function rgb(hex: number): Rgb {
  return [hex >> 16, (hex >> 8) & 255, hex & 255];
}

export function tonesOf([dark, middle, light]: Tones): { dark: Rgb; middle: Rgb; light: Rgb } {
  return { dark: rgb(dark), middle: rgb(middle), light: rgb(light) };
}

/** Moves `colour` toward `target`, in place. */
export function blend(colour: Rgb, target: Rgb, share: number): Rgb {
  if (share <= 0) return colour;
  colour[0] += (target[0] - colour[0]) * share;
  colour[1] += (target[1] - colour[1]) * share;
  colour[2] += (target[2] - colour[2]) * share;
  return colour;
}

/** The colour at `level` (0 to 1) of the three tones. */
export function alongTones([dark, middle, light]: Tones, level: number): Rgb {
  const towards = level < 0.5 ? dark : light;
  return blend(rgb(middle), rgb(towards), Math.min(1, Math.abs(level - 0.5) * 2));
}

export function css(hex: number, alpha = 1): string {
  return `rgba(${rgb(hex).join(',')},${alpha})`;
}
