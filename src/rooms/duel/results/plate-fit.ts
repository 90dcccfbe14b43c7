// Keeps the outcome word on one line inside its plate's text band, in any language. The plate's
// styles say where the band lies: --plAR (width by height), --plX (side inset), --plY and --plH (top and height).
import { findAll } from '../../../base/ui/page';

const PLATE = '.arPlates .arOutcome, .arPlates.arOutcome';
const DEFAULTS = { '--plAR': 3.3, '--plX': 0.2, '--plY': 0.3, '--plH': 0.45 };
const FIT = { rounds: 24, smallest: 10, largest: 48, shrink: 0.94, width: 0.96, height: 0.9, wordGap: 0.18 };

/** Fits the plates of a dialog now and whenever their width changes. Returns its end. */
export function watchPlates(root: HTMLElement): () => void {
  const plates = findAll(PLATE, root);
  const widths = new Map(plates.map((plate) => [plate, plate.offsetWidth]));
  const observer = new ResizeObserver(() => {
    for (const plate of plates.filter((watched) => widths.get(watched) !== watched.offsetWidth)) {
      widths.set(plate, plate.offsetWidth);
      fitPlate(plate);
    }
  });
  for (const plate of plates) {
    fitPlate(plate);
    observer.observe(plate, { box: 'border-box' });
  }
  void document.fonts?.ready.then(() => plates.forEach(fitPlate));
  return () => observer.disconnect();
}

function fitPlate(plate: HTMLElement): void {
  const width = plate.isConnected ? plate.offsetWidth : 0;
  if (!width) return;
  plate.style.fontSize = '';
  const style = getComputedStyle(plate);
  const read = (name: keyof typeof DEFAULTS) => {
    const [above, below = 1] = style.getPropertyValue(name).split('/').map(Number);
    return above / below || DEFAULTS[name];
  };
  const height = width / read('--plAR');
  const [inset, top, band] = [width * read('--plX'), height * read('--plY'), height * read('--plH')];
  const available = (width - 2 * inset) * FIT.width;
  let size = Math.min(Number.parseFloat(style.fontSize) || FIT.largest, FIT.height * band);
  plate.style.padding = `${top}px ${inset}px ${height - top - band}px`;

  const words = findAll(':scope > *', plate);
  for (let round = 0; round < FIT.rounds; round++) {
    plate.style.fontSize = `${size}px`;
    const measured = words.reduce(
      (sum, word) => sum + word.offsetWidth,
      FIT.wordGap * size * (words.length - 1),
    );
    if (measured <= available || size <= FIT.smallest) return;
    size = Math.max(FIT.smallest, size * Math.min(FIT.shrink, available / measured));
  }
}
