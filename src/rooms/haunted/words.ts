// The hall's texts, whose tokens ({plate:gear}, {sp:gravemoth}, {num:4}) become chips.
import { type Content, html, type Markup } from '../../base/ui/html';
import { t } from '../../game/core/texts';
import { type HallLine, RING, speakerName } from '../../game/meta/haunted/cast';
import { PLATES } from '../../game/meta/haunted/secrets';
import { artHTML, speakerHTML, thingHTML } from './pictures';

/**
 * The outer group captures the whole token, which makes split keep the tokens in its result
 * instead of dropping them.
 */
const TOKEN = /(\{\w+:[a-z0-9]+\})/;

/**
 * Plain text falls on even places and tokens on odd ones: "Use {num:4} here" splits into "Use ",
 * "{num:4}" and " here". A token at the very start has an empty piece before it, so the rule still
 * holds.
 */
export function houseRichText(text: string): Content {
  return text.split(TOKEN).map((piece, index) => (index % 2 ? chipHTML(piece) : piece));
}

export function lineHTML(line: HallLine): Markup {
  return html`<span class="hh-line">${line.speaker && speakerHTML(line.speaker)}${spokenHTML(line)}</span>`;
}

/** Where the speaker's picture stands elsewhere. */
export function spokenHTML({ speaker, text }: HallLine): Markup {
  return html`<span>${speaker && html`<b class="hh-speaker" translate="no">${speakerName(speaker)}</b>`}${houseRichText(text)}</span>`;
}

/**
 * The word before the colon plays no part: the value is looked up among the plates, then in the
 * ring, and otherwise shown as it is, so {num:4} becomes a chip reading 4.
 */
function chipHTML(token: string): Content {
  const value = token.slice(token.indexOf(':') + 1, -1);
  const plate = PLATES.find((sign) => sign === value);
  const friend = RING.find((sp) => sp === value);
  const face = plate
    ? [thingHTML(`plate_${plate}`), t(`haunted.plate.${plate}`)]
    : friend && [artHTML(friend), speakerName(friend)];
  return html`<b class="hh-chip">${face ?? value}</b>`;
}
