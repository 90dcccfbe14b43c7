// Helpers on the 64 grid that the HUD's pictures share.

export function centred(shapes: string, scale: number): string {
  return `<g transform="translate(32 32) scale(${scale}) translate(-32 -32)">${shapes}</g>`;
}

/** Keeps only a share of the colour, for what cannot be used. */
export function dulled(shapes: string, saturation: number): string {
  const filter = `<filter id="dull" color-interpolation-filters="sRGB"><feColorMatrix type="saturate" values="${saturation}"/></filter>`;
  return `${filter}<g filter="url(#dull)">${shapes}</g>`;
}
