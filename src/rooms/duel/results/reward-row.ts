// The row of reward tiles in the full panel.
import type { Currency } from '../../../base/save';
import { mvCountUp } from '../../../base/ui/feel';
import { icon } from '../../../base/ui/icons';
import {
  currencyIconHTML,
  seasonXpIconHTML,
  trainerXpIconHTML,
  trophyIconHTML,
} from '../../../base/ui/markup';
import { classes, findAll } from '../../../base/ui/page';
import { esc } from '../../../game/core/escape';
import { own } from '../../../game/core/own';
import { fmtInt, t } from '../../../game/core/texts';
import { shownReward } from '../../../game/rules/economy';
import { rewardWhyHTML, trophyWhyText, whyHTML } from './goals';
import { signOf } from './pieces';
import { REVEAL } from './reveal';
import type { Ticker } from './ticker';
import type { ShownResult } from './types';

interface RewardTile {
  className?: string;
  picture: string;
  amountHTML: string;
  label: string;
  why?: string;
}

const ICON_SIZE = 34;
const COUNT = { delayMs: 120, staggerMs: 90, ms: 900 };

const currencyLook = (currency: Currency) => () => [
  currencyIconHTML(currency, ICON_SIZE),
  t(`results.reward.${currency}`),
];
const LOOKS = {
  coins: currencyLook('coins'),
  gems: currencyLook('gems'),
  dna: currencyLook('dna'),
  xp: () => [trainerXpIconHTML(ICON_SIZE), t('results.reward.xp')],
  seasonXp: () => [seasonXpIconHTML(ICON_SIZE), t('results.reward.season-xp')],
};

export function rewardRowHTML(result: ShownResult): string {
  const cards = (result.ctx.rewardCards ?? []).map(({ ic, num, lab }) => ({
    className: 'arRwBonus',
    picture: ic,
    amountHTML: esc(num),
    label: lab,
  }));
  const tiles = [...trophyTile(result), ...amountTiles(result), ...cards].map(tileHTML).join('');
  const nothing = `<p class="arRwNone well">${icon('timer', 20)} ${t(result.pending ? 'results.reward.pending' : 'results.reward.none')}</p>`;
  return `<div class="arRewards" data-rvl="rewards">${tiles || nothing}</div>`;
}

export function countRewards(dialog: HTMLElement, ticker: Ticker, reduced: boolean): void {
  for (const [index, number] of findAll('.arRwNum [data-amount]', dialog).entries()) {
    const amount = Number(number.dataset.amount);
    if (reduced) number.textContent = fmtInt(amount);
    else
      ticker.at(REVEAL.rewards + COUNT.delayMs + COUNT.staggerMs * index, () =>
        mvCountUp(number, 0, amount, COUNT.ms),
      );
  }
}

function trophyTile({ trophyDelta, rankedUp, newTrophies, ctx }: ShownResult): RewardTile[] {
  if (!trophyDelta) return [];
  return [
    {
      className: classes('arRwTro', trophyDelta < 0 && 'arNeg'),
      picture: trophyIconHTML(ICON_SIZE),
      amountHTML: countedHTML(trophyDelta),
      label: t('results.reward.trophies'),
      why: ctx.matchStats && trophyDelta > 0 ? whyHTML(trophyWhyText(rankedUp, newTrophies)) : '',
    },
  ];
}

function amountTiles({ reward, seasonXp }: ShownResult): RewardTile[] {
  const amounts = Object.entries({ ...shownReward(reward), seasonXp }).filter(([, amount]) => amount);
  return amounts.map(([kind, amount]) => {
    const [picture, label] = own(LOOKS, kind)?.() ?? ['', kind];
    return { picture, label, amountHTML: countedHTML(amount), why: rewardWhyHTML(kind, amount) };
  });
}

function countedHTML(amount: number): string {
  return `${signOf(amount)}<span data-amount="${Math.abs(amount)}">0</span>`;
}

function tileHTML(tile: RewardTile, index: number): string {
  return `<div class="${classes('arRw well', tile.className)}" style="--i:${index}">
    <span class="arRwIc">${tile.picture}</span><b class="arRwNum">${tile.amountHTML}</b>
    <span class="arRwLab">${esc(tile.label)}</span>${tile.why ?? ''}
  </div>`;
}
