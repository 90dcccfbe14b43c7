// The scene behind the results, by how the match went.
import { assetUrl } from '../../../base/platform/assets';
import { warmImage } from '../../../base/ui/art/image-cache';
import { pageElement } from '../../../base/ui/page';

export type Tone = 'win' | 'podium' | 'loss';

const BACKDROPS: Record<Tone, string> = {
  win: 'assets/backgrounds/results-win.webp',
  podium: 'assets/backgrounds/match-results-arena.webp',
  loss: 'assets/backgrounds/results-loss.webp',
};
const PODIUM_PLACES = 3;

/** Of two sides, the second is no podium. */
export function toneOf(place: number, total: number, isDraw = false): Tone {
  if (place === 1) return 'win';
  return isDraw || (total > 2 && place <= PODIUM_PLACES) ? 'podium' : 'loss';
}

export function backdropUrl(tone: Tone): string {
  return assetUrl(BACKDROPS[tone]);
}

/** Puts the scene on the match screen, for results that follow their match after a pause. Null takes it away. */
export function showBackdropAhead(tone: Tone | null): void {
  const { style, classList } = pageElement('game');
  classList.toggle('has-backdrop', tone !== null);
  style.backgroundImage = tone ? `url("${backdropUrl(tone)}")` : '';
}

/** So that the screen opens with its pictures in place. */
export function warmResultPictures(): void {
  for (const tone of ['win', 'podium', 'loss'] as const) {
    warmImage(backdropUrl(tone));
    warmImage(assetUrl(`assets/ui/results/plinth-${tone}.webp`));
  }
}
