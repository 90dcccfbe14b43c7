// The picture of one day of the login cycle.
import type { DailyEntry } from '../../../game/meta/progression/daily-rewards';
import { amountsOf } from '../../../game/meta/progression/rewards';
import { assetUrl } from '../../platform/assets';
import { html, type Markup } from '../html';
import { icon } from '../icons';
import { iconImageHTML, trainerXpIconHTML } from '../markup/icon-images';
import { rarityEggHTML } from './eggs';

export function dailyEntryIconHTML(entry: DailyEntry, size: number): Markup {
  if (entry.kind === 'egg') return rarityEggHTML(entry.rarity, size);
  if (entry.kind === 'choice') {
    return html`<img class="ico" src=${assetUrl('assets/chests/chest-legendary-closed.webp')} alt="" style="--i:${size}">`;
  }
  // The first amount decides the icon. If there is a second one, the reward is mixed and no single
  // icon would tell the truth, so a chest stands for all of it. The reward must yield at least one
  // amount, since the first is destructured at once.
  const [{ kind }, another] = amountsOf(entry.reward);
  if (another) return iconImageHTML('shop/chest-daily', size);
  return kind === 'xp' ? trainerXpIconHTML(size) : icon(kind, size);
}
