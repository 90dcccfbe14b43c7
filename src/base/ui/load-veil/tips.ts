// Which of the game's tips the loading veil shows, in turn.
import { t } from '../../../game/core/texts';

export const tips = ['cover', 'bush', 'charge', 'water', 'types', 'move', 'top4'] as const;

export function tipText(position: number): string {
  return t(`results.tip.${tips[position % tips.length]}`);
}
