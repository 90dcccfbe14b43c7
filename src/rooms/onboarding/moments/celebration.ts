// A whole screen for one moment: somebody on the stone, and a panel beside them.
import { haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { confetti } from '../../../base/ui/feel/confetti';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { type Layer, openLayer } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { type SpeciesId, typeColour } from '../../../game/rules/creatures';
import { embers, figureHTML, homelandHTML, stoneHTML, throwSparks } from './scenery';

interface Stage {
  id: string;
  /** Gives the landscape and the colour, and stands on the stone unless `thing` does. */
  sp: SpeciesId;
  thing?: Content;
  panel(layer: Layer): Content;
  /** Every way out, Back included, is the way on. */
  onClose?(): void;
}

const EMBERS = 22;
/**
 * Spread into throwSparks: how many, then the nearest and the farthest reach in pixels.
 */
const SPARKS = [22, 70, 200] as const;
const CONFETTI = { count: 110, ms: 2600, colours: ['#ffd700', '#ffffff', '#ffce4d', '#c084fc', '#4ade80'] };
const CHIME = { afterMs: 180, vol: 0.7 };

/**
 * Opens the layer that the louder celebrate builds on. `content` runs again at a redraw, so
 * `panel` may read changing state, as the victory does with its count.
 */
export function openStage({ id, sp, thing, panel, onClose }: Stage): Layer {
  const air = embers(EMBERS);
  // A function, so that a redraw builds the figure afresh and looks up its foot offset again. The
  // embers above are one element that is handed to every drawing.
  const standing = () => (thing ? html`<span class="obd-thing">${thing}</span>` : figureHTML(sp));
  const layer = openLayer({
    id,
    onClose,
    className: 'mv-full',
    content: (drawn) => html`<div class="obd obd-cel" style="--tc:${typeColour(sp)}">
      ${homelandHTML(sp)}${air}
      <div class="obd-stage">${stoneHTML(standing())}</div>
      <div class="obd-panel panel">${panel(drawn)}</div>
    </div>`,
  });
  // Comes after openLayer because it needs the layer's element. Where MVMatchStill is not
  // registered, the screen stays as drawn.
  void MV.MVMatchStill?.upgrade(layer.el, 'onboard');
  return layer;
}

/**
 * The stage has to be open before the cheer, which looks for the stone inside the layer. Under
 * reduced motion the sparks and confetti drop out, while the haptic and the sound calls are still
 * made.
 */
export function celebrate(stage: Stage, sound: string, count = CONFETTI.count): Layer {
  const layer = openStage(stage);
  cheer(layer, stage.sp, count);
  haptic('success');
  // With 'claimRoad' on, this one sound becomes two: 'win_short' at once and 'ability_unlock' 180
  // ms later at volume 0.7. The second hangs on the layer's lifetime, so closing the screen sooner
  // drops it. Other names are played as given.
  if (sound === 'reveal_rewards' && funFlags.on('claimRoad')) {
    sfxPlay('win_short');
    layer.lifetime.after(CHIME.afterMs, () => sfxPlay('ability_unlock', { vol: CHIME.vol }));
  } else sfxPlay(sound);
  return layer;
}

export function cheer({ el, lifetime }: Layer, sp: SpeciesId, count = CONFETTI.count): void {
  if (reducedMotion()) return;
  throwSparks(el, ...SPARKS);
  const colors = [typeColour(sp), ...CONFETTI.colours];
  // What confetti returns is handed to the lifetime, which ties the shower to the layer: it does
  // not outlast a screen that is closed early.
  lifetime.add(confetti({ colors, count, ms: CONFETTI.ms, fireworks: true }));
}

/** Also at a tap anywhere. */
export function closeByItself({ el, lifetime, close }: Layer, afterMs: number): void {
  lifetime.after(afterMs, close);
  lifetime.listen(el, 'click', close);
}

export function mainButtonHTML(label: Content, press: () => void): Markup {
  return html`<button type="button" class="btn primary" autofocus @click=${press}><span data-fit="12">${label}</span></button>`;
}
