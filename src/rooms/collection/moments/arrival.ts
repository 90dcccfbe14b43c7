// A creature that joined without an egg, tamed or won: it gets the same stage as one that hatches.
import type { CreatureRecord } from '../../../base/save';
import { haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { type Content, html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { openLayer } from '../../../base/ui/overlays';
import { SPECIES, typeColour } from '../../../game/rules/creatures';
import { cry } from '../common/looks';
import { bringToLife } from './living-figure';
import { newcomerHTML, newcomerInfoHTML, STARS } from './newcomer';
import { nightHTML, stageHTML, starBurstHTML } from './stage';

export interface Arrival {
  /** In the save already. */
  creature: CreatureRecord;
  kicker: Content;
  line: Content;
  more?: Content;
  closeLabel: string;
  onClose?(): void;
}

/**
 * Counted from the opening of the layer, since no tapping or burst comes before the creature here.
 */
const CRY_AFTER_MS = 450;

/**
 * Opens the layer in the end state of a hatching: the scene has is-revealed and is-told from its
 * first draw and --cracked is 1, so there are no phases to step through. Nothing is saved here, so
 * the creature must be in the save before the call.
 */
export function playArrival({ creature, kicker, line, more, closeLabel, onClose }: Arrival): void {
  const { sp, stage } = creature;
  const { type, rarity } = SPECIES[sp];
  const layer = openLayer({
    id: 'arrival',
    className: 'cx-root hatch-ov',
    onClose,
    content: ({
      close,
    }) => html`<div class="cx-scene r-${rarity} is-revealed is-told" style="--tc:${typeColour(sp)};--cracked:1">
      ${nightHTML(type)}
      ${stageHTML([newcomerHTML(creature), starBurstHTML(STARS[rarity])])}
      ${newcomerInfoHTML({
        sp,
        stage,
        kicker: html`${icon('star', 18)} ${kicker}`,
        line,
        more,
        button: html`<button type="button" class="btn yes" autofocus @click=${close}>${icon('check', 24)}${closeLabel}</button>`,
      })}
    </div>`,
  });
  haptic('success');
  sfxPlay('egg_reveal');
  layer.lifetime.after(CRY_AFTER_MS, () => cry(creature));
  // Has to follow openLayer, because it looks for the creature's img inside the layer's element
  // and gives up at once when there is none.
  if (!reducedMotion()) bringToLife(layer);
}
