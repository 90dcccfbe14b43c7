// A small floating island in the colours of its element, for cards that speak of one.
import { drawing, type Markup } from '../../../base/ui/html';
import type { IslandId } from '../../../game/meta/sanctuary/islands';
import { TYPES } from '../../../game/rules/creatures';

/**
 * Draws a floating island as an inline SVG, tinted with the colour that TYPES holds for its
 * element. The shapes are laid out on this fixed grid, which serves as the viewBox, so a different
 * height scales the whole picture without touching a coordinate.
 */
const GRID = { width: 160, height: 110 };

export function islandPicture(id: IslandId, height = GRID.height): Markup {
  const { color } = TYPES[id];
  // Grass and slopes get their light and shade by mixing the one element colour with white or
  // black, so a new colour needs no further shades.
  const [lit, shaded] = [`color-mix(in oklab,${color},#fff 32%)`, `color-mix(in oklab,${color},#000 22%)`];
  // Keeps the proportions of the grid: a height of 55 gives a width of 80.
  const width = Math.round((height * GRID.width) / GRID.height);
  return drawing(`<svg class="isle-picture" viewBox="0 0 ${GRID.width} ${GRID.height}" width="${width}" height="${height}" aria-hidden="true">
    <ellipse cx="80" cy="102" rx="46" ry="6" fill="#0a1c28" opacity=".35"/>
    <g stroke="#2a1710" stroke-width="3.5" stroke-linejoin="round">
      <path d="M14 48 L34 74 L56 82 L76 98 L98 84 L124 74 L146 48 Z" fill="#6b4a32"/>
      <path d="M14 48 L34 74 L56 82 L76 98 L72 48 Z" fill="#8a6244" stroke="none"/>
      <path d="M108 48 L98 84 L124 74 L146 48 Z" fill="#4a3322" stroke="none"/>
      <path d="M10 46 L32 30 L74 22 L118 28 L150 46 L122 58 L76 64 L34 58 Z" fill="${color}"/>
      <path d="M13 46 L33 32 L74 24 L70 62 L35 56 Z" fill="${lit}" stroke="none"/>
      <path d="M118 30 L147 46 L121 56 L92 60 Z" fill="${shaded}" stroke="none"/>
      <path d="M74 44 L92 8 L112 44 Z" fill="#a1a8b8"/><path d="M92 8 L112 44 L96 44 Z" fill="#7c8496" stroke="none"/>
      <path d="M40 46 L50 28 L60 46 Z" fill="${lit}"/>
    </g></svg>`);
}
