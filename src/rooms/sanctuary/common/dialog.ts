// The card that the sanctuary asks with: a picture and a title, what it costs or gives, and the answers.
import './dialog.css';
import './chips.css';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { closeButtonHTML, type Layer, openLayer } from '../../../base/ui/overlays';

export interface Fact {
  icon: Content;
  label: Content;
  value: Content;
  /** It is something to be glad of. */
  isGood?: boolean;
}

export interface Action {
  /** For tests and the tour. */
  name: string;
  label: Content;
  look: 'primary' | 'yes' | 'plain' | 'danger';
  isOff?: boolean;
  /** At once, and what the card's chips say. */
  spends?: boolean;
  press(layer: Layer): void;
}

export interface Card {
  title: Content;
  sub?: Content;
  art?: Content;
  chips?: Content;
  facts?: readonly Fact[];
  actions: readonly Action[];
}

/** `read` is asked at every drawing, so the card keeps up with the save. It closes once there is nothing to show. */
export function openCard(read: () => Card | null, everyMs?: number): Layer {
  const layer = openLayer({
    content: (opened) => {
      const card = read();
      if (!card) opened.lifetime.after(0, opened.close);
      return card && cardHTML(card, opened);
    },
  });
  if (everyMs) layer.lifetime.every(everyMs, layer.redraw);
  return layer;
}

function cardHTML({ title, sub, art, chips, facts = [], actions }: Card, layer: Layer): Markup {
  return html`<div class="modal sxd">
    ${closeButtonHTML(layer.close)}
    <div class="sxd-head ${!art && 'is-plain'}">${art && html`<div class="sxd-art">${art}</div>`}
      <div><h2 class="title">${title}</h2>${sub && html`<p class="sub">${sub}</p>`}
        ${chips && html`<div class="sxd-chips">${chips}</div>`}</div>
    </div>
    ${facts.length > 0 && html`<dl class="sxd-facts">${facts.map(factHTML)}</dl>`}
    <div class="mv-actions">${actions.map((action) => actionHTML(action, layer))}</div>
  </div>`;
}

function factHTML({ icon, label, value, isGood }: Fact): Markup {
  return html`<div><dt>${icon}${label}</dt><dd class=${isGood ? 'is-good' : ''}>${value}</dd></div>`;
}

function actionHTML(
  { name, label, look, isOff = false, spends = false, press }: Action,
  layer: Layer,
): Markup {
  return html`<button type="button" class="btn ${look}" data-action=${name} ?data-spends=${spends} ?disabled=${isOff} @click=${() => press(layer)}>${label}</button>`;
}
