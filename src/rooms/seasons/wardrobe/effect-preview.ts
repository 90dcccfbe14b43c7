// Shows a knock-out effect or the trail on the player's own creature, and puts it on or takes it off.
import './wardrobe.css';
import { commit, S } from '../../../base/save';
import { haptic } from '../../../base/ui/feel';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML, RARITY_LABEL } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { openDialog } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import { cosmeticsOf, equipped, KO_FX, ownsCosmetic, TRAILS } from '../../../game/meta/seasons/cosmetics';
import { cosmeticName } from '../../../game/meta/seasons/reward-names';
import { playPreview } from './preview-stage';
import { unlockWhere } from './where';

export const GIFT_POP = { kind: 'ko', id: 'giftpop', rarity: KO_FX.giftpop } as const;
/**
 * The ids stay literal through `as const`, so `Effect` is a closed union and `playPreview` accepts
 * each id. Rarities are read from the cosmetics tables and not typed in again, so the pill here
 * agrees with them.
 */
export const EFFECTS = [
  { kind: 'ko', id: 'snowglobe', rarity: KO_FX.snowglobe },
  GIFT_POP,
  { kind: 'trail', id: 'snowsparkle', rarity: TRAILS.snowsparkle },
] as const;

export type Effect = (typeof EFFECTS)[number];

export function openEffectPreview(effect: Effect): void {
  const { kind, id, rarity } = effect;
  const name = cosmeticName(effect);
  const layer = openDialog({
    id: 'effectPreview',
    className: 's2-dialog effect-preview',
    title: html`${iconImageHTML(`season2/${kind}-${id}`, 36)} ${name}`,
    content: () => html`<div class="effect-room">
      <canvas role="img" aria-label=${t('season2.fx.previewAria', { name })}></canvas>
      <div class="effect-words">
        <span class="pill r-${rarity}">${t(`season2.fx.${kind}`, { rarity: RARITY_LABEL[rarity] })}</span>
        <p>${t(`season2.cos.${id}.desc`)}</p>
        ${wearingHTML(effect)}
      </div>
    </div>`,
  });
  const canvas = layer.el.querySelector('canvas');
  // The canvas exists only once the dialog has been opened, so it is looked up from the layer. The
  // animation runs on the layer's lifetime, which ties its frames to this dialog and not to the
  // page.
  if (canvas) playPreview(canvas, id, layer.lifetime);
}

function wearingHTML(effect: Effect): Markup {
  if (!ownsCosmetic(S, effect.kind, effect.id)) {
    const where = unlockWhere(effect);
    // The finished sentence is cut at the place's name, so that the name gets its own span
    // wherever a language puts it. With "tier 5" as the place, "Reach tier 5 first" gives "Reach "
    // and " first".
    const [before, after] = t('season2.fx.unlocksOn', { where }).split(where);
    return html`<b>${icon('lock', 16)} ${before}<span class="effect-place">${where}</span>${after}</b>`;
  }
  const isOn = equipped(S, effect.kind) === effect.id;
  // The click asks for the opposite of the state this button was built with; `equip` then renders
  // again, so label and action change together.
  return html`<button type="button" class="btn ${isOn ? 'plain' : 'primary'}" @click=${() => equip(effect, !isOn)}>${t(isOn ? 'season2.fx.unequip' : 'season2.fx.equip')}</button>`;
}

/**
 * Each kind has a single field, `koOn` or `trailOn`, holding an id or null. Putting on `giftpop`
 * over `snowglobe` therefore replaces it and leaves the trail alone. The haptic waits for a
 * successful commit, while the render happens either way.
 */
function equip({ kind, id }: Effect, isOn: boolean): void {
  const { ok } = commit((save) => {
    cosmeticsOf(save)[`${kind}On`] = isOn ? id : null;
    return { ok: true };
  });
  if (ok) haptic(isOn ? 'success' : 'light');
  render();
}
