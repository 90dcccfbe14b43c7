// The card that ends a taming or a timed arena. Whatever it names is in the save before.
import './outcome.css';
import { assetUrl } from '../../base/platform/assets';
import { type Content, html } from '../../base/ui/html';
import { closeButtonHTML, openLayer } from '../../base/ui/overlays';
import { t } from '../../game/core/texts';

interface Outcome {
  won: boolean;
  picture: Content;
  /** Painting of the place, which stands behind the picture. */
  place?: string;
  title: Content;
  text: Content;
  /** Between the text and the button. */
  more?: Content;
  onClose(): void;
}

export function showOutcome({ won, picture, place, title, text, more, onClose }: Outcome): void {
  openLayer({
    id: 'worldOutcome',
    onClose,
    content: ({ close }) => html`<div class="modal wo-card ${won && 'is-won'}">
      ${closeButtonHTML(close)}
      <div class="wo-picture">${place && html`<img class="wo-place" src=${assetUrl(place)} alt="">`}<span class=${won ? 'burst' : ''}>${picture}</span></div>
      <div class="wo-words">
        <h2>${title}</h2>
        <p>${text}</p>
        ${more}
        <button type="button" class="btn ${won ? 'yes' : 'primary'}" @click=${close}>${t(won ? 'world.tame.ok' : 'modes.result.continue')}</button>
      </div>
    </div>`,
  });
}
