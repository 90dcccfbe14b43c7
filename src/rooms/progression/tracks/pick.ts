// A grand prize: any creature below legend. Nothing is claimed until a pick is confirmed.
import './frame.css';
import { haptic } from '../../../base/ui/feel';
import { type Content, html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { RARITY_LABEL, speciesArtHTML, typeIconHTML } from '../../../base/ui/markup';
import { type Layer, openDialog } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import { type Payout, pickableSpecies } from '../../../game/meta/progression/payout';
import { SPECIES, type SpeciesId, TYPES } from '../../../game/rules/creatures';
import { showPayouts } from '../claims/payouts';

interface CreaturePick {
  title: string;
  sub: Content;
  /** The title of the reveal. */
  rewardTitle: string;
  /** Claims the prize; null when it could not be had. */
  claimWith(sp: SpeciesId): Payout | null;
}

/**
 * The choice lives in this call's closure, where the cards and the confirm button share it. A tap
 * on a card changes it and redraws the dialog; confirm then hands it to claimWith and shows what
 * came back.
 */
export function openCreaturePick({ title, sub, rewardTitle, claimWith }: CreaturePick): void {
  // Kept outside the content function, so it survives each redraw. It is undefined until the first
  // tap, which keeps the button disabled.
  let picked: SpeciesId | undefined;

  function cardHTML(sp: SpeciesId, layer: Layer) {
    const { name, rarity, type } = SPECIES[sp];
    // Choosing claims nothing and can be repeated: another card simply replaces the pick, and the
    // redraw moves the pressed state and the name on the button.
    const choose = () => {
      picked = sp;
      haptic('light');
      layer.redraw();
    };
    return html`<button type="button" class="card rarity-${rarity}" style="--tc:${TYPES[type].color}" aria-pressed=${sp === picked} @click=${choose}>
      <span class="rare">${RARITY_LABEL[rarity]}</span>${speciesArtHTML(sp, 'a', { alt: '', isThumbnail: true })}
      <span class="pick-type">${typeIconHTML(type, 18)}</span><span class="card-name" data-fit>${name}</span>
    </button>`;
  }

  function confirm(layer: Layer): void {
    // A call that comes after the dialog has ended stops here, so a second tap on the button
    // cannot claim again.
    if (!picked || layer.lifetime.ended) return;
    const paid = claimWith(picked);
    // The dialog closes whether or not the claim worked, and before the reveal opens. A null
    // payout therefore ends with a closed dialog and no reveal.
    layer.close();
    if (paid)
      showPayouts(rewardTitle, [paid], { sub: t('road.claim.joined', { name: SPECIES[picked].name }) });
  }

  openDialog({
    title: html`${icon('crown', 28)} ${title}`,
    sub,
    className: 'pick-dialog',
    // A function and not finished markup, because the pressed card, the disabled state and the
    // button's text have to be worked out anew at each redraw.
    content: (
      layer,
    ) => html`<div class="pick-cards">${pickableSpecies().map((sp) => cardHTML(sp, layer))}</div>
      <button type="button" class="btn yes" ?disabled=${!picked} @click=${() => confirm(layer)}>
        ${picked ? t('shop.pick.confirm', { name: SPECIES[picked].name }) : t('shop.pick.first')}
      </button>`,
  });
}
