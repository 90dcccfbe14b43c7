// The end of a season: the emblem that was reached, what it pays, and where the next season starts.
import './season.css';
import { html, type Markup } from '../../../base/ui/html';
import { currencyIconHTML } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { type Layer, openLayer } from '../../../base/ui/overlays';
import { fmtInt, t } from '../../../game/core/texts';
import { LADDER, type LadderEntry } from '../../../game/meta/ranked/ladder';
import { labelDisplay } from '../../../game/meta/ranked/names';
import type { Prize } from '../../../game/meta/ranked/rewards';
import { attachEmblem } from '../../../stage/viewers/host/emblem-host';
import { emblemHTML, TIER_LOOKS } from './emblem';
import { sceneHTML, twinklesHTML } from './pieces';

/**
 * Shows the closing page of a season from figures handed in; it pays nothing itself. The label of
 * the rank reached is looked up on the ladder once, and that entry sets the accent colour, the
 * emblem in the page and the tier of the attached viewer. The page must be open before the viewer
 * is attached, because the viewer goes into an element of it, and the layer's lifetime destroys
 * the viewer again.
 */
interface SeasonEnd {
  paid: Prize;
  endedNum: number;
  endedLabel: string;
  /** Of the next season, if one began. */
  began: boolean;
  seasonNum: number;
  toLabel: string;
}

export function showSeasonEnd(end: SeasonEnd): void {
  const reached = entryOf(end.endedLabel);
  const content = (layer: Layer) => sceneOf(end, reached, layer);
  const layer = openLayer({ id: 'rk-season', className: 'mv-full', isStill: true, content, onClose: render });
  // The selector names the element that `sceneOf` draws around the emblem, so the two must change
  // together. There may be no viewer to destroy later, hence the optional call below.
  const jewel = attachEmblem(layer.el.querySelector('.rk-crown'), reached.tierName);
  layer.lifetime.add(() => jewel?.destroy());
}

/**
 * The label must match exactly. An unknown one falls back to the first entry of the ladder, so the
 * page still has an emblem and colours to draw.
 */
const entryOf = (label: string): LadderEntry => LADDER.find((entry) => entry.label === label) ?? LADDER[0];

function sceneOf(
  { paid, endedNum, began, seasonNum, toLabel }: SeasonEnd,
  reached: LadderEntry,
  { close }: Layer,
): Markup {
  const prize = (['coins', 'gems'] as const).map(
    (kind) =>
      paid[kind] && html`<b class="well row-x">${currencyIconHTML(kind, 34)}+${fmtInt(paid[kind])}</b>`,
  );
  return html`<div class="rk-page rk-season" style="--accent:${TIER_LOOKS[reached.tierName].accent}">${sceneHTML()}
    <div class="rk-reached"><span class="rk-rays"></span>${twinklesHTML()}<div class="rk-crown">${emblemHTML(reached)}</div></div>
    <div class="rk-after">
      <h1>${t('boot.season.overTitle', { n: endedNum })}</h1>
      <b class="title">${t('boot.season.overSub', { rank: labelDisplay(reached.label) })}</b>
      <p class="rk-paid">${prize}</p>
      ${began && html`<p class="panel glass">${emblemHTML(entryOf(toLabel))}<span>${t('boot.season.began', { n: seasonNum, rank: labelDisplay(toLabel) })}</span></p>`}
      <button type="button" class="btn yes" @click=${close}>${t('rewards.modal.awesome')}</button>
    </div>
  </div>`;
}
