// The page before a Mutation Showdown: what it pays, how long it runs, and what each mutation does.
import { isLowQuality } from '../../../base/ui/feel';
import './intro.css';
import { assetUrl } from '../../../base/platform/assets';
import { mvNow } from '../../../base/platform/clock';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML, iconImageHTML } from '../../../base/ui/markup';
import { closeButtonHTML, type Layer, openLayer } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { offered } from '../../../base/ui/slots';
import { t } from '../../../game/core/texts';
import { CURRENCIES } from '../../../game/meta/save-record';
import { MUT_TINT, MUTATIONS, type Mutation, mutEventTimeLeft } from './mutations';

/**
 * Shows the page before the event and starts the event from it. openMutationEventIntro keeps the
 * selected and the pointed-at mutation in its own closure, so each opening begins with neither.
 * The tile handlers change these two and ask the layer to redraw, and the content function then
 * reads them afresh for the grid and the description. Leaving by the start button closes the layer
 * and calls the event's enter.
 */
interface MutationEvent {
  name: string;
  enter(): void;
}

const PRIZE_SIZE = 26;

export function openMutationEventIntro(event: MutationEvent): void {
  // A tap selects; focus and hover only show, and give way to the selection again.
  let selected: Mutation | undefined;
  // While set, this wins over the selection. With ghost selected and the pointer on giant, giant
  // is highlighted and described while aria-pressed stays on ghost; when the pointer leaves, ghost
  // is shown again.
  let pointedAt: Mutation | undefined;

  function buttonHTML(mutation: Mutation, { redraw }: Layer): Markup {
    // Returns a handler rather than acting at once. Called without a mutation, it makes the
    // handler that clears the pointing.
    const pointAt = (target?: Mutation) => () => {
      pointedAt = target;
      redraw();
    };
    // A second click on the selected mutation takes the selection back. The pointing is cleared
    // too, although the pointer still rests on the tile, so the hint returns at once instead of
    // the description.
    const toggle = () => {
      selected = selected === mutation ? undefined : mutation;
      pointAt(undefined)();
    };
    return html`<button type="button" class=${mutation === (pointedAt ?? selected) ? 'on' : ''}
        aria-pressed=${mutation === selected} style="--tc:${MUT_TINT[mutation.id]}" @click=${toggle}
        @focus=${pointAt(mutation)} @blur=${pointAt()} @pointerenter=${pointAt(mutation)} @pointerleave=${pointAt()}>
      <span class="tile">${pictureHTML(mutation)}</span><span class="wraps" data-fit="7">${mutation.name}</span>
    </button>`;
  }

  function start(layer: Layer): void {
    // Closed first, so that the closing cannot follow whatever enter opens.
    layer.close();
    event.enter();
  }

  openLayer({
    // Passed as a function because every redraw has to read the selection again; ready markup
    // would stay as it was at the opening.
    content: (layer) => html`<div class="modal mut ${isLowQuality() && 'mut-low'}">
      ${closeButtonHTML(layer.close)}
      <div class="mut-hero">${heroHTML(event.name)}</div>
      <div class="mut-side" role="group" aria-label=${t('events.mut.aria')}>
        <div class="mut-grid">${MUTATIONS.map((mutation) => buttonHTML(mutation, layer))}</div>
        <p class="mut-desc well" aria-live="polite">${descriptionHTML(pointedAt ?? selected)}</p>
      </div>
      <div class="mut-actions">
        <button type="button" class="btn plain" @click=${layer.close}>${icon('back', 18)}<span data-fit>${t('events.mut.back')}</span></button>
        <button type="button" class="btn primary" @click=${() => start(layer)}>${icon('swords', 24)}<span data-fit>${t('events.mut.start')}</span></button>
      </div>
    </div>`,
  });
}

function heroHTML(name: string): Markup {
  // Taken at each drawing, so the pill shows the time left as of the last redraw. The limited flag
  // picks the wording: an end for good, or a change of turn.
  const { limited, text: time } = mutEventTimeLeft(mvNow());
  const prizes = CURRENCIES.map((currency) => currencyIconHTML(currency, PRIZE_SIZE));
  const wheel = html`<div class="mut-prizes well" role="img" aria-label="${t('events.mut.rewardsAria')}">
    <span class="kicker">${t('events.hub.winToSpin')}</span>
    <span>${prizes}${iconImageHTML('nav/nursery', PRIZE_SIZE, t('events.mut.eggs'))}</span>
  </div>`;
  const timer = html`<span class="pill">${icon('timer', 16)}<span>${rich(limited ? 'events.mut.endsIn' : 'events.mut.rotatesIn', { time })}</span></span>`;
  // Without the hall of events nothing rotates.
  return html`<h2>${name}</h2><p>${t('events.mut.tag')}</p>
    ${offered('todaysEvent') ? timer : ''}
    ${wheel}`;
}

function descriptionHTML(mutation?: Mutation): Markup {
  // The hint fills the description's place while nothing is selected or pointed at.
  if (!mutation) return html`${icon('info', 26)}<span>${t('events.mut.hint')}</span>`;
  // The mix is 70% tint and 30% white, which lightens the name.
  const name = html`<b style="color:color-mix(in oklab,${MUT_TINT[mutation.id]},#fff 30%)">${mutation.name}</b>`;
  return html`${pictureHTML(mutation)}<span>${name} ${mutation.desc}</span>`;
}

function pictureHTML({ id }: Mutation): Markup {
  // The id is also the file name, as in ghost.webp, so a new key in MUT_TINT needs a picture of
  // that name.
  return html`<img class="ico" src="${assetUrl(`assets/mutations/${id}.webp`)}" alt="" style="--i:32">`;
}
