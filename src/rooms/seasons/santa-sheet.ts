// How Zuzud Oduvavur works and what it pays, with the button that starts it.
import { mvNow } from '../../base/platform/clock';
import { html, type Markup } from '../../base/ui/html';
import { iconImageHTML, trophyIconHTML } from '../../base/ui/markup';
import { type Layer, openDialog } from '../../base/ui/overlays';
import { byId } from '../../base/ui/page';
import { MV } from '../../game/core/registry';
import { t } from '../../game/core/texts';
import { rewardFor, type SantaOutcomeReward } from '../../game/meta/seasons/santa';
import { santaIsOpen, seasonTwoDaysLeft } from '../../game/meta/seasons/season-two';
import { seasonClock } from './clock';

/**
 * Names the dialog and is also how an open one is found again.
 */
const ID = 'santaSheet';

const picture = (name: string, size: number) => iconImageHTML(`season2/${name}`, size);

/**
 * Does nothing if Santa is closed or the sheet is already on the page, so a second tap cannot
 * stack another copy.
 */
export function openSantaSheet(): void {
  if (!santaIsOpen(mvNow()) || byId(ID)) return;
  const n = seasonTwoDaysLeft(seasonClock());
  // The number is shown only from two days up; at 1 or less the text for the last day takes over.
  const left = n > 1 ? t('modes.santa.daysLeft', { n }) : t('modes.santa.lastDay');
  openDialog({
    id: ID,
    className: 's2-dialog santa-sheet',
    title: html`<span class="santa-name">${t('modes.santa.title')}</span> <span class="pill">${left}</span>`,
    content: sheetHTML,
  });
}

function sheetHTML(layer: Layer): Markup {
  // Closes the sheet before the showdown starts, so that it does not stay open over it.
  // `MV.DuelApp` is looked up at the tap, and so must be registered by then, not when the sheet is
  // drawn.
  const play = () => {
    layer.close();
    MV.DuelApp.startSantaShowdown();
  };
  return html`<ol class="santa-steps">
      <li><span>${picture('prize-wheel', 56)}</span>${t('modes.santa.step1')}</li>
      <li><span>${picture('hats/santa', 52)}${picture('shard', 32)}</span>${t('modes.santa.step2')}</li>
      <li><span>${picture('team', 58)}</span>${t('modes.santa.step3')}</li>
    </ol>
    <ul class="santa-pays">
      ${payHTML('team', t('modes.santa.beat'), rewardFor('elves', false))}
      ${payHTML('hats/santa', t('modes.santa.winAs'), rewardFor('santa', true))}
    </ul>
    <button type="button" class="btn primary" @click=${play}>${t('modes.santa.play')}</button>`;
}

/**
 * One row of pay. Both rows take their amounts from `rewardFor`, so the sheet holds no numbers of
 * its own that would have to be kept in step with it.
 */
function payHTML(side: string, label: string, { presents, tro }: SantaOutcomeReward): Markup {
  return html`<li class="well">${picture(side, 30)}<span>${label}</span>
    ${iconImageHTML('season2/present', 26, t('rewards.present.many'))}<b>x${presents}</b>${trophyIconHTML(20)}<b>+${tro}</b>
  </li>`;
}
