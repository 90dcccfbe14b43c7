// A creature's tier badge, and the plaque with its trophies and level.
import { fmtInt } from '../../../game/core/texts';
import type { CreatureTierInfo } from '../../../game/rules/tiers';
import { assetUrl } from '../../platform/assets';
import { html, type Markup } from '../html';
import { rich } from '../rich-text';
import { trophyIconHTML } from './icon-images';

/**
 * Draws a creature's standing in two independent pieces: a badge picture for its tier, and a
 * plaque with rank name, trophies and level. Both work only from the values passed in and keep no
 * state.
 */
export function tierBadgeHTML(tier: CreatureTierInfo, size: number): Markup {
  // The number shows from the second rainbow on: with one, the tooltip is the plain label; with
  // three, it ends in "x3" and the badge shows a 3.
  const isCounted = tier.rainbows >= 2;
  const picture = assetUrl(`assets/icons/ranks/${tier.rainbow ? 'crystal' : tier.icon}.webp`);
  return html`<span class="ico ct-badge ${tier.rainbow && 'ct-rainbow'}" style="--i:${size}"
      title=${isCounted ? `${tier.label} x${tier.rainbows}` : tier.label}>
    <img src=${picture} alt=${tier.label} draggable="false">${isCounted && html`<span class="ct-n">${tier.rainbows}</span>`}
  </span>`;
}

export function tierPlaqueHTML(rankName: string, trophies: number, level: number): Markup {
  return html`<span class="tc-rank">${rankName}</span>
    <span class="tc-tro">${trophyIconHTML(16)}<b>${fmtInt(trophies)}</b></span>
    <span class="tc-lv">${rich('tier.plaque.level', { n: html`<b>${fmtInt(level)}</b>` })}</span>`;
}
