// Shrinks lines of text until they fit their boxes. All are measured together between two rounds of writes.

export interface FittedLine {
  element: HTMLElement;
  size: number;
  smallest: number;
}

const TOLERANCE = 0.5;
const FINE_ROUNDS = 3;

/** Leaves the fitted size in each line. */
export function fitFonts(lines: readonly FittedLine[]): void {
  writeSizes(lines);
  for (const line of lines.filter(overflows)) {
    const { clientWidth, scrollWidth } = line.element;
    line.size = Math.max(line.smallest, Math.floor((line.size * clientWidth) / scrollWidth));
  }
  writeSizes(lines);
  for (let round = 0; round < FINE_ROUNDS; round++) {
    const tooWide = lines.filter((line) => line.size > line.smallest && overflows(line));
    if (!tooWide.length) return;
    for (const line of tooWide) line.size -= 1;
    writeSizes(tooWide);
  }
}

export function writeSizes(lines: readonly FittedLine[]): void {
  for (const { element, size } of lines) element.style.fontSize = `${size}px`;
}

function overflows({ element }: FittedLine): boolean {
  return element.scrollWidth - element.clientWidth > TOLERANCE;
}
