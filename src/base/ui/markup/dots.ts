// Facts in a row, with a dot between each two.
import { type Content, html } from '../html';

const DOT = html`<span class="dot"> </span>`;

/** Each dot is drawn on a blank, so where a line ends there, it goes with the blank. */
export function dotted(facts: readonly Content[]): Content {
  return facts.filter(Boolean).map((fact, index) => (index > 0 ? [DOT, fact] : fact));
}

export function withDots(text: string): Content {
  return dotted(text.split(/ · |・/));
}
