// What the player has won this winter: the hats, the knock-out effects and the trail.
import { leadCreature, S } from '../../../base/save';
import { haptic } from '../../../base/ui/feel';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML } from '../../../base/ui/markup';
import { openDialog } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import { equipped, hatOf, ownsCosmetic } from '../../../game/meta/seasons/cosmetics';
import { cosmeticName } from '../../../game/meta/seasons/reward-names';
import { hats } from '../../../stage/creatures2d/hats';
import { EFFECTS, type Effect, openEffectPreview } from './effect-preview';
import { openHatPicker, wearerHTML } from './hat-picker';

export { openHatPicker };

/**
 * The content is given as a function, so the shelf is built from the save when the dialog asks for
 * it, not here.
 */
export function openCollection(): void {
  openDialog({
    id: 'winterCollection',
    className: 's2-dialog s2-collection',
    title: t('season2.col.title'),
    content: () => html`<div class="s2-shelf">${hatsHTML()}${EFFECTS.map(effectHTML)}</div>`,
  });
}

function hatsHTML(): Content {
  const lead = leadCreature();
  // Without a lead creature there is nobody to wear a hat, so this tile is left out and the
  // effects stand alone.
  if (!lead) return null;
  // Counts over the hats that can be drawn, the same list as the total, so the first number cannot
  // exceed the second.
  const owned = hats.ids.filter((hat) => ownsCosmetic(S, 'hat', hat)).length;
  return html`<button type="button" class="s2-option" data-effect="hats" @click=${() => openHatPicker(lead.uid)}>
    <span class="hat-model">${wearerHTML(lead, hatOf(S, lead))}</span>
    <b>${t('season2.col.hatsBtn')}</b><small>${t('season2.col.hats', { owned, total: hats.ids.length })}</small>
  </button>`;
}

function effectHTML(effect: Effect): Markup {
  const { kind, id } = effect;
  // An effect is on when it fills the slot of its own kind, so a knock-out and a trail can both be
  // on at once.
  const [isOn, isOwned] = [equipped(S, kind) === id, ownsCosmetic(S, kind, id)];
  const open = () => {
    haptic('light');
    openEffectPreview(effect);
  };
  // A locked effect gets a lock mark but stays a working button: its preview opens all the same.
  // The tour finds these tiles by `data-effect`.
  return html`<button type="button" class="s2-option ${isOn && 'on'} ${!isOwned && 'locked'}" data-effect=${id} @click=${open}>
    ${iconImageHTML(`season2/${kind}-${id}`, 80)}
    <b>${cosmeticName(effect)}</b><small>${t(isOn ? 'season2.col.on' : 'season2.col.preview')}</small>
    ${!isOwned && html`<span class="s2-mark">${icon('lock', 18)}</span>`}
  </button>`;
}
