// The search for a rival: the ready panel, or a radar around the player's emblem.
import './reveal.css';
import type { Lifetime } from '../../../base/platform/lifetime';
import { creatureNick, leadCreature, S } from '../../../base/save';
import { html, type Markup } from '../../../base/ui/html';
import { clockTime } from '../../../game/core/durations';
import { funFlags } from '../../../game/core/flags';
import type { RoomFaces } from '../../../game/core/registry';
import { countedKey, fmtInt, t, tk } from '../../../game/core/texts';
import { rpRankOf } from '../../../game/meta/ranked/ladder';
import { labelDisplay } from '../../../game/meta/ranked/names';
import { emblemHTML } from './emblem';
import { openRankedPage, RANKED_BACKDROP, sceneHTML, secondsUntil } from './pieces';

/**
 * Keeps the wait for an opponent on screen and current. The page is drawn from values computed on
 * the spot, the time elapsed and the seconds left, and a repeating timer on the given lifetime
 * redraws it, so no countdown is stored. Only the status text changes between draws: the returned
 * function replaces it, and the next tick shows it. Cancel, back and closing the page end the same
 * lifetime.
 */
type MakePanel = Awaited<ReturnType<RoomFaces['online']['load']>>['createReadyPanel'];

/**
 * Twice a second, so that clocks shown in whole seconds do not lag or skip visibly.
 */
const TICK_MS = 500;

/** Cancel ends `life`. Returns what shows how many others are searching. */
export function showQueueScreen(
  life: Lifetime,
  botAt: number,
  makePanel: MakePanel,
): (others: number, isCapped: boolean) => void {
  // Read once: the badge keeps the rank and points held when the search began. A missing score
  // counts as 0.
  const [shownAt, rp, lead] = [Date.now(), S.rankedRp ?? 0, leadCreature()];
  const rank = rpRankOf(rp);
  const tagsBots = funFlags.on('rankedBotTag');
  // Made once, outside `content`, so that redraws go to the same panel. Undefined means the radar
  // page is drawn instead.
  const panel = funFlags.on('readyScreen')
    ? makePanel(lead ? { ...lead, name: creatureNick(lead) || undefined } : undefined)
    : undefined;
  const onCancel = () => life.end();
  const badge = () =>
    t('ranked.queue.badge', {
      rank: labelDisplay(rank.label),
      rp: fmtInt(rp),
      time: clockTime(Math.floor((Date.now() - shownAt) / 1000)),
    });
  let count = t('ranked.queue.status');

  function content(): Markup {
    // With 4.2 seconds to go this is 5. From `botAt` on it is 0, and the starting text then takes
    // the place of the count.
    const n = secondsUntil(botAt);
    const status = n ? count : t('ranked.queue.starting');
    if (panel)
      return panel.html({
        kicker: t('ranked.queue.kicker'),
        title: t('ranked.queue.title'),
        status,
        art: RANKED_BACKDROP,
        onCancel,
        groups: [1, 1],
        countdown: n,
        countLabel: t(tagsBots ? 'ranked.queue.rivalLabel' : 'ranked.queue.startingLabel'),
        badge: html`<b class="row-x">${emblemHTML(rank)}${badge()}</b>`,
      });
    return html`<div class="rk-page rk-searching">${sceneHTML()}
      <div class="rk-radar"><i></i><i></i><i></i>${emblemHTML(rank)}</div>
      <div class="panel glass rk-search"><h1>${t('ranked.queue.title')}</h1><b>${badge()}</b><p role="status">${status}</p>
      ${n > 0 && html`<b class="title">${tagsBots ? t('ranked.queue.rivalIn', { n }) : t('ranked.queue.startingIn', { n })}</b>`}
      <button type="button" class="btn plain" @click=${onCancel}>${t('ranked.common.cancel')}</button></div>
    </div>`;
  }

  const layer = openRankedPage(life, {
    id: 'rk-queue',
    content,
    onBack: onCancel,
    afterRender: ({ el }) => panel?.afterRender(el),
  });
  life.every(TICK_MS, layer.redraw);
  // Nothing is redrawn here, as the timer does that. A capped 50 reads "50+", and 0 others gets
  // its own sentence.
  return (others, isCapped) => {
    count = others
      ? tk(countedKey('ranked.queue.others', others), { n: `${others}${isCapped ? '+' : ''}` })
      : t('ranked.queue.alone');
  };
}
