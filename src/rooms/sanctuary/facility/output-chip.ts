/*
 * Draws one creature's output in a facility as a small chip, with the picture and the words both
 * taken from the same `workerOutput` result.
 */
import { html, type Markup } from '../../../base/ui/html';
import { currencyIconHTML } from '../../../base/ui/markup';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import type { CreatureRecord } from '../../../game/meta/save-record';
import { jobIconHTML } from '../common/looks';
import { workerOutput } from '../common/outputs';

/** What the creature brings, or would bring, in this facility. */
export function outputChip(facility: Facility, creature: CreatureRecord, now: number): Markup {
  const { text, currency } = workerOutput(facility, creature, now);
  // Output without a currency has no coin or gem to show, so the facility's job icon takes its
  // place.
  const picture = currency ? currencyIconHTML(currency, 14) : jobIconHTML(facility.type, 14);
  return html`<span class="sxc-chip is-gain">${picture}<b>${text}</b></span>`;
}
