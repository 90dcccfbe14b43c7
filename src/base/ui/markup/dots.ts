// Facts in a row, with a dot between each two.
import { type Content, html } from '../html';

/** Each dot is drawn on a blank, so where a line ends there, it goes with the blank. */
export function withDots(text: string): Content {
  const [first, ...others] = text.split(/ · |・/);
  return [first, ...others.map((fact) => html`<span class="dot"> </span>${fact}`)];
}
