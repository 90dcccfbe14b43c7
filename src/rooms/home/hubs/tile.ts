// One tile of a hub. A tap closes the hub and leads on.
import { haptic } from '../../../base/ui/feel';
import { type Content, html, type Markup } from '../../../base/ui/html';
import type { Layer } from '../../../base/ui/overlays';
import { classes } from '../../../base/ui/page';
import { clamp01 } from '../../../game/core/numbers';
import { countBadgeHTML } from '../bell/count';

/**
 * Renders a hub's tiles and handles the tap on one. The caller passes falsy entries for tiles that
 * have nothing behind them, together with the layer that holds the hub. Each button keeps that
 * layer in its click handler, so that leaveHubFor can close it before the tile's own open runs.
 */
export interface HubTile {
  item: string;
  art: Content;
  title: string;
  sub?: string;
  isReady?: boolean;
  /** Without it, a ready tile has a dot. */
  count?: number;
  /**
   * From 0 to 1 and clamped when drawn, so 1.3 gives a full bar. Zero still draws an empty bar;
   * only undefined leaves it out.
   */
  progress?: number;
  open(): void;
}

export function tilesHTML(tiles: readonly (HubTile | false | undefined)[], layer: Layer): Markup {
  return html`<div class="hub-grid">${tiles.map((tile) => tile && tileHTML(tile, layer))}</div>`;
}

/**
 * The layer is closed before open runs, so the hub is already on its way out when the next thing
 * is put up.
 */
export function leaveHubFor(open: () => void, layer: Layer): void {
  haptic('light');
  layer.close();
  open();
}

/**
 * A count is shown only on a ready tile, and a count of 0 falls back to the dot.
 */
function tileHTML({ item, art, title, sub, isReady, count, progress, open }: HubTile, layer: Layer): Markup {
  return html`<button type="button" class=${classes('hub-tile', isReady && 'ready')} data-item=${item}
      @click=${() => leaveHubFor(open, layer)}>
    <span class="hub-art">${art}</span>
    <span class="title" data-fit="10">${title}</span><small data-fit>${sub}</small>
    ${progress !== undefined && html`<span class="bar thin" style="--v:${clamp01(progress).toFixed(2)}"><i></i></span>`}
    ${isReady && (count ? countBadgeHTML(count) : html`<span class="badge quiet"></span>`)}
  </button>`;
}
