// One door of the calendar: its foil lid, and the chocolate or present behind it.
import { S } from '../../../base/save';
import { rarityEggHTML } from '../../../base/ui/art/eggs';
import { prismGemHTML } from '../../../base/ui/art/prismatic';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML, iconImageHTML, RARITY_LABEL } from '../../../base/ui/markup';
import { classes } from '../../../base/ui/page';
import { t } from '../../../game/core/texts';
import { adventDay, adventHuge, adventState } from '../../../game/meta/seasons/advent';
import { doorContents } from '../../../game/meta/seasons/gift-claims';
import type { PassReward } from '../../../game/meta/seasons/pass-rewards';
import { amountNames, rewardLabel } from '../../../game/meta/seasons/reward-names';
import { seasonClock } from '../clock';

/**
 * One line of an open door: a small picture and the words or the number beside it.
 */
type Row = readonly [picture: Content, text: string];

const FOILS = ['gold', 'silver', 'red', 'green', 'blue'];
const SHAPES = ['star', 'tree', 'bell', 'heart', 'disc'];
/** The pictures of the presents behind the huge doors. */
const PRESENTS: Partial<Record<number, number>> = { 1: 1, 15: 2, 24: 1, 25: 2, 31: 3 };
const SPARKS = { plain: 10, huge: 16 };
const ICON_PX = 13;

/**
 * The state is worked out anew at each call from the season clock and the doors noted in the save;
 * without a season record the list of opened doors is empty. A door that is not ready gets
 * aria-disabled rather than disabled, so it still takes taps and `press` runs for it too. Refusing
 * such a tap is left to the claim.
 */
export function doorHTML(door: number, isOpening: boolean, press: (event: Event) => void): Markup {
  const state = adventState(seasonClock(), S.s2?.advent ?? [], door);
  const isHuge = adventHuge(door);
  // The day is counted from 0 and doors from 1, so day 0 belongs to door 1. An earlier door that
  // is still ready does not count as today's.
  const isToday = state === 'ready' && door === adventDay(seasonClock()) + 1;
  // Stepping by 7 through five foils keeps neighbours apart: doors 1 to 5 give places 2, 4, 1, 3,
  // 0, which is red, blue, silver, green, gold. The step and the length must share no factor, or
  // some foils would never be used.
  const foil = isHuge ? 'gold' : FOILS[(door * 7) % FOILS.length];
  // An opened door tells its contents; any other state needs a text of its own under
  // `season2.door.state`.
  const status = state === 'opened' ? contentsText(door) : t(`season2.door.state.${state}`);
  const look = classes(
    's2-door',
    state,
    `foil-${foil}`,
    isHuge && 'huge',
    isToday && 'today',
    isOpening && 'opening',
  );
  // While a door opens, hole and lid are both in the markup: it is already paid and so counts as
  // opened, and without the `isOpening` test the lid would be gone at the tap. Both are hidden
  // from screen readers, so the first span must say everything.
  return html`<button type="button" class=${look} data-door=${door} aria-disabled=${state !== 'ready'} @click=${press}>
    <span class="sr-only">${t('season2.door.aria', { day: dayText(door, isHuge, isToday), status })}</span>
    ${state === 'opened' && contentsHTML(door, isHuge)}
    ${
      (state !== 'opened' || isOpening) &&
      html`<span class="s2-lid" aria-hidden="true">
        ${isHuge && iconImageHTML('season2/calendar/bow', 44)}<b>${door}</b>
        ${isToday && html`<small>${t('season2.door.todayTag')}</small>`}${state === 'locked' && icon('lock', 13)}
      </span>`
    }
    ${isOpening && sparksHTML(isHuge ? SPARKS.huge : SPARKS.plain)}
  </button>`;
}

function dayText(day: number, isHuge: boolean, isToday: boolean): string {
  if (isHuge) return t(isToday ? 'season2.door.hugeToday' : 'season2.door.huge', { day });
  return t(isToday ? 'season2.door.today' : 'season2.door.day', { day });
}

function contentsText(door: number): string {
  const contents = doorContents(S, door);
  return adventHuge(door) ? rewardLabel(contents) : amountNames(contents).join(' + ');
}

function contentsHTML(door: number, isHuge: boolean): Markup {
  // Shapes repeat every five doors and white chocolate every seven: door 10 gives `star-white`,
  // door 11 `tree-milk`.
  const chocolate = `calendar/${SHAPES[door % SHAPES.length]}-${door % 7 === 3 ? 'white' : 'milk'}`;
  // Rows come with the most precious first, so a cut to three drops the least precious.
  const rows = rowsOf(doorContents(S, door)).slice(0, 3);
  // A huge door must have an entry in PRESENTS, because its number goes straight into the
  // picture's name.
  return html`<span class="s2-hole" aria-hidden="true">
    ${iconImageHTML(`season2/${isHuge ? `fx-gift-${PRESENTS[door]}` : chocolate}`, isHuge ? 48 : 32)}
    ${rows.map(([picture, text]) => html`<small>${picture}${text}</small>`)}
  </span>`;
}

/** The most precious first. */
function rowsOf({ wheel, creature, egg, frame, ...amounts }: PassReward): Row[] {
  const rows: Row[] = [];
  if (wheel) rows.push([prismGemHTML(ICON_PX), t('prism.forge.prismatic')]);
  // `creature` can also be plain `true`, which names no rarity to label, so it gets no row.
  if (creature && creature !== true)
    rows.push([iconImageHTML('nav/creatures', ICON_PX), RARITY_LABEL[creature]]);
  if (egg) rows.push([rarityEggHTML(egg, ICON_PX), RARITY_LABEL[egg]]);
  if (frame) rows.push([iconImageHTML(`season2/frame-${frame}`, ICON_PX), t('season2.amt.frame')]);
  // An amount that is missing or zero gets no row. From 1000 on it is shortened without rounding:
  // 999 stays 999 and 1500 becomes 1.5k.
  for (const currency of ['gems', 'coins', 'dna'] as const) {
    const amount = amounts[currency];
    if (amount)
      rows.push([currencyIconHTML(currency, ICON_PX), amount < 1000 ? `${amount}` : `${amount / 1000}k`]);
  }
  return rows;
}

/**
 * Spreads the sparks evenly round a full turn and deals them into three kinds. Of ten, spark 4
 * gets 0.4 turn and kind 1; the last stops at 0.9 turn, so it does not fall on the first.
 */
function sparksHTML(count: number): Markup[] {
  return Array.from(
    { length: count },
    (_, index) => html`<i class="s2-spark" style="--turn:${index / count}turn;--n:${index % 3}"></i>`,
  );
}
