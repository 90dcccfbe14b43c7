// The Prism Forge: the species with copies on one side, the stage with its four platforms on the other.
import { sanctuaryIsHome } from '../../../base/ui/frame/locks';
import { setFields } from '../../../game/core/records';
import './forge.css';
import type { Lifetime } from '../../../base/platform/lifetime';
import { S } from '../../../base/save';
import { sfxPlay } from '../../../base/ui/feel';
import { html } from '../../../base/ui/html';
import { screenHeader } from '../../../base/ui/markup';
import { render, type Screen, type Views } from '../../../base/ui/navigation';
import { t } from '../../../game/core/texts';
import { standingUids } from '../../../game/meta/collection/platforms';
import { sectionsHeaderHTML } from '../common/sections';
import { goBackTo } from '../needs';
import { forge } from './actions';
import { drawBeams } from './beams';
import { replayPendingReveal } from './cinematic';
import { placesIn, sideListHTML } from './side-list';
import { forgeStageHTML } from './stage';

/**
 * Shows the species list beside the stage and fits the number of rows to the room there is. That
 * room is measured only after drawing, so `layOut` stores a changed count in `places` and renders
 * again until both agree. `places` and `hum` belong to the module and outlast a single render.
 */
const HUM = { firstMs: 900, everyMs: 2200 };
const USUAL_PLACES = 4;

let places = USUAL_PLACES;
let hum: Lifetime | undefined;

export const forgeScreen: Screen<Views['forge']> = {
  enter({ root, lifetime }) {
    // Marks left by an earlier visit would otherwise animate platforms again.
    setFields(forge, { visit: lifetime, justFilled: undefined, leaving: new Set() });
    // Waiting for the next frame keeps a render from resizing the root within the observer's own
    // callback.
    lifetime.keep(new ResizeObserver(() => lifetime.nextFrame(() => layOut(root)))).observe(root);
    replayPendingReveal(lifetime);
  },

  render({ arg }) {
    const header = sanctuaryIsHome()
      ? screenHeader({ title: t('ftue.unlock.prism') })
      : sectionsHeaderHTML({ back: Boolean(arg) });
    return html`${header}<div class="pz-forge fills">${sideListHTML(places)}${forgeStageHTML()}</div>`;
  },

  afterRender({ root, lifetime }) {
    layOut(root);
    humWhileFull(lifetime);
  },

  back: ({ arg }) => goBackTo(arg?.from, 'creatures'),
};

function layOut(root: HTMLElement): void {
  const [pane, stage] = [
    root.querySelector('.pz-side:not(.is-empty)'),
    root.querySelector<HTMLElement>('.pz-stage'),
  ];
  // No pane, 0 or NaN falls back to the present count, which prevents a pointless render.
  const fitting = (pane && placesIn(pane)) || places;
  if (stage) drawBeams(stage);
  // Ends the cycle of `render`, `afterRender` and `layOut`; the beams are already redrawn by then.
  if (fitting === places) return;
  places = fitting;
  render();
}

function humWhileFull(visit: Lifetime): void {
  if (standingUids(S).includes(null)) {
    hum?.end();
    return;
  }
  // A running hum continues through renders instead of starting over with its first delay.
  if (hum && !hum.ended) return;
  const play = () => document.hidden || sfxPlay('forge_hum');
  hum = visit.child('forge.hum');
  hum.after(HUM.firstMs, play);
  hum.every(HUM.everyMs, play);
}
