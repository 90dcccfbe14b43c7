// The hall's texts, whose tokens ({plate:gear}, {sp:gravemoth}, {num:4}) become chips, and the dials' symbols.
import { type Content, html, type Markup } from '../../base/ui/html';
import { t } from '../../game/core/texts';
import { type HallLine, RING, speakerName } from '../../game/meta/haunted/cast';
import { PLATES } from '../../game/meta/haunted/secrets';
import type { SYMBOLS } from '../../game/meta/save/parts/haunted';
import { artHTML, speakerHTML, thingHTML } from './pictures';

type DialSymbol = (typeof SYMBOLS)[number];

const TOKEN = /(\{\w+:[a-z0-9]+\})/;
const GLYPHS: Record<DialSymbol, string> = {
  moon: 'M13 3a9 9 0 1 0 8 12A8 8 0 0 1 13 3z',
  bat: 'M12 9l-1.5-2.5L10 9.5C7 6.5 4 6.5 1.5 9c2 1 2.5 2.5 2.5 4.5 2-1.2 3.5-.5 4 1.5 1.7-.8 3 .5 4 2.5 1-2 2.3-3.3 4-2.5 .5-2 2-2.7 4-1.5 0-2 .5-3.5 2.5-4.5C20 6.5 17 6.5 14 9.5l-.5-3z',
  star: 'M12 3l2.7 6 6.5 .7-4.9 4.4 1.4 6.4L12 17.2l-5.7 3.3 1.4-6.4L2.8 9.7 9.3 9z',
  pumpkin:
    'M12 7C6 4 2.5 9 2.5 13.5S6 22 12 20.5c6 1.5 9.5-2.5 9.5-7S18 4 12 7zM12 7q0-3 2-4.5M7.5 12.5l1-2 1 2zM14.5 12.5l1-2 1 2zM7.5 16q4.5 3 9 0',
  skull:
    'M7.5 21v-4A8.3 8.3 0 1 1 16.5 17v4zM7 11.5a1.7 1.7 0 1 0 0-.1M13.6 11.5a1.7 1.7 0 1 0 0-.1M9.7 21v-2.5M12 21v-2.5M14.3 21v-2.5',
};

export function glyphHTML(symbol: DialSymbol): Markup {
  return html`<svg class="hh-glyph" viewBox="0 0 24 24" aria-hidden="true"><path d=${GLYPHS[symbol]}/></svg>`;
}

export function houseRichText(text: string): Content {
  return text.split(TOKEN).map((piece, index) => (index % 2 ? chipHTML(piece) : piece));
}

export function lineHTML({ speaker, text }: HallLine): Markup {
  return html`<span class="hh-line">
    ${speaker && speakerHTML(speaker)}
    <span>${speaker && html`<b class="hh-speaker" translate="no">${speakerName(speaker)}</b>`}${houseRichText(text)}</span>
  </span>`;
}

function chipHTML(token: string): Content {
  const value = token.slice(token.indexOf(':') + 1, -1);
  const plate = PLATES.find((sign) => sign === value);
  const friend = RING.find((sp) => sp === value);
  const face = plate
    ? [thingHTML(`plate_${plate}`), t(`haunted.plate.${plate}`)]
    : friend && [artHTML(friend), speakerName(friend)];
  return html`<b class="hh-chip">${face ?? value}</b>`;
}
