// The picture of the earnings: a tile for each currency, what was rare, and every worker with its share.
import { displayName, S } from '../../../../base/save';
import { counted, sfxPlay } from '../../../../base/ui/feel';
import { fmtCurrency } from '../../../../base/ui/format';
import { type Content, html, type Markup } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { CURRENCY_LABEL, creatureArtHTML, currencyIconHTML } from '../../../../base/ui/markup';
import { rich } from '../../../../base/ui/rich-text';
import { own } from '../../../../game/core/own';
import { fmtDecimals, t } from '../../../../game/core/texts';
import { facilityName } from '../../../../game/meta/sanctuary/footprints';
import { anyGoods, GOODS, type Goods } from '../../../../game/meta/sanctuary/records';
import { buildingHTML, jobIconHTML } from '../../common/looks';
import { hoursText } from '../../common/times';
import { goesOn } from '../banners';
import type { Earner, Earnings } from './rows';

/**
 * Built and changed by the code that opens the dialog; the view only reads it.
 */
export interface Shown {
  earnings: Earnings;
  earners: Earner[];
  finds: Earner[];
  /** What the tiles count to. */
  counted: Goods;
  /**
   * How many finds, counted from the first, have been uncovered so far.
   */
  findsShown: number;
  isDoubled: boolean;
}

interface Ways {
  collect(): void;
  double(): void;
}

/**
 * Keyed by the type of facility. The entries are functions, so each text is looked up when a row
 * is drawn and not when the module loads.
 */
const JOBS = {
  hq: () => t('sanctuary.fx.job.coin'),
  research: () => t('sanctuary.fx.job.research'),
  gemshrine: () => t('sanctuary.fx.job.gem'),
  training: () => t('sanctuary.fx.job.training'),
  magiclibrary: () => t('sanctuary.fx.job.studying'),
  habitat: () => t('sanctuary.fx.job.resident'),
  explorergate: () => t('sanctuary.fx.job.scout'),
};
const COUNT_MS = 1200;
const TICK = { everyMs: 95, vol: 0.45 };
/**
 * Slack in hours for inexact fractions: with a cap of 8, a store at 7.995 already counts as full.
 */
const ALMOST = 0.01;

/**
 * Shared by all tiles, so that several counting at once tick together as one and not each for
 * itself.
 */
let tickedAt = 0;

export function earningsHTML(shown: Shown, { collect, double }: Ways): Markup {
  const { earnings, earners, finds, findsShown } = shown;
  // A currency that paid nothing gets no tile, and a lone tile is drawn larger. The `data-earned`
  // mark and the image inside are what collecting searches for to start the flight, so both must
  // stay. With nothing paid there is no button for doubling either.
  const paid = GOODS.filter((good) => earnings.totals[good] > 0);
  return html`<div class="modal ew" data-earnings>
    <div class="ew-main">
      <h2 class="title">${t('sanctuary.fx.welcome')}</h2>
      <p class="sub">${timesHTML(earnings)}</p>
      <div class="ew-goods ${paid.length === 1 && 'is-lone'}">${paid.map(
        (good) => html`<div class="ew-good is-${good}" data-earned=${good}>
          <span class="burst">${currencyIconHTML(good, paid.length === 1 ? 64 : 48)}</span>
          <b class="title">${counted(shown.counted[good], countingText, COUNT_MS)}</b><small>${CURRENCY_LABEL[good]}</small>
        </div>`,
      )}</div>
      ${streakHTML(earnings.streak)}
      ${finds.length > 0 && html`<div class="ew-finds">${finds.map((find, index) => findHTML(find, index < findsShown))}</div>`}
    </div>
    <div class="ew-side">
      <h3>${t('sanctuary.fx.workers')}</h3>
      <ul class="ew-list" tabindex="0" aria-label=${t('sanctuary.fx.workers')}>${earners.map(earnerHTML)}</ul>
    </div>
    <div class="mv-actions">
      ${paid.length > 0 && doubleHTML(shown, double)}
      <button type="button" class="btn yes" data-collect-earnings @click=${collect}>${t('sanctuary.fx.collect')}</button>
    </div>
  </div>`;
}

/** It ticks while it counts. */
function countingText(value: number): string {
  const now = performance.now();
  // Silent at 0, so the tiles make no sound before their turn to count, and at most one tick in 95
  // ms.
  if (value > 0 && now - tickedAt > TICK.everyMs) {
    tickedAt = now;
    sfxPlay('result_reveal_stat', { vol: TICK.vol });
  }
  return `+${fmtCurrency(value)}`;
}

function timesHTML({ elapsedHr, effHr, capHr: h }: Earnings): Markup {
  // Before the first collection nothing says since when, but what is stored took its time.
  const away = hoursText(Math.max(elapsedHr, effHr));
  if (effHr >= h - ALMOST) return rich('sanctuary.fx.sub-full', { away, h });
  return rich('sanctuary.fx.sub', { away, stored: hoursText(effHr), h });
}

