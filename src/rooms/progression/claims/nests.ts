// An egg that finds no nest is paid as currencies, which many would not have chosen: they are asked before.
import { S, type SaveRecord } from '../../../base/save';
import { html } from '../../../base/ui/html';
import { go, hasView, menusAreShown } from '../../../base/ui/navigation';
import { closeLayers, type Layer, openDialog } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import type { Payout } from '../../../game/meta/progression/payout';
import { sumRewards } from '../../../game/meta/progression/rewards';
import { rewardChipsHTML } from './effects';

const CHIP_PX = 24;

/** Runs `take` at once, unless the claim would turn an egg into a bonus. `claimed` is what it pays to a copy of the save. */
export function askForNests(claimed: (save: SaveRecord) => readonly Payout[], take: () => void): void {
  const withoutNest = claimed(structuredClone(S)).filter(({ nestsWereFull }) => nestsWereFull);
  if (withoutNest.length === 0) {
    take();
    return;
  }
  const bonus = sumRewards(withoutNest.map(({ reward }) => reward));
  const takeBonus = (layer: Layer) => {
    layer.close();
    take();
  };
  const hatchFirst = () => {
    closeLayers();
    go('nursery');
  };
  const content = (layer: Layer) => html`${rewardChipsHTML(bonus, CHIP_PX)}
    <div class="mv-actions">
      <button type="button" class="btn plain" data-nests="bonus" @click=${() => takeBonus(layer)}>${t('road.egg.choice.bonus')}</button>
      ${
        menusAreShown() &&
        hasView('nursery') &&
        html`<button type="button" class="btn primary" data-nests="hatch" @click=${hatchFirst}>${t('sanctuary.portal.nursery')}</button>`
      }
    </div>`;
  openDialog({
    title: t('road.egg.choice.title'),
    sub: t('road.egg.choice.sub'),
    className: 'mv-question',
    content,
  });
}
