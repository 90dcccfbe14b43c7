// The row of reward tiles in the full panel.
import type { Lifetime } from '../../../base/platform/lifetime';
import type { Currency } from '../../../base/save';
import { type Content, html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import {
  currencyIconHTML,
  seasonXpIconHTML,
  trainerXpIconHTML,
  trophyIconHTML,
} from '../../../base/ui/markup';
import { classes, findAll } from '../../../base/ui/page';
import { own } from '../../../game/core/own';
import { fmtInt, t } from '../../../game/core/texts';
import { shownReward } from '../../../game/rules/economy';
import { rewardWhyHTML, trophyWhyText, whyHTML } from './goals';
import { countWhile, signOf } from './pieces';
import { REVEAL } from './reveal';
import type { ShownResult } from './types';

interface RewardTile {
  className?: string;
  picture: Content;
  amountHTML: Content;
  label: string;
  why?: Content;
}

const ICON_SIZE = 34;
/**
 * Each number starts 90 ms after the one before it and counts for 900 ms.
 */
const COUNT = { delayMs: 120, staggerMs: 90, ms: 900 };

/**
 * Returns a function, so the icon and the text are made when a tile is drawn and not when the
 * module loads.
 */
const currencyLook = (currency: Currency) => (): [Content, string] => [
  currencyIconHTML(currency, ICON_SIZE),
  t(`results.reward.${currency}`),
];
/**
 * Keyed by the kind of reward. A kind missing here still gets a tile.
 */
const LOOKS: Record<string, () => [Content, string]> = {
  coins: currencyLook('coins'),
  gems: currencyLook('gems'),
  dna: currencyLook('dna'),
  xp: () => [trainerXpIconHTML(ICON_SIZE), t('results.reward.xp')],
  seasonXp: () => [seasonXpIconHTML(ICON_SIZE), t('results.reward.season-xp')],
};

export function rewardRowHTML(result: ShownResult): Content {
  const cards = (result.context.rewardCards ?? []).map(({ icon, amount, label }) => ({
    className: 'arRwBonus',
    picture: icon,
    amountHTML: amount,
    label: label,
  }));
  // The order is fixed: trophies, then amounts, then cards from the context. The position also
  // becomes the tile's `--i`.
  const tiles = [...trophyTile(result), ...amountTiles(result), ...cards].map(tileHTML);
  // Replaces the tiles when there are none. A running match says that rewards are still to come, a
  // finished one that there were none.
  const nothing = html`<p class="arRwNone well">${icon('timer', 20)} ${t(result.pending ? 'results.reward.pending' : 'results.reward.none')}</p>`;
  return html`<div class="arRewards" data-rvl="rewards">${tiles.length ? tiles : nothing}</div>`;
}

/**
 * Fills in the numbers that `countedHTML` left at 0. The third starts at 450 + 120 + 2 × 90 = 750
 * ms, after its block has begun to enter. With reduced motion the final values are written at
 * once. The delays belong to the lifetime, so closing the dialog stops those still waiting.
 */
export function countRewards(dialog: HTMLElement, lifetime: Lifetime, reduced: boolean): void {
  for (const [index, number] of findAll('.arRwNum [data-amount]', dialog).entries()) {
    const amount = Number(number.dataset.amount);
    if (reduced) number.textContent = fmtInt(amount);
    else
      lifetime.after(REVEAL.rewards + COUNT.delayMs + COUNT.staggerMs * index, () =>
        countWhile(lifetime, number, 0, amount, COUNT.ms),
      );
  }
}

/**
 * Returns a list of one or none, so the caller can spread it. The reason is given only for a gain
 * with match statistics.
 */
function trophyTile({ trophyDelta, rankedUp, newTrophies, context }: ShownResult): RewardTile[] {
  if (!trophyDelta) return [];
  return [
    {
      className: classes('arRwTro', trophyDelta < 0 && 'arNeg'),
      picture: trophyIconHTML(ICON_SIZE),
      amountHTML: countedHTML(trophyDelta),
      label: t('results.reward.trophies'),
      why: context.matchStats && trophyDelta > 0 ? whyHTML(trophyWhyText(rankedUp, newTrophies)) : '',
    },
  ];
}

function amountTiles({ reward, seasonXp }: ShownResult): RewardTile[] {
  // `seasonXp` is spread in last and so replaces an entry of that name in the reward. Zero and
  // missing amounts get no tile.
  const amounts = Object.entries({ ...shownReward(reward), seasonXp }).filter(([, amount]) => amount);
  return amounts.map(([kind, amount]) => {
    // An unknown kind is shown without a picture, with its key as the label.
    const [picture, label] = own(LOOKS, kind)?.() ?? ['', kind];
    return { picture, label, amountHTML: countedHTML(amount), why: rewardWhyHTML(kind, amount) };
  });
}

/**
 * The sign stays outside the counted span, so -9 keeps its sign while 9 is counted up from 0.
 */
function countedHTML(amount: number): Content {
  return html`${signOf(amount)}<span data-amount="${Math.abs(amount)}">0</span>`;
}

function tileHTML(tile: RewardTile, index: number): Content {
  return html`<div class="${classes('arRw well', tile.className)}" style="--i:${index}">
    <span class="arRwIc">${tile.picture}</span><b class="arRwNum">${tile.amountHTML}</b>
    <span class="arRwLab">${tile.label}</span>${tile.why ?? ''}
  </div>`;
}
