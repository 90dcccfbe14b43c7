// Marks the match view as covered while the results' backdrop hides it, so that it can stop drawing.
import type { Lifetime } from '../../../base/platform/lifetime';
import { pageElement } from '../../../base/ui/page';

const MARK = 'mv-under-results';

export function coverGameUnderResults(backdrop: HTMLImageElement | null, lifetime: Lifetime): void {
  if (!backdrop) return;
  const { classList } = pageElement('game');
  lifetime.add(() => classList.remove(MARK));
  if (backdrop.complete && backdrop.naturalWidth) classList.add(MARK);
  else lifetime.listen(backdrop, 'load', () => classList.add(MARK));
}
