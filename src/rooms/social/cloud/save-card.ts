// One state of a player's progress in short: whose it is, how high and how rich.
import { type Content, html, type Markup } from '../../../base/ui/html';
import { rankCrestHTML } from '../../../base/ui/markup';
import { richCounted } from '../../../base/ui/rich-text';
import { fmtInt } from '../../../game/core/texts';
import { rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import type { CloudSummary } from '../../../game/meta/social/cloud-save';

/**
 * Amounts missing from the summary count as 0, so such a card shows the rank that belongs to 0
 * trophies. Without a `button` the card simply ends after the summary.
 */
export function saveCardHTML(heading: string, summary: CloudSummary, button?: Content): Markup {
  const { name, trophies = 0, creatures = 0, gems = 0, coins = 0 } = summary;
  const rank = rankOf(trophies);
  // Formatted for display only. The plain `creatures` number still goes to richCounted on its own,
  // as the count its wording depends on.
  const amounts = {
    trophies: fmtInt(trophies),
    creatures: fmtInt(creatures),
    gems: fmtInt(gems),
    coins: fmtInt(coins),
  };
  return html`<section class="save-card panel paper">
    <small>${heading}</small>
    <div>${rankCrestHTML(rank, 48)}
      <p><b>${name}</b>${richCounted('account.card.summary', creatures, { rank: rankLabel(rank.name), ...amounts })}</p>
    </div>${button}
  </section>`;
}
