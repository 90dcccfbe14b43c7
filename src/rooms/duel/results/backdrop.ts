// The scene behind the results, by how the match went.
import { assetUrl } from '../../../base/platform/assets';
import { cachedImage, warmImage } from '../../../base/ui/art/image-cache';
import { pageElement } from '../../../base/ui/page';

const TONES = ['win', 'podium', 'loss'] as const;
export type Tone = (typeof TONES)[number];

const BACKDROPS: Record<Tone, string> = {
  win: 'assets/backgrounds/results-win.webp',
  podium: 'assets/backgrounds/match-results-arena.webp',
  loss: 'assets/backgrounds/results-loss.webp',
};
export const PODIUM_PLACES = 3;

/** Of two sides, the second is no podium. */
export function toneOf(place: number, total: number, isDraw = false): Tone {
  if (place === 1) return 'win';
  return isDraw || (total > 2 && place <= PODIUM_PLACES) ? 'podium' : 'loss';
}

export function backdropUrl(tone: Tone): string {
  return assetUrl(BACKDROPS[tone]);
}

/** Puts the scene on the match screen, so that nothing dark shows between a match and its results. Null takes it away. */
export function showBackdropAhead(tone: Tone | null): void {
  const { style } = pageElement('game');
  style.backgroundImage = tone ? `url("${backdropUrl(tone)}")` : '';
  for (const address of tone ? picturesOf(tone) : []) warmImage(address);
}

/** Decoded, all of them would take 24 MB of every match. */
export function fetchResultPictures(): void {
  for (const address of TONES.flatMap(picturesOf)) cachedImage(address);
}

function picturesOf(tone: Tone): string[] {
  return [backdropUrl(tone), assetUrl(`assets/ui/results/plinth-${tone}.webp`)];
}