function streakHTML(streak: Earnings['streak']): Content {
  // A visit that leaves the streak as it was is not worth a line.
  if (!streak || streak.event === 'same') return null;
  const { day, bonus, event } = streak;
  // A streak that does not go on gets a plain line, without day, bonus or the lit look.
  if (!goesOn(streak))
    return html`<p class="pill ew-streak">${icon('flame', 20)}${t('sanctuary.fx.streak-soft')}</p>`;
  // The bonus is a fraction: 0.15 becomes 15 percent. One that rounds to 0 is left out, and only
  // the day is named.
  const pct = Math.round(100 * bonus);
  const text = pct > 0 ? t('sanctuary.fx.streak-pct', { day, pct }) : t('sanctuary.fx.streak-day', { day });
  return html`<p class="pill ew-streak is-lit">${icon('flame', 20)}${text}${event === 'shield' && html` ${icon('shield', 16)}${t('sanctuary.fx.shield-used')}`}</p>`;
}

function findHTML({ type, worker }: Earner, isShown: boolean): Content {
  const found = worker?.row.found;
  // Both are optional in the type, though `findsOf` passes on only workers with a find.
  if (!worker || !found) return null;
  const name = displayName(worker.creature);
  // The explorer gate brings coins and gems together and names both; any other find is told by its
  // gems alone.
  const isTreasure = type === 'explorergate';
  const line = isTreasure
    ? t('sanctuary.fx.treasure-line', { name, coins: fmtCurrency(found.coins), gems: found.gems })
    : t('sanctuary.fx.found-gems', { name, n: found.gems });
  // Every find is in the page from the first drawing; `is-shown` is added when its turn comes.
  return html`<div class="ew-find ${isShown && 'is-shown'}">${isTreasure ? icon('chest', 30) : currencyIconHTML('gems', 30)}
    <span><b>${isTreasure ? t('sanctuary.fx.treasure') : t('sanctuary.fx.rare-find')}</b>${line}</span>
  </div>`;
}

function earnerHTML(earner: Earner): Markup {
  const { type, worker, isBest } = earner;
  // A type without an entry takes the text of the HQ, so a new kind of building still gets a line.
  // Goods without a worker are called banked.
  const job = worker ? (own(JOBS, type) ?? JOBS.hq)() : t('sanctuary.fx.job.banked');
  // Without a worker, the building stands in with its own picture and name.
  return html`<li class=${isBest ? 'is-best' : ''}>
    ${worker ? creatureArtHTML(worker.creature, { className: 'ew-art', isThumbnail: true, alt: '' }) : buildingHTML(type, 1, 'ew-art')}
    <span class="ew-who"><b>${worker ? displayName(worker.creature) : facilityName(type)}${isBest && html`<em>${icon('star', 12)}${t('sanctuary.fx.top')}</em>`}</b>
      <small>${jobIconHTML(type, 15)}${job}${worker?.isAtHome && html`<i>${t('sanctuary.fx.element-bonus')}</i>`}</small>
    </span>
    <span class="ew-gain">${gainHTML(earner)}</span>
  </li>`;
}

function gainHTML({ type, worker, goods }: Earner): Content {
  // Currency comes first. Only a worker that brought none is described by what its job gives
  // instead: training, experience or a search still going on.
  if (anyGoods(goods))
    return GOODS.filter((good) => goods[good] > 0).map(
      (good) => html`<b class="is-${good}">${currencyIconHTML(good, 16)}+${fmtCurrency(goods[good])}</b>`,
    );
  // Fields may be absent from a row, and these defaults turn them into 0 rather than a gap in the
  // text.
  const { gained = {}, xp = 0, leveled = false } = worker?.row ?? {};
  const n = (points = 0) => fmtDecimals(points, 2);
  switch (type) {
    case 'training':
      return [
        html`<b>${t('sanctuary.fx.atk-plus', { n: n(gained.atk) })}</b>`,
        html`<b>${t('sanctuary.fx.hp-plus', { n: n(gained.hp) })}</b>`,
      ];
    case 'magiclibrary':
      return html`<b>${t('sanctuary.fx.cd-minus', { n: n(gained.magic) })}</b>`;
    case 'habitat':
      return [
        html`<b>${t('sanctuary.world.xp', { n: Math.round(xp) })}</b>`,
        leveled &&
          html`<b class="is-coins">${t('sanctuary.fx.lv-bang', { n: worker?.creature.lvl ?? 1 })}</b>`,
      ];
    case 'explorergate':
      return html`<small>${t('sanctuary.fx.searching')}</small>`;
    default:
      return null;
  }
}

/**
 * The price disappears once it is paid, and the label changes with it.
 */
function doubleHTML(shown: Shown, double: () => void): Markup {
  const label = shown.isDoubled ? t('sanctuary.fx.doubled') : t('sanctuary.fx.double');
  return html`<button type="button" class="btn plain" data-double ?disabled=${!canDouble(shown)} @click=${double}>
    ${label}${!shown.isDoubled && html`<span class="price">${currencyIconHTML('gems', 18)}${shown.earnings.doublePrice}</span>`}
  </button>`;
}

function canDouble({ earnings, isDoubled }: Shown): boolean {
  // Reads the gems at each drawing. For a price of 20, 4 gems disable the button and 20 are
  // enough. The payment itself is still decided by the commit.
  return !isDoubled && S.gems >= earnings.doublePrice;
}
