// A drawing of any shape as a picture file, and the helpers that this family shares.

export type Painter = () => Buffer;

/** `shapes` are drawn in a box of `width` by `height`, at `scale` pixels for each unit. */
export function sheet(width: number, height: number, scale: number, shapes: () => string): Painter {
  const measures = `viewBox="0 0 ${width} ${height}" width="${width * scale}" height="${height * scale}"`;
  return () => Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" ${measures}>${shapes()}</svg>`);
}

export function times(count: number, draw: (index: number) => string): string {
  return Array.from({ length: count }, (_, index) => draw(index)).join('');
}

export function at(x: number, y: number, shapes: string, scale = 1, turn = 0): string {
  return `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})">${shapes}</g>`;
}

export function faded(opacity: number, shapes: string): string {
  return `<g opacity="${opacity}">${shapes}</g>`;
}

export function blurred(deviation: number, shapes: string): string {
  const id = `blur-${deviation}`;
  const filter = `<filter id="${id}" x="-60%" y="-60%" width="220%" height="220%"><feGaussianBlur stdDeviation="${deviation}"/></filter>`;
  return `${filter}<g filter="url(#${id})">${shapes}</g>`;
}

/** Fills a path with colours from top to bottom, or from the middle outward. A colour may end in its opacity. */
export function shaded(
  path: string,
  colours: readonly string[],
  kind: 'linear' | 'radial' = 'linear',
): string {
  const id = `${kind}${colours.join('').replaceAll('#', '-')}`;
  const stops = colours.map((colour, index) => {
    const opacity = Number.parseInt(colour.slice(7) || 'ff', 16) / 255;
    return `<stop offset="${index / (colours.length - 1)}" stop-color="${colour.slice(0, 7)}" stop-opacity="${opacity}"/>`;
  });
  const way = kind === 'linear' ? 'x2="0" y2="1"' : '';
  return `<${kind}Gradient id="${id}" ${way}>${stops.join('')}</${kind}Gradient><path d="${path}" fill="url(#${id})"/>`;
}
