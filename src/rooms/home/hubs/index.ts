// The small panels that open beside the lobby's buttons.
import { t } from '../../../game/core/texts';
import { openPanel } from './panel';
import { rewardTilesHTML } from './rewards';
import { socialTilesHTML } from './social';

export { openBellPanel } from '../bell/panel';

export function openHub(kind: 'rewards' | 'social', anchor: HTMLElement | null): void {
  // The content goes along as a function, not as finished markup, so the panel can call it with
  // its own layer each time it draws.
  const [picture, content] =
    kind === 'rewards' ? ['ui/rewards', rewardTilesHTML] : ['ui/friends', socialTilesHTML];
  openPanel({ kind, picture, title: t(`home.rail.${kind}`), anchor, content });
}
