// The compact card that sums an event's match up: trophies, rank, what was won, and the ways on.
import './result-card.css';
import { funFlags } from '../../../game/core/flags';
import { fmtInt, t } from '../../../game/core/texts';
import { rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { CURRENCIES, type Reward } from '../../../game/meta/save-record';
import { shownReward } from '../../../game/rules/economy';
import type { Lifetime } from '../../platform/lifetime';
import { countUp } from '../feel/count-up';
import { type Content, html, type Markup } from '../html';
import { classes, findAll } from '../page';
import { currencyIconHTML, rankCrestHTML, trainerXpIconHTML, trophyIconHTML } from './icon-images';

/**
 * Builds the result card as markup, then sets its numbers counting. The markup leaves each moving
 * number as an empty span whose target stands in `data-to`; the trophies also carry their start in
 * `data-from`. `startResultCounts` reads those attributes back from the page, which is why it
 * needs the card to be rendered first. Won currencies and trainer XP are turned into the same tile
 * shape that a caller may pass in, so both kinds are drawn by one function, in one row.
 */
export interface ResultTile {
  picture: Content;
  amount: Content;
  label: string;
}

type Tone = 'win' | 'draw' | 'loss';

interface ResultCard {
  tone?: Tone;
  sub?: string;
  score?: { a: number; b: number; label: string };
  chips?: readonly (readonly [label: string, value: Content])[];
  oldTrophies: number;
  newTrophies: number;
  reward?: Reward;
  /** After the currencies. */
  tiles?: readonly ResultTile[];
  buttons: readonly { label: string; isSecondary?: boolean; onPress(): void }[];
}

/**
 * Milliseconds. `trophies` and `reward` are the times given to a count; the other two are delays
 * before a tile's count starts. The third counted tile starts after 220 + 100 * 2 = 420 ms.
 */
const COUNT_MS = { trophies: 800, reward: 950, firstReward: 220, nextReward: 100 };
const TILE_SIZE = 38;

/** How it went: for above the creature, or above the card. */
export function resultBannerHTML(picture: Content, title: string, tone: Tone = 'win'): Markup {
  return html`<h2 class=${classes('ribbon kit-banner', `is-${tone}`)}>${picture}${title}</h2>`;
}

/** Call `startResultCounts` once it is in the page: its numbers are empty until then. */
export function resultCardHTML(card: ResultCard): Markup {
  const { tone = 'win', sub, score, chips = [], reward = {}, tiles = [] } = card;
  const buttons = card.buttons.map(
    ({ label, isSecondary, onPress }) =>
      html`<button type="button" class="btn ${isSecondary ? 'plain' : 'primary'}" @click=${onPress}>${label}</button>`,
  );
  return html`<div class=${classes('modal kit-card', `is-${tone}`, funFlags.on('resultPlates') && 'is-plated')}>
    ${sub && html`<p class="sub">${sub}</p>`}
    ${score && html`<p class="row-x title">${score.a}<span class="kicker">${score.label}</span>${score.b}</p>`}
    <div class="row-x">${chips.map(([label, value]) => html`<span class="pill"><b>${label}</b>${value}</span>`)}${trophiesHTML(card)}</div>
    ${rankHTML(card.newTrophies)}
    <div class="kit-tiles">${[...rewardTiles(reward), ...tiles].map(tileHTML)}</div>
    <div class="mv-actions">${buttons}</div>
  </div>`;
}

export function startResultCounts(root: Element, lifetime: Lifetime): void {
  // Both the running counts and the delayed starts are handed to the lifetime, so the caller's
  // lifetime governs them. Without a `data-from` a count starts at 0.
  const count = (number: HTMLElement, ms: number) =>
    lifetime.add(
      countUp(number, { from: Number(number.dataset.from ?? 0), to: Number(number.dataset.to), ms }),
    );
  for (const trophies of findAll('[data-from]', root)) count(trophies, COUNT_MS.trophies);
  // The index counts the numbers found, not the tiles: a caller's tile whose amount has no
  // `data-to` keeps its own text and takes no place in the stagger.
  for (const [index, amount] of findAll('.kit-tiles [data-to]', root).entries()) {
    // Written at once, because the count starts only after its delay; until then the tile would
    // show a bare "+".
    amount.textContent = '0';
    lifetime.after(COUNT_MS.firstReward + COUNT_MS.nextReward * index, () => count(amount, COUNT_MS.reward));
  }
}

function trophiesHTML({ oldTrophies, newTrophies }: ResultCard): Markup {
  const change = newTrophies - oldTrophies;
  // A loss brings its own minus sign and a gain needs its plus added: 120 to 128 gives "+8", 120
  // to 112 gives -8. No change is 0, which is falsy and so becomes "±0".
  const signed = change > 0 ? `+${change}` : change || '±0';
  return html`<span class="row-x title">${trophyIconHTML(20)}<span data-from=${oldTrophies} data-to=${newTrophies}></span>
    <span class=${classes(change > 0 && 'kit-up', change < 0 && 'kit-down')}>${signed}</span></span>`;
}

function rankHTML(trophies: number): Markup {
  const rank = rankOf(trophies);
  // `nextMin` is null when no further rank follows; then no "trophies/needed" text is built after
  // the rank's name.
  const way = rank.nextMin !== null && ` · ${fmtInt(trophies)}/${fmtInt(rank.nextMin)}`;
  return html`<div class="kit-rank"><b>${rankCrestHTML(rank, 20)} ${rankLabel(rank.name)}${way}</b>
    <span class="bar" style="--c:${rank.colour};--v:${rank.progress.toFixed(2)}"><i></i></span></div>`;
}

function rewardTiles(reward: Reward): ResultTile[] {
  const shown = shownReward(reward);
  // Kinds that are absent or zero get no tile, so each `data-to` below is above zero. XP is not
  // among the currencies and is appended last, with its own icon and label.
  const kinds = [...CURRENCIES, 'xp' as const].filter((kind) => (shown[kind] ?? 0) > 0);
  return kinds.map((kind) => ({
    picture: kind === 'xp' ? trainerXpIconHTML(TILE_SIZE) : currencyIconHTML(kind, TILE_SIZE),
    amount: html`+<span data-to=${shown[kind]}></span>`,
    label: t(kind === 'xp' ? 'rewards.cur.trainerXp' : `rewards.cur.${kind}`),
  }));
}

/**
 * The index runs on over the joined list: after two reward tiles, the caller's first tile gets
 * `--n:2`.
 */
function tileHTML({ picture, amount, label }: ResultTile, index: number): Markup {
  return html`<span class="well row-x" style="--n:${index}">${picture}<span class="title">${amount}</span><small>${label}</small></span>`;
}
